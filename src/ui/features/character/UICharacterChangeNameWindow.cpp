/*
 * Runs the renaming of one character, from the filled-in field to the server's answer. SetUp must
 * come first, since it stores the serial that the request names and the callback that Close calls.
 * A send closes at once if the name is unchanged; otherwise an allowed name starts Rename, whose
 * success leads through a dialog to Close. A refused name leaves the window open for another try.
 */
#include "UICharacterChangeNameWindow.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryRequests.h"
#include "protocol/enum_result_state.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/NewName.h"

using namespace Norwend::Zoz;
using Norwend::Models::InventoryRequests;
using Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UICharacterChangeNameWindow);

void UICharacterChangeNameWindow::SetUp(const Shared<Character>& inventoryInfo, const std::string& displayName,
                                        const Callback<const std::string&>& onNotifyChangeName) {
    serial_ = inventoryInfo->Serial;
    characterNameChanged_.clear();
    OnNotifyChangeName_ = onNotifyChangeName;
    currentNameLabel->text = displayName;
    nameInput->characterLimit = static_cast<int>(GameSettingsHelper::PlayerAvatarNameLengthMax());
    nameInput->SetValue(displayName);
    if (inventoryInfo->Data)
        characterIcon->Setup(*inventoryInfo->Data);
}

void UICharacterChangeNameWindow::OnUpdateNameField() {
    NgwordTableHelper::OnUpdateNameField(*nameInput);
}

void UICharacterChangeNameWindow::OnClickSend() {
    const std::string name = nameInput->Value();
    if (name == currentNameLabel->text)  // nothing to change
        Close();
    else if (IsNewNameAllowed(name))
        Start(Rename(name));
}

Routine UICharacterChangeNameWindow::Rename(std::string name) {
    const auto answer = InventoryRequests::RequestUpdateCharacterName(serial_, name);
    co_await answer;
    if (!answer.Worked({{enum_result_state::error_ngword, "DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"}},
                       "DIC_CHARACTER_MENU_NAME_CHANGE_NG"))
        co_return;
    // Taken from the answer and not from the field, so the callback hears the name as the server
    // returned it.
    characterNameChanged_ = std::get<2>(*answer);
    CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_MENU_NAME_CHANGE_OK"),
                                 {this, &UICharacterChangeNameWindow::Close});
}

void UICharacterChangeNameWindow::Close() {
    // The exchange empties the member, so a name is handed over once. After a cancel or a failed
    // request the string is still empty.
    CallOnce(OnNotifyChangeName_, std::exchange(characterNameChanged_, {}));
    WindowBase::Close();
}
