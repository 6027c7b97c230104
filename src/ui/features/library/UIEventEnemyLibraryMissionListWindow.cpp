/*
 * Shows the missions of one enemy, and in a second window the progress over all missions of an
 * event. The mission list looks up its rows by event, character and rarity, moves those already
 * rewarded to the end and lets each cell show its count, bar and claim button. A cell claims its
 * own reward through a routine started on the window around it. The progress window sends a
 * request instead and learns the outcome from a model event that it follows once shown.
 */
#include "UIEventEnemyLibraryMissionListWindow.h"

#include <algorithm>

#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Items.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEventEnemyLibraryMissionCell);
COMPONENT(UIEventEnemyLibraryMissionListWindow);
COMPONENT(UIEventEnemyLibraryProgressWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- One mission

void UIEventEnemyLibraryMissionCell::Setup(const Mission& mission) {
    // Kept for OnClickReward, which needs the mission's codes when the button is pressed.
    mission_ = mission;
    const auto& model = EventEnemyLibraryModel::Get();
    const auto& [event, code, rarity] = std::tie(mission.eventCode, mission.baseCharacterCode, mission.rarity);
    // The received state is looked up by bitPosition, but the check whether the reward can be
    // claimed below goes by missionCode; the two must not be swapped.
    const bool isReceived = model.IsRecievedMissionReward(event, code, rarity, mission.bitPosition);
    missionTitleLabel->text = mission.title.Str();
    rewardItemIcon->Setup(ItemTableHelper::GetItemData(mission.rewardItemCode, true));
    rewardCountLabel->text = AmountText(mission.rewardItemCount);
    UIUtility::EnableButton(rewardButton, model.CanReceiveMissionReward(event, code, rarity, mission.missionCode));
    rewardButtonLabel->text = TextOf(isReceived ? "DIC_ACHIVEMENT_RECEIVED" : "DIC_CMN_RECEIVE");
    // The count is capped at the target, so 25 defeats for a target of 10 read as 10 of 10 and the
    // bar stops at 1.
    const std::uint64_t target = mission.targetCount,
                        count = std::min(model.GetEventEnemtLibraryEnemyDetail(event, code, rarity).count, target);
    progressCountLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), count, target);
    // A target of 0 leaves the bar empty instead of dividing by zero; 3 of 10 gives 0.3.
    missionProgressBar->SetValue(target ? static_cast<float>(count) / static_cast<float>(target) : 0);
}
void UIEventEnemyLibraryMissionCell::OnClickReward() {
    const auto onReceived = [this] {
        UIUtility::EnableButton(rewardButton, false);
        PlayEffectOver(Norwend::EffectID::AchievementReceive, rewardButton);
    };
    // The cell is no window, so it starts the routine on the nearest WindowBase above it. The
    // result is dereferenced at once, so the cell has to sit inside a window.
    GetObject().FindAbove<WindowBase>()->Start(EventEnemyLibraryModel::Get().ReceiveReward(
        mission_.eventCode, mission_.baseCharacterCode, mission_.rarity, mission_.missionCode, {this, onReceived}));
}

// ---- Those of one enemy

void UIEventEnemyLibraryMissionListWindow::OpenFor(const UIEventEnemyLibraryEnemyCell::Enemy& enemy) {
    using Window = UIEventEnemyLibraryMissionListWindow;
    // Takes only the three codes out of the enemy, by value, so the window setup does not rely on
    // the caller's object.
    WindowManager::CreateAndOpen<Window>(
        [event = enemy.eventCode, code = enemy.baseCharacterCode, rarity = enemy.rarity](Window& window) {
            window.UpdateMissionList(event, code, rarity, true);
        });
}
void UIEventEnemyLibraryMissionListWindow::UpdateMissionList(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                                             std::uint32_t rarity, bool fromStart) {
    const auto rows = EventEnemyLibraryTableHelper::GetMissionList(eventCode, baseCharacterCode, rarity);
    // The same rule as in the enemy cell: rarity 0 picks the base character, any other value the
    // row of that rarity.
    const auto character = rarity ? CharacterTableHelper::GetBaseCharacterDataByRarity(
                                        baseCharacterCode, static_cast<std::int32_t>(rarity))
                                  : CharacterTableHelper::GetBaseCharacterData(baseCharacterCode);
    // With rarity 0 nothing is appended to the name in the title.
    const std::string stars = rarity ? FormatText(TextOf("DIC_LIBRARY_RARITY_FORMAT"), rarity) : "";
    windowTitleLabel->text =
        FormatText(TextOf("DIC_EVENT_ENEMY_LIBRARY_MISSION_LIST_TITLE"), OrEmpty(character).name.Str() + stars);
    // Copied, because the partition below reorders the rows.
    std::vector<Mission> missions(rows.begin(), rows.end());
    // Missions whose reward is still outstanding come first, and both groups keep their order:
    // with A and C received, A, B, C, D becomes B, D, A, C.
    std::stable_partition(missions.begin(), missions.end(), [&](const Mission& mission) {
        return !EventEnemyLibraryModel::Get().IsRecievedMissionReward(eventCode, baseCharacterCode, rarity,
                                                                      mission.bitPosition);
    });
    rows_.Show(
        *missionListTableView, missionCellTemplate, std::move(missions),
        [](UIEventEnemyLibraryMissionCell& cell, const Mission& mission) { cell.Setup(mission); }, fromStart);
}

// ---- Those of the event

void UIEventEnemyLibraryProgressWindow::Setup(std::uint32_t eventCode) {
    const auto& model = EventEnemyLibraryModel::Get();
    eventCode_ = eventCode;
    const bool isReceived = model.IsRecievedExtraReward(eventCode);
    // Pressing needs all missions achieved and the extra reward not yet taken. Once it is taken no
    // reason is passed, as the label already says so.
    WhyGrey::EnableButton(rewardButton, model.IsAchievedAllMission(eventCode) && !isReceived,
                          isReceived ? nullptr : "DIC_WHY_ALL_FIRST");
    rewardButtonLabel->text = TextOf(isReceived ? "DIC_ACHIVEMENT_RECEIVED" : "DIC_CMN_RECEIVE");
    // Adds up the missions of all enemies: lists of 4, 0 and 5 give 9.
    std::size_t total = 0;
    for (const auto& enemy : EventEnemyLibraryTableHelper::GetEnemyList(eventCode))
        total += enemy.missionList.size();
    totalMissionCountLabel->text = std::to_string(total);
    currentAchievedCountLabel->text = std::to_string(model.GetAchievedMissionCount(eventCode));
}
void UIEventEnemyLibraryProgressWindow::OnShown() {
    // The request below takes no callback, so this subscription is what brings its outcome to the
    // window.
    Follow(EventEnemyLibraryModel::Get().OnReceiveEventEnemyLibraryExtraReward, &Me::OnReceived);
}
void UIEventEnemyLibraryProgressWindow::OnClickGetExtraReward() {
    EventEnemyLibraryModel::Get().RequestEventEnemyLibraryGetExtraReward(eventCode_);
}
void UIEventEnemyLibraryProgressWindow::OnReceived(std::uint32_t eventCode) {
    // The model's event carries an event code, and news about another event must not mark this
    // window's reward as taken.
    if (eventCode != eventCode_)
        return;
    UIUtility::EnableButton(rewardButton, false);
    rewardButtonLabel->text = TextOf("DIC_ACHIVEMENT_RECEIVED");
    CommonDialogManager::Open_Ok(TextOf("DIC_EVENT_ENEMY_LIBRARY_RECEIVE_REWARD"));
}
void UIEventEnemyLibraryProgressWindow::OpenFor(std::uint32_t eventCode) {
    WindowManager::CreateAndOpen<Me>([eventCode](Me& window) { window.Setup(eventCode); });
}
