#include "MsgPackEncoder.h"

#include <algorithm>
#include <bit>
#include <string>

#include "ByteOrder.h"

namespace Norwend::Network {

void MsgPackEncoder::Grow(std::size_t more) {
    const std::size_t size = Size();
    const std::size_t capacity = std::max(size + more, std::max<std::size_t>(256, 2 * size));
    std::unique_ptr<std::uint8_t[]> memory(new std::uint8_t[capacity]);
    if (size)
        std::memcpy(memory.get(), memory_.get(), size);
    memory_ = std::move(memory);
    at_ = memory_.get() + size;
    end_ = memory_.get() + capacity;
}

namespace {

constexpr std::size_t kLongestNumber = 9;

// Each of these writes one value where there is room for the longest, and returns the place behind it.

std::uint8_t* Put(std::uint8_t* at, bool value) {
    *at = value ? 0xC3 : 0xC2;
    return at + 1;
}

template <class T>
std::uint8_t* PutTagged(std::uint8_t* at, unsigned tag, T value) {
    *at = static_cast<std::uint8_t>(tag);
    StoreBigEndian(at + 1, value);
    return at + 1 + sizeof value;
}

std::uint8_t* Put(std::uint8_t* at, std::uint64_t value) {
    if (value < 0x80) {
        *at = static_cast<std::uint8_t>(value);
        return at + 1;
    }
    // In 1, 2, 4 or 8 bytes: found without a jump, since no one can guess them.
    const unsigned form = (value > 0xFF) + (value > 0xFFFF) + (value > 0xFFFFFFFF);
    const unsigned bytes = 1u << form;
    PutTagged(at, 0xCC + form, value << (64 - 8 * bytes));
    return at + 1 + bytes;
}

std::uint8_t* Put(std::uint8_t* at, std::uint32_t value) {
    return Put(at, std::uint64_t{value});
}

std::uint8_t* Put(std::uint8_t* at, std::int64_t value) {
    if (value >= -32 && value <= 127) {
        *at = static_cast<std::uint8_t>(value);
        return at + 1;
    }
    if (value >= -128 && value < 0)
        return PutTagged(at, 0xD0, static_cast<std::uint8_t>(value));
    if (value == static_cast<std::int16_t>(value))
        return PutTagged(at, 0xD1, static_cast<std::uint16_t>(value));
    if (value == static_cast<std::int32_t>(value))
        return PutTagged(at, 0xD2, static_cast<std::uint32_t>(value));
    return PutTagged(at, 0xD3, static_cast<std::uint64_t>(value));
}

std::uint8_t* Put(std::uint8_t* at, std::int32_t value) {
    return Put(at, std::int64_t{value});
}

std::uint8_t* Put(std::uint8_t* at, float value) {
    return PutTagged(at, 0xCA, std::bit_cast<std::uint32_t>(value));
}

// How many bytes or elements follow. Short ones are part of the tag.
std::uint8_t* PutSize(std::uint8_t* at, unsigned shortTag, std::size_t shortEnd, unsigned tag, std::size_t size) {
    if (size < shortEnd) {
        *at = static_cast<std::uint8_t>(shortTag + size);
        return at + 1;
    }
    if (size <= 0xFFFF)
        return PutTagged(at, tag, static_cast<std::uint16_t>(size));
    if (size > 0x7FFFFFFF)
        throw CommandTooLongException();
    return PutTagged(at, tag + 1, static_cast<std::uint32_t>(size));
}

template <class T>
std::uint8_t* PutAll(std::uint8_t* at, const void* values, std::size_t count) {
    for (const T* value = static_cast<const T*>(values); count; --count, ++value)
        at = Put(at, *value);
    return at;
}

bool IsNumber(FieldKind kind) {
    return kind != FieldKind::kString && kind != FieldKind::kRecord;
}

[[gnu::noinline]] std::uint8_t* PutRareNumbers(std::uint8_t* at, FieldKind kind, const void* values,
                                               std::size_t count) {
    switch (kind) {
        case FieldKind::kInt32:
            return PutAll<std::int32_t>(at, values, count);
        case FieldKind::kInt64:
            return PutAll<std::int64_t>(at, values, count);
        case FieldKind::kBool:
            return PutAll<bool>(at, values, count);
        default:
            return PutAll<float>(at, values, count);
    }
}

// Most are of two kinds. To ask for these is guessed better than a jump that depends on the kind: the others stay
// apart, else they become such a jump together.
[[gnu::always_inline]] inline std::uint8_t* PutNumbers(std::uint8_t* at, FieldKind kind, const void* values,
                                                       std::size_t count) {
    if (kind == FieldKind::kUint32)
        return PutAll<std::uint32_t>(at, values, count);
    if (kind == FieldKind::kUint64)
        return PutAll<std::uint64_t>(at, values, count);
    return PutRareNumbers(at, kind, values, count);
}

}  // namespace

template <class T>
void MsgPackEncoder::WriteNumber(T value) {
    Ensure(kLongestNumber);
    at_ = Put(at_, value);
}
void MsgPackEncoder::Write(bool value) {
    WriteNumber(value);
}
void MsgPackEncoder::Write(std::uint32_t value) {
    WriteNumber(value);
}
void MsgPackEncoder::Write(std::uint64_t value) {
    WriteNumber(value);
}
void MsgPackEncoder::Write(std::int32_t value) {
    WriteNumber(value);
}
void MsgPackEncoder::Write(std::int64_t value) {
    WriteNumber(value);
}
void MsgPackEncoder::Write(float value) {
    WriteNumber(value);
}

void MsgPackEncoder::Write(std::string_view text) {
    Ensure(kLongestNumber);
    at_ = PutSize(at_, 0xA0, 32, 0xDA, text.size());
    WriteRaw({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
}

void MsgPackEncoder::WriteArrayHeader(std::size_t count) {
    Ensure(kLongestNumber);
    at_ = PutSize(at_, 0x90, 16, 0xDC, count);
}

void MsgPackEncoder::WriteRaw(std::span<const std::uint8_t> bytes) {
    if (bytes.empty())
        return;
    Ensure(bytes.size());
    std::memcpy(at_, bytes.data(), bytes.size());
    at_ += bytes.size();
}

// Most fields are numbers: these are written one behind the other, where there is room for all that a record can have.
void MsgPackEncoder::WriteRecord(const RecordTable& table, const void* record) {
    const std::size_t most = kLongestNumber * (table.count + 1);
    Ensure(most);
    std::uint8_t* at = PutSize(at_, 0x90, 16, 0xDC, table.count);
    for (const Field& field : table.fields) {
        const void* values = static_cast<const char*>(record) + field.offset;
        if (!field.array && IsNumber(field.kind)) {
            at = PutNumbers(at, field.kind, values, field.count);
            continue;
        }
        at_ = at;
        if (field.array)
            WriteArray(field, values);
        else
            WriteValues(field, values, field.count);
        Ensure(most);
        at = at_;
    }
    at_ = at;
}

void MsgPackEncoder::WriteArray(const Field& field, const void* vector) {
    std::size_t count;
    const void* elements = field.array->view(vector, count);
    WriteArrayHeader(count);
    WriteValues(field, elements, count);
}

void MsgPackEncoder::WriteValues(const Field& field, const void* values, std::size_t count) {
    if (field.kind == FieldKind::kString) {
        for (const std::string& text : std::span(static_cast<const std::string*>(values), count))
            Write(std::string_view(text));
    } else if (field.kind == FieldKind::kRecord) {
        for (const char* record = static_cast<const char*>(values); count; --count, record += field.record->size)
            WriteRecord(*field.record, record);
    } else {
        Ensure(kLongestNumber * count);
        at_ = PutNumbers(at_, field.kind, values, count);
    }
}

}  // namespace Norwend::Network
