/*
 * Decodes MessagePack from the bytes between at_ and end_ into fields that tables describe.
 * ReadRecord walks a table, ReadField deals with arrays and ReadValue picks the type, going back
 * to ReadRecord for nested records. Bytes are checked by Need before they are used, and bad input
 * ends in a DecodeException, which can leave a record partly filled.
 */
#include "MessageReader.h"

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

// Compares with what is left instead of adding to at_, so a huge length can't carry the pointer
// past the end.
void MessageReader::Need(std::size_t bytes) const {
    if (Left() < bytes)
        Fail("the data ends inside a value");
}

std::uint8_t MessageReader::Tag() {
    Need(1);
    return *at_++;
}

// Values of several bytes come with the most significant first: 01 2C taken as 16 bits is 300.
template <class T>
T MessageReader::Take() {
    Need(sizeof(T));
    const T value = LoadBigEndian<T>(at_);
    at_ += sizeof(T);
    return value;
}

// Returns the value in its widest form along with its kind; whether it fits the field is for the
// caller to check.
MessageReader::Number MessageReader::ReadNumber() {
    const auto unsignedNumber = [](std::uint64_t value) {
        Number n;
        n.kind = Number::kUnsigned;
        n.u = value;
        return n;
    };
    const auto signedNumber = [](std::int64_t value) {
        Number n;
        n.kind = Number::kSigned;
        n.s = value;
        return n;
    };
    const auto floatNumber = [](double value) {
        Number n;
        n.kind = Number::kFloat;
        n.f = value;
        return n;
    };
    const std::uint8_t tag = Tag();
    if (tag < 0x80)
        return unsignedNumber(tag);
    // The tag itself is the value, from E0 for -32 to FF for -1.
    if (tag >= 0xE0)
        return signedNumber(static_cast<std::int8_t>(tag));
    switch (tag) {
        case 0xC0:  // nil counts as nothing
        case 0xC2:
            return unsignedNumber(0);
        case 0xC3:
            return unsignedNumber(1);
        case 0xCA:
            // Taken as an integer so that the bytes can be swapped, then reinterpreted bit by bit.
            return floatNumber(std::bit_cast<float>(Take<std::uint32_t>()));
        case 0xCB:
            return floatNumber(std::bit_cast<double>(Take<std::uint64_t>()));
        case 0xCC:
            return unsignedNumber(Take<std::uint8_t>());
        case 0xCD:
            return unsignedNumber(Take<std::uint16_t>());
        case 0xCE:
            return unsignedNumber(Take<std::uint32_t>());
        case 0xCF:
            return unsignedNumber(Take<std::uint64_t>());
        case 0xD0:
            // The narrow signed cast extends the sign: FE becomes -2, not 254.
            return signedNumber(static_cast<std::int8_t>(Take<std::uint8_t>()));
        case 0xD1:
            return signedNumber(static_cast<std::int16_t>(Take<std::uint16_t>()));
        case 0xD2:
            return signedNumber(static_cast<std::int32_t>(Take<std::uint32_t>()));
        case 0xD3:
            return signedNumber(static_cast<std::int64_t>(Take<std::uint64_t>()));
        default:
            Fail("a number expected");
    }
}

// Accepts any numeric form for any integer field, as long as the value fits: 5 may come as 05, as
// CC 05 or as a float. Empty input passes the shortcut by and fails in Tag.
template <class T>
T MessageReader::ReadInteger() {
    if (at_ != end_ && *at_ < 0x80)  // by far the most frequent form
        return *at_++;
    using Limits = std::numeric_limits<T>;
    const Number number = ReadNumber();
    bool fits;
    T value;
    if (number.kind == Number::kFloat) {
        const double rounded = std::nearbyint(number.f);  // halves to the even neighbour
        // The upper bound is exclusive because 2^digits is exact as a double, while the maximum of
        // a 64-bit type would be rounded up to it. For int32 it is 2147483648. NaN fails both
        // comparisons.
        fits = rounded >= static_cast<double>(Limits::min()) && rounded < std::ldexp(1.0, Limits::digits);
        // Converting a double outside the range of T is undefined, hence the test first.
        value = fits ? static_cast<T>(rounded) : T{};
    } else {
        // in_range compares by value, so -1 is refused for an unsigned field instead of wrapping.
        fits = number.kind == Number::kUnsigned ? std::in_range<T>(number.u) : std::in_range<T>(number.s);
        value = static_cast<T>(number.u);
    }
    if (!fits)
        Fail("a number is outside the range of its field");
    return value;
}

void MessageReader::Read(std::uint32_t& value) {
    value = ReadInteger<std::uint32_t>();
}
void MessageReader::Read(std::int32_t& value) {
    value = ReadInteger<std::int32_t>();
}
void MessageReader::Read(std::uint64_t& value) {
    value = ReadInteger<std::uint64_t>();
}
void MessageReader::Read(std::int64_t& value) {
    value = ReadInteger<std::int64_t>();
}

void MessageReader::Read(bool& value) {
    const Number number = ReadNumber();
    // Anything but zero is true; nil reads as false.
    value = number.kind == Number::kFloat ? number.f != 0 : number.u != 0;
}

void MessageReader::Read(float& value) {
    const Number number = ReadNumber();
    // Large integers lose their low digits here: 16777217 becomes 16777216.
    value = number.kind == Number::kFloat    ? static_cast<float>(number.f)
            : number.kind == Number::kSigned ? static_cast<float>(number.s)
                                             : static_cast<float>(number.u);
}

void MessageReader::Read(std::string& text) {
    const std::uint8_t tag = Tag();
    std::size_t length;
    // The low five bits are the length, so A5 announces 5 bytes. Longer texts need DA or DB; the
    // form D9 is refused.
    if (tag >= 0xA0 && tag < 0xC0)
        length = tag & 0x1F;
    else if (tag == 0xDA)
        length = Take<std::uint16_t>();
    else if (tag == 0xDB)
        length = Take<std::uint32_t>();
    else
        Fail("a text expected");
    // Checked before assign, so a false length can't make it allocate or read beyond the data.
    Need(length);
    text.assign(reinterpret_cast<const char*>(at_), length);
    at_ += length;
    // at_ has already moved by the length on the wire, so a repair that changes the size doesn't
    // disturb what follows.
    if (!Utf8::IsValid(text))
        text = Utf8::Repair(text);
}

std::size_t MessageReader::ReadArrayHeader() {
    const std::uint8_t tag = Tag();
    std::size_t count;
    if (tag >= 0x90 && tag < 0xA0)
        count = tag & 0x0F;
    else if (tag == 0xDC)
        count = Take<std::uint16_t>();
    else if (tag == 0xDD)
        count = Take<std::uint32_t>();
    else
        Fail("an array expected");
    Need(count);  // each element takes a byte or more
    return count;
}

void MessageReader::ReadRecord(const RecordTable& table, void* record) {
    // Limits the recursion through ReadField and ReadValue, and with it the use of the stack.
    if (++depth_ > kDeepest)
        Fail("nested too deep");
    std::size_t left = ReadArrayHeader();
    for (std::uint32_t i = 0; i < table.count; ++i, --left) {
        // Fields are matched by position alone, so a missing one can't be told from the others.
        // With 3 fields in the table, an array of 2 fails at the third.
        if (!left)
            Fail("a record is too short");
        ReadField(table.fields[i], static_cast<char*>(record) + table.fields[i].offset);
    }
    // Additional values at the end are passed over: for a table of 3, an array of 5 has its last 2
    // skipped. Without this the next value would be read from the wrong place.
    for (; left; --left)
        Skip();
    --depth_;
}

void MessageReader::ReadField(const Field& field, void* value) {
    if (!field.array) {
        ReadValue(field, value);
        return;
    }
    std::size_t count = ReadArrayHeader();
    // Grows with what has really arrived: a short message can't claim gigabytes.
    constexpr std::size_t kAtOnce = 4096;
    std::size_t made = 0;
    while (made < count) {
        // For 10000 elements the sizes are 4096, 8192 and 10000; each step is filled before the
        // next is made.
        const std::size_t next = std::min(count, std::max(kAtOnce, 2 * made));
        // Fetched anew each time, since growing may move the elements.
        char* elements = static_cast<char*>(field.array->resize(value, next));
        for (; made < next; ++made)
            ReadValue(field, elements + made * field.array->elementSize);
    }
    // The loop doesn't run for an empty array, so whatever the field held before is cleared here.
    if (!count)
        field.array->resize(value, 0);
}

// The casts are unchecked: the kind in the table must match the real type of the member at that
// offset.
void MessageReader::ReadValue(const Field& field, void* value) {
    switch (field.kind) {
        case FieldKind::kBool:
            return Read(*static_cast<bool*>(value));
        case FieldKind::kUint32:
            return Read(*static_cast<std::uint32_t*>(value));
        case FieldKind::kInt32:
            return Read(*static_cast<std::int32_t*>(value));
        case FieldKind::kUint64:
            return Read(*static_cast<std::uint64_t*>(value));
        case FieldKind::kInt64:
            return Read(*static_cast<std::int64_t*>(value));
        case FieldKind::kFloat32:
            return Read(*static_cast<float*>(value));
        case FieldKind::kString:
            return Read(*static_cast<std::string*>(value));
        case FieldKind::kRecord:
            return ReadRecord(*field.record, value);
    }
}

// Passes over one value with all that it contains. For 92 01 A1 78, the array adds 2 to left, 01
// uses up one, and A1 uses up the other along with its byte 78.
void MessageReader::Skip() {
    // Counts the values still to pass instead of descending: depth costs nothing.
    for (std::uint64_t left = 1; left; --left) {
        const std::uint8_t tag = Tag();
        std::uint64_t bytes = 0, values = 0;
        // These forms are complete in their tag.
        if (tag < 0x80 || tag >= 0xE0 || tag == 0xC0 || tag == 0xC2 || tag == 0xC3)
            continue;
        if (tag < 0x90)
            values = 2 * (tag & 0x0Fu);
        else if (tag < 0xA0)
            values = tag & 0x0Fu;
        else if (tag < 0xC0)
            bytes = tag & 0x1Fu;
        else
            switch (tag) {
                case 0xCC:
                case 0xD0:
                    bytes = 1;
                    break;
                case 0xCD:
                case 0xD1:
                    bytes = 2;
                    break;
                case 0xCA:
                case 0xCE:
                case 0xD2:
                    bytes = 4;
                    break;
                case 0xCB:
                case 0xCF:
                case 0xD3:
                    bytes = 8;
                    break;
                case 0xDA:
                    bytes = Take<std::uint16_t>();
                    break;
                case 0xDB:
                    bytes = Take<std::uint32_t>();
                    break;
                case 0xDC:
                    values = Take<std::uint16_t>();
                    break;
                case 0xDD:
                    values = Take<std::uint32_t>();
                    break;
                case 0xDE:
                    values = 2 * std::uint64_t{Take<std::uint16_t>()};
                    break;
                case 0xDF:
                    // Widened before doubling, as a count of 2^31 or more would wrap in 32 bits.
                    values = 2 * std::uint64_t{Take<std::uint32_t>()};
                    break;
                default:
                    Fail("a form that the protocol doesn't have");
            }
        // Each contained value takes at least a byte, so a header that claims more than is left
        // fails at once.
        Need(bytes + values);
        at_ += bytes;
        left += values;
    }
}

}  // namespace Norwend::Network
