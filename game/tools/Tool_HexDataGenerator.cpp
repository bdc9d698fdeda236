#include "game/tools/Tool_HexDataGenerator.h"
#include "engine/ui/Text.h"
#include "game/tools/ToolFile.h"
#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"

COMPONENT(Tool_HexDataGenerator);

Fields Tool_HexDataGenerator::Bound()
{
    return { FIELD(m_NumberOfRings), FIELD(m_GeneratedFileName), FIELD(m_GeneratedLinkFileName), FIELD(m_TilePrefab),
        FIELD(m_Label) };
}

void Tool_HexDataGenerator::OnStart()
{
    auto positions = ToolFolder / (m_GeneratedFileName + ".txt"),
         links = ToolFolder / (m_GeneratedLinkFileName + ".txt");
    if (std::filesystem::exists(positions))
        return Log::Error("{} is there already: remove it to have the grid made anew", positions.string());
    PrebakedHexData::Grid grid(m_NumberOfRings);
    SetOut(grid);
    if (WriteToolFile(positions, WritePositions(grid)))
        WriteToolFile(links, WriteLinks(grid));
}

void Tool_HexDataGenerator::SetOut(const PrebakedHexData::Grid& grid)
{
    for (size_t i = 0; i < grid.positions.size(); ++i) {
        auto tile = Create(m_TilePrefab);
        tile->SetPosition(grid.positions[i]);
        auto label = Create(m_Label, m_Label->Object().Parent());
        label->m_CurrentWorldSpaceAnchor = tile;
        label->Object().SetActive(true);
        label->Object().Get<Text>()->SetText(int(std::ranges::count(grid.linkStarts, int(i))));
    }
}

std::string Tool_HexDataGenerator::WritePositions(const PrebakedHexData::Grid& grid)
{
    std::string text = "Vector3[] m_TilePositions = { ";
    for (const Vector3& tile : grid.positions)
        text += fmt::format("new Vector3({}f, 0f, {}f ){}", PrebakedHexData::AsText(tile.x),
            PrebakedHexData::AsText(tile.z), tile == grid.positions.back() ? "" : ", \r\n");
    return text + "};\r\n";
}

std::string Tool_HexDataGenerator::WriteLinks(const PrebakedHexData::Grid& grid)
{
    std::string text;
    for (auto [name, tiles] : { std::pair("Start", &grid.linkStarts), std::pair("End", &grid.linkEnds) }) {
        text += fmt::format("int[] m_Link{}TileIndex = {{ {}", name, fmt::join(*tiles, " , "));
        text += tiles->empty() ? " };\r\n" : "  };\r\n";
    }
    return text;
}
