#pragma once
#include "masterdata/Containers.h"

namespace NorwendData {

// The name of a member of one of the tables' enumerations, or its number when there is no such member.
template <class E>
std::string EnumName(E value) {
    static_assert(kEnumValues<E>[0].name, "the members of this enumeration aren't known");
    for (const EnumValue& member : kEnumValues<E>)
        if (member.value == static_cast<std::int64_t>(value))
            return member.name;
    return std::to_string(static_cast<std::int64_t>(value));
}

}  // namespace NorwendData
