#pragma once
#include "masterdata/WireType.h"

// Columns of plain numbers that have names in an enumeration, for the text of the tables. Of a map it names the keys.

namespace NorwendData {

template <const WireType& kType, const auto& kNames>
struct NamedNumber {
    static constexpr WireType value = [] {
        WireType type = kType;
        if constexpr (kType.key != nullptr)
            type.key = &NamedNumber<*kType.key, kNames>::value;
        else
            type.values = kNames;
        return type;
    }();
};

template <class M, const auto& kNames>
constexpr WireField MakeNamedField(std::uint32_t number, const char* name, std::size_t offset, bool tracked) {
    WireField field = MakeField<M>(number, name, offset, tracked);
    field.type = &NamedNumber<WireTypeOf<M>::value, kNames>::value;
    return field;
}

}  // namespace NorwendData
