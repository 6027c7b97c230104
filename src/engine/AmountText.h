#pragma once
#include "TextFormat.h"

// An amount as players read it, "2,462": what they own, pay, hit for or have scored. Levels, pages and seconds are
// none.
inline std::string AmountText(const FormatValue& amount) {
    return FormatTextWith("{0:#,0.##}", {amount});
}
