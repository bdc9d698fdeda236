#pragma once
#include "game/presentation/Audio_UnitData.h"

// What a unit's animations call on it: its effects, its sounds, and its end. On every troop.
class Troop_Controller : public Component {
public:
    struct FX {
        Ref<SceneObject> m_FX, m_Parent; // what it is made from; where it appears
        bool m_UnlockFromParent = false; // it stays where it appeared
        Vector3 m_OffsetPos { 0 }, m_OffsetRot { 0 }; // for a unit of its own size; degrees
        int m_EventId = 0; // the attack it belongs to
        Ref<SceneObject> m_FXInstance; // the last one made

        Fields Bound();
    };

    void StartAliveFX(); // once, until they are stopped
    void StopAliveFX();
    void StartAttackFX(int eventId);
    void StopAbilityFX(int eventId);
    void StoreTargetPos() {} // attacks announce their target, which no unit needs: shots know theirs
    void KillFX();
    void TriggerFadeAway();
    void HideVisual();
    void KillUnit(); // it stands for a second, sinks for two and is gone
    bool IsToBeDestroyed() const { return m_ToBeDestroyed; }

    std::vector<FX> m_AliveFX, m_AttackFX;

private:
    Fields Bound() override;
    void OnUpdate() override;
    void Make(FX& effect, const Quaternion& turn);

    using Unit = Audio_UnitData;
    void StartIdleAudio() { Play(&Unit::PlayIdle, &Unit::Idle); }
    void StartIdleVO() { Play(&Unit::PlayIdleVO, &Unit::IdleVO); }
    void StartMoveAudio() { Play(&Unit::PlayMove, &Unit::Move); }
    void StartMoveVO() { Play(&Unit::PlayMoveVO, &Unit::MoveVO); }
    void StartAttackAudio() { Play(&Unit::PlayAttack, &Unit::Attack); }
    void StartAttackVO() { Play(&Unit::PlayAttackVO, &Unit::AttackVO); }
    void StartSpecialAttackAudio();
    void StartSpecialAttackVO() { Play(&Unit::PlayAttackVO, &Unit::SpecialAttackVO); }
    void StartDeathAudio() { Play(&Unit::PlayDeath, &Unit::Death); }
    void StartDeathVO() { Play(&Unit::PlayDeathVO, &Unit::DeathVO); }
    bool Play(void (Unit::*play)(const AudioClips&), AudioClips Unit::* clips); // false for one without sounds

    float m_initialScale = 100; // at which it has its own size
    Ref<SceneObject> m_DeathFX;
    bool m_IsTower = false; // the whole building goes
    bool b_Alive = false; // the effects of its life run
    bool m_ToBeDestroyed = false;
    float m_DelayBeforeSinking = 0, m_DespawnDuration = 0; // seconds left
};
