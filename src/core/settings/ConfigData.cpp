/*
 * Turns settings into entries of MyPlayerPrefs and back. ConfigEntry chooses the key and knows for
 * which account a value was read; the overloads of Read and Write choose the form for each type.
 * ConfigData and ObjectData ask IsLoaded, read under StoredKey and then call SetLoaded, so a
 * change of account leads to a new reading at the next use. Read gets the default in its argument
 * and Write must produce what Read understands.
 */
#include "ConfigData.h"

#include "NorwendPlayerPrefs.h"
#include "engine/ParseText.h"

namespace Norwend::Zoz {

std::string ConfigEntry::StoredKey() const {
    return scope_ == ConfigScope::Account ? NorwendPlayerPrefs::ChangeAsSaveString(key_) : key_;
}

bool ConfigEntry::IsLoaded() const {
    // A setting of the whole device is marked with 0 and stays loaded through every login. One of
    // an account is marked with the account's number, which grows with each change of display id.
    // The -1 of Forget matches neither.
    return loadedFor_ == (scope_ == ConfigScope::Account ? NorwendPlayerPrefs::Account() : 0);
}

void ConfigEntry::SetLoaded() {
    loadedFor_ = scope_ == ConfigScope::Account ? NorwendPlayerPrefs::Account() : 0;
}

// Texts only: numbers have never been moved.
void ConfigEntry::TakeFromPlainKey() {
    // The two keys are equal for a setting of the whole device, and for an account's setting while
    // no display id is known; then there is nowhere to copy to.
    if (StoredKey() == key_ || !MyPlayerPrefs::HasKey(key_))
        return;
    MyPlayerPrefs::SetString(StoredKey(), MyPlayerPrefs::GetString(key_));
    // Otherwise a value read before would hide the copied text. The plain entry stays, so another
    // account can take it too.
    Forget();
}

namespace StoredSetting {

namespace {

// Vectors and colours have an entry for each number.
constexpr const char* kParts[] = {"_x", "_y", "_z", "_w"};

// Pairs the parts with the suffixes in order, so a vector under "pos" is read from "pos_x",
// "pos_y" and "pos_z". A part without an entry keeps its default. There may be no more parts than
// suffixes.
void ReadParts(const std::string& key, std::initializer_list<float*> parts) {
    const char* const* name = kParts;
    for (float* part : parts)
        Read(key + *name++, *part);
}

void WriteParts(const std::string& key, std::initializer_list<float> parts) {
    const char* const* name = kParts;
    for (const float part : parts)
        Write(key + *name++, part);
}

template <class T>
void ReadSet(const std::string& key, std::set<T>& value) {
    // Begins with the elements of the default, because Read leaves the list alone when the text
    // can't be read.
    std::vector<std::uint64_t> elements(value.begin(), value.end());
    Read(key, elements);
    value = std::set<T>(elements.begin(), elements.end());
}

}  // namespace

void Read(const std::string& key, std::int32_t& value) {
    value = MyPlayerPrefs::GetInt(key, value);
}
void Read(const std::string& key, std::int64_t& value) {
    value = MyPlayerPrefs::GetLong(key, value);
}
void Read(const std::string& key, bool& value) {
    value = MyPlayerPrefs::GetInt(key, value) != 0;
}
void Read(const std::string& key, float& value) {
    value = MyPlayerPrefs::GetFloat(key, value);
}
void Read(const std::string& key, std::string& value) {
    value = MyPlayerPrefs::GetString(key, std::move(value));
}
void Read(const std::string& key, Vector3& value) {
    ReadParts(key, {&value.x, &value.y, &value.z});
}
void Read(const std::string& key, Color& value) {
    ReadParts(key, {&value.r, &value.g, &value.b, &value.a});
}
// Decimals with bars between; an empty list has no entry.
void Read(const std::string& key, std::vector<std::uint64_t>& value) {
    const std::string text = MyPlayerPrefs::GetString(key);
    // Collected apart from value, so that a bad part leaves the default whole: "3|5" gives 3 and
    // 5, "3|x" changes nothing. Empty parts are passed over. Without an entry the result is an
    // empty list and not the default, since that is how Write stores one.
    std::vector<std::uint64_t> elements;
    for (const std::string_view part : SplitText(text, '|'))
        if (const auto element = ParseNumber<std::uint64_t>(part))
            elements.push_back(*element);
        else if (!part.empty())
            return;
    value = std::move(elements);
}
void Read(const std::string& key, std::set<std::uint64_t>& value) {
    ReadSet(key, value);
}
void Read(const std::string& key, std::set<std::uint32_t>& value) {
    ReadSet(key, value);
}

void Write(const std::string& key, std::int32_t value) {
    MyPlayerPrefs::SetInt(key, value);
}
void Write(const std::string& key, std::int64_t value) {
    MyPlayerPrefs::SetLong(key, value);
}
void Write(const std::string& key, bool value) {
    MyPlayerPrefs::SetInt(key, value);
}
void Write(const std::string& key, float value) {
    MyPlayerPrefs::SetFloat(key, value);
}
void Write(const std::string& key, const std::string& value) {
    MyPlayerPrefs::SetString(key, value);
}
void Write(const std::string& key, Vector3 value) {
    WriteParts(key, {value.x, value.y, value.z});
}
void Write(const std::string& key, const Color& value) {
    WriteParts(key, {value.r, value.g, value.b, value.a});
}
void Write(const std::string& key, const std::vector<std::uint64_t>& value) {
    std::string text;
    for (const std::uint64_t element : value)
        text += (text.empty() ? "" : "|") + std::to_string(element);
    if (text.empty())
        MyPlayerPrefs::DeleteKey(key);
    else
        MyPlayerPrefs::SetString(key, std::move(text));
}
void Write(const std::string& key, const std::set<std::uint64_t>& value) {
    Write(key, std::vector<std::uint64_t>(value.begin(), value.end()));
}
void Write(const std::string& key, const std::set<std::uint32_t>& value) {
    Write(key, std::vector<std::uint64_t>(value.begin(), value.end()));
}

void Delete(const std::string& key) {
    MyPlayerPrefs::DeleteKey(key);
    // The type isn't known here, so the entries that a vector or colour would have go as well.
    for (const char* part : kParts)
        MyPlayerPrefs::DeleteKey(key + part);
}

}  // namespace StoredSetting
}  // namespace Norwend::Zoz
