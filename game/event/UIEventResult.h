#pragma once
#include "engine/ui/Text.h"

// What the player has reached in the tap event, and the way to another try.
class UIEventResult : public Component {
public:
    void SetScore(int score);

private:
    Fields Bound() override { return { FIELD(myLbl_Score), ACTION(OnClickLeaderBoard), ACTION(OnClickRetry) }; }
    void OnDestroy() override;
    void Count(float score);
    void OnClickLeaderBoard();
    void OnClickRetry();

    Ref<Text> myLbl_Score;
};
