#pragma once
#include "engine/assets/Assets.h"

class Shape;

// A picture for widgets, sharp at every size: "Icons/gem" is data/Icons/gem.svg or .png, "Shapes/Button.green" the
// shape data/Widgets/Shapes/Button.data in the colours of that name, and "UI/UIAssets/UI_ICON_QUEST" a name that
// data/Icons/Names.data gives to an icon. Sizes are in canvas units.
class Sprite : public Asset {
public:
    struct Pixels {
        int width = 0, height = 0;
        std::vector<uint8_t> data; // RGBA from the top row
    };

    Vector2 Size() const { return m_Size; }
    float Width() const { return m_Size.x; }
    float Height() const { return m_Size.y; }

    static std::unique_ptr<Sprite> LoadAsset(const std::string& path);

    // Asked for a path that has no file: pictures taken of models.
    using Source = std::unique_ptr<Sprite> (*)(const std::string& path);
    static void AddSource(Source source);
    static std::unique_ptr<Sprite> FromPixels(int width, int height, std::vector<uint8_t> pixels);
    // Empty until it is made: from the second frame on that draws it, since the first one may have opened a whole
    // screen, and only a few in a frame, since lists of many would halt the game.
    static std::unique_ptr<Sprite> Later(int width, int height, std::function<std::vector<uint8_t>()> make);
    bool IsReady() const; // makes it now, unless it has to wait
    static std::unique_ptr<Sprite> FromFile(std::string_view bytes); // PNG or JPEG; null where it is neither

    // The inline icon of a text, by its number.
    static Ref<Sprite> Inline(int index);

    // ---- For the painter
    Pixels GetPixels() const; // none for a shape; a file is read each time, since the atlas keeps what is drawn
    Ref<Shape> GetShape() const { return m_Shape; }
    const std::string& Palette() const { return m_Palette; } // of the shape
    unsigned Id() const { return m_Id; } // of this one only, in the whole run

private:
    Sprite() = default;
    static inline unsigned s_Count = 0;

    unsigned m_Id = ++s_Count;
    Vector2 m_Size { 0 };
    std::filesystem::path m_File;
    Pixels m_Pixels; // of what has no file
    mutable std::function<std::vector<uint8_t>()> m_Make;
    mutable bool m_IsAwaited = false;
    mutable std::vector<uint8_t> m_Packed; // what that made, at a tenth of its size: lists show hundreds of pictures
    Ref<Shape> m_Shape;
    std::string m_Palette;
};
