#pragma once
#include "engine/scene/Component.h"

class Text;

// For developers: shows beside each unit and building how far away it is, whether it may begin a sound, and how loud
// its sources are; and how many of each kind may.
class Audio_DebugOverlay : public Component {
    Fields Bound() override;
    void OnLateUpdate() override;
    void ShowEmitters();
    void ShowKinds();

    Ref<Text> m_Label; // copied for each emitter
    Ref<Text> m_Summary;
    std::vector<Ref<Text>> m_Labels;
};
