#pragma once
#include "engine/scene/SceneObject.h"
#include <filesystem>
#include <typeindex>
#include <unordered_map>

// Something loaded from data/ once and shared for the whole run. Each class of assets has
//     static std::unique_ptr<T> LoadAsset(const std::string& path);
// which answers null when its file is missing; `path` is the place under data/ without the ending.
class Asset : public Referable {
public:
    virtual ~Asset() = default;
    const std::string& Path() const { return m_Path; }

private:
    friend class Assets;
    std::string m_Path;
};

// A record that designers write in a .data file: HQ_RuntimeData { m_Bands: [ ... ] }. Shared, and changeable for the
// run.
class DataAsset : public Asset {
public:
    virtual Fields Bound() = 0;
    virtual void OnLoaded() {} // to check what was written
};

// A whole text file: a table, a level, a JSON document.
class TextAsset : public Asset {
public:
    std::string m_Text;

    static std::unique_ptr<TextAsset> LoadAsset(const std::string& path); // .txt, .csv, .tsv or .json
};

// What lies under data/, by its path: data/Prefab/UI/UI_HQ.scene is "Prefab/UI/UI_HQ". What is missing or of another
// kind gives nothing and no error.
class Assets {
public:
    // A class of assets, SceneObject for a template, or a component for the one on a template's root.
    template <class T> static Ref<T> Load(std::string_view path);

    // Whole families of templates are made from their names: asked in turn for a path that has no file.
    using Family = std::unique_ptr<SceneObject> (*)(std::string_view path);
    static void AddFamily(Family family);

    // The file of an asset with one of these endings (".svg"), or an empty path.
    static std::filesystem::path FindFile(std::string_view path, std::initializer_list<std::string_view> endings);
    static std::string ReadFile(const std::filesystem::path& file);
    static const std::filesystem::path& Folder(); // data/
    static void SetFolder(std::filesystem::path folder); // and forgets all that was loaded
    // Forgets everything: what a new run of the game loads is as written.
    static void Clear();

    static bool RegisterData(std::string_view type, Ref<DataAsset> (*load)(std::string_view path));
    // Loads the .data file at `path` as whatever type it names; for the test that reads every file.
    static Ref<DataAsset> LoadData(std::string_view path);

private:
    static Ref<SceneObject> LoadTemplate(std::string_view path);
    static bool ReadData(DataAsset& asset, std::string_view type, const std::string& path);
    static Asset* FindLoaded(std::type_index type, std::string_view path, bool& known);
    static Asset* Keep(std::type_index type, std::string_view path, std::unique_ptr<Asset> asset);
};

// Makes a data asset known by name, so that one test can read every file. Stands in its .cpp file.
#define DATA_ASSET(T)                                  \
    [[maybe_unused]] static const bool s_Registered##T \
        = Assets::RegisterData(#T, [](std::string_view path) -> Ref<DataAsset> { return Assets::Load<T>(path); })

template <class T> Ref<T> Assets::Load(std::string_view path)
{
    if constexpr (std::is_same_v<T, SceneObject>) {
        return LoadTemplate(path);
    } else if constexpr (std::is_convertible_v<T*, Component*>) {
        auto original = LoadTemplate(path);
        return original ? original->template Get<T>() : nullptr;
    } else {
        bool known = false;
        if (Asset* loaded = FindLoaded(typeid(T), path, known); known)
            return static_cast<T*>(loaded);
        if constexpr (std::is_convertible_v<T*, DataAsset*>) {
            auto* asset = static_cast<T*>(Keep(typeid(T), path, std::make_unique<T>())); // two may refer to each other
            if (!ReadData(*asset, TypeName<T>(), std::string(path)))
                asset = static_cast<T*>(Keep(typeid(T), path, nullptr));
            return asset;
        } else {
            return static_cast<T*>(Keep(typeid(T), path, T::LoadAsset(std::string(path))));
        }
    }
}

template <class T> Ref<T> LoadReference(std::string_view path)
{
    return Assets::Load<T>(path);
}
