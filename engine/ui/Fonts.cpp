#include "engine/ui/Fonts.h"
#include "engine/base/Log.h"
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <hb-ot.h>
#include <hb.h>

namespace {

struct Face {
    const char* file;
    int index; // in a collection
    float bolder; // em
    FT_Face drawn = nullptr;
    hb_font_t* shaped = nullptr;
    bool isTried = false;
};

enum { Round, Japanese, Korean, Simplified, Traditional, Thai, Others, FaceCount };

constexpr const char* Cjk = "opentype/noto/NotoSansCJK-Bold.ttc";

struct {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    Face faces[FaceCount] = {
        { "truetype/nanum/NanumSquareRoundEB.ttf", 0, 0.045f },
        { Cjk, 0, 0.02f },
        { Cjk, 1, 0.02f },
        { Cjk, 2, 0.02f },
        { Cjk, 3, 0.02f },
        { "truetype/noto/NotoSansThai-Bold.ttf", 0, 0.02f },
        { "truetype/noto/NotoSans-Bold.ttf", 0, 0.02f },
    };
    std::string language = "en";
    int regional = Japanese; // for what several of them write differently
    unsigned version = 1;
} s_Fonts;

// Null where the font is not installed.
Face* Open(int index)
{
    Face& face = s_Fonts.faces[index];
    if (!std::exchange(face.isTried, true)) {
        if (!s_Fonts.library) {
            FT_Init_FreeType(&s_Fonts.library);
            FT_Stroker_New(s_Fonts.library, &s_Fonts.stroker);
        }
        std::string file = std::string("/usr/share/fonts/") + face.file;
        if (FT_New_Face(s_Fonts.library, file.c_str(), face.index, &face.drawn) != 0) {
            face.drawn = nullptr;
            Log::Error("There is no font {}", file);
            return nullptr;
        }
        hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
        hb_face_t* shapes = hb_face_create(blob, unsigned(face.index));
        face.shaped = hb_font_create(shapes);
        hb_face_destroy(shapes);
        hb_blob_destroy(blob);
    }
    return face.drawn ? &face : nullptr;
}

bool Has(int index, char32_t letter)
{
    Face* face = Open(index);
    return face && FT_Get_Char_Index(face->drawn, letter) != 0;
}

bool IsHangul(char32_t c)
{
    return (c >= 0x1100 && c < 0x1200) || (c >= 0x3130 && c < 0x3190) || (c >= 0xAC00 && c < 0xD7B0);
}

// The round font sets its full stops too low for its letters.
bool IsLifted(int face, unsigned glyph)
{
    static const auto lifted = [] {
        std::vector<unsigned> glyphs;
        if (Face* round = Open(Round))
            for (char32_t c : U".!?…")
                if (c)
                    glyphs.push_back(FT_Get_Char_Index(round->drawn, c));
        return glyphs;
    }();
    return face == Round && std::find(lifted.begin(), lifted.end(), glyph) != lifted.end();
}
constexpr float Lift = 0.046f; // em

}

void Fonts::SetLanguage(std::string_view language)
{
    if (s_Fonts.language == language)
        return;
    s_Fonts.language = language;
    s_Fonts.regional = language.starts_with("ko") ? Korean
        : language.starts_with("zh")
        ? (language.find("ant") != language.npos || language.find("TW") != language.npos ? Traditional : Simplified)
        : Japanese;
    ++s_Fonts.version;
}

unsigned Fonts::Version()
{
    return s_Fonts.version;
}

int Fonts::FaceFor(char32_t letter)
{
    if (letter == '\\' && Has(Others, letter)) // the round one draws a Won sign
        return Others;
    bool isEastern = letter >= 0x2E80 && !IsHangul(letter);
    if (!isEastern && Has(Round, letter))
        return Round;
    if (letter >= 0x0E00 && letter < 0x0E80)
        return Thai;
    if (Has(s_Fonts.regional, letter))
        return s_Fonts.regional;
    return Has(Others, letter) ? Others : Round;
}

bool Fonts::CanDraw(char32_t letter)
{
    return Has(FaceFor(letter), letter);
}

std::vector<Fonts::Glyph> Fonts::Shape(std::u32string_view text, int index)
{
    Face* face = Open(index);
    if (!face)
        return {};
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), 0, int(text.size()));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_language(buffer, hb_language_from_string(s_Fonts.language.c_str(), -1));
    hb_shape(face->shaped, buffer, nullptr, 0);

    unsigned count = 0;
    auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    auto* places = hb_buffer_get_glyph_positions(buffer, &count);
    float em = float(hb_face_get_upem(hb_font_get_face(face->shaped)));
    std::vector<Glyph> glyphs(count);
    for (unsigned i = 0; i < count; ++i)
        glyphs[i] = { infos[i].codepoint, int(infos[i].cluster), float(places[i].x_advance) / em,
            Vector2(places[i].x_offset, places[i].y_offset) / em };
    return glyphs;
}

Fonts::Picture Fonts::Draw(int index, unsigned id, const Look& look)
{
    Picture picture;
    Face* face = Open(index);
    if (!face || FT_Set_Char_Size(face->drawn, 0, FT_F26Dot6(look.size * 64), 72, 72) != 0
        || FT_Load_Glyph(face->drawn, id, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) != 0)
        return picture;
    FT_Outline& outline = face->drawn->glyph->outline;
    auto bolder = FT_Pos(face->bolder * look.size * 64);
    FT_Outline_Embolden(&outline, bolder);
    FT_Outline_Translate(&outline, FT_Pos(look.shift * 64) - bolder / 2,
        FT_Pos(IsLifted(index, id) ? Lift * look.size * 64 : 0) - bolder / 2);

    FT_Glyph glyph;
    if (FT_Get_Glyph(face->drawn->glyph, &glyph) != 0)
        return picture;
    if (look.outline > 0) {
        FT_Stroker_Set(
            s_Fonts.stroker, FT_Fixed(look.outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, s_Fonts.stroker, false, true);
    }
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = drawn->bitmap;
        int drop = int(std::round(look.drop));
        picture = { .width = int(bitmap.width), .height = int(bitmap.rows), .left = drawn->left, .top = drawn->top };
        if (bitmap.rows > 0)
            picture.height += drop;
        picture.pixels.resize(size_t(picture.width) * picture.height);
        for (int y = 0; y < int(bitmap.rows); ++y)
            for (int x = 0; x < picture.width; ++x)
                for (int down = 0; down <= drop; ++down) {
                    uint8_t& pixel = picture.pixels[size_t(y + down) * picture.width + x];
                    pixel = std::max(pixel, bitmap.buffer[y * bitmap.pitch + x]);
                }
    }
    FT_Done_Glyph(glyph);
    return picture;
}
