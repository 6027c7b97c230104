#include "UIAccountChangeNameWindow.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/hud/ProfileModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/NewName.h"

using namespace Norwend::Zoz;

COMPONENT(UIAccountChangeNameWindow);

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
    if (name == currentNameLabel->text)  // nothing to change
        OnClickCancel();
    else if (IsNewNameAllowed(name))
        Start(ChangeName(name));
}
Routine UIAccountChangeNameWindow::ChangeName(std::string name) {
    const auto answer = Norwend::Models::ProfileModel::ChangeName(name);
    co_await answer;
    if (answer.Worked({}, "DIC_PLAYER_DETAIL_NAME_CHANGE_NG"))
        OnResponceNameUpdate(std::get<1>(*answer));
}
void UIAccountChangeNameWindow::OnResponceNameUpdate(const std::string& name) {
    OnChangeName(name);
    CommonDialogManager::Open_Ok(TextOf("DIC_PLAYER_DETAIL_NAME_CHANGE_OK"), {this, &Me::OnClickCancel});
}
