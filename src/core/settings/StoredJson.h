#pragma once
#include <array>
#include <map>
#include <string>
#include <type_traits>

#include "net/RecordTable.h"

// How the records of the settings become JSON texts and back, by tables of their members. For .cpp files:
//
//     STORED_MEMBERS(ChatShortcutWordSetting::Word, Message, Active)
//     STORED_RECORD(ChatShortcutWordSetting, ShortcutWords)

namespace StoredJson {

struct Type;

struct Member {
    const char* name;
    std::size_t offset;
    const Type& type;
};

struct Type {
    enum Kind : char { kBool, kInt32, kUint32, kInt64, kUint64, kFloat, kText, kRecord, kList, kMap } kind;
    std::span<const Member> (*members)() = nullptr;     // of a record
    const Norwend::Network::ArrayType* list = nullptr;  // and its elements
    const Type* element = nullptr;
    void* (*add)(void* map, const std::string& key) = nullptr;  // to a map, which is only read
};

std::string Write(const Type& type, const void* value);
// False, with the value changed in part, for what we have not written.
bool Read(const Type& type, const std::string& text, void* value);

template <class T>
struct TypeOf {  // a record: STORED_MEMBERS lists its members
    static constexpr Type value{Type::kRecord, [] { return StoredMembersOf(static_cast<const T*>(nullptr)); }};
};
template <class T>
requires std::is_integral_v<T>
struct TypeOf<T> {
    static constexpr Type value{sizeof(T) == 8        ? std::is_signed_v<T> ? Type::kInt64 : Type::kUint64
                                : std::is_signed_v<T> ? Type::kInt32
                                                      : Type::kUint32};
    static_assert(sizeof(T) >= 4);
};
template <class T>
requires std::is_enum_v<T>
struct TypeOf<T> : TypeOf<std::underlying_type_t<T>> {
};
template <>
struct TypeOf<bool> {
    static constexpr Type value{Type::kBool};
};
template <>
struct TypeOf<float> {
    static constexpr Type value{Type::kFloat};
};
template <>
struct TypeOf<std::string> {
    static constexpr Type value{Type::kText};
};
template <class T>
struct TypeOf<std::vector<T>> {
    static constexpr Type value{Type::kList, nullptr, &Norwend::Network::kArrayOf<T>, &TypeOf<T>::value};
};
template <class T, std::size_t N>
struct TypeOf<std::array<T, N>> {  // takes a list that is long enough
    static constexpr Norwend::Network::ArrayType list{
        sizeof(T),
        [](const void* array, std::size_t& count) -> const void* {
            count = N;
            return static_cast<const std::array<T, N>*>(array)->data();
        },
        [](void* array, std::size_t count) -> void* {
            return count < N ? nullptr : static_cast<std::array<T, N>*>(array)->data();
        }};
    static constexpr Type value{Type::kList, nullptr, &list, &TypeOf<T>::value};
};

template <class T>
struct TypeOf<std::map<std::string, T>> {
    static constexpr Type value{
        .kind = Type::kMap, .element = &TypeOf<T>::value, .add = [](void* map, const std::string& key) -> void* {
            return &(*static_cast<std::map<std::string, T>*>(map))[key];
        }};
};

// Files that ship with the program.
template <class T>
T ReadOrEmpty(const std::string& text) {
    T value;
    return Read(TypeOf<T>::value, text, &value) ? value : T();
}

}  // namespace StoredJson

// A part of a record: its members, by name and in this order. Missing ones keep the value of a new record.
#define STORED_MEMBERS(Type, ...)                                                                  \
    [[maybe_unused]] static std::span<const StoredJson::Member> StoredMembersOf(const Type*) {     \
        using Record = Type;                                                                       \
        static constexpr StoredJson::Member members[] = {STORED_REPEAT(STORED_EACH(__VA_ARGS__))}; \
        return members;                                                                            \
    }
#define STORED_EACH(member, ...)        \
    {#member, offsetof(Record, member), \
     StoredJson::TypeOf<decltype(Record::member)>::value} __VA_OPT__(, STORED_NEXT STORED_PARENS(__VA_ARGS__))
#define STORED_PARENS ()
#define STORED_NEXT() STORED_EACH
#define STORED_REPEAT(...) STORED_REPEAT3(STORED_REPEAT3(STORED_REPEAT3(STORED_REPEAT3(__VA_ARGS__))))
#define STORED_REPEAT3(...) STORED_REPEAT1(STORED_REPEAT1(STORED_REPEAT1(STORED_REPEAT1(__VA_ARGS__))))
#define STORED_REPEAT1(...) __VA_ARGS__

// A whole record, with the functions that ObjectData calls.
#define STORED_RECORD(Type, ...)                                               \
    STORED_MEMBERS(Type, __VA_ARGS__)                                          \
    std::string WriteRecord(const Type& record) {                              \
        return StoredJson::Write(StoredJson::TypeOf<Type>::value, &record);    \
    }                                                                          \
    bool ReadRecord(const std::string& text, Type& record) {                   \
        Type stored{};                                                         \
        if (!StoredJson::Read(StoredJson::TypeOf<Type>::value, text, &stored)) \
            return false;                                                      \
        record = std::move(stored);                                            \
        return true;                                                           \
    }
