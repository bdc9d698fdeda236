/*
 * Shows the parts of the HQ that belong to its level, fits the pot to the growing head and draws
 * still pictures of the same look. The live component takes the level from the player's account
 * whenever an event tells of a change. The static functions get the level as an argument and read
 * stages and measures from the template, so they need no live HQ. PictureAt asks Assets for a path
 * that PictureOfStage answers, and that leads on to TakePicture and ThingsAt.
 */
#include "game/world/HQ_Stages.h"
#include "engine/base/Strings.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldPicture.h"
#include "engine/ui/Sprite.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/player/UserAccountManager.h"

COMPONENT(HQ_Stages);

void HQ_Stages::OnEnable()
{
    Update();
    Listen<&HQ_Stages::Update>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&HQ_Stages::Update>(GlobalEvents::OnHQLevelChanged);
    Listen<&HQ_Stages::Update>(GlobalEvents::OnNewIslandShown);
}

void HQ_Stages::Update()
{
    // The stages and m_Level stay as they are while the old island is on show; OnNewIslandShown
    // brings the update that was skipped.
    if (PrestigeSequence_Controller::ShowsOldIsland())
        return;
    int level = UserAccountManager::HasInstance() ? UserAccountManager::Instance()->GetHQLevel() : 1;
    for (auto& stage : m_Stages)
        stage.m_Object->SetActive(stage.StandsAt(level));
    m_Level = level;
}

// Each frame, since others let the head grow and rise.
void HQ_Stages::OnUpdate()
{
    // Dividing by the head's scale cancels what the pot inherits from it. At level 50 the default
    // sizes give 0.91; under a head of scale 0.5 the local scale becomes 1.82, which shows as 0.91
    // again. Only x is read, so the head has to scale evenly and must not be at 0.
    float grown = Math::Clamp01(float(m_Level) / 100), head = m_Zim->Parent()->LocalScale().x;
    m_Zim->SetLocalScale(Vector3(Math::Lerp(m_Sizes.x, m_Sizes.y, grown) / head));
    m_Zim->SetLocalPosition({ 0, (m_Level < m_WallAt ? m_Heights.x : m_Heights.y) / head, 0 });
}

// ---- Its pictures, one a stage: "HQ/10" is that of the stage which begins at level 10

namespace {
Ref<HQ_Stages> Template()
{
    return Assets::Load<SceneObject>("World/Places")->GetInChildren<HQ_Stages>();
}

std::unique_ptr<Sprite> PictureOfStage(const std::string& path)
{
    constexpr std::string_view Folder = "HQ/";
    constexpr int Size = 192;
    if (!path.starts_with(Folder))
        return nullptr;
    int level = ToInt(std::string_view(path).substr(Folder.size())).value_or(1);
    return Sprite::Later(Size, Size, [=] { return HQ_Stages::TakePicture(level, Size); });
}
// The constant is there for its initializer, which registers the source while the program's
// statics are set up.
const bool s_StagesHavePictures = (Sprite::AddSource(PictureOfStage), true);
}

Ref<Sprite> HQ_Stages::PictureAt(int level)
{
    // Takes the highest beginning that the level has reached, so that all levels in between share
    // one path. With stages from 1, 10 and 25, level 17 gives "HQ/10".
    int begin = 1;
    for (const auto& stage : Template()->m_Stages)
        if (stage.m_FromLevel <= level)
            begin = std::max(begin, stage.m_FromLevel);
    return Assets::Load<Sprite>(fmt::format("HQ/{}", begin));
}

DrawList HQ_Stages::ThingsAt(int level)
{
    const Matrix toPlayer = Math::Place(Vector3(0), Math::Euler(0, 180, 0), Vector3(1));
    auto hq = Template();
    DrawList list;
    for (const auto& stage : hq->m_Stages)
        if (stage.StandsAt(level))
            list.Add(*stage.m_Object->Get<Renderer>()->Mesh(), toPlayer);
    // The same measures as in OnUpdate, but undivided, since no head scales the pot here. A change
    // to one formula has to be made in the other too.
    Vector3 pot(0, level < hq->m_WallAt ? hq->m_Heights.x : hq->m_Heights.y, 0);
    float scale = Math::Lerp(hq->m_Sizes.x, hq->m_Sizes.y, Math::Clamp01(float(level) / 100));
    const Matrix onIt = toPlayer * Math::Place(pot, Quaternion(1, 0, 0, 0), Vector3(scale));
    for (const auto& part : Assets::Load<SceneObject>("World/Zim")->GetAllInChildren<Renderer>())
        if (auto mesh = part->Mesh())
            list.Add(*mesh, onIt * part->Object().WorldMatrix());
    return list;
}

std::vector<uint8_t> HQ_Stages::TakePicture(int level, int size)
{
    // With nothing to draw with, the result is still a full buffer of zeros, four bytes a pixel:
    // 147456 for a size of 192.
    if (!WorldPicture::The())
        return std::vector<uint8_t>(size_t(size * size * 4));
    return WorldPicture::The()->TakePicture(ThingsAt(level), size, size, { .yaw = 14 });
}
