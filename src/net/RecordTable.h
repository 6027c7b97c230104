#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

// What the codec knows of a record: its fields in the order of the wire. One reader and one writer serve all records.

namespace Norwend::Network {

struct RecordTable;

// Reaches the elements of a std::vector whose type only its field table knows.
struct ArrayType {
    std::size_t elementSize;
    const void* (*view)(const void* vector, std::size_t& count);
    void* (*resize)(void* vector, std::size_t count);
};

template <class T>
inline constexpr ArrayType kArrayOf{sizeof(T),
                                    [](const void* vector, std::size_t& count) -> const void* {
                                        const auto& elements = *static_cast<const std::vector<T>*>(vector);
                                        count = elements.size();
                                        return elements.data();
                                    },
                                    [](void* vector, std::size_t count) -> void* {
                                        auto& elements = *static_cast<std::vector<T>*>(vector);
                                        elements.resize(count);
                                        return elements.data();
                                    }};

enum class FieldKind : std::uint8_t { kBool, kUint32, kInt32, kUint64, kInt64, kFloat32, kString, kRecord };

struct Field {
    FieldKind kind;
    std::uint32_t offset;
    const RecordTable* record = nullptr;  // of kind kRecord
    const ArrayType* array = nullptr;     // for an array of the kind
};

struct RecordTable {
    const char* name;
    const Field* fields;
    std::uint32_t count;
    std::uint32_t size;
    void (*construct)(void* memory);
    void (*destroy)(void* record);
};

template <class T>
constexpr RecordTable MakeRecordTable(const char* name, const Field* fields, std::uint32_t count) {
    return {name,
            fields,
            count,
            sizeof(T),
            [](void* memory) { new (memory) T(); },
            [](void* record) { static_cast<T*>(record)->~T(); }};
}

}  // namespace Norwend::Network
