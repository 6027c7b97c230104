/*
 * Shows a piece of equipment in three tabs and leads on to the smithy or to its equipment board.
 * SetUp fills the labels and decides which buttons are there; OnShown opens the first tab and
 * makes its demands on the rest of the screen, which OnHidden ends. When SetUp finds the smithy
 * open, it remembers the former piece, and OnHidden sets that one up again. The state of the
 * create button is worked out anew after SetUp and after each temporary display.
 */
#include "UIEquipmentLibraryDetailWindow.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/equipment/UIEquipmentBoard.h"
#include "ui/features/equipment/UIEquipmentSkillList.h"
#include "ui/features/smithing/UIEquipSmithingCraftWindow.h"
#include "ui/features/smithing/UISmithingMaterials.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipmentLibraryDetailWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIEquipmentLibraryDetailWindow::SetUp(Item item, bool isFromWindowClose) {
    // A null item leaves the former piece and all that is shown untouched.
    if (!item)
        return;
    // The call from OnHidden passes true, so that putting the former piece back doesn't count as
    // another opening over the smithy.
    isOpenEquipSmithingWindow_ =
        !isFromWindowClose && WindowManager::IsActiveWindow(WindowIndex::EquipSmithingCraftWindow);
    // Has to come before itemData_ is overwritten. With A shown and B opened over the smithy, A is
    // kept here; when B is hidden, A is set up again and the cache becomes null, so the next
    // hiding restores nothing.
    cacheData_ = isOpenEquipSmithingWindow_ ? itemData_ : nullptr;
    itemData_ = item;
    ShowWithPossession(*item);
    descriptionLabel->text = UITextAnalysis::Analysis(item->description.Str());
    hpValue->text = AmountText(item->baseParam->vitality);
    physicsAtkValue->text = AmountText(item->baseParam->atk);
    physicsDefValue->text = AmountText(item->baseParam->def);
    magicAtkValue->text = AmountText(item->baseParam->matk);
    magicDefValue->text = AmountText(item->baseParam->mdef);
    skills->SetUp(*item);
    smithing->SetUp(*item);
    // Offered only where the piece has a smith and none of these three windows is active, the
    // smithy having been tested above.
    UIUtility::SetActive(createEquipmentButton,
                         smithing->Smith() && !isOpenEquipSmithingWindow_ &&
                             !WindowManager::IsActiveWindow(WindowIndex::EquipmentSynthesisWindow) &&
                             !WindowManager::IsActiveWindow(WindowIndex::PackItemDetailWindow));
    UIUtility::SetActive(equipmentBoardButton, OrEmpty(item->enhance).equipmentBoardCode != 0);
    UpdateCreateEquipmentButtonState();
}

void UIEquipmentLibraryDetailWindow::OnShown() {
    ::ShowTab(toggles, 0);
    // Comes after the toggles are set, because it does nothing unless the toggle of its tab is on.
    ShowTab(0);
    if (!WindowManager::IsActiveWindow(WindowIndex::EquipSmithingCraftWindow))
        screen_.Want({ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements,
                      FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                      WindowIndex::PurchaseConfirmDialog1, WindowIndex::PackItemDetailWindow});
}
void UIEquipmentLibraryDetailWindow::OnHidden() {
    screen_.End();
    if (itemIcon && cacheData_)  // unless all of it is being destroyed
        SetUp(cacheData_, true);
}
void UIEquipmentLibraryDetailWindow::TemporirityDisplay(bool show) {
    ItemDetailWindow::TemporirityDisplay(show);
    UpdateCreateEquipmentButtonState();
}

// Handlers are called for the tab that is left, too.
void UIEquipmentLibraryDetailWindow::ShowTab(std::size_t tab) {
    // Going from tab 0 to 2, the call for 0 finds its toggle off and stops here, so only the call
    // for 2 changes what is seen.
    if (!toggles[tab].IsOn())
        return;
    UIUtility::SetActive(description, tab == 0);
    UIUtility::SetActive(statuses, tab == 1);
    UIUtility::SetActive(skills, tab == 2);
}

// ---- The smithy

void UIEquipmentLibraryDetailWindow::UpdateCreateEquipmentButtonState() {
    // itemData_ may still be null, as TemporirityDisplay can be called before any SetUp; the
    // wearer then counts as not owned.
    const bool isOwned =
        itemData_ && ItemInventoryModel::Get().HasCharacterByBaseCode(itemData_->equipBaseCharacterCode);
    const bool isPossible =
        EquipSmithingModel::Get().ValidateFacilityFunction(false) && !SynthesisModel::Get().IsInventorySynthesisMode();
    // Two separate reasons for grey: without the wearer the button is disabled with an
    // explanation, while an owned wearer with the smithy out of reach changes only its colour
    // state.
    WhyGrey::EnableButton(createEquipmentButton, isOwned, "DIC_WHY_WEARER_MISSING");
    if (isOwned)  // a touch tells what hinders it
        WidgetExtensions::SetColorState(*createEquipmentButton,
                                        isPossible ? Button::State::Normal : Button::State::Disabled, true);
}

// For looking only: nobody wears this piece.
void UIEquipmentLibraryDetailWindow::OnClickEquipmentBoard() {
    // Made from the item code instead of taken from the inventory. The lambda holds a share of it
    // until the board has it.
    const auto piece = Shared<EquipmentInventoryInfo>::Make(itemData_->code, 1);
    WindowManager::CreateAndOpen<UIEquipmentBoard>([piece](UIEquipmentBoard& board) { board.Set(piece); });
}

void UIEquipmentLibraryDetailWindow::OpenEquipmentSmithingWindow() {
    if (SynthesisModel::Get().IsInventorySynthesisMode())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_SMITHING_NOT_FROM_SYNTHESIS_MODE"));
    // Without a smith the click does nothing. The callback handed over closes this window.
    if (smithing->Smith())
        EquipSmithingModel::Get().OpenAndSetupEquipSmithingCraftWindow(
            *smithing->Smith(), {this, [this](UIEquipSmithingCraftWindow&) { Close(); }},
            WindowIndex::EquipmentLibraryDetailWindow);
}
