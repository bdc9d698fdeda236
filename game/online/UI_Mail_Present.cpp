/*
 * Shows the picture and the amount of a claimed present at the given place, lets the picture leap
 * up, and then removes itself. Init fills it and starts Open, which ends by destroying the object,
 * so the creator need not keep or clean up anything.
 */
#include "game/online/UI_Mail_Present.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Afterimage.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/FloatingTextFXScript.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(UI_Mail_Present);

Fields UI_Mail_Present::Bound()
{
    return { FIELD(m_Picture), FIELD(m_Gain), FIELD(m_Leap) };
}

void UI_Mail_Present::Init(const MailObject& mail, const Vector3& place)
{
    Object().SetPosition(place);
    m_Picture->SetSprite(PrefabDataManager::Instance()->GetIconSprite(mail.rewardType, mail.rewardTechnicalName));
    m_Gain->SetText(std::to_string(mail.rewardAmount));
    Start(Open(mail.rewardType));
}

Routine UI_Mail_Present::Open(RewardTypeEnum kind)
{
    constexpr float LeapTime = 0.22f, Stay = 0.5f, FadeTime = 0.15f;
    using Sounds = SoundMusicManager;
    Sounds::Tell(kind == RewardTypeEnum::TROOPS ? &Sounds::PlayUISpawnTroop
            : kind == RewardTypeEnum::BUILDINGS ? &Sounds::PlayUISpawnBuilding
                                                : &Sounds::PlayUIActivateSpecialAbility);
    Tween::Move(&m_Picture->Object(), m_Picture->Object().LocalPosition() + Vector3(0, m_Leap, 0), LeapTime);
    // Counted from the start of the leap: after its 0.22 seconds the picture rests for another
    // 0.28.
    co_await Seconds(Stay);
    Afterimage::Leave(Object(), FadeTime, 1);
    Object().Destroy();
}
