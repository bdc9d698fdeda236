#pragma once
#include "game/core/Singleton.h"
#include "game/core/ZimzimNumber.h"

class UI_ClickHere;

// The pointing hand. While a beginner's quest runs, it always shows the next thing to press, whatever the player has
// done; afterwards it points where other parts of the game ask it to. It also opens the help on a part of the build
// menu that he sees for the first time.
class TutorialGuide : public Singleton<TutorialGuide> {
public:
    void LoadTutorialClickHere(Ref<SceneObject> anchor) { m_RequestedAnchor = anchor; }
    void LoadTutorialClickHereAnchorVector(const Vector3& place); // in the world
    void DestroyTutorialClickHere() { m_RequestedAnchor = nullptr; }

private:
    // What the running quest asks him to buy, and where.
    struct Purchase {
        int tab;
        ZimzimNumber price;
        Ref<SceneObject> button;
    };

    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void OnLateUpdate() override; // when all that opens in this frame is there
    bool ShowHelp();
    Ref<SceneObject> FindAnchor() const;
    Ref<SceneObject> FindNextStep() const;
    Ref<SceneObject> FindPlacingStep() const;
    Purchase FindPurchase() const;

    Ref<UI_ClickHere> m_ClickHereFXPrefab, m_ClickHereFX;
    Ref<SceneObject> m_UIHQUpgradeButtonRef, m_PlaceButton, m_RotateButton;
    Ref<SceneObject> m_Sight; // in the middle of what is seen of the island: taps there pay
    Ref<SceneObject> m_RequestedAnchor, m_RequestedPlace;
};
