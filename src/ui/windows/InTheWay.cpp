#include "InTheWay.h"

#include "core/constants/WindowTag.h"
#include "engine/Contains.h"
#include "ui/windows/WindowManager.h"

bool IsInTheWay(WindowIndex index) {
    if (Contains(kBesideTheField, index))
        return false;
    const auto window = WindowManager::GetWindow(index);
    const auto is = [&](WindowTags tag) { return window->IsTagged(tag); };
    return window && window->IsOpen() && !is(WindowTag::Notification) && !is(WindowTag::AlWaysOpen) &&
           !(is(WindowTag::Battle) && !is(WindowTag::Field));  // battles have notices of their own
}
// What only shows something over the field has other tags, but for the one that leaves nothing else to see.
bool IsPage(WindowIndex index) {
    return index != WindowIndex::SnsPhotoAutoMoveWindow && IsInTheWay(index) &&
           WindowManager::GetWindow(index)->IsTagged(WindowTag::Field);
}
