#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"

// An island that comes back: on an arc around Zim a tile for each of its pieces lights up as it arrives. After the last
// one he hops, and once the island stands there the clouds make way for it.
class UI_ReturningIsland : public Component {
public:
    static Ref<UI_ReturningIsland> Open(); // with its picture, over the game
    void Close();
    bool IsComplete() const { return m_Hop && m_Hop->IsDone(); }

private:
    Fields Bound() override
    {
        return { FIELD(m_Tile), FIELD(m_Pieces), FIELD(m_Faces), OPTIONAL(m_Zim), OPTIONAL(m_TopClouds),
            OPTIONAL(m_BottomClouds), OPTIONAL(m_Logo), FIELD(m_IsBack) };
    }
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void HandleProcess(int step, int steps) { m_Arrived = m_Pieces.size() * size_t(step) / size_t(steps); }
    void Light(size_t piece);
    void Hop();
    void RevealIsland();

    Ref<Image> m_Tile; // the others are copies of it
    std::vector<Ref<Sprite>> m_Pieces, m_Faces; // their icons, and the colours that they take in turn
    Ref<Rect> m_Zim, m_TopClouds, m_BottomClouds; // of the picture around it
    Ref<Rect> m_Logo; // leaves where they need its room
    bool m_IsBack = false; // all pieces are there, and the game starts anew with them
    std::vector<Ref<Image>> m_Tiles;
    size_t m_Arrived = 0, m_Shown = 0;
    float m_Pause = 0; // until the next one may light up
    std::optional<Tween> m_Hop;
};
