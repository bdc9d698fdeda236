#include "engine/base/Random.h"
#include <algorithm>
#include <cmath>

double Random::Part()
{
    if (s_Script.empty())
        return s_Engine() / double(s_Engine.max());
    double part = s_Script.front();
    s_Script.pop_front();
    return part;
}

int Random::Range(int from, int below)
{
    if (below <= from)
        return from;
    double count = double(below) - from;
    return int(std::min(from + std::floor(Part() * count), below - 1.0));
}

float Random::Range(float from, float to)
{
    return float(from + Part() * (double(to) - from));
}

void Random::Seed(unsigned seed)
{
    s_Engine.seed(seed);
    s_Script.clear();
}
