#include "engine/platform/Disk.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"

Disk::Disk()
    : m_Thread(&Disk::Run, this)
{
}

Disk::~Disk()
{
    {
        std::lock_guard lock(m_Mutex);
        m_Ending = true;
    }
    m_Changed.notify_all();
    m_Thread.join();
}

void Disk::Add(std::function<void()> work)
{
    {
        std::lock_guard lock(m_Mutex);
        m_Work.push_back(std::move(work));
    }
    m_Changed.notify_all();
}

void Disk::Wait()
{
    std::unique_lock lock(m_Mutex);
    m_Changed.wait(lock, [this] { return m_Work.empty() && !m_Busy; });
}

void Disk::Run()
{
    std::unique_lock lock(m_Mutex);
    while (true) {
        m_Changed.wait(lock, [this] { return !m_Work.empty() || m_Ending; });
        if (m_Work.empty())
            return;
        auto work = std::move(m_Work.front());
        m_Work.pop_front();
        m_Busy = true;
        lock.unlock();
        try {
            work();
        } catch (...) {
            ReportFault("writing to the disk");
        }
        lock.lock();
        m_Busy = false;
        m_Changed.notify_all();
    }
}

bool Disk::Step(const std::string& step)
{
    if (!m_Dead && m_BeforeStep && !m_BeforeStep(step))
        m_Dead = true;
    return !m_Dead;
}

void Disk::Refused(const std::string& what, const std::string& reason)
{
    m_WasRefusing = true;
    if (!m_IsRefusing.exchange(true))
        Log::Error("[Disk] Nothing is saved now: {}: {}", what, reason);
}

void Disk::Close(const std::string& what, const std::string& reason)
{
    Refused(what, reason);
    m_Dead = true;
}
