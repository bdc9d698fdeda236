#pragma once

enum class RewardTypeEnum { NONE, KOINS, GEMS, TROOPS, BUILDINGS, SEASONALS };
