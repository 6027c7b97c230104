#pragma once
#include <span>
#include <stdexcept>
#include <string>

#include "RecordTable.h"

namespace Norwend::Network {

// Received bytes that can't be read as what they should be. Says why, never what the bytes are: they may hold secrets.
struct DecodeException : std::runtime_error {
    using runtime_error::runtime_error;
};

// Reads MessagePack that comes from outside: any number form for any number, checked for range; nothing is trusted.
class MsgPackDecoder {
public:
    explicit MsgPackDecoder(std::span<const std::uint8_t> bytes) : at_(bytes.data()), end_(at_ + bytes.size()) {}

    void Read(bool& value);
    void Read(std::uint32_t& value);
    void Read(std::int32_t& value);
    void Read(std::uint64_t& value);
    void Read(std::int64_t& value);
    void Read(float& value);
    void Read(std::string& text);
    std::size_t ReadArrayHeader();  // never more than the bytes left could hold
    // An array of the fields; further elements are ignored, missing ones are a failure.
    void ReadRecord(const RecordTable& table, void* record);
    void Skip();  // one value, however nested
    std::size_t Left() const { return static_cast<std::size_t>(end_ - at_); }

private:
    struct Number {
        enum Kind : std::uint8_t { kUnsigned, kSigned, kFloat } kind;
        std::uint64_t integer;  // as the kind says
        double real;

        float ToFloat() const;
        template <class T>
        T ToInteger() const;
    };
    Number ReadNumber();
    template <class T>
    T ReadInteger();
    void ReadArray(const Field& field, void* vector);
    void ReadValues(const Field& field, void* values, std::size_t count);
    template <class T>
    void ReadAll(void* values, std::size_t count);

    void Need(std::size_t bytes) const;
    std::uint8_t Tag();
    std::uint64_t Take(unsigned bytes);  // big-endian
    // Lengths and counts have two bytes behind an even tag and four behind an odd one.
    std::size_t TakeSize(unsigned tag) { return Take(tag & 1 ? 4 : 2); }

    const std::uint8_t* at_;
    const std::uint8_t* const end_;
    int depth_ = 0;
};

}  // namespace Norwend::Network
