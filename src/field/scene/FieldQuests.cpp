#include "FieldQuests.h"

#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/Records.h"
#include "protocol/DispatcherClient.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/quest/UIQuestOrderWindow.h"
#include "ui/features/quest/UIQuestRewardWindow.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

FieldQuests::FieldQuests() {
    On(&Models::DispatcherClient::A2C_update_information, &FieldQuests::OnRecvFieldUpdateInformation);
    Models::QuestModel::Get().OnOpenQuestOrder.Add(this, &FieldQuests::OpenQuestOrderWindow);
    Models::QuestModel::Get().OnResponseQuestClear.Add(this, &FieldQuests::OpenQuestClear);
}

void FieldQuests::OnRecvFieldUpdateInformation(const std::string& text) {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu))
        menu->SetQuestObjective(text);
}

void FieldQuests::OpenQuestOrderWindow(const NorwendData::QuestData& quest, const QuestRewards& rewards) {
    const Ptr<const NorwendData::QuestData> row = &quest;
    const Callback<> open(this, [row, rewards] {
        WindowManager::CreateAndOpen<UIQuestOrderWindow>(
            WindowIndex::QuestOrder, {}, [row, rewards](UIQuestOrderWindow& window) {
                window.OpenQuestQrderWindow(*row, rewards, UIQuestOrderWindow::QuestOrderType::As);
            });
    });
    if (const auto wait = WaitUIProcessController::GetInstance())
        wait->SetAction(open, WindowIndex::QuestOrder);
    else
        open();
}

static Routine AfterBattle(FieldScene* scene, Callback<> then) {
    co_await Until([scene] { return !scene->IsBattleScene() && !scene->IsArriving(); });
    then();
}

// The field tells of it first, unless a story waits for it. Nobody reads in the middle of a battle.
void FieldQuests::OpenQuestClear(const NorwendData::QuestData& quest, const QuestRewards& rewards, bool ignoreWait,
                                 const Models::QuestModel::Items& presents,
                                 const Models::QuestModel::ExtendRewards& extended) {
    const Ptr<const NorwendData::QuestData> row = &quest;
    if (const auto scene = FieldScene::GetInstance(); scene && scene->IsBattleScene() && !ignoreWait) {
        const Callback<> again(this, [=, this] { OpenQuestClear(*row, rewards, ignoreWait, presents, extended); });
        scene->Start(AfterBattle(scene.Get(), again));
        return;
    }
    const auto announced = Shared<WaitUIProcessController::Announced>::Make();
    const auto setUp = [row, rewards, extended, announced,
                        hasPresents = !presents.empty()](UIQuestRewardWindow& window) {
        window.Setup(*row, rewards, extended);
        if (hasPresents)
            UIOverflowPopup::CreateOverflowPopup(window.GetObject(), UIOverflowPopup::Type::QUEST_REWARD);
    };
    const Callback<> open(
        this, [setUp] { WindowManager::CreateAndOpen<UIQuestRewardWindow>(WindowIndex::QuestReward, {}, setUp); });
    const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu);
    const auto wait = WaitUIProcessController::GetInstance();
    if (!ignoreWait && menu && menu->IsOpen() && !menu->IsTemporarilyHidden())
        menu->ShowClearedQuest(quest, open);
    else if (!ignoreWait && wait)
        wait->SetAction(open, WindowIndex::QuestReward);
    else
        open();
}

}  // namespace Norwend::Zoz
