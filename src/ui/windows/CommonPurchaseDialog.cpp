/*
 * Fills in a purchase confirmation and runs the chosen action after it has closed. SetUp has to
 * come before Open, because it stores both actions, writes the texts and enables the buy button
 * again. A pressed button leads to CloseWith, which leaves its action to be run at the end of
 * closing. One dialog can be set up many times, so the colours and the position that a setup
 * changes are remembered and put back by a later one.
 */
#include "CommonPurchaseDialog.h"

#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/Anchors.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(CommonPurchaseDialog);

using Norwend::Zoz::TextOf;

// Puts the cost into the usual text, adds the additional description on a line of its own, and
// shows both descriptions in the plain colour.
void CommonPurchaseDialog::CommmonStoneSetUp(std::uint32_t purchaseCost, const Layer& layer,
                                             const ResultAction& buyAction, const ResultAction& cancelAction,
                                             const std::string& additionalDescription) {
    std::string description = FormatText(TextOf("DIC_PURCHASE_DESCRIPTION_FORMAT"), purchaseCost);
    if (!additionalDescription.empty())
        description += "\n" + additionalDescription;
    SetUp(PurchaseType::Stone, TextOf("DIC_CMN_CONFIRM"), description, TextOf("DIC_CMN_OK"), TextOf("DIC_CMN_CANCEL"),
          layer, buyAction, cancelAction, TextOf("DIC_PURCHASE_SUB_DESCRIPTION"), true, true);
}

void CommonPurchaseDialog::SetUp(PurchaseType type, const std::string& title, const std::string& description,
                                 const std::string& btnNameBuy, const std::string& btnNameCancel, const Layer& layer,
                                 const ResultAction& buyAction, const ResultAction& cancelAction,
                                 const std::string& subDescription, bool resetDescriptionColor,
                                 bool resetSubDescriptionColor) {
    actionBuy = buyAction;
    actionCancel = cancelAction;
    titleLabel->text = title;
    // CloseWith disabled the button when the dialog was last answered.
    SetIsEnableOkButton(true);
    Tint(*descriptionLabel, resetDescriptionColor, defaultDescriptionColor);
    descriptionLabel->text = description;
    buyBtnLabel->text = btnNameBuy;
    cancelBtnLabel->text = btnNameCancel;
    // The layout may lack this label; subDescription is then ignored and the description stays
    // where it is.
    if (subDescriptionLabel) {
        Tint(*subDescriptionLabel, resetSubDescriptionColor, defaultSubDescriptionColor);
        ShowSubDescription(subDescription);
    }
    ShowStones(type == PurchaseType::Stone);
    UIUtility::SetLayer(GetObject(), layer.Layer());
}

// Without one the description moves up into its place.
void CommonPurchaseDialog::ShowSubDescription(const std::string& text) {
    subDescriptionLabel->text = text;
    UIUtility::SetActive(subDescriptionLabel, !text.empty());
    const auto* sub = subDescriptionLabel->GetObject().Find<Anchors>();
    // A stored top means that the description is moved up already. Nothing needs moving if the
    // text is empty and it is up, or if there is a text and it is in its own place.
    if (!sub || text.empty() == defaultDescriptionTop.has_value())
        return;
    auto& top = descriptionLabel->GetAnchors().top.absolute;
    if (text.empty())
        defaultDescriptionTop = top.Get();
    // With the description at -120 and the sub-description at -80, an empty text stores -120 and
    // moves the description to -80. The next text that isn't empty brings back -120 and clears the
    // store.
    top = text.empty() ? sub->top.absolute.Get() : *defaultDescriptionTop;
    if (!text.empty())
        defaultDescriptionTop.reset();
}

// Like any other text, or in the colour of its layout again.
void CommonPurchaseDialog::Tint(Label& label, bool isPlain, std::optional<Color>& own) {
    // Saved only once: a second plain setup in a row would otherwise take the plain colour for
    // that of the layout.
    if (isPlain && !own)
        own = label.color;
    // For a red label and a white plainColor, plain saves red and shows white; the next call that
    // isn't plain restores red. With nothing saved, the label keeps the colour it has.
    label.color = isPlain ? plainColor.Get() : own.value_or(label.color);
    if (!isPlain)
        own = {};
}

void CommonPurchaseDialog::ShowStones(bool show) {
    UIUtility::SetActive(stoneIconObject, show);
    UIUtility::SetActive(stoneClassificationLabel, show);
    // Without stones only the icon and the classification are hidden; the labels below keep the
    // texts they have.
    if (!show)
        return;
    UIUtility::SetLabelText(purchaseNameLabel, TextOf("DIC_CMN_STONE"));
    havePurchaseTitleLabel->text = TextOf("DIC_PURCHASE_POSSESSION_ITEM_COUNT");
    UIUtility::SetLabelText(havePurchaseLabel, AmountText(Norwend::Models::ItemInventoryModel::Get().GetStoneCount()));
    stoneClassificationLabel->text = Norwend::Models::ItemInventoryModel::Get().GetStoneClassificationText();
}

void CommonPurchaseDialog::SetIsEnableOkButton(bool isEnable) {
    UIUtility::EnableButton(btnOk, isEnable);
}

// Changes the text alone; colour and position stay as the last SetUp left them.
void CommonPurchaseDialog::UpdateDescription(const std::string& description) {
    descriptionLabel->text = description;
}

void CommonPurchaseDialog::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}

void CommonPurchaseDialog::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

// The first answer wins: while the closing animation runs, further presses of either button are
// ignored.
void CommonPurchaseDialog::CloseWith(const ResultAction& action) {
    if (isDuringCloseAnimation())
        return;  // answered already
    SetIsEnableOkButton(false);
    // Set before Close, which starts the closing that this action waits for. The lambda holds its
    // own copy of the action, so a SetUp in the meantime, which overwrites actionBuy and
    // actionCancel, doesn't change what runs.
    ActionOnClosed = WindowChangeAction(this, [this, action](WindowBase&) {
        ClearAction();  // the action may open this very dialog again
        action();
    });
    Close();
}
