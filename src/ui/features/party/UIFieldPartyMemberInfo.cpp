/*
 * Fills one cell with a party member, a candidate for an invitation, an empty place or the player
 * himself, and opens the buttons that suit the case. The SetUp methods first close the action
 * buttons, then write the texts and icons, and SetUpCell for the own party opens again what
 * applies. The click handlers work on memberInfo, the copy made during the setup, so it has to
 * match what the cell shows.
 */
#include "UIFieldPartyMemberInfo.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BlockData.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/LeaderSkillData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Skills.h"
#include "models/TheField.h"
#include "models/formation/BattleFormationModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/ChannelModel.h"
#include "models/map/WarpPointModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/guild_information_struct.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIExplorerRankCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::OrEmpty;

COMPONENT(UIFieldPartyMemberInfo);

// ---- Who

void UIFieldPartyMemberInfo::SetUpCell(Ptr<const Member> member) {
    const auto& model = FieldPartyModel::Get();
    // Must come first, as it closes the buttons that the lines below open. It also handles the
    // empty place, where only the leader of the own party gets the add button.
    ShowPlace(member, model.IsLeader());
    if (!member)
        return;
    const bool isSelf = member->AccountId == UserInfoModel::Get().AccountId;
    // False for a candidate who is not in the party: then leave, remove and change of leader all
    // stay closed, and only the ways to him may open.
    const bool isMember = model.IsInSameParty(member->AccountId);
    // fieldPartyInfo is read only after IsInSameParty has said yes; keep this order of the two
    // conditions.
    ShowMember(*member, isMember && model.fieldPartyInfo->LeaderId == member->AccountId);
    leaveBtnObj->SetActive(isMember && isSelf);
    // For a leader, his own cell shows leave, while the cells of the others show remove and change
    // of leader. Somebody who doesn't lead gets only leave, on his own cell.
    removeBtnObj->SetActive(isMember && !isSelf && model.IsLeader());
    changeLeaderBtnObj->SetActive(isMember && !isSelf && model.IsLeader());
    if (!isSelf)
        ShowWays(*member);
}
void UIFieldPartyMemberInfo::SetUpCell(const Party& party, Ptr<const Member> member) {
    // With false nobody can invite into this party, and as no button is opened afterwards, the
    // cell only shows. The leader's mark follows the party passed in, not the player's own.
    ShowPlace(member, false);
    if (member)
        ShowMember(*member, party.LeaderId == member->AccountId);
}

void UIFieldPartyMemberInfo::SetUpDummyCellAsSelf() {
    // There is no Member to show here, so the values come from the player's own models. Only the
    // AccountId of memberInfo is set; the buttons whose handlers read more of it are closed.
    CloseButtons();
    characterCellObj->SetActive(true);
    characterAddObj->SetActive(false);
    isLeaderSprObj->SetActive(false);
    // May be null: then the portrait is cleared and the level shown is 0.
    const auto self = TheField::Self();
    const auto character = self ? self->charaData() : nullptr;
    memberInfo.AccountId = UserInfoModel::Get().AccountId;  // whose profile a tap opens
    MarkedPortrait::Mark(*characterIcon, memberInfo.AccountId);
    if (character)
        characterIcon->Setup(*character);
    else
        characterIcon->Clear();
    const std::uint32_t level = self ? self->PlayerInfo.displayinfo.account_level : 0;
    characterLvLabel->text = FormatText(TextOf("DIC_CMN_LV_FORMAT"), level);
    characterNameLabel->text = UserInfoModel::Get().Name;
    blockNameLabel->text = std::string(OrEmpty(FieldScene::GetCurrentBlockData()).blockName);
    leaderSkillNameLabel->text = "";
    const auto& guild = GuildModel::Get();
    // GuildInfo is read only if he belongs to a guild. A flag id of 0, without a guild or its
    // settings, makes ShowGuild hide the flag.
    ShowGuild(guild.IsBelongingGuild() ? guild.GuildInfo->GuildName : TextOf("DIC_GUILD_DIALOG_SELF_NO_JOINING_GUILD"),
              guild.IsBelongingGuild() && guild.GuildSettingInfo ? guild.GuildSettingInfo->FlagID : 0);
    explorerRankCell->Setup(UserInfoModel::Get().ExplorerRank());
    formationInfoRoot->SetActive(false);
}

void UIFieldPartyMemberInfo::ShowPlace(Ptr<const Member> member, bool canInvite) {
    CloseButtons();
    characterCellObj->SetActive(member != nullptr);
    characterAddObj->SetActive(member == nullptr);
    // Set for a filled place, too. That does no harm to a tap, as OnClickMember looks at the
    // AccountId first.
    addBtnObj->SetActive(canInvite);
    freePlaceObj->SetActive(!canInvite);
    // An empty place gets a fresh Member, so that no handler finds the one who was here before.
    memberInfo = member ? *member : Member();
}
void UIFieldPartyMemberInfo::CloseButtons() {
    // The add button isn't among them: it belongs to the empty place, and ShowPlace sets it each
    // time.
    for (const auto* button :
         {&leaveBtnObj, &removeBtnObj, &changeLeaderBtnObj, &warpBtnObj, &channelMoveBtnObj, &inviteBtnObj})
        (*button)->SetActive(false);
}

void UIFieldPartyMemberInfo::ShowMember(const Member& member, bool isLeader) {
    ShowGuild(member.GuildName(), member.guildInfo ? member.guildInfo->GuildFlag : 0);
    MarkedPortrait::Mark(*characterIcon, member.AccountId);
    // A member whose character isn't found gets a cleared icon, so that the portrait of an earlier
    // setup doesn't stay.
    if (const auto character = member.GetMemberAsCharacter())
        characterIcon->Setup(*character);
    else
        characterIcon->Clear();
    characterLvLabel->text = FormatText(TextOf("DIC_CMN_LV_FORMAT"), member.Level);
    characterNameLabel->text = member.Name;
    blockNameLabel->text = member.GetBlockName();
    isLeaderSprObj->SetActive(isLeader);
    explorerRankCell->Setup(member.ExplorerRank.rank);
    const auto skill = LeaderSkillTableHelper::GetLeaderSkillData(member.LeaderSkillCode);
    leaderSkillNameLabel->text = skill ? FormatText(TextOf("DIC_FIELD_PARTY_LEADER_SKILL"), skill->name) : "";
    SetUpFormation(member);
}
void UIFieldPartyMemberInfo::ShowGuild(const std::string& name, std::uint64_t flagId) {
    characterGuildNameLabel->text = name;
    // Id 0 and an id without a row both lead to null and hide the icon; the name is written in
    // either case.
    const auto flag = flagId ? GuildFlagTableHelper::Get(flagId) : nullptr;
    UIUtility::SetActive(guildFlagIcon, flag != nullptr);
    if (flag)
        guildFlagIcon->Set(flag->icon);
}
void UIFieldPartyMemberInfo::SetUpFormation(const Member& member) {
    formationInfoRoot->SetActive(!member.PartyCharacters.empty());
    const auto formation = Tables().BattleFormationTable.Find(member.FormationCode);
    formationNameLabel->text = formation ? BattleFormationModel::GetBattleFormationDataName(*formation) : "";
    formationLevelLabel->text = formation ? BattleFormationModel::GetBattleFormationDataLevel(*formation) : "";
    // Runs over the icons, not over the characters, so that those left over are hidden. With six
    // icons and four characters, i = 4 and i = 5 give no character and are switched off; a seventh
    // character would not be shown.
    for (std::size_t i = 0; i < formationMemberIcon.size(); ++i) {
        const auto* one = i < member.PartyCharacters.size() ? &member.PartyCharacters[i] : nullptr;
        const auto character = one ? CharacterTableHelper::GetCharacterData(one->code) : nullptr;
        UIUtility::SetActive(formationMemberIcon[i], character != nullptr);
        if (!character)
            continue;
        MarkedPortrait::Mark(formationMemberIcon[i], member.AccountId);
        formationMemberIcon[i].SetupWithLevel(*character, static_cast<int>(one->level));
    }
}

// The way to where he is: to another area, or to another channel of this one.
void UIFieldPartyMemberInfo::ShowWays(const Member& member) {
    if (!member.JoinAreaCode)
        return;  // nobody has told where
    const auto& channels = ChannelModel::Get();
    // Warp and channel move exclude each other: in another area only the warp is offered, in the
    // same area only the channel move, and that only if the instances differ. If the player is in
    // instance 3 and the member in 5, the button opens; if both are in 5, it stays closed. Without
    // a channel marked IsSelf it stays as CloseButtons left it.
    const bool isElsewhere = member.JoinAreaCode != UserInfoModel::Get().MasterAreaCode();
    warpBtnObj->SetActive(isElsewhere);
    for (const auto& channel : channels.ChannelList)
        if (channel.IsSelf && !isElsewhere)
            channelMoveBtnObj->SetActive(channel.channelDetailStructs.instanceid != member.JoinedServerInstanceId);
}

void UIFieldPartyMemberInfo::ShowInvite(const Callback<const Member&>& invite) {
    RequestActionInvite = invite;
    inviteBtnObj->SetActive(true);
}

// ---- What the player does about him

void UIFieldPartyMemberInfo::OnClickMember() {
    // A filled place opens the profile. An empty one leads to the invitations only while the add
    // button is active, thus only for a leader.
    if (memberInfo.AccountId)
        UIUserInformation::Show(memberInfo.AccountId, true);
    else if (addBtnObj->IsActive())
        OnClickAddMember();
}
void UIFieldPartyMemberInfo::OnClickAddMember() {
    // Without an open party window the tap does nothing.
    if (const auto window = WindowManager::GetWindow<UIFieldPartyWindow>())
        window->OnCliclTabInvite();
}
void UIFieldPartyMemberInfo::OnClickWarp() {
    const auto point = Tables().WarpPointTable.Find(memberInfo.NearestWarpPointCode);
    if (!point)
        return CommonDialogManager::Open_Ok(TextOf("DIC_FIELD_PARTY_DIALOG_CAN_NOT_WARP_POINT"));
    // A substitute point goes before the point itself: with id 12 and insteadWarpPointId 40 the
    // search starts from 40, with 0 it starts from 12. The result may be another point than the
    // one asked for, and 0 means that there is none to go to.
    const std::uint32_t open = WarpPointModel::Get().GetNearestActiveWarpPointId(
        point->insteadWarpPointId ? point->insteadWarpPointId : point->id);
    if (!open)
        return CommonDialogManager::Open_Ok(TextOf("DIC_FIELD_PARTY_DIALOG_NOT_ACTIVATE_WARP_POINT"));
    UINorwendWarpWindow::OpenNorwendWarpWindow(open, UINorwendWarpWindow::eTitleType::Normal, true);
}
void UIFieldPartyMemberInfo::OnClickChangeChanel() {
    // The channel is asked for only after a yes, and the instance is read from memberInfo at that
    // moment, not at the tap.
    CommonDialogManager::Open_YesNo(
        TextOf("DIC_FIELD_PARTY_DIALOG_CHANNEL_MOVE"),
        {this, [this] { ChannelModel::Get().RequestChannelMove(memberInfo.JoinedServerInstanceId); }}, {}, true);
}
