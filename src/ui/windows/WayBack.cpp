#include "WayBack.h"

#include <set>
#include <utility>

#include "WindowManager.h"
#include "ui/widgets/ListPlace.h"

static std::set<const WindowBase*> barred;

namespace {

// What opens meanwhile is where the player comes from, with its lists as he has left them.
struct Leading {
    static inline bool isOn = false;
    bool before = std::exchange(isOn, true);
    ~Leading() { isOn = before; }
};

}  // namespace

WindowChangeAction WayBack::To(const Callback<>& way) {
    const auto manager = WindowManager::GetInstance();
    if (!manager)
        return {};
    return {manager.Get(), [way](WindowBase& closed) {
                closed.ActionOnClose = {};
                if (IsBarred(closed))
                    return;
                const Leading back;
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
    if (Leading::isOn)
        ListPlace::ComeBack(window.GetObject());
}
