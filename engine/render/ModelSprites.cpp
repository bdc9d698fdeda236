#include "engine/render/WorldPicture.h"
#include "engine/ui/Sprite.h"

namespace {
// Icons of units and buildings are pictures of their models, taken when they are first asked for.
std::unique_ptr<Sprite> PictureOfUnit(const std::string& path)
{
    constexpr int Size = 192;
    for (std::string_view folder : { "UI/UIAssets/BuildingIcons/", "UI/UIAssets/UnitIcons/" })
        if (path.starts_with(folder))
            if (auto model = Assets::Load<Model>("Units/" + path.substr(folder.size()))) {
                auto* picture = WorldPicture::The();
                return Sprite::FromPixels(Size, Size,
                    picture ? picture->TakePicture(*model, Size, Size) : std::vector<uint8_t>(Size * Size * 4));
            }
    return nullptr;
}
const bool s_UnitsHavePictures = (Sprite::AddSource(PictureOfUnit), true);
}
