/*
 * Draws one crowded island in two ways, to set the game's own picture beside a bare GL program
 * with the same meshes. CrowdedIsland holds the window and the world, moves the figures and can
 * list what is to be drawn. The first benchmark runs the world's frame, the game's renderer and a
 * HUD; the second takes only the list and draws it with a small shader. Both draw once before the
 * timing and end each picture with glFinish, so the card's work is in the time.
 */
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Gl.h"
#include "engine/render/MeshOnCard.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/render/Window.h"
#include "engine/render/WorldPicture.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include <benchmark/benchmark.h>

namespace {

// The island with 200 buildings and 1,000 figures that walk about.
class CrowdedIsland {
public:
    CrowdedIsland()
    {
        std::string error;
        m_Window = Window::Open({ .offscreen = true }, error);
        // The world stays empty then and m_Walkers too, so callers must ask IsOpen before anything
        // else.
        if (!m_Window)
            return;
        Screen::SetWindow(m_Window->Width(), m_Window->Height());
        m_World.Load("DevWorld");
        m_World.Frame(1 / 30.0f);
        auto crowd = m_World.FindScene("DevWorld")->Root().AddChild("Crowd");
        // Seeding anew for each island gives both benchmarks the same places. The braces below
        // evaluate x before z, so the order of the random numbers is fixed as well.
        Random::Seed(1);
        auto add = [&](const char* model, float reach) {
            auto object = crowd->AddChild("Unit");
            object->SetPosition({ Random::Range(-reach, reach), 0.05f, Random::Range(-reach, reach) });
            object->Add<Renderer>([&](Renderer& renderer) { renderer.SetModel(Assets::Load<Model>(model)); });
            return object;
        };
        for (int i = 0; i < 200; ++i)
            add(i % 2 ? "Units/BUILD_SMOL_BARRACKS_ALL_01_1STAR" : "Units/BUILD_ALL_TREE_FLAM_LO_1STAR", 4);
        // Only the figures are remembered for Walk; the buildings stay where they are.
        for (int i = 0; i < 1000; ++i)
            m_Walkers.push_back(add(i % 2 ? "Models/SMOL walker" : "Models/TECK walker", 4));
    }

    // More widgets than any screen has, over the island.
    void AddHud()
    {
        Ui::Attach(m_World);
        m_World.Load("DevWidgets", { .beside = true });
        m_World.Frame(1 / 30.0f);
        m_World.FindScene("DevWidgets")->Root().Find("Page/Ground")->SetActive(false);
    }
    void Frame() { m_World.Frame(1 / 30.0f); }
    void Walk()
    {
        // No figure keeps its place from one picture to the next, so places cannot simply be
        // reused. The step is small: a thousand pictures move a figure by one unit.
        for (auto& walker : m_Walkers)
            walker->SetPosition(walker->Position() + Vector3(0.001f, 0, 0));
    }
    DrawList List()
    {
        DrawList list;
        // Asks every Drawable there is; nothing is sorted out here by what the camera sees.
        for (Drawable* drawable : Drawable::All())
            drawable->Draw(list);
        return list;
    }
    bool IsOpen() const { return bool(m_Window); }

private:
    std::unique_ptr<Window> m_Window;
    World m_World;
    std::vector<Ref<SceneObject>> m_Walkers;
};

void DrawnByTheGame(benchmark::State& state)
{
    CrowdedIsland island;
    if (!island.IsOpen())
        return state.SkipWithError("no GL here");
    // Declared after the island and so destroyed before it, while the window is still open.
    WorldPicture picture;
    island.AddHud();
    auto draw = [&] {
        island.Walk();
        island.Frame();
        picture.Draw();
        // Comes after the world's picture, so that the HUD lies on top of it.
        Ui::Draw();
        glFinish();
    };
    draw(); // the first picture makes what the others use
    for (auto _ : state)
        draw();
    Ui::LoseGraphics();
    // These are the counts of the last picture alone, not a sum over the loop.
    state.counters["triangles"] = picture.LastCounts().triangles;
    state.counters["calls"] = picture.LastCounts().calls;
}
BENCHMARK(DrawnByTheGame)->Name("World/Picture/game")->Unit(benchmark::kMillisecond)->UseRealTime();

// What the same meshes cost a program that does nothing else: one call a mesh, the plainest light.
void DrawnPlainly(benchmark::State& state)
{
    CrowdedIsland island;
    if (!island.IsOpen())
        return state.SkipWithError("no GL here");
    // The three place vectors are the rows of a matrix: a placeX of (1, 0, 0, 5) takes a corner at
    // x = 2 to 7. The light depends only on how far a normal points up: 1 gives full colour, 0
    // gives 0.6 and -1 gives 0.2.
    GlShader shader("plain", R"(
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec4 normal;
        layout(location = 2) in vec4 ownColour;
        layout(location = 3) in vec4 placeX;
        layout(location = 4) in vec4 placeY;
        layout(location = 5) in vec4 placeZ;
        uniform mat4 viewProjection;
        out vec4 colour;
        void main()
        {
            vec4 p = vec4(position, 1.0);
            gl_Position = viewProjection * vec4(dot(placeX, p), dot(placeY, p), dot(placeZ, p), 1.0);
            colour = ownColour * (0.6 + 0.4 * normal.y);
        })",
        "in vec4 colour; out vec4 pixel; void main() { pixel = colour; }");
    // Kept across pictures, so that each mesh is made for the card only once, when it is first
    // met. Like the shader, it is destroyed before the island's window.
    std::map<ModelMesh*, std::unique_ptr<MeshOnCard>> meshes;
    auto draw = [&] {
        island.Walk();
        std::map<ModelMesh*, std::vector<MeshOnCard::Instance>> instances;
        // The list is a temporary that lives through the loop because the loop binds directly to
        // its member. Things that share a mesh are gathered: 500 figures with one mesh become one
        // Draw with 500 places.
        for (const auto& thing : island.List().m_Things)
            instances[thing.mesh].emplace_back(thing.place, thing.paint);
        glViewport(0, 0, Screen::Width(), Screen::Height());
        glClearColor(0.5f, 0.8f, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        glEnable(GL_DEPTH_TEST);
        glEnable(GL_CULL_FACE);
        // GL takes counter-clockwise faces as the front by default; with culling on, the wrong
        // choice would drop the sides that face the camera.
        glFrontFace(GL_CW);
        auto camera = Camera::Main();
        shader.Use();
        // The view is applied first, then the projection, as the shader multiplies the point from
        // the right.
        shader.Set("viewProjection", camera->Projection() * camera->View());
        for (auto& [mesh, places] : instances) {
            auto& card = meshes[mesh];
            if (!card)
                card = std::make_unique<MeshOnCard>(mesh->m_Corners);
            card->Draw(places);
        }
        glFinish();
    };
    // The first picture fills meshes, which would otherwise count in the time.
    draw();
    for (auto _ : state)
        draw();
}
BENCHMARK(DrawnPlainly)->Name("World/Picture/plain GL")->Unit(benchmark::kMillisecond)->UseRealTime();

}
