#pragma once
#include <cstring>
#include <memory>
#include <span>
#include <stdexcept>
#include <string_view>

#include "RecordTable.h"

namespace Norwend::Network {

struct CommandTooLongException : std::runtime_error {
    CommandTooLongException() : runtime_error("a message is too long for its frame") {}
};

// Writes MessagePack in the forms that the game servers speak: the shortest form within the value's signedness, texts
// without the form of one length byte, never nil, map or binary.
class MsgPackEncoder {
public:
    void Clear() { at_ = memory_.get(); }
    std::span<const std::uint8_t> Bytes() const { return {memory_.get(), Size()}; }
    std::size_t Size() const { return static_cast<std::size_t>(at_ - memory_.get()); }
    std::uint8_t* Data() { return memory_.get(); }

    void Write(bool value);
    void Write(std::uint32_t value);
    void Write(std::uint64_t value);
    void Write(std::int32_t value);
    void Write(std::int64_t value);
    void Write(float value);
    void Write(std::string_view text);
    void WriteArrayHeader(std::size_t count);
    void WriteRecord(const RecordTable& table, const void* record);  // an array of its fields
    void WriteArray(const Field& field, const void* vector);
    void WriteRaw(std::span<const std::uint8_t> bytes);

private:
    void Ensure(std::size_t more) {
        if (static_cast<std::size_t>(end_ - at_) < more) [[unlikely]]
            Grow(more);
    }
    void Grow(std::size_t more);
    template <class T>
    void WriteNumber(T value);
    void WriteValues(const Field& field, const void* values, std::size_t count);

    std::unique_ptr<std::uint8_t[]> memory_;
    std::uint8_t *at_ = nullptr, *end_ = nullptr;
};

}  // namespace Norwend::Network
