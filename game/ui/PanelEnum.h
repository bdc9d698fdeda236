#pragma once

// Screens by number, for whoever asks UI_Panel::CreatePanel by them. A new screen needs no entry: its class names it.
enum class PanelEnum {
    NONE,
    UI_Cheat,
    UI_Register,
    UI_CalendarRewards,
    UI_Achievements,
    UI_Inventory,
    UI_Mail,
    UI_Settings,
    UI_Popup,
    UI_Popup_ItemInfo,
    UI_PlayerStats,
    UI_Tutorial_HQ,
    UI_Tutorial_Facilities,
    UI_Tutorial_Buildings,
    UI_Tutorial_Troops,
    UI_Tutorial_Inventory,
    UI_ChangeNameTutorial,
    UI_QuestPopup,
    UI_PopupFB,
    UI_TransferAccount,
    UI_Popup_PatchNotes,
    UI_QuestChainPopup,
    UI_RealSeasonalShop,
    UI_SeasonalCalendarRewards,
    UI_ChooseAccount,
    UI_ChooseAccountConfirm,
    UI_PrestigeInfo,
    UI_PrestigeFacilities,
    UI_Languages,
    UI_AchievementsNew
};

// What opening a screen does to those already open.
enum class PanelOperationEnum { NONE, HIDE_PREVIOUS, DESTROY_PREVIOUS, DESTROY_ALL_PREVIOUS };
