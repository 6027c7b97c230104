#include "MsgPackDecoder.h"

#include <bit>
#include <cmath>
#include <limits>
#include <utility>

#include "ByteOrder.h"
#include "engine/Utf8.h"

namespace Norwend::Network {

namespace {

constexpr int kDeepest = 64;  // real messages nest seven deep

[[noreturn]] void Fail(const char* why) {
    throw DecodeException(why);
}

}  // namespace

void MsgPackDecoder::Need(std::size_t bytes) const {
    if (Left() < bytes)
        Fail("the data ends inside a value");
}

std::uint8_t MsgPackDecoder::Tag() {
    Need(1);
    return *at_++;
}

std::uint64_t MsgPackDecoder::Take(unsigned bytes) {
    Need(bytes);
    std::uint64_t value = 0;
    for (; bytes; --bytes)
        value = value << 8 | *at_++;
    return value;
}

MsgPackDecoder::Number MsgPackDecoder::ReadNumber() {
    const std::uint8_t tag = Tag();
    if (tag < 0x80)
        return {Number::kUnsigned, tag, 0};
    if (tag >= 0xE0)
        return {Number::kSigned, static_cast<std::uint64_t>(static_cast<std::int8_t>(tag)), 0};
    if (tag == 0xC0 || tag == 0xC2 || tag == 0xC3)  // nil counts as nothing
        return {Number::kUnsigned, tag == 0xC3, 0};
    if (tag == 0xCA)
        return {Number::kFloat, 0, std::bit_cast<float>(static_cast<std::uint32_t>(Take(4)))};
    if (tag == 0xCB)
        return {Number::kFloat, 0, std::bit_cast<double>(Take(8))};
    if (tag < 0xCC || tag > 0xD3)
        Fail("a number expected");
    const unsigned bytes = 1u << (tag & 3);
    const std::uint64_t value = Take(bytes);
    if (tag < 0xD0)
        return {Number::kUnsigned, value, 0};
    const unsigned unused = 64 - 8 * bytes;
    return {Number::kSigned, static_cast<std::uint64_t>(static_cast<std::int64_t>(value << unused) >> unused), 0};
}

float MsgPackDecoder::Number::ToFloat() const {
    return kind == kFloat    ? static_cast<float>(real)
           : kind == kSigned ? static_cast<float>(static_cast<std::int64_t>(integer))
                             : static_cast<float>(integer);
}

template <class T>
T MsgPackDecoder::Number::ToInteger() const {
    using Limits = std::numeric_limits<T>;
    const double rounded = std::nearbyint(real);  // halves to the even neighbour
    const bool fits = kind == kFloat
                          ? rounded >= static_cast<double>(Limits::min()) && rounded < std::ldexp(1.0, Limits::digits)
                      : kind == kSigned ? std::in_range<T>(static_cast<std::int64_t>(integer))
                                        : std::in_range<T>(integer);
    if (!fits)
        Fail("a number is outside the range of its field");
    return kind == kFloat ? static_cast<T>(rounded) : static_cast<T>(integer);
}

template <class T>
[[gnu::always_inline]] inline T MsgPackDecoder::ReadInteger() {
    // The forms of almost all numbers, without a question for each; whatever else comes up takes the long way.
    if (Left() > sizeof(std::uint64_t)) [[likely]] {
        const unsigned tag = *at_;
        if (tag < 0x80) {
            ++at_;
            return static_cast<T>(tag);
        }
        const unsigned form = tag - 0xCC;
        if (form < 4) {  // unsigned, in 1, 2, 4 or 8 bytes
            const unsigned bytes = 1u << form;
            const auto value = LoadBigEndian<std::uint64_t>(at_ + 1) >> (64 - 8 * bytes);
            if (std::in_range<T>(value)) [[likely]] {
                at_ += 1 + bytes;
                return static_cast<T>(value);
            }
        }
    }
    return ReadNumber().ToInteger<T>();
}

void MsgPackDecoder::Read(std::uint32_t& value) {
    value = ReadInteger<std::uint32_t>();
}
void MsgPackDecoder::Read(std::int32_t& value) {
    value = ReadInteger<std::int32_t>();
}
void MsgPackDecoder::Read(std::uint64_t& value) {
    value = ReadInteger<std::uint64_t>();
}
void MsgPackDecoder::Read(std::int64_t& value) {
    value = ReadInteger<std::int64_t>();
}

void MsgPackDecoder::Read(bool& value) {
    const Number number = ReadNumber();
    value = number.kind == Number::kFloat ? number.real != 0 : number.integer != 0;
}

void MsgPackDecoder::Read(float& value) {
    if (Left() > sizeof value && *at_ == 0xCA) [[likely]] {
        value = std::bit_cast<float>(LoadBigEndian<std::uint32_t>(at_ + 1));
        at_ += 1 + sizeof value;
    } else {
        value = ReadNumber().ToFloat();
    }
}

void MsgPackDecoder::Read(std::string& text) {
    const std::uint8_t tag = Tag();
    std::size_t length;
    if (tag >= 0xA0 && tag < 0xC0)
        length = tag & 0x1F;
    else if (tag == 0xDA || tag == 0xDB)
        length = TakeSize(tag);
    else
        Fail("a text expected");
    Need(length);
    const std::string_view received(reinterpret_cast<const char*>(at_), length);
    at_ += length;
    if (Utf8::IsValid(received))
        text = received;
    else
        text = Utf8::Repair(received);
}

std::size_t MsgPackDecoder::ReadArrayHeader() {
    const std::uint8_t tag = Tag();
    std::size_t count;
    if (tag >= 0x90 && tag < 0xA0)
        count = tag & 0x0F;
    else if (tag == 0xDC || tag == 0xDD)
        count = TakeSize(tag);
    else
        Fail("an array expected");
    Need(count);  // each element takes a byte or more
    return count;
}

void MsgPackDecoder::ReadRecord(const RecordTable& table, void* record) {
    if (++depth_ > kDeepest)
        Fail("nested too deep");
    const std::size_t count = ReadArrayHeader();
    if (count < table.count)
        Fail("a record is too short");
    for (const Field& field : table.fields) {
        void* values = static_cast<char*>(record) + field.offset;
        if (field.array)
            ReadArray(field, values);
        else
            ReadValues(field, values, field.count);
    }
    for (std::size_t more = count - table.count; more; --more)
        Skip();
    --depth_;
}

void MsgPackDecoder::ReadArray(const Field& field, void* vector) {
    const std::size_t count = ReadArrayHeader();
    // Grows with what has really arrived: a short message can't claim gigabytes.
    constexpr std::size_t kAtOnce = 4096;
    std::size_t made = 0;
    do {
        const std::size_t next = std::min(count, std::max(kAtOnce, 2 * made));
        void* elements = field.array->resize(vector, next);
        ReadValues(field, static_cast<char*>(elements) + made * field.array->elementSize, next - made);
        made = next;
    } while (made < count);
}

template <class T>
void MsgPackDecoder::ReadAll(void* values, std::size_t count) {
    for (T* value = static_cast<T*>(values); count; --count, ++value)
        Read(*value);
}

void MsgPackDecoder::ReadValues(const Field& field, void* values, std::size_t count) {
    // Most fields by far. To ask for them is guessed better than a jump that depends on the kind.
    if (field.kind == FieldKind::kUint32)
        return ReadAll<std::uint32_t>(values, count);
    if (field.kind == FieldKind::kUint64)
        return ReadAll<std::uint64_t>(values, count);
    switch (field.kind) {
        case FieldKind::kUint32:
        case FieldKind::kUint64:
            break;
        case FieldKind::kBool:
            return ReadAll<bool>(values, count);
        case FieldKind::kInt32:
            return ReadAll<std::int32_t>(values, count);
        case FieldKind::kInt64:
            return ReadAll<std::int64_t>(values, count);
        case FieldKind::kFloat32:
            return ReadAll<float>(values, count);
        case FieldKind::kString:
            return ReadAll<std::string>(values, count);
        case FieldKind::kRecord:
            for (char* record = static_cast<char*>(values); count; --count, record += field.record->size)
                ReadRecord(*field.record, record);
    }
}

void MsgPackDecoder::Skip() {
    // Counts the values still to pass instead of descending: depth costs nothing.
    for (std::uint64_t left = 1; left; --left) {
        const std::uint8_t tag = Tag();
        std::uint64_t bytes = 0, values = 0;
        if (tag < 0x80 || tag >= 0xE0 || tag == 0xC0 || tag == 0xC2 || tag == 0xC3)
            continue;
        if (tag < 0x90)
            values = 2 * (tag & 0x0Fu);
        else if (tag < 0xA0)
            values = tag & 0x0Fu;
        else if (tag < 0xC0)
            bytes = tag & 0x1Fu;
        else if (tag == 0xCA || tag == 0xCB)
            bytes = 4u << (tag & 1);
        else if (tag >= 0xCC && tag <= 0xD3)
            bytes = 1u << (tag & 3);
        else if (tag == 0xDA || tag == 0xDB)
            bytes = TakeSize(tag);
        else if (tag == 0xDC || tag == 0xDD)
            values = TakeSize(tag);
        else if (tag == 0xDE || tag == 0xDF)
            values = 2 * TakeSize(tag);
        else
            Fail("a form that the protocol doesn't have");
        Need(bytes + values);
        at_ += bytes;
        left += values;
    }
}

}  // namespace Norwend::Network
