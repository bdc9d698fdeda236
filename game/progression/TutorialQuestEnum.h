#pragma once

// Where the first-play tutorial stands. Quest n runs in its START state and waits for the player's tap in its END
// state.
enum class TutorialQuestEnum {
    PHASE1_TUTORIALNOTSTARTED,
    PHASE1_QUEST0START,
    PHASE1_QUEST0END,
    PHASE1_QUEST1START,
    PHASE1_QUEST1END,
    PHASE1_QUEST2START,
    PHASE1_QUEST2END,
    PHASE1_QUEST3START,
    PHASE1_QUEST3END,
    PHASE1_QUEST4START,
    PHASE1_QUEST4END,
    PHASE1_QUEST5START,
    PHASE1_QUEST5END,
    PHASE1_TUTORIALEND,
    COUNT
};
