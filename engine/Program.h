#pragma once

// The player's program: a window, the real clock, and what was written behind its name. Returns its exit code.
int RunProgram(int argc, char** argv);
