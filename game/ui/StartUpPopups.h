#pragma once
#include "game/core/Singleton.h"

class UI_Popup;

// What greets a player who enters the island, once: the notes of a new version, and the calendars whose reward is due.
// An update that he is forced to take comes before all that, or whenever it is heard of.
class StartUpPopups : public Singleton<StartUpPopups> {
public:
    void HandleInitialPopups(); // does nothing before everything it needs is there

    void OpenPatchNotes(Callback<> closeAction);
    void HandleCalendarRewards(); // opens the calendar whose reward is due, once nothing else is going on
    void OpenCalendarRewards(bool isAutoOpen);
    void OpenSeasonalCalendarRewards(bool isAutoOpen);
    void CheckCalendarRewards(); // the same for the daily one only

    // Compares part by part: 1.2.10 is older than 1.3.0. Parts that can't be read count as 0.
    static bool IsOlderVersion(std::string_view version, std::string_view than);

    static inline bool s_AreOff = false;

private:
    void OnEnable() override;
    Routine ForceUpdate();
    void OpenStorePage();
    Routine OpenDueCalendar(bool alsoSeasonal);
    Routine CallAfter(Ref<SceneObject> screen, Callback<> action); // once it has closed; at once if there is none

    Ref<UI_Popup> m_ForcedUpdatePopup;
    Ref<SceneObject> m_PatchNotes;
    bool m_HasGreeted = false;
};
