#include "WayBack.h"

#include <set>

#include "WindowManager.h"
#include "engine/FlagHold.h"
#include "ui/widgets/ListPlace.h"

static std::set<const WindowBase*> barred;
// What opens meanwhile is where the player comes from, with its lists as he has left them.
static bool isLeadingBack = false;

WindowChangeAction WayBack::To(const Callback<>& way) {
    const auto manager = WindowManager::GetInstance();
    if (!manager)
        return {};
    return {manager.Get(), [way](WindowBase& closed) {
                closed.ActionOnClose = {};
                if (IsBarred(closed))
                    return;
                const FlagHold back(isLeadingBack);
                way();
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
    if (isLeadingBack)
        ListPlace::ComeBack(window.GetObject());
}
