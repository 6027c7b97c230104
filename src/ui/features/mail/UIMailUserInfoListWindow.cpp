#include "UIMailUserInfoListWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/mail/MailModel.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIMailUserInfoCell);
COMPONENT(UIMailUserInfoListWindow);

using Norwend::Models::MailModel;
using Norwend::Zoz::TextOf;

static auto& Selected() {
    return MailModel::Get().selectedMailUserInfoList;
}

void UIMailUserInfoCell::SetupInfo(const User& info, bool isAllowSelect) {
    mailUserInfo = info;
    isAllowSelect_ = isAllowSelect;
    nameLabel->text = info.UserName;
    lastLoginLabel->text =
        isAllowSelect ? TextOf("DIC_PLAYER_DETAIL_LAST_LOGIN") + " " + mailUserInfo.GetLastLoginTime() : "";
    selectField->SetActive(isAllowSelect);
    UpdateCell();
}
void UIMailUserInfoCell::UpdateCell() {
    mailUserInfo.IsSelected = std::any_of(Selected().begin(), Selected().end(),
                                          [&](const User& user) { return user.UserId == mailUserInfo.UserId; });
    selectMark->SetActive(mailUserInfo.IsSelected);
}
void UIMailUserInfoCell::OnClickCell() {
    if (!isAllowSelect_)
        return;
    if (mailUserInfo.IsSelected)
        std::erase_if(Selected(), [&](const User& user) { return user.UserId == mailUserInfo.UserId; });
    else
        Selected().push_back(mailUserInfo);
    UpdateCell();
}

// ---- The window

void UIMailUserInfoListWindow::UpdateAsFriend(const Callback<>& onFinished) {
    OnFininshedSelectionCallBack = onFinished;
    isAllowSelect = true;
    ShowTab(lists, SelectingMode::Friend);
    Show(SelectingMode::Friend);
}
void UIMailUserInfoListWindow::UpdateAsCustomer(const Users& infoList) {
    OnFininshedSelectionCallBack = {};
    isAllowSelect = false;
    titleLabel->text = TextOf("DIC_MAIL_ITEM_DESTINATION_VIEW");
    Show(infoList);
}
void UIMailUserInfoListWindow::OnChangeList() {
    if (const auto tab = ChosenTab<SelectingMode>(lists))
        Show(*tab);
}
void UIMailUserInfoListWindow::Show(SelectingMode mode) {
    selectingMode = mode;
    const bool isGuild = mode == SelectingMode::Guild;
    titleLabel->text = TextOf("DIC_MAIL_ITEM_DESTINATION_SELECT") + " : " +
                       TextOf(isGuild ? "DIC_SHOP_TAB_GUILD" : "DIC_OTHERS_MENU_BUTTON_FRIEND");
    const auto& model = MailModel::Get();
    Show(isGuild ? model.GetGuildMemberAsMailUserInfo() : model.GetGuildFriendAsMailUserInfo());
}
void UIMailUserInfoListWindow::Show(const Users& users) {
    SelectableBtnGroup->SetActive(isAllowSelect);
    listSwitch->SetActive(isAllowSelect);
    unexistDatalabel->SetActive(users.empty());
    rows_.Show(
        *table, cell, users,
        [this](UIMailUserInfoCell& row, const UIMailUserInfoCell::User& user) { row.SetupInfo(user, isAllowSelect); },
        ListOf(selectingMode));
}

void UIMailUserInfoListWindow::OnClickClear() {
    Selected().clear();
    Show(selectingMode);
    OnFininshedSelectionCallBack();
}
void UIMailUserInfoListWindow::OnClickOK() {
    OnFininshedSelectionCallBack();
    Close();
}
void UIMailUserInfoListWindow::OnClickClose() {
    if (!isAllowSelect || Selected().empty())
        return Close();
    CommonDialogManager::Open_OkCancel(TextOf("DIC_MAIL_TEXT_ASK_GIVE_UP_SELECT_USERINFO"), {this, [this] {
                                                                                                 Selected().clear();
                                                                                                 OnClickOK();
                                                                                             }});
}
