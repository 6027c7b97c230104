#include "WayBack.h"

#include <set>
#include <utility>

#include "CommunicationWaiting.h"
#include "WaitOverlay.h"
#include "WindowManager.h"
#include "engine/FlagHold.h"
#include "ui/widgets/ListPlace.h"

static std::set<const WindowBase*> barred;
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
}
