#include "game/ui/RowList.h"

COMPONENT(RowList);

void RowList::OnEnable()
{
    Listen<&RowList::Arrange>(Object().Get<ScrollView>()->Moved); // which also tells that it is shown
}

void RowList::Show(int count, Fill fill)
{
    m_Count = count;
    m_Fill = std::move(fill);
    auto scroll = Object().Get<ScrollView>();
    scroll->Content()->SetHeight(float(count) * m_Pitch);
    scroll->SetVerticalPosition(1);
    Refresh();
}

void RowList::Refresh()
{
    for (auto& row : m_Rows)
        row.entry = -1;
    if (Object().IsShown())
        Arrange();
}

void RowList::ScrollTo(int entry)
{
    auto scroll = Object().Get<ScrollView>();
    float room = scroll->Content()->Height() - Rect::Of(Object())->Height();
    if (room > 0)
        scroll->SetVerticalPosition(1 - Math::Clamp01(float(entry) * m_Pitch / room));
    Arrange();
}

int RowList::First() const
{
    return std::max(0, int(Object().Get<ScrollView>()->Content()->Position().y / m_Pitch + 0.5f));
}

Ref<SceneObject> RowList::RowOf(int entry) const
{
    for (const auto& row : m_Rows)
        if (row.entry == entry && entry >= 0)
            return row.object;
    return nullptr;
}

void RowList::OnUpdate()
{
    if (Rect::Of(Object())->Height() != m_Height)
        Arrange();
}

void RowList::Arrange()
{
    auto content = Object().Get<ScrollView>()->Content();
    m_Height = Rect::Of(Object())->Height();
    size_t needed = size_t(std::max(m_Height, 0.0f) / m_Pitch) + 2;
    if (m_Rows.size() < needed) {
        for (auto& row : m_Rows)
            row.entry = -1; // all change places
        while (m_Rows.size() < needed)
            m_Rows.push_back({ Create(m_Row, &content->Object()) });
    }

    // The last rows stay while the list springs back from beyond its end: a short one doesn't tell that it moves.
    int first = std::clamp(int(content->Position().y / m_Pitch), 0, std::max(0, m_Count - int(needed)));
    int last = std::min(first + int(needed), m_Count);
    for (int entry = first; entry < last; ++entry) {
        Row& row = m_Rows[size_t(entry) % m_Rows.size()];
        if (row.entry == entry)
            continue;
        row.entry = entry;
        Rect::Of(*row.object)->SetPosition({ 0, -(float(entry) + 0.5f) * m_Pitch });
        row.object->SetActive(true);
        m_Fill(*row.object, entry);
    }
    for (auto& row : m_Rows)
        if (row.entry < first || row.entry >= last) {
            row.entry = -1;
            row.object->SetActive(false);
        }
}
