#include "engine/motion/Animator.h"
#include "engine/motion/ModelMotion.h"
#include "game/troops/AI_PeaceWander.h"
#include "game/troops/AnimationControllerScript.h"
#include "game/troops/DeathAndDamage_UnitData.h"
#include "game/troops/Troop_Controller.h"
#include "game/troops/Troop_ShaderController.h"
#include "tests/GameTest.h"

namespace {

class UnitLifeTest : public GameTest {
protected:
    Ref<SceneObject> Make(const char* path)
    {
        return World::The().ActiveScene()->Root().AddCopy(*Assets::Load<SceneObject>(path));
    }
};

TEST_F(UnitLifeTest, EffectsKeepTheirPlaceAndSizeOnAGrownAndTurnedUnit)
{
    auto unit = Make("Troops/TROOP_SMOL_01_1STAR");
    auto troop = unit->Get<Troop_Controller>();
    auto star = Assets::Load<SceneObject>("FX/Sparkle");
    Ref<SceneObject> body = unit->Find("Body");
    troop->m_AliveFX = { { .m_FX = star, .m_Parent = body, .m_OffsetPos = { 0, 0.5f, 1 } } };
    troop->m_AttackFX = { { .m_FX = star, .m_Parent = body, .m_UnlockFromParent = true, .m_EventId = 1 },
        { .m_FX = star, .m_Parent = body, .m_EventId = 2 } };
    unit->SetPosition({ 3, 0, 0 });
    unit->SetRotation(Math::Euler(0, 90, 0));
    unit->SetLocalScale(Vector3(200));
    troop->StartAliveFX();
    auto first = troop->m_AliveFX[0].m_FXInstance;
    EXPECT_LT(glm::distance(first->Position(), Vector3(5, 1, 0)), 0.01f);
    EXPECT_NEAR(first->Scale().x, 2, 0.01f);
    unit->SetPosition({ 4, 0, 0 });
    EXPECT_NEAR(first->Position().x, 6, 0.01f) << "it goes along";
    troop->StartAliveFX();
    EXPECT_EQ(troop->m_AliveFX[0].m_FXInstance, first);

    troop->StartAttackFX(2);
    EXPECT_FALSE(troop->m_AttackFX[0].m_FXInstance);
    EXPECT_TRUE(troop->m_AttackFX[1].m_FXInstance);
    troop->StopAliveFX();
    Frame();
    EXPECT_FALSE(first);
}

TEST_F(UnitLifeTest, AKilledUnitStandsSinksFadesAndIsGone)
{
    auto unit = Make("Troops/TROOP_PLEM_02_1STAR");
    unit->SetPosition({ 0, 5, 0 });
    unit->Get<AI_PeaceWander>()->SetEnabled(false);
    Ref<Renderer> renderer = unit->Find("Body")->GetInChildren<Renderer>();
    Step(0.1);
    unit->Get<Troop_ShaderController>()->TurnInvisible(0.6f, 2);
    unit->Get<AnimationControllerScript>()->StartDeathAnim();
    Step(0.9);
    float height = unit->Position().y, missing = 0;
    for (int frame = 0; frame < 60; ++frame) {
        Frame();
        float now = renderer->m_Material.Number("_Transparent");
        EXPECT_GE(now, missing);
        missing = now;
    }
    EXPECT_EQ(missing, 1);
    EXPECT_LT(unit->Position().y, height - 1);
    Step(0.4);
    EXPECT_FALSE(unit);
}

TEST_F(UnitLifeTest, OneThatDiesWithASoundStaysUnseenUntilItHasEnded)
{
    auto unit = Make("Troops/TROOP_TECK_01_1STAR");
    auto death = unit->Add<DeathAndDamage_UnitData>([](DeathAndDamage_UnitData& data) {
        data.m_FeedbackType = DeathFeedback::HIDE_VISUAL_PLAY_FX_SOUND_AND_DESPAWN;
        data.m_SearchForChildRenderer = true;
    });
    Step(0.1);
    death->TriggerDeathFeedback();
    auto sounds = unit->Get<Audio_UnitData>();
    EXPECT_FALSE(unit->Find("Body")->GetInChildren<Renderer>()->IsEnabled());
    for (int frame = 0; frame < 90 && sounds && sounds->IsAnyAudioSourcePlaying(); ++frame) {
        EXPECT_TRUE(unit);
        Frame();
    }
    Frame();
    EXPECT_FALSE(unit);
}

TEST_F(UnitLifeTest, WhoeverWalksOnStandsUprightAgain)
{
    auto unit = Make("Troops/TROOP_TECK_01_1STAR");
    unit->Get<AI_PeaceWander>()->SetEnabled(false);
    Ref<Animator> animator = unit->Get<Animator>();
    Ref<ModelMotion> body = unit->Find("Body")->Get<ModelMotion>();
    for (auto gesture : { "Look", "Sway", "Scan", "Wave" }) {
        animator->Play(gesture, 0.3f);
        Frame();
        animator->SetFloat("Walking", 1);
        Step(0.5);
        EXPECT_TRUE(animator->IsIn("Walk")) << gesture;
        EXPECT_EQ(std::remainder(body->m_Turned, 360.0f), 0) << gesture;
        EXPECT_EQ(body->m_Leaning, Vector2(0)) << gesture;
        EXPECT_FALSE(body->m_Waving) << gesture;
        animator->SetFloat("Walking", 0);
    }
}

}
