#pragma once
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// Numbered gates of features, tabs and offers. A gate is open when one of its rows is met whole: a time, a flag, a
// character, an item, a level of the Norwend. One without rows is always open.
struct ConditionalExpressionTableHelper {
    static constexpr std::uint32_t CODE_VIEW_NORWEND = 1;
    static constexpr std::uint32_t CODE_MULTI_START = 2;
    static constexpr std::uint32_t CODE_DUEL_START = 3;

    enum class eConditionalExpressionType { None, Time, Flag, HaveChara, HaveItem, NorwendLevel };
    // What keeps the gate shut, by its first row; None when it is open.
    static eConditionalExpressionType GetConditionalExpressionType(std::uint32_t code);
    static bool IsConditionalExpression(std::uint32_t code) {
        return GetConditionalExpressionType(code) == eConditionalExpressionType::None;
    }
    static bool HasCompany();  // parties, bosses and the like, which a world may keep from newcomers for a while
    // The first one that is set, in the device's time zone; the smallest date without one.
    static DateTime GetStartTime(std::uint32_t code);
    static DateTime GetEndTime(std::uint32_t code);
};

}  // namespace Norwend::Zoz
