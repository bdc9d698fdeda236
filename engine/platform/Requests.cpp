#include "engine/platform/Reply.h"
#include <algorithm>

bool Requests::IsReady(const Pending& request)
{
    return request.m_Age > 0 // never in the frame of the question
        && ((request.m_ReadyAt >= 0 && request.m_ReadyAt <= request.m_Age) || request.m_Age >= request.m_Options.limit);
}

void Requests::Pass(double seconds)
{
    for (auto& request : m_Pending)
        request->m_Age += seconds;
}

void Requests::Deliver()
{
    Deliver(false);
}

void Requests::DeliverWhileLeft()
{
    Deliver(true);
}

bool Requests::IsAnyHeardWhileLeft() const
{
    return std::any_of(
        m_Pending.begin(), m_Pending.end(), [](auto& request) { return request->m_Options.isHeardWhileLeft; });
}

void Requests::Deliver(bool isLeft)
{
    // An answer may lead to new questions; theirs come later.
    for (size_t i = 0, count = m_Pending.size(); i < count; ++i)
        if (auto request = m_Pending[i]; IsReady(*request) && (!isLeft || request->m_Options.isHeardWhileLeft)) {
            if (m_BeforeAnswer && !m_BeforeAnswer())
                request->m_ReadyAt = -1;
            request->m_Done = true;
            request->Tell();
        }
    std::erase_if(m_Pending, [](auto& request) { return request->IsDone(); });
}

bool Requests::CoverGame() const
{
    return std::any_of(m_Pending.begin(), m_Pending.end(),
        [](auto& request) { return request->m_Options.coversGame && !IsReady(*request); });
}
