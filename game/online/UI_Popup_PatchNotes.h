#pragma once
#include "engine/ui/ScrollView.h"
#include "game/online/PatchNotesItemList.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

class Image;

// Says once after an update what is new; the settings show it again.
class UI_Popup_PatchNotes : public Component {
public:
    void Init(); // it closes where there is nothing to say

private:
    Fields Bound() override;
    void OnEnable() override;
    void ShowPlace();

    Ref<PatchNotesItemList> m_PatchNotes;
    Ref<UI_TextmeshWithUnderlay> m_PatchNotesVersion;
    Ref<Image> m_Image, m_Fade; // a picture; hides what goes on below
    Ref<ScrollView> m_List;
    Ref<SceneObject> m_News; // template of a line
    Ref<Rect> m_ScrollBar, m_ScrollKnob;
};
