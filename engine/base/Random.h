#pragma once
#include <deque>
#include <random>

// The one source of chance. Tests seed it, or say what comes next.
class Random {
public:
    static int Range(int from, int below); // without the upper bound; `from` where there is nothing between
    static float Range(float from, float to); // with both bounds
    static float Value() { return Range(0.0f, 1.0f); }
    static bool Chance(float probability) { return Value() < probability; }

    static void Seed(unsigned seed);
    // The next draws, each as the part of its range from 0 to 1.
    static void Script(std::initializer_list<double> parts) { s_Script.assign(parts); }

private:
    static double Part();
    static inline std::mt19937 s_Engine { std::random_device {}() };
    static inline std::deque<double> s_Script;
};
