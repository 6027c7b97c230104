#include "ScreenHold.h"

#include "WindowManager.h"

void ScreenHold::Want(const ScreenWishes& wishes) {
    for (const ScreenWish& wish : wishes) {
        wishes_.push_back(wish);
        WindowManager::Want(*this, wish, true);
    }
}

void ScreenHold::End() {
    for (const ScreenWish& wish : std::exchange(wishes_, {}))
        WindowManager::Want(*this, wish, false);
}

// By window, as few have any.
static std::multimap<const WindowBase*, WhileShown*>& AllWhileShown() {
    static std::multimap<const WindowBase*, WhileShown*> all;
    return all;
}

WhileShown::WhileShown(const WindowBase* window, ScreenWishes wishes) : window_(window), wishes_(std::move(wishes)) {
    AllWhileShown().emplace(window, this);
}
WhileShown::~WhileShown() {
    std::erase_if(AllWhileShown(), [this](const auto& entry) { return entry.second == this; });
}

void WhileShown::Tell(const WindowBase& window, bool isShown) {
    const auto [first, last] = AllWhileShown().equal_range(&window);
    for (auto entry = first; entry != last; ++entry) {
        entry->second->hold_.End();
        if (isShown)
            entry->second->hold_.Want(entry->second->wishes_);
    }
}
