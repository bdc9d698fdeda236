/*
 * Runs routines and delayed calls on behalf of components. Each is a shared Run in m_Runs: Start
 * resumes a routine at once up to its first wait, CallLater only queues, and the two ticks go on
 * with what is due. Whichever way a run finishes, End gives up its owner and the owner's count,
 * while the entry itself stays in the list until the end of a Tick.
 */
#include "engine/scene/Schedule.h"
#include "engine/scene/Guard.h"

RunningRoutine Schedule::Start(Component& owner, Routine routine)
{
    auto run = std::make_shared<Run>();
    run->owner = &owner;
    run->routine = std::make_unique<Routine>(std::move(routine));
    run->chain.innermost = run->routine->m_Frame;
    run->routine->m_Frame.promise().chain = &run->chain;
    ++owner.m_Scheduled;
    m_Runs.push_back(run);
    Resume(*run);
    if (!owner.Object().IsShown() || owner.m_Ended)
        End(*run); // as if it had been hidden at its first wait
    RunningRoutine started;
    started.m_Run = std::move(run);
    return started;
}

void Schedule::CallLater(Component& owner, Callback<> call, double seconds)
{
    if (owner.m_Ended)
        return;
    auto run = std::make_shared<Run>();
    run->owner = &owner;
    run->call = std::move(call);
    // Tick passes over a run whose frame is the current one, so even a call with 0 seconds made in
    // frame 7 comes in frame 8 at the earliest.
    run->frame = Time::Frame();
    run->until = Time::Game() + seconds;
    ++owner.m_Scheduled;
    m_Runs.push_back(std::move(run));
}

void Schedule::Resume(Run& run)
{
    // While this is set End only marks the run as over, so a routine that stops itself isn't
    // destroyed while it executes; the End below then does the rest.
    run.running = true;
    run.chain.innermost.resume();
    run.running = false;
    if (run.chain.fault) {
        try {
            std::rethrow_exception(run.chain.fault);
        } catch (...) {
            ReportFault(fmt::format("{}, a routine", run.owner->Type().name));
        }
        run.over = true;
    }
    if (run.over || !run.chain.innermost)
        return End(run);
    run.frame = Time::Frame();
    run.until = Time::Game() + run.chain.wait.seconds;
}

void Schedule::End(Run& run)
{
    run.over = true;
    if (run.running || !run.owner)
        return; // one that ends itself goes at its next wait
    // With the owner cleared a second End returns early, so m_Scheduled is counted down once per
    // run.
    --std::exchange(run.owner, nullptr)->m_Scheduled;
    auto routine = std::move(run.routine); // its locals may start and end others
}

void RunningRoutine::Stop()
{
    if (m_Run)
        Schedule::End(*m_Run);
}

void Schedule::StopRoutines(Component& owner)
{
    // By index and with a copy of the pointer, since End destroys a routine's locals and these may
    // add to m_Runs.
    for (size_t i = 0; owner.m_Scheduled > 0 && i < m_Runs.size(); ++i)
        if (auto run = m_Runs[i]; run->owner == &owner && run->routine)
            End(*run);
}

void Schedule::StopAll(Component& owner)
{
    for (size_t i = 0; owner.m_Scheduled > 0 && i < m_Runs.size(); ++i)
        if (auto run = m_Runs[i]; run->owner == &owner)
            End(*run);
}

void Schedule::CancelCalls(Component& owner, const AnyCallback& call)
{
    for (size_t i = 0; owner.m_Scheduled > 0 && i < m_Runs.size(); ++i)
        if (auto run = m_Runs[i]; run->owner == &owner && !run->routine && run->call == call)
            End(*run);
}

void Schedule::Tick()
{
    for (size_t i = 0, count = m_Runs.size(); i < count; ++i) {
        Run& run = *m_Runs[i];
        if (run.over || run.running || run.frame == Time::Frame())
            continue;
        const Wait& wait = run.chain.wait;
        if (!run.routine) {
            if (Time::Game() < run.until)
                continue;
            auto keep = m_Runs[i];
            // Taken out and ended first, so the call finds its own run already over when it
            // schedules or cancels others.
            Callback<> call = std::move(run.call);
            End(run);
            call();
        } else if (wait.what != Wait::For::EndOfFrame && Time::Game() >= run.until) {
            auto keep = m_Runs[i]; // a routine may start others
            bool ready = true;
            if (wait.what == Wait::For::Condition) {
                bool failed = true;
                Guarded(*run.owner, "a condition", [&] {
                    ready = wait.condition();
                    failed = false;
                });
                if (failed)
                    End(run); // as a fault between its waits does
            }
            if (ready && !run.over)
                Resume(run);
        }
    }
    std::erase_if(m_Runs, [](const auto& run) { return run->over && !run->running; });
}

void Schedule::TickEndOfFrame()
{
    // The frame isn't compared here: a routine that began this wait during Tick goes on in the
    // same frame.
    for (size_t i = 0, count = m_Runs.size(); i < count; ++i)
        if (auto run = m_Runs[i]; run->routine && !run->over && run->chain.wait.what == Wait::For::EndOfFrame)
            Resume(*run);
}
