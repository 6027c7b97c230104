#include "UIAccessoryMark.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAccessoryMark);
COMPONENT(UIAccessoryMarkWindow);

void UIAccessoryMark::SetMark(std::uint32_t type) {
    for (std::size_t i = 0; i < markSprites.size(); ++i)
        UIUtility::SetActive(markSprites.Get(i), i ? type >> (i - 1) & 1 : !type);
}

void UIAccessoryMarkWindow::Setup(const Callback<std::uint32_t>& selectAct) {
    selectAction_ = selectAct;
}
void UIAccessoryMarkWindow::OnClickMark() {
    const auto* mark = Button::current ? Button::current->GetObject().FindBelow<UIAccessoryMark>(true) : nullptr;
    if (!mark)
        return;
    CallOnce(selectAction_, mark->defaultMark.Get());
    Close();
}
