#pragma once

// The running fades of tints.
class Fades {
public:
    static void Update(float seconds);
};
