#include "engine/scene/World.h"

int main()
{
    World world;
    world.Load("LoadingScreen");
    world.Frame(1 / 30.0f);
}
