/*
 * Shows the pieces of an island in one of two ways, depending on m_IsBack. Without it, recovery
 * events raise the number of arrived pieces, OnUpdate lights tiles until it has caught up, and the
 * last tile starts the hop that IsComplete waits for. With it, OnStart lights every tile at once,
 * and the clouds part when the scene's data is loaded.
 */
#include "game/player/UI_ReturningIsland.h"
#include "engine/ui/Canvas.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/player/AccountRecovery.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(UI_ReturningIsland);

Ref<UI_ReturningIsland> UI_ReturningIsland::Open()
{
    auto original = Assets::Load<SceneObject>("Prefab/UI_ReturningIsland");
    return World::The().ActiveScene()->Root().AddCopy(*original)->GetInChildren<UI_ReturningIsland>();
}

void UI_ReturningIsland::Close()
{
    // Destroys the canvas above this component, so that the picture around the tiles goes as well.
    Object().GetInParents<Canvas>()->Object().Destroy();
}

void UI_ReturningIsland::OnEnable()
{
    Listen<&UI_ReturningIsland::HandleProcess>(GlobalEvents::OnRecoveryProcessEvent);
}

void UI_ReturningIsland::OnStart()
{
    constexpr float Radius = 440, First = 187, Last = -7; // degrees
    m_Tile->Object().SetActive(false);
    // With no recovery waiting there is nothing to reveal: no tiles are made, and the listener
    // below is not added.
    if (m_IsBack && !AccountRecovery::IsWaiting())
        return;
    if (m_IsBack)
        Listen<&UI_ReturningIsland::RevealIsland>(GlobalEvents::OnLoadSceneDataComplete);
    constexpr float HeightForBoth = 1700;
    m_Logo->Object().SetActive(m_Logo->Object().Parent()->Get<Rect>()->Size().y >= HeightForBoth);
    for (size_t i = 0; i < m_Pieces.size(); ++i) {
        auto tile = Create(m_Tile, &Object());
        // Spreads the tiles evenly from left to right over the top: three pieces stand at 187, 90
        // and -7 degrees. It takes at least two pieces, as the divisor is one less than their
        // number.
        float angle = glm::radians(First + (Last - First) * float(i) / float(m_Pieces.size() - 1));
        tile->Object().SetLocalPosition(Radius * Vector3(std::cos(angle), std::sin(angle), 0));
        tile->Object().Find("Icon")->Get<Image>()->SetSprite(m_Pieces[i]);
        tile->Object().SetActive(true);
        m_Tiles.push_back(tile);
        if (m_IsBack)
            Light(i);
    }
}

// One after the other, so that a quick return can be seen too.
void UI_ReturningIsland::OnUpdate()
{
    constexpr float ShortestPause = 0.04f, Jump = 0.09f;
    m_Pause -= Time::Delta();
    // Arrivals only set a target, rounded down: step 1 of 3 with 8 pieces allows 2 tiles. The
    // limit to the tiles made keeps the index valid, also before OnStart has made them.
    if (m_IsBack || m_Shown >= std::min(m_Arrived, m_Tiles.size()) || m_Pause > 0)
        return;
    m_Pause = ShortestPause;
    // Taken before m_Shown moves on. Light also resets the scale to 1, so it must come before the
    // tween that enlarges the tile.
    Ref<SceneObject> tile = &m_Tiles[m_Shown]->Object();
    Light(m_Shown++);
    Tween::Scale(tile, Vector3(1.2f), Jump).Then(Tween::Scale(tile, Vector3(1), Jump));
    if (m_Shown == m_Tiles.size())
        Hop();
}

void UI_ReturningIsland::Hop()
{
    constexpr float Height = 40, Way = 0.14f;
    Vector3 ground = m_Zim->Object().LocalPosition();
    m_Hop = Tween::Move(&m_Zim->Object(), ground + Vector3(0, Height, 0), Way);
    m_Hop->Then(Tween::Move(&m_Zim->Object(), ground, Way).With(Easing::In));
}

void UI_ReturningIsland::RevealIsland()
{
    constexpr float Leaving = 0.4f;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIUnlockFeedbackComplete);
    // The factor gives the direction: the top clouds rise by their own height, the bottom ones
    // sink by theirs.
    for (auto [clouds, way] : { std::pair(m_TopClouds, 1.0f), std::pair(m_BottomClouds, -1.0f) }) {
        Vector3 away = clouds->Object().LocalPosition() + Vector3(0, way * clouds->Height(), 0);
        Tween::Move(&clouds->Object(), away, Leaving);
    }
}

void UI_ReturningIsland::Light(size_t piece)
{
    // Colours repeat when there are fewer than pieces: with three faces, piece 4 takes face 1.
    m_Tiles[piece]->SetSprite(m_Faces[piece % m_Faces.size()]);
    m_Tiles[piece]->Object().SetLocalScale(Vector3(1));
    m_Tiles[piece]->Object().Find("Icon")->Get<Image>()->SetOpacity(1);
}
