/*
 * Declares a confirmation dialog with a buy and a cancel button, set up anew for each question.
 * SetUp stores the actions and fills the labels, Open shows the dialog, and either button goes
 * through CloseWith. The optional members carry the look of the layout from one setup to the next.
 */
#pragma once
#include "WindowBase.h"
#include "core/LayerUtility.h"

class Button;
class Label;

// Asks before the player spends stones or another currency. The chosen action runs once the dialog has closed.
class CommonPurchaseDialog : public WindowBase {
public:
    // Stone shows the stone icon, the classification and the number owned; None hides the icon and
    // the classification.
    enum class PurchaseType { None, Stone };
    using ResultAction = Callback<>;
    using Layer = Norwend::Zoz::LayerUtility::LayerCache;

    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<Label> subDescriptionLabel{"subDescriptionLabel"};
    Bound<Label> buyBtnLabel{"buyBtnLabel"}, cancelBtnLabel{"cancelBtnLabel"};
    Bound<Label> purchaseNameLabel{"purchaseNameLabel"};
    Bound<Label> havePurchaseTitleLabel{"havePurchaseTitleLabel"}, havePurchaseLabel{"havePurchaseLabel"};
    Bound<Label> stoneClassificationLabel{"stoneClassificationLabel"};
    Bound<SceneObject> stoneIconObject{"stoneIconObject"};
    Bound<Button> btnOk{"btnOk", Absent};
    Setting<Color> plainColor{"plainColor", Color::White()};  // of its texts

    // For stones, with the usual texts.
    void CommmonStoneSetUp(std::uint32_t purchaseCost, const Layer& layer, const ResultAction& actionBuy,
                           const ResultAction& actionCancel = {}, const std::string& additionalDescription = {});
    // An empty subDescription hides its label and moves the description up. Each reset flag
    // chooses plainColor if true and the layout's own colour if false.
    void SetUp(PurchaseType type, const std::string& title, const std::string& description,
               const std::string& btnNameBuy, const std::string& btnNameCancel, const Layer& layer,
               const ResultAction& actionBuy, const ResultAction& actionCancel = {},
               const std::string& subDescription = {}, bool resetDescriptionColor = false,
               bool resetSubDescriptionColor = false);
    // Holds until the next SetUp, which enables the button, or until an answer, which disables it.
    void SetIsEnableOkButton(bool isEnable);
    void UpdateDescription(const std::string& description);

    void Open() override;
    void Close() override;

protected:
    void OnClickBuy() { CloseWith(actionBuy); }
    void OnClickCancel() { CloseWith(actionCancel); }

private:
    void CloseWith(const ResultAction& action);
    void Tint(Label& label, bool isPlain, std::optional<Color>& own);
    void ShowSubDescription(const std::string& text);
    void ShowStones(bool show);

    // Kept until the next SetUp replaces them.
    ResultAction actionBuy, actionCancel;
    // Filled only while the label wears plainColor; empty means that it has its own colour.
    std::optional<Color> defaultDescriptionColor, defaultSubDescriptionColor;
    std::optional<int> defaultDescriptionTop;  // while the description stands in place of a missing one

    Handler onClickBuy_{"OnClickBuy", this, &CommonPurchaseDialog::OnClickBuy};
    // Going back counts as cancelling, so actionCancel runs then too.
    BackHandler onClickCancel_{"OnClickCancel", this, &CommonPurchaseDialog::OnClickCancel};
};
