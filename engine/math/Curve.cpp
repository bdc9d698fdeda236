#include "engine/math/Curve.h"

float Curve::Evaluate(float time) const
{
    if (m_Points.empty())
        return time; // a curve that nobody drew changes nothing
    if (time <= m_Points.front().x)
        return m_Points.front().y;
    auto next = std::find_if(m_Points.begin(), m_Points.end(), [&](Vector2 p) { return p.x > time; });
    if (next == m_Points.end())
        return m_Points.back().y;

    // A cubic whose slope at each point is that between its neighbours.
    size_t i = next - m_Points.begin();
    auto slope = [&](size_t at) {
        Vector2 before = m_Points[at == 0 ? 0 : at - 1], after = m_Points[std::min(at + 1, m_Points.size() - 1)];
        return after.x > before.x ? (after.y - before.y) / (after.x - before.x) : 0.0f;
    };
    Vector2 a = m_Points[i - 1], b = m_Points[i];
    float width = b.x - a.x, t = (time - a.x) / width;
    float t2 = t * t, t3 = t2 * t;
    return a.y * (2 * t3 - 3 * t2 + 1) + slope(i - 1) * width * (t3 - 2 * t2 + t) + b.y * (3 * t2 - 2 * t3)
        + slope(i) * width * (t3 - t2);
}
