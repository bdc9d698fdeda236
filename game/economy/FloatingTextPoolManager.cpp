#include "game/economy/FloatingTextPoolManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "game/economy/FloatingTextFXScript.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/economy/UI_SpeechBubbleFloatingTextFX.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"

COMPONENT(FloatingTextPoolManager);

Fields FloatingTextPoolManager::Bound()
{
    return { FIELD(m_FloatingTextPrefab), FIELD(m_PrizePrefab), FIELD(m_FloatingTextAnchor), FIELD(m_Place),
        FIELD(m_NoOfTextInPool), FIELD(m_Spread), FIELD(m_SpeechBubbleFloatingTextPrefab),
        FIELD(m_NoOfSpeechTextInPool) };
}

void FloatingTextPoolManager::OnStart()
{
    for (int i = 0; i < m_NoOfTextInPool; ++i)
        m_TextFXScript.push_back(MakeText(m_FloatingTextPrefab));
    m_Prize = MakeText(m_PrizePrefab);
    for (int i = 0; i < m_NoOfSpeechTextInPool; ++i) {
        m_SpeechTexts.push_back(Create(m_SpeechBubbleFloatingTextPrefab));
        m_SpeechTexts.back()->Object().SetActive(false);
    }
}

// The Koins of the facilities come all the time, also to one who builds, takes pictures or sees the prestige's film.
void FloatingTextPoolManager::OnUpdate()
{
    bool isSeen = ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::STATIC
        && !PrestigeSequence_Controller::HasInstance();
    Object().Get<Group>()->SetOpacity(isSeen);
}

Ref<FloatingTextFXScript> FloatingTextPoolManager::MakeText(const Ref<FloatingTextFXScript>& prefab)
{
    auto text = Create(prefab, m_FloatingTextAnchor);
    text->Object().SetActive(false);
    return text;
}

void FloatingTextPoolManager::SpawnFromPool(const std::string& textAmount)
{
    constexpr float LowestStart = -160; // canvas units; further down it would hide the HQ
    float height = 0;
    int lane = FindLane(height);
    if (m_TextFXScript.empty() || m_Prize->Object().IsActiveSelf() || height < LowestStart)
        return;
    auto text = m_TextFXScript[m_Next];
    m_Next = (m_Next + 1) % m_TextFXScript.size();
    text->Object().SetActive(true);
    text->SetText(textAmount);
    text->Object().SetLocalPosition({ FindX(lane, text->Size().x), height, 0 });
    m_LastInLane[size_t(lane)] = text;
}

// Long amounts move closer together and to the right, so that the hot buttons at the left edge hide none.
float FloatingTextPoolManager::FindX(int lane, float width) const
{
    constexpr float Between = 44, HotButtons = 172, Edge = 12; // canvas units
    const Area view = Screen::View();
    const float unit = Screen::Unit(), room = view.Size().x / unit - HotButtons - Edge;
    float spread = std::max(m_Spread, width + std::min(Between, (room - 3 * width) / 2));
    float x = float(lane - Middle) * spread;
    if (m_Place->IsHeldDown())
        return x; // the open menu hides those buttons
    float left = HotButtons - (Object().Position().x - view.min.x) / unit;
    return x + std::max(left + width / 2 + spread, 0.0f);
}

int FloatingTextPoolManager::FindLane(float& height) const
{
    constexpr float Line = 74; // canvas units, from one amount to the next below it
    int best = -1;
    for (int lane : { Middle, 0, 2 }) {
        if (lane == Middle && m_Place->IsHeldDown())
            continue; // it would cover Zim's face
        auto& last = m_LastInLane[size_t(lane)];
        bool isFree = !last || !last->Object().IsActiveSelf();
        float start = isFree ? 0 : std::min(last->Object().LocalPosition().y - Line, 0.0f);
        if (best < 0 || start > height) {
            best = lane;
            height = start;
        }
    }
    return best;
}

void FloatingTextPoolManager::SpawnSpeechTextFromPool(const Vector3& place, const std::string& textAmount)
{
    auto text = m_SpeechTexts[m_NextSpeechText];
    m_NextSpeechText = (m_NextSpeechText + 1) % m_SpeechTexts.size();
    text->Object().SetActive(true);
    text->Object().SetPosition(place);
    text->Init(textAmount);
}

void FloatingTextPoolManager::ShowPrize(const std::string& textAmount)
{
    for (auto& text : m_TextFXScript)
        text->Object().SetActive(false);
    m_Prize->Object().SetActive(true);
    m_Prize->Object().SetLocalPosition(Vector3(0));
    m_Prize->SetText(textAmount);
}

Area FloatingTextPoolManager::WayOfPrize() const
{
    if (!m_Prize->Object().IsActiveSelf())
        return {};
    Vector2 start(Object().Position()), half = m_Prize->Size() * Screen::Unit() / 2.0f;
    return { start - half, start + half + Vector2(0, m_Prize->Rise() * Screen::Unit()) };
}
