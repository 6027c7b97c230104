#include "UIAccessorySelectListWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIAccessorySelectListWindow);

void UIAccessorySelectListWindow::Setup(const UIAccessoryPicker::Accessories& candidates,
                                        const SelectEventHandler& onSelected) {
    onSelected_ = onSelected;
    picker->OnChanged = {this, &Me::OnChanged};
    picker->Show(candidates);
}
void UIAccessorySelectListWindow::OnChanged() {
    WhyGrey::EnableButton(equipButton, !picker->Chosen().empty(), "DIC_WHY_CHOOSE_ACCESSORY");
}
void UIAccessorySelectListWindow::OnClickEquipButton() {
    if (!picker->Chosen().empty())
        onSelected_(Accessory(picker->Chosen().front()));
}
