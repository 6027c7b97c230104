#pragma once
#include <span>

#include "masterdata/Containers.h"

// What the reader and the writer know of each type of the master data. The tables are generated; the types of members
// follow from the members themselves.

namespace NorwendData {

template <>
inline constexpr const char* kEnumName<Weekday> = "Weekday";
template <>
inline constexpr const char* kEnumName<FogMode> = "FogMode";
template <>
inline constexpr EnumValue kEnumValues<Weekday>[] = {{"Sunday", 0},   {"Monday", 1}, {"Tuesday", 2}, {"Wednesday", 3},
                                                     {"Thursday", 4}, {"Friday", 5}, {"Saturday", 6}};
template <>
inline constexpr EnumValue kEnumValues<FogMode>[] = {{"Linear", 1}, {"Exponential", 2}, {"ExponentialSquared", 3}};

enum class WireKind : std::uint8_t {
    kBool,
    kUint8,
    kInt16,
    kInt32,
    kUint32,
    kInt64,
    kUint64,
    kFloat,
    kDouble,
    kEnum,
    kText,
    kDateTime,
    kOptional,       // of one of the above
    kRecord,         // inside its list
    kRecordPointer,  // a member or the value of a map
    kPair,
    kList,
    kMap
};

struct WireType {
    WireKind kind;
    std::uint16_t size;
    const WireType* key = nullptr;    // of maps and pairs
    const WireType* value = nullptr;  // of maps, pairs, lists and optionals
    std::uint16_t entrySize = 0, valueOffset = 0;
    const RecordType* record = nullptr;
    const char* name = "";  // of an enumeration, with its values
    std::span<const EnumValue> values{};
    void* (*engage)(void* optional) = nullptr;  // makes it hold a value and gives that
    const void* (*held)(const void* optional) = nullptr;
};

struct WireField {
    std::uint32_t number;
    std::uint32_t offset;
    const char* name;
    const WireType* type;
    bool tracked;  // a record that is written once and then named by its key
};

struct RecordType {
    const char* name;
    std::uint32_t size;
    const void* (*start)();  // a new record
    const WireField* fields;
    std::uint32_t fieldCount;
    const RecordType* base;  // in whose message it travels, as the field `include`
    std::uint32_t include;
    bool canCreate;
    std::int32_t key, key2;  // in the registries of the two files
    // Where the field with each number stands, counted from 1. Larger numbers are searched for.
    std::span<const std::uint8_t> places{};

    std::span<const WireField> Fields() const { return {fields, fieldCount}; }
    const WireField* Find(std::uint32_t number) const {  // null when there is none
        if (number < places.size()) [[likely]]
            return places[number] ? fields + places[number] - 1 : nullptr;
        for (std::uint32_t i = 0; i < fieldCount; ++i)
            if (fields[i].number == number)
                return fields + i;
        return nullptr;
    }
};

template <class T>
const void* Start() {
    return &kStart<T>;
}

template <class T>
struct WireTypeOf {  // records
    static constexpr WireType value{WireKind::kRecord, sizeof(T), nullptr, nullptr, 0, 0, &RecordTypeOf<T>::value};
};
template <class T>
requires std::is_enum_v<T>
struct WireTypeOf<T> {
    static constexpr WireType value{
        .kind = WireKind::kEnum, .size = sizeof(T), .name = kEnumName<T>, .values = kEnumValues<T>};
};

#define PLAIN_WIRE_TYPE(T, KIND)                                    \
    template <>                                                     \
    struct WireTypeOf<T> {                                          \
        static constexpr WireType value{WireKind::KIND, sizeof(T)}; \
    }
PLAIN_WIRE_TYPE(bool, kBool);
PLAIN_WIRE_TYPE(std::uint8_t, kUint8);
PLAIN_WIRE_TYPE(std::int16_t, kInt16);
PLAIN_WIRE_TYPE(std::int32_t, kInt32);
PLAIN_WIRE_TYPE(std::uint32_t, kUint32);
PLAIN_WIRE_TYPE(std::int64_t, kInt64);
PLAIN_WIRE_TYPE(std::uint64_t, kUint64);
PLAIN_WIRE_TYPE(float, kFloat);
PLAIN_WIRE_TYPE(double, kDouble);
PLAIN_WIRE_TYPE(Text, kText);
PLAIN_WIRE_TYPE(DateTime, kDateTime);
#undef PLAIN_WIRE_TYPE

template <class T>
struct WireTypeOf<std::optional<T>> {
    static constexpr WireType value{
        .kind = WireKind::kOptional,
        .size = sizeof(std::optional<T>),
        .value = &WireTypeOf<T>::value,
        .engage = [](void* optional) -> void* { return &static_cast<std::optional<T>*>(optional)->emplace(); },
        .held = [](const void* optional) -> const void* {
            const auto& held = *static_cast<const std::optional<T>*>(optional);
            return held ? &*held : nullptr;
        }};
};
template <class T>
struct WireTypeOf<Ptr<const T>> {
    static constexpr WireType value{WireKind::kRecordPointer, sizeof(Ptr<const T>), nullptr, nullptr, 0, 0,
                                    &RecordTypeOf<T>::value};
};
template <class T>
struct WireTypeOf<List<T>> {
    static constexpr WireType value{WireKind::kList, sizeof(List<T>), nullptr, &WireTypeOf<T>::value};
};
template <class K, class V>
constexpr WireType EntryType(WireKind kind, std::size_t size) {
    using Entry = Pair<K, V>;
    return {kind,
            static_cast<std::uint16_t>(size),
            &WireTypeOf<K>::value,
            &WireTypeOf<V>::value,
            sizeof(Entry),
            offsetof(Entry, value)};
}
template <class K, class V>
struct WireTypeOf<Pair<K, V>> {
    static constexpr WireType value = EntryType<K, V>(WireKind::kPair, sizeof(Pair<K, V>));
};
template <class K, class V>
struct WireTypeOf<Map<K, V>> {
    static constexpr WireType value = EntryType<K, V>(WireKind::kMap, sizeof(Map<K, V>));
};

template <class M>
constexpr WireField MakeField(std::uint32_t number, const char* name, std::size_t offset, bool tracked) {
    return {number, static_cast<std::uint32_t>(offset), name, &WireTypeOf<M>::value, tracked};
}

}  // namespace NorwendData
