#pragma once

// The languages of the game's texts. Their names are the codes in text resources and stored settings.
enum class LanguageEnum { EN, JA, ZH, ZHTW, KO, TH, RU, ID, MS, COUNT };
