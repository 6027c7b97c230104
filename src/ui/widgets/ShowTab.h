#pragma once
#include <initializer_list>

#include "engine/Toggle.h"

// Presses one of a row of tabs, without telling anybody, and shows its page alone. The pages come in the order of the
// tabs:
//
//     ShowTab(tabs, TabType::Member, {uiGuildInfo.Get(), uiGuildMember.Get()});
template <class Tab>
void ShowTab(const BoundList<Toggle>& tabs, Tab shown, std::initializer_list<Component*> pages = {}) {
    for (std::size_t i = 0; i < tabs.size(); ++i)
        tabs[i].Set(i == static_cast<std::size_t>(shown), false);
    for (std::size_t i = 0; i < pages.size(); ++i)
        pages.begin()[i]->GetObject().SetActive(i == static_cast<std::size_t>(shown));
}
