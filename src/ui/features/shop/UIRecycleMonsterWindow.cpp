#include "UIRecycleMonsterWindow.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/character/AutoTrainingModel.h"
#include "models/character/CharacterRequests.h"
#include "models/formation/BattleFormationModel.h"
#include "models/login/UserInfoModel.h"
#include "models/promotion/CampaignModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "ui/features/character/UICharacterCellRecycleMonster.h"
#include "ui/features/inventory/UIStackItemCount.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/features/shop/RecycleResultWindows.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIRecycleMonsterList);
COMPONENT(UIRecycleResultPreviewCell);
COMPONENT(UIRecycleMonsterWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Result = Norwend::Network::mission_protocol::enum_result_state;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;
using Campaign = NorwendData::CampaignType;

static std::uint32_t RarityOf(const CharacterInventoryInfo& character) {
    return static_cast<std::uint32_t>(OrEmpty(character.Data).rarity);
}

// ---- The list

void UIRecycleMonsterList::Begin(Facility facility) {
    facility_ = facility;
    levels_ = NorwendFacilityTableHelper::GetItemsBasedBaseCode(OrEmpty(facility).baseFacilityCode);
}

static bool IsServant(const CharacterInventoryInfo& character) {
    return character.Serial == UserInfoModel::Get().FieldDisplayServantSerial;
}
bool UIRecycleMonsterList::IsDisabled(const Character& character) const {
    return BattleFormationModel::IsInTeam(character.Serial) || IsServant(character) ||
           RarityOf(character) > OrEmpty(facility_).effectValue || !character.CanDiscarded();
}

void UIRecycleMonsterList::SetUpCell(UICharacterCellLarge& cell, const Shared<Character>& character) {
    cell.GetObject().Get<UICharacterCellRecycleMonster>().Setup(
        character,
        {.isInTeam = BattleFormationModel::IsInTeam(character->Serial),
         .isSelectedServant = IsServant(*character),
         .maxRarity = OrEmpty(facility_).effectValue,
         .allFacility = levels_},
        InventoryFilterModel::Get().Character.IconDisp, scrollView.Get(), {this, &UIRecycleMonsterList::OnTapCell});
}
void UIRecycleMonsterList::ShowNumber(UICharacterCellLarge& cell, std::size_t number) {
    cell.GetObject().Get<UICharacterCellRecycleMonster>().SetupSelectNumber(static_cast<int>(number));
}

void UIRecycleResultPreviewCell::Setup(const Character& character) {
    const auto base = CharacterTableHelper::GetBaseCharacterData(OrEmpty(character.Data).baseCharacterCode);
    monsterDataIcon->ShowLevel = true;
    monsterDataIcon->SetupWithLevel(*character.Data, static_cast<int>(character.Level));
    monsterDataIcon->ShowWarningObject(ItemInventoryModel::IsWarnDeleting(character));
    animaDataIcon->ShowAnimaBackground = true;
    animaDataIcon->ShowReceiveCount = true;
    animaDataIcon->SetupWithReceiveCount(OrEmpty(base),
                                         NorwendMonsterRecycleTableHelper::GetAnima(RarityOf(character)));
    animaPossenssionCountLabel->text = AmountText(ItemInventoryModel::Get().GetAnimaCount(character.AnimaCode()));
}

// ---- The window

void UIRecycleMonsterWindow::Show(Facility facility, std::uint32_t serial, const Callback<>& onClosed) {
    WindowManager::CreateAndOpen<UIRecycleMonsterWindow>([=](UIRecycleMonsterWindow& window) {
        window.ActionOnClose = {&window, [onClosed](WindowBase& closed) {
                                    closed.ActionOnClose = {};
                                    onClosed();
                                }};
        window.SetUp(facility, serial);
    });
}
void UIRecycleMonsterWindow::SetUp(Facility facility, std::uint32_t serial) {
    campaignBand->ActivateAndSetUp(Campaign::RecycleMonster, 0);
    charaList->Begin(facility);
    charaList->onTapCallBack = {this, &UIRecycleMonsterWindow::OnChosen};
    charaList->onListed = {this, &UIRecycleMonsterWindow::OnListed};
    ShowBeasts(serial);
}

void UIRecycleMonsterWindow::OnWake() {
    goldInfo->SetStackItemToken(Token::gold);
}
void UIRecycleMonsterWindow::OnShown() {
    FieldManager::ForceSelfMoveStop(false);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIRecycleMonsterWindow::UpdateConfirmButtonState);
}

// Without any there is nothing to do here.
void UIRecycleMonsterWindow::ShowBeasts(std::uint32_t serial) {
    Characters beasts = ItemInventoryModel::Get().GetMonsters();
    std::erase_if(beasts, [](const auto& beast) {
        return AutoTrainingModel::Get().IsCharacterInTrainingProgress(beast->Serial);
    });
    if (beasts.empty())
        return Close();
    Characters chosen;
    for (const auto& beast : beasts)
        if (beast->Serial == serial && !charaList->IsDisabled(*beast))
            chosen.push_back(beast);
    charaList->Setup({.characters = beasts,
                      .selectableNum = GameSettingsHelper::NorwendFacilityRecycleMonsterSelectLimit(),
                      .sortType = InventorySortType::RecycleMonster,
                      .forceSelectList = chosen});
}

void UIRecycleMonsterWindow::OnListed(std::size_t count) {
    inventoryCountLabel->text =
        FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), count, ItemInventoryModel::MonsterLimit());
}
void UIRecycleMonsterWindow::OnChosen(const Characters& chosen) {
    selectingCharacters_ = chosen;
    resultCells_.Show(resultTable, resultCellTemplate, chosen,
                      [](UIRecycleResultPreviewCell& cell, const auto& beast) { cell.Setup(*beast); });
    resultTable->Reposition();
    UpdateConfirmButtonState();
}

std::uint64_t UIRecycleMonsterWindow::Price() const {
    std::uint64_t price = 0;
    for (const auto& beast : selectingCharacters_)
        price += NorwendMonsterRecycleTableHelper::GetPrice(RarityOf(*beast));
    return CampaignModel::Get().GetCapmaignRateAppliedValue(price, Campaign::RecycleMonster, 0);
}
void UIRecycleMonsterWindow::UpdateConfirmButtonState() {
    const bool isPayable = ItemInventoryModel::Get().HasEnoughGold(Price());
    priceCountLabel->text = AmountText(Price());
    priceCountLabel->color = isPayable ? enoughMoneyColor : notEnoughMoneyColor;
    confirmButtonLable->text = TextOf(isPayable ? "DIC_RECYCLE_WINDOW_CONFIRM_BUTTON" : "DIC_CMN_GOLD");
    WhyGrey::EnableButton(confirmButton, !selectingCharacters_.empty(), "DIC_WHY_CHOOSE_BEASTS");
}

// ---- Letting them go

void UIRecycleMonsterWindow::OnClickConfirm() {
    if (UICampaignBand::TellEnd(campaignBand, {this, &UIRecycleMonsterWindow::UpdateConfirmButtonState}))
        return;
    if (!CheckGold(Price()))
        return;
    CommonDialogManager::Open_OkCancel(TextOf("DIC_RECYCLE_CONFIRM_WARNING_MESSAGE"),
                                       {this, &UIRecycleMonsterWindow::AskForTrained});
}
void UIRecycleMonsterWindow::AskForTrained() {
    if (std::none_of(selectingCharacters_.begin(), selectingCharacters_.end(),
                     [](const auto& beast) { return ItemInventoryModel::IsWarnDeleting(*beast); }))
        return RequestRecycle();
    CommonDialogManager::Open_OkCancel(TextOf("DIC_RECYCLE_CONFIRM_WARNING_CHARACTER_MESSAGE"),
                                       {this, &UIRecycleMonsterWindow::RequestRecycle});
}

void UIRecycleMonsterWindow::RequestRecycle() {
    if (!selectingCharacters_.empty())
        Start(Recycle(selectingCharacters_));
}
Routine UIRecycleMonsterWindow::Recycle(Characters beasts) {
    std::vector<std::uint32_t> serials;
    for (const auto& beast : beasts)
        serials.push_back(beast->Serial);
    const std::uint32_t campaign = OrEmpty(CampaignModel::Get().GetNowData(Campaign::RecycleMonster, 0)).Code;
    const Answer answer = CharacterRequests::Recycle(serials, campaign);
    co_await answer;
    if (answer.Worked({{Result::error_injustice_param, "DIC_RECYCLE_DIALOG_ERROR_INJUSTICE_PARAM"},
                       {Result::error_less_cost, "DIC_RECYCLE_DIALOG_NOT_ENOUGH_COST_MESSAGE"}}))
        OnRecycled(beasts);
    else
        ShowBeasts(0);
}

void UIRecycleMonsterWindow::OnRecycled(const Characters& beasts) {
    using Scene = UIRecycleMonsterDirectionResultWindow;
    const bool isShort = beasts.size() <= GameSettingsHelper::NorwendFacilityRecycleMonsterDirectionLimit();
    if (Config::GetGameConfig().IsBeastRecycleSkip.value() || !isShort)
        return ShowResult(beasts);
    WindowManager::CreateAndOpen<Scene>({this, [=, this](Scene& scene) {
                                             scene.SetUpCharacter(beasts);
                                             scene.ActionOnClosed = {this, [=, this](WindowBase& closed) {
                                                                         closed.ClearAction();
                                                                         if (!WayBack::IsBarred(closed))
                                                                             ShowResult(beasts);
                                                                     }};
                                         }});
}
void UIRecycleMonsterWindow::ShowResult(const Characters& beasts) {
    using Dialog = UIRecycleResultDialog;
    WindowManager::CreateAndOpen<Dialog>({this, [=, this](Dialog& dialog) {
                                              dialog.SetUp(beasts);
                                              ShowBeasts(0);
                                          }});
}
