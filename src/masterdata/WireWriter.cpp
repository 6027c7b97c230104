/*
 * Turns a record in memory into bytes of the Protocol Buffers wire format, led by the RecordType
 * and WireType tables instead of code for each record. Record walks the fields, Member decides
 * whether a field is written, and Value encodes it by its kind, going back through Message and
 * Record for whatever is nested. They append to one string, so the order of calls is the order of
 * the bytes. The numbers of tracked records belong to one Writer, and WriteFile makes a new one
 * for each file.
 */
#include "WireWriter.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <unordered_map>

namespace NorwendData {

namespace {

class Writer {
public:
    std::string out;

    // Fields in ascending order; what a member's kind counts as nothing is left out.
    void Record(const RecordType& type, const void* record) {
        // The derived part comes first, wrapped in a message numbered `include`; the base's fields
        // follow unwrapped. Both are read from the same address, so the offsets of the base's
        // table must hold inside the derived record too.
        if (type.base) {
            Message(type.include, [&] { Fields(type, record); });
            Fields(*type.base, record);
        } else {
            Fields(type, record);
        }
    }

private:
    // Seven bits to a byte, the lowest first, with the top bit set while more follow: 300 becomes
    // AC 02. Zero still takes one byte.
    void Varint(std::uint64_t value) {
        for (; value >= 0x80; value >>= 7)
            out += static_cast<char>(value | 0x80);
        out += static_cast<char>(value);
    }
    void Tag(std::uint32_t number, std::uint32_t wire) { Varint(number << 3 | wire); }

    // The length stands before the content, which is moved when it takes more than one byte.
    template <class F>
    void Message(std::uint32_t number, F content) {
        Tag(number, 2);
        // The length is known only once the content has been written, so the content goes to the
        // end of `out`, is cut off and comes back behind its length. Nested messages work because
        // each call keeps its own start.
        const std::size_t start = out.size();
        content();
        const std::size_t length = out.size() - start;
        std::string rest = out.substr(start);
        out.resize(start);
        Varint(length);
        out += rest;
    }

    void Fields(const RecordType& type, const void* record) {
        // Nothing is sorted here: the ascending order is that of the table.
        for (const WireField& field : type.Fields())
            Member(field, static_cast<const char*>(record) + field.offset);
    }

    void Member(const WireField& field, const void* member) {
        const WireType& type = *field.type;
        // An optional that holds zero is written, since being set is itself information; a plain
        // member with zero is left out by IsNothing.
        if (type.kind == WireKind::kOptional) {
            if (const void* held = type.held(member))
                Value(*type.value, field.number, held);
        } else if (field.tracked) {
            // The member is read as a bare address, so a Ptr must consist of just that.
            if (const void* record = *static_cast<void* const*>(member))
                Tracked(type, field.number, record);
        } else if (!IsNothing(type, member)) {
            Value(type, field.number, member);
        }
    }

    static bool IsNothing(const WireType& type, const void* value) {
        switch (type.kind) {
            case WireKind::kFloat:
                return *static_cast<const float*>(value) == 0;  // both zeros
            case WireKind::kDouble:
                return *static_cast<const double*>(value) == 0;
            case WireKind::kText:
                return static_cast<const Text*>(value)->IsAbsent();
            case WireKind::kRecordPointer:
                return !*static_cast<void* const*>(value);
            case WireKind::kDateTime:
            case WireKind::kList:
            case WireKind::kMap:
                return false;  // dates always; collections by their elements
            default: {
                // Compares at most eight bytes, enough for the whole numbers, bool and
                // enumerations that end up here. An enumeration member at 0 is skipped before
                // CheckEnum sees it, even if 0 has no name, as in FogMode.
                static constexpr char kZero[8] = {};
                return std::memcmp(value, kZero, type.size) == 0;
            }
        }
    }

    // The field with its value; zero too.
    void Value(const WireType& type, std::uint32_t number, const void* value) {
        switch (type.kind) {
            case WireKind::kBool:
            case WireKind::kUint8:
                return Plain(number, *static_cast<const std::uint8_t*>(value));
            case WireKind::kInt16:
                // The sign is extended to 64 bits first, so -1 takes ten bytes: nine times FF,
                // then 01.
                return Plain(number,
                             static_cast<std::uint64_t>(std::int64_t{*static_cast<const std::int16_t*>(value)}));
            case WireKind::kEnum:
                // Four bytes are read, so the enumerations in the tables need a 32-bit underlying
                // type.
                CheckEnum(type, *static_cast<const std::int32_t*>(value));
                [[fallthrough]];
            case WireKind::kInt32:
                return Plain(number,
                             static_cast<std::uint64_t>(std::int64_t{*static_cast<const std::int32_t*>(value)}));
            case WireKind::kUint32:
                return Plain(number, *static_cast<const std::uint32_t*>(value));
            case WireKind::kInt64:
            case WireKind::kUint64:
                return Plain(number, *static_cast<const std::uint64_t*>(value));
            case WireKind::kFloat:
                Tag(number, 5);
                // The bytes are copied as they lie in memory, which matches the format on
                // little-endian machines.
                out.append(static_cast<const char*>(value), 4);
                return;
            case WireKind::kDouble:
                Tag(number, 1);
                out.append(static_cast<const char*>(value), 8);
                return;
            case WireKind::kText: {
                const std::string_view text = *static_cast<const Text*>(value);
                Tag(number, 2);
                Varint(text.size());
                out += text;
                return;
            }
            case WireKind::kDateTime:
                return Date(number, *static_cast<const DateTime*>(value));
            case WireKind::kRecord:
                return Message(number, [&] { Record(*type.record, value); });
            case WireKind::kRecordPointer:
                // The pointer must not be null here; Member and Entry drop null ones before they
                // call.
                return Message(number, [&] { Record(*type.record, *static_cast<void* const*>(value)); });
            case WireKind::kPair:
                return Entry(type, number, value);
            case WireKind::kList: {
                const auto& list = *static_cast<const RawList*>(value);
                // Each element is a field of its own under the same number. Zeros are written too,
                // or the later elements would move up; an empty list leaves no trace.
                for (std::uint32_t i = 0; i < list.count; ++i)
                    Value(*type.value, number, static_cast<const char*>(list.data) + i * type.value->size);
                return;
            }
            case WireKind::kMap: {
                const auto& map = *static_cast<const RawMap*>(value);
                for (std::uint32_t i = 0; i < map.count; ++i)
                    Entry(type, number, static_cast<const char*>(map.entries) + i * type.entrySize);
                return;
            }
            case WireKind::kOptional:
                throw std::logic_error("an optional value stands in a record only");
        }
    }

    // No reader would take it.
    static void CheckEnum(const WireType& type, std::int32_t number) {
        // FogMode knows 1 to 3, so a 4 throws here and WriteFile returns nothing.
        if (std::none_of(type.values.begin(), type.values.end(),
                         [&](const EnumValue& known) { return static_cast<std::int32_t>(known.value) == number; }))
            throw std::invalid_argument(std::string(type.name) + " has no value " + std::to_string(number));
    }

    void Plain(std::uint32_t number, std::uint64_t value) {
        Tag(number, 0);
        Varint(value);
    }

    void Entry(const WireType& type, std::uint32_t number, const void* entry) {
        const void* value = static_cast<const char*>(entry) + type.valueOffset;
        Message(number, [&] {
            // The key stands at the start of the entry and is written even when it is zero. So is
            // a zero value: the pair 0, 0 of two integers gives 08 00 10 00.
            Value(*type.key, 1, entry);
            const bool absent = (type.value->kind == WireKind::kText || type.value->kind == WireKind::kRecordPointer) &&
                                IsNothing(*type.value, value);
            if (!absent)
                Value(*type.value, 2, value);
        });
    }

    // A record is written whole the first time and named by its number afterwards.
    void Tracked(const WireType& type, std::uint32_t number, const void* record) {
        Message(number, [&] {
            // Records are told apart by address, not content, and numbered from 1 in the order
            // they are met. The number is entered before the content is written, so a record that
            // leads back to itself ends in a reference instead of endless recursion.
            const auto [known, isNew] = tracked_.emplace(record, tracked_.size() + 1);
            // Field 2 introduces a new number, field 1 repeats a known one. `known` must be read
            // before the nested Record, whose own insertions can invalidate the iterator.
            Plain(isNew ? 2 : 1, known->second);
            if (isNew)
                Message(10, [&] { Record(*type.record, record); });
        });
    }

    void Date(std::uint32_t number, DateTime date) {
        // Day, hour, minute, second, millisecond and tick. The index is written as the unit, so
        // the order is part of the format; the final 1 makes the search below end.
        constexpr std::int64_t kTicks[] = {DateTime::kTicksPerDay, 36'000'000'000, 600'000'000, 10'000'000, 10'000, 1};
        std::int64_t value;
        std::uint32_t unit = 0;
        // The two ends of the range get a unit of their own, with only the sign to tell them
        // apart.
        if (date.ticks == 0 || date.ticks == DateTime::kLast) {
            value = date.ticks ? 1 : -1;
            unit = 15;
        } else {
            const std::int64_t span = date.ticks - DateTime::kUnixEpoch;
            // 90 minutes after the epoch is no whole number of days or hours, so it becomes value
            // 90 with unit 2.
            while (span % kTicks[unit])  // the coarsest one that is exact
                ++unit;
            value = span / kTicks[unit];
        }
        Message(number, [&] {
            // Zigzag keeps small negative numbers short: -1 becomes 1, 1 becomes 2 and 90 becomes
            // 180. At the epoch itself value and unit are both zero and the message stays empty.
            if (value)
                Plain(1, static_cast<std::uint64_t>(value) << 1 ^ static_cast<std::uint64_t>(value >> 63));
            if (unit)
                Plain(2, unit);
        });
    }

    std::unordered_map<const void*, std::size_t> tracked_;
};

}  // namespace

std::string WriteFile(const RecordType& type, const void* root) {
    Writer writer;
    writer.Record(type, root);
    // A member of a local object isn't moved on return by itself; without the move the whole file
    // would be copied.
    return std::move(writer.out);
}

}  // namespace NorwendData
