#include "engine/base/Strings.h"
#include "engine/render/Model.h"
#include "engine/render/WorldPicture.h"
#include "engine/ui/Sprite.h"

namespace {

std::unique_ptr<Sprite> PictureOf(const std::string& path, int size, float turn)
{
    if (!Model::Exists(path))
        return nullptr;
    return Sprite::Later(size, size, [=] {
        auto model = Model::LoadAsset(path); // only for the picture: most units in a list are never placed
        auto* picture = WorldPicture::The();
        return model && picture ? picture->TakePicture(*model, size, size, turn)
                                : std::vector<uint8_t>(size_t(size * size * 4));
    });
}

// Icons of units, buildings and models are pictures of them.
std::unique_ptr<Sprite> IconOfUnit(const std::string& path)
{
    constexpr int Size = 192;
    constexpr float Turn = 14;
    if (path.starts_with("Models/"))
        return PictureOf(path, Size, Turn);
    for (std::string_view folder : { "UI/UIAssets/BuildingIcons/", "UI/UIAssets/UnitIcons/" })
        if (path.starts_with(folder))
            return PictureOf("Units/" + path.substr(folder.size()), Size, Turn);
    return nullptr;
}

// "Portraits/PLEM_03@-55" is a large picture of a model, turned by so many degrees.
std::unique_ptr<Sprite> PortraitOf(const std::string& path)
{
    constexpr std::string_view Folder = "Portraits/";
    constexpr int Size = 640;
    size_t at = path.find('@');
    if (!path.starts_with(Folder) || at == path.npos)
        return nullptr;
    return PictureOf("Models/" + path.substr(Folder.size(), at - Folder.size()), Size,
        float(ToInt(std::string_view(path).substr(at + 1)).value_or(0)));
}

const bool s_ModelsHavePictures = (Sprite::AddSource(IconOfUnit), Sprite::AddSource(PortraitOf), true);

}
