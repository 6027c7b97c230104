#pragma once
#include "ui/windows/WindowBase.h"

class UICardFilter;

// Which cards the list shows. A choice that would leave none isn't taken.
class UICardFilterWindow : public WindowBase {
public:
    Bound<UICardFilter> filter{"filter"};

    static void Create(const Callback<>& onSettingCompleted);  // called when something has changed
    void Setup(const Callback<>& onSettingCompleted);

private:
    bool IsFindCards();  // else the player is told
    void OnClickOk();
    void OnClickReset();
    void OnClickClose();
    void Discard() { Close(); }
    Handler onClickOk_{"OnClickOk", this, &UICardFilterWindow::OnClickOk};
    Handler onClickReset_{"OnClickReset", this, &UICardFilterWindow::OnClickReset};
    BackHandler onClickClose_{"OnClickClose", this, &UICardFilterWindow::OnClickClose};
    Callback<> onSettingCompleted_;
};
