/*
 * Turns JSON into records and records back into JSON, led by the RecordType and WireType
 * descriptions instead of code for each table. TextReader builds the records in an arena that
 * lasts for one call. ReadJsonTables then writes them in the binary form and reads that again, so
 * its callers get the same kind of LoadedFile as from a real file. ReadTextTables only parses the
 * text beforehand. ToJson goes the other way and walks through the same descriptions. While
 * reading, mistakes in the JSON and in the data both leave as FileError.
 */
#include "TextTables.h"

#include <fmt/format.h>

#include <cstring>
#include <nlohmann/json.hpp>

#include "engine/ParseText.h"
#include "engine/TextFormat.h"
#include "masterdata/JsonTables.h"
#include "masterdata/WireWriter.h"

namespace NorwendData {

namespace {

using Json = nlohmann::ordered_json;

// Fills records from JSON, without indexes: the tables then go through the real file form, which makes them.
class TextReader {
public:
    explicit TextReader(Arena& arena) : arena_(arena) {}

    // Members that the JSON doesn't name keep the type's start value.
    void* Make(const RecordType& type) {
        void* record = arena_.Take(type.size);
        std::memcpy(record, type.start(), type.size);
        return record;
    }

    void Record(const RecordType& type, const Json& json, void* record) {
        if (!json.is_object())
            Fail("a record expected");
        for (const auto& [name, value] : json.items()) {
            const Path inside(*this, name);
            // Find leaves the address of the member in member_, which the next Find may overwrite.
            // It is therefore handed on by value before anything nested is read.
            const WireField* field = Find(type, name, record);
            if (!field)
                Fail(std::string(type.name) + " has no such member");
            // A table named earlier may already have begun this container. It is then filled
            // further, since Value would make a new record and lose the rows that are there.
            if (void* begun = IsRoot(type) && field->type->kind == WireKind::kRecordPointer
                                  ? *static_cast<void**>(member_)
                                  : nullptr)
                Record(*field->type->record, value, begun);  // by the name of a table in it
            else
                Value(*field->type, value, member_);
        }
    }

private:
    // Adds one part to the path for as long as it lives, so that Fail can say where it is:
    // "ItemTable", "12" and "rarity" give "ItemTable.12.rarity".
    struct Path {
        Path(TextReader& reader, const std::string& part) : reader(reader), before(reader.path_.size()) {
            reader.path_ += (before ? "." : "") + part;
        }
        ~Path() {
            if (!std::uncaught_exceptions())
                reader.path_.resize(before);
        }
        TextReader& reader;
        std::size_t before;
    };

    [[noreturn]] void Fail(const std::string& why) const { throw FileError(path_ + ": " + why); }

    static bool IsRoot(const RecordType& type) { return std::string_view(type.name).starts_with("NorwendDatabase"); }

    // Also sets where the member is, which may be in a container of the root.
    const WireField* Find(const RecordType& type, const std::string& name, void* record) {
        // The type's own fields come first, then those of its base, and for a root without a base
        // those of its containers. A name in the root thus wins over the same one in a container.
        for (const WireField& field : type.Fields())
            if (name == field.name) {
                member_ = static_cast<char*>(record) + field.offset;
                return &field;
            }
        if (type.base)
            return Find(*type.base, name, record);
        if (IsRoot(type))
            for (const WireField& field : type.Fields())
                if (field.type->kind == WireKind::kRecordPointer) {
                    auto& container = *reinterpret_cast<void**>(static_cast<char*>(record) + field.offset);
                    // A missing container is made on trial and hung into the root only when it has
                    // the member. Otherwise the root's pointer stays null, and the next container
                    // is tried.
                    void* inside = container ? container : Make(*field.type->record);
                    if (const WireField* found = Find(*field.type->record, name, inside)) {
                        container = inside;
                        return found;
                    }
                }
        return nullptr;
    }

    template <class T>
    void Number(const Json& json, void* value) {
        // Map hands its keys over as text, so a number must be readable in that form too.
        if (json.is_string())
            return Key<T>(json.get_ref<const std::string&>(), value);
        if (!json.is_number())
            Fail("a number expected");
        *static_cast<T*>(value) = json.get<T>();
    }
    // By its name, where the column has names; a list has those of bits that are set together.
    void Named(const WireType& type, const Json& json, void* value) {
        if (type.values.empty() || !(json.is_string() || json.is_array()))
            return Number<std::uint32_t>(json, value);
        auto& number = *static_cast<std::uint32_t*>(value);
        number = 0;
        if (json.is_array()) {
            // The numbers of the names are joined bit by bit: names for 1 and 4 give 5, and an
            // empty list leaves 0.
            for (const Json& name : json) {
                std::uint32_t bit = 0;
                Named(type, name, &bit);
                number |= bit;
            }
            return;
        }
        for (const EnumValue& known : type.values)
            if (json == known.name) {
                number = static_cast<std::uint32_t>(known.value);
                return;
            }
        // Text that is no known name may still be a number written in digits. One other character
        // is enough to refuse it, so "-1" fails here.
        if (json.get_ref<const std::string&>().find_first_not_of("0123456789") != std::string::npos)
            Fail("no such value: " + json.dump());
        Number<std::uint32_t>(json, value);  // the key of a row
    }
    template <class T>
    void Key(const std::string& text, void* value) {
        const auto number = ::ParseNumber<T>(text);
        if (!number)
            Fail("'" + text + "' is no number of this size");
        *static_cast<T*>(value) = *number;
    }

    void Enum(const WireType& type, const Json& json, void* value) {
        // A number is accepted too, but only one that the enumeration knows.
        for (const EnumValue& known : type.values)
            if (json.is_string() ? json == known.name : json == known.value) {
                // Copied as four plain bytes, because the enum type of the member isn't known
                // here.
                const auto number = static_cast<std::int32_t>(known.value);
                std::memcpy(value, &number, sizeof number);
                return;
            }
        Fail("no such value: " + json.dump());
    }

    Text Keep(const std::string& text) {
        // A copy is needed since a map key arrives in a temporary Json that is gone once Value
        // returns. The byte more than the text needs lets an empty one ask for room too.
        auto* copy = static_cast<char*>(arena_.Take(text.size() + 1));
        std::memcpy(copy, text.data(), text.size());
        return std::string_view(copy, text.size());
    }

    void Value(const WireType& type, const Json& json, void* value) {
        switch (type.kind) {
            case WireKind::kBool:
                if (!json.is_boolean())
                    Fail("true or false expected");
                *static_cast<bool*>(value) = json;
                break;
            case WireKind::kUint8:
                return Number<std::uint8_t>(json, value);
            case WireKind::kInt16:
                return Number<std::int16_t>(json, value);
            case WireKind::kInt32:
                return Number<std::int32_t>(json, value);
            case WireKind::kUint32:
                return Named(type, json, value);
            case WireKind::kInt64:
                return Number<std::int64_t>(json, value);
            case WireKind::kUint64:
                return Number<std::uint64_t>(json, value);
            case WireKind::kFloat:
                return Number<float>(json, value);
            case WireKind::kDouble:
                return Number<double>(json, value);
            case WireKind::kEnum:
                return Enum(type, json, value);
            case WireKind::kText:
                if (!json.is_string())
                    Fail("a text expected");
                *static_cast<Text*>(value) = Keep(json);
                break;
            case WireKind::kDateTime: {
                const auto date = json.is_string() ? DateTime::Parse(json.get_ref<const std::string&>()) : std::nullopt;
                if (!date)
                    Fail("a date expected");
                *static_cast<DateTime*>(value) = *date;
                break;
            }
            case WireKind::kOptional:
                return Value(*type.value, json, type.engage(value));
            case WireKind::kRecord:
                // In a list or map the room is merely zeroed, so the record needs its start value
                // before the JSON fills it.
                std::memcpy(value, type.record->start(), type.record->size);
                return Record(*type.record, json, value);
            case WireKind::kRecordPointer: {
                void* record = Make(*type.record);
                Record(*type.record, json, record);
                *static_cast<void**>(value) = record;
                break;
            }
            case WireKind::kPair:
                if (!json.is_array() || json.size() != 2)
                    Fail("two values expected");
                // The key lies at the very start of a pair, the value at valueOffset behind it;
                // map entries are laid out alike.
                Value(*type.key, json[0], value);
                return Value(*type.value, json[1], static_cast<char*>(value) + type.valueOffset);
            case WireKind::kList:
                return List(type, json, value);
            case WireKind::kMap:
                return Map(type, json, value);
        }
    }

    void List(const WireType& type, const Json& json, void* value) {
        if (!json.is_array())
            Fail("a list expected");
        const std::size_t size = type.value->size;
        // An empty list still takes one byte and so has an address. ListToJson treats a list
        // without one as absent.
        auto* elements = static_cast<char*>(arena_.Take(json.size() * size + 1));
        std::memset(elements, 0, json.size() * size);
        for (std::size_t i = 0; i < json.size(); ++i) {
            const Path inside(*this, std::to_string(i));
            Value(*type.value, json[i], elements + i * size);
        }
        *static_cast<RawList*>(value) = {elements, static_cast<std::uint32_t>(json.size())};
    }

    void Map(const WireType& type, const Json& json, void* value) {
        if (!json.is_object())
            Fail("rows by key expected");
        // Entries stay in the order of the JSON and get no slots: these records live only until
        // WriteFile has turned them into bytes, and ReadFile makes the index.
        auto* entries = static_cast<char*>(arena_.Take(json.size() * type.entrySize + 1));
        std::memset(entries, 0, json.size() * type.entrySize);
        char* at = entries;
        for (const auto& [key, row] : json.items()) {
            const Path inside(*this, key);
            // The key goes the same way as a value: "12" becomes the number 12 for a number column
            // and stays text for a text column.
            Value(*type.key, key, at);
            Value(*type.value, row, at + type.valueOffset);
            at += type.entrySize;
        }
        *static_cast<RawMap*>(value) = {entries, nullptr, static_cast<std::uint32_t>(json.size()), 0};
    }

    Arena& arena_;
    std::string path_;
    void* member_ = nullptr;
};

Json ToJson(const WireType& type, const void* value);

void AddMembers(const RecordType& type, const void* record, Json& json) {
    // Base members come first. Null stands for an absent value, so such a member is left out
    // altogether.
    if (type.base)
        AddMembers(*type.base, record, json);
    for (const WireField& field : type.Fields())
        if (Json value = ToJson(*field.type, static_cast<const char*>(record) + field.offset); !value.is_null())
            json[field.name] = std::move(value);
}
Json ToJson(const RecordType& type, const void* record) {
    Json json = Json::object();
    AddMembers(type, record, json);
    return json;
}

Json EnumToJson(const WireType& type, const void* value) {
    std::int32_t number;
    std::memcpy(&number, value, sizeof number);
    // A number that has no name is written as it is, so that an unexpected value can still be
    // seen.
    for (const EnumValue& known : type.values)
        if (known.value == number)
            return known.name;
    return number;
}

Json ListToJson(const WireType& type, const RawList& list) {
    if (!list.data)
        return nullptr;
    Json json = Json::array();
    for (std::uint32_t i = 0; i < list.count; ++i)
        json.push_back(ToJson(*type.value, static_cast<const char*>(list.data) + i * type.value->size));
    return json;
}

Json MapToJson(const WireType& type, const RawMap& map) {
    if (!map.entries)
        return nullptr;
    Json json = Json::object();
    for (std::uint32_t i = 0; i < map.count; ++i) {
        const char* entry = static_cast<const char*>(map.entries) + i * type.entrySize;
        // JSON keys are text, so other keys are written as they would stand in JSON: the number 12
        // becomes "12", which TextReader reads back.
        const Json key = ToJson(*type.key, entry);
        json[key.is_string() ? key.get<std::string>() : key.dump()] = ToJson(*type.value, entry + type.valueOffset);
    }
    return json;
}

// Null for what is absent.
Json ToJson(const WireType& type, const void* value) {
    switch (type.kind) {
        case WireKind::kBool:
            return *static_cast<const bool*>(value);
        case WireKind::kUint8:
            return *static_cast<const std::uint8_t*>(value);
        case WireKind::kInt16:
            return *static_cast<const std::int16_t*>(value);
        case WireKind::kInt32:
            return *static_cast<const std::int32_t*>(value);
        case WireKind::kUint32:
            return *static_cast<const std::uint32_t*>(value);
        case WireKind::kInt64:
            return *static_cast<const std::int64_t*>(value);
        case WireKind::kUint64:
            return *static_cast<const std::uint64_t*>(value);
        case WireKind::kFloat:  // as short as a float is: 0.1, not 0.10000000149011612
            return Json::parse(fmt::format("{}", *static_cast<const float*>(value)), nullptr, false);
        case WireKind::kDouble:
            return *static_cast<const double*>(value);
        case WireKind::kEnum:
            return EnumToJson(type, value);
        case WireKind::kText: {
            const Text text = *static_cast<const Text*>(value);
            return text.IsAbsent() ? Json() : Json(text.Str());
        }
        case WireKind::kDateTime:
            return FormatText("{0:yyyy-MM-dd HH:mm:ss}", *static_cast<const DateTime*>(value));
        case WireKind::kOptional: {
            const void* held = type.held(value);
            return held ? ToJson(*type.value, held) : Json();
        }
        case WireKind::kRecord:
            return ToJson(*type.record, value);
        case WireKind::kRecordPointer: {
            const void* record = *static_cast<const void* const*>(value);
            return record ? ToJson(*type.record, record) : Json();
        }
        case WireKind::kPair:
            return Json::array(
                {ToJson(*type.key, value), ToJson(*type.value, static_cast<const char*>(value) + type.valueOffset)});
        case WireKind::kList:
            return ListToJson(type, *static_cast<const RawList*>(value));
        case WireKind::kMap:
            return MapToJson(type, *static_cast<const RawMap*>(value));
    }
    return nullptr;
}

}  // namespace

std::string WriteText(const RecordType& type, const void* record) {
    return ToJson(type, record).dump();
}

std::unique_ptr<LoadedFile> ReadJsonTables(const RecordType& root, const nlohmann::ordered_json& tables) {
    Arena arena;
    TextReader reader(arena);
    void* record = reader.Make(root);
    try {
        reader.Record(root, tables, record);
    } catch (const Json::exception& error) {
        // The JSON library's own errors, such as a value of the wrong type, leave as FileError
        // like those of the reader.
        throw FileError(error.what());
    }
    // The records die with the arena when this returns. The result rests on the bytes that
    // WriteFile made, and ReadFile also checks map keys for duplicates on the way.
    return ReadFile(root, WriteFile(root, record));
}

std::unique_ptr<LoadedFile> ReadTextTables(const RecordType& root, std::string_view text) {
    Json tables;
    try {
        // The last two arguments ask for an exception on bad JSON and for comments to be skipped.
        tables = Json::parse(text, nullptr, true, true);
    } catch (const Json::exception& error) {
        throw FileError(error.what());
    }
    return ReadJsonTables(root, tables);
}

}  // namespace NorwendData
