/*
 * Shows the notes for the running version: its number, a picture if there is one, and a row for
 * each line of text. Init fills all this, or closes the panel if the version has no notes;
 * afterwards ShowPlace adjusts the scroll bar and the fade whenever the list moves.
 */
#include "game/online/UI_Popup_PatchNotes.h"
#include "engine/base/Strings.h"
#include "engine/platform/Device.h"
#include "engine/ui/Image.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Popup_PatchNotes);

Fields UI_Popup_PatchNotes::Bound()
{
    return { FIELD(m_PatchNotes), FIELD(m_PatchNotesVersion), FIELD(m_Image), FIELD(m_Fade), FIELD(m_List),
        FIELD(m_News), FIELD(m_ScrollBar), FIELD(m_ScrollKnob) };
}

void UI_Popup_PatchNotes::OnEnable()
{
    Listen<&UI_Popup_PatchNotes::ShowPlace>(m_List->Moved);
}

void UI_Popup_PatchNotes::Init()
{
    auto saved = PlayerPreferenceInterface::Instance();
    // Done before the notes are looked up, so a version without any counts as viewed too.
    if (saved->GetViewedPatchNotes() != Device::Version)
        saved->SetViewedPatchNotes(Device::Version);
    const PatchData* notes = m_PatchNotes->Find(Device::Version);
    if (!notes) {
        Log::Error("[LoadPatchData] Unable to find correct patch notes!");
        return UI_Panel::Instance()->OnCloseBtnClicked();
    }
    m_PatchNotesVersion->SetText("V." + notes->version);
    auto picture = notes->image.empty() ? nullptr : Assets::Load<Sprite>(notes->image);
    if (!picture && !notes->image.empty())
        Log::Error("Failed to load sprite: {}", notes->image);
    m_Image->SetSprite(picture);
    m_Image->Object().SetActive(bool(picture));
    for (const auto& line : m_List->Content()->Object().Children())
        line->Destroy();
    for (auto line : Split(notes->GetContent(), "\n"))
        Create(m_News, &m_List->Content()->Object())->GetInChildren<Text>()->SetText(line);
}

void UI_Popup_PatchNotes::ShowPlace()
{
    constexpr float FadesWithin = 80;
    float window = Rect::Of(m_List->Object())->Height(), all = m_List->Content()->Height();
    float above = m_List->Content()->Position().y, below = std::max(all - window - above, 0.0f);
    m_ScrollBar->Object().SetActive(all > window);
    // With 1000 in all, a window of 400 and 150 above, 450 remain below: the knob reaches from
    // 0.45 to 0.85, and its length of 0.4 is the share that is seen.
    m_ScrollKnob->SetAnchors({ { 0, Math::Clamp01(below / all) }, { 1, Math::Clamp01(1 - above / all) } });
    m_Fade->SetOpacity(Math::Clamp01(below / FadesWithin));
}
