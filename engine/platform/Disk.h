#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <utility>

// The one thread that writes to the disk, in the order in which it was asked. What must not outrun something else, as
// the price its purchase, is asked for after it.
class Disk {
public:
    Disk();
    ~Disk(); // finishes first

    void Add(std::function<void()> work);
    // Until all that was asked for is on the disk. Never needed in the middle of play.
    void Wait();

    // Every write, sync and rename passes here, by its name ("write Data/troop.dat"). Tests stop the machine between
    // any two of them: once the answer is false nothing reaches the disk any more.
    std::function<bool(const std::string& step)> m_BeforeStep;
    bool Step(const std::string& step);
    void Kill() { m_Dead = true; } // as if the process had ended here

    // Something can't be written now, as on a full disk. The log gets the reason once, until writing works again.
    void Refused(const std::string& what, const std::string& reason);
    // What is stored can't be read, or not be replaced: nothing is written over it for as long as the program runs.
    void Close(const std::string& what, const std::string& reason);
    bool IsDead() const { return m_Dead; }
    void Worked() { m_IsRefusing = false; }
    // True once, at the first of these: the player has to know.
    bool TakeRefusal() { return m_WasRefusing && !std::exchange(m_IsRefusalTaken, true); }

private:
    void Run();

    std::mutex m_Mutex;
    std::condition_variable m_Changed;
    std::deque<std::function<void()>> m_Work;
    bool m_Busy = false, m_Ending = false;
    std::atomic<bool> m_Dead = false, m_IsRefusing = false, m_WasRefusing = false;
    bool m_IsRefusalTaken = false;
    std::thread m_Thread;
};
