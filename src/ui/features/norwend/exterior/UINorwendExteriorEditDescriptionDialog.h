/*
 * Declares a dialog that is reused for one slot after another: SetUp fills it, and its two
 * handlers send the text or close it.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class InputField;
class Label;

// The player gives a saved exterior another name.
class UINorwendExteriorEditDescriptionDialog : public NorwendBehaviour {
public:
    void SetUp(const std::string& description, std::uint32_t slot);

private:
    void OnClickSendChangeDescription();
    void OnClickClose();

    Bound<Label> currentDescriptionLabel{"currentDescriptionLabel"};
    Bound<InputField> descriptionInput{"descriptionInput"};
    Handler onClickSendChangeDescription_{"OnClickSendChangeDescription", this,
                                          &UINorwendExteriorEditDescriptionDialog::OnClickSendChangeDescription};
    Handler onClickClose_{"OnClickClose", this, &UINorwendExteriorEditDescriptionDialog::OnClickClose};
    // Written by SetUp and read when the text is sent; 0 is merely the value before the first
    // SetUp.
    std::uint32_t slotNo = 0;
};
