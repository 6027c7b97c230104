#pragma once
#include <optional>

#include "engine/Toggle.h"

// For the handler of a row of tabs: which of them has just been switched on. The one that goes off tells, too; then
// there is none.
//
//     if (const auto tab = ChosenTab<TabType>(tabs))
//         Show(*tab);
template <class Tab>
std::optional<Tab> ChosenTab(const BoundList<Toggle>& tabs) {
    for (std::size_t i = 0; i < tabs.size(); ++i)
        if (Toggle::current == &tabs[i] && tabs[i].IsOn())
            return static_cast<Tab>(i);
    return {};
}
