#pragma once
#include "engine/ui/ScrollView.h"

// A scrolling list of rows of one template. There are only as many row objects as are seen at once: each shows one
// entry after the other while the player scrolls.
class RowList : public Component {
public:
    using Fill = Callback<SceneObject&, int>; // a row, and the entry that it shows from now on

    // From the top. Over the rows of some entries there is room for a heading.
    void Show(int count, Fill fill, std::vector<int> headed = {});
    void Refresh(); // fills the rows in view anew
    void ScrollTo(int entry, float below = 0); // the list's upper edge
    int First() const; // in view
    float BelowEdge(int entry) const; // what ScrollTo would need to change nothing
    // Lays another part of the content below the row of an entry: the rows after it make room, and the entry stays
    // where it is seen. There is one at a time.
    void PutBelow(int entry, const Ref<Rect>& part);
    int Count() const { return m_Count; }
    Ref<SceneObject> RowOf(int entry) const; // none while it is out of view

private:
    Fields Bound() override
    {
        return { FIELD(m_Row), FIELD(m_Pitch), FIELD(m_Before), FIELD(m_After), FIELD(m_HeadingRoom) };
    }
    void OnEnable() override;
    void OnUpdate() override;
    void Arrange();
    void FitContent();
    float HeadingsUpTo(int entry) const; // the room that they take
    float TopOf(int entry) const; // below the content's upper edge
    int EntryAt(float depth) const;

    Ref<SceneObject> m_Row; // the template
    float m_Pitch = 190; // from row to row
    float m_Before = 0, m_After = 0; // room above the first row, and below the last
    float m_HeadingRoom = 0;

    struct Row {
        Ref<SceneObject> object;
        int entry = -1; // none yet
    };
    std::vector<Row> m_Rows; // entry i is shown by row i modulo their number
    int m_Count = 0;
    std::vector<int> m_Headed;
    Fill m_Fill;
    int m_PartBelow = -1; // the entry that another part stands below
    float m_PartHeight = 0;
    float m_Height = 0; // of the window, when the rows were last arranged
};
