#include "UIFieldLibraryNotification.h"

#include "engine/ComponentType.h"
#include "masterdata/LibraryData.h"
#include "sound/SoundManager.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/widgets/UIIcon.h"

using namespace Norwend::Zoz;
using Status = Norwend::Models::CharacterLibraryModel::LibraryDataStatus;

COMPONENT(UIFieldLibraryNotification);

void UIFieldLibraryNotification::Enqueue(const Model::Entries& entries) {
    notificationQueue.insert(notificationQueue.end(), entries.begin(), entries.end());
    if (IsShown())
        Activate();
}
void UIFieldLibraryNotification::Activate() {
    constexpr float kDelay = 0.5f;
    const auto notices = UINotificationManager::GetInstance();
    if (notificationQueue.empty() || isWaiting_ || !notices)
        return;
    isWaiting_ = true;
    notices->Add<UINotificationManager::NotificationLibrary>({this, &UIFieldLibraryNotification::Play},
                                                             {this, &UIFieldLibraryNotification::Stop}, kDelay);
}

void UIFieldLibraryNotification::Play(const float& delay, const Shared<Notification>& data, const Finish& finish) {
    BeginNotification(data, finish);
    if (IsShown())
        notificationRoutine = Start(ShowAll(delay));
    else
        Stop();
}
void UIFieldLibraryNotification::Stop() {
    notificationRoutine.Stop();
    currentLibraryData = nullptr;
    isWaiting_ = false;
    if (root)
        root->SetActive(false);
    FinishNotification();
}
Routine UIFieldLibraryNotification::ShowAll(float delay) {
    co_await Seconds(delay);
    while (IsViewTaken())
        co_await Seconds(retryInterval);
    SoundManager::OneShotSE(Sound::SEID::LibraryUpdate, {}, "Library");
    while (!notificationQueue.empty()) {
        currentLibraryData = notificationQueue.front();
        icon->Set(currentLibraryData->Data.Icon);
        if (icon->IsLoading())
            co_await NextFrame();
        const Status status = currentLibraryData->Status;
        if (auto* picture = icon->IconSettings())
            picture->SetColor(status == Status::Open    ? openColor
                              : status == Status::Close ? closeColor
                                                        : Color{0, 0, 0, 0});
        bool isSeen = false;
        co_await ShowOnce(root, duration, &isSeen);
        if (isSeen && currentLibraryData)  // one that is hidden or covered before its end comes again
            notificationQueue.pop_front();
    }
    Stop();
}

void UIFieldLibraryNotification::OnTapIcon() {
    constexpr auto kLast = static_cast<std::uint32_t>(Model::LibraryCategory::Material);  // the others have no details
    if (!currentLibraryData || currentLibraryData->LibraryData->category > kLast)
        return;
    notificationQueue.pop_front();
    UICharacterLibraryWindow::OpenEntry(std::exchange(currentLibraryData, nullptr));
}
