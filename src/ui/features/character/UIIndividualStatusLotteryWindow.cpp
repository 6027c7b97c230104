#include "UIIndividualStatusLotteryWindow.h"

#include <cmath>

#include "UIAbilityList.h"
#include "core/constants/SEID.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IndividualStatusLotteryData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Growth.h"
#include "masterdata/lookups/Items.h"
#include "models/character/CharacterRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using namespace Norwend::Models;

COMPONENT(UIIndividualStatusLotteryWindow);
COMPONENT(UIIndividualStatusResultWindow);

// ---- Drawing

void UIIndividualStatusLotteryWindow::OnWake() {
    pages->OnUpdateSelectEffect.Add(this, &UIIndividualStatusLotteryWindow::OnPage);
}
void UIIndividualStatusLotteryWindow::OnShown() {
    WindowBase::OnShown();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIIndividualStatusLotteryWindow::OnInventoryUpdated);
    Follow(pages->scrollView->onDragStarted, &UIIndividualStatusLotteryWindow::OnDragStarted);
}
void UIIndividualStatusLotteryWindow::OnDragStarted() {
    PlaySE(Sound::SEID::Swipe);
}

void UIIndividualStatusLotteryWindow::Setup(std::uint32_t characterSerial) {
    UIDrama::PlayOnce(UserFlagKey::IndexTutorialIVStatusLottery, GameSettingsHelper::TutorialIVStatusLotteryDramaCode(),
                      GameSettingsHelper::TutorialIVStatusLotteryDramaIndex(),
                      {.option = GameSettingsHelper::TutorialIVStatusLotteryDramaOption(),
                       .reset = GameSettingsHelper::TutorialIVStatusLotteryDramaReset()});
    serial_ = characterSerial;
    currentIndex_ = 0;
    items_.clear();
    UIUtility::DeleteObjects(cells_);
    const auto character = ItemInventoryModel::Get().CharacterInventoryInfoDic.Get(characterSerial);
    std::vector<SceneObject*> pageObjects;
    for (const auto& row : IndividualStatusTableHelper::GetAvailableDataFromBaseCode(
             character ? OrEmpty(character->Data).baseCharacterCode : 0)) {
        auto& cell = *UIUtility::Instantiate(pages->centerSnap, materialCell);
        cell.GetObject().SetActive(true);
        items_.push_back(row->code);
        cells_.emplace_back(cell);
        pageObjects.push_back(&cell.GetObject());
    }
    UIUtility::SetActive(doesExistObjects, !items_.empty());
    UIUtility::SetActive(doesNotExistObjects, items_.empty());
    OnInventoryUpdated();
    pages->Initialize(pageObjects);
}

void UIIndividualStatusLotteryWindow::OnInventoryUpdated() {
    for (std::size_t i = 0; i < cells_.size(); ++i)
        cells_[i]->Setup(ItemTableHelper::GetItemData(items_[i], true), 1,
                         static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(items_[i])), true);
    UpdateTrainingButton();
}
void UIIndividualStatusLotteryWindow::OnPage(int index) {
    currentIndex_ = static_cast<std::size_t>(index);
    UpdateTrainingButton();
}
std::uint64_t UIIndividualStatusLotteryWindow::ChosenItem() const {
    return currentIndex_ < items_.size() ? items_[currentIndex_] : 0;
}
void UIIndividualStatusLotteryWindow::UpdateTrainingButton() {
    UIUtility::EnableButton(trainingButton, ChosenItem() && ItemInventoryModel::Get().HasItem(ChosenItem()));
}

void UIIndividualStatusLotteryWindow::OnClickTraining() {
    if (Config::GetGameConfig().ShouldSkipIndividualStatusLotteryConfirm.value())
        return Send();
    CommonDialogManager::Open_CheckboxOkCancel(
        TextOf("DIC_IV_STATUS_LOTTERY_CONFIRM_LABEL"), TextOf("DIC_IV_STATUS_LOTTERY_CONFIRM_CHECKBOX_MSG"), false,
        {this, &UIIndividualStatusLotteryWindow::OnSkipChanged}, {this, &UIIndividualStatusLotteryWindow::Send});
}
void UIIndividualStatusLotteryWindow::OnSkipChanged(bool isSkipped) {
    Config::GetGameConfig().ShouldSkipIndividualStatusLotteryConfirm.SetValue(isSkipped);
}

static constexpr const char* kError = "DIC_IV_STATUS_LOTTERY_ERROR_MSG";

void UIIndividualStatusLotteryWindow::Send() {
    if (drawing_.IsRunning())
        return;
    if (const std::uint64_t item = ChosenItem()) {
        drawing_ = Start(Draw(item));
        return;
    }
    CommonDialogManager::Open_Ok(TextOf(kError));
    Close();
}
Routine UIIndividualStatusLotteryWindow::Draw(std::uint64_t item) {
    const auto answer = CharacterRequests::DrawValues(serial_, item);
    co_await answer;
    if (!answer.Worked({}, kError))
        co_return Close();
    const auto& [result, used, serial, evolutionCount, proposal] = *answer;
    WindowManager::CreateAndOpen<UIIndividualStatusResultWindow>(
        [serial = serial, count = evolutionCount, values = proposal](UIIndividualStatusResultWindow& window) {
            window.Setup(serial, count, values);
        });
    co_await WindowManager::UntilClosed(WindowIndex::IndividualStatusResult);  // which may not be there yet
}

// ---- What was drawn

namespace {

using IndividualValue = UIIndividualStatusResultWindow::IndividualValue;

std::array<float, 5> Values(const IndividualValue& value) {
    return {static_cast<float>(value.hp), value.physics_attack, value.magic_attack, value.physics_defense,
            value.magic_defense};
}
std::string Bonus(float value, bool isBetter) {
    return FormatText(TextOf(isBetter ? "DIC_PARAM_UP_COLOR_FORMAT" : "DIC_PARAM_DOWN_COLOR_FORMAT"),
                      FormatText(TextOf("DIC_PARAM_INDIVIDUAL_FORMAT"), value));
}
bool IsMaxStat(float value, float best) {
    return value > 0 && std::floor(value) == std::floor(best);
}

}  // namespace

void UIIndividualStatusResultWindow::Setup(std::uint32_t serial, std::uint32_t evolutionCount,
                                           const IndividualValue& proposal) {
    serial_ = serial;
    const auto character = ItemInventoryModel::Get().CharacterInventoryInfoDic.Get(serial);
    if (!character)
        return Close();
    const auto parameters = character->AnimaEnhanceInvokedParameterInfo();
    const CharacterParameterInfo now = parameters ? *parameters : CharacterParameterInfo();
    const std::int32_t values[] = {now.Hp, now.PhysicsAttack, now.MagicAttack, now.PhysicsDefense, now.MagicDefense};
    const auto own = Values(character->IndividualValue), drawn = Values(proposal),
               best = Values(ItemInventoryModel::GetMaxIVStat(*character));
    const auto count = static_cast<float>(evolutionCount),
               steps = static_cast<float>(UIAbilityList::EvolutionStepsOf(*character));
    for (std::size_t i = 0; i < stats.size(); ++i) {
        auto& row = stats[i];
        const float proposed = std::floor(drawn[i]) * count, most = std::floor(best[i]) * steps;
        row.currentParameterLabel->text = AmountText(values[i]);
        row.currentBonusLabel->text = Bonus(own[i], true);
        row.proposedParameterLabel->text = AmountText(static_cast<float>(values[i]) - own[i] + proposed);
        row.proposedBonusLabel->text = proposed > 0 ? Bonus(proposed, own[i] <= proposed) : "";
        UIUtility::SetActive(row.currentParameterMaxWidget, IsMaxStat(own[i], most));
        UIUtility::SetActive(row.proposedParameterMaxWidget, IsMaxStat(drawn[i] * count, most));
    }
}

Routine UIIndividualStatusResultWindow::Keep() {
    const Answer answer = CharacterRequests::KeepValues(serial_);
    co_await answer;
    answer.Worked({}, kError);
    Close();
}
