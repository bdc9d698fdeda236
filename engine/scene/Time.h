#pragma once

// The three clocks. Game time can be slowed or halted; real time measures limits on waits; Unix time is the calendar's.
class Time {
public:
    static double Game() { return s_Game; } // seconds since the start, as of this frame
    static float Delta() { return s_Delta; } // of game time, since the last frame; in a fixed step the step's length
    static double Real() { return s_Real; }
    static float RealDelta() { return s_RealDelta; }
    static int Frame() { return s_Frame; }

    static float Speed() { return s_Speed; }
    static void SetSpeed(float speed) { s_Speed = speed; } // 0 halts game time

    static double Unix(); // UTC seconds
    // From now on Unix time moves only with the frames, beginning here; for tests.
    static void SetUnix(double seconds);

    static constexpr float FixedStep = 0.02f;

private:
    friend class World;
    static inline double s_Game = 0, s_Real = 0, s_Unix = -1;
    static inline float s_Delta = 0, s_RealDelta = 0, s_Speed = 1;
    static inline int s_Frame = 0;
};
