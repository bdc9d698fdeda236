#include "game/economy/FloatingTextPoolManager.h"
#include "game/economy/FloatingTextFXScript.h"

COMPONENT(FloatingTextPoolManager);

Fields FloatingTextPoolManager::Bound()
{
    return { FIELD(m_FloatingTextPrefab), FIELD(m_FloatingTextAnchor), FIELD(m_NoOfTextInPool), FIELD(m_Spread) };
}

void FloatingTextPoolManager::OnStart()
{
    for (int i = 0; i < m_NoOfTextInPool; ++i) {
        m_TextFXScript.push_back(Create(m_FloatingTextPrefab, m_FloatingTextAnchor));
        m_TextFXScript.back()->Object().SetActive(false);
    }
}

void FloatingTextPoolManager::SpawnFromPool(const std::string& textAmount)
{
    if (m_TextFXScript.empty())
        return;
    auto text = m_TextFXScript[m_Next];
    m_Next = (m_Next + 1) % m_TextFXScript.size();
    text->Object().SetActive(true);
    constexpr int Places = 3; // beside each other, so that quick ones can be read
    constexpr float Jitter = 0.25f;
    float place = float(int(m_Next % Places) - 1) + Random::Range(-Jitter, Jitter);
    text->Object().SetLocalPosition({ place * m_Spread, Random::Range(-Jitter, Jitter) * m_Spread, 0 });
    text->Object().SetSiblingIndex(m_NoOfTextInPool); // over the older ones
    text->SetText(textAmount);
}
