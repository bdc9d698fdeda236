#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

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

private:
    void Run();

    std::mutex m_Mutex;
    std::condition_variable m_Changed;
    std::deque<std::function<void()>> m_Work;
    bool m_Busy = false, m_Ending = false;
    std::atomic<bool> m_Dead = false;
    std::thread m_Thread;
};
