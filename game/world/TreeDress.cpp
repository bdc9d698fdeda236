/*
 * Hangs the current island skin's ornaments on the trees, both those below the skin manager's
 * object and those below this one. Each change of skin runs Hang again, which first removes what
 * hung before, so pieces never pile up.
 */
#include "game/world/TreeDress.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/world/IslandSkinManager.h"

COMPONENT(TreeDress);

namespace {
// "Tree" for "Models/Tree light".
std::string_view KindOf(const Model& model)
{
    std::string_view name = model.Path();
    // Without a slash, rfind gives npos and npos + 1 is 0, so nothing is cut. The view points into
    // the model's path and is valid only as long as that.
    name.remove_prefix(name.rfind('/') + 1);
    return name.substr(0, name.find(' '));
}
}

void TreeDress::OnEnable()
{
    Hang();
    Listen<&TreeDress::Hang>(GlobalEvents::OnIslandSkinSet);
}

void TreeDress::Hang()
{
    TakeOff();
    auto* skin = IslandSkinManager::HasInstance() ? IslandSkinManager::Instance()->GetCurrentSkin() : nullptr;
    if (!skin)
        return;
    for (SceneObject* land : { &IslandSkinManager::Instance()->Object(), &Object() }) // the season has an isle
        for (const auto& tree : land->GetAllInChildren<Renderer>())
            for (const std::string& piece : m_Pieces) {
                if (!tree->GetModel() || tree->IsDestroyed())
                    continue;
                auto name = fmt::format("{}/{} {}", skin->m_Models, KindOf(*tree->GetModel()), piece);
                // The name joins folder, kind and piece; where no such model loads, that kind of
                // tree goes without the piece.
                if (auto model = Assets::Load<Model>(name)) {
                    m_Hung.push_back(tree->Object().AddChild("Dress"));
                    m_Hung.back()->SetRotation({ 1, 0, 0, 0 }); // its star faces the player, however the tree stands
                    m_Hung.back()->Add<Renderer>()->SetModel(model);
                }
            }
}

void TreeDress::TakeOff()
{
    // Empties m_Hung before destroying anything, and skips pieces that are already gone.
    for (const auto& piece : std::exchange(m_Hung, {}))
        if (piece)
            piece->Destroy();
}
