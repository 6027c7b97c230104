/*
 * Turns two text fields into a year and month that lie within range and hands them to endAction
 * after a second question. Opening takes the current time, and both clamps measure against it.
 * Deciding closes the window and opens a dialog that repeats the date: OK sends the answer,
 * another button brings the window back. isDeciding_ tells Closed whether the closing is a cancel
 * or only makes way for that question.
 */
#include "UIZodoAgeConfirmWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"
#include "engine/WallClock.h"
#include "field/scene/FieldManager.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

std::uint32_t UIZodoAgeConfirmWindow::GetYear() const {
    // With the default setting 1850 becomes 1900, and a year still to come becomes the current
    // one.
    return static_cast<std::uint32_t>(
        std::clamp(StringParseHelper::Read_int(yearInput->Value()), firstYear.Get(), timeNow.Year()));
}
std::uint32_t UIZodoAgeConfirmWindow::GetMonth(std::uint32_t year) const {
    // Months still to come are cut off in the current year only: if it is May, a 9 becomes 5, but
    // with last year it stays 9.
    const int last = static_cast<int>(year) == timeNow.Year() ? timeNow.Month() : 12;
    return static_cast<std::uint32_t>(std::clamp(StringParseHelper::Read_int(montheInput->Value()), 1, last));
}

void UIZodoAgeConfirmWindow::Open() {
    timeNow = NetworkManager::GetInstance() ? Norwend::GameTime::DateTimeNow() : WallClock::LocalNow();
    FieldManager::ForceSelfMoveStop(false);
    // Cleared on the way back from the dialog too, so that closing the window then counts as a
    // cancel again.
    isDeciding_ = false;
    WindowBase::Open();
}
void UIZodoAgeConfirmWindow::Closed() {
    if (!isDeciding_)
        Cancel();
    WindowBase::Closed();
}

void UIZodoAgeConfirmWindow::OnUpdateInput() {
    const std::uint32_t year = GetYear();
    yearInput->SetValue(std::to_string(year), false);
    // Uses the year as just clamped, so a year typed too high also limits the month.
    montheInput->SetValue(std::to_string(GetMonth(year)), false);
}

void UIZodoAgeConfirmWindow::OnClickDecide() {
    const std::uint32_t year = GetYear(), month = GetMonth(year);
    // Has to be set before Close, since Closed reads it and would report a cancel before the
    // question is answered.
    isDeciding_ = static_cast<bool>(endAction);
    Close();
    if (!endAction)
        return;
    CommonDialog::RequestDepthOnce = cCommonDialogDepth;
    // Year and month are copied into the answer, so what is sent is what the dialog showed.
    const CommonDialogManager::CB_Dialog answer(
        this, [=, this](CommonDialog::Result result, CommonDialog::ButtonType::Value pressed, CommonDialog& dialog) {
            if (result != CommonDialog::Result::Success)
                return Cancel();
            if (pressed == CommonDialog::ButtonType::OK)
                CallOnce(endAction, eResult::Decide, year, month);
            else
                Open();
            dialog.Close();  // unless it asks the next question already
        });
    CommonDialogManager::OpenOkCancel(FormatText(TextOf("DIC_VESK_AGE_CONFIRM_DEC_FORMAT"), year, month), answer, true);
}
void UIZodoAgeConfirmWindow::OnClickCancel() {
    Cancel();
    Close();
}

COMPONENT(UIZodoAgeConfirmWindow);
