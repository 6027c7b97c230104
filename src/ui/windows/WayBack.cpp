#include "WayBack.h"

#include <set>

#include "WindowManager.h"

static std::set<const WindowBase*> barred;

WindowChangeAction WayBack::To(const Callback<>& way) {
    const auto manager = WindowManager::GetInstance();
    if (!manager)
        return {};
    return {manager.Get(), [way](WindowBase& closed) {
                closed.ActionOnClose = {};
                if (!IsBarred(closed))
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
}
