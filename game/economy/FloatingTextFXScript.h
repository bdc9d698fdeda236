#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A text that rises, fades and hides itself.
class FloatingTextFXScript : public Component {
public:
    void SetText(const std::string& text); // and begins anew
    void SetIcon(Ref<Sprite> icon) { m_Icon->SetSprite(std::move(icon)); }
    Vector2 Size() const { return m_TextAsset->TextSize(); }
    float Rise() const { return m_FloatSpeed * m_Lifetime; } // in all

private:
    Fields Bound() override
    {
        return { FIELD(m_TextAsset), FIELD(m_FloatSpeed), FIELD(m_Lifetime), FIELD(m_FadeTime), FIELD(m_Sign),
            OPTIONAL(m_Icon) };
    }
    void OnUpdate() override;

    Ref<Text> m_TextAsset;
    Ref<Image> m_Icon; // rises and fades with it
    float m_FloatSpeed = 1, m_Lifetime = 0.5f; // units a second; seconds
    float m_FadeTime = 0.5f; // at its end
    std::string m_Sign; // before the text
    float m_TimeElapsed = 0;
};
