/*
 * Finds the heading of a comma-separated table and then reads and writes cells by column name.
 * `names_` holds the heading and `cells_` the current row; only the position joins them, so a
 * column without a usable name still keeps its place. A row comes in through SetLine or is built
 * with SetLineData, and Get answers from whichever row is current.
 */
#include "CsvFieldReader.h"

#include <algorithm>

namespace Norwend::Zoz {

std::optional<CsvFieldReader> CsvFieldReader::FindAndParseFields(const std::vector<std::string>& lineList,
                                                                 std::size_t& fieldsLineNum) {
    for (fieldsLineNum = 0; fieldsLineNum + 1 < lineList.size(); ++fieldsLineNum) {
        const std::string& line = lineList[fieldsLineNum];
        if (!line.starts_with("##") && !line.starts_with("#column"))
            continue;
        std::vector<std::string> names(1);
        // Every comma splits, quoted or not, and the first name keeps its marker: "##,id" gives
        // "##" and "id".
        for (const char c : line)
            if (c == ',')
                names.emplace_back();
            else
                names.back() += c;
        CsvFieldReader reader;
        reader.ReadField(names);
        return reader;
    }
    // 0 is also a valid hit, so only the empty optional tells that no heading was found.
    fieldsLineNum = 0;
    return std::nullopt;
}

void CsvFieldReader::ReadField(const std::vector<std::string>& fieldLine) {
    names_.clear();
    // ContainsKey sees the names added so far, so a repeated one is blanked: "a,b,a" becomes "a",
    // "b", "".
    for (const std::string& name : fieldLine)
        names_.push_back(ContainsKey(name) ? "" : name);
}

int CsvFieldReader::GetFieldIndex(std::string_view key) const {
    const auto found = std::find(names_.begin(), names_.end(), key);
    // An empty key must not match, since "" marks the columns without a name.
    return key.empty() || found == names_.end() ? INVALID_FIELD_INDEX : static_cast<int>(found - names_.begin());
}
std::vector<std::pair<std::string, int>> CsvFieldReader::GetFieldIndices(const Pattern& pattern) const {
    std::vector<std::pair<std::string, int>> found;
    for (std::size_t i = 0; i < names_.size(); ++i)
        if (!names_[i].empty() && pattern.IsIn(names_[i]))
            found.emplace_back(names_[i], static_cast<int>(i));
    return found;
}
std::size_t CsvFieldReader::GetNumFields() const {
    return names_.size() - static_cast<std::size_t>(std::count(names_.begin(), names_.end(), ""));
}

std::string CsvFieldReader::Get(std::string_view key) const {
    const int index = GetFieldIndex(key);
    return index == INVALID_FIELD_INDEX ? "" : Translate(key, Cell(static_cast<std::size_t>(index)));
}
std::vector<std::string> CsvFieldReader::Get(const Pattern& pattern) const {
    std::vector<std::string> texts;
    for (const auto& [name, index] : GetFieldIndices(pattern))
        texts.push_back(Translate(name, Cell(static_cast<std::size_t>(index))));
    return texts;
}

void CsvFieldReader::SetLineData(int fieldIndex, std::string data) {
    const auto index = static_cast<std::size_t>(fieldIndex);
    // INVALID_FIELD_INDEX ends here too, which is how writing to an unknown column does nothing.
    if (fieldIndex < 0 || index >= names_.size())
        return;
    if (index >= cells_.size())
        cells_.resize(index + 1);
    cells_[index] = std::move(data);
}

}  // namespace Norwend::Zoz
