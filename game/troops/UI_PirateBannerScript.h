#pragma once
#include "engine/scene/Component.h"

// The banner that announces a raid. Its animation plays the sounds and ends it, which lets the ships come.
class UI_PirateBannerScript : public Component {
public:
    void PlayExplosion();
    void PlayRareSpawnSword();
    void PlayRareSpawnZoom();
    void DestroyMe();
    void DestroyWithoutStarting() { Object().Destroy(); }

private:
    Fields Bound() override
    {
        return { ACTION(PlayExplosion), ACTION(PlayRareSpawnSword), ACTION(PlayRareSpawnZoom), ACTION(DestroyMe) };
    }
    void OnStart() override;
    void OnUpdate() override;
};
