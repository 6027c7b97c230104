/*
 * Collects a room's name and an optional keyword and gives both to the callback from Setup. Setup
 * fits the window to the dungeon, and the start button checks the input before anything is passed
 * on.
 */
#include "UIInstanceDungeonRoomCreateWindow.h"

#include "DungeonTexts.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/Utf8.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIInstanceDungeonRoomCreateWindow);

using namespace Norwend::Zoz;

void UIInstanceDungeonRoomCreateWindow::OnWake() {
    roomNameInput->defaultText = TextOf("DIC_INSTANCE_DUNGEON_MENU_ROOM_NAME_DEFAULT_MESSAGE");
    passwordInput->defaultText = TextOf("DIC_INSTANCE_DUNGEON_MENU_PASSWORD_DEFAULT_MESSAGE");
}

std::string UIInstanceDungeonRoomCreateWindow::DefaultName() {
    return FormatText(TextOf("DIC_INSTANCE_DUNGEON_MENU_ROOM_DEFAULT_NAME"),
                      Norwend::Models::UserInfoModel::Get().Name);
}

void UIInstanceDungeonRoomCreateWindow::Setup(const NorwendData::InstanceDungeonData& dungeon,
                                              const OnConfirm& onConfirm) {
    onClickConfirm = onConfirm;
    isPrivateRoomAvailable_ = dungeon.privateRoomAvailable;
    passwordOkContainer->SetActive(isPrivateRoomAvailable_);
    passwordNgContainer->SetActive(!isPrivateRoomAvailable_);
    // The box may still be ticked from the last time, so the input field has to be matched to it
    // here and not just on a click.
    OnCheckUsePassword();
    // A name already written is kept; the default fills in only for an empty one.
    if (roomNameInput->Value().empty())
        roomNameInput->SetValue(DefaultName());
    explanationLabel->text = FormatText(TextOf("DIC_INSTANCE_DUNGEON_MENU_CONFIRM"), DungeonTexts::Title(dungeon));
}
void UIInstanceDungeonRoomCreateWindow::OnCheckUsePassword() {
    passwordInputOn->SetActive(passwordCheckBox->IsOn());
}

void UIInstanceDungeonRoomCreateWindow::OnClickStartButton() {
    // The tick alone isn't enough: it may remain from a dungeon that allowed private rooms while
    // this one doesn't.
    const bool isPrivate = isPrivateRoomAvailable_ && passwordCheckBox->IsOn();
    const std::string password = isPrivate ? passwordInput->Value() : "", name = roomNameInput->Value();
    if (isPrivate && password.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_INSTANCE_DUNGEON_MENU_PASSWORD_EMPTY_MESSAGE"));
    // A negative limit becomes 0; cast directly, -1 would turn into a huge number and no name
    // would ever be too long.
    const auto limit = static_cast<std::size_t>(std::max(GameSettingsHelper::InstanceDungeonRoomNameLimit(), 0));
    // Length counts UTF-16 units, so one emoji may count as 2. The default name is let through at
    // any length, since the player's own name is part of it.
    if (Utf8::Utf16Length(name) > limit && name != DefaultName())
        return CommonDialogManager::Open_Ok(TextOf("DIC_INSTANCE_DUNGEON_MENU_ROOM_NAME_OVERFLOW_MESSAGE"));
    // An empty name passes the length check and is replaced by the default here.
    onClickConfirm(name.empty() ? DefaultName() : name, password);
}
void UIInstanceDungeonRoomCreateWindow::Close() {
    WindowBase::Close();
    ClearAction();
}
