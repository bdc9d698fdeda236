#pragma once
#include "engine/assets/Assets.h"
#include "engine/math/Colour.h"

// A picture for widgets, sharp at every size: "Icons/gem" is data/Icons/gem.svg or .png, "Shapes/Button.green" the
// shape data/Widgets/Shapes/Button.data in the colours of that name, and "UI/UIAssets/UI_ICON_QUEST" a name that
// data/Icons/Names.data gives to an icon. Sizes are in canvas units.
class Sprite : public Asset {
public:
    enum class Kind { Icon, Shape, Pixels };

    float Width() const { return m_Width; }
    float Height() const { return m_Height; }

    static std::unique_ptr<Sprite> LoadAsset(const std::string& path);

    // One made at run time, RGBA from the top row, found under `path` from now on. A later one takes its place.
    static Ref<Sprite> Make(std::string_view path, int width, int height, std::vector<uint8_t> pixels);
    // Asked for a path that has no file: pictures taken of models.
    using Source = std::unique_ptr<Sprite> (*)(const std::string& path);
    static void AddSource(Source source);
    static std::unique_ptr<Sprite> FromPixels(int width, int height, std::vector<uint8_t> pixels);

    // The inline icon of a text, by its number.
    static Ref<Sprite> Inline(int index);

private:
    friend class Atlas;
    Kind m_Kind = Kind::Icon;
    float m_Width = 0, m_Height = 0;
    std::vector<uint8_t> m_Pixels;
    int m_PixelsWide = 0, m_PixelsHigh = 0;
};
