#pragma once

class ZimzimNumber;

// The only way to take the player's money. Each Pay is true when the money is gone.
//
// Who lacks Koins gets a message, and who lacks gems is offered more. For sparks and seasonal money each screen has its
// own words. The gem shop and the seasonal shop ask first and pay last, since there may be nothing to hand over; so
// does a facility's prestige, whose screen shows the new level together with the new balance.
struct Payment {
    static bool CanPayKoins(const ZimzimNumber& price);
    static bool CanPayGems(int price);
    static bool CanPaySparks(int price);
    static bool CanPaySeasonalCurrency(int price);

    static bool PayKoins(const ZimzimNumber& price); // the buyer tells OnKoinsChanged once he has what he bought
    static bool PayGems(int price);
    static bool PaySparks(int price);
    static bool PaySeasonalCurrency(int price);

    // For a building, which the player has placed since he saw that he could pay. Should his Koins have fallen
    // meanwhile, he keeps it and has none left.
    static void PayKoinsThatAreLeft(const ZimzimNumber& price);
};
