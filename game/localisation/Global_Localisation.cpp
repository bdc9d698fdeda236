/*
 * Looks up the game's texts by id and fills values into them. A lookup tries the run-time texts of
 * the chosen language, then that language's column in the built-in table, then the table's
 * Default, and at last gives the id itself back. StartLoadText has to run before DownloadText when
 * texts are loaded again, because loading doesn't overwrite an entry that is there. The views
 * handed out point to constant data or into Keep's store, so emptying the maps leaves them valid.
 */
#include "game/localisation/Global_Localisation.h"
#include "engine/assets/Assets.h"
#include "engine/base/Strings.h"
#include "engine/ui/Text.h"
#include "game/localisation/LocalizationTextData.h"
#include "game/player/PlayerPreferenceInterface.h"
#include <nlohmann/json.hpp>
#include <unordered_map>
#include <unordered_set>

namespace {

constexpr std::pair<std::string_view, std::string_view> s_Icons[] = {
    { "{iconTeck}", "<sprite=0>" },
    { "{iconCoins}", "<sprite=1>" },
    { "{iconGems}", "<sprite=2>" },
    { "{iconSmolian}", "<sprite=3>" },
    { "{iconPlemping}", "<sprite=4>" },
    { "{iconShado}", "<sprite=5>" },
    { "{iconTrophy}", "<sprite=6>" },
    { "{iconWinta}", "<sprite=7>" },
    { "{iconFlam}", "<sprite=8>" },
    { "{iconRok}", "<sprite=9>" },
    { "{iconWata}", "<sprite=10>" },
};

// Indexed by LanguageEnum, so the order must be that of the enum. The fields of the row are
// declared in another one: ID comes before TH there.
constexpr std::string_view LocalizationTextData::* s_Columns[] = {
    &LocalizationTextData::EN,
    &LocalizationTextData::JA,
    &LocalizationTextData::ZH,
    &LocalizationTextData::ZHTW,
    &LocalizationTextData::KO,
    &LocalizationTextData::TH,
    &LocalizationTextData::RU,
    &LocalizationTextData::ID,
    &LocalizationTextData::MS,
};

// Being transparent, it lets the set be searched with a string_view, without building a string
// first.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// Texts that were handed out stay for the whole run, also when the game starts anew and loads them again.
std::string_view Keep(std::string_view text)
{
    // A set of nodes: its strings stay where they are when it grows, so views of them remain good.
    // Equal texts are stored once.
    static std::unordered_set<std::string, TextHash, std::equal_to<>> kept;
    auto found = kept.find(text);
    return found == kept.end() ? *kept.emplace(text).first : *found;
}

// What the run-time resource says, a map a language.
std::unordered_map<std::string_view, std::string_view> s_Library[int(LanguageEnum::COUNT)];

}

std::string_view Global_Localisation::GetText(std::string_view textId)
{
    // As unsigned, a negative value becomes a huge one, and a single comparison rules out both
    // ends.
    auto language = unsigned(PlayerPreferenceInterface::Instance()->GetLanguagePref());
    bool known = language < unsigned(LanguageEnum::COUNT);
    if (known)
        if (auto found = s_Library[language].find(textId); found != s_Library[language].end())
            return found->second;
    if (textId == "UNLOCK_CONDITION_NONE")
        return "";
    int row = LocalizationTextData::Find(textId);
    if (row < 0)
        Log::Warning("Missing Localization String ID: {}", textId);
    // The id is kept too, as the caller's string may be gone before the answer is used.
    if (row < 0 || !known)
        return Keep(textId);
    const auto& texts = LocalizationTextData::Table()[row];
    std::string_view text = texts.*s_Columns[language];
    return text.empty() ? texts.Default : text;
}

std::string Global_Localisation::Fill(std::string_view text, std::span<const std::string> args)
{
    // Icons go first. Left in, "{iconGems}" would look like a place that fits no argument, and the
    // text would come back unfilled.
    std::string withIcons(text);
    for (const auto& [token, sprite] : s_Icons)
        ReplaceAll(withIcons, token, sprite);

    constexpr std::string_view PluralEnding = "(s)"; // of what the number before it counts
    std::string filled;
    // Follows the last value filled in. "{0} Gem(s)" with "1" drops the ending, with "2" it
    // becomes "s"; before any value the plural is taken.
    bool isOne = false;
    for (std::string_view rest = withIcons; !rest.empty();) {
        char c = rest.front();
        if (rest.starts_with(PluralEnding)) {
            filled += isOne ? "" : "s";
            rest.remove_prefix(PluralEnding.size());
        } else if (c != '{' && c != '}') {
            filled += c;
            rest.remove_prefix(1);
        } else if (rest.size() > 1 && rest[1] == c) { // "{{" and "}}" stand for single braces
            filled += c;
            rest.remove_prefix(2);
        } else {
            // A place is one digit between braces. Any other character gives an index past the
            // arguments, as does "{2}" when there are two; a lone brace is given such an index
            // outright.
            bool isPlace = c == '{' && rest.size() > 2 && rest[2] == '}';
            unsigned index = isPlace ? unsigned(rest[1] - '0') : unsigned(args.size());
            // Gives up on the whole text, so that no half-filled one is shown; the icons are in it
            // already.
            if (index >= args.size())
                return withIcons;
            filled += args[index];
            isOne = args[index] == "1";
            rest.remove_prefix(3);
        }
    }
    return filled;
}

void Global_Localisation::StartLoadText()
{
    Log::Info("hihi StartLoadText init");
    for (auto& texts : s_Library)
        texts.clear();
}

Routine Global_Localisation::DownloadText()
{
    Log::Info("hihi StartLoadText Resource");
    co_await NextFrame();
    if (auto resource = Assets::Load<TextAsset>("Localization/pellonar_text"))
        LoadTextFormClass(resource->m_Text);
    else
        Log::Info("hihi Error!! Cannot Load Localization/pellonar_text");
}

void Global_Localisation::LoadTextFormClass(std::string_view json)
{
    // With exceptions switched off, broken JSON gives a discarded value, which is no object and
    // ends in the warning below.
    auto document = nlohmann::json::parse(json, nullptr, false);
    if (!document.is_object())
        return Log::Warning("[Global_Localisation] The text resource can't be read");
    for (const auto& [textId, texts] : document.items()) {
        if (!texts.is_object())
            continue;
        // Expects an object of languages for each id, as in {"SOME_ID": {"EN": "..."}}. Unknown
        // codes, COUNT and values that aren't strings are passed over, and the rest is still
        // taken.
        for (const auto& [code, text] : texts.items())
            if (auto language = EnumFromName<LanguageEnum>(code);
                language && *language != LanguageEnum::COUNT && text.is_string())
                s_Library[int(*language)].emplace(Keep(textId), Keep(text.get_ref<const std::string&>()));
    }
}

void Global_Localisation::ShowTextsIn(LanguageEnum language)
{
    // In the order of LanguageEnum, which is the index here.
    constexpr const char* codes[] = { "en", "ja", "zh-Hans", "zh-Hant", "ko", "th", "ru", "id", "ms" };
    Text::s_Find = [](std::string_view id) { return std::string(GetText(id)); };
    if (unsigned(language) < std::size(codes))
        Text::SetLanguage(codes[int(language)]);
}

void Global_Localisation::CountLocalization()
{
    Log::Info("[Count Localization]{}", LocalizationTextData::Table().size());
}
