#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <type_traits>
#include <vector>

// How objects stand in a replay file: as MS-NRBF objects, whose classes, fields and types are part of the file. Each
// class declares them once, as a table that the writer and the reader share.

namespace Norwend::Network {

struct StoredClass;

// By the numbers that stand for them in the file.
enum class StoredPrimitive : std::uint8_t { kNone = 0, kByte = 2, kSingle = 11, kUInt32 = 15, kUInt64 = 16 };

constexpr std::size_t SizeOf(StoredPrimitive type) {
    return type == StoredPrimitive::kByte ? 1 : type == StoredPrimitive::kUInt64 ? 8 : 4;
}

// The file tells an absent array from an empty one.
template <class T>
using StoredArray = std::optional<std::vector<T>>;

template <class T>
constexpr StoredPrimitive StoredPrimitiveOf() {
    if constexpr (std::is_same_v<T, std::uint8_t>)
        return StoredPrimitive::kByte;
    else if constexpr (std::is_same_v<T, float>)
        return StoredPrimitive::kSingle;
    else if constexpr (std::is_same_v<T, std::uint32_t>)
        return StoredPrimitive::kUInt32;
    else if constexpr (std::is_same_v<T, std::uint64_t>)
        return StoredPrimitive::kUInt64;
    else
        return StoredPrimitive::kNone;
}

// Reaches the elements of a StoredArray whose type only its table knows.
struct StoredArrayType {
    StoredPrimitive primitive;    // of the elements, or
    const StoredClass* elements;  // their class
    std::size_t elementSize;
    bool (*view)(const void* array, const void*& first, std::size_t& count);  // false: absent
    void* (*make)(void* array, std::size_t count);
};

template <class T>
constexpr const StoredClass* StoredClassOf() {
    if constexpr (std::is_class_v<T>)
        return &T::kStored;
    else
        return nullptr;
}

template <class T>
inline constexpr StoredArrayType kStoredArrayOf{
    StoredPrimitiveOf<T>(), StoredClassOf<T>(), sizeof(T),
    [](const void* array, const void*& first, std::size_t& count) {
        const auto& elements = *static_cast<const StoredArray<T>*>(array);
        if (elements) {
            first = elements->data();
            count = elements->size();
        }
        return elements.has_value();
    },
    [](void* array, std::size_t count) -> void* { return static_cast<StoredArray<T>*>(array)->emplace(count).data(); }};

struct StoredField {
    const char* name;
    const void* (*at)(const void* object);
    StoredPrimitive primitive;
    const StoredArrayType* array;  // for anything but a primitive
};

struct StoredClass {
    const char* name;
    std::span<const StoredField> fields;
    bool ofPlatform = false;  // a class that every client has without a library of the game
};

namespace stored_detail {
template <class C, class T>
C ClassOf(T C::*);
template <class C, class T>
T TypeOf(T C::*);
template <class T>
constexpr const StoredArrayType* ArrayTypeOf(const T*) {
    return nullptr;
}
template <class T>
constexpr const StoredArrayType* ArrayTypeOf(const StoredArray<T>*) {
    return &kStoredArrayOf<T>;
}
}  // namespace stored_detail

template <auto Member>
constexpr StoredField MakeStoredField(const char* name) {
    using Class = decltype(stored_detail::ClassOf(Member));
    using Type = decltype(stored_detail::TypeOf(Member));
    return {name, [](const void* object) -> const void* { return &(static_cast<const Class*>(object)->*Member); },
            StoredPrimitiveOf<Type>(), stored_detail::ArrayTypeOf(static_cast<const Type*>(nullptr))};
}

}  // namespace Norwend::Network
