#pragma once
#include "engine/render/GlObjects.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Sprite.h"

// Everything that widgets are drawn from, in the pixels in which it is seen: letters, icons and shapes. Filled on
// demand. When it is full it begins anew.
class Atlas {
public:
    struct Spot {
        int page = -1; // -1: there is nothing to draw
        Vector2 low { 0 }, high { 0 }; // upper left and lower right, as parts of the page
    };
    struct GlyphSpot : Spot {
        int left = 0, top = 0, width = 0, height = 0;
    };
    struct ShapeSpot : Spot {
        Shape::Plan plan;
    };

    const GlyphSpot& Glyph(int face, unsigned glyph, const Fonts::Look& look);
    const Spot& Icon(const Sprite& sprite, int width, int height);
    const ShapeSpot& ShapeOf(const Sprite& sprite, Vector2 size, float scale, float press);

    const GlTexture& Page(int page) const { return *m_Pages[size_t(page)].texture; }
    static Vector2 White() { return Vector2(0.75f / PageSize); } // white on every page
    unsigned Generation() const { return m_Generation; } // another one when all spots have moved
    void Clear();

private:
    // A larger page would hold up the frame that first needs it. Only what spans a large screen gets one.
    static constexpr int PageSize = 1024, LargestPageSize = 4096;
    struct Shelf {
        int y, height, used;
    };
    struct Sheet {
        std::unique_ptr<GlTexture> texture;
        int size;
        std::vector<Shelf> shelves;
        int used = 0;
    };
    using Key = std::vector<uint32_t>;
    struct HashKey {
        size_t operator()(const Key& key) const;
    };

    Spot Add(int width, int height, const std::vector<uint8_t>& pixels);
    bool FindRoom(Sheet& page, int width, int height, int& x, int& y);
    void AddPage(int size);

    std::vector<Sheet> m_Pages;
    std::unordered_map<Key, GlyphSpot, HashKey> m_Glyphs;
    std::unordered_map<Key, Spot, HashKey> m_Icons;
    std::unordered_map<Key, ShapeSpot, HashKey> m_Shapes;
    static inline unsigned s_Generations = 0;
    unsigned m_Generation = ++s_Generations;
};
