#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include <algorithm>

void ReportFault(std::string_view operation)
{
    try {
        throw;
    } catch (const std::exception& fault) {
        Log::Error("[{}] {}", operation, fault.what());
    } catch (...) {
        Log::Error("[{}] failed", operation);
    }
}

bool AnyCallback::operator==(const AnyCallback& other) const
{
    return m_Operation == other.m_Operation && m_Target == other.m_Target
        && (!m_Operation || m_Operation->sameConstants(m_Constants.get(), other.m_Constants.get()));
}

AnyEvent::~AnyEvent()
{
    if (m_List && m_List->raises > 0)
        m_List->outdated = true;
    else
        delete m_List;
}

void AnyEvent::AddAny(AnyCallback callback)
{
    Editable().push_back(std::move(callback));
}

void AnyEvent::Remove(const AnyCallback& callback)
{
    if (!HasListeners())
        return;
    const auto& now = m_List->callbacks;
    auto last = std::find(now.rbegin(), now.rend(), callback);
    if (last == now.rend())
        return;
    auto index = now.rend() - last - 1;
    auto& callbacks = Editable();
    callbacks.erase(callbacks.begin() + index);
}

void AnyEvent::RemoveAll()
{
    if (HasListeners())
        std::erase_if(Editable(), [](const AnyCallback& callback) { return !callback.m_FromTemplate; });
}

std::vector<AnyCallback>& AnyEvent::Editable()
{
    if (!m_List) {
        m_List = new List;
    } else if (m_List->raises > 0) {
        m_List->outdated = true;
        m_List = new List { .callbacks = m_List->callbacks };
    }
    return m_List->callbacks;
}
