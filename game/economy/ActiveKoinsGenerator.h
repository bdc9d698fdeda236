#pragma once
#include "engine/scene/Component.h"
#include "game/core/ZimzimNumber.h"

// Something that pays Koins for every tap: the HQ.
class ActiveKoinsGenerator : public Component {
public:
    ZimzimNumber m_ActiveKoinsRate = 10;

private:
    Fields Bound() override { return { FIELD(m_ActiveKoinsRate) }; }
    void OnEnable() override;
    void OnDisable() override;
};
