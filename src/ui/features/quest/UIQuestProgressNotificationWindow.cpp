/*
 * Tells the player about cleared quests and changed enigma orders, one banner after the other,
 * from the two queues that QuestModel and EnigmaModel hold. Activate opens the window, Opened
 * starts the routine, and the routine empties both queues in turn before it closes the window.
 * While a special scene, a taken view or a loading screen is in the way, it waits. Hiding the
 * window stops the routine, and entries not yet removed remain in the models for the next opening.
 */
#include "UIQuestProgressNotificationWindow.h"

#include "app/NorwendSceneManager.h"
#include "engine/Animation.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/EnigmaOrderData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/UITextAnalysis.h"
#include "models/enigma/EnigmaModel.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIQuestProgressNotificationWindow);

void UIQuestProgressNotificationWindow::Activate() {
    WindowManager::PerformedToCreateAndWindow<UIQuestProgressNotificationWindow>(
        [](UIQuestProgressNotificationWindow& window) {
            // An open window is left alone, because its routine looks at both queues again after
            // each round and so finds what was added meanwhile.
            if (!window.IsOpen())
                window.Open();
        });
}
bool UIQuestProgressNotificationWindow::IsForegroundWindowOpen() {
    const auto scenes = NorwendSceneManager::GetInstance();
    return FieldScene::IsPlayingSpecialScene() || IsViewTaken() || (scenes && scenes->HasLoadingScreen());
}

void UIQuestProgressNotificationWindow::OnShown() {
    achievedGo->SetActive(false);
}
void UIQuestProgressNotificationWindow::OnHidden() {
    notificationRoutine_.Stop();
}
void UIQuestProgressNotificationWindow::Opened() {
    WindowBase::Opened();
    // Two routines at once would show and remove entries from the same queues, so the former one
    // ends first.
    notificationRoutine_.Stop();
    notificationRoutine_ = Start(PushNotification());
}

Routine UIQuestProgressNotificationWindow::PushNotification() {
    // These are references to the models' own queues, so entries that arrive during a wait are
    // seen by the loop.
    auto& quests = QuestModel::Get().NotificationQueue;
    auto& orders = EnigmaModel::Get().NotificationQueue;
    while (!quests.empty() || !orders.empty()) {  // more may come while one is told
        co_await PushNotification(&quests);
        co_await PushNotification(&orders);
    }
    Close();
}

static std::pair<std::string, std::string> TextsOf(const Ptr<const NorwendData::QuestData>& quest) {
    return {TextOf("DIC_QUEST_MISSION_CLEAR"), QuestTexts::Name(*quest)};
}
static std::pair<std::string, std::string> TextsOf(const EnigmaModel::Order& order) {
    constexpr std::uint32_t kActivated = 1, kCleared = 2;
    const auto row = EnigmaOrderTableHelper::GetEnigmaOrderData(order.order_code);
    // A state other than these two leaves the heading empty, and an order without a row leaves the
    // name empty.
    return {order.state == kActivated ? TextOf("DIC_ENIGMA_ORDER_AVTIVATE")
            : order.state == kCleared ? TextOf("DIC_ENIGMA_ORDER_CLEAR")
                                      : "",
            row ? UITextAnalysis::Analysis(row->title.Str()) : ""};
}

// What is interrupted before anybody could read it stays in the queue, and is told anew.
template <class Notice>
Routine UIQuestProgressNotificationWindow::PushNotification(std::deque<Notice>* queue) {
    constexpr double kRead = 1.5;  // seconds
    while (!queue->empty()) {
        const auto [type, name] = TextsOf(queue->front());
        achievedTypeLabel->text = type;
        achievedQuestNameLabel->text = name;
        // Asked again only every UIStateCheckInterval seconds, so the banner can come that much
        // later than the view is free.
        while (IsForegroundWindowOpen())
            co_await Seconds(UIStateCheckInterval);
        const auto field = FieldScene::GetInstance();  // in battles the middle belongs to the words for their end
        corner->pivot = field && field->IsBattleScene() ? Pivot::TopLeft : Pivot::Top;
        achievedGo->SetActive(true);
        achievedQuestAnimation->Play();
        const double begun = Time::Now();
        co_await Until([this] { return !achievedQuestAnimation->IsPlaying() || IsForegroundWindowOpen(); });
        // A finished animation counts as read, however short it is. Cut off after 0.4 seconds, the
        // entry stays at the front and the loop shows it again; cut off after 1.6 seconds, it is
        // removed.
        if (!achievedQuestAnimation->IsPlaying() || Time::Now() - begun > kRead)
            queue->pop_front();
        co_await NextFrame();
        achievedGo->SetActive(false);
    }
}
