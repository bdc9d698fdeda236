#pragma once
#include "engine/render/DrawList.h"
#include <span>

// Finds out what of the world stands still, by comparing each picture's things with those of the one before. So nobody
// has to say that something changes.
class StillThings {
public:
    // Whether all that was kept is there as it was.
    bool Look(std::span<const DrawList::Thing> things);
    // Whether it is time to keep more than is kept now.
    bool HasMore() const { return m_MoreSince >= Patience; }
    // Keeps what stands still, as of the last look.
    void Keep();
    void KeepNothing();

    // Of the last look. What rests is not kept, but was there in the picture before: only what is large, since the
    // small ones that rest now and then would have the others drawn anew each time.
    bool IsKept(size_t thing) const { return m_Known[m_PlaceOf[thing]].isKept; }
    bool Rests(size_t thing) const { return m_Known[m_PlaceOf[thing]].Rests(); }
    size_t RestingKey() const { return m_RestingKey; } // another number when other things rest

private:
    static constexpr int Patience = 150; // pictures; who rests for a moment only would end the kept one soon

    struct Known {
        size_t key;
        int since = 0; // pictures
        bool isLand = false, isLarge = false, isKept = false;
        bool IsStill() const { return since >= (isLand ? 1 : Patience); }
        bool Rests() const { return isLarge && since > 0 && !isKept; }
    };
    std::vector<Known> m_Known; // by key
    std::vector<uint32_t> m_PlaceOf; // of each thing, in them
    int m_MoreSince = 0;
    size_t m_RestingKey = 0;
};
