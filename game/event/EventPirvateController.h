#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

// A head that looks out of a cloud: a pirate, or one of the island's people, who costs points.
class EventPirvateController : public Component, public PointerTarget {
public:
    void SetImage(const Ref<Sprite>& sprite) { myLogo->SetSprite(sprite); }
    void DestroySelf();

    bool myIsNegative = false;

private:
    Fields Bound() override { return { FIELD(myLogo), FIELD(m_Friends) }; }
    void OnAwake() override;
    void OnPointerDown(const PointerEvent&) override;

    Ref<Image> myLogo;
    std::vector<Ref<Sprite>> m_Friends; // it is one of them until it gets another picture
};
