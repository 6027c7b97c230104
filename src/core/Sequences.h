#pragma once
#include <cmath>
#include <optional>
#include <set>
#include <vector>

#include "engine/Routine.h"

namespace Norwend::Zoz {

namespace IEnumerableExtensions {

template <class T>
bool EqualsItself(const T& value) {
    if constexpr (std::is_floating_point_v<T>)
        return !std::isnan(value);
    return true;
}

// The elements whose key has not come before.
template <class Range, class Selector>
auto Distinct(const Range& source, Selector selector) {
    using Key = std::decay_t<decltype(selector(*std::begin(source)))>;
    std::vector<std::decay_t<decltype(*std::begin(source))>> result;
    std::set<std::optional<Key>> keys;  // what is no number is one key of its own
    for (const auto& element : source)
        if (const Key key = selector(element);
            keys.insert(EqualsItself(key) ? std::optional(key) : std::nullopt).second)
            result.push_back(element);
    return result;
}

// Visits every selection of `count` elements, in the order of the source, until `visit` gives true. With repetition
// each element may come again, in any order.
template <class T, class Visit>
bool Combination(const std::vector<T>& sources, std::size_t count, bool withRepetition, Visit visit,
                 std::vector<T> chosen = {}, std::size_t from = 0) {
    if (chosen.size() == count)
        return count && visit(std::as_const(chosen));
    for (std::size_t i = from; i < sources.size(); ++i) {
        chosen.push_back(sources[i]);
        if (Combination(sources, count, withRepetition, visit, chosen, withRepetition ? 0 : i + 1))
            return true;
        chosen.pop_back();
    }
    return false;
}

}  // namespace IEnumerableExtensions

namespace IEnumeratorExtensions {

// One after the other.
Routine ConcatSerial(std::vector<Routine> routines);

}  // namespace IEnumeratorExtensions

}  // namespace Norwend::Zoz

namespace DictionaryExtensions {

// The first value that passes, in the order of the map; an empty one when none does.
template <class Map, class Condition>
auto FirstOrDefault(const Map& dic, Condition condition) {
    for (const auto& [key, value] : dic)
        if (condition(value))
            return value;
    return typename Map::mapped_type();
}

}  // namespace DictionaryExtensions
