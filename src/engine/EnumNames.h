#pragma once
#include <utility>
#include <vector>

#include "Members.h"

// Layouts write the values of the engine's enumerations by their names, in any case: "pivot=topleft". False when the
// setting is of another kind, or has no such value.
bool ParseName(const SettingMember& setting, std::string_view name);

namespace EnumNames {

// As the compiler writes it: "… V = Pivot::Left; …".
template <auto V>
constexpr std::string_view TextOf() {
    return __PRETTY_FUNCTION__;
}
std::string_view NameIn(std::string_view text);  // empty for a number without a name
template <class E>
const std::vector<std::string_view>& NamesOf() {  // of its first values
    static const std::vector names = []<int... I>(std::integer_sequence<int, I...>) {
        return std::vector{NameIn(TextOf<static_cast<E>(I)>())...};
    }
    (std::make_integer_sequence<int, 16>());
    return names;
}
int Find(const std::vector<std::string_view>& names, std::string_view name);  // -1 without such a value
template <class E>
std::string_view NameOf(E value) {  // of one of its first values
    const auto& names = NamesOf<E>();
    const auto place = static_cast<std::size_t>(value);
    return place < names.size() ? names[place] : std::string_view();
}

// For an enumeration of the game that layouts write in the same way:
//
//     inline bool ParseSetting(eGender& value, std::string_view text) { return EnumNames::Parse(value, text); }
template <class E>
bool Parse(E& value, std::string_view name) {
    const int found = Find(NamesOf<E>(), name);
    if (found >= 0)
        value = static_cast<E>(found);
    return found >= 0;
}

}  // namespace EnumNames
