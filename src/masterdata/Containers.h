#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/DateTime.h"
#include "engine/Ptr.h"

// What the records of the master data are made of. All of it is read-only, lies in the memory of the loaded file and is
// copied like a number. Each may be absent, which is not the same as empty.

namespace NorwendData {

class Text {
public:
    constexpr Text() = default;
    constexpr Text(std::string_view text) : data_(text.data() ? text.data() : ""), size_(text.size()) {}
    constexpr Text(const char* text) : Text(std::string_view(text)) {}
    Text(const std::string& text) : Text(std::string_view(text)) {}  // which must outlive it

    constexpr operator std::string_view() const { return View(); }
    constexpr std::string_view View() const { return {data_ ? data_ : "", size_}; }
    std::string Str() const { return std::string(View()); }
    constexpr bool IsAbsent() const { return !data_; }
    constexpr bool IsEmpty() const { return !size_; }  // or absent
    friend constexpr bool operator==(Text a, Text b) { return a.View() == b.View(); }
    friend constexpr bool operator==(Text a, std::string_view b) { return a.View() == b; }
    friend constexpr bool operator==(Text a, const char* b) { return a.View() == b; }

private:
    const char* data_ = nullptr;
    std::size_t size_ = 0;
};

struct EmptyType {};  // an empty collection, which is not an absent one
inline constexpr EmptyType kEmpty;

// What the reader knows of a list or map of any type.
struct RawList {
    const void* data = nullptr;  // null: absent
    std::uint32_t count = 0;
};

template <class T>
class List : private RawList {
public:
    constexpr List() = default;
    constexpr List(EmptyType) : RawList{&kEmpty, 0} {}
    constexpr List(const T* elements, std::size_t size) : RawList{elements, static_cast<std::uint32_t>(size)} {}

    bool IsAbsent() const { return !data; }
    bool empty() const { return !count; }
    std::size_t size() const { return count; }
    const T* begin() const { return static_cast<const T*>(data); }
    const T* end() const { return begin() + count; }
    const T& operator[](std::size_t index) const {
        if (index < count) [[likely]]
            return begin()[index];
        throw std::out_of_range("a list of the master data is too short");
    }
    const T& front() const { return (*this)[0]; }
    const T& back() const { return (*this)[count - 1]; }
    T Get(std::size_t index, T otherwise = {}) const { return index < count ? begin()[index] : otherwise; }
    bool Contains(const T& value) const {
        for (const T& element : *this)
            if (element == value)
                return true;
        return false;
    }
};

template <class K, class V>
struct Pair {
    K key{};
    V value{};
};

struct RawMap {
    const void* entries = nullptr;         // null: absent
    const std::uint32_t* slots = nullptr;  // a table of places in `entries`, counted from 1; none for a small map
    std::uint32_t count = 0;
    std::uint32_t mask = 0;  // slots - 1
};

inline std::uint32_t HashKey(std::uint64_t key) {
    return static_cast<std::uint32_t>((key ^ key >> 32) * 0x9E3779B97F4A7C15u >> 32);
}
inline std::uint32_t HashKey(std::string_view key) {
    return static_cast<std::uint32_t>(std::hash<std::string_view>()(key));
}
template <class E>
requires std::is_enum_v<E> std::uint32_t HashKey(E key) {
    return HashKey(static_cast<std::uint64_t>(key));
}

// Keeps the order of the file: "first" and every tie mean that order.
template <class K, class V>
class Map : private RawMap {
public:
    using Entry = Pair<K, V>;
    constexpr Map() = default;
    constexpr Map(EmptyType) : RawMap{&kEmpty, nullptr, 0, 0} {}

    bool IsAbsent() const { return !entries; }
    bool empty() const { return !count; }
    std::size_t size() const { return count; }
    const Entry* begin() const { return static_cast<const Entry*>(entries); }
    const Entry* end() const { return begin() + count; }

    bool Contains(const K& key) const { return FindEntry(key); }
    // An empty value when there is none: a null row, an absent list, 0.
    V Find(const K& key) const {
        const Entry* entry = FindEntry(key);
        return entry ? entry->value : V();
    }
    V Find(const K& key, V otherwise) const {
        const Entry* entry = FindEntry(key);
        return entry ? entry->value : otherwise;
    }

private:
    const Entry* FindEntry(const K& key) const {
        if (!slots) {
            for (const Entry& entry : *this)
                if (entry.key == key)
                    return &entry;
            return nullptr;
        }
        for (std::uint32_t slot = HashKey(key) & mask; slots[slot]; slot = (slot + 1) & mask)
            if (const Entry& entry = begin()[slots[slot] - 1]; entry.key == key)
                return &entry;
        return nullptr;
    }
};

// A new record, with its start values: what a look-up gives in place of a missing row.
template <class T>
inline const T kStart{};
template <class T>
const T& OrEmpty(Ptr<const T> row) {
    return row ? *row : kStart<T>;
}

enum class Weekday : std::int32_t { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
enum class FogMode : std::int32_t { Linear = 1, Exponential, ExponentialSquared };

// What each record and enumeration tells the reader and the writer, beside its declaration.
struct RecordType;
template <class T>
struct RecordTypeOf;
struct EnumValue {
    const char* name;
    std::int64_t value;
};
template <class E>
inline constexpr EnumValue kEnumValues[1] = {};
template <class E>
inline constexpr const char* kEnumName = "";

}  // namespace NorwendData
