#include "engine/render/SeaGlints.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"

COMPONENT(SeaGlints);

void SeaGlints::Draw(DrawList& list)
{
    auto camera = Camera::Main();
    if (!camera)
        return;
    Vector3 right = camera->Object().Right(), away = glm::cross(right, Vector3(0, 1, 0)), middle = Object().Position();
    float time = float(std::fmod(Time::Game() / m_Seconds, 1.0));
    for (int i = 0; i < m_Count; ++i) {
        // Dense where one looks down on them, and in no step with each other.
        float part = float(i) / float(m_Count), angle = float(i) * 2.3999632f;
        float phase = std::fmod(part * 97 + time, 1.0f), width = std::sin(phase * Math::Pi);
        Vector3 place = middle + Vector3(std::cos(angle), 0, std::sin(angle)) * (m_Reach * part);
        Matrix matrix(1);
        matrix[0] = Vector4(right * (width * (0.8f + std::fmod(part * 53, 1.0f) * 2)), 0);
        matrix[2] = Vector4(away * width, 0);
        matrix[3] = Vector4(place, 1);
        list.Add(*m_Glint->m_Whole, matrix);
    }
}
