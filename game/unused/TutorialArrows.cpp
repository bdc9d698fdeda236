#include "game/unused/TutorialArrows.h"
#include "engine/render/Camera.h"
#include "game/world/Global_TilePoolManager.h"

COMPONENT(UI_ArrowOnTiles);
COMPONENT(UI_ArrowPopUp);

void UI_Arrow::OnStart()
{
    if (!m_TutorialArrowPrefab)
        return;
    if (auto own = Object().Get<Image>())
        own->SetEnabled(false);
    m_TutorialArrow = Create(m_TutorialArrowPrefab, &Object());
    m_TutorialArrow->SetLocalPosition(Vector3(0));
    m_TutorialArrow->SetLocalRotation(Math::Euler(0, 0, 0));
    m_TutorialArrow->SetLocalScale(Vector3(1));
    m_TutorialArrow->SetActive(true);
}

void UI_Arrow::OnUpdate()
{
    constexpr float Speed = 75; // degrees a second
    if (!m_TutorialArrow)
        Object().SetLocalRotation(
            Object().LocalRotation() * Math::Euler(0, Time::Delta() * Speed * m_RotationSpeed, 0));
}

void UI_ArrowOnTiles::OnStart()
{
    UI_Arrow::OnStart();
    if (Global_TilePoolManager::HasInstance())
        m_TargetTile = Global_TilePoolManager::Instance()->ReturnTileWithID(m_TargetTileID);
}

void UI_ArrowOnTiles::OnUpdate()
{
    UI_Arrow::OnUpdate();
    if (auto camera = Camera::Main(); camera && m_TargetTile)
        Object().SetPosition(Vector3(Vector2(camera->WorldToScreen(m_TargetTile->Position())), 0));
}

Fields UI_ArrowPopUp::Bound()
{
    return UI_Arrow::Bound() + Fields { FIELD(m_XOffset), FIELD(m_YOffset), FIELD(m_ShowArrow), FIELD(m_ShowPulse) };
}

void UI_ArrowPopUp::OnStart()
{
    UI_Arrow::OnStart();
    Object().SetLocalPosition({ m_XOffset, m_YOffset, 0 });
    for (auto [name, isShown] :
        { std::pair("UI_TutorialArrow_Image", m_ShowArrow), { "UI_TutorialArrow_Psys", m_ShowPulse } })
        if (auto part = m_TutorialArrow ? m_TutorialArrow->Find(name) : nullptr)
            part->SetActive(isShown);
}
