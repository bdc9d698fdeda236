#pragma once

// Whose account the player has linked. The names are written into stored records.
enum class SocialNetworkEnum { NONE, FACEBOOK, GOOGLE };
