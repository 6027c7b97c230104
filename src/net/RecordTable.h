#pragma once
#include <cstddef>
#include <cstdint>
#include <new>
#include <span>
#include <vector>

// What the codec knows of a record: its fields in the order of the wire. One encoder and one decoder serve all.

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

// Neighbours of one type share a row: most records are a few numbers in a row.
struct Field {
    FieldKind kind;
    std::uint16_t count;
    std::uint32_t offset;
    const RecordTable* record = nullptr;  // of kind kRecord
    const ArrayType* array = nullptr;     // for an array of the kind
};

struct RecordTable {
    const char* name;
    std::span<const Field> fields;
    std::uint32_t count;  // as the wire counts them, without sharing
    std::uint32_t size;
    void (*construct)(void* memory);
    void (*destroy)(void* record);
};

inline constexpr std::size_t kLargestRecord = 8192;  // in memory, without its texts and arrays

template <class T>
constexpr RecordTable MakeRecordTable(const char* name, std::span<const Field> fields) {
    static_assert(sizeof(T) <= kLargestRecord);
    std::uint32_t count = 0;
    for (const Field& field : fields)
        count += field.count;
    return {name,
            fields,
            count,
            sizeof(T),
            [](void* memory) { new (memory) T(); },
            [](void* record) { static_cast<T*>(record)->~T(); }};
}

// A record whose type only its table knows.
class AnyRecord {
public:
    explicit AnyRecord(const RecordTable& table) : table_(table) { table.construct(memory_); }
    AnyRecord(const AnyRecord&) = delete;
    ~AnyRecord() { table_.destroy(memory_); }
    void* Get() { return memory_; }

private:
    const RecordTable& table_;
    alignas(std::max_align_t) std::byte memory_[kLargestRecord];
};

}  // namespace Norwend::Network
