#pragma once
#include "engine/assets/Assets.h"

// One plain surface of a shape. Lengths are canvas units, edges are left, bottom, right, top, inwards.
struct ShapeLayer {
    enum class Kind { Box, Polygon };
    enum class Cloud { None, Below, Above };

    Kind m_Kind = Kind::Box;
    std::string m_Colour = "face"; // face, light or dark of the colours asked for, a name of Style.data, or "#RRGGBB"
    float m_Opacity = 1;
    Vector4 m_Edges { 0 }, m_PressedEdges { 0 }; // the second are added while it is pressed down
    Vector4 m_Spot { 0 }; // x, y, width and height from the upper left, in place of edges
    float m_Corner = 0;
    float m_CornerPart = 0.5f; // of its height: the corner's radius is never larger
    float m_Rim = 0; // only this much along its edge
    float m_Tall = 0; // from its upper edge down, in place of its lower edge
    bool m_SquareBelow = false, m_SquareAbove = false; // corners
    float m_Flare = 0; // beside those, how far it runs out along the edge that it grows from
    std::vector<Vector2> m_Points; // of a polygon, as parts of the rectangle
    Cloud m_Cloud = Cloud::None; // this edge is one of round clouds
    float m_CloudScale = 1, m_Grown = 0; // grown all around, clouds too
    int m_Within = -1; // cut by an earlier layer, by its number
    float m_PressedDark = 0; // how far it goes towards dark while pressed
    bool m_GoesWhenPressed = false;
    float m_FromHeight = 0; // only on larger ones

    Fields Bound();
};

// A panel, button, plate or bar, drawn from its layers at the size in which it is seen. What lies between its corners
// is stretched.
class Shape : public DataAsset {
public:
    struct Request {
        Vector2 size { 0 }; // canvas units
        float scale = 1; // pixels a unit
        std::string palette; // "green": uses green, greenLight and greenDark of Style.data
        float press = 0;
    };
    // What has to be drawn for it. Widgets of many sizes share one picture. Rows of clouds are repeated.
    struct Plan {
        int width = 0, height = 0; // of the rectangle, in pixels
        int around[4] = {}; // how far it reaches over its rectangle: left, bottom, right, top
        int fixed[4] = {}; // borders that are not stretched; together the whole width or height where nothing is
        unsigned layers = 0; // one bit for each that is drawn
        bool repeats = false; // sideways, in place of stretching

        int FullWidth() const { return width + around[0] + around[2]; }
        int FullHeight() const { return height + around[1] + around[3]; }
        bool operator==(const Plan&) const = default;
    };

    Plan MakePlan(const Request& request) const;
    // RGBA, colours times opacity, from the top row.
    std::vector<uint8_t> Draw(const Request& request, const Plan& plan) const;

    Fields Bound() override;

private:
    Vector2 m_Size { 100 }; // that it has by itself
    std::vector<ShapeLayer> m_Layers;
    friend class Sprite;
};
