#pragma once
#include <string>
#include <string_view>

#include "engine/DateTime.h"

// How people write dates in different places. Cultures are named as "zh-TW"; one that isn't known writes them as
// the game's other texts do.
namespace Culture {

std::string ShortTime(std::string_view culture, DateTime time);  // the day, with hour and minute

}  // namespace Culture
