/*
 * Turns records into JSON text and back without knowing their types: a Type table says what stands
 * at an address, and ToJson and FromJson walk that table and the memory side by side, calling
 * themselves for members and elements. Write and Read are the entrances. Whatever does not fit is
 * thrown inside, and Read turns it into false.
 */
#include "StoredJson.h"

#include <nlohmann/json.hpp>

namespace StoredJson {

using Json = nlohmann::ordered_json;

template <class T>
static const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

static Json ToJson(const Type& type, const void* value) {
    switch (type.kind) {
        case Type::kBool:
            return As<bool>(value);
        case Type::kInt32:
            return As<std::int32_t>(value);
        case Type::kUint32:
            return As<std::uint32_t>(value);
        case Type::kInt64:
            return As<std::int64_t>(value);
        case Type::kUint64:
            return As<std::uint64_t>(value);
        case Type::kFloat:
            return As<float>(value);
        case Type::kText:
            return As<std::string>(value);
        case Type::kRecord: {
            // Json is the ordered kind, so members are written in the order of their table and not
            // by the alphabet.
            Json record = Json::object();
            for (const Member& member : type.members())
                record[member.name] = ToJson(member.type, static_cast<const char*>(value) + member.offset);
            return record;
        }
        case Type::kMap:
            throw std::logic_error("maps are only read");
        case Type::kList:
            break;
    }
    Json list = Json::array();
    std::size_t count = 0;
    // The view gives the first element and sets count. Elements are then passed over by their size
    // in bytes, as their type is not known here.
    const auto* element = static_cast<const char*>(type.list->view(value, count));
    for (; count > 0; --count, element += type.list->elementSize)
        list.push_back(ToJson(*type.element, element));
    return list;
}

static void FromJson(const Type& type, const Json& json, void* value) {
    switch (type.kind) {
        case Type::kBool:
            // get_to returns a reference, and the comma with void() lets the case return from a
            // void function in one statement.
            return json.get_to(*static_cast<bool*>(value)), void();
        case Type::kInt32:
            return json.get_to(*static_cast<std::int32_t*>(value)), void();
        case Type::kUint32:
            return json.get_to(*static_cast<std::uint32_t*>(value)), void();
        case Type::kInt64:
            return json.get_to(*static_cast<std::int64_t*>(value)), void();
        case Type::kUint64:
            return json.get_to(*static_cast<std::uint64_t*>(value)), void();
        case Type::kFloat:
            return json.get_to(*static_cast<float*>(value)), void();
        case Type::kText:
            return json.get_to(*static_cast<std::string*>(value)), void();
        case Type::kRecord:
            if (!json.is_object())
                throw std::invalid_argument("no record");
            // The table leads, not the text: a member missing from the text keeps its value, and
            // names that the table lacks are passed over.
            for (const Member& member : type.members())
                if (const auto found = json.find(member.name); found != json.end())
                    FromJson(member.type, *found, static_cast<char*>(value) + member.offset);
            return;
        case Type::kMap:
            if (!json.is_object())
                throw std::invalid_argument("no map");
            for (const auto& [key, entry] : json.items())
                FromJson(*type.element, entry, type.add(value, key));
            return;
        case Type::kList:
            break;
    }
    if (!json.is_array())
        throw std::invalid_argument("no list");
    type.list->resize(value, 0);  // new elements, not what stood there
    auto* element = static_cast<char*>(type.list->resize(value, json.size()));
    std::size_t count = 0;
    // A vector now has as many elements as the text. A fixed array reports its own length: one of
    // 4 refuses a text with 3 entries, because resize gave null, and takes the first 4 of a text
    // with 6.
    type.list->view(value, count);
    if (count > 0 && !element)
        throw std::invalid_argument("a list that is too short");
    for (std::size_t i = 0; i < count; ++i)
        FromJson(*type.element, json[i], element + i * type.list->elementSize);
}

std::string Write(const Type& type, const void* value) {
    // Bytes that are no valid UTF-8 are written as the replacement character. With the default
    // handler dump would throw.
    return ToJson(type, value).dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool Read(const Type& type, const std::string& text, void* value) {
    try {
        FromJson(type, Json::parse(text), value);
        return true;
    } catch (const std::exception&) {  // not what we have written
        return false;
    }
}

}  // namespace StoredJson
