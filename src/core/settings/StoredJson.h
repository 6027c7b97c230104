#pragma once
#include <nlohmann/json.hpp>

// How the records of the settings become JSON texts and back. For .cpp files only: the library behind it is large.
//
//     STORED_MEMBERS(ChatShortcutWordSetting::Word, Message, Active)
//     STORED_RECORD(ChatShortcutWordSetting, ShortcutWords)

// A part of a record: its members, by name and in this order. Missing ones keep the value of a new record.
#define STORED_MEMBERS(Type, ...)                                                                                  \
    [[maybe_unused]] static void to_json(nlohmann::ordered_json& nlohmann_json_j, const Type& nlohmann_json_t) {   \
        NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(NLOHMANN_JSON_TO, __VA_ARGS__))                                   \
    }                                                                                                              \
    [[maybe_unused]] static void from_json(const nlohmann::ordered_json& nlohmann_json_j, Type& nlohmann_json_t) { \
        const Type nlohmann_json_default_obj{};                                                                    \
        NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(NLOHMANN_JSON_FROM_WITH_DEFAULT, __VA_ARGS__))                    \
    }

// A whole record, with the functions that ObjectData calls.
#define STORED_RECORD(Type, ...)                                                                                      \
    STORED_MEMBERS(Type, __VA_ARGS__)                                                                                 \
    std::string WriteRecord(const Type& record) {                                                                     \
        return nlohmann::ordered_json(record).dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace); \
    }                                                                                                                 \
    bool ReadRecord(const std::string& text, Type& record) {                                                          \
        const auto json = nlohmann::ordered_json::parse(text, nullptr, false);                                        \
        if (!json.is_object())                                                                                        \
            return false;                                                                                             \
        try {                                                                                                         \
            json.get_to(record);                                                                                      \
            return true;                                                                                              \
        } catch (const nlohmann::json::exception&) { /* not what we have written */                                   \
            return false;                                                                                             \
        }                                                                                                             \
    }
