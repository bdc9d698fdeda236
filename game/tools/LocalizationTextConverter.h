#pragma once
#include "engine/scene/Component.h"

// Makes source text of a translators' sheet that comes as one table: a case for each text's id, which gives its place,
// and the texts themselves. Both are put into "template.txt" of the played folder. Runs once, when its scene starts.
//
// A row of the sheet: "1" where it is used, the id, then EN, JA, ZH, ZHTW, KO, ID, TH, RU and MS, with tabs between.
class LocalizationTextConverter : public Component {
    Fields Bound() override { return { FIELD(m_OriginalLocalizationData) }; }
    void OnStart() override;
    bool ReadSheet();
    std::string ReadTemplate() const;
    void WriteFile(const std::string& cases, const std::string& localisationText) const;

    Ref<TextAsset> m_OriginalLocalizationData;
    std::string m_Cases, m_Texts; // as they are written, a line each
};
