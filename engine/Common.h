#pragma once
// What nearly every file includes.
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Component.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>
