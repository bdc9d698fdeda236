/*
 * Fills a card from a saved record and marks it as chosen or not. Show picks the pictures by
 * thresholds, writes the figures either bare or within a localised text, and puts the time of last
 * play below them. Choose can be called repeatedly, as it reacts only to a change.
 */
#include "game/player/UI_IslandCard.h"
#include "engine/motion/Tween.h"
#include "game/core/TimeUtility.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserData.h"

COMPONENT(UI_IslandCard);

// "12/23/2026 8:41". A glance at an older island doesn't make it the newer one.
static std::string LastPlayed(const UserData& island, bool isCloud)
{
    constexpr double LongestGlance = 600;
    // The island on the device counts as played now once game time exceeds 600, or if it has no
    // timestamp. At 30 its stored time is shown, at 601 the current one. A cloud island keeps its
    // stored time.
    bool isPlayedNow = !isCloud && (Time::Game() > LongestGlance || island.m_LastUpdatedTimestamp <= 0);
    double time = isPlayedNow ? TimeUtility::GetCurrentUnixTimestamp() : island.m_LastUpdatedTimestamp;
    std::tm moment = TimeUtility::GetUnixTimeStampToDateTime(time);
    // Only the minutes are padded: hour 8 and minute 5 give "8:05".
    return fmt::format("{} {}:{:02}", TimeUtility::GetUnixTimeStampToDate(time, 0), moment.tm_hour, moment.tm_min);
}

Fields UI_IslandCard::Bound()
{
    return { FIELD(m_Button), FIELD(m_HQ), FIELD(m_Sky), FIELD(m_PlaceIcon), FIELD(m_YoungHQ), FIELD(m_GrownHQ),
        FIELD(m_GoldenSky), FIELD(m_CloudIcon), FIELD(m_Houses), FIELD(m_Chosen), FIELD(m_UserId), FIELD(m_Place),
        FIELD(m_Content), FIELD(m_IsBrief) };
}

void UI_IslandCard::Show(const UserData& island, bool isCloud)
{
    constexpr int GrownLevel = 100, ManyBuildings = 10;
    using Texts = Global_Localisation;
    // Level 99 still has the young HQ, level 100 the grown one. Likewise the houses appear from
    // the tenth building on.
    m_HQ->SetSprite(island.m_Level < GrownLevel ? m_YoungHQ : m_GrownHQ);
    m_Houses->SetActive(island.m_TotalBuildingBought >= ManyBuildings);
    m_Place->SetText(Texts::GetText(isCloud ? "POPUP_TRANSFERACC_CLOUDACC_TEXT" : "LOCAL_ACCOUNT_TEXT"));
    if (isCloud)
        m_PlaceIcon->SetSprite(m_CloudIcon);
    std::string koins = island.m_Koins.GetBigNumberFormat();
    std::string figures = m_IsBrief ? fmt::format("{}\n{}\n{}\n{}\n{}", island.m_Level, koins, island.m_Gems,
                                          island.m_TotalBuildingBought, island.m_TotalTroopBought)
                                    : Texts::GetText("POPUP_TRANSFERACC_CLOUDACC_INFO", island.m_Level, koins,
                                          island.m_Gems, island.m_TotalBuildingBought, island.m_TotalTroopBought);
    m_Content->SetText(figures + "\n" + LastPlayed(island, isCloud));
    // The id is shown only on a full card of a cloud island. Its text is set in any case, but
    // stays hidden on the others.
    m_UserId->SetActive(isCloud && !m_IsBrief);
    m_UserId->Get<Text>()->SetText(fmt::format("{}: {}", Texts::GetText("USERID_TEXT"), island.m_UniqueUserID));
}

void UI_IslandCard::Choose(bool isChosen)
{
    constexpr float Seconds = 0.075f;
    // The marker's active state is the record of the choice, so clicking the chosen card again
    // doesn't repeat the bounce.
    if (isChosen == m_Chosen->IsActiveSelf())
        return;
    m_Chosen->SetActive(isChosen);
    m_Sky->SetOverrideSprite(isChosen ? m_GoldenSky : nullptr);
    if (isChosen)
        Tween::Scale(&Object(), Vector3(1.03f), Seconds).Then(Tween::Scale(&Object(), Vector3(1), Seconds));
}
