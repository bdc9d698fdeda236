/*
 * Walks the links between live tiles and changes their status bits. Searches start from the six
 * neighbour slots, of which any may be empty, and GetAdjacentTileRuntimes filters those out for
 * the others.
 */
#include "game/world/TileDataRuntime.h"

std::vector<Ref<TileDataRuntime>> TileDataRuntime::GetNearbyMapTilesInclusive(int range)
{
    std::vector<Ref<TileDataRuntime>> tiles { this };
    AddNearby(tiles, range);
    return tiles;
}

void TileDataRuntime::AddNearby(std::vector<Ref<TileDataRuntime>>& tiles, int range)
{
    std::set<const TileDataRuntime*> known;
    for (const auto& tile : tiles)
        known.insert(tile.Get());
    // Breadth first: each round visits just the tiles that the last one added, from `from` up to
    // `to`. With several tiles in the list at the outset, it spreads from all of them. The list
    // must hold no null.
    for (size_t from = 0; range > 0; --range) {
        size_t to = tiles.size();
        for (; from < to; ++from)
            for (auto& neighbour : tiles[from]->GetAdjacentTileRuntimes())
                if (known.insert(neighbour.Get()).second)
                    tiles.push_back(neighbour);
    }
}

std::vector<Ref<TileDataRuntime>> TileDataRuntime::GetAdjacentTileRuntimes() const
{
    std::vector<Ref<TileDataRuntime>> tiles;
    for (const auto& tile : m_AdjacentTileRuntimes)
        if (tile)
            tiles.push_back(tile);
    return tiles;
}

Ref<TileDataRuntime> TileDataRuntime::GetRandomAdjacentTileRuntimeExcept(
    const Ref<TileDataRuntime>& notThisRuntime) const
{
    auto tiles = GetAdjacentTileRuntimes();
    std::erase_if(tiles, [&](auto& tile) { return tile == notThisRuntime; });
    return tiles.empty() ? nullptr : tiles[size_t(Random::Range(0, int(tiles.size())))];
}

void TileDataRuntime::AddAdjacentRuntime(Ref<TileDataRuntime> adjRuntime)
{
    for (auto& tile : m_AdjacentTileRuntimes)
        if (!tile) {
            tile = std::move(adjRuntime);
            return;
        }
}

bool TileDataRuntime::IsAdjacentNonDistrict(const Ref<TileDataRuntime>& tileData) const
{
    // Null is ruled out first, because it would match an empty slot.
    return tileData && std::ranges::find(m_AdjacentTileRuntimes, tileData) != m_AdjacentTileRuntimes.end();
}

void TileDataRuntime::Change(TileFlagsMask flag, bool value)
{
    // Clears the bit, then sets it again if wanted, so other bits survive: status 6 without
    // NotBuildable becomes 4. The stored tile gets the same number at once.
    int others = int(m_TileStatus) & ~int(flag);
    m_TileStatus = TileFlagsMask(value ? others | int(flag) : others);
    if (m_LinkedSerializable)
        m_LinkedSerializable->tileStatus = int(m_TileStatus);
}
