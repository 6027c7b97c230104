/*
 * Generates a serialized database of roughly the wanted size from the type descriptions alone,
 * without code for single tables. MakeBigFile() narrows the root type to the chosen tables, then
 * fills and writes it with more and more rows until the file is big enough. Filler recurses:
 * Record() walks the fields, Value() writes one by its kind, and FillMap() makes the entries of a
 * map. The depth passed along bounds the recursion. The filler's arena holds the lists, maps and
 * records pointed to, so the root must be written while that filler lives.
 */
#include "BigFile.h"

#include <cstring>
#include <random>

#include "engine/Contains.h"
#include "masterdata/Arena.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/WireWriter.h"

using namespace NorwendData;

namespace {

class Filler {
public:
    // Starts from the type's initial image, then fills its own fields and those of its bases. At
    // depth 0 each field is filled; deeper, about one in three keeps its initial value, so records
    // differ in which fields they set.
    void Record(const RecordType& type, void* record, int depth = 0) {
        std::memcpy(record, type.start(), type.size);
        for (const RecordType* part = &type; part; part = part->base)
            for (const WireField& field : part->Fields())
                if (depth == 0 || random_() % 3)
                    Value(*field.type, static_cast<char*>(record) + field.offset, depth);
    }

private:
    // Shifting by 40 to 63 leaves between 24 bits and 1, so numbers of many lengths occur, the
    // largest being 16,777,215.
    std::uint64_t Number() { return random_() >> (40 + random_() % 24); }

    void Value(const WireType& type, void* value, int depth) {
        switch (type.kind) {
            case WireKind::kBool:
                *static_cast<bool*>(value) = random_() & 1;
                break;
            case WireKind::kFloat:
                *static_cast<float*>(value) = static_cast<float>(Number()) / 8;
                break;
            case WireKind::kDouble:
                *static_cast<double*>(value) = static_cast<double>(Number()) / 8;
                break;
            case WireKind::kEnum: {
                // Picks among the declared values, so the type must have at least one.
                const auto number = static_cast<std::int32_t>(type.values[random_() % type.values.size()].value);
                std::memcpy(value, &number, sizeof number);
                break;
            }
            case WireKind::kText: {
                // The cut is at 0 to 42 bytes in steps of three. The Japanese characters take
                // three bytes each in UTF-8, so none is split.
                static const std::string text = "鉄の剣と古い盾を持つ旅人の物語 The road is long.";
                *static_cast<Text*>(value) = std::string_view(text).substr(0, 3 * (random_() % 15));
                break;
            }
            case WireKind::kDateTime:
                *static_cast<DateTime*>(value) =
                    DateTime::FromUnix(static_cast<std::int64_t>(1'500'000'000 + Number()));
                break;
            case WireKind::kOptional:
                Value(*type.value, type.engage(value), depth);
                break;
            case WireKind::kRecord:
                Record(*type.record, value, depth + 1);
                break;
            case WireKind::kRecordPointer:
                // Types may point to themselves, so from depth 4 on the pointer is left as it was
                // and the descent ends.
                if (depth < 4) {
                    auto& pointer = *static_cast<void**>(value);
                    pointer = arena_.Take(type.record->size);
                    Record(*type.record, pointer, depth + 1);
                }
                break;
            case WireKind::kPair:
                Value(*type.key, value, depth);
                Value(*type.value, static_cast<char*>(value) + type.valueOffset, depth);
                break;
            case WireKind::kList: {
                // A list at depth 0 gets the full number of rows, one at depths 1 to 3 gets none
                // to three elements, and a deeper one stays empty.
                const std::uint32_t count = depth > 3 ? 0 : depth ? random_() % 4 : rows;
                // The extra byte keeps the request above zero for an empty list.
                auto* elements = static_cast<char*>(arena_.Take(count * type.value->size + 1));
                // Elements that Value() leaves alone, such as record pointers at depth 4, thus
                // stay null.
                std::memset(elements, 0, count * type.value->size);
                for (std::uint32_t i = 0; i < count; ++i)
                    Value(*type.value, elements + i * type.value->size, depth + 1);
                *static_cast<RawList*>(value) = {elements, count};
                break;
            }
            case WireKind::kMap:
                FillMap(type, value, depth);
                break;
            default: {
                // The remaining kinds take the low bytes of the number on a little-endian machine.
                // Their size may be at most 8, as no more bytes are there to copy.
                const std::uint64_t number = Number();
                std::memcpy(value, &number, type.size);
            }
        }
    }

    // Keys come from the index and not from chance, so that they stay distinct. The count is
    // therefore cut to what the key can tell apart: an enum with 5 values gets at most 5 entries,
    // a key of one byte at most 200.
    void FillMap(const WireType& type, void* value, int depth) {
        std::uint32_t count = depth > 3 ? 0 : depth ? random_() % 4 : rows;
        if (type.key->kind == WireKind::kEnum)
            count = std::min(count, static_cast<std::uint32_t>(type.key->values.size()));
        if (type.key->size == 1)
            count = std::min(count, 200u);
        auto* entries = static_cast<char*>(arena_.Take(count * type.entrySize + 1));
        std::memset(entries, 0, count * type.entrySize);
        for (std::uint32_t i = 0; i < count; ++i) {
            char* entry = entries + i * type.entrySize;
            if (type.key->kind == WireKind::kText) {
                // Twelve bytes suffice for the longest key: the K, ten digits of a 32-bit number
                // and the final zero.
                auto* key = static_cast<char*>(arena_.Take(12));
                *reinterpret_cast<Text*>(entry) = std::string_view(key, std::snprintf(key, 12, "K%u", i));
            } else {
                const std::uint64_t key =
                    type.key->kind == WireKind::kEnum ? static_cast<std::uint64_t>(type.key->values[i].value) : i;
                std::memcpy(entry, &key, type.key->size);
            }
            Value(*type.value, entry + type.valueOffset, depth + 1);
        }
        *static_cast<RawMap*>(value) = {entries, nullptr, count, 0};
    }

    // The fixed seed makes each filler repeat the same sequence, so equal arguments give the same
    // file on each run.
    std::mt19937_64 random_{1};
    Arena arena_;

public:
    std::uint32_t rows = 1;
};

}  // namespace

std::string MakeBigFile(std::size_t bytes, const std::vector<std::string>& tables) {
    std::vector<WireField> fields(NorwendDatabaseType.Fields().begin(), NorwendDatabaseType.Fields().end());
    std::erase_if(fields, [&](const WireField& field) { return !tables.empty() && !Contains(tables, field.name); });
    RecordType type = NorwendDatabaseType;
    // The copied type borrows the local vector, which must not change or go away before the last
    // WriteFile(). Size and offsets stay those of the full database, so the root still fits.
    type.fields = fields.data();
    type.fieldCount = static_cast<std::uint32_t>(fields.size());

    std::string file;
    // Stops at nine tenths of the size. The step runs after a file is written and scales by what
    // is lacking: for 30,000,000 bytes, 100 rows that give 1,000,000 lead to 3,000 rows next. More
    // rounds may follow, because maps with few possible keys stop growing.
    for (std::uint32_t rows = 100; file.size() < bytes * 9 / 10;
         rows = static_cast<std::uint32_t>(
             rows * std::max(1.1, static_cast<double>(bytes) / static_cast<double>(file.size())))) {
        Filler filler;
        filler.rows = rows;
        NorwendDatabase root;
        filler.Record(type, &root);
        file = WriteFile(type, &root);
    }
    return file;
}
