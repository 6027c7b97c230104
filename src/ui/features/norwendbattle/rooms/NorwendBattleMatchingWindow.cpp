#include "NorwendBattleMatchingWindow.h"

#include <algorithm>

#include "core/NetworkManager.h"
#include "core/ServerPeriod.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/login/UserInfoModel.h"
#include "models/login/WorldListModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/norwendbattle_player_struct.h"
#include "ui/features/norwendbattle/lobby/NorwendBattleBackGroundMenu.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleMatchingRoomInfo;

COMPONENT(UINorwendBattleMatchingPlayerCell);
COMPONENT(NorwendBattleMatchingWindow);

// ---- A player

void UINorwendBattleMatchingPlayerCell::ShowReady(bool isReady) {
    UIUtility::SetActive(readyObject, isReady);
    UIUtility::SetActive(notReadyObject, !isReady);
    waitForUpdate = false;
}
void UINorwendBattleMatchingPlayerCell::ShowPlayer(const std::string& name, std::uint32_t worldId,
                                                   std::uint64_t badgeCode) {
    ShowReady(true);
    nameLabel->text = name;
    worldNameLabel->text = Norwend::Models::WorldListModel::Get().NameOf(worldId);
    badge->Setup(badgeCode);
}

void UINorwendBattleMatchingPlayerCell::InitializeAsSelfTeam(const Member& member, bool isLeader) {
    ShowPlayer(member.name, member.worldid, member.equipment_badgecode);
    accountId = memberId = member.accountid;
    if (const auto role = NorwendBattleTableHelper::GetNorwendBattleRoleData(member.rolecode))
        UIUtility::SetSprite(roleIcon, role->roleIconName.Str(), true);
    UIUtility::SetActive(leaderSymbol, isLeader);
}
void UINorwendBattleMatchingPlayerCell::InitializeAsEnemyTeam() {
    ShowReady(false);
    nameLabel->text = "waiting ... ";
    worldNameLabel->text = "";
    UIUtility::SetActive(leaderSymbol, false);
    UIUtility::SetSprite(roleIcon, "wagon", true);
    roleIcon->color = {0, 0, 0, 0.3f};  // a shadow: what they drive shows in the battle
}
void UINorwendBattleMatchingPlayerCell::InitializeAsLost() {
    ShowReady(false);
    accountId = 0;
    nameLabel->text = "Lost ... ";
}
void UINorwendBattleMatchingPlayerCell::Setup(const Player& player) {
    ShowPlayer(player.name, player.worldid, player.equipment_badgecode);
    accountId = player.accountid;
}

// ---- Both teams

// News may come before the window is there.
struct NorwendBattleMatchingWindow::News : Tracked {
    std::optional<NorwendBattleMatchingRoomInfo> matchingRoomInfo;  // not shown yet
    Following following;
    void OnPreMatching(std::uint64_t startTime, const Players& players) { matchingRoomInfo = {startTime, players}; }
    static News& Get() {
        static News news;
        return news;
    }
};

void NorwendBattleMatchingWindow::OpenMatchingWindow(const Members& members,
                                                     const NorwendData::NorwendBattleGameData& game,
                                                     const std::string& roomId, const Callback<>& onOnpened) {
    News& news = News::Get();
    news.following.End();
    if (const auto network = NetworkManager::GetInstance())
        news.following.Add(network->GetReceiver().T2C_norwendbattle_pre_matching, &news, &News::OnPreMatching);
    WindowManager::CreateAndOpen<NorwendBattleMatchingWindow>(
        [members, &game, roomId, onOnpened](NorwendBattleMatchingWindow& window) {
            window.InitializeGameInfo(members, game, roomId);
            onOnpened();
        });
}

void NorwendBattleMatchingWindow::InitializeGameInfo(const Members& all, const NorwendData::NorwendBattleGameData& game,
                                                     const std::string& roomId) {
    members = all;
    UIUtility::DeleteObjects(selfTeamPlayerCells);
    UIUtility::DeleteObjects(enemyTeamPlayerCells);
    isRoomMatching = game.gameMode == NorwendData::NorwendBattleGameMode::RoomConquestMatch;
    if (!isRoomMatching)
        for (const Cell::Member& member : members)
            Add(selfTeamPlayerCells, selfTeamTable).InitializeAsSelfTeam(member, &member == &members.front());
    startTime_ = 0;
    UIUtility::SetActive(timerObject, false);
    UIUtility::SetActive(isNowMatchingObject, true);
    roomIDLabel->text = "RoomID: " + roomId;
}
UINorwendBattleMatchingPlayerCell& NorwendBattleMatchingWindow::Add(Cells& cells, const Bound<SceneObject>& table) {
    Cell& cell = *UIUtility::Instantiate(table, cellTemplate);
    UIUtility::SetActive(cell, true);
    cells.emplace_back(cell);
    return cell;
}

void NorwendBattleMatchingWindow::OnShown() {
    NorwendBattleBackGroundMenu::ShowBackgroundForWindow(*this);
}
void NorwendBattleMatchingWindow::OnHidden() {
    NorwendBattleBackGroundMenu::HideBackgroundForWindow(*this);
    News::Get().following.End();
    News::Get().matchingRoomInfo.reset();
}

void NorwendBattleMatchingWindow::OnFrame() {
    if (const auto info = std::exchange(News::Get().matchingRoomInfo, {}))
        Setup(*info);
    ShowTimeLeft();
}
void NorwendBattleMatchingWindow::ShowTimeLeft() {
    UIUtility::SetActive(timerObject, startTime_ != 0);
    if (startTime_)
        timeLeftLabel->text =
            std::to_string(std::max(0, static_cast<int>(Norwend::ServerPeriod{0, startTime_}.SecondsLeft())));
}

void NorwendBattleMatchingWindow::Setup(const NorwendBattleMatchingRoomInfo& info) {
    startTime_ = info.startTime;
    for (const auto* cells : {&selfTeamPlayerCells, &enemyTeamPlayerCells})
        for (const auto& cell : *cells)
            cell->waitForUpdate = !isRoomMatching && cell->accountId;
    if (isRoomMatching)
        ShowRoomsMatch(info.players);
    else
        ShowQuickMatch(info.players);
    for (const auto* cells : {&selfTeamPlayerCells, &enemyTeamPlayerCells})
        for (const auto& cell : *cells)
            if (cell->accountId && cell->waitForUpdate)
                cell->InitializeAsLost();
}

template <class M>
static auto* FindCell(const std::vector<Ref<UINorwendBattleMatchingPlayerCell>>& cells, M member, std::uint32_t id) {
    const auto cell = std::find_if(cells.begin(), cells.end(), [=](const auto& one) { return (*one).*member == id; });
    return cell == cells.end() ? nullptr : cell->Get();
}

void NorwendBattleMatchingWindow::ShowRoomsMatch(const Players& players) {
    UIUtility::SetActive(isNowMatchingObject, false);
    const std::uint32_t self = Norwend::Models::UserInfoModel::Get().AccountId;
    std::uint32_t ownTeam = 0;
    for (const auto& player : players)
        if (player.accountid == self)
            ownTeam = player.teamid;
    for (const auto& player : players) {
        const bool isOwn = player.teamid == ownTeam;
        Cells& cells = isOwn ? selfTeamPlayerCells : enemyTeamPlayerCells;
        const auto member = std::find_if(members.begin(), members.end(),
                                         [&](const auto& one) { return one.accountid == player.accountid; });
        if (!FindCell(cells, &Cell::accountId, player.accountid) && member != members.end())
            Add(cells, isOwn ? selfTeamTable : enemyTeamTable)
                .InitializeAsSelfTeam(*member, &player == &players.front());
    }
}

void NorwendBattleMatchingWindow::ShowQuickMatch(const Players& players) {
    for (const auto& player : players) {
        Cell* cell = FindCell(selfTeamPlayerCells, &Cell::memberId, player.accountid);
        if (!cell)
            cell = FindCell(enemyTeamPlayerCells, &Cell::accountId, player.accountid);
        if (!cell)
            cell = FindCell(enemyTeamPlayerCells, &Cell::accountId, 0);
        if (!cell) {
            cell = &Add(enemyTeamPlayerCells, enemyTeamTable);
            cell->InitializeAsEnemyTeam();
            UIUtility::SetActive(isNowMatchingObject, false);
        }
        cell->Setup(player);
    }
}
