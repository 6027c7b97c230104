#include "WayBack.h"

#include <map>
#include <set>
#include <utility>

#include "CommonDialogManager.h"
#include "CommunicationWaiting.h"
#include "UIAndroidBackEventListener.h"
#include "WaitOverlay.h"
#include "WindowManager.h"
#include "engine/FlagHold.h"
#include "engine/Until.h"
#include "ui/widgets/ListPlace.h"

static std::set<const WindowBase*> barred;
static std::map<WindowIndex, WindowIndex> menus;  // that pages were opened from; a battle makes all windows anew
// What opens meanwhile is where the player comes from, with its lists as he has left them; or what opens next, where
// the server is asked for it.
static bool isLeadingBack = false, isNextBack = false;

WindowChangeAction WayBack::To(const Callback<>& way) {
    const auto manager = WindowManager::GetInstance();
    if (!manager)
        return {};
    return {manager.Get(), [way](WindowBase& closed) {
                closed.ActionOnClose = {};
                if (IsBarred(closed))
                    return;
                const FlagHold back(isLeadingBack);
                isNextBack = true;
                way();
                isNextBack = isNextBack && CommunicationWaiting::IsWaiting();
            }};
}
void WayBack::Return(WindowBase& window) {
    const FlagHold back(isLeadingBack);
    window.Open();
}
void WayBack::GoOn(WindowIndex page) {
    if (const auto window = WindowManager::GetWindow(page))
        Bar(*window);
    WindowManager::Close(page);
}
void WayBack::Bar(WindowBase& window) {
    window.previousWindow.reset();
    barred.insert(&window);
}
bool WayBack::IsBarred(const WindowBase& window) {
    return barred.contains(&window);
}
void WayBack::Open(const WindowBase& window) {
    barred.erase(&window);
    if (dynamic_cast<const WaitOverlay*>(&window))
        return;
    if (std::exchange(isNextBack, false) || isLeadingBack)
        ListPlace::ComeBack(window.GetObject());
    else if (!window.IsOpen() && window.ThisWindowIndex)
        menus.erase(*window.ThisWindowIndex);
}

static void ReturnTo(WindowIndex menu) {
    const FlagHold back(isLeadingBack);
    WindowManager::CreateAndOpen(menu);
}
static Routine NoteMenu(WindowIndex menu, WindowIndex page) {
    const auto isOpen = [page] {
        const auto window = WindowManager::GetWindow(page);
        return window && window->IsOpen();
    };
    co_await Until(
        [&] { return isOpen() || !(CommunicationWaiting::IsWaiting() || WindowManager::IsActiveWindow(page)); });
    if (isOpen()) {
        menus[page] = menu;
        co_return;
    }
    co_await NextFrame();                             // the menu has begun to close
    if (CommonDialogManager::IsCommonDialogOpened())  // which says why there is no page
        ReturnTo(menu);
}
void WayBack::LeadOn(WindowIndex menu, WindowIndex page) {
    if (const auto manager = WindowManager::GetInstance())
        manager->Start(NoteMenu(menu, page));
}
void WayBack::Resume(WindowIndex page, const Callback<>& way) {
    const auto known = menus.find(page);
    const auto menu = known == menus.end() ? std::nullopt : std::optional(known->second);
    const bool isAsked = CommonDialogManager::IsCommonDialogOpened();
    way();
    // A question from before says nothing about the page, where no way leads there.
    if (menu && (!isAsked || CommunicationWaiting::IsWaiting() || WindowManager::IsActiveWindow(page)))
        LeadOn(*menu, page);
}
void WayBack::Close(const WindowBase& window) {
    if (!window.ThisWindowIndex || !UIAndroidBackEventListener::IsLeaving(window))
        return;
    if (const auto menu = menus.extract(*window.ThisWindowIndex))
        ReturnTo(menu.mapped());
}
void WayBack::TurnAway(WindowBase& page) {
    const auto menu = page.ThisWindowIndex ? menus.extract(*page.ThisWindowIndex) : decltype(menus)::node_type();
    page.Close();
    if (menu)
        ReturnTo(menu.mapped());
}
