#pragma once
#include "game/ui/UI_Button.h"

class UserData;

// A saved island to choose or to compare: its HQ, what it holds, when it was played, and for one in the store
// the player's id.
class UI_IslandCard : public Component {
public:
    void Show(const UserData& island, bool isCloud);
    void Choose(bool isChosen); // with a golden frame

    Ref<UI_Button> m_Button;

private:
    Fields Bound() override;

    Ref<Image> m_HQ, m_Sky, m_PlaceIcon;
    Ref<Sprite> m_YoungHQ, m_GrownHQ, m_GoldenSky, m_CloudIcon;
    Ref<SceneObject> m_Houses, m_Chosen, m_UserId;
    Ref<Text> m_Place, m_Content;
    bool m_IsBrief = false; // figures only, to compare two
};
