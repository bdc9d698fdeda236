/*
 * Registers small debugging components, starts loading the localised texts when the sample
 * component starts, and lists the fields of the form for test posts.
 */
#include "game/unused/DebugHelpers.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(DebugRecoverAccountBtn);
COMPONENT(DebugUpgradeFacility);
COMPONENT(DebugToolsManager);
COMPONENT(EditorObjectManager);
COMPONENT(LocalTextSample);

void LocalTextSample::OnStart()
{
    Global_Localisation::StartLoadText();
}

Fields HttpPostTestEditor::Bound()
{
    return { FIELD(ServerAddress), FIELD(ScriptName), FIELD(UseEncryption), FIELD(UseRawJsonString), FIELD(id),
        FIELD(udid), FIELD(req), Field::Of("DataHash", m_DataHash, true) };
}
