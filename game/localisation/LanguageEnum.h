#pragma once

// The languages of the game's texts. Their names are the codes in text resources and stored settings.
enum class LanguageEnum { EN, JA, ZH, ZHTW, KO, TH, RU, ID, MS, COUNT };

// What a player reads of something that is written in six languages.
template <class T>
const T& InLanguage(
    LanguageEnum language, const T& en, const T& ja, const T& zh, const T& zhtw, const T& ko, const T& id)
{
    switch (language) {
    case LanguageEnum::JA:
        return ja;
    case LanguageEnum::ZH:
        return zh;
    case LanguageEnum::ZHTW:
        return zhtw;
    case LanguageEnum::KO:
        return ko;
    case LanguageEnum::ID:
        return id;
    default:
        return en;
    }
}
