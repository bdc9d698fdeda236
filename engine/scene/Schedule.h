#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include <memory>
#include <vector>

class Component;

// A routine that was started, for those who want to know of its end or to end it.
class RunningRoutine {
public:
    RunningRoutine() = default;
    bool IsDone() const { return !m_Run || m_Run->over; }
    void Stop();

private:
    friend class Schedule;
    struct Run {
        Component* owner = nullptr; // alive for as long as the run is not over
        RunningFrame::Chain chain;
        Callback<> call; // of a delayed call; it has no routine
        int frame = 0; // in which the present wait began
        double until = 0; // game time
        bool running = false, over = false;
        std::unique_ptr<Routine> routine;
    };
    std::shared_ptr<Run> m_Run;
};

// All routines and delayed calls, resumed in the order in which they were started.
class Schedule {
public:
    RunningRoutine Start(Component& owner, Routine routine);
    void CallLater(Component& owner, Callback<> call, double seconds);
    void CancelCalls(Component& owner, const AnyCallback& call);
    void StopRoutines(Component& owner); // hidden: its delayed calls stay
    void StopAll(Component& owner); // destroyed

    void Tick();
    void TickEndOfFrame();

private:
    using Run = RunningRoutine::Run;
    void Resume(Run& run);
    static void End(Run& run);
    friend class RunningRoutine;

    std::vector<std::shared_ptr<Run>> m_Runs;
};
