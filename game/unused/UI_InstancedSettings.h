#pragma once
#include "game/core/Singleton.h"

// Settings that exist once and survive scene changes: one that comes with a later scene removes itself.
class UI_InstancedSettings : public Singleton<UI_InstancedSettings> {
private:
    void Initialise() override { HasInstance() ? Object().Destroy() : Object().SurviveScenes(); }
};
