#pragma once

// What a rewarded advert was watched for. OnAdFinished carries the number.
enum class AdsType { OFFLINE_KOINS, BOOST_RESET, EARN_GEMS, RARE_SPAWN, PRESTIGE };
