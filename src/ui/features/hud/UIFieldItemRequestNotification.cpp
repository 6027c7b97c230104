#include "UIFieldItemRequestNotification.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "sound/SoundManager.h"
#include "ui/features/hud/FieldNotice.h"

using namespace Norwend::Zoz;
using namespace Norwend;

COMPONENT(UIFieldItemRequestNotification);

void UIFieldItemRequestNotification::Enqueue(const std::vector<std::string>& data) {
    notificationQueue.insert(notificationQueue.end(), data.begin(), data.end());
    if (IsShown() && !notificationQueue.empty() && !notificationRoutine.IsRunning())
        notificationRoutine = Start(Play());
}
void UIFieldItemRequestNotification::OnShown() {
    root->SetActive(false);
    Enqueue({});
}
void UIFieldItemRequestNotification::OnHidden() {
    if (root)
        root->SetActive(false);
}

Routine UIFieldItemRequestNotification::Play() {
    co_await Seconds(openingDelay);
    for (bool isFirst = true; !notificationQueue.empty(); isFirst = false) {
        while (IsViewTaken())
            co_await Seconds(retryInterval);
        if (isFirst)
            SoundManager::OneShotSE(Sound::SEID::LibraryUpdate, {}, "ItemRequest");
        notificationLabel->text = notificationQueue.front();
        bool isSeen = false;
        co_await ShowOnce(root, duration, &isSeen);
        if (isSeen)  // one that is hidden or covered before its end comes again
            notificationQueue.pop_front();
    }
}
