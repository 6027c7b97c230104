/*
 * Opens a window on one caught fish: its largest catch, a model of it, the reward steps for size
 * and the ranking. Show passes the record and its row to Setup, which fills the labels, starts
 * loading the model and asks for the ranking. The tabs and pages stay hidden until that answer
 * arrives; OnRecvFishingRanking then fills both lists and brings up the info page. The model
 * arrives separately, through OnAvatarLoaded. From then on the toggles switch between the three
 * pages.
 */
#include "UIFishingLibraryInfoWindow.h"

#include <algorithm>

#include "UIFishingRankingWindow.h"
#include "characters/actions/MotionController.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/FishAchievementData.h"
#include "masterdata/FishAchievementRewardData.h"
#include "masterdata/FishBaseData.h"
#include "masterdata/FishSpotData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Maps.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/colosseum/UIColosseumRankingReward.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingLibraryInfoWindow);

using namespace Norwend::Zoz;

// ---- Its life

void UIFishingLibraryInfoWindow::Show(const Model::Record& record, const Achievement& fishData) {
    // Captures by value, so the setup does not depend on the caller's references when the window
    // runs it.
    const auto setUp = [=](UIFishingLibraryInfoWindow& window) { window.Setup(record, fishData); };
    WindowManager::CreateAndOpen<UIFishingLibraryInfoWindow>(setUp);
}
void UIFishingLibraryInfoWindow::OnShown() {
    Follow(Model::Get().OnFishRanking, &UIFishingLibraryInfoWindow::OnRecvFishingRanking);
}
void UIFishingLibraryInfoWindow::OnHidden() {
    if (avatarLoader)
        avatarLoader->UnloadAvatar();
}

void UIFishingLibraryInfoWindow::Setup(const Model::Record& record, const Achievement& fishData) {
    this->record = record;
    labelFishName->text = fishData->fishName.Str();
    labelFishSize->text = FormatText(TextOf("DIC_FISHING_FORMAT_LENGTH_CM"), record.maxsize.fish_size);
    labelFishWeight->text = FormatText(TextOf("DIC_FISHING_FORMAT_WEIGHT_KG"), record.maxsize.fish_weight);
    labelFishSpot->text = OrEmpty(Tables().PartialData->FishSpotTable.Find(record.maxsize.spotid)).name.Str();
    for (auto* part : {&rootObjTab, &rootObjInfo, &rootObjBonus, &rootObjRanking})
        (*part)->SetActive(false);
    const auto fish = Tables().PartialData->FishBaseTable.Find(record.fish_base_code);
    // Without a base row there is no model and no request, so the tabs and pages hidden above stay
    // hidden.
    if (!fish)
        return;
    ShowModel(fish->fishNpcCode);
    labelFishInfo->text = fish->description.Str();
    Model::Get().RequestFishRanking(record.fish_base_code);
}

// ---- What it looks like

void UIFishingLibraryInfoWindow::ShowModel(std::uint64_t npcCode) {
    // Kept in a member because OnAvatarLoaded reads it again once the model is there.
    npc_ = FieldNpcTableHelper::GetFieldNpcData(npcCode);
    avatarLoader->GetObject().SetActive(npc_ != nullptr);
    if (!npc_)
        return;
    avatarLoader->UpdateViewportRect(defaultCharacterViewportRect);
    // Set before the build starts, so that the callback is in place however soon the model is
    // loaded.
    avatarLoader->OnAvatarLoaded = {this, &UIFishingLibraryInfoWindow::OnAvatarLoaded};
    avatarLoader->BuildNpcCharacter({.Index = 1, .CharacterCode = npc_->code, .PersonData = npc_->personData});
}
void UIFishingLibraryInfoWindow::OnAvatarLoaded() {
    constexpr float kFromTheSide = 90;
    avatarLoader->View->UsePostEffect(false);
    // A controller of another type gives null here, and the model goes without this motion.
    if (auto* motions = dynamic_cast<MotionController*>(avatarLoader->BuildedAvatarModel->MotionController.Get()))
        motions->RegisterMotion(MOTION_ID::F_FISH_IDLE);
    avatarLoader->View->ModelRoot->SetLocalAngles({0, kFromTheSide, 0});
    FrameCharacter(*avatarLoader, OrEmpty(npc_->personData), npc_->bodyRadius, npc_->personData);
}

// ---- Its lists

void UIFishingLibraryInfoWindow::OnRecvFishingRanking(std::uint64_t fishBaseCode, const Model::Ranking& ranking) {
    if (fishBaseCode != record.fish_base_code)
        return;  // of the fish before
    rankingObject.Show(rootGridRankingContainer, rankingCellObject, ranking,
                       [](UIFishingRankingCell& cell, const auto& entry) { cell.Setup(entry); });
    CreateAchievedList();
}

// The highest step comes first.
void UIFishingLibraryInfoWindow::CreateAchievedList() {
    auto rows = AllRows(Tables().PartialData->FishAchievementTable, &NorwendData::FishAchievementData::rewardTargetCode,
                        record.fish_base_code);
    std::reverse(rows.begin(), rows.end());
    // Stays 0, the top of the list, if no step below turns out to be the next one.
    selectIndex = 0;
    std::vector<UIColosseumRankingRewardCell::Step> steps;
    for (const auto& row : rows) {
        auto& step = steps.emplace_back();
        step.name = row->name.Str();
        // The next step is the one whose priority is one above recivie_reward. With recivie_reward
        // 2 and priorities 5 down to 1 in the reversed list, priority 3 matches and selectIndex
        // becomes 2.
        step.isHere = std::cmp_equal(record.recivie_reward + 1, row->priority);
        // Goes by size alone, so a step can be cleared and still be the next one.
        step.isCleared = record.maxsize.fish_size >= row->rewardScore;
        if (step.isHere)
            selectIndex = steps.size() - 1;
        for (const auto& item : OrEmpty(FishingTableHelper::GetFishAchievementRewardData(row->rewardCode)).rewardItems)
            step.items.emplace_back(item.itemCode, item.count);
    }
    bonusObject.Show(rootGridBonusContainer, bonusCellObject, steps,
                     [](UIColosseumRankingRewardCell& cell, const auto& step) { cell.Setup(step); });
    rootObjTab->SetActive(true);
    tabs[0].Set(true, false);
    ShowPage(*rootObjInfo);
}

// ---- Its pages

void UIFishingLibraryInfoWindow::ShowPage(const SceneObject& page) {
    // Compares addresses, so page has to be one of these three objects; another one would hide
    // them all.
    for (auto* one : {&rootObjInfo, &rootObjBonus, &rootObjRanking})
        (*one)->SetActive(one->Get() == &page);
}
void UIFishingLibraryInfoWindow::OnClickInfoToggle() {
    // Acts only if its own tab is on, so a tab being switched off does not bring its page back.
    if (tabs[0].IsOn())
        ShowPage(*rootObjInfo);
}
void UIFishingLibraryInfoWindow::OnClickBonusToggle() {
    if (!tabs[1].IsOn())
        return;
    ShowPage(*rootObjBonus);
    scrollViewBonus->ResetPosition();
    // Scrolls to the next step as a fraction of the whole list: index 3 of 7 steps gives 3 / 6 =
    // 0.5. A nonzero index means there are at least two steps, so the divisor is at least 1; index
    // 0 needs only the reset above.
    if (selectIndex)
        scrollViewBonus->SetDragAmount(0, static_cast<float>(selectIndex) / static_cast<float>(bonusObject.size() - 1),
                                       true);
}
void UIFishingLibraryInfoWindow::OnClickRankingToggle() {
    if (!tabs[2].IsOn())
        return;
    ShowPage(*rootObjRanking);
    scrollViewRanking->ResetPosition();
}
