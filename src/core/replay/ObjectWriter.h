#pragma once
#include <map>
#include <string>

#include "StoredClass.h"

namespace Norwend::Network {

// Appends objects to a text of bytes, each as an MS-NRBF stream of its own.
class ObjectWriter {
public:
    explicit ObjectWriter(std::string& output) : output_(output) {}

    void Write(const StoredClass& type, const void* object);
    void Write(const StoredArrayType& type, const void* array);  // not an absent one

private:
    // What the stream has referred to and not yet written.
    struct Pending {
        const StoredClass* object;
        const StoredArrayType* array;
        const void* data;
    };
    void WriteStream(Pending root, bool ofPlatform);
    void WriteObject(std::int32_t id, const StoredClass& type, const void* object);
    void WriteClass(const StoredClass& type);
    void WriteArray(std::int32_t id, const StoredArrayType& type, const void* array);
    void Refer(Pending target);

    void Byte(unsigned value) { output_.push_back(static_cast<char>(value)); }
    void Int(std::int32_t value) { Raw(&value, sizeof value); }
    void Text(std::string_view text);
    void Raw(const void* bytes, std::size_t size) { output_.append(static_cast<const char*>(bytes), size); }

    std::string& output_;
    std::vector<Pending> queue_;
    std::map<const StoredClass*, std::int32_t> described_;  // by the first object of the class
};

}  // namespace Norwend::Network
