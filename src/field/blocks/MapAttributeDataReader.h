#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Norwend::Zoz {

// The small texts that tune a map: lines of <Key=Value> entries; "//" begins a comment.
class MapAttributeDataReader {
public:
    void Read(const std::vector<std::string>& lines);  // in place of what was read before
    bool IsValid() const { return !DataList.empty(); }
    std::optional<std::string_view> GetValue(std::string_view key) const;

    std::map<std::string, std::string, std::less<>> DataList;
};

}  // namespace Norwend::Zoz
