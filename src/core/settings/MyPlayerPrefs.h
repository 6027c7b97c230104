/*
 * Offers two ways to keep small values. MyPlayerPrefs passes everything to one shared store that
 * stays open between calls. MySaveFile opens a Preferences for each call, chosen by file name, and
 * closes it at the end. In both, the caller's default comes back when there is no entry.
 */
#pragma once
#include <concepts>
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
    // Reads the text that SetLong wrote, so a number stored with SetInt isn't meant for it. The
    // default serves only when the key is missing.
    static std::int64_t GetLong(std::string_view key, std::int64_t defaultValue = 0);
    static bool HasKey(std::string_view key) { return Store().HasKey(key); }
    static void DeleteKey(std::string_view key) { Store().DeleteKey(key); }
    static void DeleteAll() { Store().DeleteAll(); }
    static void Save() { Store().Save(); }

    // Opened at the first use. Fetch it anew for each use instead of keeping the reference, for a
    // changed data folder replaces the store.
    static Preferences& Store();
};

// Exactly these types, with no conversion: a bool, a 64-bit number or a bare text literal as the
// value doesn't compile, so texts must be given as std::string. Get and Set rely on this when
// their last branch takes whatever is left as a string.
template <class T>
concept SavedValue = std::same_as<T, std::int32_t> || std::same_as<T, float> || std::same_as<T, std::string>;

// Values in named files of their own, all in one folder; without a name in a file for all.
struct MySaveFile {
    // Part of every path to a named file; with another name the files saved so far would no longer
    // be found.
    static constexpr const char* SaveFileRootDirectoryName = "Stowe";
    // The key under which SaveToFile and LoadFromFile meet, so both must use the same one.
    static constexpr const char* DefaultKey = "_Key";

    template <SavedValue T>
    static T Get(std::string_view key, T defaultValue = {}, std::string_view filePath = {}) {
        const Preferences file(GetSaveFilePath(filePath));
        // Chosen while compiling, because each type needs another function and only the matching
        // call fits T.
        if constexpr (std::same_as<T, std::int32_t>)
            return file.GetInt(key, defaultValue);
        else if constexpr (std::same_as<T, float>)
            return file.GetFloat(key, defaultValue);
        else
            return file.GetString(key, std::move(defaultValue));
    }
    template <SavedValue T>
    static void Set(std::string_view key, T value, std::string_view filePath = {}) {
        Preferences file(GetSaveFilePath(filePath));
        if constexpr (std::same_as<T, std::int32_t>)
            file.SetInt(key, value);
        else if constexpr (std::same_as<T, float>)
            file.SetFloat(key, value);
        else
            file.SetString(key, std::move(value));
    }
    // A file that holds one value.
    template <SavedValue T>
    static T LoadFromFile(std::string_view filePath, T defaultValue = {}) {
        // The file name comes first here but last in Get: LoadFromFile("a", 3) looks for "_Key" in
        // the file "a" and gives 3 if it isn't there.
        return Get(DefaultKey, std::move(defaultValue), filePath);
    }
    template <SavedValue T>
    static void SaveToFile(std::string_view filePath, T value) {
        Set(DefaultKey, std::move(value), filePath);
    }
    // An empty filePath means the common file, here and in the functions below.
    static bool HasKey(std::string_view key, std::string_view filePath);
    static bool HasFile(std::string_view filePath);
    static void DeleteFile(std::string_view filePath);
    static void DeleteAll();  // the named ones

    static std::string GetSaveFilePath(std::string_view filePath);  // throws for one outside of the folder
};
