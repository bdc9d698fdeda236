#pragma once
#include "engine/ui/Text.h"

// The text of every screen.
using UI_TextmeshWithUnderlay = Text;
