#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include <deque>
#include <mutex>

class Text;

// Shows the last lines of the log, for tools that speak only there. Stands before them in its scene.
class ToolLog : public Component {
    Fields Bound() override;
    void OnAwake() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void Take(LogLevel level, std::string_view line);

    Ref<Text> m_Text;
    std::deque<std::string> m_Lines;
    std::mutex m_Lock; // other threads log too
    decltype(Log::s_Sink) m_SinkBefore;
    LogLevel m_LowestBefore = Log::s_Lowest;
};
