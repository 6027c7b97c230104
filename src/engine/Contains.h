#pragma once
#include <algorithm>
#include <iterator>

// Whether one of the elements equals the value.
template <class Range, class T>
bool Contains(const Range& range, const T& value) {
    return std::find(std::begin(range), std::end(range), value) != std::end(range);
}
