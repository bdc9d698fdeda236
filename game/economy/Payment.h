#pragma once

class ZimzimNumber;

// The only way to take the player's money. Who can't pay is told so: a message for Koins, an offer of more for gems.
struct Payment {
    static bool CanPayKoins(const ZimzimNumber& price); // or refuses
    // True when the money is gone. OnKoinsChanged is the buyer's to tell, once what was bought is there.
    static bool PayKoins(const ZimzimNumber& price);
    static bool PayGems(int price);
};
