#include "UIAccountChangeNameWindow.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/Records.h"
#include "masterdata/TextOf.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/NewName.h"

using namespace Norwend::Zoz;

COMPONENT(UIAccountChangeNameWindow);

void UIAccountChangeNameWindow::OnShown() {
    WindowBase::OnShown();
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_name_update, &Me::OnResponceNameUpdate);
}
void UIAccountChangeNameWindow::SetUp(const NorwendData::CharacterData& data, const std::string& name) {
    currentNameLabel->text = name;
    nameInput->characterLimit = static_cast<int>(GameSettingsHelper::PlayerAvatarNameLengthMax());
    nameInput->SetValue(name);
    characterIcon->Setup(data);
}
void UIAccountChangeNameWindow::OnUpdateNameField() {
    NgwordTableHelper::OnUpdateNameField(*nameInput);
}

void UIAccountChangeNameWindow::OnClickSend() {
    const std::string name = nameInput->Value();
    if (IsNewNameAllowed(name))
        NetworkManager::SenderCL([&](auto& sender) { sender.C2A_request_name_update(name); });
}
void UIAccountChangeNameWindow::OnResponceNameUpdate(std::uint32_t result, const std::string& name) {
    if (result) {
        CommonDialogManager::Open_Ok(TextOf("DIC_PLAYER_DETAIL_NAME_CHANGE_NG"));
        return;
    }
    OnChangeName(name);
    CommonDialogManager::Open_Ok(TextOf("DIC_PLAYER_DETAIL_NAME_CHANGE_OK"), {this, &Me::OnClickCancel});
}
