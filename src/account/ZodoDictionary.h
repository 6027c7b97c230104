#pragma once
#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace QuorveZodo {

using Json = nlohmann::ordered_json;             // whose objects keep the order of their members
using JsonObject = std::shared_ptr<const Json>;  // null: there is none

// Null for a text that is no JSON object.
JsonObject ParseObject(const std::string& text);

// Typed looks into the answers of the service. A key that holds null is there, with the empty value; one that holds
// another type counts as absent.
struct ZodoDictionaryExtensions {
    static bool TryGetString(const Json& data, const char* key, std::string& value);
    static bool TryGetInt(const Json& data, const char* key, std::int32_t& value);  // the low 32 bits
    static bool TryGetBool(const Json& data, const char* key, bool& value);
    static bool TryGetDictionary(const Json& data, const char* key, JsonObject& value);

    static std::string GetStringOrDefault(const Json& data, const char* key, std::string defaultValue = {});
    static std::int32_t GetIntOrDefault(const Json& data, const char* key, std::int32_t defaultValue = 0);
    static bool GetBoolOrDefault(const Json& data, const char* key, bool defaultValue = false);
    static JsonObject GetDictionaryOrDefault(const Json& data, const char* key, JsonObject defaultValue = {});
};

}  // namespace QuorveZodo
