#pragma once
#include "engine/scene/Component.h"

// The publisher's logo: leads to its games. Both buttons stand on a WebPicture that waits for its image.
class OrlundButtonController : public Component {
public:
    void OnClickOrlund();

private:
    Fields Bound() override { return { ACTION(OnClickOrlund) }; }
    void OnStart() override;
};

// The way to log in there. Hides itself once the player is logged in.
class OrlundLoginButtonController : public Component {
public:
    void OnClickLogin();

private:
    Fields Bound() override { return { ACTION(OnClickLogin) }; }
    void OnEnable() override;
    void OnUpdate() override;

    bool isCheckedUpdateBanner = false; // the event's, which comes with the first login
};
