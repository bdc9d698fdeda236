#include "game/tools/ToolLog.h"
#include "engine/ui/Text.h"

COMPONENT(ToolLog);

Fields ToolLog::Bound()
{
    return { FIELD(m_Text) };
}

void ToolLog::OnAwake()
{
    m_SinkBefore = std::exchange(Log::s_Sink, [this](LogLevel level, std::string_view line) { Take(level, line); });
    m_LowestBefore = std::exchange(Log::s_Lowest, LogLevel::Info);
}

void ToolLog::Take(LogLevel level, std::string_view line)
{
    constexpr size_t Most = 40;
    if (m_SinkBefore)
        m_SinkBefore(level, line);
    std::lock_guard lock(m_Lock);
    m_Lines.emplace_back(line);
    if (m_Lines.size() > Most)
        m_Lines.pop_front();
}

void ToolLog::OnUpdate()
{
    std::unique_lock lock(m_Lock);
    auto text = fmt::format("{}", fmt::join(m_Lines, "\n"));
    lock.unlock(); // a text may log too
    m_Text->SetText(text);
}

void ToolLog::OnDestroy()
{
    Log::s_Sink = m_SinkBefore;
    Log::s_Lowest = m_LowestBefore;
}
