#pragma once
#include "game/core/GlobalEvents/Event.h"

// Gems and the other currencies that are no Koins.
namespace GlobalEvents {

EVENT(OnGemsChanged, SendGemsChanged)
EVENT(OnSeasonalCurrencyChanged, SendSeasonalCurrencyChanged)
EVENT(OnPrestigeCurrencyChanged, SendPrestigeCurrencyChanged)
EVENT(OnNotEnoughGems, SendNotEnoughtGems)

}
