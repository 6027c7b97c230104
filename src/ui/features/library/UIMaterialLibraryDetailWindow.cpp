/*
 * Shows one item with its rarity, its sources and the buttons for what can be made of it. A stack
 * item gets the full window through SetUpByStackItemId, while the two kinds of anima go through
 * ShowOnly, which hides sources and buttons. The tap handlers read the stackItem_ kept by the
 * set-up, open the next window with this one's index and then close this one. A refused tap
 * returns early and leaves this window open.
 */
#include "UIMaterialLibraryDetailWindow.h"

#include "UIItemSources.h"
#include "engine/ComponentType.h"
#include "masterdata/IntroductionData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Library.h"
#include "masterdata/lookups/Norwend.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/guild/UIGuildRequestButton.h"
#include "ui/features/smithing/UIEquipSmithingFromMaterialSelectCharacterWindow.h"
#include "ui/features/synthesis/UIItemSynthesisWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMaterialLibraryDetailWindow);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using NorwendData::INorwendItemData;
using Token = enum_item_code_token;

void UIMaterialLibraryDetailWindow::SetUpByStackItemId(std::uint64_t code, bool isAcquirable,
                                                       bool isEnableBottomButton) {
    // Assigned before the check, so an unknown code leaves stackItem_ null and the rest of the
    // window as it was.
    stackItem_ = ItemTableHelper::GetStackItem(code);
    if (!stackItem_)
        return;
    ShowWithPossession(*stackItem_);
    rarityStars->SetRarity(static_cast<int>(stackItem_->rarity));
    if (const auto introduction = Tables().IntroductionTable.Find(code))
        descriptionLabel->text = UITextAnalysis::Analysis(introduction->story.Str());
    // Some items have no count to show, so the label set by the shared part may be hidden again
    // here.
    UIUtility::SetActive(possessionLabel, ItemInventoryModel::CanViewPossessionCount(code));
    // An earlier ShowOnly may have hidden the panel, so it is switched on each time.
    UIUtility::SetActive(sources, true);
    sources->SetUp(*stackItem_, isAcquirable);
    sources->OnPurchased = {this, [this] { Close(); }};
    SetUpButtons(isEnableBottomButton, isAcquirable);
}

void UIMaterialLibraryDetailWindow::SetupByAnimaData(const INorwendItemData& item) {
    // An item of another kind changes nothing, not even stackItem_.
    if (DataUtility::ToCodeToken(item.Code) == Token::anima)
        ShowOnly(item);
}
void UIMaterialLibraryDetailWindow::SetupByAnima2Data(const INorwendItemData& item) {
    if (DataUtility::ToCodeToken(item.Code) == Token::anima2)
        ShowOnly(item);
}
void UIMaterialLibraryDetailWindow::ShowOnly(const INorwendItemData& item) {
    // Drops the item of an earlier set-up, which does not belong to what is shown now.
    stackItem_ = nullptr;
    ShowWithPossession(item);
    rarityStars->SetRarity(static_cast<int>(item.Rarity));
    UIUtility::SetActive(sources, false);
    UIUtility::SetActive(bottomButtonGo, false);
}

// ---- What can be made of it

static bool IsHaveItemSynthesisFacility() {
    return NorwendFacilityInstallModel::Get().Granted().ItemSynthesis;
}

void UIMaterialLibraryDetailWindow::SetUpButtons(bool isEnableBottomButton, bool isAcquirable) {
    const auto& item = *stackItem_;
    // Three things must hold: the player has the item, its group can be converted, and the group
    // that comes out has no reinforcement data. GetOutgoingId is evaluated after the check that
    // the group is convertible.
    const bool canConvert = ItemInventoryModel::Get().HasItem(item.id) &&
                            StackedItemConvertTableHelper::IsConvertableItem(item.groupId) &&
                            !StackedItemReinforceTableHeler::GetStackedItemReinforceDataByGroupId(
                                StackedItemConvertTableHelper::GetOutgoingId(item.groupId));
    // Used for the badge alone; the request button sets itself up from the item below.
    const bool canRequest = static_cast<bool>(GuildItemRequestTableHelper::Get(item.id));
    // The whole group stays hidden during the start or end of a story, even if the caller asked
    // for it.
    UIUtility::SetActive(bottomButtonGo,
                         isEnableBottomButton && !WindowManager::IsActiveWindow(WindowIndex::StoryStartEndWindow));
    // Shown when at least one character base code belongs to the item's material type.
    UIUtility::SetActive(equipmentSmithingButton,
                         !EquipProductMaterialTableHelper::GetCharacterBaseCodeFromMaterialType(
                              static_cast<std::uint64_t>(item.materialType))
                              .empty());
    // Visible but grey without the facility: a missing level counts as 0, and level 1 is enough to
    // enable the button.
    WhyGrey::EnableButton(equipmentSmithingButton,
                          NorwendFacilityInstallModel::Get().EquipmentProductFacilityLevel().value_or(0) > 0,
                          "DIC_EQUIP_SMITHING_CANT_USE");
    // What the item allows decides whether these two are visible; the facility decides their
    // colour.
    UIUtility::SetActive(synthesisItemButton, canConvert);
    UIUtility::SetActive(generateItemButton, item.mixFacility != 0);
    for (const auto& button : {&synthesisItemButton, &generateItemButton})  // a touch tells what is missing
        WidgetExtensions::SetColorAllWithoutDisable(
            **button, IsHaveItemSynthesisFacility() ? buttonEnabledColor.Get() : buttonDisabledColor.Get());
    requestItemButton->SetUp(item);
    // Without isAcquirable both badges stay off, whatever the item allows.
    UIUtility::SetVisibleBadge(generateBadgeController, canConvert && isAcquirable);
    UIUtility::SetVisibleBadge(requestBadgeController, canRequest && isAcquirable);
}

void UIMaterialLibraryDetailWindow::OnTapEquipmentSmithing() {
    // The smithing windows that may still be open are closed before the new one is opened.
    WindowManager::Close({WindowIndex::EquipSmithingCraftWindow, WindowIndex::EquipSmithingSelectMaterialWindow,
                          WindowIndex::CharacterListWindow, WindowIndex::EquipSmithingTopMenu});
    using Window = UIEquipSmithingFromMaterialSelectCharacterWindow;
    // The lambda copies the pointer to the item, so filling the new window does not depend on this
    // one, which closes right after.
    WindowManager::CreateAndOpen<Window>([item = stackItem_](Window& window) { window.Setup(*item); },
                                         WindowIndex::MaterialLibraryDetailWindow);
    Close();
}

void UIMaterialLibraryDetailWindow::OnTapSynthesisItem() {
    // When no synthesis window was opened, the others stay as they are and the player remains
    // here.
    if (!SynthesisModel::OpenSynthesisWindow(*stackItem_, WindowIndex::MaterialLibraryDetailWindow))
        return;
    WindowManager::Close({WindowIndex::CharacterLibraryWindow, WindowIndex::CharacterLibraryDetailWindow,
                          WindowIndex::EquipSmithingCraftWindow, WindowIndex::EquipSmithingTopMenu,
                          WindowIndex::EquipSmithingSelectMaterialWindow});
    Close();
}

// The better what it is made of, the higher the facility has to be.
void UIMaterialLibraryDetailWindow::OnTapGenerateItem() {
    // The button is merely coloured grey without the facility and still takes the tap, so the
    // check has to be made here.
    if (!IsHaveItemSynthesisFacility())
        return CommonDialogManager::Open_Ok(TextOf("DIC_INVENTORY_CELL_BUTTON_MERGE_NEED_FACILITY_DIALOG"));
    // A negative result means there is no rarity to compare with, and the tap is dropped without a
    // dialog.
    const std::int32_t needed = SynthesisModel::FindMaterialRarity(*stackItem_);
    if (needed < 0)
        return;
    const auto facility =
        NorwendFacilityInstallModel::GetInstalledFacilityData(enum_norwendfacility_effect_type::item_synthesis);
    // cmp_less compares by value even if one side is unsigned. With needed at 3, a facility of
    // level 2 is refused and one of level 3 passes. OrEmpty lets a facility that is not found go
    // through the same comparison.
    if (std::cmp_less(OrEmpty(facility).level, needed))
        return CommonDialogManager::Open_Ok(TextOf("DIC_INVENTORY_CELL_BUTTON_MERGE_NEED_FACILITY_LEVEL_DIALOG"));
    // Takes the item's id by value, so the callback needs nothing from this window.
    WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
        [code = stackItem_->id](UIItemSynthesisWindow& window) {
            window.SetupGenerate(code, WindowIndex::MaterialLibraryDetailWindow);
        },
        WindowIndex::MaterialLibraryDetailWindow);
    Close();
}
