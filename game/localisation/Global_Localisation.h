#pragma once
#include "engine/scene/Routine.h"
#include "game/localisation/LanguageEnum.h"
#include <fmt/format.h>
#include <span>
#include <string>
#include <string_view>

// Every text that the player sees, by its id, in his language. Texts of the run-time resource come before the built-in
// table. An id that nobody knows is shown as it is.
class Global_Localisation {
public:
    // The answer stays valid for the whole run.
    static std::string_view GetText(std::string_view textId);
    // The same with inline icons and with "{0}", "{1}" filled in: "{0} Gem(s)" gives "1 Gem" or "2 Gems". A text that
    // does not fit its arguments comes unfilled.
    template <class... Args>
        requires(sizeof...(Args) > 0)
    static std::string GetText(std::string_view textId, const Args&... args)
    {
        const std::string texts[] = { fmt::format("{}", args)... };
        return Fill(GetText(textId), texts);
    }

    // Empties the run-time texts; each start of the game loads them anew.
    static void StartLoadText();
    static Routine DownloadText();
    static void LoadTextFormClass(std::string_view json);

    // From now on texts of widgets are looked up here, in the letters of this language.
    static void ShowTextsIn(LanguageEnum language);

    static void CountLocalization();

private:
    static std::string Fill(std::string_view text, std::span<const std::string> args);
};
