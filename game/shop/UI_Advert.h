#pragma once
#include "engine/platform/Reply.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// An advert for a troop or building that the player doesn't have yet. Who looks at it until its seconds are over has
// earned the reward, however it is closed then.
class UI_Advert : public Component {
public:
    static void Open(const Reply<Nothing>& watched); // for Adverts::m_OpenCard
    void Initialise(Reply<Nothing> watched);

private:
    Fields Bound() override;
    void OnDestroy() override;
    Routine CountDown();
    void Close();
    void ChooseItem();

    Ref<Image> m_Icon;
    Ref<Text> m_NameText, m_DescriptionText, m_CountText;
    Ref<SceneObject> m_Hint;
    int m_Seconds = 3; // until it can be closed
    std::optional<Reply<Nothing>> m_Watched;
};
