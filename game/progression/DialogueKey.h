#pragma once
#include <string>
#include <vector>

// Who is seen beside a line, and how he looks. Pip stands at the left, the others at the right.
enum class DialogueCharacter {
    DEFAULT, // nobody
    PIP_NEUTRAL,
    PIP_ANGRY,
    PIP_HAPPY,
    PIP_SAD,
    PIP_CONFUSED,
    SMOL_NEUTRAL,
    SMOL_ANGRY,
    SMOL_HAPPY,
    SMOL_PISSED,
    SMOL_SHOCKED,
    COLL_NEUTRAL,
    COLL_ANGRY,
    COLL_HAPPY,
    COLL_PISSED,
    COLL_SHOCKED,
    PIP_NERVOUS,
    PIP_SHOCKED,
    SMOL_NERVOUS,
    SMOL_SLEEP,
};

// A scripted conversation from data/Progression/dialogues.txt, in the player's language.
struct DialogueKey {
    struct Line {
        std::string text, name;
        int side = -1; // that the speaker stands on: 0 left, 1 right, -1 nobody speaks
        DialogueCharacter left = DialogueCharacter::DEFAULT, right = DialogueCharacter::DEFAULT;
    };
    std::vector<Line> m_Lines;

    static DialogueKey Load(std::string_view script); // without lines where there is none of this name
};
