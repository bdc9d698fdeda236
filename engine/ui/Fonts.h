#pragma once
#include "engine/math/Math.h"
#include <string>
#include <string_view>
#include <vector>

// The faces that texts are written in. For every letter there is one: the friendly round one where it can, else one
// with the right forms of the player's language. Lengths are in em, so they hold at every size.
class Fonts {
public:
    struct Glyph {
        unsigned id;
        int letter; // the first that it stands for
        float advance;
        Vector2 offset;
    };
    // How a glyph is drawn: a body, or the outline around it, which may also reach further down.
    struct Look {
        float size = 0, outline = 0, drop = 0; // pixels
        float shift = 0; // 0 to 1 pixel to the right

        bool operator==(const Look&) const = default;
    };
    struct Picture {
        int width = 0, height = 0;
        int left = 0, top = 0; // of the upper left corner from the pen: right and up
        std::vector<uint8_t> pixels; // how much of each is covered
    };

    static void SetLanguage(std::string_view language); // "ja", "ko", "zh-Hans", "zh-Hant", ...
    static unsigned Version(); // another one whenever texts look different

    static int FaceFor(char32_t letter);
    static bool CanDraw(char32_t letter);
    static std::vector<Glyph> Shape(std::u32string_view text, int face);
    static Picture Draw(int face, unsigned glyph, const Look& look);
};
