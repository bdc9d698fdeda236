/*
 * Collects the running widgets of all enabled canvases into flat lists in drawing order, and finds
 * the one under a screen position. All rebuilds the lists only when the tree's version has
 * changed; Collect notes for each widget the innermost Group and Clip around it, as indices.
 * Refresh then computes what can change without a rebuild, namely layout, opacities and windows,
 * so At calls it before it tests anything.
 */
#include "engine/ui/WidgetTree.h"
#include "engine/render/Camera.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Screen.h"
#include "engine/ui/ScrollView.h"
#include <unordered_map>

namespace {

struct {
    std::vector<Canvas*> canvases; // that are enabled
    std::vector<WidgetTree::Shown> shown;
    unsigned version = 0;
} s_Tree;

// Stands in where no Clip applies, so that cutting and testing need no special case.
constexpr Area Everywhere { Vector2(-1e9f), Vector2(1e9f) };

enum class Part { Other, Graphic, Group, Clip };

// Asked for every component of every widget, so the answer is kept for its class.
Part PartOf(Component& component)
{
    static std::unordered_map<const ComponentType*, Part> known;
    auto found = known.find(&component.Type());
    if (found == known.end()) {
        // A class that matched several would count as the first: Graphic, then Group, then Clip.
        Part part = dynamic_cast<Graphic*>(&component) ? Part::Graphic
            : dynamic_cast<Group*>(&component)         ? Part::Group
            : dynamic_cast<Clip*>(&component)          ? Part::Clip
                                                       : Part::Other;
        found = known.emplace(&component.Type(), part).first;
    }
    return found->second;
}

// Places among the siblings, from the scene down.
std::vector<int> OrderInScene(const SceneObject& object)
{
    std::vector<int> order;
    for (const SceneObject* at = &object; at; at = at->Find(".."))
        order.insert(order.begin(), at->SiblingIndex());
    return order;
}

}

void WidgetTree::Add(Canvas& canvas)
{
    s_Tree.canvases.push_back(&canvas);
    Forget();
}
void WidgetTree::Remove(Canvas& canvas)
{
    // The collected lists may still point to this canvas until All runs again, so they should be
    // reached through All each time.
    std::erase(s_Tree.canvases, &canvas);
    Forget();
}
void WidgetTree::Forget()
{
    // Counts as "nothing collected", which relies on World::TreeVersion() not being 0.
    s_Tree.version = 0;
}

std::vector<WidgetTree::Shown>& WidgetTree::All()
{
    if (s_Tree.version == World::TreeVersion())
        return s_Tree.shown;
    // Noted before collecting: if the tree changes meanwhile, the next call sees another version
    // and starts over.
    s_Tree.version = World::TreeVersion();
    s_Tree.shown.clear();
    // Canvases inside others get no entry of their own; their widgets are reached through the
    // outermost one.
    for (Canvas* canvas : s_Tree.canvases)
        if (canvas->IsOutermost())
            s_Tree.shown.push_back({ .canvas = canvas });
    if (s_Tree.shown.size() > 1)
        std::sort(s_Tree.shown.begin(), s_Tree.shown.end(), [](const Shown& a, const Shown& b) {
            if (a.canvas->IsInWorld() != b.canvas->IsInWorld())
                return a.canvas->IsInWorld(); // the screen lies above the whole world
            if (a.canvas->Order() != b.canvas->Order())
                return a.canvas->Order() < b.canvas->Order();
            // Compared number by number from the top: {0, 2} comes before {0, 2, 1} and {0, 3}, so
            // a parent lies below its children.
            return OrderInScene(a.canvas->Object()) < OrderInScene(b.canvas->Object());
        });
    for (Shown& shown : s_Tree.shown)
        Collect(shown, shown.canvas->Object(), -1, -1);
    return s_Tree.shown;
}

// The two indices are passed by value: a Group or Clip found here holds for this object and all
// below it, but not for its siblings.
void WidgetTree::Collect(Shown& shown, SceneObject& object, int branch, int window)
{
    if (!object.IsShown())
        return;
    if (Rect* rect = Rect::Of(object))
        Layout::NoticeOrder(*rect);
    // Groups and clips go first, in a loop of their own, so that they also hold for a Graphic
    // listed before them on the same object.
    for (const auto& component : object.Components()) {
        Part part = PartOf(*component);
        if (part == Part::Other || !component->IsRunning())
            continue;
        if (part == Part::Group) {
            shown.branches.push_back({ static_cast<Group*>(component.get()), branch });
            branch = int(shown.branches.size()) - 1;
        } else if (part == Part::Clip) {
            if (Rect* rect = Rect::Of(object)) {
                shown.windows.push_back({ rect, window, {} });
                window = int(shown.windows.size()) - 1;
            }
        }
    }
    // Added before the children, which therefore draw above it.
    for (const auto& component : object.Components())
        if (PartOf(*component) == Part::Graphic && component->IsRunning())
            shown.widgets.push_back({ static_cast<Graphic*>(component.get()), branch, window });
    for (const auto& child : object.Children())
        Collect(shown, *child, branch, window);
}

void WidgetTree::Refresh()
{
    for (Shown& shown : All()) {
        // Comes first, as the windows below are computed from the rectangles.
        Layout::UpdateBelow(*shown.canvas);
        // An outer branch was added earlier and is up to date by now. Opacities multiply, 0.5
        // inside 0.5 giving 0.25, and one group that refuses the pointer does so for everything
        // below it.
        for (Branch& branch : shown.branches) {
            const Branch* outer = branch.outer < 0 ? nullptr : &shown.branches[branch.outer];
            branch.opacity = branch.group->Opacity() * (outer ? outer->opacity : 1);
            branch.takesPointer = branch.group->TakesPointer() && (!outer || outer->takesPointer);
        }
        for (Window& window : shown.windows) {
            const Area around = window.outer < 0 ? Everywhere : shown.windows[window.outer].area;
            Area own = window.rect->AreaIn(shown.PlaceOf(window.rect->Object()));
            // What both have in common: 0 to 100 inside 50 to 300 leaves 50 to 100. Where they do
            // not overlap, min ends up above max.
            window.area = { glm::max(own.min, around.min), glm::min(own.max, around.max) };
        }
    }
}

Matrix WidgetTree::Shown::PlaceOf(const SceneObject& object) const
{
    const Matrix& place = object.WorldMatrix();
    // On screen, world units are canvas units already; in the world the canvas's own place has to
    // be taken out.
    return canvas->IsInWorld() ? glm::inverse(canvas->Object().WorldMatrix()) * place : place;
}

Area WidgetTree::Shown::AreaOf(const Widget& widget) const
{
    return widget.window < 0 ? Everywhere : windows[widget.window].area;
}

float WidgetTree::Shown::OpacityOf(const Widget& widget) const
{
    return widget.branch < 0 ? 1 : branches[widget.branch].opacity;
}

// ---- What lies under a position on screen

Matrix WidgetTree::ToClip(const Canvas& canvas)
{
    auto camera = Camera::Main();
    // Without a camera the matrix is zero, so ToCanvas finds a zero determinant and no canvas in
    // the world is hit.
    Matrix eye = camera ? camera->Projection() * camera->View() : Matrix(0);
    return eye * canvas.Object().WorldMatrix();
}

bool WidgetTree::ToCanvas(const Canvas& canvas, Vector2 screenPosition, Vector2& position)
{
    position = screenPosition;
    if (!canvas.IsInWorld())
        return true;
    // The point (x, y, 0) of the canvas that the camera sees there: two equations for two numbers.
    Matrix toClip = ToClip(canvas);
    // From pixels to -1 to 1: 600 of 800 gives 0.5.
    Vector2 at = screenPosition / Screen::Size() * 2.0f - 1.0f;
    // Clip x has to equal at.x times clip w, and y likewise; written so, both are linear in x and
    // y. glm fills by columns: the first pair are the factors of x, the second those of y.
    glm::mat2 factors(toClip[0][0] - at.x * toClip[0][3], toClip[0][1] - at.y * toClip[0][3],
        toClip[1][0] - at.x * toClip[1][3], toClip[1][1] - at.y * toClip[1][3]);
    if (glm::determinant(factors) == 0)
        return false; // seen from the side
    position = glm::inverse(factors) * Vector2(at.x * toClip[3][3] - toClip[3][0], at.y * toClip[3][3] - toClip[3][1]);
    // The equations also have a solution behind the camera, where w is not positive.
    return (toClip * Vector4(position, 0, 1)).w > 0;
}

Graphic* WidgetTree::At(Vector2 screenPosition)
{
    auto& all = All();
    Refresh();
    // Backwards through the drawing order, so the first hit is the topmost.
    for (auto shown = all.rbegin(); shown != all.rend(); ++shown) {
        Vector2 position;
        if (!ToCanvas(*shown->canvas, screenPosition, position))
            continue;
        for (auto widget = shown->widgets.rbegin(); widget != shown->widgets.rend(); ++widget) {
            Graphic& graphic = *widget->graphic;
            if (!graphic.TakesPointer() || !shown->AreaOf(*widget).Contains(position)
                || (widget->branch >= 0 && !shown->branches[widget->branch].takesPointer))
                continue;
            Matrix place = shown->PlaceOf(graphic.Object());
            if (glm::determinant(glm::mat2(place)) == 0)
                continue; // scaled away
            // Takes off the shift, then rotation and scale: for a widget at (100, 50) scaled by 2,
            // the position (120, 50) becomes (10, 0).
            Vector2 local = glm::inverse(glm::mat2(place)) * (position - Vector2(place[3]));
            if (graphic.GetRect().Bounds().Contains(local))
                return &graphic;
        }
    }
    return nullptr;
}
