#include "UIAccessorySelectListWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAccessorySelectListWindow);

void UIAccessorySelectListWindow::Setup(const UIAccessoryPicker::Accessories& candidates,
                                        const SelectEventHandler& onSelected) {
    onSelected_ = onSelected;
    picker->OnChanged = {this, &Me::OnChanged};
    picker->Show(candidates);
}
void UIAccessorySelectListWindow::OnChanged() {
    UIUtility::EnableButton(equipButton, !picker->Chosen().empty());
}
void UIAccessorySelectListWindow::OnClickEquipButton() {
    if (!picker->Chosen().empty())
        onSelected_(Accessory(picker->Chosen().front()));
}
