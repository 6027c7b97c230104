#include "UIUserInformation.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "field/scene/FieldSelf.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Colosseum.h"
#include "masterdata/lookups/Guilds.h"
#include "models/TheField.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/hud/ProfileModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_result_state.h"
#include "ui/features/achievement/UIHonorInformationWindow.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/friend/UIFriendRequestWindow.h"
#include "ui/features/guild/UIGuildDetailWindow.h"
#include "ui/features/guild/UIGuildInviteDialog.h"
#include "ui/features/hud/UIAccountChangeNameWindow.h"
#include "ui/features/hud/UIShowUsingItemWindow.h"
#include "ui/features/hud/UIUserInformationCharacterWindow.h"
#include "ui/features/hud/UIUserInformationTeamWindow.h"
#include "ui/features/library/FieldAvatarSelecter.h"
#include "ui/features/party/UIFieldPartyPartIvite.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIHonorCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_colosseum_type;
using Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UIUserInformation);

static constexpr auto kIndex = WindowIndex::UserInformation;

// ---- Asking for somebody

void UIUserInformation::Show(std::uint32_t accountId, bool hideButtons, FirstOpenWindowType first) {
    WindowManager::PerformedToWindow<Me>(kIndex, [=](Me& window) {
        window.previousWindow.reset();
        window.Request(accountId, hideButtons, first);
    });
}
void UIUserInformation::Request(std::uint32_t accountId, bool hideButtons, FirstOpenWindowType first) {
    if (std::exchange(isGuildTemporarily, false))
        ActionOnClosed = {};  // whoever was seen before that member doesn't come back any more
    accountID = accountId;
    hideButtons_ = hideButtons;
    firstOpenWindowType = first;
    PlaySE(Sound::SEID::WindowOpen);
    if (accountId == UserInfoModel::Get().AccountId)
        FieldSelf::ReportPowers();
    ProfileModel::RequestPlayer(accountId);
}
// An answer about somebody else has come too late.
void UIUserInformation::ShowAnswer(const Answer& target_info) {
    WindowManager::PerformedToWindow<Me>(kIndex, [target_info](Me& window) {
        if (target_info.player_info.account_id != window.accountID)
            return;
        WindowManager::SetLastOpenWindow(kIndex);
        window.Fill(target_info);
    });
}

void UIUserInformation::GuildRequestTemporarily(std::uint32_t accountId) {
    Request(accountId, false, FirstOpenWindowType::None);
    const auto guild = WindowManager::GetWindow(WindowIndex::GuildDetailWindow);
    const bool isShown = IsOpen(), comesBack = guild && guild->IsOpen() && guild->previousWindow == kIndex;
    if (current_target_info && (isShown || comesBack))
        ActionOnClosed = {this, [this, isShown, before = *current_target_info](WindowBase&) {
                              isGuildTemporarily = false;
                              accountID = before.player_info.account_id;
                              ClearAction();
                              if (isShown)
                                  return Fill(before);
                              Describe(before);  // the guild leads back to him
                              SetupButtons();
                          }};
    isGuildTemporarily = true;
}

// ---- Who he is

std::uint32_t UIUserInformation::ShownAccount() const {
    return current_target_info ? current_target_info->player_info.account_id : 0;
}
bool UIUserInformation::IsSelf() const {
    return ShownAccount() == UserInfoModel::Get().AccountId;
}

void UIUserInformation::Describe(const Answer& target_info) {
    current_target_info = target_info;
    ShowWho();
    ShowRecords();
    ShowLastLogin();
    ShowDetails(false);
}
void UIUserInformation::Fill(const Answer& target_info) {
    Describe(target_info);
    Open();
    SetupButtons();
    buttonGrid->SetActive(!hideButtons_);
    ClosePreviousWindow();
    if (const auto first = std::exchange(firstOpenWindowType, FirstOpenWindowType::None);
        first != FirstOpenWindowType::None)
        ShowDecks(first == FirstOpenWindowType::Colosseum);
}

void UIUserInformation::ShowWho() {
    const auto& player = current_target_info->player_info;
    const auto& guild = current_target_info->guild_info;
    accountNameLabel->text = player.account_name;
    accountIdLabel->text = player.display_id;
    levelLabel->text = FormatText(TextOf("DIC_CMN_LV_FORMAT"), player.leader_character.level);
    MarkedPortrait::Mark(*this, player.account_id);
    if (const auto leader = FindLeaderCharacter(player.leader_character))
        avatarIcon->SetupWithLevel(*leader, static_cast<int>(player.leader_character.level));
    else
        avatarIcon->Clear();
    honorTitleCell->Setup(player.equip_title);
    GuildModel::SetupGuildFlagAndName(GuildFlagIcon, guildNameLabel,
                                      GuildFlagTableHelper::Get(current_target_info->flag_id), guild.guild_name);
    const bool isRankKnown = GuildModel::Get().IsBelongingGuild() && !guild.guild_name.empty();
    UIUtility::SetActive(guildRankLabel, isRankKnown);
    UIUtility::SetActive(guildRankIcon, isRankKnown);
    if (isRankKnown)
        GuildModel::SetRankIcon(current_target_info->member_info.authlevel, guildRankIcon, guildRankLabel);
}

void UIUserInformation::ShowRecords() {
    const auto& target = *current_target_info;
    const auto& characters = target.player_info.characters_info;
    const auto beasts = std::count_if(characters.begin(), characters.end(), [](const auto& one) {
        return CharacterTableHelper::IsMonster(CharacterTableHelper::GetCharacterData(one.code));
    });
    haveBeastLabel->text = std::to_string(beasts);
    haveHeroLabel->text = std::to_string(static_cast<std::ptrdiff_t>(characters.size()) - beasts);
    pbpLabel->text = AmountText(target.battlepower.player);
    // A formation makes a team stronger than its people are: with a single team it would be more than all of them.
    tbpLabel->text = AmountText(std::max(target.battlepower.total, target.battlepower.player));
    const auto norwend = DatabaseAsset::GetInstance().GetNorwendLevelData(target.player_info.norwend_experience);
    norwendLvLabel->text = std::to_string(OrEmpty(norwend).level);
    totalHelpLabel->text = AmountText(target.member_info.help_count);
    totalRequestContributeLabel->text = AmountText(target.member_info.request_contribute);
    totalGuildDuelLabel->text = AmountText(target.member_info.duel_count);
    totalContributeLabel->text = AmountText(target.member_info.contribute);
    const auto show = [](const Record& labels, std::uint32_t type, const auto& record) {
        const auto season = NewDuelSeasonTableHelper::GetNowSeason(Norwend::GameTime::DateTimeNowUtc(), type);
        const auto rank =
            ColosseumRankingTableHelper::Get(ColosseumRankingTableHelper::GroupOf(season, type), record.highest_rank);
        labels.bestRankLabel->text = OrEmpty(rank).name.Str();
        labels.scoreLabel->text = AmountText(record.score);
        labels.winLabel->text = AmountText(record.win);
    };
    show(colosseum, enum_colosseum_type::colosseum, target.colosseumrank_info.colosseum);
    show(duel, enum_colosseum_type::duel, target.colosseumrank_info.duel);
}

void UIUserInformation::ShowLastLogin() {
    const auto& login = current_target_info->last_login;
    UIUtility::SetActive(activeStateLabel, login.logined);
    UIUtility::SetActive(lastLoginObj, !login.logined);
    if (login.logined)
        activeStateLabel->text = TextOf(UserInfoModel::IsAutoPiloting(current_target_info->player_info.stateflag)
                                            ? "DIC_GUILD_MEMBER_LOGIN_AUTOPILOT"
                                            : "DIC_GUILD_MEMBER_LOGIN_NOW");
    else
        lastLoginTimeLabel->text =
            LastLoginText(false, false, ToLocalDate(login.time), Norwend::GameTime::DateTimeNow());
}

void UIUserInformation::ShowDetails(bool isShown) {
    detailPanel->GetObject().SetActive(isShown);
    detailButtonLabel->text = isShown ? "Less" : "More";
    detailButtonArrow->SetLocalRotation(Quaternion::Euler(0, 0, isShown ? 180.0f : 0));
}
void UIUserInformation::OnClickDetail() {
    constexpr float kSeconds = 0.4f;
    const bool isOpening = !detailPanel->GetObject().IsActive();
    ShowDetails(isOpening);
    if (isOpening) {
        detailPanel->from = 0;
        detailPanel->to = 1;
        detailPanel->duration = kSeconds;
        detailPanel->PlayForward();
        detailPanel->ResetToBeginning();
    }
}

// ---- While it is open

void UIUserInformation::OnShown() {
    auto& guild = GuildModel::Get();
    Follow(guild.OnUpdateGuildInviteRequestInfoDict, &Me::OnInvited);
    Follow(guild.OnUpdateGuildRequestInfoDict, &Me::SetupAnswerButtons);
    Follow(FriendModel::Get().OnUpdateFriendInfo, &Me::OnFriends);
    Follow(FieldPartyModel::Get().onJoinStateChanged, &Me::SetupAnswerButtons);
    Follow(UserInfoModel::Get().OnChange, &Me::OnOwnChange);
    FieldPartyModel::Get().SendRequestGetSelfPartyInfo();
    WindowManager::Close(WindowIndex::WarBattleConfirmationWindow);
    if (!NetworkManager::ExistReceiver())
        return;
    auto& receiver = NetworkManager::GetInstance()->GetReceiver();
    Follow(receiver.A2C_response_title_equip, &Me::OnTitle);
    Follow(receiver.A2C_response_change_fieldavatar, &Me::OnFieldAvatar);
    Follow(receiver.A2C_response_change_fieldservant, &Me::OnFieldServant);
}
void UIUserInformation::SetupButtons() {
    if (!current_target_info)
        return;
    const bool isSelf = IsSelf();
    UIUtility::EnableButton(honorTitleButton, isSelf);
    for (const auto* own : {&honorTitleButton, &changeNameButton, &showUsingItemButton})
        UIUtility::SetActive(*own, isSelf);
    for (const auto* others :
         {&friendRequestButton, &blackListButton, &wisperButton, &fieldPartyButton, &GuildInviteButton})
        UIUtility::SetActive(*others, !isSelf);
    UIUtility::SetActive(ownFigures, isSelf);
    SetupAnswerButtons();
    UpdateSelfFieldAvatarIcon();
    UpdateSelfServantIcon();
}
// Those that depend on what has been asked before.
void UIUserInformation::SetupAnswerButtons() {
    if (!current_target_info)
        return;
    const std::uint32_t guildId = current_target_info->guild_info.guild_id, shown = ShownAccount();
    const auto& friends = FriendModel::Get();
    WhyGrey::EnableButton(GuildButton, guildId && !isGuildTemporarily,
                          isGuildTemporarily ? "DIC_WHY_GUILD_BEHIND"
                          : IsSelf()         ? "DIC_WHY_GUILD_NONE"
                                             : "DIC_WHY_GUILD_NONE_OTHERS");
    const char* whyNotInvite = UIGuildInviteDialog::WhyNot(shown, guildId);
    WhyGrey::EnableButton(GuildInviteButton, !whyNotInvite, whyNotInvite);
    const bool hasParty = FieldPartyModel::Get().isJoiningParty();
    WhyGrey::EnableButton(fieldPartyButton, hasParty && FieldPartyModel::IsPartyEnabled(),
                          hasParty ? "DIC_WHY_PARTY_NOT_NOW" : "DIC_FIELD_PARTY_DIALOG_NOT_JOIN_PARTY");
    const bool isFriend = friends.ErrorIfFriend(shown), isBlocked = friends.IsInBlackList(shown);
    WhyGrey::EnableButton(friendRequestButton, !isBlocked && !isFriend && !friends.ErrorIfFriendRequestSending(shown),
                          isBlocked  ? "DIC_WHY_BLOCKED"
                          : isFriend ? "DIC_WHY_FRIEND_ALREADY"
                                     : "DIC_WHY_FRIEND_ASKED");
    friendRequestLabel->text = TextOf(isFriend                                       ? "DIC_PLAYER_DETAIL_FRIEND"
                                      : friends.ErrorIfFriendRequestReceiving(shown) ? "DIC_PLAYER_DETAIL_FRIEND_ACCEPT"
                                                                                     : "DIC_PLAYER_DETAIL_FRIEND_ADD");
    WhyGrey::EnableButton(blackListButton, !isBlocked, "DIC_WHY_BLOCKED_ALREADY");
    WhyGrey::EnableButton(wisperButton, !isBlocked, "DIC_WHY_BLOCKED");
    ShowReason();
}
// Why he can't be invited yet. Whoever is in a guild stays there.
void UIUserInformation::ShowReason() {
    const bool hasGuild = current_target_info->guild_info.guild_id != 0,
               needsParty = !FieldPartyModel::Get().isJoiningParty(),
               needsGuild = !hasGuild && !GuildModel::Get().IsBelongingGuild();
    std::string text;
    const auto add = [&](const char* key) {
        text += (text.empty() ? "" : " ") + FormatText(TextOf(key), current_target_info->player_info.account_name);
    };
    if (!hasGuild)
        add("DIC_PLAYER_DETAIL_WITHOUT_GUILD");
    if (needsParty || needsGuild)
        add(!needsParty   ? "DIC_PLAYER_DETAIL_INVITE_NEEDS_GUILD"
            : !needsGuild ? "DIC_PLAYER_DETAIL_INVITE_NEEDS_PARTY"
                          : "DIC_PLAYER_DETAIL_INVITE_NEEDS_EITHER");
    UIUtility::SetActive(reasonLabel, !IsSelf() && !hideButtons_ && !text.empty());
    reasonLabel->text = text;
}
void UIUserInformation::OnInvited() {
    GuildModel::RequestAllRequests();
}
void UIUserInformation::OnTitle(std::uint32_t result, std::uint64_t code) {
    if (result == enum_result_state::success && IsSelf())
        honorTitleCell->Setup(current_target_info->player_info.equip_title = code);
}

// ---- The player's own figure in the field

// In its costume, where that is a look of its own.
static Ptr<const NorwendData::CharacterData> GetCostumedCharacter(const CharacterInventoryInfo& character) {
    const auto costumed = CharacterTableHelper::GetCharacterData(character.CostumeCode());
    return character.CostumeCode() && costumed ? costumed : character.Data;
}
static void ShowFigure(UIItemDataIcon& icon, SceneObject& none, Ptr<const NorwendData::CharacterData> character) {
    none.SetActive(!character);
    icon.GetObject().SetActive(character != nullptr);
    if (character)
        icon.Setup(*character);
}

void UIUserInformation::UpdateSelfFieldAvatarIcon() {
    const auto self = TheField::Self();
    const auto shown =
        self && IsSelf() && UserInfoModel::Get().UseCustomFieldAvatarSetting() ? self->charaData() : nullptr;
    const auto owned = shown ? ItemInventoryModel::Get().FindCharacters(shown->code)
                             : ItemInventoryModel::List<CharacterInventoryInfo>();
    ShowFigure(*fieldAvatarIcon, *fieldAvatarSpriteDefault,
               owned.empty() ? shown : GetCostumedCharacter(*owned.front()));
    if (!owned.empty())
        avatarIcon->SetupWithLevel(*shown, static_cast<int>(owned.front()->Level));
}
void UIUserInformation::UpdateSelfServantIcon() {
    const std::uint32_t serial = UserInfoModel::Get().FieldDisplayServantSerial;
    const auto servant = IsSelf() && serial ? ItemInventoryModel::Get().GetCharacterFromSerial(serial) : nullptr;
    ShowFigure(*selfChatIcon, *fieldServantSpriteDefault, servant ? GetCostumedCharacter(*servant) : nullptr);
}

void UIUserInformation::OnFieldAvatar(std::uint32_t result) {
    if (result == enum_result_state::success)
        UpdateSelfFieldAvatarIcon();
}
void UIUserInformation::OnOwnChange() {
    UpdateSelfFieldAvatarIcon();
}
void UIUserInformation::OnFieldServant(std::uint32_t result) {
    if (result == enum_result_state::success)
        UpdateSelfServantIcon();
}

void UIUserInformation::OnClickFieldAvatarIcon() {
    if (!IsSelf())
        return;
    if (UserInfoModel::Get().UseCustomFieldAvatarSetting())
        return FieldAvatarSelecter::Choose();
    CommonDialogManager::Open_OkCancel(TextOf("DIC_CHARACTER_MENU_CUSTOMER_AVATAR_ON"),
                                       {this, [] { FieldAvatarSelecter::Choose(); }});
}
void UIUserInformation::OnClickSelfChatIcon() {
    if (!IsSelf())
        return;
    if (UserInfoModel::Get().FieldDisplayServantSerial)
        return FieldServantSelecter::Choose();
    if (!FieldServantSelecter::HasCompanions())
        return CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_SERVANT_NO_BEASTS"));
    CommonDialogManager::Open_OkCancel(TextOf("DIC_CHARACTER_SERVANT_ON"),
                                       {this, [] { FieldServantSelecter::Choose(); }});
}

// ---- Into the party

const char* UIUserInformation::WhyNotInvite() const {
    const auto& party = FieldPartyModel::Get();
    return !party.isJoiningParty() ? "DIC_FIELD_PARTY_DIALOG_NOT_JOIN_PARTY"
           : !party.IsLeader()     ? "DIC_FIELD_PARTY_DIALOG_ONLY_LEADER_CAN_INVITE"
           : party.GetFieldPartyMemberCount() >= FieldPartyModel::FieldPartyMaxMembersCount()
               ? "DIC_FIELD_PARTY_DIALOG_MEMBER_IS_FULL"
           : party.IsInSameParty(ShownAccount()) ? "DIC_FIELD_PARTY_DIALOG_ALREADY_IN_PARTY_OTHER"
                                                 : nullptr;
}
void UIUserInformation::OnClickParty() {
    if (const char* reason = WhyNotInvite())
        return CommonDialogManager::Open_Ok(TextOf(reason));
    const std::string name = current_target_info->player_info.account_name;
    CommonDialogManager::Open_OkCancel(FormatText(TextOf("DIC_FIELD_PARTY_DIALOG_REQUEST_INVITE"), name),
                                       {this, [this, name, id = ShownAccount()] {
                                            UIFieldPartyPartIvite::Invite(name, id, {this, &Me::Close});
                                        }});
}

// ---- On to other windows, which lead back here

void UIUserInformation::OnClickCharacter() {
    WindowManager::CreateAndOpen<UIUserInformationCharacterWindow>(
        [player = current_target_info->player_info](auto& window) { window.SetInfo(player); }, kIndex);
}
void UIUserInformation::ShowDecks(bool isColosseum) {
    WindowManager::CreateAndOpen<UIUserInformationTeamWindow>(
        [=, target = *current_target_info](auto& window) {
            window.Setup(target.active_team_id, target.player_info, target.teams, isColosseum);
        },
        kIndex);
}
void UIUserInformation::OnClickFriend() {
    auto& friends = FriendModel::Get();
    if (friends.ErrorIfFriendRequestReceiving(ShownAccount()))
        friends.AnswerRequest(ShownAccount(), true);
    else
        OpenFriendRequest(false);
}
void UIUserInformation::OpenFriendRequest(bool isBlocked) {
    using Window = UIFriendRequestWindow;
    WindowManager::CreateAndOpen<Window>(
        [=, target = *current_target_info](Window& window) {
            window.Setup(FriendInfo(target.player_info, target.last_login), GuildInfo(target.guild_info),
                         isBlocked ? Window::Mode::BlackListRegist : Window::Mode::FriendRequest);
        },
        kIndex);
}
void UIUserInformation::OnClickWisper() {
    UIChatWindow::OpenChatWindow(true, ShownAccount(), accountNameLabel->text);
    Close();  // it would look out from behind the chat
}
void UIUserInformation::OnClickGuild() {
    WindowManager::CreateAndOpen<UIGuildDetailWindow>(
        [id = current_target_info->guild_info.guild_id](auto& window) { window.Setup(id); }, kIndex);
}
void UIUserInformation::OnClickGuildInvite() {
    WindowManager::CreateAndOpen<UIGuildInviteDialog>(
        [target = *current_target_info](auto& window) { window.SetUp(target); }, kIndex);
}
void UIUserInformation::OnClickHonorTitle() {
    WindowManager::CreateAndOpen<UIHonorInformationWindow>([](auto& window) { window.Setup(); });
}
void UIUserInformation::OnClickShowUsingItem() {
    UIShowUsingItemWindow::OpenWindow();
}
void UIUserInformation::OnClickChangeName() {
    const auto leader = FindLeaderCharacter(current_target_info->player_info.leader_character);
    if (!leader)
        return;
    WindowManager::CreateAndOpen<UIAccountChangeNameWindow>(
        {this,
         [this, leader](UIAccountChangeNameWindow& window) {
             window.SetUp(*leader, accountNameLabel->text);
             window.OnChangeName = {this, [this](const std::string& name) {
                                        accountNameLabel->text = current_target_info->player_info.account_name = name;
                                    }};
         }},
        kIndex);
}

void UIUserInformation::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
