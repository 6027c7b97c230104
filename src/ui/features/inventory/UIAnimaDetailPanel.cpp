/*
 * Fills the details of an anima and passes a tap on release to the opened inventory window. Shows
 * decides by the item's dynamic type, and Initialize relies on that answer. What the buttons offer
 * depends on the anima and also on the state of the synthesis window, if there is one.
 */
#include "UIAnimaDetailPanel.h"

#include "UIInventoryCellBase.h"
#include "UIInventoryWindowBase.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/TextOf.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/inventory/OwnedAnima.h"
#include "ui/features/guild/UIGuildRequestButton.h"
#include "ui/features/synthesis/UIAnimaSynthesisWindow.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaDetailPanel);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

bool UIAnimaDetailPanel::Shows(const ItemInventoryInfo& item) const {
    return dynamic_cast<const AnimaInventoryInfo*>(&item) != nullptr;
}

void UIAnimaDetailPanel::Initialize(const ItemInfo& item) {
    UIItemDetailPanel::Initialize(item);
    // A cast to a reference throws std::bad_cast for another type, so only an item that Shows
    // accepts may come here.
    const auto& anima = dynamic_cast<const AnimaInventoryInfo&>(*item);
    const auto parameter = UIInventoryCellBase::ParameterOf(item);
    if (!parameter.Data)
        return;
    const auto window = WindowManager::GetWindow<UIAnimaSynthesisWindow>();
    // The window may be missing. Then nothing is being picked and the merge button has its
    // ordinary text.
    const bool isPicking = window && window->DstItemCodeTemp();
    const bool isConversion = window && window->UIType() == NorwendData::ItemConvertData::eUIType::Convert;
    const bool canCome = anima.AnimaData && OwnedAnima::CanConvertingAnima(anima);
    rarityStars->SetRarity(static_cast<int>(parameter.Data.Rarity));
    UIUtility::SetActive(releaseCountLabel, canCome);
    releaseCountLabel->text =
        FormatText(TextOf("DIC_ANIMA_RELEASE_DESCRIPTION"), OwnedAnima::NeedConvertAnimaToCharacter(anima));
    UIUtility::SetActive(releaseButton, anima.AnimaData && !isPicking && OwnedAnima::CanConvertAnimaToCharacter(anima));
    UIUtility::SetActive(mergeButton, parameter.isUseMergeItemButton);
    mergeButtonLabel->text =
        TextOf(isConversion ? "DIC_INVENTORY_CELL_BUTTON_CONVERT" : "DIC_INVENTORY_CELL_BUTTON_MERGE");
    requestItemButton->SetUp(parameter.Data);
}

void UIAnimaDetailPanel::OnClickRelease() {
    // The cast gives null for an empty pointer or another kind of item, and the tap then does
    // nothing.
    const auto anima = std::dynamic_pointer_cast<AnimaInventoryInfo>(itemInfo_);
    if (const auto inventory = WindowManager::GetOpenedInventoryWindow(); inventory && anima)
        inventory->ReleaseCharacter(anima);
}
