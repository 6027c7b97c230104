#pragma once
#include "WindowBase.h"

class InputField;
class Label;

// Asks the player for a line of text. What he may write is up to whoever asks.
//
//     UICommonInputDialog::Open({.title = text, .charaLimit = 20, .content = name,
//                                .onConfirm = {this, &UIShopWindow::Rename}});
class UICommonInputDialog : public WindowBase {
public:
    struct Request {
        std::string title{};
        int charaLimit = 0;
        std::string content{};         // that stands there already
        std::string defaultContent{};  // that is told while nothing does; empty: how long it may be
        std::string confirmLabel{}, cancelLabel{};
        Callback<const std::string&> onConfirm{};
        Callback<> onCancel{};
        bool closeOnConfirm = true;
    };
    static void Open(const Request& request);  // one that is open already counts as cancelled
    void Setup(const Request& request);

private:
    using WindowBase::Open;
    void OnClickConfirm();
    void OnClickCancel();

    Bound<Label> titleLabel{"titleLabel"}, confirmLabel{"confirmLabel", Absent}, cancelLabel{"cancelLabel", Absent};
    Bound<InputField> uIInput{"uIInput"};
    Handler onClickConfirm_{"OnClickConfirm", this, &UICommonInputDialog::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &UICommonInputDialog::OnClickCancel};
    Request request_;
};
