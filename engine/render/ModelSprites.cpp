#include "engine/render/WorldPicture.h"
#include "engine/ui/Sprite.h"

namespace {
std::unique_ptr<Sprite> PictureOf(const Model& model)
{
    constexpr int Size = 192;
    auto* picture = WorldPicture::The();
    return Sprite::FromPixels(
        Size, Size, picture ? picture->TakePicture(model, Size, Size) : std::vector<uint8_t>(Size * Size * 4));
}

// Icons of units, buildings and models are pictures of them, taken when they are first asked for.
std::unique_ptr<Sprite> PictureOfUnit(const std::string& path)
{
    if (path.starts_with("Models/"))
        if (auto model = Assets::Load<Model>(path))
            return PictureOf(*model);
    for (std::string_view folder : { "UI/UIAssets/BuildingIcons/", "UI/UIAssets/UnitIcons/" })
        if (path.starts_with(folder))
            if (auto model = Assets::Load<Model>("Units/" + path.substr(folder.size())))
                return PictureOf(*model);
    return nullptr;
}
const bool s_UnitsHavePictures = (Sprite::AddSource(PictureOfUnit), true);
}
