#include "engine/ui/KeptWidgets.h"
#include "engine/render/Gl.h"
#include "engine/ui/Screen.h"

void KeptWidgets::Change(const Area& area)
{
    Vector2 last(m_Columns - 1, m_Rows - 1);
    glm::ivec2 low = glm::max(glm::floor(area.min / float(Cell)), Vector2(0)),
               high = glm::min(glm::floor(area.max / float(Cell)), last);
    for (int row = low.y; row <= high.y; ++row)
        for (int column = low.x; column <= high.x; ++column) {
            At(column, row) = Shows::Old;
            ++m_Changed;
        }
}

// A graphics card draws into the window's own frame. What is smoothed is a picture to be saved, of full quality.
bool KeptWidgets::IsOfUse()
{
    int samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    return samples == 0 && GlTarget::Current() != 0;
}

void KeptWidgets::Resize()
{
    unsigned shown = GlTarget::Current();
    m_Picture = std::make_unique<GlTarget>(Screen::Width(), Screen::Height());
    glBindFramebuffer(GL_FRAMEBUFFER, shown);
    m_Columns = (Screen::Width() + Cell - 1) / Cell;
    m_Rows = (Screen::Height() + Cell - 1) / Cell;
    m_Cells.assign(size_t(m_Columns * m_Rows), Shows::Old);
}

bool KeptWidgets::Refresh(const std::function<void(const Area&)>& draw)
{
    constexpr int Patience = 8;
    if (!IsOfUse())
        return false;
    m_Calm = std::exchange(m_Changed, 0) > int(m_Cells.size()) / 2 ? 0 : m_Calm + 1;
    if (m_Calm < Patience)
        return false;
    if (!m_Picture || Vector2(m_Picture->Width(), m_Picture->Height()) != Screen::Size())
        Resize();
    auto old = AreasOf(Shows::Old);
    if (old.empty())
        return true;

    unsigned shown = GlTarget::Current();
    m_Picture->Begin();
    {
        FlatFrame flat;
        glEnable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 0);
        for (const Area& area : old) {
            glScissor(int(area.min.x), int(area.min.y), int(area.Size().x), int(area.Size().y));
            glClear(GL_COLOR_BUFFER_BIT);
            draw(area);
            Look(area);
        }
        glDisable(GL_SCISSOR_TEST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, shown);

    std::vector<std::pair<Vector2, Vector2>> corners; // on the screen and in the picture
    auto add = [&](const std::vector<Area>& areas) {
        for (const auto& [min, max] : areas)
            for (Vector2 corner : { min, Vector2(max.x, min.y), max, Vector2(min.x, max.y) })
                corners.push_back({ corner, corner / Screen::Size() });
        return int(areas.size());
    };
    m_Blended = add(AreasOf(Shows::Something));
    m_Opaque = add(AreasOf(Shows::NoWorld));
    m_Mesh.Set(corners);
    return true;
}

std::vector<Area> KeptWidgets::AreasOf(Shows what) const
{
    std::vector<Area> areas;
    std::vector<bool> isTaken(m_Cells.size());
    auto isFree = [&](int column, int row) {
        size_t cell = size_t(row * m_Columns + column);
        return m_Cells[cell] == what && !isTaken[cell];
    };
    for (int row = 0; row < m_Rows; ++row)
        for (int column = 0; column < m_Columns; ++column) {
            int right = column, top = row;
            while (right < m_Columns && isFree(right, row))
                ++right;
            auto isRowFree = [&] {
                for (int x = column; x < right; ++x)
                    if (!isFree(x, top))
                        return false;
                return true;
            };
            if (right == column)
                continue;
            for (; top < m_Rows && isRowFree(); ++top)
                std::fill_n(isTaken.begin() + top * m_Columns + column, right - column, true);
            areas.push_back(
                { Vector2(column, row) * float(Cell), glm::min(Vector2(right, top) * float(Cell), Screen::Size()) });
        }
    return areas;
}

// What its cells show, row by row: a copy of a whole window would stay in the memory.
void KeptWidgets::Look(const Area& area)
{
    glm::ivec2 low = area.min, high = area.max;
    int width = high.x - low.x;
    std::vector<uint32_t> pixels(size_t(width * Cell)); // opacity in the highest byte
    for (int y = low.y; y < high.y; y += Cell) {
        int height = std::min(Cell, high.y - y);
        glReadPixels(low.x, y, width, height, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, pixels.data());
        for (int x = 0; x < width; x += Cell) {
            uint32_t any = 0, all = ~0u;
            for (int row = 0; row < height; ++row)
                for (int column = x; column < std::min(x + Cell, width); ++column) {
                    uint32_t pixel = pixels[size_t(row * width + column)];
                    any |= pixel;
                    all &= pixel;
                }
            At((low.x + x) / Cell, y / Cell) = all >> 24 == 255 ? Shows::NoWorld
                : any                                           ? Shows::Something
                                                                : Shows::Nothing;
        }
    }
}

void KeptWidgets::Draw() const
{
    m_Picture->Picture().Bind(true);
    m_Mesh.Draw(0, m_Blended);
    glDisable(GL_BLEND);
    m_Mesh.Draw(m_Blended, m_Opaque);
}
