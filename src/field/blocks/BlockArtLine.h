#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maths.h"

namespace Norwend::Zoz {

// A line of the lists of which a block is built: a template with its place, turn, size and hours.
struct BlockArtLine {
    static constexpr std::size_t kWithLights = 17;
    std::vector<std::string> fields;

    explicit BlockArtLine(const std::string& text);
    bool IsIgnored() const { return fields[0].empty() || fields[0] == "no"; }
    bool IsEmptyObject() const { return fields[0] == "unlinked"; }
    bool HasHours() const { return !fields[10].empty(); }  // from the field 10 to the field 11
    bool IsComplete() const;
    Pose PoseAt(std::size_t first) const;
    std::string Name() const;  // of the file, without its ending
    std::string LoadPath() const;
    std::optional<int> EffectId() const { return NumberOf(Name(), "EP_"); }  // none: it is no effect

    // "EP_60002011" and the like: none for a name that means no number.
    static std::optional<int> NumberOf(const std::string& name, std::string_view prefix);
    static int MinutesOf(const std::string& time);  // of the day, at "18:30"
};

}  // namespace Norwend::Zoz
