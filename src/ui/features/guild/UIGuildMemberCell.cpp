#include "UIGuildMemberCell.h"

#include <utility>

#include "UIGuildAuthLevelUpdateDialog.h"
#include "UIGuildExpulsionConfirmDialog.h"
#include "UIGuildInviteDialog.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/widgets/LeaderIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildMemberCell);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- Who he is

void UIGuildMemberCell::ShowPerson(const std::string& name, Ptr<const NorwendData::CharacterData> leader,
                                   std::uint32_t level, const std::string& lastLogin) {
    memberNameLabel->text = name;
    memberLastLoginLabel->text = lastLogin;
    ShowLeader(*memberLeaderIcon, leader, level, GetAccountID());
}

void UIGuildMemberCell::SetUp(const Member& member, CellType type, bool small) {
    memberInfo = member;
    requestInfo = nullptr;
    ShowPerson(member->Name, member->LeaderCharacterData, member->Level, member->LastLoginString());
    memberTotalHelpLabel->text = AmountText(member->TotalHelpLabel);
    memberTotalGuildDuelLabel->text = AmountText(member->TotalGuildDuel);
    memberTotalPresentLabel->text = AmountText(member->TotalPresent);
    memberTotalContributeLabel->text = AmountText(member->TotalContribute);
    GuildModel::SetRankIcon(member->AuthLevel, memberRankIcon, memberRankLabel);
    UIUtility::SetActive(memberRankLabel, true);
    SetupButtonContainer(type, small);
}
void UIGuildMemberCell::SetUp(const Outsider& outsider, CellType type, bool small) {
    memberInfo = nullptr;
    requestInfo = outsider;
    ShowPerson(outsider->AccountName, outsider->LeaderCharacterData, outsider->LeaderLevel,
               LastLoginText(outsider->isLogin, false, outsider->AcceptDate, Norwend::GameTime::DateTimeNow()));
    const bool isAlone = type == CellType::Apply || type == CellType::Invite || !outsider->GuildId;
    outsiderBelongGuildLabel->text = isAlone ? TextOf("DIC_GUILD_MEMBER_CELL_NOT_BELONG_GUILD") : outsider->GuildName;
    outsiderMessageLabel->text = UITextAnalysis::Analysis(outsider->Comment);
    UIUtility::SetActive(memberRankIcon, false);
    UIUtility::SetActive(memberRankLabel, false);
    SetupButtonContainer(type, small);
}
void UIGuildMemberCell::SetUp(const Gift& gift, const Member& giver) {
    if (giver) {
        SetUp(giver, CellType::ItemSupportResult);
    } else {
        memberInfo = nullptr;
        requestInfo = nullptr;
        ShowPerson(gift.Name, gift.LeaderCharacterData, gift.LeaderCharacterLevel, "-");
        for (auto* total :
             {&memberTotalHelpLabel, &memberTotalGuildDuelLabel, &memberTotalPresentLabel, &memberTotalContributeLabel})
            (*total)->text = "-";
        UIUtility::SetActive(memberRankIcon, false);
        UIUtility::SetActive(memberRankLabel, false);
        SetupButtonContainer(CellType::ItemSupportResult, false);
    }
    uiIcon->SetupWithReceiveCount(ItemTableHelper::GetItemData(gift.ItemCode, true), gift.Count);
}

void UIGuildMemberCell::SetupButtonContainer(CellType type, bool small) {
    const auto& model = GuildModel::Get();
    const auto self = model.SelfGuildMemberInfo();
    const bool mayInvite = self && self->IsAceHigher(), mayManage = self && self->IsMaintainer();
    const auto show = [=](const Bound<SceneObject>& container, std::initializer_list<CellType> types, bool may = true) {
        container->SetActive(!small && may && Contains(types, type));
    };
    show(memberButtonContainer, {CellType::Member, CellType::OtherGuildMember, CellType::MemberMaintenance,
                                 CellType::MasterChange, CellType::Apply, CellType::Invite, CellType::InviteSearch});
    show(memberMaintenanceButtonContainer, {CellType::MemberMaintenance}, mayManage);
    show(applyRequestButtonContainer, {CellType::Apply}, mayInvite);
    show(inviteRequestButtonContainer, {CellType::Invite}, mayInvite);
    show(masterChangeButtonContainer, {CellType::MasterChange});
    show(InviteSearchButtonContainer, {CellType::InviteSearch});
    show(itemSupportResultContainer, {CellType::ItemSupportResult});
    memberInfoContainer->SetActive(!requestInfo);
    outsiderInfoContainer->SetActive(requestInfo != nullptr);

    if (type == CellType::InviteSearch && requestInfo)
        WhyGrey::EnableButton(InviteButton,
                              !requestInfo->GuildId && !model.CheckInviteRequestMember(requestInfo->AccountId),
                              requestInfo->GuildId ? "DIC_GUILD_DIALOG_JOINED" : "DIC_GUILD_DIALOG_INVITED");
}
std::uint32_t UIGuildMemberCell::GetAccountID() const {
    return memberInfo ? memberInfo->AccountId : requestInfo ? requestInfo->AccountId : 0;
}

void UIGuildMemberCell::OnClickDetail() {
    const auto show = [id = GetAccountID()](UIUserInformation& window) {
        window.previousWindow.reset();
        window.GuildRequestTemporarily(id);
    };
    WindowManager::PerformedToCreateAndWindow<UIUserInformation>(show);
}

// ---- Members

void UIGuildMemberCell::OnClickAuthLevelUpdate() {
    if (!memberInfo)
        return;
    if (memberInfo->IsMaster())
        return CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_MASTER_NOT_CHANGE_RANK"));
    WindowManager::CreateAndOpen<UIGuildAuthLevelUpdateDialog>(
        [id = memberInfo->AccountId](UIGuildAuthLevelUpdateDialog& dialog) { dialog.SetUp(id); });
}
void UIGuildMemberCell::OnClickExpulsion() {
    if (memberInfo)
        WindowManager::CreateAndOpen<UIGuildExpulsionConfirmDialog>(
            [member = memberInfo](UIGuildExpulsionConfirmDialog& dialog) { dialog.SetUp(member); });
}
void UIGuildMemberCell::OnClickMasterChange() {
    const auto send = [this, id = GetAccountID()] { GetObject().FindAbove<WindowBase>()->Start(HandOver(id)); };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_MASTER_CHANGE_CONFIRM"), {this, send});
}
// The window follows the change itself.
Routine UIGuildMemberCell::HandOver(std::uint32_t accountId) {
    const Answer answer = GuildModel::HandOver(accountId);
    co_await answer;
    answer.Worked();
}

// ---- Invitations and applications

void UIGuildMemberCell::OnClickInvite() {
    if (!requestInfo)
        return;
    if (const char* whyNot = UIGuildInviteDialog::WhyNot(requestInfo->AccountId, requestInfo->GuildId))
        return CommonDialogManager::Open_Ok(TextOf(whyNot));
    WindowManager::CreateAndOpen<UIGuildInviteDialog>(
        [outsider = requestInfo](UIGuildInviteDialog& dialog) { dialog.SetUp(outsider); });
}
// His cell may show somebody else by the time of the answer, or nobody: the window goes on with it.
void UIGuildMemberCell::OnClickInviteCnacel() {
    const auto send = [this, id = GetAccountID(), name = memberNameLabel->text.Get()] {
        GetObject().FindAbove<WindowBase>()->Start(CancelInvitation(id, name));
    };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_CANCEL_INVITE_CONFIRM"), {this, send});
}
Routine UIGuildMemberCell::CancelInvitation(std::uint32_t accountId, std::string name) {
    const Answer answer = GuildModel::CancelInvitation(accountId, name);
    co_await answer;
    if (answer.Worked({}, "DIC_GUILD_DIALOG_CANCEL_INVITE_NG"))
        CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_CANCEL_INVITE_OK"));
}

void UIGuildMemberCell::AnswerApplication(bool accepts) {
    const auto send = [=, this, id = GetAccountID(), name = memberNameLabel->text.Get()] {
        GetObject().FindAbove<WindowBase>()->Start(AnswerApplication(id, name, accepts));
    };
    CommonDialogManager::Open_OkCancel(
        TextOf(accepts ? "DIC_GUILD_DIALOG_APPROVE_APPLY_CONFIRM" : "DIC_GUILD_DIALOG_DENY_APPLY_CONFIRM"),
        {this, send});
}
Routine UIGuildMemberCell::AnswerApplication(std::uint32_t accountId, std::string name, bool accepts) {
    const Answer answer = GuildModel::AnswerApplication(accountId, accepts);
    co_await answer;
    if (answer.Worked({}, accepts ? "DIC_GUILD_DIALOG_APPROVE_APPLY_NG" : "DIC_GUILD_DIALOG_DENY_APPLY_NG"))
        CommonDialogManager::Open_Ok(
            FormatText(TextOf(accepts ? "DIC_GUILD_DIALOG_APPROVE_APPLY_OK" : "DIC_GUILD_DIALOG_DENY_APPLY_OK"), name));
}
