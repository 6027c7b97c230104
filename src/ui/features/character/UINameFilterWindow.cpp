/*
 * Asks for a name and reports it when the window is closed through Close. The other button calls
 * the base class's Close directly and so skips the report. An empty field is reported too, as an
 * empty string.
 */
#include "UINameFilterWindow.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/TextOf.h"

COMPONENT(UINameFilterWindow);

void UINameFilterWindow::OnWake() {
    nameInputField->defaultText = Norwend::Zoz::TextOf("DIC_CMN_INPUT_NAME");
}
void UINameFilterWindow::Open() {
    WindowBase::Open();
    nameInputField->SetValue("");
}
void UINameFilterWindow::Close() {
    OnEndSettingFilter(nameInputField->Value());
    WindowBase::Close();
}
