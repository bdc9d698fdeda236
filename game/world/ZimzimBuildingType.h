#pragma once

// Kinds of buildings that quests and the player's counts ask for.
enum class ZimzimBuildingType { ANY, TROOPS, TOWERS, SILO_KOIN, WATATREE, WINTATREE, FLAMTREE, ROKTREE, SHADOTREE };
