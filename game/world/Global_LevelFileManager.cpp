/*
 * Turns the text of a level file into tile records and looks up the index of a position among the
 * prebaked hex positions. Reading appends to the caller's list in the order of the lines, and a
 * line that can't be read costs only itself.
 */
#include "game/world/Global_LevelFileManager.h"
#include "engine/base/Strings.h"
#include "game/world/PrebakedHexData.h"

COMPONENT(Global_LevelFileManager);

namespace {
template <class T> bool Read(std::string_view text, T& number)
{
    auto read = ToNumber<T>(text);
    number = read.value_or(number);
    return bool(read);
}
}

void Global_LevelFileManager::ReadTileDataFromTextAsset(const TextAsset& mapAsset, Tiles& tileDataRuntimes)
{
    // The position takes fields 1 to 3, the rotation 4 to 7, the status 8 and the id 9. Least
    // equals Id because the index of the optional last field is also the number of fields that
    // must come before it: nine.
    enum { Type, Position, Rotation = 4, Status = 8, Id, Least = Id };
    for (std::string_view line : Split(mapAsset.m_Text, "\n")) {
        auto fields = Split(line, " (),\t\r");
        if (fields.empty() || fields[Type] == "BLD")
            continue;
        float numbers[7] {};
        int status = 0;
        bool good = fields.size() >= Least && Read(fields[Status], status);
        for (size_t i = 0; good && i < std::size(numbers); ++i)
            good = Read(fields[Position + i], numbers[i]);
        if (!good) {
            Log::Error("[Global_LevelFileManager] {}: no tile: {}", mapAsset.Path(), line);
            continue;
        }
        auto tile = std::make_unique<TileDataRuntime>();
        tile->m_TileTypeName = fields[Type];
        tile->m_GlobalPosition = { numbers[0], numbers[1], numbers[2] };
        tile->m_Rotation = Quaternion(numbers[6], numbers[3], numbers[4], numbers[5]); // w comes first here
        tile->m_TileStatus = TileFlagsMask(status);
        // Without a readable id the tile gets the list's size before it is added, so the first
        // tile of an empty list becomes 0.
        if (fields.size() <= Id || !Read(fields[Id], tile->m_TileID))
            tile->m_TileID = int(tileDataRuntimes.size());
        tileDataRuntimes.push_back(std::move(tile));
    }
}

int Global_LevelFileManager::GetTileIndex(const Vector3& pos)
{
    const auto& positions = PrebakedHexData::GetTilePositions();
    auto found = std::ranges::find(positions, pos);
    int index = found == positions.end() ? -1 : int(found - positions.begin());
    Log::Info("tileIndex: {}", index);
    return index;
}
