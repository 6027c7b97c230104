#pragma once
#include <algorithm>
#include <type_traits>
#include <vector>

namespace Norwend::Zoz {

// Adds so many of something to those with the same code, else at the end; `code` is the member that has it.
template <class Item, class Code>
void AddCounted(std::vector<Item>& items, const std::type_identity_t<Item>& item, Code code) {
    const auto same = std::ranges::find(items, item.*code, code);
    if (same == items.end())
        items.push_back(item);
    else
        same->count += item.count;
}

}  // namespace Norwend::Zoz
