#pragma once
#include "game/troops/Repulsor.h"

// Keeps the island's camera and the pirates' aim out.
class Camera_Repulsor : public Repulsor {
    List& Others() const override;
};
