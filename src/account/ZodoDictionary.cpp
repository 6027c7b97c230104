#include "ZodoDictionary.h"

#include <nlohmann/json.hpp>

namespace QuorveZodo {

JsonObject ParseObject(const std::string& text) {
    Json json = Json::parse(text, nullptr, false);
    return json.is_object() ? std::make_shared<const Json>(std::move(json)) : nullptr;
}

// `read` gives false for a value of another type.
template <class T, class Read>
static bool TryGet(const Json& data, const char* key, T& value, Read read) {
    const auto found = data.find(key);
    value = T();
    return found != data.end() && (found->is_null() || read(*found));
}

bool ZodoDictionaryExtensions::TryGetString(const Json& data, const char* key, std::string& value) {
    return TryGet(data, key, value, [&](const Json& found) {
        if (found.is_string())
            value = found.get<std::string>();
        return found.is_string();
    });
}
bool ZodoDictionaryExtensions::TryGetInt(const Json& data, const char* key, std::int32_t& value) {
    return TryGet(data, key, value, [&](const Json& found) {
        if (found.is_number_integer())
            value = static_cast<std::int32_t>(found.get<std::int64_t>());
        return found.is_number_integer();
    });
}
bool ZodoDictionaryExtensions::TryGetBool(const Json& data, const char* key, bool& value) {
    return TryGet(data, key, value, [&](const Json& found) {
        value = found.is_boolean() && found.get<bool>();
        return found.is_boolean();
    });
}
bool ZodoDictionaryExtensions::TryGetDictionary(const Json& data, const char* key, JsonObject& value) {
    return TryGet(data, key, value, [&](const Json& found) {
        if (found.is_object())
            value = std::make_shared<const Json>(found);
        return found.is_object();
    });
}

std::string ZodoDictionaryExtensions::GetStringOrDefault(const Json& data, const char* key, std::string defaultValue) {
    std::string value;
    return TryGetString(data, key, value) ? value : defaultValue;
}
std::int32_t ZodoDictionaryExtensions::GetIntOrDefault(const Json& data, const char* key, std::int32_t defaultValue) {
    std::int32_t value = 0;
    return TryGetInt(data, key, value) ? value : defaultValue;
}
bool ZodoDictionaryExtensions::GetBoolOrDefault(const Json& data, const char* key, bool defaultValue) {
    bool value = false;
    return TryGetBool(data, key, value) ? value : defaultValue;
}
JsonObject ZodoDictionaryExtensions::GetDictionaryOrDefault(const Json& data, const char* key,
                                                            JsonObject defaultValue) {
    JsonObject value;
    return TryGetDictionary(data, key, value) ? value : defaultValue;
}

}  // namespace QuorveZodo
