/*
 * Declares the large variant, which replaces the setup and the normal message, while the base
 * keeps the selected code, checks the costs and confirms.
 */
#pragma once
#include "UIAnimaEnhanceSmallConfirmWindow.h"

class UIIcon;

// The same for a large checkpoint, whose skill the player chooses here.
class UIAnimaEnhanceLargeConfirmWindow : public UIAnimaEnhanceSmallConfirmWindow {
public:
    void Setup(const Model::Character& characterInventory, const CheckPoints& checkPointDatas,
               const OnConfirm& onConfirmCallBack) override;

private:
    std::string NormalMessage() const override;
    void OnClickSelectSkill();
    // Serves as the reset, with 0 from Setup, and as the callback of the selection window.
    void OnSelectSkill(std::uint32_t skillCode);

    // OnSelectSkill keeps exactly one of blankRoot and selectedRoot active.
    Bound<SceneObject> blankRoot{"blankRoot"}, selectedRoot{"selectedRoot"},
        enhancedValueContainer{"enhancedValueContainer"};
    Bound<Label> selectedLabel{"selectedLabel"};
    Bound<UIIcon> selectedIcon{"selectedIcon"};
    Handler onClickSelectSkill_{"OnClickSelectSkill", this, &UIAnimaEnhanceLargeConfirmWindow::OnClickSelectSkill};
};
