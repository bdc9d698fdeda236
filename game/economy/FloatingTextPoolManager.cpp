#include "game/economy/FloatingTextPoolManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "game/economy/FloatingTextFXScript.h"
#include "game/economy/UI_SpeechBubbleFloatingTextFX.h"
#include "game/ui/Occupation.h"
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

// The Koins of the facilities come all the time, also to one who builds, takes pictures, sees the prestige's film or
// has pirates to tap.
void FloatingTextPoolManager::OnUpdate()
{
    using enum Occupation::Kind;
    Object().Get<Group>()->SetOpacity(!Occupation::Is(TapEvent | Film | Elsewhere));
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

// Long amounts move closer together, and all aside, so that neither the hot buttons nor the window's edges hide any.
float FloatingTextPoolManager::FindX(int lane, float width) const
{
    constexpr float Between = 44, HotButtons = 172, Edge = 12; // canvas units
    const Area view = Screen::View();
    const float unit = Screen::Unit(), middle = Object().Position().x;
    float left
        = (view.min.x - middle) / unit + (m_Place->IsHeldDown() ? Edge : HotButtons); // the open menu hides these
    float right = (view.max.x - middle) / unit - Edge;
    float spread = std::max(m_Spread, width + std::min(Between, (right - left - 3 * width) / 2));
    float half = spread + width / 2;
    return float(lane - Middle) * spread + std::max(std::min(right - half, 0.0f), left + half);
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
