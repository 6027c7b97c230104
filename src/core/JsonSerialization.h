/*
 * Turns lists, maps and rows of bits into JSON text and back. Each class holds its value in
 * m_Target, writes it with ToJson and is rebuilt by its static FromJson. Reading goes through
 * ReadOrEmpty, which parses the text, lets a reader pick out the value and answers a standard
 * exception from either with a default-built result. A caller therefore can't tell damaged text
 * from a stored empty value.
 */
#pragma once
#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <vector>

// Lists, maps and rows of bits as preferences store them. What can't be read is empty. For .cpp files only: the library
// behind it is large.
//
//     prefs.SetString(key, JsonSerializationList<std::uint32_t>(towers).ToJson());           {"m_Target":[3,12]}
//     towers = JsonSerializationList<std::uint32_t>::FromJson(prefs.GetString(key)).ToList();

namespace JsonSerialization {

// Callers name Result and let Read be deduced. The reader needs no checks of its own: it may throw
// to reject the text, and nothing half-read gets out. Result must have a default constructor,
// which decides what empty means.
template <class Result, class Read>
Result ReadOrEmpty(std::string_view text, Read read) {
    try {
        return read(nlohmann::ordered_json::parse(text));
    } catch (const std::exception&) {  // not what we have written
        return Result();
    }
}
// For types that the library converts by itself, without a wrapper class around the value.
template <class Result>
Result ReadOrEmpty(std::string_view text) {
    return ReadOrEmpty<Result>(text, [](const auto& json) { return json.template get<Result>(); });
}

}  // namespace JsonSerialization

// T must be a type that the library can convert both ways.
template <class T>
class JsonSerializationList {
public:
    // The default argument also makes this the default constructor that ReadOrEmpty needs.
    explicit JsonSerializationList(std::vector<T> target = {}) : m_Target(std::move(target)) {}
    const std::vector<T>& ToList() const { return m_Target; }

    // The library takes a list of pairs that each begin with a string for an object, so the outer
    // braces give {"m_Target":[...]} and not an array.
    std::string ToJson() const { return nlohmann::ordered_json{{"m_Target", m_Target}}.dump(); }
    static JsonSerializationList FromJson(std::string_view text) {
        return JsonSerialization::ReadOrEmpty<JsonSerializationList>(text, [](const auto& json) {
            // at throws when the member is missing, and get when an element has the wrong type, so
            // one bad element empties the whole list.
            return JsonSerializationList(json.at("m_Target").template get<std::vector<T>>());
        });
    }

private:
    std::vector<T> m_Target;
};

// {"m_Keys":[1,2],"m_Values":["a","b"]}. A key or value without its partner is left out.
template <class TKey, class TValue>
class JsonSerializationDictionary {
public:
    explicit JsonSerializationDictionary(std::map<TKey, TValue> target = {}) : m_Target(std::move(target)) {}
    const std::map<TKey, TValue>& ToDictionary() const { return m_Target; }

    std::string ToJson() const {
        // Both are filled in the same pass, so keys[i] belongs to values[i]; they come in the
        // map's order of keys.
        std::vector<TKey> keys;
        std::vector<TValue> values;
        for (const auto& [key, value] : m_Target) {
            keys.push_back(key);
            values.push_back(value);
        }
        return nlohmann::ordered_json{{"m_Keys", keys}, {"m_Values", values}}.dump();
    }
    static JsonSerializationDictionary FromJson(std::string_view text) {
        return JsonSerialization::ReadOrEmpty<JsonSerializationDictionary>(text, [](const auto& json) {
            const auto keys = json.at("m_Keys").template get<std::vector<TKey>>();
            const auto values = json.at("m_Values").template get<std::vector<TValue>>();
            std::map<TKey, TValue> target;
            // Three keys with two values give two entries; the third key isn't looked at, not even
            // for being a duplicate.
            for (std::size_t i = 0; i < std::min(keys.size(), values.size()); ++i)
                if (!target.emplace(keys[i], values[i]).second)
                    throw std::runtime_error("the same key twice");
            return JsonSerializationDictionary(std::move(target));
        });
    }

private:
    std::map<TKey, TValue> m_Target;
};

// {"m_Flags":"0101"}, the last bit first.
class JsonSerializationBitArray {
public:
    explicit JsonSerializationBitArray(std::vector<bool> target = {}) : m_Target(std::move(target)) {}
    const std::vector<bool>& ToBitArray() const { return m_Target; }

    std::string ToJson() const {
        std::string flags;
        // Walks from the highest index down, so that index 0 is the last character: true, false,
        // true, false becomes "0101".
        for (auto bit = m_Target.rbegin(); bit != m_Target.rend(); ++bit)
            flags += *bit ? '1' : '0';
        return nlohmann::ordered_json{{"m_Flags", flags}}.dump();
    }
    static JsonSerializationBitArray FromJson(std::string_view text) {
        return JsonSerialization::ReadOrEmpty<JsonSerializationBitArray>(text, [](const auto& json) {
            const auto flags = json.at("m_Flags").template get<std::string>();
            std::vector<bool> target;
            // Walking backwards again undoes the order of ToJson: "0101" gives true at index 0.
            // The length is kept, zeros in front included, and each character other than '1' reads
            // as false.
            for (auto flag = flags.rbegin(); flag != flags.rend(); ++flag)
                target.push_back(*flag == '1');
            return JsonSerializationBitArray(std::move(target));
        });
    }

private:
    std::vector<bool> m_Target;
};
