#include "UICharacterChangeNameWindow.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryRequests.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_result_state.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/NewName.h"

using namespace Norwend::Zoz;
using Norwend::Models::InventoryRequests;
using Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UICharacterChangeNameWindow);

void UICharacterChangeNameWindow::OnShown() {
    WindowBase::OnShown();
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_change_character_name,
               &UICharacterChangeNameWindow::OnAnswer);
}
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
    if (IsNewNameAllowed(name))
        InventoryRequests::Get().RequestUpdateCharacterName(serial_, name);
}

void UICharacterChangeNameWindow::OnAnswer(std::uint32_t result, std::uint32_t serial, const std::string& name) {
    if (result == enum_result_state::success) {
        if (serial != serial_)
            return;
        characterNameChanged_ = name;
        CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_MENU_NAME_CHANGE_OK"),
                                     {this, &UICharacterChangeNameWindow::Close});
    } else {
        CommonDialogManager::Open_Ok(TextOf(result == enum_result_state::error_ngword
                                                ? "DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"
                                                : "DIC_CHARACTER_MENU_NAME_CHANGE_NG"));
    }
}

void UICharacterChangeNameWindow::Close() {
    CallOnce(OnNotifyChangeName_, std::exchange(characterNameChanged_, {}));
    WindowBase::Close();
}
