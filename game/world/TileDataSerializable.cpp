/*
 * Fills a stored tile from its number in the prebaked grid. Set must write tileIndex before it
 * calls GetPosition, which reads it; the rotation is left as it was.
 */
#include "game/world/TileDataSerializable.h"
#include "game/world/PrebakedHexData.h"

void TileDataSerializable::Set(int index, int status)
{
    tileTypeName.clear();
    tileIndex = index;
    tileStatus = status;
    Vector3 position = GetPosition();
    posx = position.x;
    posy = position.y;
    posz = position.z;
}

Vector3 TileDataSerializable::GetPosition() const
{
    const auto& positions = PrebakedHexData::GetTilePositions();
    return tileIndex >= 0 && size_t(tileIndex) < positions.size() ? positions[size_t(tileIndex)] : Vector3(0);
}
