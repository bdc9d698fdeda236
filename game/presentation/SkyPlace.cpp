#include "game/presentation/SkyPlace.h"
#include "engine/ui/Screen.h"
#include "game/ui/ScreenShape.h"

COMPONENT(SkyPlace);

void SkyPlace::OnEnable()
{
    Listen<&SkyPlace::Place>(Screen::Resized);
    Place();
}

void SkyPlace::Place()
{
    Object().SetLocalPosition(ScreenShape::IsTablet() ? m_Aside : Vector3(0));
}
