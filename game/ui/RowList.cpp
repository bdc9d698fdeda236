/*
 * Scrolls a long list with just enough row objects to fill the window, handing each on to another
 * entry as it leaves view. Show takes the number of entries and the callback that fills a row;
 * scrolling, a new window height, Refresh, ScrollTo and PutBelow lead to Arrange, which places,
 * fills and hides rows. TopOf tells where an entry stands and EntryAt goes roughly back, so a
 * change to one must be matched in the other.
 */
#include "game/ui/RowList.h"

COMPONENT(RowList);

void RowList::OnEnable()
{
    Listen<&RowList::Arrange>(Object().Get<ScrollView>()->Moved); // which also tells that it is shown
}

void RowList::Show(int count, Fill fill, std::vector<int> headed)
{
    m_Count = count;
    m_Headed = std::move(headed);
    m_Fill = std::move(fill);
    m_PartBelow = -1;
    FitContent();
    Object().Get<ScrollView>()->SetVerticalPosition(1);
    Refresh();
}

void RowList::FitContent()
{
    float part = m_PartBelow < 0 ? 0 : m_PartHeight;
    Object().Get<ScrollView>()->Content()->SetHeight(
        m_Before + float(m_Count) * m_Pitch + HeadingsUpTo(m_Count) + part + m_After);
}

void RowList::Refresh()
{
    // Forgetting the entries makes Arrange fill each row in view again; a hidden list waits for
    // the scroll view's event.
    for (auto& row : m_Rows)
        row.entry = -1;
    if (Object().IsShown())
        Arrange();
}

void RowList::ScrollTo(int entry, float below)
{
    auto scroll = Object().Get<ScrollView>();
    // Vertical position 1 is the top and 0 the end. With 1400 units of room, an entry 700 down
    // gives 0.5. Without room there is nothing to scroll, or to divide by.
    float room = scroll->Content()->Height() - Rect::Of(Object())->Height();
    if (room > 0)
        scroll->SetVerticalPosition(1 - Math::Clamp01((TopOf(entry) - m_Before - below) / room));
    Arrange();
}

int RowList::First() const
{
    return std::max(0, EntryAt(Object().Get<ScrollView>()->Content()->Position().y + m_Pitch / 2));
}

float RowList::BelowEdge(int entry) const
{
    return TopOf(entry) - m_Before - Object().Get<ScrollView>()->Content()->Position().y;
}

void RowList::PutBelow(int entry, const Ref<Rect>& part)
{
    auto scroll = Object().Get<ScrollView>();
    auto content = scroll->Content();
    // Measured before the part changes, because an earlier part above this entry shifts it.
    float seen = content->Position().y - TopOf(entry);
    m_PartBelow = entry;
    m_PartHeight = part->Height();
    part->Object().SetActive(true);
    FitContent();
    float top = TopOf(entry), end = top + m_Pitch + m_PartHeight + m_After;
    part->SetPosition({ 0, -top - m_Pitch });
    // Both are seen whole.
    float lowest = end - Rect::Of(Object())->Height();
    // With pitch 190, a part of 300, a window of 600 and no extra room, entry 2 ends at 870, so
    // content at 0 moves to 270. The outer limit wins when both don't fit: the row's upper edge
    // stays in view.
    content->SetPosition({ 0, std::min(std::max(seen + top, lowest), top - m_Before) });
    scroll->SetVerticalPosition(Math::Clamp01(scroll->VerticalPosition()));
    Arrange();
}

// ---- Where the entries stand

float RowList::HeadingsUpTo(int entry) const
{
    return m_HeadingRoom * float(std::ranges::count_if(m_Headed, [=](int headed) { return headed <= entry; }));
}

float RowList::TopOf(int entry) const
{
    bool isBelowPart = m_PartBelow >= 0 && entry > m_PartBelow;
    return m_Before + float(entry) * m_Pitch + HeadingsUpTo(entry) + (isBelowPart ? m_PartHeight : 0);
}

int RowList::EntryAt(float depth) const
{
    depth -= m_Before + HeadingsUpTo(m_Count); // rather one too early
    // With pitch 190 and a part of 300 below entry 2, depth 700 lies inside the part: max(570,
    // 400) gives 570, hence entry 3.
    float part = float(m_PartBelow + 1) * m_Pitch;
    if (m_PartBelow >= 0 && depth > part)
        depth = std::max(part, depth - m_PartHeight);
    return int(depth / m_Pitch);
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
    // A height of 800 and a pitch of 190 without headings need 6 rows: 4, and 2 more for those cut
    // off at the edges.
    size_t needed = size_t((std::max(m_Height, 0.0f) + HeadingsUpTo(m_Count)) / m_Pitch) + 2;
    if (m_Rows.size() < needed) {
        // An entry's row is its number modulo the row count, so a larger count breaks the old
        // pairings.
        for (auto& row : m_Rows)
            row.entry = -1; // all change places
        while (m_Rows.size() < needed) {
            auto row = Create(m_Row, &content->Object());
            Rect::Of(*row)->SetAnchors({ { 0.5f, 1 }, { 0.5f, 1 } }); // from there they are counted
            m_Rows.push_back({ row });
        }
    }

    // The last rows stay while the list springs back from beyond its end: a short one doesn't tell that it moves.
    int first = std::clamp(EntryAt(content->Position().y), 0, std::max(0, m_Count - int(needed)));
    int last = std::min(first + int(needed), m_Count);
    for (int entry = first; entry < last; ++entry) {
        Row& row = m_Rows[size_t(entry) % m_Rows.size()];
        Rect::Of(*row.object)->SetPosition({ 0, -TopOf(entry) - m_Pitch / 2 });
        if (row.entry == entry)
            continue;
        row.entry = entry;
        row.object->SetActive(true);
        m_Fill(*row.object, entry);
    }
    for (auto& row : m_Rows)
        if (row.entry < first || row.entry >= last) {
            row.entry = -1;
            row.object->SetActive(false);
        }
}
