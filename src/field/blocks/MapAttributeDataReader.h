#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Color;
struct Vector3;

namespace Norwend::Zoz {

// The small texts that tune a map: lines of <Key=Value> entries; "//" begins a comment.
class MapAttributeDataReader {
public:
    void Read(const std::vector<std::string>& lines);  // in place of what was read before
    bool IsValid() const { return !DataList.empty(); }
    std::optional<std::string_view> GetValue(std::string_view key) const;

    // Typed reads. The value stays as it is where the key is missing or empty, and where nobody can read what it says,
    // which the log tells.
    void Read_Int(std::string_view key, int& value) const;
    void Read_Float(std::string_view key, float& value) const;
    void Read_Bool(std::string_view key, bool& value) const;  // "true", and nothing else
    void Read_String(std::string_view key, std::string& value) const;
    void Read_Color(std::string_view key, Color& value) const;      // R,G,B,A, each to 255
    void Read_Vector3(std::string_view key, Vector3& value) const;  // whole numbers
    // The names of the values from 0 on, in any case.
    template <class E>
    void Read_EnumFromString(std::string_view key, const std::vector<std::string_view>& names, E& value) const {
        if (const auto place = FindName(key, names))
            value = static_cast<E>(*place);
    }

    std::map<std::string, std::string, std::less<>> DataList;

private:
    template <class T, std::size_t count>
    bool ReadNumbers(std::string_view key, T (&numbers)[count]) const;
    std::optional<int> FindName(std::string_view key, const std::vector<std::string_view>& names) const;
};

}  // namespace Norwend::Zoz
