#include "UIGuildMaintenance.h"

#include "UIGuildFlagWindow.h"
#include "UIGuildMemberWindow.h"
#include "UIGuildRequestWindow.h"
#include "UIGuildWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "protocol/guild_information_struct.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildMaintenance);

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::Models::GuildModel;
using Norwend::Models::UserInfoModel;
using State = enum_result_state;

// ---- Who may do what

static bool IsMaster() {
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    return self && self->IsMaster();
}
static bool IsMaintainer() {
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    return self && self->IsMaintainer();
}
static bool MayEdit() {  // or he founds one
    return !GuildModel::Get().IsBelongingGuild() || IsMaintainer();
}
static void TellWhyNot(const char* key) {
    CommonDialogManager::Open_Ok(TextOf(key));
}
// What others may do only looks disabled: a touch tells why.
static void ShowRight(Button& button, bool isAllowed) {
    UIUtility::EnableButton(button, true);
    UIButtonExtentions::EnabledButton(button, isAllowed);
}

// ---- What is seen

void UIGuildMaintenance::OnShown() {
    Follow(GuildModel::Get().OnUpdateGuildRequestInfoDict, &UIGuildMaintenance::OnUpdateGuildRequestInfoDict);
    OnUpdateGuildRequestInfoDict();
}
void UIGuildMaintenance::OnUpdateGuildRequestInfoDict() {
    ApplyNumberBadgeController->SetNumber(static_cast<int>(GuildModel::GetNewGuildRequestNum()));
}

void UIGuildMaintenance::Setup() {
    question_.Done();
    guildNameInput->characterLimit = static_cast<int>(GameSettingsHelper::GuildNameLengthMax());
    const bool isMember = GuildModel::Get().IsBelongingGuild();
    guildNameInput->GetObject().SetActive(!isMember);
    UIUtility::SetActive(fixedNameLabel, isMember);
    masterContainer->SetActive(isMember);
    MemberContainer->SetActive(isMember);
    if (isMember)
        ShowGuild();
    else
        ShowFounding();
}
void UIGuildMaintenance::ShowFounding() {
    guildNameInput->SetValue("");
    guildCommentInput->SetValue("");
    const auto flags = GuildFlagTableHelper::GuildFlagTable();
    ChangeGuildFlag(flags.empty() ? nullptr : &flags[0]);
    for (auto& choice : choices)
        choice.SetValue(choice.toggles[0].GroupValue);
    ShowChoices(true);
}
void UIGuildMaintenance::ShowGuild() {
    const auto& model = GuildModel::Get();
    const auto master = model.GetGuildMaster();
    UIUtility::SetActive(masterIcon, master && master->LeaderCharacterData != nullptr);
    if (master && master->LeaderCharacterData)
        masterIcon->Setup(*master->LeaderCharacterData);
    masterLevelLabel->text = master ? "Lv" + std::to_string(master->Level) : "-";
    masterNameLabel->text = master ? master->Name : "";
    fixedNameLabel->text = model.GuildInfo->GuildName;

    const auto setting = model.GuildSettingInfo ? *model.GuildSettingInfo : Norwend::Models::GuildSettingInfo();
    guildCommentInput->SetValue(setting.Comment);
    fixedCommentLabel->text = UITextAnalysis::Analysis(setting.Comment);
    ChangeGuildFlag(GuildFlagTableHelper::Get(setting.FlagID));
    const std::uint32_t values[] = {setting.Permit, setting.Style, setting.InfoLevel, setting.NeedLevel};
    for (std::size_t i = 0; i < choices.size() && i < std::size(values); ++i)
        choices[i].SetValue(static_cast<int>(values[i]));

    ShowChoices(MayEdit());
    const std::pair<Button*, bool> rights[] = {{MasterChangeButton.Get(), IsMaster()},
                                               {DissolutionButton.Get(), IsMaster()},
                                               {SecessionButton.Get(), !IsMaster()},
                                               {MemberButton.Get(), IsMaintainer()},
                                               {RequestButton.Get(), true}};
    const bool isKnown = model.SelfGuildMemberInfo() != nullptr;  // nobody knows what he may do before the members come
    for (const auto& [button, isAllowed] : rights)
        isKnown ? ShowRight(*button, isAllowed) : UIUtility::EnableButton(button, false);
    if (isKnown)
        NetworkManager::SenderCL([](auto& sender) { sender.C2A_get_guild_request_all_data(0, 100); });
}
// Who can't change them sees only what holds.
void UIGuildMaintenance::ShowChoices(bool canEdit) {
    for (auto& choice : choices)
        for (auto& toggle : choice.toggles) {
            toggle.GetObject().SetActive(canEdit || toggle.IsOn());
            toggle.GetObject().Get<HitBox>().SetEnabled(canEdit);
        }
    guildCommentInput->GetObject().SetActive(canEdit);
    UIUtility::SetActive(fixedCommentLabel, !canEdit);
    ShowRight(*ConfirmButton, canEdit);
    ShowRight(*GuildFlagButton, canEdit);
}
void UIGuildMaintenance::ChangeGuildFlag(Ptr<const NorwendData::GuildFlagData> flag) {
    UIUtility::SetActive(GuildFlagIcon, flag != nullptr);
    currentGuildFlagId = flag ? flag->code : 0;
    if (flag)
        GuildFlagIcon->Set(flag->icon);
}
void UIGuildMaintenance::OnUpdateNameField() {
    NgwordTableHelper::OnUpdateNameField(*guildNameInput);
}

// ---- Founding, and other settings

UIGuildMaintenance::Setting UIGuildMaintenance::Written() const {
    const auto valueOf = [this](std::size_t i) { return static_cast<std::uint32_t>(choices[i].Value()); };
    return {valueOf(0),
            valueOf(1),
            valueOf(2),
            valueOf(3),
            NgwordTableHelper::AnalysisNGWord(guildCommentInput->Value()),
            currentGuildFlagId};
}
void UIGuildMaintenance::OnClickConfirm() {
    if (!MayEdit())
        return TellWhyNot("DIC_GUILD_DIALOG_ONLY_MASTER_AND_SUBMASTER");
    if (GuildModel::Get().IsBelongingGuild())
        return CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_UPDATE_CONFIRM"),
                                                  {this, &UIGuildMaintenance::SendUpdate});
    const std::string name = guildNameInput->Value();
    if (name.empty())
        return CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_IS_EMPTY_DIALOG"),
                                                       GameSettingsHelper::GuildNameLengthMax()));
    if (NgwordTableHelper::IsNameContainNGWord(name))
        return CommonDialogManager::Open_Ok(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"));
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_CREATE_CONFIRM"),
                                       {this, &UIGuildMaintenance::SendCreation});
}
void UIGuildMaintenance::SendCreation() {
    question_.Ask(
        &DispatcherClient::A2C_guild_create_result, this, &UIGuildMaintenance::OnCreated,
        [this](SenderClient& sender) { sender.C2A_request_guild_create(guildNameInput->Value(), Written()); });
}
void UIGuildMaintenance::OnCreated(std::uint32_t result, const Guild&) {
    question_.Done();
    if (result)
        return CommonDialogManager::Open_Ok(TextOf(result == State::error_guild_sql_error
                                                       ? "DIC_GUILD_DIALOG_CREATE_SAME_NAME_NG"
                                                       : "DIC_GUILD_DIALOG_CREATE_NG"));
    CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_CREATE_OK"));
    OnClickCloseAction();
}
void UIGuildMaintenance::SendUpdate() {
    const auto& now = GuildModel::Get().GuildSettingInfo;
    before_ =
        now ? Setting{now->Permit, now->Style, now->InfoLevel, now->NeedLevel, now->Comment, now->FlagID} : Setting();
    question_.Ask(&DispatcherClient::A2C_guild_setting_update, this, &UIGuildMaintenance::OnUpdated,
                  [this](SenderClient& sender) { sender.C2A_request_guild_setting_update(Written()); });
}
// The answer has no result, but what holds now. The server may have put it right; only where nothing has changed it has
// refused.
void UIGuildMaintenance::OnUpdated(const Setting& setting) {
    question_.Done();
    const bool isDone = setting != before_ || setting == Written();
    CommonDialogManager::Open_Ok(TextOf(isDone ? "DIC_GUILD_DIALOG_UPDATE_OK" : "DIC_ERROR_GUILD_INVALID"));
    Setup();
}

// ---- Leaving

void UIGuildMaintenance::OnClickSelfLeave() {
    if (IsMaster())
        return TellWhyNot("DIC_GUILD_DIALOG_NOT_SECESSION");
    const auto send = [this] {
        question_.Ask(&DispatcherClient::A2C_guild_member_leave_result, this, &UIGuildMaintenance::OnMemberLeft,
                      [](SenderClient& sender) { sender.C2A_request_guild_leave(UserInfoModel::Get().AccountId); });
    };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_SELF_LEAVE_CONFIRM"), {this, send});
}
void UIGuildMaintenance::OnMemberLeft(std::uint32_t accountId, std::uint32_t result) {
    if (!GuildQuestion::IsAbout(UserInfoModel::Get().AccountId, accountId, result))
        return;
    question_.Done();
    CommonDialogManager::Open_Ok(TextOf(!result ? "DIC_GUILD_DIALOG_SELF_LEAVE_OK"
                                        : result == State::error_guild_in_enigma_season
                                            ? "DIC_GUILD_DIALOG_UNLEAVABLE_DURING_ENIGMA"
                                            : "DIC_GUILD_DIALOG_SELF_LEAVE_NG"));
    if (!result)
        Leave();
}
void UIGuildMaintenance::Leave() {
    GuildModel::Get().Clear();
    OnClickCloseAction();
    if (const auto window = UIGuildWindow::GetInstance())
        window->ToggleToInfo();
}

void UIGuildMaintenance::OnClickDissolution() {
    if (!IsMaster())
        return TellWhyNot("DIC_GUILD_DIALOG_ONLY_MASTER");
    if (GuildModel::Get().GetGuildMemberNum() > 1)
        return CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_NOT_DISSOLUTION"));
    const auto send = [this] {
        question_.Ask(&DispatcherClient::A2C_request_guild_dissolution_result, this, &UIGuildMaintenance::OnDissolved,
                      [](SenderClient& sender) { sender.C2A_request_guild_dissolution(0); });
    };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_DISSOLUTION_CONFIRM"), {this, send});
}
void UIGuildMaintenance::OnDissolved(std::uint32_t result) {
    question_.Done();
    CommonDialogManager::Open_Ok(TextOf(!result ? "DIC_GUILD_DIALOG_DISSOLUTION_OK"
                                        : result == State::error_guild_in_enigma_season
                                            ? "DIC_GUILD_DIALOG_UNDISSOLVABLE_DURING_ENIGMA"
                                            : "DIC_GUILD_DIALOG_DISSOLUTION_NG"));
    if (!result)
        Leave();
}

// ---- Other windows

void UIGuildMaintenance::OnClickRequest() {
    WindowManager::CreateAndOpen<UIGuildRequestWindow>(WindowIndex::GuildRequestWindow, {},
                                                       [](UIGuildRequestWindow& window) { window.Setup(); });
}
void UIGuildMaintenance::OnClickMember() {
    if (!IsMaintainer())
        return TellWhyNot("DIC_GUILD_DIALOG_ONLY_MASTER_AND_SUBMASTER");
    UIGuildMemberWindow::Show(UIGuildMemberCell::CellType::MemberMaintenance);
}
void UIGuildMaintenance::OnClickMasterChange() {
    if (!IsMaster())
        return TellWhyNot("DIC_GUILD_DIALOG_ONLY_MASTER");
    UIGuildMemberWindow::Show(UIGuildMemberCell::CellType::MasterChange);
}
void UIGuildMaintenance::OnClickGuildFlag() {
    if (!MayEdit())
        return TellWhyNot("DIC_GUILD_DIALOG_ONLY_MASTER_AND_SUBMASTER");
    const auto setUp = [this](UIGuildFlagWindow& window) {
        window.Setup({this, &UIGuildMaintenance::ChangeGuildFlag});
    };
    WindowManager::CreateAndOpen<UIGuildFlagWindow>(WindowIndex::GuildFlagWindow, {}, {this, setUp});
}
