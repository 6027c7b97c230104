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
#include "masterdata/GuildFlagData.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_result_state.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/MarkedPortrait.h"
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
using Norwend::Models::Answer;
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
    guildNameInput->characterLimit = static_cast<int>(GameSettingsHelper::GuildNameLengthMax());
    const bool isMember = GuildModel::Get().IsBelongingGuild();
    guildNameInput->GetObject().SetActive(!isMember);
    UIUtility::SetActive(nameHint, !isMember);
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
    if (master && master->LeaderCharacterData) {
        MarkedPortrait::Mark(*masterIcon, master->AccountId);
        masterIcon->Setup(*master->LeaderCharacterData);
    }
    masterLevelLabel->text = master ? "Lv" + std::to_string(master->Level) : "-";
    masterNameLabel->text = master ? master->Name : "";
    fixedNameLabel->text = model.GuildInfo->GuildName;

    const auto setting = model.GuildSettingInfo ? *model.GuildSettingInfo : Norwend::Models::GuildSettingInfo();
    guildCommentInput->SetValue(setting.Comment);
    fixedCommentLabel->text = UITextAnalysis::Analysis(setting.Comment);
    ChangeGuildFlag(GuildFlagTableHelper::Get(setting.FlagID));
    const std::uint32_t values[] = {setting.Permit, setting.Style, setting.InfoLevel, setting.NeedLevel};
    for (std::size_t i = 0; i < choices.size() && i < std::size(values); ++i) {
        const int value = static_cast<int>(values[i]);
        choices[i].SetValue(value);
        if (choices[i].Value() != value)  // a newer server's
            choices[i].SetValue(choices[i].toggles[0].GroupValue);
    }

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
        GuildModel::RequestAllRequests();
}
// Who can't change them reads what holds.
void UIGuildMaintenance::ShowChoices(bool canEdit) {
    for (std::size_t i = 0; i < choices.size(); ++i) {
        choices[i].GetObject().SetActive(canEdit);
        fixedChoices[i].GetObject().SetActive(!canEdit);
        for (auto& toggle : choices[i].toggles)
            if (const auto* label = toggle.GetObject().FindBelow<Label>(); label && toggle.IsOn())
                fixedChoices[i].text = label->text;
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
        return Ask("DIC_GUILD_DIALOG_UPDATE_CONFIRM", &UIGuildMaintenance::Change);
    const std::string name = guildNameInput->Value();
    if (name.empty())
        return CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_IS_EMPTY_DIALOG"),
                                                       GameSettingsHelper::GuildNameLengthMax()));
    if (NgwordTableHelper::IsNameContainNGWord(name))
        return CommonDialogManager::Open_Ok(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"));
    Ask("DIC_GUILD_DIALOG_CREATE_CONFIRM", &UIGuildMaintenance::Create);
}
// Whoever joins or leaves a guild sees other parts of its window: so that goes on with the answer.
void UIGuildMaintenance::Ask(const char* key, Routine (UIGuildMaintenance::*question)()) {
    const auto ask = [=, this] { GetObject().FindAbove<WindowBase>()->Start((this->*question)()); };
    CommonDialogManager::Open_OkCancel(TextOf(key), {this, ask});
}
Routine UIGuildMaintenance::Create() {
    const Answer answer = GuildModel::Create(guildNameInput->Value(), Written());
    co_await answer;
    if (!answer.Worked({{State::error_guild_sql_error, "DIC_GUILD_DIALOG_CREATE_SAME_NAME_NG"}},
                       "DIC_GUILD_DIALOG_CREATE_NG"))
        co_return;
    CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_CREATE_OK"));
    OnClickCloseAction();
}
// The answer has no result, but what holds now. The server may have put it right; only where nothing has changed it has
// refused.
Routine UIGuildMaintenance::Change() {
    const auto current = [] {
        const auto& now = GuildModel::Get().GuildSettingInfo;
        return now ? Setting{now->Permit, now->Style, now->InfoLevel, now->NeedLevel, now->Comment, now->FlagID}
                   : Setting();
    };
    const Setting before = current(), wanted = Written();
    const Answer answer = GuildModel::Change(wanted);
    co_await answer;
    if (!answer.Worked())
        co_return;
    const bool isDone = current() != before || current() == wanted;
    CommonDialogManager::Open_Ok(TextOf(isDone ? "DIC_GUILD_DIALOG_UPDATE_OK" : "DIC_ERROR_GUILD_INVALID"));
    Setup();
}

// ---- Leaving

void UIGuildMaintenance::OnClickSelfLeave() {
    if (IsMaster())
        return TellWhyNot("DIC_GUILD_DIALOG_NOT_SECESSION");
    Ask("DIC_GUILD_DIALOG_SELF_LEAVE_CONFIRM", &UIGuildMaintenance::Secede);
}
Routine UIGuildMaintenance::Secede() {
    const Answer answer = GuildModel::Leave(UserInfoModel::Get().AccountId);
    co_await answer;
    if (!answer.Worked({{State::error_guild_in_enigma_season, "DIC_GUILD_DIALOG_UNLEAVABLE_DURING_ENIGMA"}},
                       "DIC_GUILD_DIALOG_SELF_LEAVE_NG"))
        co_return;
    CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_SELF_LEAVE_OK"));
    Leave();
}
void UIGuildMaintenance::Leave() {
    if (GuildModel::Get().IsBelongingGuild())  // else the server has told by now how he stands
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
    Ask("DIC_GUILD_DIALOG_DISSOLUTION_CONFIRM", &UIGuildMaintenance::Dissolve);
}
Routine UIGuildMaintenance::Dissolve() {
    const Answer answer = GuildModel::Dissolve();
    co_await answer;
    if (!answer.Worked({{State::error_guild_in_enigma_season, "DIC_GUILD_DIALOG_UNDISSOLVABLE_DURING_ENIGMA"}},
                       "DIC_GUILD_DIALOG_DISSOLUTION_NG"))
        co_return;
    CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_DISSOLUTION_OK"));
    Leave();
}

// ---- Other windows

void UIGuildMaintenance::OnClickRequest() {
    WindowManager::CreateAndOpen<UIGuildRequestWindow>([](UIGuildRequestWindow& window) { window.Setup(); });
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
    WindowManager::CreateAndOpen<UIGuildFlagWindow>({this, setUp});
}
