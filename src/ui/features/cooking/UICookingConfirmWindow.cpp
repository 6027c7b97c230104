#include "UICookingConfirmWindow.h"

#include <numeric>

#include "UICookingCharacterSelectWindow.h"
#include "UICookingPresetSelectWindow.h"
#include "UICookingResultWindow.h"
#include "UICookingTaste.h"
#include "UICookingWindow.h"
#include "core/constants/EffectID.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CookingPreferencesData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/inventory/UIMaterialListWindow.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICookingConfirmCharacterCell);
COMPONENT(UICookingConfirmWindow);

static constexpr const char *kSkip = "COOKING_SKIP_FLAG",
                            *kApprove = "COOKING_APPROVE_HIGH_RARITY_CONSUME_MATERIAL_FLAG";

// ---- A place

void UICookingConfirmCharacterCell::Setup(int index, const Callback<>& onClicked) {
    index_ = index;
    onClicked_ = onClicked;
    holdPressButton->SetActionHoldPress(this, &UICookingConfirmCharacterCell::OnHoldPress);
}

void UICookingConfirmCharacterCell::Refresh() {
    const auto& model = CookingModel::Get();
    const auto character = model.GetSelectedCharacter(index_);
    const bool isReady = model.IsValid(index_);
    UIUtility::SetActive(emptyWidget, !character);
    UIUtility::SetActive(notEnoughMaterialWidget, character && !isReady);
    UIUtility::SetActive(taste, isReady);
    if (!character)
        return icon->Clear();
    icon->SetupWithLevel(*character->Data, static_cast<int>(character->Level));
    if (isReady)
        taste->Show(model.KnownPreference(*character, model.GetFood(index_)));
}

void UICookingConfirmCharacterCell::OnClickIcon() {
    if (!CookingModel::Get().GetSelectedCharacter(index_))
        return UICookingCharacterSelectWindow::OpenForMeal({this, &UICookingConfirmCharacterCell::OnChosen});
    CookingModel::Get().Clear(index_);
    onClicked_();
}
void UICookingConfirmCharacterCell::OnChosen(const Character& character) {
    CookingModel::Get().SetCharacter(index_, character);
    WindowManager::CreateAndOpen<UICookingWindow>([index = index_](UICookingWindow& window) { window.Setup(index); });
}
void UICookingConfirmCharacterCell::OnHoldPress() {
    holdPressButton->pressed = false;  // once is enough
    if (CookingModel::Get().GetSelectedCharacter(index_))
        WindowManager::CreateAndOpen<UICookingSelfWindow>(
            [index = index_](UICookingSelfWindow& window) { window.Setup(index); });
}

// ---- The table

void UICookingConfirmWindow::OpenKitchen() {
    WindowManager::CreateAndOpen<UICookingConfirmWindow>([](UICookingConfirmWindow& window) { window.Setup(); });
}

void UICookingConfirmWindow::OnHidden() {
    CookingModel::Get().Clear();
}

void UICookingConfirmWindow::Setup() {
    isSkipToggle->Set(MyPlayerPrefs::GetInt(kSkip) > 0, false);
    isApproveHighRarityConsumeMaterialToggle->Set(MyPlayerPrefs::GetInt(kApprove) > 0, false);
    std::array<int, CookingModel::MaxCharacterCount> places;
    std::iota(places.begin(), places.end(), 0);
    cells_.Show(grid, cellTemplate, places, [this](UICookingConfirmCharacterCell& cell, int index) {
        cell.Setup(index, {this, &UICookingConfirmWindow::Refresh});
    });
    CookingModel::Get().SendRequestInformation();
    Refresh();
}

void UICookingConfirmWindow::TemporirityDisplay(bool show) {
    WindowBase::TemporirityDisplay(show);
    if (show)
        Refresh();
}

void UICookingConfirmWindow::Refresh() {
    for (const auto& cell : cells_)
        cell->Refresh();
    const bool isAnybodyThere = !CookingModel::Get().GetSelectedCharacters().empty();
    UIUtility::EnableButton(eatButton, isAnybodyThere);
    messageLabel->text = TextOf(isAnybodyThere ? "DIC_COOKING_CONFIRM_MSG_1" : "DIC_COOKING_CONFIRM_MSG_2");
}

void UICookingConfirmWindow::OnClickSkipToggle() {
    MyPlayerPrefs::SetInt(kSkip, isSkipToggle->IsOn());
}
void UICookingConfirmWindow::OnClickHighRarityMaterialCheckToggle() {
    MyPlayerPrefs::SetInt(kApprove, isApproveHighRarityConsumeMaterialToggle->IsOn());
}
void UICookingConfirmWindow::OnClickPreset() {
    WindowManager::CreateAndOpen<UICookingPresetSelectWindow>(
        [](UICookingPresetSelectWindow& window) { window.Setup(); });
}

// ---- Ingredients

static UIMaterialListWindow::Materials ListOf(const CookingModel::ItemCounts& items, std::uint32_t rarity = 0) {
    UIMaterialListWindow::Materials materials;
    for (const auto& [code, count] : items)
        if (count && StackedItemTableHelper::GetStackItem(code, true)->rarity >= rarity)
            materials.emplace_back(code, count);
    return materials;
}

void UICookingConfirmWindow::ShowMaterials(const CookingModel::ItemCounts& items) {
    const auto materials = ListOf(items);
    if (materials.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_COOKING_NOT_SELECTED_MATERIAL"));
    WindowManager::CreateAndOpen<UIMaterialListWindow>([materials](UIMaterialListWindow& window) {
        window.Setup_OK(TextOf("DIC_CMN_WINDOW_TITLE_MATERIAL_LIST"), materials, "");
    });
}
void UICookingConfirmWindow::OnClickConsumeMaterialList() {
    ShowMaterials(CookingModel::Get().GetRequireMaterials());
}

// ---- The meal

void UICookingConfirmWindow::OnClickEat() {
    const auto& model = CookingModel::Get();
    const auto meals = model.MadeCount + static_cast<std::uint32_t>(model.GetSelectedCharacters().size());
    const std::uint32_t limit = GameSettingsHelper::CookingMakeLimitCount();
    if (meals > limit)
        return CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_COOKING_MAKE_COUNT_LIMIT_OVER"), meals, limit));
    for (const int index : model.GetDictionaryIndexes())
        if (model.GetSelectedCharacter(index) && !model.IsValidFood(index))
            return CommonDialogManager::Open_Ok(TextOf("DIC_COOKING_NOT_ENOUGH_INFO_MSG"));

    constexpr std::uint32_t kRare = 3;
    const auto rare = ListOf(model.GetRequireMaterials(), kRare);
    if (isApproveHighRarityConsumeMaterialToggle->IsOn() || rare.empty())
        return SendCookingRequest();
    WindowManager::CreateAndOpen<UIMaterialListWindow>(
        {this, [this, rare](UIMaterialListWindow& window) {
             const auto cook = [this, list = Ref<UIMaterialListWindow>(window)] {
                 list->Close();
                 SendCookingRequest();
             };
             window.Setup_OkCancel(TextOf("DIC_CMN_WINDOW_TITLE_MATERIAL_LIST"), rare,
                                   TextOf("DIC_COOKING_WARNING_HIGH_RARITY_MATERIAL_MSG"), {this, cook}, {});
         }});
}

void UICookingConfirmWindow::SendCookingRequest() {
    Start(Cook());
}
Routine UICookingConfirmWindow::Cook() {
    const auto answer = CookingModel::Cook();
    co_await answer;
    if (!answer.Worked({}, "DIC_COOKING_ERROR_1"))
        co_return;
    const auto& cooked = std::get<1>(*answer);
    const auto discovered = CookingModel::Get().AddMeals(cooked);
    CookingModel::Get().Clear();
    Start(ShowMeal(cooked, discovered));
}

// The kitchen comes back however this ends.
Routine UICookingConfirmWindow::ShowMeal(Results cooked, std::vector<std::uint32_t> discovered) {
    ScreenHold hold;
    hold.Want({WindowIndex::CookingConfirmWindow});
    if (!isSkipToggle->IsOn()) {
        co_await UIOneShotFullScreenEffectWindow::PlayAndWait(Norwend::EffectID::CookingEffect, false);
        co_await PlayDramas(cooked);
    }
    UICookingResultWindow::Open(cooked, discovered);
    co_await WindowManager::UntilClosed(WindowIndex::CookingResultWindow);
}

// Whoever got his favourite dish has something to say.
Routine UICookingConfirmWindow::PlayDramas(Results cooked) {
    for (const auto& meal : cooked) {
        const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(meal.serial);
        const auto tastes =
            character ? CookingTableHelper::GetCookingPreferencesData(OrEmpty(character->Data).baseCharacterCode)
                      : nullptr;
        if (!tastes || !tastes->dramaCode || tastes->favoriteFoodCode != meal.cooking)
            continue;
        const std::uint32_t drama = UIDrama::Play(tastes->dramaCode, tastes->dramaIndex);
        co_await Until([drama] { return !UIDrama::IsPlaying(drama); });
    }
}
