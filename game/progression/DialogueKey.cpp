/*
 * Builds a conversation by going through the whole dialogue table, keeping the rows of one script
 * in the table's order and turning their text and speaker keys into the player's language.
 */
#include "game/progression/DialogueKey.h"
#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "game/localisation/Global_Localisation.h"

DialogueKey DialogueKey::Load(std::string_view script)
{
    DialogueKey key;
    for (auto row : Split(Assets::Load<TextAsset>("Progression/dialogues")->m_Text, "\n")) {
        auto cells = Split(row, "\t"); // script, line, speaker, his side, who stands left and right
        if (cells.size() < 6 || cells[0] != script)
            continue;
        // A character name that can't be read leaves that side empty instead of costing the line.
        auto character = [&](size_t cell) {
            return EnumFromName<DialogueCharacter>(cells[cell]).value_or(DialogueCharacter::DEFAULT);
        };
        key.m_Lines.push_back({
            .text = std::string(Global_Localisation::GetText(cells[1])),
            .name = std::string(Global_Localisation::GetText(cells[2])),
            .side = ToInt(cells[3]).value_or(-1),
            .left = character(4),
            .right = character(5),
        });
    }
    if (key.m_Lines.empty())
        Log::Error("There is no dialogue {}", script);
    return key;
}
