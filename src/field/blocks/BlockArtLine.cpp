/*
 * Takes a comma-separated line of a block's lists apart and reads names, poses, numbers and times
 * from its fields. The constructor only splits; the other methods convert when asked. PoseAt
 * doesn't check the number of fields, so IsComplete has to be asked first.
 */
#include "BlockArtLine.h"

#include <algorithm>

#include "engine/Members.h"
#include "masterdata/StringParseHelper.h"
#include "models/GameDateTimeManager.h"

namespace Norwend::Zoz {

BlockArtLine::BlockArtLine(const std::string& text) {
    // The `<=` keeps an empty last field: "a,,b," gives "a", "", "b" and "". Even an empty text
    // gives one field, so fields[0] exists.
    for (std::size_t begin = 0; begin <= text.size();) {
        const auto end = std::min(text.find(',', begin), text.size());
        fields.push_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
}

bool BlockArtLine::IsComplete() const {
    constexpr std::size_t kOfEmptyObject = 11, kOfCopy = 12;
    return fields.size() >= (IsEmptyObject() ? kOfEmptyObject : kOfCopy);
}

Pose BlockArtLine::PoseAt(std::size_t first) const {
    const auto vectorAt = [this](std::size_t field) {
        Vector3 value;
        // Joins three neighbouring fields with slashes into one text that can be parsed as a
        // vector.
        ParseSetting(value, fields[field] + "/" + fields[field + 1] + "/" + fields[field + 2]);
        return value;
    };
    return {vectorAt(first), Quaternion::Euler(vectorAt(first + 3)), vectorAt(first + 6)};
}

std::string BlockArtLine::Name() const {
    // Without a slash, npos + 1 wraps to 0 and the name starts at the front. "a/se_12.x" gives
    // "se_12".
    const auto slash = fields[0].find_last_of("/\\") + 1;
    return fields[0].substr(slash, fields[0].rfind('.') - slash);
}
std::string BlockArtLine::LoadPath() const {
    std::string path = fields[0];
    std::replace(path.begin(), path.end(), '\\', '/');
    return path;
}

std::optional<int> BlockArtLine::NumberOf(const std::string& name, std::string_view prefix) {
    if (!name.starts_with(prefix))
        return std::nullopt;
    std::string digits = name;
    // Removes the prefix's characters wherever they stand, not just in front: "se_12_e" gives 12.
    std::erase_if(digits, [&](char sign) { return prefix.find(sign) != prefix.npos; });
    return ParseNumber<int>(digits);
}

int BlockArtLine::MinutesOf(const std::string& time) {
    int hours = 0, minutes = 0;
    const auto colon = time.find(':');
    // "06:30" gives 390. Without a colon the whole text counts as hours, so "7" gives 420.
    ParseSetting(hours, time.substr(0, colon));
    if (colon != time.npos)
        ParseSetting(minutes, time.substr(colon + 1));
    return hours * GameDateTimeManager::MINUTES_IN_HOUR + minutes;
}

}  // namespace Norwend::Zoz
