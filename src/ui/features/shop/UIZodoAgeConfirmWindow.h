#pragma once
#include "engine/DateTime.h"
#include "ui/windows/WindowBase.h"

class InputField;

// Asks for the year and month of birth, which the law wants to know before a purchase. Whoever asks has one answer,
// also when the window is taken away.
class UIZodoAgeConfirmWindow : public WindowBase {
public:
    enum class eResult { Decide, Cancel };
    using EndAction = Callback<eResult, std::uint32_t, std::uint32_t>;  // year and month; 0 for Cancel

    void Setup(const EndAction& action) { endAction = action; }
    std::uint32_t GetYear() const;  // of what is written, kept within what is possible
    std::uint32_t GetMonth(std::uint32_t year) const;

    EndAction endAction;

private:
    static constexpr int cCommonDialogDepth = 10000;  // in front of everything

    void Open() override;
    void Closed() override;
    void OnRemoved() override { Cancel(); }
    void Cancel() { CallOnce(endAction, eResult::Cancel, 0, 0); }
    void OnUpdateInput();
    void OnClickDecide();
    void OnClickCancel();

    Bound<InputField> yearInput{"yearInput"}, montheInput{"montheInput"};
    Setting<int> firstYear{"firstYear", 1900};
    Handler onUpdateInput{"OnUpdateInput", this, &UIZodoAgeConfirmWindow::OnUpdateInput, Absent};
    Handler onClickDecide{"OnClickDecide", this, &UIZodoAgeConfirmWindow::OnClickDecide};
    BackHandler onClickCancel{"OnClickCancel", this, &UIZodoAgeConfirmWindow::OnClickCancel};
    DateTime timeNow;          // at its opening
    bool isDeciding_ = false;  // he only has to confirm what he has written
};
