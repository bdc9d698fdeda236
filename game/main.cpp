#include "engine/Program.h"
#include "engine/platform/Services.h"

int main(int argc, char** argv)
{
    // The policy would cover the island.
    return RunProgram(argc, argv, [] { Services::The().preferences.SetInt("privacy_policy_read", 1); });
}
