#pragma once
#include "engine/scene/Component.h"

class DrawList;
class Sprite;

// Lets the HQ grow with its level: from each stage on another part of it stands there.
class HQ_Stages : public Component {
public:
    struct Stage {
        Fields Bound() { return { FIELD(m_FromLevel), FIELD(m_ToLevel), FIELD(m_Object) }; }

        bool StandsAt(int level) const { return level >= m_FromLevel && (m_ToLevel < 0 || level <= m_ToLevel); }

        int m_FromLevel = 1, m_ToLevel = -1; // -1: for good
        Ref<SceneObject> m_Object;
    };

    // What it looks like at a level, without what a season or the player has put on it.
    static Ref<Sprite> PictureAt(int level);
    static DrawList ThingsAt(int level);
    static std::vector<uint8_t> TakePicture(int level, int size);

private:
    Fields Bound() override
    {
        return { FIELD(m_Stages), FIELD(m_Zim), FIELD(m_Sizes), FIELD(m_Heights), FIELD(m_WallAt) };
    }
    void OnEnable() override;
    void OnUpdate() override;
    void Update();

    std::vector<Stage> m_Stages;
    // The pot with the face. The head that carries it grows from half its size; the pot begins larger, so that the
    // first island has something to tap.
    Ref<SceneObject> m_Zim;
    Vector2 m_Sizes { 0.82f, 1 }; // at the first level, at level 100
    Vector2 m_Heights { 0.17f, 0.6f }; // on the ground, on the wall
    int m_WallAt = 10, m_Level = 1;
};
