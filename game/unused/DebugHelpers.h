#pragma once
#include "engine/assets/Assets.h"
#include "engine/ui/Pointer.h"
#include "game/core/Singleton.h"

// Only tells the log that it was clicked.
class DebugRecoverAccountBtn : public Component, public PointerTarget {
    Fields Bound() override { return { OPTIONAL(m_UserIDField), OPTIONAL(m_RecoveryKeyField) }; }
    void OnPointerClick(const PointerEvent&) override { Log::Info("Recover Account"); }

    Ref<SceneObject> m_UserIDField, m_RecoveryKeyField;
};

// Marks a facility's button. Its click does nothing.
class DebugUpgradeFacility : public Component {
private:
    Fields Bound() override { return { OPTIONAL(m_FacilityToUpgrade) }; }

    Ref<SceneObject> m_FacilityToUpgrade;
};

class DebugToolsManager : public Singleton<DebugToolsManager> {
public:
    void ToggleHideCollectionicons() { m_HideCollectionIcons = !m_HideCollectionIcons; }

    bool m_HideCollectionIcons = false;

private:
    Fields Bound() override { return { FIELD(m_HideCollectionIcons), ACTION(ToggleHideCollectionicons) }; }
};

// What stands in a scene that is being edited.
class EditorObjectManager : public Singleton<EditorObjectManager> {
public:
    Ref<SceneObject> BaseHighlightTileGameObject; // a template
    std::vector<Ref<SceneObject>> TroopsInScene, BuildingsInScene;

private:
    Fields Bound() override
    {
        return { OPTIONAL(BaseHighlightTileGameObject), FIELD(TroopsInScene), FIELD(BuildingsInScene) };
    }
};

// Empties the texts that were loaded at run time.
class LocalTextSample : public Component {
private:
    void OnStart() override;
};

// A form to be posted to a server, written by designers.
struct DataHash {
    Fields Bound() { return { FIELD(Name), FIELD(Value) }; }

    std::string Name, Value;
};

class HttpPostTestEditor : public DataAsset {
public:
    std::string ServerAddress, ScriptName;
    bool UseEncryption = false, UseRawJsonString = false;
    std::string id, udid, req;
    std::vector<DataHash> m_DataHash;

private:
    Fields Bound() override;
};
