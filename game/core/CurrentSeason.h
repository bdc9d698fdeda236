#pragma once

// The season in force. The names are part of resource paths, text ids and preference keys.
enum class CurrentSeason { DEFAULT, CHRISTMAS, CHINESENEWYEAR, SPRING, EASTER, CARNIVAL, SUMMER, COUNT };
