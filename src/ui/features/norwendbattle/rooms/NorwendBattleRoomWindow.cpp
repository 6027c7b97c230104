#include "NorwendBattleRoomWindow.h"

#include <algorithm>

#include "NorwendBattleJoinPermissionWindow.h"
#include "NorwendBattleMatchingWindow.h"
#include "NorwendBattleRoomChat.h"
#include "UINorwendBattleLobbyRoomGameInfo.h"
#include "UINorwendBattleLobbyRoomMemberCell.h"
#include "UINorwendBattleRoomAchievedNotification.h"
#include "UINorwendBattleRoomRecruitDialog.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "field/scene/NorwendBattleEntry.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/NorwendBattlePlayerLevelData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/ResultTexts.h"
#include "models/login/AccountModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_norwendbattle_room_member_status.h"
#include "protocol/enum_norwendbattle_room_option.h"
#include "protocol/enum_norwendbattle_room_status.h"
#include "protocol/enum_result_state.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattlePresetListWindow.h"
#include "ui/features/norwendbattle/lobby/LobbyMusic.h"
#include "ui/features/norwendbattle/lobby/NorwendBattleBackGroundMenu.h"
#include "ui/features/norwendbattle/lobby/NorwendBattleGameRewardWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::Models::AccountModel;
using Norwend::Models::NorwendBattleModel;
using Norwend::Models::UserInfoModel;
using GameMode = NorwendBattleModel::GameMode;
using GameType = NorwendBattleModel::GameType;
using RoomStatus = enum_norwendbattle_room_status;
using MemberStatus = enum_norwendbattle_room_member_status;
using Option = enum_norwendbattle_room_option;

COMPONENT(NorwendBattleRoomTimeLimit);
COMPONENT(NorwendBattleRoomWindow);

void NorwendBattleRoomTimeLimit::Set(std::uint64_t limitTime) {
    const auto network = NetworkManager::GetInstance();
    if (!limitTime || !network || network->ServerTime()->HasInitialized())
        return Begin(limitTime, 0);
    roomTimeLimitLabel->text = "";
    network->ServerTime()->RequestSendPing({this, [this, limitTime] { Begin(limitTime, 0); }});
}
void NorwendBattleRoomTimeLimit::ShowRest(const Rest& rest) {
    roomTimeLimitLabel->text =
        FormatText(TextOf("DIC_KVB_ROOM_REMAINING_TIME_FORMAT"), rest.TotalHours * 60 + rest.Minutes, rest.Seconds);
}
void NorwendBattleRoomTimeLimit::ShowEnd() {
    roomTimeLimitLabel->text = TextOf("DIC_KVB_ROOM_REMAINING_TIME_OUT");
}

// ---- Coming and going

void NorwendBattleRoomWindow::OnShown() {
    if (const auto network = NetworkManager::GetInstance()) {
        auto& receiver = network->GetReceiver();
        Follow(receiver.T2C_norwendbattle_room_update, &Me::OnRoom);
        Follow(receiver.T2C_response_norwendbattle_room_start, &Me::OnStartRefused);
        Follow(receiver.T2C_response_norwendbattle_room_selectteam, &Me::OnTeamAnswer);
        Follow(receiver.T2C_norwendbattle_chat_notify, &Me::OnChat);
        Follow(receiver.T2C_request_norwendbattle_room_join_permit, &Me::OnRequestJoinPermission);
    }
    WindowManager::Close({WindowIndex::NorwendBattleRoomCreateWindow, WindowIndex::NorwendBattleGameSelectWindow,
                          WindowIndex::NorwendBattleEquipLoadWindow, WindowIndex::NorwendBattleWaitingPermissionWindow,
                          WindowIndex::FieldMenu, WindowIndex::GameMenu, WindowIndex::NorwendFacilityEdit,
                          WindowIndex::NorwendAlertDuvar});
    NorwendBattleBackGroundMenu::ShowBackgroundForWindow(*this);
    if (const auto field = FieldScene::GetInstance())
        field->NorwendBattleStart->SetNorwendBattleStandbyScene();
}
void NorwendBattleRoomWindow::OnHidden() {
    NorwendBattleBackGroundMenu::HideBackgroundForWindow(*this);
    WindowManager::Close({WindowIndex::NorwendBattlePresetListWindoww, WindowIndex::NorwendBattleGameRewardWindow,
                          WindowIndex::QuestRewardDetailWindow});
}
void NorwendBattleRoomWindow::Close() {
    UIUtility::DeleteObjects(displayingMemberCellList);
    hintWait_.reset();
    currentOptionValue.clear();
    WindowManager::Close(WindowIndex::NorwendBattleJoinPermissionWindow);
    WindowBase::Close();
}

// ---- The room

void NorwendBattleRoomWindow::SetupRoomInfo(const Room& room, bool resetChat, bool isJoinRoom) {
    const auto game = NorwendBattleTableHelper::GetNorwendBattleGameData(room.gamecode);
    if (!game)
        return;
    const bool wasMaster = !isJoinRoom && IsSelfMaster();
    currentGameData = game;
    room_ = room;
    std::erase_if(room_.members, [](const Member& member) { return !member.accountid; });  // free places
    LobbyMusic::Play(game->gameType == GameType::PvP ? LobbyMusic::kVersus : LobbyMusic::kTogether);
    roomKeyIdLabel->text = room.roomkey;
    UIUtility::SetActive(roomkeyContainerObj, !IsTournament());

    if (const Member* self = Self())
        NorwendBattleModel::Get().SetNorwendbattlePreset(self->preset);
    ShowMembers();
    ShowStamina();
    const bool isChoosing =
        choosePreset_.IsRunning() || WindowManager::IsActiveWindow(WindowIndex::NorwendBattlePresetListWindoww);
    if (IsSelfMaster() && !IsSelfReady() && !isChoosing)
        NorwendBattleModel::RequestRoomReady(true);  // always, but while he takes another Norwend

    if (isJoinRoom)
        recruitDialog->Initialize();
    recruitDialog->SetAvailableTime(room.worldcalltime);
    if (IsSelfMaster() && !wasMaster)
        recruitDialog->ChangeToCancelState();
    if (IsFull() || IsTournament())
        WindowManager::Close(WindowIndex::NorwendBattleJoinPermissionWindow);
    timeLimit->Set(IsTournament() ? 0 : room.limittime);
    if (resetChat)
        chat->InitializeChat();
    UpdateRoomOptions(room.optionvalue);
    ShowControls();
    if (isJoinRoom)
        hintWait_ = 0.0f;

    auto& model = NorwendBattleModel::Get();
    achievementNotify->Setup(model.AchievedNotificationInfo);
    model.ClearAchievedNotificationInfo();
}

void NorwendBattleRoomWindow::OnRoom(const Room& room) {
    waiting_.End();
    chat->Answered();
    const std::uint32_t before = std::exchange(room_.status, room.status);
    if (room.status == RoomStatus::matching && before != RoomStatus::matching)
        return OnMatching(room);
    if (room.status != RoomStatus::active)
        return;
    if (before == RoomStatus::matching)  // it was given up
        WindowManager::Close(WindowIndex::NorwendBattleMatchingWindow);
    SetupRoomInfo(room, false, false);
}
void NorwendBattleRoomWindow::OnMatching(const Room& room) {
    waiting_.Begin();  // until there are enough of them, however long that takes
    WindowManager::Close({WindowIndex::NorwendBattleTopMenu, WindowIndex::NorwendBattleJoinPermissionWindow});
    const GameMode mode = currentGameData ? currentGameData->gameMode : GameMode::FreeForAll;
    const bool hasTeams =
        mode != GameMode::FreeForAll && mode != GameMode::BattleRoyal && currentGameData->gameType != GameType::PvE;
    if (hasTeams && !IsTournament())
        NorwendBattleMatchingWindow::OpenMatchingWindow(MasterFirst(), *currentGameData, room.roomkey,
                                                        {this, [this] { waiting_.End(); }});
}

// ---- Who is there

bool NorwendBattleRoomWindow::IsSelfMaster() const {
    return room_.ownerid && room_.ownerid == UserInfoModel::Get().AccountId;
}
bool NorwendBattleRoomWindow::IsFull() const {
    return room_.members.size() >= room_.maxmember;
}
bool NorwendBattleRoomWindow::IsRoomMatching() const {
    return currentGameData && currentGameData->gameMode == GameMode::RoomConquestMatch;
}
bool NorwendBattleRoomWindow::IsTournament() const {
    return currentGameData && NorwendBattleModel::IsTournament(currentGameData->gameMode);
}
const norwendbattle_room_member_struct* NorwendBattleRoomWindow::Self() const {
    const std::uint32_t world = AccountModel::Get().SelectedWorldId(), account = UserInfoModel::Get().AccountId;
    for (const Member& member : room_.members)
        if (member.worldid == world && member.accountid == account)
            return &member;
    return nullptr;
}
bool NorwendBattleRoomWindow::IsSelfReady() const {
    const Member* self = Self();
    return self && self->status == MemberStatus::readyok;
}
std::vector<norwendbattle_room_member_struct> NorwendBattleRoomWindow::MasterFirst() const {
    auto members = room_.members;
    std::stable_partition(members.begin(), members.end(),
                          [this](const Member& member) { return member.accountid == room_.ownerid; });
    return members;
}

void NorwendBattleRoomWindow::ShowMembers() {
    while (displayingMemberCellList.size() < room_.maxmember) {
        auto& cell = *UIUtility::Instantiate(memberUITable, memberCellTemplate);
        UIUtility::SetActive(cell, true);
        cell.onClickCell = {this, &Me::OnClickMemberCell};
        displayingMemberCellList.emplace_back(cell);
    }
    for (std::size_t i = 0; i < displayingMemberCellList.size(); ++i) {
        Cell& cell = *displayingMemberCellList[i];
        if (i >= room_.maxmember)
            cell.SetupAsNullCell();
        else if (i >= room_.members.size())
            cell.SetupAsEmpty();
        else
            cell.Setup(room_.members[i], {.isLeader = room_.members[i].accountid == room_.ownerid,
                                          .isSelf = &room_.members[i] == Self(),
                                          .isRoomMatching = IsRoomMatching(),
                                          .isTournament = IsTournament()});
    }
    UIUtility::SetActive(normalGameInfo, !IsRoomMatching());
    UIUtility::SetActive(roomMatchGameInfo, IsRoomMatching());
    (IsRoomMatching() ? roomMatchGameInfo : normalGameInfo)->Setup(*currentGameData, room_);
}
void NorwendBattleRoomWindow::ShowStamina() {
    const Member* self = Self();
    if (!self)
        return;
    const std::uint32_t cost = currentGameData->energyCost;
    maxStaminaLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"),
                                       OrEmpty(NorwendBattleTableHelper::GetLevelData(self->experience)).maxStamina);
    currentStaminaLabel->text = FormatText(
        TextOf(self->battleenergy < cost ? "DIC_KVB_STAMINA_LACK_VALUE" : "DIC_KVB_STAMINA_VALUE"), self->battleenergy);
    requiredStaminaLabel->text = cost ? FormatText(TextOf("DIC_CMN_FORMAT_REDUCED"), cost) : "";
}

void NorwendBattleRoomWindow::OnClickMemberCell(std::uint32_t accountId) {
    if (!accountId)
        return;
    if (accountId == UserInfoModel::Get().AccountId) {
        if (!choosePreset_.IsRunning())
            choosePreset_ = Start(ChoosePreset());
        return;
    }
    const auto member = std::find_if(room_.members.begin(), room_.members.end(),
                                     [=](const Member& one) { return one.accountid == accountId; });
    if (IsSelfMaster() && !IsTournament() && member != room_.members.end())
        CommonDialogManager::Open_OkCancel(FormatText(TextOf("DIC_KVB_ROOM_REMOVAL_CONFIRM"), member->name),
                                           {this, [accountId] { NorwendBattleModel::RequestKickPlayer(accountId); }});
}

// Whoever takes another Norwend isn't ready meanwhile.
Routine NorwendBattleRoomWindow::ChoosePreset() {
    if (IsSelfReady())
        NorwendBattleModel::RequestRoomReady(false);
    co_await Until([this] { return !IsSelfReady(); });
    WindowManager::CreateAndOpen<UINorwendBattlePresetListWindow>(
        {this, [this](UINorwendBattlePresetListWindow& window) {
             window.Setup({this, &Me::OnPresetListWindowClosed}, false);
         }});
}
void NorwendBattleRoomWindow::OnPresetListWindowClosed(bool /*presetChanged*/) {
    if (IsSelfMaster())
        NorwendBattleModel::RequestRoomReady(true);
}

void NorwendBattleRoomWindow::RequestTeam(std::uint32_t team) {
    if (!IsSelfMaster() && IsSelfReady())
        return;
    if (NorwendBattleModel::SendJoinTeam(team))
        waiting_.BeginForAnswer();
}
// A choice that counts comes with the room.
void NorwendBattleRoomWindow::OnTeamAnswer(std::uint32_t result) {
    if (Norwend::Models::TellRefusal(result))
        waiting_.End();
}

// ---- Its options

void NorwendBattleRoomWindow::UpdateRoomOptions(const Options& options) {
    if (options.size() <= Option::permitjoin)
        return;
    AnnounceOption(Option::publicview, options, "DIC_KVB_ROOM_CHAT_SYSTEM_MESSAGE_PUBLIC_VIEW_");
    AnnounceOption(Option::permitjoin, options, "DIC_KVB_ROOM_CHAT_SYSTEM_MESSAGE_PERMIT_JOIN_");
    currentOptionValue = options;
    const bool isPublic = options[Option::publicview], asksFirst = options[Option::permitjoin];
    UIUtility::SetSprite(publicOptionSprite, isPublic ? publicOptionSpriteName : privateOptionSpriteName, true);
    publicOptionLabel->text = TextOf(isPublic ? "DIC_KVB_ROOM_OPTION_PUBLIC" : "DIC_KVB_ROOM_OPTION_PRIVATE");
    UIUtility::SetSprite(permitJoinOptionSprite,
                         asksFirst ? activePermitJoinOptionSpriteName : inactivePermitJoinOptionSpriteName, true);
    permitJoinOptionLabel->text = TextOf(asksFirst ? "DIC_KVB_ROOM_OPTION_ASK" : "DIC_KVB_ROOM_OPTION_JOIN_FREELY");
}
void NorwendBattleRoomWindow::AnnounceOption(std::size_t option, const Options& options, const std::string& key) {
    if (!currentOptionValue.empty() && currentOptionValue[option] != options[option])
        chat->AddSystemMessage(TextOf(key + (options[option] ? "ON" : "OFF")));
}
void NorwendBattleRoomWindow::OnClickSwitchPublicOption() {
    Start(RequestChangeRoomOption(Option::publicview));
}
void NorwendBattleRoomWindow::OnClickSwitchPermitJoinOption() {
    Start(RequestChangeRoomOption(Option::permitjoin));
}
Routine NorwendBattleRoomWindow::RequestChangeRoomOption(std::size_t option) {
    Options wanted = currentOptionValue;
    if (wanted.empty())
        co_return;
    wanted[option] ^= 1;
    const auto answer = NorwendBattleModel::RequestSetOption(wanted);
    co_await answer;
    if (answer.Worked())
        UpdateRoomOptions(std::get<1>(*answer));
}

// ---- Ready and start

bool NorwendBattleRoomWindow::CanStart() const {
    return room_.members.size() >= currentGameData->minPlayer &&
           std::all_of(room_.members.begin(), room_.members.end(),
                       [](const Member& member) { return member.status == MemberStatus::readyok; });
}
void NorwendBattleRoomWindow::ShowControls() {
    // Whoever leads a final doesn't fight in it.
    const bool isMaster = currentGameData->gameMode == GameMode::TournamentFinal        ? !Self()
                          : currentGameData->gameMode == GameMode::TournamentQualifying ? false
                                                                                        : IsSelfMaster();
    UIUtility::SetActive(masterBtnRootObj, isMaster);
    UIUtility::SetActive(memberBtnRootObj, !isMaster);
    startButton->SetState(CanStart() ? Button::State::Normal : Button::State::Disabled, true);
    readyButton->SetState(IsSelfReady() || IsTournament() ? Button::State::Disabled : Button::State::Normal, true);
    readyLabel->text = TextOf(IsSelfReady() ? "DIC_KVB_ROOM_TITLE_READY_NOT" : "DIC_KVB_ROOM_TITLE_READY");

    UIUtility::SetActive(RecruitmentRoot, IsSelfMaster());
    WhyGrey::EnableButton(RecruitmentButton, !IsFull() && !IsTournament(), IsFull() ? "DIC_WHY_ROOM_FULL" : nullptr);
    UIUtility::SetActive(publicOptionButton, !IsTournament());
    UIUtility::SetActive(permitJoinOptionButton, !IsTournament());
    UIUtility::EnableButton(publicOptionButton, IsSelfMaster(), false);
    UIUtility::EnableButton(permitJoinOptionButton, IsSelfMaster(), false);
    UIUtility::SetActive(teamButtonRootObj, IsRoomMatching());
    UIUtility::SetActive(leaveButton, !IsTournament() || !CanStart());
}

void NorwendBattleRoomWindow::ToggleReady() {
    NorwendBattleModel::RequestRoomReady(!IsSelfReady());
}
void NorwendBattleRoomWindow::OnClickReady() {
    if (IsTournament()) {
        if (!IsSelfReady())
            ToggleReady();
        return;
    }
    const Member* self = Self();
    if (IsSelfReady() || !IsRoomMatching() || (self && self->selectteam))
        ToggleReady();
    else
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_ROOM_MATCH_SELF_NO_SELECTTEAM_WARNING"),
                                           {this, &Me::ToggleReady});
}

void NorwendBattleRoomWindow::OnClickStart() {
    if (room_.members.size() < currentGameData->minPlayer)
        ShowNotEnoughMembersPopup();
    else
        RequestStart(IsRoomMatching(), true);
}
void NorwendBattleRoomWindow::RequestStart(bool checkTeam, bool checkMaxMember) {
    const auto hasTeam = [this](std::uint32_t team) {
        return std::any_of(room_.members.begin(), room_.members.end(),
                           [=](const Member& member) { return member.selectteam == team; });
    };
    if (checkTeam && (!hasTeam(1) || !hasTeam(2)))
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_ROOM_MATCH_OTHER_NO_SELECTTEAM_WARNING"),
                                           {this, [this] { RequestStart(false, true); }});
    else if (checkMaxMember && !IsFull())
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_ROOM_NOT_ENOUGH_MEMBER_DIALOG"),
                                           {this, [this] { RequestStart(false, false); }});
    else if (NorwendBattleModel::RequestStartMatchingOrStartGame())
        waiting_.BeginForAnswer();
}
void NorwendBattleRoomWindow::OnStartRefused(std::uint32_t result) {
    using State = enum_result_state;
    waiting_.End();
    if (result == State::error_maintenance)
        return CommonDialogTemplate::OpenSvResultErrorDialog(result);
    if (result == State::error_norwendbattle_member_less)
        return ShowNotEnoughMembersPopup();
    CommonDialogManager::Open_Ok(
        TextOf(result == State::error_norwendbattle_no_schedule       ? "DIC_KVB_ROOM_BATTLE_START_ERROR_SCHEDULE"
               : result == State::error_norwendbattle_member_notready ? "DIC_KVB_ROOM_BATTLE_START_ERROR_NOT_READY"
                                                                      : "DIC_KVB_ROOM_BATTLE_START_ERROR"));
}
void NorwendBattleRoomWindow::ShowNotEnoughMembersPopup() const {
    CommonDialogManager::Open_Ok(
        FormatText(TextOf("DIC_KVB_ROOM_BATTLE_START_ERROR_NOT_ENOUGH_MEMBERS"), currentGameData->minPlayer));
}

// ---- Leaving

void NorwendBattleRoomWindow::OnClickLeaveRoom() {
    if (leaveButton->IsActive())
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_MENU_DIALOG_ROOM_LEAVE_REQUEST"), {this, &Me::LeaveRoom});
}
void NorwendBattleRoomWindow::LeaveRoom() {
    WindowManager::Close(WindowIndex::NorwendBattleJoinPermissionWindow);  // the server still takes his answers
    if (IsSelfMaster())
        recruitDialog->EndRecruitment();
    if (!NorwendBattleModel::LeaveRoom())
        return;
    LobbyMusic::Leave();
    Close();
}

// ---- What others say and ask

void NorwendBattleRoomWindow::OnChat(std::uint32_t /*mode*/, std::uint32_t accountId, const std::string& text) {
    using Type = NorwendBattleRoomChat::MessageType;
    chat->Answered();
    if (!accountId)
        return chat->AddSystemMessage(text);
    for (const auto& cell : displayingMemberCellList)
        if (cell->AccountId == accountId)
            cell->OnOpenMessage(text);
    for (const Member& member : room_.members)
        if (member.accountid == accountId)
            chat->AddChat(member.name, text,
                          accountId == UserInfoModel::Get().AccountId ? Type::Self
                          : accountId == room_.ownerid                ? Type::Owner
                                                                      : Type::Other);
}
void NorwendBattleRoomWindow::OnRequestJoinPermission(const Member& member) {
    if (IsSelfMaster())
        WindowManager::PerformedToCreateAndWindow<NorwendBattleJoinPermissionWindow>(
            [member](NorwendBattleJoinPermissionWindow& window) { window.RequestDisplayPermission(member); });
}

void NorwendBattleRoomWindow::OnClickRecruitment() {
    recruitDialog->Open();
    hintWait_.reset();
}
void NorwendBattleRoomWindow::OnFrame() {
    displayedIcons_ += Time::Delta();
    if (IsRoomMatching())
        for (const auto& cell : displayingMemberCellList)
            cell->UpdateSwitchingIconsState(displayedIcons_);
    if (hintWait_ && IsFull())
        hintWait_.reset();
    if (!hintWait_ || currentOptionValue.empty() || currentOptionValue[Option::publicview] != 1)
        return;
    *hintWait_ += Time::Delta();
    if (*hintWait_ <= GameSettingsHelper::NorwendBattleShowRoomHintTime() || !IsSelfMaster() || IsTournament())
        return;
    hintWait_.reset();
    CommonDialogManager::Open_Ok(TextOf("DIC_KVB_ROOM_TITLE_RECRUIT_HINT"));
}
void NorwendBattleRoomWindow::OnClickShowReward() {
    if (currentGameData)
        NorwendBattleGameRewardWindow::OpenFor(*currentGameData);
}
