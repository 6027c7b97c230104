/*
 * Turns a map's text lines of <key=value> pieces into a table and offers typed reads of it. Each
 * typed read leaves the caller's variable untouched if the key is absent, empty or malformed, so
 * callers set their defaults beforehand.
 */
#include "MapAttributeDataReader.h"

#include <strings.h>

#include "engine/Log.h"
#include "engine/Maths.h"
#include "masterdata/StringParseHelper.h"

namespace Norwend::Zoz {

void MapAttributeDataReader::Read(const std::vector<std::string>& lines) {
    DataList.clear();
    for (std::string_view line : lines) {
        if (line.starts_with("//"))
            continue;
        while (!line.empty()) {
            // A piece ends at '>' or at the line's end, and its key ends at the first '='.
            // "<a=1,2><b=x=y>" gives a as "1,2" and b as "x=y". A piece that doesn't start with
            // '<', even for a space, is dropped, and a repeated key keeps its last value.
            const auto end = std::min(line.find('>'), line.size());
            const std::string_view piece = line.substr(0, end);
            line.remove_prefix(std::min(end + 1, line.size()));
            const auto equals = piece.find('=');
            if (piece.starts_with('<') && equals != piece.npos)
                DataList.insert_or_assign(std::string(piece.substr(1, equals - 1)), piece.substr(equals + 1));
        }
    }
}

// The view points into the table, so it must not outlive the next Read.
std::optional<std::string_view> MapAttributeDataReader::GetValue(std::string_view key) const {
    const auto found = DataList.find(key);
    return found == DataList.end() ? std::nullopt : std::optional<std::string_view>(found->second);
}

// ---- Typed reads

template <class T, std::size_t count>
bool MapAttributeDataReader::ReadNumbers(std::string_view key, T (&numbers)[count]) const {
    // A missing or empty value fails silently; a wrong count or an unreadable number also logs a
    // warning. "1,2" for three numbers fails before any is parsed.
    const std::string_view text = GetValue(key).value_or("");
    if (text.empty())
        return false;
    const auto parts = SplitText(text, ',');
    bool isRead = parts.size() == count;
    for (std::size_t i = 0; i < count && isRead; ++i) {
        const auto number = ParseNumber<T>(parts[i]);
        isRead = number.has_value();
        numbers[i] = number.value_or(T());
    }
    if (!isRead)
        Log::Warning("a map says '" + std::string(text) + "' for " + std::string(key));
    return isRead;
}

void MapAttributeDataReader::Read_Int(std::string_view key, int& value) const {
    if (std::int32_t number[1]; ReadNumbers(key, number))
        value = number[0];
}
void MapAttributeDataReader::Read_Float(std::string_view key, float& value) const {
    if (float number[1]; ReadNumbers(key, number))
        value = number[0];
}
void MapAttributeDataReader::Read_Bool(std::string_view key, bool& value) const {
    // Only the exact text "true" gives true; "True" or "1" sets false.
    if (const std::string_view text = GetValue(key).value_or(""); !text.empty())
        value = text == "true";
}
void MapAttributeDataReader::Read_String(std::string_view key, std::string& value) const {
    if (const std::string_view text = GetValue(key).value_or(""); !text.empty())
        value = text;
}
void MapAttributeDataReader::Read_Color(std::string_view key, Color& value) const {
    // All four parts are required: 255,0,51,255 becomes 1, 0, 0.2, 1.
    if (float parts[4]; ReadNumbers(key, parts))
        value = {parts[0] / 255, parts[1] / 255, parts[2] / 255, parts[3] / 255};
}
void MapAttributeDataReader::Read_Vector3(std::string_view key, Vector3& value) const {
    if (std::int32_t parts[3]; ReadNumbers(key, parts))
        value = {static_cast<float>(parts[0]), static_cast<float>(parts[1]), static_cast<float>(parts[2])};
}

std::optional<int> MapAttributeDataReader::FindName(std::string_view key,
                                                    const std::vector<std::string_view>& names) const {
    // A missing key is compared as empty text, so it matches only an empty name. Case is ignored.
    const std::string text(GetValue(key).value_or(""));
    for (std::size_t i = 0; i < names.size(); ++i)
        if (strcasecmp(text.c_str(), std::string(names[i]).c_str()) == 0)
            return static_cast<int>(i);
    return std::nullopt;
}

}  // namespace Norwend::Zoz
