#pragma once
#include "game/core/Singleton.h"

class FloatingTextFXScript;
class UI_FloatingBuildingPanel_BaseScript;
class UI_SpeechBubbleFloatingTextFX;

// Shows credited amounts as texts that fly up over Zim, in three lanes, so that none covers another; those of speech
// bubbles where these were. The texts are made once and used in turn.
class FloatingTextPoolManager : public Singleton<FloatingTextPoolManager> {
public:
    void SpawnFromPool(const std::string& textAmount);
    void SpawnSpeechTextFromPool(const Vector3& place, const std::string& textAmount); // on the island
    void ShowPrize(const std::string& textAmount); // large, and alone while it is seen
    Area WayOfPrize() const; // on screen, with all that it covers; empty while none is seen

private:
    static constexpr int Middle = 1;

    Fields Bound() override;
    void OnStart() override;
    void OnUpdate() override;
    Ref<FloatingTextFXScript> MakeText(const Ref<FloatingTextFXScript>& prefab);
    int FindLane(float& height) const; // the one with most room, and where to begin in it
    float FindX(int lane, float width) const;

    Ref<FloatingTextFXScript> m_FloatingTextPrefab, m_PrizePrefab;
    Ref<SceneObject> m_FloatingTextAnchor;
    Ref<UI_FloatingBuildingPanel_BaseScript> m_Place; // of them all
    int m_NoOfTextInPool = 20;
    float m_Spread = 0; // from one lane to the next, at least
    std::vector<Ref<FloatingTextFXScript>> m_TextFXScript;
    size_t m_Next = 0;
    std::array<Ref<FloatingTextFXScript>, 3> m_LastInLane;
    Ref<FloatingTextFXScript> m_Prize;

    Ref<UI_SpeechBubbleFloatingTextFX> m_SpeechBubbleFloatingTextPrefab;
    int m_NoOfSpeechTextInPool = 5;
    std::vector<Ref<UI_SpeechBubbleFloatingTextFX>> m_SpeechTexts;
    size_t m_NextSpeechText = 0;
};
