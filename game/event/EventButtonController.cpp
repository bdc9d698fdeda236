#include "game/event/EventButtonController.h"
#include "engine/base/Strings.h"
#include "game/event/EventManager.h"
#include "game/online/OrlundSDKManager.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(EventButtonController);

void EventButtonController::OnEnable()
{
    Start(DownloadBanner());
}

Routine EventButtonController::DownloadBanner()
{
    auto answer = co_await EventResources::GetPicture(OrlundSDKManager::getCurrentBannerUrl());
    auto picture = Sprite::FromFile(answer.value.body);
    if (!picture)
        co_return;
    m_Picture = std::move(picture);
    myImg_EventBanner->SetSprite(m_Picture.get());
    m_NameText->SetText(ToUpper(OrlundSDKManager::getCurrentEventName()));
    m_Banner->SetActive(true);
}

void EventButtonController::OnClick()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    Start(OrlundSDKManager::UpdateCurrentEvent(true, To<&EventButtonController::Enter>(this)));
}

void EventButtonController::Enter()
{
    auto events = EventManager::Instance();
    if (!OrlundSDKManager::getCurrentEventID().empty())
        return events->ShowStartPopUp();
    OrlundSDKManager::ShowLeaderboard(); // it has ended
    events->UpdateBanner();
}
