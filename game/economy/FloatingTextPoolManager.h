#pragma once
#include "game/core/Singleton.h"

class FloatingTextFXScript;

// Shows credited amounts as texts that fly up from one place. The texts are made once and used in turn.
class FloatingTextPoolManager : public Singleton<FloatingTextPoolManager> {
public:
    void SpawnFromPool(const std::string& textAmount);

private:
    Fields Bound() override;
    void OnStart() override;

    Ref<FloatingTextFXScript> m_FloatingTextPrefab;
    Ref<SceneObject> m_FloatingTextAnchor;
    int m_NoOfTextInPool = 20;
    float m_Spread = 0; // from one text to the next
    std::vector<Ref<FloatingTextFXScript>> m_TextFXScript;
    size_t m_Next = 0;
};
