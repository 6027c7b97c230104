#pragma once
#include "UICardGrid.h"
#include "ui/windows/WindowBase.h"

// Shows cards below a question.
class UICardConfirmDialog : public WindowBase {
public:
    using Cards = UICardGrid::Cards;
    Bound<UICardGrid> uiTable{"uiTable"};
    Bound<Label> msgLabel{"msgLabel"};

    // The action follows a yes. Without a key the question is whether to use the cards up.
    static void Create(const Cards& infoList, const Callback<>& onSettingCompleted, const std::string& msgStrKey = {});
    void Setup(const Cards& infoList, const Callback<>& onSettingCompleted, const std::string& msgStrKey);

private:
    void OnClickOk();
    void OnClickClose() { Close(); }
    Handler onClickOk_{"OnClickOk", this, &UICardConfirmDialog::OnClickOk};
    BackHandler onClickClose_{"OnClickClose", this, &UICardConfirmDialog::OnClickClose};
    Callback<> onSettingCompleted_;
};
