#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

// Small values under text keys that survive the end of the program. They are written as a whole, by renaming: a crash
// at any moment leaves the old file or the new one.
class Preferences {
public:
    explicit Preferences(std::string file);
    ~Preferences();
    Preferences(const Preferences&) = delete;

    void SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
    // The default stands for a missing key and for one of another kind.
    std::int32_t GetInt(std::string_view key, std::int32_t defaultValue = 0) const { return Get(key, defaultValue); }
    float GetFloat(std::string_view key, float defaultValue = 0) const { return Get(key, defaultValue); }
    std::string GetString(std::string_view key, std::string defaultValue = {}) const {
        return Get(key, std::move(defaultValue));
    }
    bool HasKey(std::string_view key) const { return values_.contains(key); }
    void DeleteKey(std::string_view key);
    void DeleteAll();
    void RenameKey(std::string_view from, const std::string& to);  // what is there already stays

    void Save();        // writes what has changed
    void SaveBeside();  // the same beside the game: disks take their time
    bool HasChanges() const { return changed_; }

private:
    using Value = std::variant<std::int32_t, float, std::string>;
    void Set(std::string_view key, Value value);
    template <class T>
    T Get(std::string_view key, T defaultValue) const {
        const auto found = values_.find(key);
        const T* value = found == values_.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : defaultValue;
    }
    void Load();
    std::string ToText() const;
    void EndWriting();

    const std::string file_;
    std::map<std::string, Value, std::less<>> values_;
    bool changed_ = false;
    struct Writing;
    std::unique_ptr<Writing> writing_;
};
