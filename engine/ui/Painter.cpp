/*
 * Records what widgets draw as quads and replays them in few calls. DrawCanvases lets Refresh
 * record the widgets whose circumstances have changed, then Draw has Join string the drawings
 * together into one mesh with batches. Refresh sets the members that describe the current widget,
 * such as m_Drawing, m_Turn, m_Area and m_Scale; Box, Picture, Flying and Glyph rely on them and
 * end in Part, which cuts each quad to m_Area and adds it to the drawing. On the screen, m_Kept is
 * told which bounds have changed and asks for the areas to draw.
 */
#include "engine/ui/Painter.h"
#include "engine/render/Gl.h"
#include "engine/scene/Guard.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"

namespace {

constexpr const char* VertexProgram = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 spot;
layout(location = 2) in vec4 colour;
uniform mat4 toClip;
out vec2 at;
out vec4 ink;
void main()
{
    at = spot;
    ink = colour;
    gl_Position = toClip * vec4(position, 0.0, 1.0);
}
)";
// The limit changes nothing, but keeps some drivers from a short way for plain products, on which they take the place
// for the colour.
constexpr const char* FragmentProgram = R"(
uniform sampler2D page;
in vec2 at;
in vec4 ink;
out vec4 colour;
void main()
{
    colour = min(texture(page, at), 1.0) * ink;
}
)";

// For what is drawn in the colours of the atlas, nearly all of the picture. Drivers without a graphics card see that it
// only copies, but just by single numbers: see FlatFrame.
constexpr const char* PlainVertexProgram = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 spot;
uniform mat4 toClip;
out float right, down;
void main()
{
    right = spot.x;
    down = spot.y;
    gl_Position = toClip * vec4(position, 0.0, 1.0);
}
)";
constexpr const char* PlainFragmentProgram = R"(
uniform sampler2D page;
in float right, down;
out vec4 colour;
void main()
{
    colour = texture(page, vec2(right, down));
}
)";

// Sizes between whole steps are drawn from the nearest one, so that a widget that grows needs few pictures.
float Stepped(float scale)
{
    // Steps are half powers of two: 1, 1.41, 2 and so on. A scale of 1.3 has the logarithm 0.38,
    // which is rounded to 0.5 and gives 1.41. The lower bound keeps 0 out of the logarithm.
    return std::exp2(std::round(std::log2(std::max(scale, 1e-3f)) * 2) / 2);
}

bool IsAbout(float a, float b)
{
    return std::abs(a - b) <= 1e-3f * std::abs(b);
}

Matrix ScreenToClip()
{
    Matrix toClip = glm::scale(Matrix(1), Vector3(2.0f / Screen::Size(), 1));
    toClip[3] = { -1, -1, 0, 1 };
    return toClip;
}

WidgetVertex Between(const WidgetVertex& a, const WidgetVertex& b, float part)
{
    WidgetVertex middle = a;
    middle.position += (b.position - a.position) * part;
    middle.spot += (b.spot - a.spot) * part;
    return middle;
}

// Cuts a polygon at an upright line.
void Cut(std::vector<WidgetVertex>& polygon, int axis, float line, float side)
{
    std::vector<WidgetVertex> kept;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const WidgetVertex &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
        // Signed distances from the line: side 1 keeps the larger coordinates, -1 the smaller
        // ones. With a = 3 and b = -1 the edge crosses at 3/4 of its way. Only ends on different
        // sides are divided, so a - b is not 0 there.
        float a = (from.position[axis] - line) * side, b = (to.position[axis] - line) * side;
        if (a >= 0)
            kept.push_back(from);
        if ((a >= 0) != (b >= 0))
            kept.push_back(Between(from, to, a / (a - b)));
    }
    polygon = std::move(kept);
}

}

Painter::Painter()
    : m_Shader("widgets", VertexProgram, FragmentProgram)
    , m_Plain("plain widgets", PlainVertexProgram, PlainFragmentProgram)
{
}

// ---- A frame

void Painter::DrawCanvases(bool inWorld)
{
    WidgetTree::Refresh();
    Stage& stage = inWorld ? m_InWorld : m_OnScreen;
    for (int attempt = 0; attempt < 2; ++attempt) { // a second one when the atlas began anew
        // Drawings hold spots in the atlas, so a new generation makes those recorded earlier in
        // this pass wrong. Their madeFor no longer matches it, and the second pass records them
        // again.
        unsigned atlas = m_Atlas.Generation();
        for (const auto& shown : WidgetTree::All())
            if (shown.canvas->IsInWorld() == inWorld)
                for (const auto& widget : shown.widgets)
                    stage.isOld |= Refresh(shown, widget);
        if (atlas == m_Atlas.Generation())
            break;
    }
    // Comes after the passes above, since FindOthers and Join need every widget to have its
    // m_Drawing.
    if (std::exchange(stage.tree, World::TreeVersion()) != World::TreeVersion())
        stage.isOld |= inWorld || FindOthers();

    std::optional<FlatFrame> flat;
    if (!inWorld)
        flat.emplace();
    glDisable(GL_CULL_FACE);
    inWorld ? glEnable(GL_DEPTH_TEST) : glDisable(GL_DEPTH_TEST);
    glDepthMask(false);
    glEnable(GL_BLEND);
    // Part has already multiplied the colours by their alpha, hence GL_ONE. A quad with alpha 0
    // then only adds light.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (!inWorld && m_Kept.Refresh([&](const Area& area) { Draw(stage, area); })) {
        m_Plain.Use();
        m_Plain.Set("toClip", ScreenToClip());
        m_Kept.Draw();
    } else {
        constexpr Area Everywhere { Vector2(-1e9f), Vector2(1e9f) };
        Draw(stage, Everywhere);
    }
    glDepthMask(true);
    glDisable(GL_BLEND);
}

// Whether other widgets lie on the screen than before, or in another order. Those that are gone or lie elsewhere are
// between the common beginning and the common end of both lists.
bool Painter::FindOthers()
{
    std::vector<std::shared_ptr<Drawing>> order;
    for (const auto& shown : WidgetTree::All())
        if (!shown.canvas->IsInWorld())
            for (const auto& widget : shown.widgets)
                order.push_back(widget.graphic->m_Drawing);
    if (order == m_Order)
        return false;
    auto from = std::ranges::mismatch(m_Order, order).in1;
    // Found from the back, in the old list. With A B C D before and A C B D now, from stands at B
    // and to at D, so B and C are marked. m_Order shares the drawings, so the bounds of a widget
    // that is gone can still be read.
    auto to = std::mismatch(m_Order.rbegin(), m_Order.rend(), order.rbegin(), order.rend()).first.base();
    std::for_each(from, to, [&](const auto& drawing) { m_Kept.Change(drawing->bounds); });
    m_Order = std::move(order);
    return true;
}

void Painter::Draw(Stage& stage, const Area& area)
{
    if (stage.isOld || stage.area != area)
        Join(stage, area);
    for (const Batch& batch : stage.batches) {
        GlShader& shader = batch.isPlain ? m_Plain : m_Shader;
        shader.Use();
        shader.Set("toClip", stage.isInWorld ? WidgetTree::ToClip(*batch.canvas) : ScreenToClip());
        m_Atlas.Page(batch.page).Bind(batch.isExact);
        stage.mesh.Draw(batch.firstQuad, batch.quads);
    }
}

float Painter::PixelsPerUnit(const Canvas& canvas)
{
    if (!canvas.IsInWorld())
        return 1;
    Matrix toClip = WidgetTree::ToClip(canvas);
    auto pixel = [&](Vector2 at) {
        Vector4 clip = toClip * Vector4(at, 0, 1);
        return Vector2(clip) / std::max(clip.w, 1e-3f) * 0.5f * Screen::Size();
    };
    constexpr float Finest = 4; // what passes right beside the eye would fill the memory
    // Density is one of the circumstances, so without steps each small change of the view would
    // have all widgets of the canvas recorded again. A unit that covers 1.3 pixels counts as 1.41.
    return Stepped(std::min(glm::distance(pixel({ 0, 0 }), pixel({ 0, 1 })), Finest));
}

bool Painter::Refresh(const WidgetTree::Shown& shown, const WidgetTree::Widget& widget)
{
    Graphic& graphic = *widget.graphic;
    if (!graphic.m_Drawing)
        graphic.m_Drawing = std::make_shared<Drawing>();
    Drawing& drawing = *graphic.m_Drawing;
    // Whatever a drawing depends on has to be in here, or the widget keeps its old picture. The
    // atlas generation is read before Draw: should this very widget make the atlas begin anew,
    // madeFor differs and the second pass records it again.
    Drawing::Circumstances now { graphic.Object().PlaceVersion(), graphic.m_Version, m_Atlas.Generation(),
        graphic.GetRect().Size(), shown.AreaOf(widget), shown.OpacityOf(widget), PixelsPerUnit(*shown.canvas),
        Ui::s_ShowsFrames };
    if (!shown.canvas->IsInWorld()) // what lies outside would cost as much, and have its whole call cut up
        now.area = { glm::max(now.area.min, Vector2(0)), glm::min(now.area.max, Screen::Size()) };
    bool rests = now == drawing.madeFor;
    if (rests && !drawing.isRough)
        return false;
    // The old bounds are marked before they are lost, the new ones at the end: a widget that moves
    // has to vanish from one place and show in the other.
    if (!shown.canvas->IsInWorld())
        m_Kept.Change(drawing.bounds);
    drawing.madeFor = now;
    drawing.vertices.clear();
    drawing.runs.clear();

    Matrix place = shown.PlaceOf(graphic.Object());
    m_Drawing = &drawing;
    m_Turn = glm::mat2(place);
    m_Origin = Vector2(place[3]);
    m_Area = now.area;
    m_Opacity = now.opacity;
    bool isInWorld = shown.canvas->IsInWorld();
    float base = isInWorld ? now.density : Screen::Unit();
    // On the screen, canvas space is in pixels, so the unit is divided out: with a Unit of 2, an
    // axis of length 3 gives a scale of 1.5. drawing.scale starts at 0, so a first drawing counts
    // as growing.
    float scale = glm::length(m_Turn[1]) / (isInWorld ? 1 : base);
    bool isOwnSize = IsAbout(scale, 1), isGrowing = !IsAbout(scale, std::exchange(drawing.scale, scale));
    bool isUpright
        = !isInWorld && m_Turn[0].y == 0 && m_Turn[1].x == 0 && m_Turn[0].x > 0 && IsAbout(m_Turn[0].x, m_Turn[1].y);
    m_IsWhole = isUpright && (isOwnSize || rests);
    // What pops in is stretched from the pictures in which it will rest: others would be needed for one frame each.
    float step = isGrowing ? std::max(Stepped(scale), 1.0f) : Stepped(scale);
    // An upright widget that grows through 1.2 is recorded at 1.41 and marked as rough. If nothing
    // has changed by the next pass, rests sets m_IsWhole and it is recorded once more, at 1.2
    // exactly. At 0.5 it takes pictures of size 1 while it grows.
    m_Scale = base * (isOwnSize ? 1 : m_IsWhole ? scale : step);
    drawing.isRough = !m_IsWhole && (isUpright || isGrowing);
    drawing.isExact = m_IsWhole;
    if (m_Opacity > 0 && m_Area.min.x < m_Area.max.x && m_Area.min.y < m_Area.max.y)
        Guarded(graphic, "Draw", [&] { graphic.Draw(*this); });
    if (now.framed)
        DrawFrame(graphic);
    drawing.bounds = Drawing().bounds;
    for (const auto& vertex : drawing.vertices)
        drawing.bounds
            = { glm::min(drawing.bounds.min, vertex.position), glm::max(drawing.bounds.max, vertex.position) };
    if (!isInWorld)
        m_Kept.Change(drawing.bounds);
    return true;
}

void Painter::DrawFrame(const Graphic& graphic)
{
    Area area = graphic.GetRect().Bounds();
    Colour colour = graphic.TakesPointer() ? Colour { 1, 0, 0.6f } : Colour { 0, 0.6f, 1 };
    float line = 1 / m_Scale;
    Box({ area.min, { area.max.x, area.min.y + line } }, colour);
    Box({ { area.min.x, area.max.y - line }, area.max }, colour);
    Box({ area.min, { area.min.x + line, area.max.y } }, colour);
    Box({ { area.max.x - line, area.min.y }, area.max }, colour);
}

// Widgets may cover each other, so their quads keep the order of the tree and only neighbouring
// runs can share a batch.
void Painter::Join(Stage& stage, const Area& area)
{
    stage.isOld = false;
    stage.area = area;
    std::vector<WidgetVertex> vertices;
    stage.batches.clear();
    for (const auto& shown : WidgetTree::All()) {
        if (shown.canvas->IsInWorld() != stage.isInWorld)
            continue;
        const Canvas* canvas = stage.isInWorld ? shown.canvas : nullptr;
        for (const auto& widget : shown.widgets) {
            const Drawing& drawing = *widget.graphic->m_Drawing;
            if (!drawing.bounds.Overlaps(area))
                continue;
            int quad = int(vertices.size() / 4);
            for (const auto& run : drawing.runs) {
                Batch* last = stage.batches.empty() ? nullptr : &stage.batches.back();
                if (last
                    && (last->canvas != canvas || last->isExact != drawing.isExact || last->isPlain != run.isPlain))
                    last = nullptr;
                // A batch of boxes alone takes the page of the first picture that follows. Runs of
                // any page, 2, any and 3 become two batches: three runs from page 2, then one from
                // page 3.
                if (last && last->page == AnyPage)
                    last->page = run.page;
                if (last && (run.page == last->page || run.page == AnyPage))
                    last->quads += run.quads;
                else
                    stage.batches.push_back({ run.page, quad, run.quads, canvas, drawing.isExact, run.isPlain });
                quad += run.quads;
            }
            vertices.insert(vertices.end(), drawing.vertices.begin(), drawing.vertices.end());
        }
    }
    // Batches that met no picture are still at AnyPage, which is no index; page 0 serves them.
    for (Batch& batch : stage.batches)
        batch.page = std::max(batch.page, 0);
    stage.mesh.Set(vertices);
}

// ---- For widgets

Painter::Grid Painter::GridOf(const Area& area, Vector2 pixels) const
{
    // On whole pixels the corner is in canvas space already, and a pixel of the atlas covers one
    // of the screen. Otherwise the grid stays in the widget's coordinates, and its unit stretches
    // the picture to the exact size of the area.
    if (m_IsWhole) {
        Vector2 corner = ToSpace({ area.min.x, area.max.y });
        return { true, glm::floor(corner + 0.5f), Vector2(1) };
    }
    return { false, { area.min.x, area.max.y }, area.Size() / pixels };
}

void Painter::Part(const Grid& grid, Vector2 low, Vector2 high, int page, Vector2 spotLow, Vector2 spotHigh,
    const Colour& colour, bool onlyLight)
{
    auto place = [&](float x, float y) {
        Vector2 at = grid.corner + Vector2(x, -y) * grid.unit;
        return grid.whole ? at : ToSpace(at);
    };
    // Colours are multiplied by alpha and opacity here: 1 at an alpha of 0.5 becomes 128.
    auto byte
        = [&](float value) { return uint8_t(Math::Clamp01(value * Math::Clamp01(colour.a) * m_Opacity) * 255 + 0.5f); };
    WidgetVertex corners[4]
        = { { place(low.x, low.y), spotLow, {} }, { place(high.x, low.y), { spotHigh.x, spotLow.y }, {} },
              { place(high.x, high.y), spotHigh, {} }, { place(low.x, high.y), { spotLow.x, spotHigh.y }, {} } };
    bool isInside = true;
    for (WidgetVertex& corner : corners) {
        corner.colour[0] = byte(colour.r);
        corner.colour[1] = byte(colour.g);
        corner.colour[2] = byte(colour.b);
        corner.colour[3] = byte(onlyLight ? 0 : 1);
        isInside &= corner.position.x >= m_Area.min.x && corner.position.y >= m_Area.min.y
            && corner.position.x <= m_Area.max.x && corner.position.y <= m_Area.max.y;
    }
    std::vector<WidgetVertex> polygon(corners, corners + 4);
    if (!isInside) {
        Cut(polygon, 0, m_Area.min.x, 1);
        Cut(polygon, 0, m_Area.max.x, -1);
        Cut(polygon, 1, m_Area.min.y, 1);
        Cut(polygon, 1, m_Area.max.y, -1);
    }
    bool isPlain = std::ranges::all_of(corners[0].colour, [](uint8_t part) { return part == 255; });
    auto& vertices = m_Drawing->vertices;
    auto& runs = m_Drawing->runs;
    // Relies on the polygon being convex, as a cut quad is. Five corners make the quads 0 1 2 3
    // and 0 3 4 4, the second a mere triangle. A polygon that was cut away entirely adds nothing.
    for (size_t i = 1; i + 1 < polygon.size(); i += 2) { // four corners at a time, all with the first
        for (size_t index : { size_t(0), i, i + 1, std::min(i + 2, polygon.size() - 1) })
            vertices.push_back(polygon[index]);
        if (runs.empty() || runs.back().isPlain != isPlain
            || (runs.back().page != page && page != AnyPage && runs.back().page != AnyPage))
            runs.push_back({ page, 0, isPlain });
        if (runs.back().page == AnyPage)
            runs.back().page = page;
        ++runs.back().quads;
    }
    Colour beyond { colour.r - 1, colour.g - 1, colour.b - 1, colour.a }; // brighter than the picture itself
    // A byte ends at 1, so the excess is laid over it as light alone. An opaque red of 2.5 becomes
    // three quads of 1, 1 and 0.5; then beyond is below 0 and the recursion ends.
    if (std::max({ beyond.r, beyond.g, beyond.b }) > 0)
        Part(grid, low, high, page, spotLow, spotHigh, beyond, true);
}

void Painter::Box(const Area& area, const Colour& colour)
{
    Vector2 pixels = glm::max(glm::round(area.Size() * m_Scale), Vector2(1));
    Part(GridOf(area, pixels), Vector2(0), pixels, AnyPage, m_Atlas.White(), m_Atlas.White(), colour);
}

void Painter::Picture(const Sprite& sprite, const Area& area, const Colour& colour, float press)
{
    if (colour.a * m_Opacity * 255 < 0.5f)
        return; // waits to be faded in, perhaps over the whole window
    Vector2 pixels = glm::max(glm::round(area.Size() * m_Scale), Vector2(1));
    Grid grid = GridOf(area, pixels);
    if (!sprite.GetShape()) {
        const auto& spot = m_Atlas.Icon(sprite, int(pixels.x), int(pixels.y));
        if (spot.page >= 0)
            Part(grid, Vector2(0), pixels, spot.page, spot.low, spot.high, colour);
        return;
    }
    constexpr float PressSteps = 4;
    // Rounded to quarters, 0.3 to 0.25, so that a shape of one size needs no more than five
    // pictures while it is pressed.
    press = std::round(Math::Clamp01(press) * PressSteps) / PressSteps;
    const auto& spot = m_Atlas.ShapeOf(sprite, area.Size(), m_Scale, press);
    if (spot.page < 0)
        return;
    // Nine parts: corners as they are, the rest stretched. `around` lies outside of the rectangle.
    const Shape::Plan& plan = spot.plan;
    float texel = (spot.high.x - spot.low.x) / float(plan.FullWidth());
    Vector2 pictured { plan.width, plan.height };
    // The four lines that bound the three parts of each axis, in the rectangle and in the picture.
    // A width of 100 with 10 fixed and 4 around on both sides gives -4, 10, 90 and 104; a picture
    // 30 wide gives -4, 10, 20 and 34, later moved by 4 and turned into spots. In a width of 15
    // the second and third line meet at 10, and the middle is left out.
    float at[2][4], from[2][4];
    for (int axis = 0; axis < 2; ++axis) {
        int first = axis == 0 ? 0 : 3, last = axis == 0 ? 2 : 1; // left and right, top and below
        float low = float(axis == 0 ? plan.fixed[0] : plan.fixed[3]),
              high = float(axis == 0 ? plan.fixed[2] : plan.fixed[1]);
        float lengths[2] = { pixels[axis], pictured[axis] };
        float(*places[2])[4] = { &at[axis], &from[axis] };
        for (int i = 0; i < 2; ++i) {
            float length = lengths[i];
            (*places[i])[0] = -float(plan.around[first]);
            (*places[i])[1] = std::min(low, length);
            (*places[i])[2] = std::max(length - high, (*places[i])[1]);
            (*places[i])[3] = length + float(plan.around[last]);
        }
        for (float& place : from[axis])
            place = spot.low[axis] + (place + float(plan.around[first])) * texel;
    }
    auto draw = [&](float left, float right, float fromLeft, float fromRight) {
        for (int y = 0; y < 3; ++y)
            if (right > left && at[1][y + 1] > at[1][y])
                Part(grid, { left, at[1][y] }, { right, at[1][y + 1] }, spot.page, { fromLeft, from[1][y] },
                    { fromRight, from[1][y + 1] }, colour);
    };
    for (int x = 0; x < 3 && !plan.repeats; ++x)
        draw(at[0][x], at[0][x + 1], from[0][x], from[0][x + 1]);
    // A picture 30 wide across 100 pixels is laid three times whole and once with 10. The width
    // has to be above 0, or the loop would not end.
    for (float left = 0; left < pixels.x && plan.repeats; left += pictured.x) {
        float width = std::min(pictured.x, pixels.x - left);
        draw(left, left + width, spot.low.x, spot.low.x + width * texel);
    }
}

void Painter::Flying(const Sprite& sprite, const Area& area, const Colour& colour)
{
    m_IsWhole = m_Drawing->isExact = false;
    Vector2 size = glm::max(area.Size() * m_Scale, Vector2(1)), half = size / m_Scale / 2.0f;
    // Rounded up to powers of two: a particle of 20 by 36 pixels takes the picture of 32 by 64, as
    // do others of nearly that size. The grid shrinks it back to 20 by 36.
    Vector2 pixels = glm::exp2(glm::ceil(glm::log2(size)));
    const auto& spot = m_Atlas.Icon(sprite, int(pixels.x), int(pixels.y));
    if (spot.page >= 0)
        Part(GridOf({ area.Middle() - half, area.Middle() + half }, pixels), Vector2(0), pixels, spot.page, spot.low,
            spot.high, colour);
}

void Painter::Glyph(int face, unsigned glyph, float size, Vector2 pen, const Colour& colour, float outline, float drop)
{
    constexpr float SmallLetters = 30; // pixels; below, a quarter of a pixel in their distance is seen
    Fonts::Look look { size * m_Scale, outline * m_Scale, drop * m_Scale };
    Grid grid { m_IsWhole, pen, Vector2(1 / m_Scale) };
    if (m_IsWhole) {
        Vector2 at = ToSpace(pen);
        // A small letter at 10.3 goes to 10.25 and asks for a picture shifted by 0.25, so there
        // are at most four shifts. Larger ones go to whole pixels with no shift.
        float steps = look.size < SmallLetters ? 4 : 1;
        at.x = std::round(at.x * steps) / steps;
        look.shift = at.x - std::floor(at.x);
        grid = { true, { std::floor(at.x), std::round(at.y) }, Vector2(1) };
    }
    const auto& spot = m_Atlas.Glyph(face, glyph, look);
    if (spot.page < 0)
        return;
    Vector2 low { spot.left, -spot.top };
    Part(grid, low, low + Vector2(spot.width, spot.height), spot.page, spot.low, spot.high, colour);
}

void Painter::CutTo(const Area& area)
{
    // The corners are turned first, so a turned widget is cut at an upright box around its area.
    // If the box misses m_Area, min ends up above max and Part keeps nothing.
    Vector2 corners[4] = { ToSpace(area.min), ToSpace(area.max), ToSpace({ area.min.x, area.max.y }),
        ToSpace({ area.max.x, area.min.y }) };
    Area cut { corners[0], corners[0] };
    for (Vector2 corner : corners)
        cut = { glm::min(cut.min, corner), glm::max(cut.max, corner) };
    if (m_IsWhole)
        cut = { glm::round(cut.min), glm::round(cut.max) };
    m_Area = { glm::max(m_Area.min, cut.min), glm::min(m_Area.max, cut.max) };
}

void Painter::Repeat(const Drawing& drawing, Vector2 middle, float scale, float opacity)
{
    if (drawing.madeFor.atlas != m_Atlas.Generation())
        return; // its spots show something else by now
    m_Drawing->isExact = false;
    for (Drawing::Run run : drawing.runs) {
        run.isPlain = false; // it may fade
        m_Drawing->runs.push_back(run);
    }
    // These positions are in canvas space already, so neither m_Turn nor m_Area is applied. The
    // drawing must not be the one being recorded, which grows while this one is read. All four
    // bytes are scaled because the colours already contain their alpha.
    for (WidgetVertex vertex : drawing.vertices) {
        vertex.position = middle + (vertex.position - middle) * scale;
        for (uint8_t& part : vertex.colour)
            part = uint8_t(float(part) * opacity + 0.5f);
        m_Drawing->vertices.push_back(vertex);
    }
}

std::vector<Drawing> Painter::PicturesOf(const SceneObject& object)
{
    std::vector<Drawing> pictures;
    // The drawings are copied, so they stay valid when the object is gone or draws anew.
    for (auto& graphic : object.GetAllInChildren<Graphic>())
        if (graphic->m_Drawing && !graphic->m_Drawing->vertices.empty())
            pictures.push_back(*graphic->m_Drawing);
    return pictures;
}
