#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <unordered_map>

#include "StoredClass.h"

namespace Norwend::Network {

struct StoredObjectError : std::runtime_error {
    using runtime_error::runtime_error;
};

// Reads what an ObjectWriter, or another program, has written as MS-NRBF streams, one object a stream. The bytes may
// come from anybody: only the classes of the wanted object are known, and nothing takes more memory than the limit
// allows.
class ObjectReader {
public:
    using Source = std::function<void(void* to, std::size_t size)>;  // throws when there are fewer bytes left
    explicit ObjectReader(Source source) : source_(std::move(source)) {}

    // The next stream. `limit`: how many bytes it may have, and how many the object may take.
    void Read(const StoredClass& type, void* object, std::size_t limit);
    void Read(const StoredArrayType& type, void* array, std::size_t limit);

private:
    // An object or array as it stands in the stream, before anything refers to it.
    struct Node {
        const StoredClass* type = nullptr;                   // of the object, or of the elements
        StoredPrimitive primitive = StoredPrimitive::kNone;  // of the elements
        bool isArray = false;
        std::vector<std::uint64_t> values;  // by field: a number, or the id of what is referred to; elements: their ids
        std::vector<std::uint8_t> bytes;    // of primitive elements
    };
    // A class as an object has described it: its fields in the order of the stream.
    struct Layout {
        const StoredClass* type;
        std::vector<std::size_t> fields;
    };

    std::int32_t ReadStream(std::size_t limit);  // gives the id of the root
    std::int32_t ReadNode(std::uint8_t record, int depth);
    void ReadObject(std::int32_t id, const Layout& layout, int depth);
    Layout ReadLayout(bool typed, bool ofPlatform);
    void ReadFieldTypes(const Layout& layout);
    void ReadArray(std::int32_t id, int depth);
    void ReadPrimitives(Node& array, std::int32_t count);
    std::int32_t ReadReference(int depth);  // 0: to nothing

    void Fill(const StoredClass& type, const Node& node, void* object);
    void FillArray(const StoredArrayType& type, const Node& node, void* array);
    const Node& Find(std::int32_t id) const;
    Node& Add(std::int32_t id);
    const StoredClass& FindClass(std::string_view name) const;
    void Know(const StoredClass& type);  // and those below it

    void Raw(void* to, std::size_t size);
    std::uint8_t Byte();
    std::int32_t Int();
    std::string Text();

    const Source source_;
    std::size_t bytesLeft_ = 0, memoryLeft_ = 0;
    std::vector<const StoredClass*> known_;
    std::unordered_map<std::int32_t, Layout> layouts_;
    std::unordered_map<std::int32_t, Node> nodes_;
};

}  // namespace Norwend::Network
