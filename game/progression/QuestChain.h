#pragma once

// The daily quest chain: collecting a quest's reward moves it one step, once a day; after enough steps it pays a reward
// of its own, and the next chain is longer. It lives in the preferences.
class QuestChain {
public:
    // A quest's reward was collected.
    void Progress();
    // Takes the chain's own reward, which is then to be paid. False unless it is ready.
    bool CollectReward();
    // A new day begins. A reward that is ready stays so.
    void Reset();
    void StoreRequiredNumber() const;
};
