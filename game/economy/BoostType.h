#pragma once

// The names are part of preference keys, save texts and text ids.
enum class BoostType { BOOST_AUTOTAP, BOOST_INSTANTKOINS, BOOST_ACTIVEKOINSRATE, BOOST_COUNT };
