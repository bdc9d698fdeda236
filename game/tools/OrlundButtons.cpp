#include "game/tools/OrlundButtons.h"
#include "game/event/EventManager.h"
#include "game/online/OrlundSDKManager.h"
#include "game/tools/WebPicture.h"

COMPONENT(OrlundButtonController);
COMPONENT(OrlundLoginButtonController);

void OrlundButtonController::OnStart()
{
    Object().Get<WebPicture>()->Show(OrlundSDKManager::getLogoImageUrl());
}

void OrlundButtonController::OnClickOrlund()
{
    OrlundSDKManager::gotoOrlundGames();
}

void OrlundLoginButtonController::OnEnable()
{
    Object().Get<WebPicture>()->Show(OrlundSDKManager::getLoginImageUrl());
}

void OrlundLoginButtonController::OnUpdate()
{
    if (!OrlundSDKManager::isLogin())
        return;
    Object().SetActive(false);
    if (!std::exchange(isCheckedUpdateBanner, true))
        EventManager::Tell(&EventManager::UpdateBanner);
}

void OrlundLoginButtonController::OnClickLogin()
{
    Start(OrlundSDKManager::LoginWithCallBack(nullptr));
}
