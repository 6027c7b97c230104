/*
 * Shows the windows of quests when the quest model reports an order or a clear, and puts the
 * server's objective text on the field menu. An order goes through the wait controller if there is
 * one. A cleared quest is shown at once, told on the open menu, or queued in rewards_, which a
 * single routine works off from the front.
 */
#include "FieldQuests.h"

#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "protocol/DispatcherClient.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/quest/UIQuestOrderWindow.h"
#include "ui/features/quest/UIQuestRewardWindow.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WaitUIControl.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

FieldQuests::FieldQuests() {
    On(&Models::DispatcherClient::A2C_update_information, &FieldQuests::OnRecvFieldUpdateInformation);
    Models::QuestModel::Get().OnOpenQuestOrder.Add(this, &FieldQuests::OpenQuestOrderWindow);
    Models::QuestModel::Get().OnResponseQuestClear.Add(this, &FieldQuests::OpenQuestClear);
}

void FieldQuests::OnRecvFieldUpdateInformation(const std::string& text) {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->SetQuestObjective(text);
}

void FieldQuests::OpenQuestOrderWindow(const NorwendData::QuestData& quest, const QuestRewards& rewards) {
    // The window may open long after this method has returned. The rewards are copied for that,
    // but the quest is only pointed to, so its row has to stay where it is until then.
    const Ptr<const NorwendData::QuestData> row = &quest;
    const Callback<> open(this, [row, rewards] {
        WindowManager::CreateAndOpen<UIQuestOrderWindow>([row, rewards](UIQuestOrderWindow& window) {
            window.OpenQuestQrderWindow(*row, rewards, UIQuestOrderWindow::QuestOrderType::As);
        });
    });
    if (const auto wait = WaitUIProcessController::GetInstance())
        wait->SetAction(open, WindowIndex::QuestOrder);
    else
        open();
}

// One after the other, and not in a lesson or over a story. A menu that is on its way comes first, since it would cover
// them. Another place or a battle closes them: what the player hasn't closed himself comes again in the field.
Routine FieldQuests::ShowRewards() {
    // Only AreaScene itself counts as the field here, so a move between blocks holds the windows
    // back too. Without a scene nothing does.
    const auto isLedAway = [] {
        const auto scene = FieldScene::GetInstance();
        return scene && (scene->IsArriving() || scene->InternalState() != FieldScene::InternalStateType::AreaScene);
    };
    const auto isFree = [=] {
        const auto waiting = WaitUIProcessController::GetInstance();
        return !isLedAway() && !UITutorialControl::HoldsWorld() && !WaitUIControl::IsAnyRunning() &&
               (!waiting || waiting->IsEnabledBattleStart());
    };
    // The window stays in the queue while it is open and leaves it only if it was closed in the
    // field. With A and B queued, a battle that closes A makes the loop wait until all is free and
    // open A again, before B.
    while (!rewards_.empty()) {
        co_await Until(isFree);
        rewards_.front()();
        co_await WindowManager::UntilClosed(WindowIndex::QuestReward);
        if (!isLedAway())
            rewards_.pop_front();
    }
}

// At once: the player has just done it, and would soon touch something else. What brings nothing needs no window.
void FieldQuests::OpenQuestClear(const NorwendData::QuestData& quest, const QuestRewards& rewards, bool ignoreWait,
                                 const Models::QuestModel::Items& presents,
                                 const Models::QuestModel::ExtendRewards& extended) {
    const Ptr<const NorwendData::QuestData> row = &quest;
    // The set-up doesn't use this object, it only keeps it alive: it lasts until the last copy of
    // the callback is gone, which for a queued window is after it has left the queue.
    const auto announced = Shared<WaitUIProcessController::Announced>::Make();
    const auto setUp = [row, rewards, extended, announced,
                        hasPresents = !presents.empty()](UIQuestRewardWindow& window) {
        window.Setup(*row, rewards, extended);
        if (hasPresents)
            UIOverflowPopup::CreateOverflowPopup(window.GetObject(), UIOverflowPopup::Type::QUEST_REWARD);
    };
    const Callback<> open(this, [setUp] { WindowManager::CreateAndOpen<UIQuestRewardWindow>(setUp); });
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    const auto windows = WindowManager::GetInstance();
    // With no rewards and an open menu the quest is told there. With no rewards and a closed menu
    // it is queued like the others.
    if (ignoreWait || !windows)
        open();
    else if (rewards.empty() && menu && menu->IsOpen())
        menu->ShowClearedQuest(quest);
    else {
        rewards_.push_back(open);
        // The routine takes in what is added while it runs. A second one beside it would open the
        // same front entry twice.
        if (!showing_.IsRunning())
            showing_ = windows->Start(ShowRewards());
    }
}

}  // namespace Norwend::Zoz
