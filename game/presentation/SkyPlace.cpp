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
    bool isAside = ScreenShape::IsTablet() || Screen::IsWide();
    Object().SetLocalPosition(isAside ? m_Aside : Vector3(0));
    Object().SetLocalRotation(Math::Euler(isAside ? m_Turn : Vector3(0)));
    Object().SetLocalScale(Vector3(isAside ? m_Scale : 1));
}
