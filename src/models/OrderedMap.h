#pragma once
#include <optional>
#include <unordered_map>
#include <vector>

// A map in the order of its making, where a new entry takes the place of the last one that was removed. First matches
// and equal ranks depend on that order, in lists that the player knows.
template <class K, class V>
class OrderedMap {
public:
    using Entry = std::pair<const K, V>;

    V* Find(const K& key) {
        const auto found = places_.find(key);
        return found == places_.end() ? nullptr : &entries_[found->second]->second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    V Get(const K& key) const {  // an empty value when there is none
        const V* value = Find(key);
        return value ? *value : V();
    }
    // The values for which it holds, in this order; the first of them, or an empty one.
    template <class F>
    std::vector<V> Select(F holds) const {
        std::vector<V> values;
        for (const auto& [key, value] : *this)
            if (holds(value))
                values.push_back(value);
        return values;
    }
    template <class F>
    V First(F holds) const {
        for (const auto& [key, value] : *this)
            if (holds(value))
                return value;
        return V();
    }
    bool Contains(const K& key) const { return places_.contains(key); }
    V& operator[](const K& key) {
        if (V* value = Find(key))
            return *value;
        std::size_t place = entries_.size();
        if (free_.empty()) {
            entries_.emplace_back();
        } else {
            place = free_.back();
            free_.pop_back();
        }
        entries_[place].emplace(key, V());
        places_[key] = place;
        return entries_[place]->second;
    }
    bool Erase(const K& key) {
        const auto found = places_.find(key);
        if (found == places_.end())
            return false;
        entries_[found->second].reset();
        free_.push_back(found->second);
        places_.erase(found);
        return true;
    }
    void Clear() {
        entries_.clear();
        free_.clear();
        places_.clear();
    }
    std::size_t size() const { return places_.size(); }
    bool empty() const { return places_.empty(); }

    template <class Slots, class Value>
    class Iterator {
    public:
        using iterator_category = std::input_iterator_tag;
        using value_type = Value;
        using difference_type = std::ptrdiff_t;
        using pointer = Value*;
        using reference = Value&;

        Iterator(Slots* slots, std::size_t place) : slots_(slots), place_(place) { Skip(); }
        Value& operator*() const { return *(*slots_)[place_]; }
        Value* operator->() const { return &**this; }
        Iterator& operator++() {
            ++place_;
            Skip();
            return *this;
        }
        bool operator==(const Iterator& other) const { return place_ == other.place_; }

    private:
        void Skip() {
            while (place_ < slots_->size() && !(*slots_)[place_])
                ++place_;
        }
        Slots* slots_;
        std::size_t place_;
    };
    auto begin() { return Iterator<Slots, Entry>(&entries_, 0); }
    auto end() { return Iterator<Slots, Entry>(&entries_, entries_.size()); }
    auto begin() const { return Iterator<const Slots, const Entry>(&entries_, 0); }
    auto end() const { return Iterator<const Slots, const Entry>(&entries_, entries_.size()); }

private:
    using Slots = std::vector<std::optional<Entry>>;
    Slots entries_;
    std::vector<std::size_t> free_;  // the last one removed is the last one here
    std::unordered_map<K, std::size_t> places_;
};
