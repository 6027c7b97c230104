#pragma once
#include <memory>
#include <set>

#include "engine/Event.h"
#include "engine/Maths.h"

namespace Norwend::Zoz {

// How each type of setting is stored. `value` holds the default before and stays as it is when there is nothing, or
// nothing that can be read, under the key.
namespace StoredSetting {
void Read(const std::string& key, std::int32_t& value);
void Read(const std::string& key, std::int64_t& value);
void Read(const std::string& key, bool& value);
void Read(const std::string& key, float& value);
void Read(const std::string& key, std::string& value);
void Read(const std::string& key, Vector3& value);
void Read(const std::string& key, Color& value);
void Read(const std::string& key, std::vector<std::uint64_t>& value);
void Read(const std::string& key, std::set<std::uint64_t>& value);
void Read(const std::string& key, std::set<std::uint32_t>& value);
void Write(const std::string& key, std::int32_t value);
void Write(const std::string& key, std::int64_t value);
void Write(const std::string& key, bool value);
void Write(const std::string& key, float value);
void Write(const std::string& key, const std::string& value);
void Write(const std::string& key, Vector3 value);
void Write(const std::string& key, const Color& value);
void Write(const std::string& key, const std::vector<std::uint64_t>& value);
void Write(const std::string& key, const std::set<std::uint64_t>& value);
void Write(const std::string& key, const std::set<std::uint32_t>& value);
void Delete(const std::string& key);
}  // namespace StoredSetting

enum class ConfigScope { General, Account };

// What all settings share: where they are stored, and whether what was read is still the logged-in account's.
class ConfigEntry {
public:
    ConfigEntry(std::string key, ConfigScope scope) : key_(std::move(key)), scope_(scope) {}
    const std::string& Key() const { return key_; }
    // Copies what is stored for the whole device to the account, if there is anything.
    void TakeFromPlainKey();

protected:
    std::string StoredKey() const;
    bool IsLoaded() const;
    void SetLoaded();
    void Forget() { loadedFor_ = -1; }

private:
    const std::string key_;
    const ConfigScope scope_;
    int loadedFor_ = -1;  // the account
};

// One of the client's own settings: read at the first use, written as soon as it changes. An account's setting is read
// anew when the account changes.
template <class T>
class ConfigData : public ConfigEntry {
public:
    using Argument = std::conditional_t<std::is_arithmetic_v<T>, T, const T&>;

    ConfigData(std::string key, T defaultValue, ConfigScope scope = ConfigScope::General)
        : ConfigEntry(std::move(key), scope), defaultValue_(std::move(defaultValue)) {}

    const T& value() {
        if (!IsLoaded()) {
            value_ = defaultValue_;
            StoredSetting::Read(StoredKey(), value_);
            SetLoaded();
        }
        return value_;
    }
    void SetValue(T newValue) {
        if (value() == newValue)
            return;
        value_ = std::move(newValue);
        StoredSetting::Write(StoredKey(), value_);
        CallOnCange();
    }
    bool InvertValue() requires std::is_same_v<T, bool> {
        SetValue(!value());
        return value_;
    }
    // To a set.
    void AddValue(auto element) requires requires { typename T::key_type; }
    {
        T more = value();
        more.insert(element);
        SetValue(std::move(more));
    }
    void Delete() {  // back to the default; nobody is told
        StoredSetting::Delete(StoredKey());
        Forget();
    }
    const T& DefaultValue() const { return defaultValue_; }
    void SetDefaultValue(T defaultValue) { defaultValue_ = std::move(defaultValue); }
    void CallOnCange() { OnChange.Raise(value()); }

    Event<Argument> OnChange;

private:
    T defaultValue_, value_{};
};

// A setting that is a whole record, stored as its JSON text. Records say how in WriteRecord and ReadRecord. Each
// reading gives a copy: a change counts when it is written back.
template <class T>
class ObjectData : public ConfigEntry {
public:
    explicit ObjectData(std::string key, ConfigScope scope = ConfigScope::General)
        : ConfigEntry(std::move(key), scope) {}

    T Value() {
        if (Load().empty())
            return T();
        if (!record_) {
            T record;
            if (!ReadRecord(json_, record))
                return T();
            record_ = std::make_shared<const T>(std::move(record));
        }
        return *record_;
    }
    void SetValue(const T& record) {
        std::string text = WriteRecord(record);
        if (text == Load())
            return;
        json_ = std::move(text);
        record_.reset();
        StoredSetting::Write(StoredKey(), json_);
        OnChange.Raise(record);
    }
    void Delete() {
        StoredSetting::Delete(StoredKey());
        Forget();
    }

    Event<const T&> OnChange;

private:
    const std::string& Load() {
        if (!IsLoaded()) {
            json_.clear();
            record_.reset();
            StoredSetting::Read(StoredKey(), json_);
            SetLoaded();
        }
        return json_;
    }
    std::string json_;
    std::shared_ptr<const T> record_;  // as the text says, once somebody has asked
};

}  // namespace Norwend::Zoz
