/*
 * Toggles a panel and locks the camera's input while it is out. Both public methods end in
 * ShowSlider, which keeps the flag, the animator, the exit button and the camera lock in step.
 */
#include "game/unused/GridButton_Controller.h"
#include "engine/motion/Animator.h"
#include "game/core/GlobalEvents/Camera.h"

COMPONENT(GridButton_Controller);

void GridButton_Controller::OnStart()
{
    m_GridSliderObject->SetActive(false);
    m_ClickToExit->OnClick(To<&GridButton_Controller::SetGridSliderActive>(this));
    m_ClickToExit->SetActive(false);
}

void GridButton_Controller::SetGridSliderActive()
{
    // Switched on before its animator is told to open. On closing, the object stays active so that
    // it can slide out.
    if (!m_GridSliderActive)
        m_GridSliderObject->SetActive(true);
    ShowSlider(!m_GridSliderActive);
}

void GridButton_Controller::OffGridSlider()
{
    // Keeps a closed panel from releasing the camera again.
    if (!m_GridSliderActive)
        return;
    m_GridSliderObject->SetActive(false);
    ShowSlider(false);
}

void GridButton_Controller::ShowSlider(bool show)
{
    m_GridSliderActive = show;
    if (auto animator = m_GridSliderObject->Get<Animator>())
        animator->SetBool("Active", show);
    m_ClickToExit->SetActive(show);
    if (show)
        GlobalEvents::SendLockCameraInputEvent();
    else
        GlobalEvents::SendReleaseCameraInputEvent();
}
