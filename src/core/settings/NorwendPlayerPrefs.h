#pragma once
#include "MyPlayerPrefs.h"

namespace Norwend::Zoz {

// Small values that belong to the account that is logged in: each is stored under a key of its own for every account of
// the device. Before the login, and at the title, the keys stay as they are.
struct NorwendPlayerPrefs {
    // The account model tells each change of the player's display id; it is empty at the title.
    static void SetDisplayId(const std::string& displayId);
    static int Account() { return account_; }  // another number after each change

    static std::string ChangeAsSaveString(std::string_view key);

    static void SetInt(std::string_view key, std::int32_t value) { MyPlayerPrefs::SetInt(Key(key), value); }
    static void SetLong(std::string_view key, std::int64_t value) { MyPlayerPrefs::SetLong(Key(key), value); }
    static void SetFloat(std::string_view key, float value) { MyPlayerPrefs::SetFloat(Key(key), value); }
    static void SetString(std::string_view key, std::string value) {
        MyPlayerPrefs::SetString(Key(key), std::move(value));
    }
    static std::int32_t GetInt(std::string_view key, std::int32_t defaultValue = 0) {
        return MyPlayerPrefs::GetInt(Key(key), defaultValue);
    }
    static std::int64_t GetLong(std::string_view key, std::int64_t defaultValue = 0) {
        return MyPlayerPrefs::GetLong(Key(key), defaultValue);
    }
    static float GetFloat(std::string_view key, float defaultValue = 0) {
        return MyPlayerPrefs::GetFloat(Key(key), defaultValue);
    }
    static std::string GetString(std::string_view key, std::string defaultValue = {}) {
        return MyPlayerPrefs::GetString(Key(key), std::move(defaultValue));
    }
    static void DeleteKey(std::string_view key) { MyPlayerPrefs::DeleteKey(Key(key)); }
    // What an older client kept for the whole device goes to the first account that asks.
    static void TakeFromDevice(std::string_view key) { MyPlayerPrefs::Store().RenameKey(key, Key(key)); }
    static bool HasKey(std::string_view key) { return MyPlayerPrefs::HasKey(Key(key)); }

private:
    static std::string Key(std::string_view key) { return ChangeAsSaveString(key); }
    static inline std::string displayId_;
    static inline int account_ = 0;
};

}  // namespace Norwend::Zoz
