/*
 * Gives a waking head one of the friends' pictures at random, passes a press on it to the
 * EventManager, and leaves an afterimage when it goes.
 */
#include "game/event/EventPirvateController.h"
#include "engine/base/Random.h"
#include "engine/ui/Afterimage.h"
#include "game/event/EventManager.h"

COMPONENT(EventPirvateController);

void EventPirvateController::OnAwake()
{
    SetImage(m_Friends[size_t(Random::Range(0, int(m_Friends.size())))]);
}

void EventPirvateController::OnPointerDown(const PointerEvent&)
{
    EventManager::Instance()->ClickPrivate(*this);
}

void EventPirvateController::DestroySelf()
{
    Afterimage::Leave(Object(), 0.06f, 0.7f);
    Object().Destroy();
}
