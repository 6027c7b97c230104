/*
 * Decodes files in the protobuf wire format into records that lie in arenas, led by RecordType and
 * WireType. FileReader first notes only where each table of the root lies, then lets several
 * threads read the tables, each thread into its own arena. Reader does the decoding: ReadFields
 * finds the member for a tag, ReadValue converts by kind, and ReadList and ReadMap gather repeated
 * fields. Valid texts point into the bytes of the LoadedFile, so these must stay in place as long
 * as the records. A Failure gathers its path on the way up and leaves as FileError.
 */
#include "WireReader.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cmath>
#include <cstring>
#include <limits>
#include <map>
#include <mutex>
#include <thread>
#include <unordered_map>

#include "engine/Utf8.h"
#include "masterdata/TypeKeys.h"

namespace NorwendData {

namespace {

constexpr int kDeepest = 100;  // real data nests six deep
// Maps up to this size get no slots; their duplicates are found by comparing entries in pairs.
constexpr std::uint32_t kSmallMap = 8;

// The low three bits of a tag, which tell how the value behind it is stored and so how it can be
// skipped.
enum Wire : std::uint32_t { kVarint = 0, kFixed64 = 1, kBytes = 2, kStartGroup = 3, kEndGroup = 4, kFixed32 = 5 };

// Thrown inside the reader only. Each level on the way up puts its part in front of the path:
// ".name", then "[12]", then "ItemTable" give "ItemTable[12].name".
struct Failure {
    std::string why;
    std::string path;
    std::size_t position;
};

class Reader {
public:
    Reader(const std::string& file, Arena& arena)
        : begin_(reinterpret_cast<const std::uint8_t*>(file.data())),
          at_(begin_),
          end_(begin_ + file.size()),
          arena_(arena) {}

    // Moves to another stretch of the same file. begin_ stays, so positions in errors still count
    // from the start of the file.
    void Seek(const std::uint8_t* from, const std::uint8_t* to) {
        at_ = from;
        end_ = to;
    }
    const std::uint8_t* At() const { return at_; }

    struct Tag {
        std::uint32_t number;
        std::uint32_t wire;
    };
    // Number 0: the end of the message.
    Tag NextTag();
    bool NextIs(std::uint32_t number, Tag& tag);  // consumes it then
    void Skip(Tag tag);
    void ReadField(const WireField& field, Tag tag, void* member);
    void* Make(const RecordType& type);
    void ReadRecord(const RecordType& type, void* record);
    // The position is how far reading has got, which may be just behind the value at fault.
    [[noreturn]] void Fail(std::string why) const {
        throw Failure{std::move(why), {}, static_cast<std::size_t>(at_ - begin_)};
    }

    // What Enter saves of the message outside and Leave puts back.
    struct Message {
        const std::uint8_t* outerEnd;
        std::uint32_t group;  // 0: has a length
    };
    Message Enter(Tag tag);
    void Leave(Message message);

private:
    std::size_t Left() const { return static_cast<std::size_t>(end_ - at_); }
    void Need(std::size_t bytes) const {
        if (Left() < bytes)
            Fail("the data ends inside a value");
    }
    template <class T>
    T Fixed() {
        // memcpy is used because values lie at odd addresses. The format stores the low byte
        // first, so this counts on a little-endian machine.
        Need(sizeof(T));
        T value;
        std::memcpy(&value, at_, sizeof value);
        at_ += sizeof value;
        return value;
    }
    // Small numbers at once, those of up to eight bytes without a branch for each.
    std::uint64_t Varint64() {
        std::uint64_t value = 0;
        return ShortVarint(8, value) ? value : LongVarint64();
    }
    std::uint32_t Varint32(bool isSigned = false) {
        std::uint64_t value = 0;
        // Four bytes hold at most 28 bits, so the cast loses nothing. Longer forms go to
        // LongVarint32, which checks the range; ShortVarint hasn't moved at_ when it returns
        // false.
        return ShortVarint(4, value) ? static_cast<std::uint32_t>(value) : LongVarint32(isSigned);
    }
    bool ShortVarint(unsigned most, std::uint64_t& value);
    std::uint64_t LongVarint64();
    std::uint32_t LongVarint32(bool isSigned);
    std::uint32_t Length();

    std::uint32_t ReadUint32(Tag tag);
    std::int32_t ReadInt32(Tag tag);
    std::uint64_t ReadInteger64(Tag tag, bool isSigned);
    float ReadFloat(Tag tag);
    double ReadDouble(Tag tag);
    Text ReadText(Tag tag);
    DateTime ReadDate(Tag tag);
    void ReadEnum(const WireType& type, Tag tag, void* value);
    void ReadValue(const WireType& type, Tag tag, void* value);

    void ReadFields(const RecordType& type, void* record, std::uint32_t include, const RecordType* derived);
    void ReadRecordMember(const WireType& type, Tag tag, void* member);
    void ReadTracked(const WireType& type, Tag tag, void* member);
    void ReadList(const WireType& type, Tag tag, void* member);
    void ReadMap(const WireType& type, Tag tag, void* member);
    void ReadEntry(const WireType& type, Tag tag, void* entry);
    void Index(const WireType& type, RawMap& map, std::uint32_t known);
    char* Grow(const void* member, const void* old, std::size_t count, std::size_t more, std::size_t size);
    static bool IsPacked(const WireType& element, Tag tag);
    std::uint32_t CountPacked(const WireType& element) const;
    std::uint32_t CountRun(const WireType& element, Tag first);

    const std::uint8_t* const begin_;
    const std::uint8_t* at_;
    const std::uint8_t* end_;
    std::uint32_t group_ = 0;  // the number of the group being read
    // Not lowered again after a failure, as a Reader isn't used any further then.
    int depth_ = 0;
    Arena& arena_;
    // Record number 1 lies at index 0. Work makes a new Reader for each table, so there the
    // numbers begin anew with every table.
    std::vector<const void*> tracked_;
    std::unordered_map<const void*, std::size_t> rooms_;  // for how many elements, of collections that have grown
};

// ---- Numbers

[[gnu::always_inline]] inline bool Reader::ShortVarint(unsigned most, std::uint64_t& value) {
    // Eight bytes are loaded at once below, so closer to the end the long forms take over, which
    // check byte by byte.
    if (Left() < sizeof value)
        return false;
    if (*at_ < 0x80) {
        value = *at_++;
        return true;
    }
    std::memcpy(&value, at_, sizeof value);
    // Marks the bytes whose top bit is clear; the lowest mark is the last byte of this number. For
    // AC 02 that is bit 15, so bits is 16 and two bytes are used. Without a mark bits is 65, which
    // is more than any limit allows.
    const std::uint64_t ends = ~value & 0x8080808080808080;
    const auto bits = static_cast<unsigned>(std::countr_zero(ends)) + 1;  // up to the end of the last byte
    if (bits > 8 * most)
        return false;
    at_ += bits / 8;
    // Cuts off the bytes behind the number and clears the top bit of each one left. Numbers of one
    // byte are done above, so the shift is at most 48.
    value &= (~std::uint64_t{0} >> (64 - bits)) & 0x7F7F7F7F7F7F7F7F;
    // Closes the gaps left by the top bits: groups of 7 bits become 14, then 28, then 56. AC 02
    // comes in as 0x022C and is 0x012C after the first step, which is 300.
    value = (value & 0x007F007F007F007F) | (value & 0x7F007F007F007F00) >> 1;
    value = (value & 0x00003FFF00003FFF) | (value & 0x3FFF00003FFF0000) >> 2;
    value = (value & 0x000000000FFFFFFF) | (value & 0x0FFFFFFF00000000) >> 4;
    return true;
}

std::uint64_t Reader::LongVarint64() {
    std::uint64_t value = 0;
    for (unsigned shift = 0; shift < 70; shift += 7) {
        Need(1);
        const std::uint64_t byte = *at_++;
        // Nine bytes have filled 63 bits, so the tenth has room for a single one.
        if (shift == 63 && byte > 1)
            break;
        value |= (byte & 0x7F) << shift;
        if (byte < 0x80)
            return value;
    }
    Fail("a number is too long");
}

std::uint32_t Reader::LongVarint32(bool isSigned) {
    std::uint32_t value = 0;
    for (unsigned shift = 0; shift < 28; shift += 7) {
        Need(1);
        const std::uint32_t byte = *at_++;
        value |= (byte & 0x7F) << shift;
        if (byte < 0x80)
            return value;
    }
    Need(1);
    // Four bytes have filled 28 bits, so the fifth may add only four more: below 0x10 it fits and
    // also ends the number.
    const std::uint32_t last = *at_++;
    value |= last << 28;
    if (last < 0x10)
        return value;
    // The ten bytes of a negative number.
    static constexpr std::uint8_t kRest[] = {0xFF, 0xFF, 0xFF, 0xFF, 0x01};
    // A negative number is stored with its sign extended to 64 bits: -1 is nine times FF and then
    // 01. The low 32 bits are already in value, so the last five bytes are only compared and
    // passed over.
    if (isSigned && last >= 0xF0 && Left() >= sizeof kRest && std::memcmp(at_, kRest, sizeof kRest) == 0) {
        at_ += sizeof kRest;
        return value;
    }
    Fail("a number is too large for its field");
}

std::uint32_t Reader::Length() {
    const std::uint32_t length = Varint32();
    // Measured against the end of the message being read, not of the file, so an inner message
    // can't reach beyond its outer one.
    if (length > Left())
        Fail("a length runs past the end");
    return length;
}

// Takes each of the three forms in which a number may be stored, whatever the size of the member;
// the wide form only if its value fits. ReadInt32 does the same for signed ones.
std::uint32_t Reader::ReadUint32(Tag tag) {
    if (tag.wire == kVarint) [[likely]]
        return Varint32();
    if (tag.wire == kFixed32)
        return Fixed<std::uint32_t>();
    if (tag.wire != kFixed64)
        Fail("a number expected");
    const auto value = Fixed<std::uint64_t>();
    if (value > std::numeric_limits<std::uint32_t>::max())
        Fail("a number is too large for its field");
    return static_cast<std::uint32_t>(value);
}

std::int32_t Reader::ReadInt32(Tag tag) {
    if (tag.wire == kVarint) [[likely]]
        return static_cast<std::int32_t>(Varint32(true));
    if (tag.wire == kFixed32)
        return Fixed<std::int32_t>();
    if (tag.wire != kFixed64)
        Fail("a number expected");
    const auto value = Fixed<std::int64_t>();
    if (value != static_cast<std::int32_t>(value))
        Fail("a number is too large for its field");
    return static_cast<std::int32_t>(value);
}

std::uint64_t Reader::ReadInteger64(Tag tag, bool isSigned) {
    if (tag.wire == kVarint)
        return Varint64();
    if (tag.wire == kFixed64)
        return Fixed<std::uint64_t>();
    if (tag.wire != kFixed32)
        Fail("a number expected");
    // Four bytes must be widened according to the sign of the member: FF FF FF FF is -1 when
    // signed and 4294967295 when not.
    return isSigned ? static_cast<std::uint64_t>(std::int64_t{Fixed<std::int32_t>()}) : Fixed<std::uint32_t>();
}

float Reader::ReadFloat(Tag tag) {
    if (tag.wire == kFixed32) [[likely]]
        return Fixed<float>();
    if (tag.wire != kFixed64)
        Fail("a fraction expected");
    const auto value = Fixed<double>();
    const auto narrow = static_cast<float>(value);
    // An infinity that stands in the file is kept; one that only comes from narrowing is refused.
    if (std::isinf(narrow) && !std::isinf(value))
        Fail("a number is too large for its field");
    return narrow;
}

double Reader::ReadDouble(Tag tag) {
    if (tag.wire == kFixed64)
        return Fixed<double>();
    if (tag.wire != kFixed32)
        Fail("a fraction expected");
    return Fixed<float>();
}

Text Reader::ReadText(Tag tag) {
    if (tag.wire != kBytes)
        Fail("a text expected");
    const std::uint32_t length = Length();
    const std::string_view text(reinterpret_cast<const char*>(at_), length);
    at_ += length;
    // Valid text stays where it is in the file and costs no copy. A repaired one may have another
    // length, so it gets its own room in the arena.
    if (Utf8::IsValid(text)) [[likely]]
        return text;
    const std::string repaired = Utf8::Repair(text);
    auto* copy = static_cast<char*>(arena_.Take(repaired.size() + 1));
    std::memcpy(copy, repaired.data(), repaired.size());
    return std::string_view(copy, repaired.size());
}

DateTime Reader::ReadDate(Tag tag) {
    // Ticks in one unit, by the number of the unit: from a day at 0 down to a single tick at 5.
    constexpr std::int64_t kTicks[] = {DateTime::kTicksPerDay, 36'000'000'000, 600'000'000, 10'000'000, 10'000, 1};
    // Stands in place of a unit when the date is the first or last possible one: the count is then
    // -1 or 1.
    constexpr std::int32_t kLimit = 15;
    std::int64_t value = 0;
    std::int32_t unit = 5;
    if (tag.wire == kFixed64) {
        value = Fixed<std::int64_t>();
        // The two extreme numbers mean the ends of the range. They are brought into the form that
        // a message uses, so that one test below serves both.
        if (value == std::numeric_limits<std::int64_t>::max() || value == std::numeric_limits<std::int64_t>::min()) {
            value = value > 0 ? 1 : -1;
            unit = kLimit;
        }
    } else if (tag.wire == kBytes || tag.wire == kStartGroup) {
        // Either part may be missing from the message: without a unit the count is in days,
        // without a count it is 0. An empty message is therefore the Unix epoch.
        unit = 0;
        const Message message = Enter(tag);
        for (Tag part = NextTag(); part.number; part = NextTag())
            if (part.number == 1) {
                if (part.wire != kVarint)
                    Fail("a date's count expected");
                const std::uint64_t zigzag = Varint64();
                // The lowest bit holds the sign: 0, 1, 2, 3 stand for 0, -1, 1, -2. The right half
                // is all ones for an odd number and then flips the bits of the left.
                value = static_cast<std::int64_t>(zigzag >> 1 ^ (~(zigzag & 1) + 1));
            } else if (part.number == 2) {
                unit = ReadInt32(part);
            } else {
                Skip(part);
            }
        Leave(message);
    } else {
        Fail("a date expected");
    }
    if (unit == kLimit && (value == 1 || value == -1))
        return {value == 1 ? DateTime::kLast : 0};
    std::int64_t ticks;
    // The unit must be tested first, as it is the index into kTicks. The multiplication can leave
    // 64 bits when many days are counted, hence the checked arithmetic.
    if (unit < 0 || unit > 5 || __builtin_mul_overflow(value, kTicks[unit], &ticks) ||
        __builtin_add_overflow(ticks, DateTime::kUnixEpoch, &ticks) || ticks < 0 || ticks > DateTime::kLast)
        Fail("a date that doesn't exist");
    return {ticks};
}

void Reader::ReadEnum(const WireType& type, Tag tag, void* value) {
    const std::int32_t number = ReadInt32(tag);
    // A number that the enumeration doesn't know is refused rather than stored.
    for (const EnumValue& known : type.values)
        if (static_cast<std::int32_t>(known.value) == number) {
            std::memcpy(value, &number, sizeof number);
            return;
        }
    Fail(std::string(type.name) + " has no value " + std::to_string(number));
}

// ---- Messages

Reader::Tag Reader::NextTag() {
    // Running out of data looks like an end even inside a group. group_ is still set then, and
    // Leave fails on it.
    if (at_ == end_)
        return {0, 0};
    const std::uint32_t tag = Varint32();
    // For example 0x52 is field 10 with wire type 2.
    const std::uint32_t number = tag >> 3, wire = tag & 7;
    if (!number)
        Fail("a field without a number");
    if (wire == kEndGroup) {
        if (number != group_)
            Fail("the end of another group");
        // Tells Leave that the end of the group was seen.
        group_ = 0;
        return {0, kEndGroup};
    }
    return {number, wire};
}

bool Reader::NextIs(std::uint32_t number, Tag& tag) {
    if (at_ == end_)
        return false;
    const auto* before = at_;
    const std::uint32_t next = Varint32();
    // The end tag of the group around may have this very number. It isn't one more element and
    // must stay for NextTag.
    if (next >> 3 == number && (next & 7) != kEndGroup) {
        tag = {number, next & 7};
        return true;
    }
    at_ = before;
    return false;
}

Reader::Message Reader::Enter(Tag tag) {
    // Messages are read by recursion, so this also limits how much of the stack a file can use.
    if (++depth_ > kDeepest)
        Fail("nested too deep");
    Message message{end_, group_};
    if (tag.wire == kBytes) {
        const std::uint32_t length = Length();
        // From here on each check for enough data measures against this message. With group_ at 0,
        // an end tag inside it is an error.
        end_ = at_ + length;
        group_ = 0;
    } else if (tag.wire == kStartGroup) {
        // The length of a group isn't known, so end_ stays as it is and only the matching end tag
        // closes it.
        group_ = tag.number;
    } else {
        Fail("a record expected");
    }
    return message;
}

void Reader::Leave(Message message) {
    // Doesn't move at_: callers must have read or skipped to the end of the message before.
    if (group_)
        Fail("a group without an end");
    end_ = message.outerEnd;
    group_ = message.group;
    --depth_;
}

void Reader::Skip(Tag tag) {
    switch (tag.wire) {
        case kVarint:
            Varint64();
            break;
        case kFixed64:
            Fixed<std::uint64_t>();
            break;
        case kBytes:
            // Length() moves at_ itself. The right side of += is evaluated first since C++17, so
            // the length is added to the place behind it.
            at_ += Length();
            break;
        case kStartGroup: {
            const Message message = Enter(tag);
            // A group has no length to jump over, so its fields are skipped one by one, with inner
            // groups by recursion.
            for (Tag part = NextTag(); part.number; part = NextTag())
                Skip(part);
            Leave(message);
            break;
        }
        case kFixed32:
            Fixed<std::uint32_t>();
            break;
        default:
            Fail("an unknown kind of field");
    }
}

// ---- Values

void Reader::ReadValue(const WireType& type, Tag tag, void* value) {
    switch (type.kind) {
        case WireKind::kBool: {
            const std::uint32_t number = ReadUint32(tag);
            if (number > 1)
                Fail("neither true nor false");
            *static_cast<bool*>(value) = number;
            break;
        }
        case WireKind::kUint8: {
            const std::uint32_t number = ReadUint32(tag);
            if (number > 0xFF)
                Fail("a number is too large for its field");
            *static_cast<std::uint8_t*>(value) = static_cast<std::uint8_t>(number);
            break;
        }
        case WireKind::kInt16: {
            const std::int32_t number = ReadInt32(tag);
            if (number != static_cast<std::int16_t>(number))
                Fail("a number is too large for its field");
            *static_cast<std::int16_t*>(value) = static_cast<std::int16_t>(number);
            break;
        }
        case WireKind::kInt32:
            *static_cast<std::int32_t*>(value) = ReadInt32(tag);
            break;
        case WireKind::kUint32:
            *static_cast<std::uint32_t*>(value) = ReadUint32(tag);
            break;
        case WireKind::kInt64:
        case WireKind::kUint64:
            *static_cast<std::uint64_t*>(value) = ReadInteger64(tag, type.kind == WireKind::kInt64);
            break;
        case WireKind::kFloat:
            *static_cast<float*>(value) = ReadFloat(tag);
            break;
        case WireKind::kDouble:
            *static_cast<double*>(value) = ReadDouble(tag);
            break;
        case WireKind::kEnum:
            ReadEnum(type, tag, value);
            break;
        case WireKind::kText:
            *static_cast<Text*>(value) = ReadText(tag);
            break;
        case WireKind::kDateTime:
            *static_cast<DateTime*>(value) = ReadDate(tag);
            break;
        case WireKind::kOptional:
            ReadValue(*type.value, tag, type.engage(value));
            break;
        case WireKind::kRecord: {
            // A record held by value starts over when its field comes again, whereas
            // ReadRecordMember goes on filling the one that is there.
            std::memcpy(value, type.record->start(), type.record->size);
            const Message message = Enter(tag);
            ReadRecord(*type.record, value);
            Leave(message);
            break;
        }
        case WireKind::kPair:
            ReadEntry(type, tag, value);
            break;
        case WireKind::kRecordPointer:
            ReadRecordMember(type, tag, value);
            break;
        case WireKind::kList:
            ReadList(type, tag, value);
            break;
        case WireKind::kMap:
            ReadMap(type, tag, value);
            break;
    }
}

void Reader::ReadField(const WireField& field, Tag tag, void* member) {
    // Tracking is a property of the field, not of its type. Elements of lists and maps go straight
    // to ReadValue and so aren't tracked themselves.
    if (field.tracked)
        ReadTracked(*field.type, tag, member);
    else
        ReadValue(*field.type, tag, member);
}

void* Reader::Make(const RecordType& type) {
    // The copied start value may hold pointers to start values that other records share.
    // ReadRecordMember swaps such a pointer for a new record before it writes through it.
    void* record = arena_.Take(type.size);
    std::memcpy(record, type.start(), type.size);
    return record;
}

// A second occurrence fills the same record further. One that is still the shared start value gets its own first.
void Reader::ReadRecordMember(const WireType& type, Tag tag, void* member) {
    auto& pointer = *static_cast<void**>(member);
    if (!pointer || pointer == type.record->start())
        pointer = Make(*type.record);
    const Message message = Enter(tag);
    ReadRecord(*type.record, pointer);
    Leave(message);
}

// Key 1 names a record that was read before; key 2 numbers a new one, which follows in field 10.
void Reader::ReadTracked(const WireType& type, Tag tag, void* member) {
    auto& pointer = *static_cast<const void**>(member);
    std::size_t newKey = 0;
    const Message message = Enter(tag);
    for (Tag part = NextTag(); part.number; part = NextTag()) {
        if (part.number == 1) {
            const auto key = static_cast<std::size_t>(ReadInt32(part));
            // A negative number becomes a huge one in the cast and fails here too.
            if (key < 1 || key > tracked_.size())
                Fail("a record that wasn't there before");
            pointer = tracked_[key - 1];
        } else if (part.number == 2) {
            newKey = static_cast<std::size_t>(ReadInt32(part));
            // Numbers must follow each other without a gap, as the place in tracked_ is the number
            // less one.
            if (newKey != tracked_.size() + 1)
                Fail("a record out of its order");
        } else if (part.number == 10) {
            ReadRecordMember(type, part, member);
            // Listed only once it is read, so nothing inside the record can refer back to it. If
            // field 10 comes again, it fills the same record further; the list has grown by then
            // and the test keeps it from being listed twice.
            if (newKey && newKey == tracked_.size() + 1)
                tracked_.push_back(pointer);
        } else {
            Skip(part);
        }
    }
    Leave(message);
}

void Reader::ReadRecord(const RecordType& type, void* record) {
    if (type.base)
        ReadFields(*type.base, record, type.include, &type);
    else
        ReadFields(type, record, 0, nullptr);
}

// Walks through all types, which is affordable because it is asked only about numbers that the
// base doesn't know.
static bool IsKindOf(const RecordType& base, std::uint32_t include) {
    return std::any_of(kTypeKeys, kTypeKeys + kTypeKeyCount, [&](const TypeKey& known) {
        const RecordType* record = known.type ? known.type->record : nullptr;
        return record && record->base == &base && record->include == include;
    });
}

// The fields of a message; for a derived record, those of its base with its own inside the field `include`.
void Reader::ReadFields(const RecordType& type, void* record, std::uint32_t include, const RecordType* derived) {
    // Lets the catch below put the name of the member into the path. Null between fields, where a
    // failure belongs to the message itself.
    const WireField* reading = nullptr;
    bool isDerived = !derived;
    try {
        for (Tag tag = NextTag(); tag.number; tag = NextTag()) {
            if (derived && tag.number == include) {
                isDerived = true;
                const Message message = Enter(tag);
                // The same record is passed on: offsets of the derived fields count from the start
                // of the whole record, like those of its base.
                ReadFields(*derived, record, 0, nullptr);
                Leave(message);
                continue;
            }
            // For a base that can't stand alone, the field with the derived part must come before
            // all others; any other field that comes first fails here.
            if (!isDerived && !type.canCreate)
                Fail(std::string(type.name) + " can't be made by itself");
            const WireField* const field = type.Find(tag.number);
            if (!field) {
                // Unknown fields are skipped, but not one that holds another derived kind: the row
                // would then lack its own part without a sign of it.
                if (derived && IsKindOf(type, tag.number))
                    Fail("another kind of record than " + std::string(derived->name));
                Skip(tag);
                continue;
            }
            reading = field;
            void* const member = static_cast<char*>(record) + field->offset;
            if (tag.wire == kVarint && field->type->kind == WireKind::kUint32)  // most fields are
                *static_cast<std::uint32_t*>(member) = Varint32();
            else
                ReadField(*field, tag, member);
            reading = nullptr;
        }
    } catch (Failure& failure) {
        if (reading)
            failure.path = std::string(".") + reading->name + failure.path;
        throw;
    }
    // An empty message ends here as well when a derived record is wanted.
    if (!isDerived)
        Fail("no " + std::string(derived->name));
}

// ---- Collections

struct KeyReader {
    const WireType& type;
    // Brings keys of different widths to 64 bits, so that one comparison and one hash serve them
    // all. Signed ones keep their sign, which makes -1 all ones.
    std::uint64_t Number(const void* key) const {
        switch (type.kind) {
            case WireKind::kUint8:
                return *static_cast<const std::uint8_t*>(key);
            case WireKind::kInt32:
            case WireKind::kEnum:
                return static_cast<std::uint64_t>(std::int64_t{*static_cast<const std::int32_t*>(key)});
            case WireKind::kUint32:
                return *static_cast<const std::uint32_t*>(key);
            // Reads eight bytes, so a narrower kind of key needs a case of its own above.
            default:
                return *static_cast<const std::uint64_t*>(key);
        }
    }
    std::string Name(const void* key) const {
        if (type.kind == WireKind::kText)
            return static_cast<const Text*>(key)->Str();
        // Makes a signed key readable again: -1 instead of 18446744073709551615.
        const bool isSigned = type.kind == WireKind::kInt32 || type.kind == WireKind::kEnum;
        return isSigned ? std::to_string(static_cast<std::int64_t>(Number(key))) : std::to_string(Number(key));
    }
    std::uint32_t Hash(const void* key) const {
        return type.kind == WireKind::kText ? HashKey(static_cast<const Text*>(key)->View()) : HashKey(Number(key));
    }
    bool Same(const void* a, const void* b) const {
        return type.kind == WireKind::kText ? *static_cast<const Text*>(a) == *static_cast<const Text*>(b)
                                            : Number(a) == Number(b);
    }
};

// Tells of a failure in which row it is.
template <class Read, class Name>
void InRow(Read read, Name name) {
    // The name is made only after a failure, so rows that read well cost no string.
    try {
        read();
    } catch (Failure& failure) {
        failure.path = "[" + name() + "]" + failure.path;
        throw;
    }
}

// Room for more elements behind those that are there. What comes in many pieces moves rarely.
char* Reader::Grow(const void* member, const void* old, std::size_t count, std::size_t more, std::size_t size) {
    if (!count)
        return static_cast<char*>(arena_.Take(more * size + 1));
    // The first piece gets just the room it needs and isn't entered here, so the second one moves
    // the collection. Ten elements with three more move to room for 20, and seven further ones
    // then fit without a move.
    std::size_t& room = rooms_[member];
    if (count + more <= room)
        return static_cast<char*>(const_cast<void*>(old));
    room = std::max(2 * count, count + more);
    void* moved = arena_.Take(room * size + 1);
    // Elements are moved as plain bytes, which their types must allow.
    std::memcpy(moved, old, count * size);
    return static_cast<char*>(moved);
}

// Numbers come one by one or packed into blocks, also both in one list.
bool Reader::IsPacked(const WireType& element, Tag tag) {
    // Relies on WireKind listing the kinds that can be packed up to kEnum. The wire type alone
    // doesn't tell, since texts and records come as kBytes too.
    return tag.wire == kBytes && element.kind <= WireKind::kEnum;
}
std::uint32_t Reader::CountPacked(const WireType& element) const {
    // Gives an upper bound, enough to take room. A float has four bytes, rounded up for one that
    // is cut off. Other numbers are counted by their last bytes, those below 0x80, and one is
    // added for the same reason: three numbers count as four.
    if (element.kind == WireKind::kFloat)
        return static_cast<std::uint32_t>((end_ - at_ + 3) / 4);
    return static_cast<std::uint32_t>(std::count_if(at_, end_, [](std::uint8_t byte) { return byte < 0x80; }) + 1);
}
std::uint32_t Reader::CountRun(const WireType& element, Tag tag) {
    // Goes over the run once without decoding it, so that Grow can make room for all of it at
    // once, and then returns to the start. Fields of the same number further on are a piece of
    // their own.
    const auto* before = at_;
    const std::uint32_t number = tag.number;
    std::uint32_t count = 0;
    do {
        if (IsPacked(element, tag)) {
            const Message block = Enter(tag);
            count += CountPacked(element);
            // Leave wouldn't move on by itself, so the block is passed over here.
            at_ = end_;
            Leave(block);
        } else {
            Skip(tag);
            ++count;
        }
    } while (NextIs(number, tag));
    at_ = before;
    return count;
}

void Reader::ReadList(const WireType& type, Tag tag, void* member) {
    auto& list = *static_cast<RawList*>(member);
    const WireType& element = *type.value;
    const std::uint32_t number = tag.number;
    char* const elements = Grow(member, list.data, list.count, CountRun(element, tag), element.size);
    // New elements go behind those of earlier pieces, so a list may be spread over the message.
    char* at = elements + std::size_t{list.count} * element.size;
    do {
        if (IsPacked(element, tag)) {
            const Message block = Enter(tag);
            // Values in a block have no tags, so ReadValue gets one that is made up to match how
            // they are packed.
            for (; at_ != end_; at += element.size)
                ReadValue(element, {number, element.kind == WireKind::kFloat ? kFixed32 : kVarint}, at);
            Leave(block);
            continue;
        }
        // ReadValue counts on this: a pointer must be null and an inner list must have the count 0
        // before it is filled for the first time.
        std::memset(at, 0, element.size);
        InRow([&] { ReadValue(element, tag, at); },
              [&] { return std::to_string(static_cast<std::size_t>(at - elements) / element.size); });
        at += element.size;
    } while (NextIs(number, tag));
    // Counted from what was read, as CountRun may have taken room for more than a packed block
    // holds.
    list = {elements, static_cast<std::uint32_t>((at - elements) / element.size)};
}

void Reader::ReadEntry(const WireType& type, Tag tag, void* entry) {
    void* value = static_cast<char*>(entry) + type.valueOffset;
    const Message message = Enter(tag);
    // Either part may be missing and then stays as the caller left it; ReadList and ReadMap zero
    // the entry before.
    for (Tag part = NextTag(); part.number; part = NextTag())
        if (part.number == 1)
            ReadValue(*type.key, part, entry);
        else if (part.number == 2)
            ReadValue(*type.value, part, value);
        else
            Skip(part);
    Leave(message);
}

void Reader::ReadMap(const WireType& type, Tag tag, void* member) {
    auto& map = *static_cast<RawMap*>(member);
    // An entry is a message, so each field counts for exactly one, and `more` can be added to the
    // count as it is.
    const std::uint32_t known = map.count, more = CountRun(type, tag), number = tag.number;
    const std::size_t size = type.entrySize;
    char* const entries = Grow(member, map.entries, known, more, size);
    char* at = entries + known * size;
    std::memset(at, 0, more * size);
    do {
        InRow([&] { ReadEntry(type, tag, at); }, [&] { return KeyReader{*type.key}.Name(at); });
        // Only a text shows that its key was missing; a number is simply 0 then.
        if (type.key->kind == WireKind::kText && reinterpret_cast<const Text*>(at)->IsAbsent())
            Fail("an entry without a key");
        at += size;
    } while (NextIs(number, tag));
    // Entries and count must be in place first, as Index works on the map itself.
    map.entries = entries;
    map.count += more;
    Index(type, map, known);
}

// `known`: how many entries are there from earlier pieces.
void Reader::Index(const WireType& type, RawMap& map, std::uint32_t known) {
    const KeyReader keys{*type.key};
    const auto* entries = static_cast<const char*>(map.entries);
    const std::size_t size = type.entrySize;
    // With so few entries it is enough to compare each new one with all those before it.
    if (map.count <= kSmallMap) {
        for (std::size_t i = known; i < map.count; ++i)
            for (std::size_t j = 0; j < i; ++j)
                if (keys.Same(entries + i * size, entries + j * size))
                    Fail("the key " + keys.Name(entries + i * size) + " stands twice");
        return;
    }
    auto* slots = const_cast<std::uint32_t*>(map.slots);
    // There are at least twice as many slots as entries, so a search always meets an empty one.
    // Nine entries get 32 slots with mask 31, which serve up to 16 entries before new ones are
    // made.
    if (!slots || map.count * 2 > map.mask + 1) {
        const std::uint32_t slotCount = std::bit_ceil(map.count * 2);
        slots = static_cast<std::uint32_t*>(arena_.Take(slotCount * sizeof(std::uint32_t)));
        std::memset(slots, 0, slotCount * sizeof(std::uint32_t));
        map.slots = slots;
        map.mask = slotCount - 1;
        // The new slots are empty, so entries from earlier pieces must go in again.
        known = 0;
    }
    for (std::uint32_t i = known; i < map.count; ++i) {
        const char* entry = entries + i * size;
        // The mask replaces a division because the number of slots is a power of two. A taken slot
        // sends the search on to the next, and past the last to the first.
        std::uint32_t slot = keys.Hash(entry) & map.mask;
        for (; slots[slot]; slot = (slot + 1) & map.mask)
            if (keys.Same(entry, entries + (slots[slot] - 1) * size))
                Fail("the key " + keys.Name(entry) + " stands twice");
        // Holds the index plus one, since 0 marks an empty slot.
        slots[slot] = i + 1;
    }
}

// ---- A whole file

// One table with the places in the file that fill it, in their order.
struct Table {
    const WireField* field;
    void* member;
    struct Run {
        std::uint32_t wire;  // of its first field, whose tag is already read
        const std::uint8_t *from, *to;
    };
    // The rows of a table may stand in several places of the file; each place is one run.
    std::vector<Run> runs;
    // The bytes of all runs, by which the work is put in order.
    std::size_t size = 0;
};

class FileReader {
public:
    explicit FileReader(LoadedFile& file) : file_(file) {}

    void Read(const RecordType& root) {
        file_.arenas.resize(1);
        Reader reader(file_.bytes, file_.arenas[0]);
        file_.root = reader.Make(root);
        if (root.base)  // inside the message of another one, whose fields aren't its own
            return reader.ReadRecord(root, file_.root);
        Collect(reader, root, file_.root);
        // Large tables go first, so that no thread starts on a big one when the others are done.
        // The stable sort keeps equal ones in file order, and with it the index by which failures
        // are compared.
        std::stable_sort(tables_.begin(), tables_.end(),
                         [](const Table& a, const Table& b) { return a.size > b.size; });
        ReadTables();
    }

private:
    // Containers inside the root are opened at once: their tables stand beside its own.
    void Collect(Reader& reader, const RecordType& type, void* record) {
        for (auto tag = reader.NextTag(); tag.number; tag = reader.NextTag()) {
            const WireField* const field = type.Find(tag.number);
            if (!field) {
                reader.Skip(tag);
                continue;
            }
            void* member = static_cast<char*>(record) + field->offset;
            if (field->type->kind == WireKind::kRecordPointer) {
                // Opened here, before there are threads, so that each table later has a fixed
                // member of its own to write to.
                auto& container = *static_cast<void**>(member);
                if (!container)
                    container = reader.Make(*field->type->record);
                const auto message = reader.Enter(tag);
                Collect(reader, *field->type->record, container);
                reader.Leave(message);
                continue;
            }
            // The tag is already read, so the run begins behind it, and its wire type has to be
            // kept beside it.
            const auto* from = reader.At();
            const std::uint32_t number = tag.number, wire = tag.wire;
            do {
                reader.Skip(tag);
            } while (reader.NextIs(number, tag));
            AddRun(*field, member, wire, from, reader.At());
        }
    }

    void AddRun(const WireField& field, void* member, std::uint32_t wire, const std::uint8_t* from,
                const std::uint8_t* to) {
        // The address of the member identifies a table; a field number could mean another table in
        // another container.
        auto table = std::find_if(tables_.begin(), tables_.end(), [&](const Table& t) { return t.member == member; });
        if (table == tables_.end())
            table = tables_.insert(table, {&field, member, {}, 0});
        table->runs.push_back({wire, from, to});
        table->size += static_cast<std::size_t>(to - from);
    }

    void ReadTables() {
        const std::size_t total = file_.bytes.size();
        // Small files are read by this thread alone, others by up to eight with this one included.
        // hardware_concurrency() may give 0, hence the inner max.
        const std::size_t threads =
            total < 100'000 ? 1 : std::min<std::size_t>(8, std::max(1u, std::thread::hardware_concurrency()));
        // All arenas must exist before a thread starts, since each keeps a reference to its own.
        // Arena 0 holds the root and its containers; thread i takes arena i + 1.
        file_.arenas.resize(1 + threads);
        std::vector<std::thread> helpers;
        for (std::size_t i = 1; i < threads; ++i)
            helpers.emplace_back([this, i] { Work(file_.arenas[i + 1]); });
        Work(file_.arenas[1]);
        // failures_ is read below without the lock, so all helpers have to be done first.
        for (auto& helper : helpers)
            helper.join();
        for (const auto& [table, failure] : failures_)  // the same one every time
            throw FileError(failure.path + " at byte " + std::to_string(failure.position) + ": " + failure.why);
    }

    void Work(Arena& arena) {
        // Taking an index and moving on is one atomic step, so no table is read twice. A failure
        // ends only its own table.
        for (std::size_t i = next_++; i < tables_.size(); i = next_++) {
            const Table& table = tables_[i];
            // Depth, group and tracked records start afresh for each table.
            Reader reader(file_.bytes, arena);
            // An exception that left a helper thread would end the whole program, so it is noted
            // here and ReadTables throws later.
            try {
                for (const auto& run : table.runs) {
                    reader.Seek(run.from, run.to);
                    // Stands in for the first tag of the run, which Collect has consumed.
                    for (Reader::Tag tag{table.field->number, run.wire}; tag.number; tag = reader.NextTag())
                        reader.ReadField(*table.field, tag, table.member);
                }
            } catch (Failure& failure) {
                failure.path = table.field->name + failure.path;
                Note(i, std::move(failure));
            } catch (const std::bad_alloc&) {
                Note(i, {"there isn't enough memory", table.field->name, 0});
            }
        }
    }

    void Note(std::size_t table, Failure failure) {
        const std::lock_guard lock(lock_);
        failures_.emplace(table, std::move(failure));
    }

    LoadedFile& file_;
    std::vector<Table> tables_;
    std::atomic<std::size_t> next_{0};
    std::mutex lock_;
    std::map<std::size_t, Failure> failures_;
};

}  // namespace

std::unique_ptr<LoadedFile> ReadFile(const RecordType& root, std::string bytes) {
    auto file = std::make_unique<LoadedFile>();
    // The bytes must be in their final place before reading starts, as the Reader and the texts
    // point into them.
    file->bytes = std::move(bytes);
    try {
        FileReader(*file).Read(root);
    } catch (const Failure& failure) {
        // Failures in tables have already become FileError in ReadTables. Those that arrive here
        // come from walking through the root, or from a root that has a base.
        throw FileError(root.name + failure.path + " at byte " + std::to_string(failure.position) + ": " + failure.why);
    }
    return file;
}

}  // namespace NorwendData
