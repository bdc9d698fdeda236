#include "engine/render/WorldPicture.h"
#include "engine/ui/Sprite.h"

namespace {
constexpr int Size = 192;

std::vector<uint8_t> PictureOf(const std::string& path)
{
    auto model = Assets::Load<Model>(path);
    auto* picture = WorldPicture::The();
    return model && picture ? picture->TakePicture(*model, Size, Size) : std::vector<uint8_t>(Size * Size * 4);
}

// Icons of units, buildings and models are pictures of them.
std::unique_ptr<Sprite> PictureOfUnit(const std::string& path)
{
    std::string model;
    if (path.starts_with("Models/"))
        model = path;
    for (std::string_view folder : { "UI/UIAssets/BuildingIcons/", "UI/UIAssets/UnitIcons/" })
        if (path.starts_with(folder))
            model = "Units/" + path.substr(folder.size());
    if (!Model::Exists(model))
        return nullptr;
    return Sprite::Later(Size, Size, [model] { return PictureOf(model); });
}
const bool s_UnitsHavePictures = (Sprite::AddSource(PictureOfUnit), true);
}
