#pragma once
#include <string>
#include <string_view>

#include "engine/DateTime.h"

// How people write dates in different places. Cultures are named as "zh-TW"; one that isn't known writes the year
// first.
namespace Culture {

std::string ShortTime(std::string_view culture, DateTime time);  // the day, with hour and minute

}  // namespace Culture
