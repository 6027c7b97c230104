/*
 * Declares the base of the confirmation windows. A derived window changes Setup and the normal
 * message and works on the protected fields, while payment and confirming stay here. Setup has to
 * run before the window can be used, since it provides the character, the checkpoints and the
 * callback.
 */
#pragma once
#include "models/anima/AnimaEnhanceModel.h"
#include "ui/windows/WindowBase.h"

class GoldPrice;
class Label;
class UIItemDataIcon;

// Asks before checkpoints are opened: what it costs, what it brings, and what is missing.
class UIAnimaEnhanceSmallConfirmWindow : public WindowBase {
public:
    using Model = Norwend::Models::AnimaEnhanceModel;
    using CheckPoints = Norwend::Zoz::Rows<Model::Checkpoint>;
    using OnConfirm = Callback<const CheckPoints&, std::uint32_t>;  // with the skill of the last one

    // Needs at least one checkpoint. An override has to call this version before it reads the
    // protected fields.
    virtual void Setup(const Model::Character& characterInventory, const CheckPoints& checkPointDatas,
                       const OnConfirm& onConfirmCallBack);

protected:
    // Used only when there is no obstacle to show instead.
    virtual std::string NormalMessage() const;
    // Has to be called again after selectedSkillCode_ changes, because message and price are drawn
    // nowhere else.
    void CheckCanBeOpened();
    bool HasSmallOnes() const;

    // Empty until Setup, which is how OnInventoryUpdated knows that there is nothing to check yet.
    Model::Character character_;
    CheckPoints checkPointDatas_;          // in their order
    std::uint32_t selectedSkillCode_ = 0;  // 0: the player has to choose one

private:
    void OnShown() override;
    void OnInventoryUpdated();
    void SetSkilDescriptionLabel();
    void OnClickConfirm();
    void OnClickClose() { Close(); }

    Bound<UIItemDataIcon> uiItemDataIcon{"uiItemDataIcon"};
    Bound<Label> animaPossessionLabel{"animaPossessionLabel"}, animaCostLabel{"animaCostLabel"},
        messageLabel{"messageLabel"}, skilDescriptionLabel{"skilDescriptionLabel"};
    Bound<GoldPrice> goldPrice{"goldPrice"};
    // lackingColor serves both the owned anima and the message, the other two colors one of them
    // each.
    Setting<Color> canOpenColor{"canOpenColor", {0.5f, 0.5f, 0.5f, 1}}, enoughColor{"enoughColor", {0, 0, 0, 1}},
        lackingColor{"lackingColor", {1, 0, 0, 1}};
    using Me = UIAnimaEnhanceSmallConfirmWindow;
    Handler onClickConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    OnConfirm onConfirmCallBack_;
};
