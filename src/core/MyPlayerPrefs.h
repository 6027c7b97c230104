/*
 * Offers two separate kinds of storage: single values in one shared preferences file, and values
 * in files that the caller names. The first passes each call on to Store(), the second goes
 * through a file path every time. Emptying one leaves the other as it is.
 */
#pragma once
#include <string>
#include <string_view>

#include "engine/Preferences.h"

// The one door to the small values that survive a restart.
struct MyPlayerPrefs {
    static void SetInt(std::string_view key, std::int32_t value) { Store().SetInt(key, value); }
    static std::int32_t GetInt(std::string_view key, std::int32_t defaultValue = 0) {
        return Store().GetInt(key, defaultValue);
    }
    static void SetFloat(std::string_view key, float value) { Store().SetFloat(key, value); }
    static float GetFloat(std::string_view key, float defaultValue = 0) { return Store().GetFloat(key, defaultValue); }
    static void SetString(std::string_view key, std::string value) { Store().SetString(key, std::move(value)); }
    static std::string GetString(std::string_view key, std::string defaultValue = {}) {
        return Store().GetString(key, std::move(defaultValue));
    }
    // Keeps all its digits.
    static void SetLong(std::string_view key, std::int64_t value) { SetString(key, std::to_string(value)); }
    // Parses the text that SetLong wrote. For a missing key the default comes back without any
    // parsing.
    static std::int64_t GetLong(std::string_view key, std::int64_t defaultValue = 0);
    static bool HasKey(std::string_view key) { return Store().HasKey(key); }
    static void DeleteKey(std::string_view key) { Store().DeleteKey(key); }
    static void DeleteAll() { Store().DeleteAll(); }
    static void Save() { Store().Save(); }

    // Opens the store at the first use. Don't hold on to the reference: a changed data folder
    // replaces the store at the next call.
    static Preferences& Store();
};

// Values in named files of their own, all in one folder.
struct MySaveFile {
    // Part of the path of every save file, so files written under another name would no longer be
    // found.
    static constexpr const char* SaveFileRootDirectoryName = "Stowe";
    // The key under which LoadFromFile and SaveToFile keep a file's single value: SaveToFile("a",
    // "x") sets "_Key" to "x" in file "a".
    static constexpr const char* DefaultKey = "_Key";
    static std::string Get(std::string_view key, std::string defaultValue, std::string_view filePath);
    static void Set(std::string_view key, std::string value, std::string_view filePath);
    static std::string LoadFromFile(std::string_view filePath, std::string defaultValue = {}) {
        return Get(DefaultKey, std::move(defaultValue), filePath);
    }
    static void SaveToFile(std::string_view filePath, std::string value) {
        Set(DefaultKey, std::move(value), filePath);
    }
    static bool HasKey(std::string_view key, std::string_view filePath);
    static bool HasFile(std::string_view filePath);
    static void DeleteFile(std::string_view filePath);
    static void DeleteAll();
};
