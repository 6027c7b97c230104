#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIItemDataIcon;

// Introduces a character in a few words.
class UICharacterDetailConfirmWindow : public WindowBase {
public:
    void Setup(std::uint64_t characterCode);

private:
    void OnClickClose() { Close(); }
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<ScrollView> scrollView{"scrollView"};
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterDetailConfirmWindow::OnClickClose};
};
