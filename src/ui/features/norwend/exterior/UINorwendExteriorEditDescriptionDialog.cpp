/*
 * Shows a slot's present description and sends the typed one to the slot model. SetUp has to run
 * first, as it stores the slot that the request will name; closing only hides the object.
 */
#include "UINorwendExteriorEditDescriptionDialog.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Utf8.h"
#include "masterdata/TextOf.h"
#include "models/norwend/NorwendExteriorSlotModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UINorwendExteriorEditDescriptionDialog);

void UINorwendExteriorEditDescriptionDialog::SetUp(const std::string& description, std::uint32_t slot) {
    GetObject().SetActive(true);
    slotNo = slot;
    UIUtility::SetLabelText(currentDescriptionLabel, description);
    // Emptied so that text typed for an earlier slot is not sent for this one.
    UIUtility::SetInputValue(descriptionInput, "");
}

void UINorwendExteriorEditDescriptionDialog::OnClickSendChangeDescription() {
    constexpr std::size_t kLongest = 12;
    const std::string& text = descriptionInput->Value();
    // The length is in UTF-16 units, so an emoji outside the basic plane takes two and six of them
    // fill the twelve. A refused text leaves the dialog open.
    if (const std::size_t length = Utf8::Utf16Length(text); length == 0 || length > kLongest)
        return CommonDialogManager::Open_Ok(
            FormatText(Norwend::Zoz::TextOf("DIC_AVATAR_SETUP_NAME_INPUT_IS_EMPTY_DIALOG"), kLongest));
    Norwend::Models::NorwendExteriorSlotModel::Get().SendRequestChangeNorwendExteriorDescription(slotNo, text);
    OnClickClose();
}

void UINorwendExteriorEditDescriptionDialog::OnClickClose() {
    GetObject().SetActive(false);
}
