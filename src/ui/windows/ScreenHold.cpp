#include "ScreenHold.h"

#include "WindowManager.h"
#include "core/WindowIndex.h"

ScreenWish::ScreenWish(FieldMenuPart part) : ScreenWish(WindowIndex::FieldMenu, part) {}
ScreenWish::ScreenWish(GameMenuPart part) : ScreenWish(WindowIndex::GameMenu, part) {}
ScreenWish::ScreenWish(GuildWindowPart part) : ScreenWish(WindowIndex::GuildWindow, part) {}
ScreenWish::ScreenWish(CharacterWindowPart part) : ScreenWish(WindowIndex::CharacterWindow, part) {}
ScreenWish::ScreenWish(BattlePart part) : ScreenWish(WindowIndex::BattleMain, part) {}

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

// ---- While a window is shown

// By window, as few have any.
static std::multimap<const WindowBase*, WhileShown*>& AllWhileShown() {
    static std::multimap<const WindowBase*, WhileShown*> all;
    return all;
}
static std::map<const ScreenHold*, const WindowBase*>& Owners() {
    static std::map<const ScreenHold*, const WindowBase*> owners;
    return owners;
}

WhileShown::WhileShown(const WindowBase* window, ScreenWishes wishes) : window_(window), wishes_(std::move(wishes)) {
    AllWhileShown().emplace(window, this);
    Owners().emplace(&hold_, window);
}
WhileShown::~WhileShown() {
    std::erase_if(AllWhileShown(), [this](const auto& entry) { return entry.second == this; });
    Owners().erase(&hold_);
}

void WhileShown::Tell(const WindowBase& window, bool isShown) {
    const auto [first, last] = AllWhileShown().equal_range(&window);
    for (auto entry = first; entry != last; ++entry) {
        entry->second->hold_.End();
        if (isShown)
            entry->second->hold_.Want(entry->second->wishes_);
    }
}

// ---- Who counts

// Users that are destroyed leave by themselves.
bool WindowManager::Wanted::HasUsers() const {
    return std::any_of(users.begin(), users.end(), [](const auto& user) { return bool(user); });
}

// A window that is hidden itself still keeps away what lies behind it, but nothing that has opened in front of it: the
// player would stand before nothing.
static bool IsPassed(const ScreenHold& user, const WindowBase& window) {
    const auto owner = Owners().find(&user);
    return owner != Owners().end() && owner->second->IsTemporarilyHidden() && window.IsOpen() &&
           window.NowPanelDepth() > owner->second->NowPanelDepth();
}

bool WindowManager::IsWanted(const ScreenWish& wish) {
    const auto manager = GetInstance();
    if (!manager)
        return false;
    const auto wanted = manager->wanted_.find(wish);
    if (wanted == manager->wanted_.end() || !wanted->second.HasUsers())
        return false;
    const auto window = GetWindow(wish.window);
    return !window || std::any_of(wanted->second.users.begin(), wanted->second.users.end(),
                                  [&](const auto& user) { return user && !IsPassed(*user, *window); });
}
