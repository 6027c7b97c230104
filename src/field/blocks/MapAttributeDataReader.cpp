#include "MapAttributeDataReader.h"

namespace Norwend::Zoz {

void MapAttributeDataReader::Read(const std::vector<std::string>& lines) {
    DataList.clear();
    for (std::string_view line : lines) {
        if (line.starts_with("//"))
            continue;
        while (!line.empty()) {
            const auto end = std::min(line.find('>'), line.size());
            const std::string_view piece = line.substr(0, end);
            line.remove_prefix(std::min(end + 1, line.size()));
            const auto equals = piece.find('=');
            if (piece.starts_with('<') && equals != piece.npos)
                DataList.insert_or_assign(std::string(piece.substr(1, equals - 1)), piece.substr(equals + 1));
        }
    }
}

std::optional<std::string_view> MapAttributeDataReader::GetValue(std::string_view key) const {
    const auto found = DataList.find(key);
    return found == DataList.end() ? std::nullopt : std::optional<std::string_view>(found->second);
}

}  // namespace Norwend::Zoz
