/*
 * Asks for a last yes before a synthesis uses something up: one window lists the materials and the
 * number of products, the other shows the same piece as material and as result. In both, Setup
 * keeps the action, fills the window and opens it. Confirming closes the window first and then
 * runs the action by CallOnce; closing it otherwise runs nothing.
 */
#include "SynthesisQuestions.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(UICommonSynthesisConfirmWindow);
COMPONENT(UIEquipmentSynthesisLossConfirmWindow);

void UICommonSynthesisConfirmWindow::Setup(const std::vector<Material>& materials, int productCount,
                                           const Callback<>& onClickConfirmAction) {
    onConfirmed_ = onClickConfirmAction;
    isExistReinforcedItem_ = false;
    productCountLabel->text = FormatText(TextOf("DIC_ITEM_MERGE_WILL_MAKE"), productCount);
    UIUtility::DeleteObjects(icons_);
    for (const auto& material : materials) {
        if (!material.Item || !material.Count)
            continue;
        const bool isPart = material.Item.As<NorwendData::NorwendPartsData>() != nullptr;
        const bool isReinforced = material.Level > 1;
        isExistReinforcedItem_ |= isReinforced;
        // A part with Count 3 gets three icons with its level; another material with Count 3 gets
        // one icon that is given the 3.
        for (std::uint32_t i = 0; i < (isPart ? material.Count : 1); ++i) {  // parts are seen one by one
            auto& icon = *UIUtility::Instantiate(table, iconTemplate);
            icons_.emplace_back(icon);
            // Captured by value, since the icon can ask after this loop has ended.
            icon.ShowWarningObjectFunc = {this, [isReinforced] { return isReinforced; }};
            icon.ShowLevel = isPart;
            if (isPart)
                icon.SetupWithLevel(material.Item, static_cast<int>(material.Level));
            else
                icon.SetupWithPossessionCount(material.Item, material.Count);
        }
    }
    scrollView->ResetPosition();
    Open();
}

void UICommonSynthesisConfirmWindow::OnClickConfirm() {
    // One reinforced material is enough to ask once more; on cancel this window stays open.
    if (isExistReinforcedItem_)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_PARTS_SYNTHESIS_WARNING_REINFORCEMENT"), {this, &Me::Confirm});
    else
        Confirm();
}
void UICommonSynthesisConfirmWindow::Confirm() {
    Close();
    CallOnce(onConfirmed_);
}

// ---- The same again

void UIEquipmentSynthesisLossConfirmWindow::Setup(const NorwendData::INorwendItemData& itemData,
                                                  const Callback<>& okAction) {
    okAction_ = okAction;
    materialIcon->Setup(itemData);
    resutlIcon->Setup(itemData);
    Open();
}
void UIEquipmentSynthesisLossConfirmWindow::OnClickOk() {
    Close();
    CallOnce(okAction_);
}
