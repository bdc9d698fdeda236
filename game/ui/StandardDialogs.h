#pragma once
#include "game/core/Singleton.h"
#include "game/core/ZimzimNumber.h"

class UI_Popup;

// The ready-made dialogs of the HUD: the greeting of a returned player, adverts, gems, pirates, leaving.
class StandardDialogs : public Singleton<StandardDialogs> {
public:
    void ShowOfflineKoinsEarned(const ZimzimNumber& koinsEarned);
    void ShowDoubledKoins(const ZimzimNumber& koinsEarned); // after the advert
    bool IsGreeting() const;
    bool WillGreet() const { return !m_Greeting.IsDone(); } // once the player isn't busy any more

    void CreateRareSpawnPopup(const std::string& rewardNumber); // pirates defeated
    void GiveAdvertGems(int amount); // and says thanks
    void ShowNoAdsPopup();
    void ShowAdsFailedPopup();
    void ShowGemShop();
    void AskToQuit();

private:
    void OnEnable() override;
    Routine GreetWhenFree();
    void GreetWithKoins();
    void OfferToDoubleKoins(); // an advert has come while the player is greeted
    Routine TellOfLoot(std::string rewardNumber);
    void OfferGems();
    void HandleAdsWatched(int advertKind);
    void Quit();

    RunningRoutine m_Greeting;
    Ref<UI_Popup> m_OfflineKoinsPopup;
    std::string m_OfflineKoins, m_KoinsToTell; // that the open greeting speaks of, and the coming one
};
