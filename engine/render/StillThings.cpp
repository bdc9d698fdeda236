#include "engine/render/StillThings.h"
#include "engine/render/ModelMesh.h"
#include <numeric>

namespace {

void Mix(size_t& key, size_t value)
{
    key = (key ^ value) * 0x9E3779B97F4A7C15;
    key ^= key >> 32;
}

size_t KeyOf(const DrawList::Thing& thing)
{
    const Material::Paint& paint = thing.paint;
    const float numbers[] = { paint.tint.r, paint.tint.g, paint.tint.b, paint.tint.a, paint.opacity, paint.glow,
        paint.top, paint.outline };
    size_t words[(sizeof(Matrix) + sizeof(numbers)) / sizeof(size_t)];
    memcpy(words, &thing.place, sizeof(Matrix));
    memcpy(words + sizeof(Matrix) / sizeof(size_t), numbers, sizeof(numbers));
    size_t key = reinterpret_cast<size_t>(thing.mesh);
    for (size_t word : words)
        Mix(key, word);
    Mix(key, paint.inFront);
    return key;
}

// What shines through, or is drawn over all else, needs what is behind it.
bool CanBeKept(const Material::Paint& paint)
{
    return paint.opacity >= 1 && paint.outline <= 0 && !paint.inFront;
}

}

bool StillThings::Look(std::span<const DrawList::Thing> things)
{
    std::vector<size_t> keys;
    for (const auto& thing : things)
        keys.push_back(KeyOf(thing));
    std::vector<uint32_t> order(things.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::sort(order, {}, [&](uint32_t thing) { return keys[thing]; });

    std::vector<Known> known;
    m_PlaceOf.resize(things.size());
    bool holds = true, hasMore = false;
    m_RestingKey = 0;
    auto before = m_Known.begin();
    auto pass = [&] { holds &= !before++->isKept; };
    for (uint32_t thing : order) {
        constexpr int Large = 100; // triangles
        Known now {
            .key = keys[thing], .isLand = things[thing].land, .isLarge = things[thing].mesh->TriangleCount() >= Large
        };
        while (before != m_Known.end() && before->key < now.key)
            pass();
        if (before != m_Known.end() && before->key == now.key) {
            now.since = before->since + (CanBeKept(things[thing].paint) ? 1 : 0);
            now.isKept = before++->isKept;
        }
        if (now.Rests())
            Mix(m_RestingKey, now.key);
        hasMore |= now.IsStill() && !now.isKept;
        m_PlaceOf[thing] = uint32_t(known.size());
        known.push_back(now);
    }
    while (before != m_Known.end())
        pass();
    m_Known = std::move(known);
    m_MoreSince = hasMore ? m_MoreSince + 1 : 0;
    return holds;
}

void StillThings::Keep()
{
    for (auto& known : m_Known)
        known.isKept = known.IsStill();
    m_MoreSince = 0;
}

void StillThings::KeepNothing()
{
    for (auto& known : m_Known)
        known.isKept = false;
}
