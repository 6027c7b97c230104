/*
 * Turns the lines of a text table into actions with their steps. Lines are read in order, so a
 * step belongs to the last action begun above it; a step before the first action is dropped, as
 * are lines with another first letter.
 */
#include "ContinuousAction.h"

#include <stdexcept>

#include "core/ControlText.h"
#include "masterdata/StringParseHelper.h"

namespace Norwend::Zoz {

template <class T>
static T Number(const std::vector<std::string_view>& fields, std::size_t index) {
    const auto number = index < fields.size() ? ParseNumber<T>(fields[index]) : std::nullopt;
    // A missing field and an unreadable one end alike, and either gives up the whole table.
    if (!number)
        throw std::runtime_error("no number in field " + std::to_string(index) + " of a continuous action");
    return *number;
}

std::vector<ContinuousAction> ContinuousDataLoader::Read(const std::vector<std::string>& lines) {
    std::vector<ContinuousAction> actions;
    for (const std::string_view line : lines) {
        const auto fields = SplitText(line, ',');
        // Only the first letter counts: "item,7" would begin an action just as "i,7" does.
        if (fields[0].starts_with('i')) {
            actions.push_back({Number<std::uint32_t>(fields, 1), {}});
        } else if (fields[0].starts_with('p') && !actions.empty()) {
            const auto time = [&](std::size_t index) { return Number<float>(fields, index); };
            actions.back().list_ContinuousParam.push_back(
                {Number<std::uint32_t>(fields, 1), time(2), time(3), time(4), time(5), time(6), time(7)});
        }
    }
    return actions;
}

std::vector<ContinuousAction> ContinuousDataLoader::LoadCSVContinuousActionObject(const std::string& fileName) {
    return Read(ControlText::ReadActionDataFromExternalResources(fileName));
}

}  // namespace Norwend::Zoz
