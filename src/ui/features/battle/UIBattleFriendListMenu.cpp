/*
 * Plays the coming and going of other players one request at a time. AddFriend and RemoveFriend
 * only append to a queue; OnFrame starts the front request through Begin, waits while its row
 * moves, and then lets End settle what the rows hold and drop the request. A removal puts requests
 * for the rows below it right behind itself, so the gap is closed before a later request starts.
 */
#include "UIBattleFriendListMenu.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "ui/widgets/UIExplorerRankCell.h"

COMPONENT(UIBattleFriendData);
COMPONENT(UIBattleFriendListMenu);

// ---- A row

void UIBattleFriendData::Show(const Player& player) {
    player_ = player;
    nameLabel->text = player.playerName;
    explorerRankCell->Setup(player.explorerRank);
    Rewind(*tweenUp);
    Stand();
}
void UIBattleFriendData::Clear() {
    player_ = {};
    Hide();
}
void UIBattleFriendData::PlayUp() {
    Play(*tweenUp);
}
bool UIBattleFriendData::IsMoving() const {
    return UIBattleSlidingPart::IsMoving() || (IsShown() && tweenUp->IsPlaying());
}

// ---- All of them

void UIBattleFriendListMenu::AddFriend(std::uint32_t playerId, const std::string& playerName,
                                       std::uint32_t explorerRank) {
    reserveAction.push_back({State::In, {playerId, playerName, explorerRank}});
}
void UIBattleFriendListMenu::RemoveFriend(std::uint32_t playerId) {
    reserveAction.push_back({State::Out, {playerId}});
}
void UIBattleFriendListMenu::Clear() {
    reserveAction.clear();
    moving_.reset();
    for (auto& row : friendList)
        row.Clear();
}

std::size_t UIBattleFriendListMenu::SearchFriendData(std::uint32_t playerId) const {
    std::size_t i = 0;
    while (i < friendList.size() && friendList[i].Who().playerId != playerId)
        ++i;
    return i;
}

void UIBattleFriendListMenu::OnFrame() {
    if (moving_ && friendList[*moving_].IsMoving())
        return;
    if (moving_)
        End();
    // A request that Begin turns down is dropped in the same frame; one that it starts stays at
    // the front until End.
    while (!reserveAction.empty() && !Begin())
        reserveAction.pop_front();
}

bool UIBattleFriendListMenu::Begin() {
    const auto [state, player] = reserveAction.front();
    const std::size_t known = SearchFriendData(player.playerId);
    // An empty row has playerId 0, so a search for 0 finds the first free one.
    const std::size_t row = state == State::In ? SearchFriendData(0) : known;
    // Turned down are a removal of somebody without a row, a second row for the same player, and a
    // newcomer when no row is free.
    if (row == friendList.size() || (state == State::In && known != friendList.size()))
        return false;
    moving_ = row;
    if (state == State::In) {
        friendList[row].Show(player);
        friendList[row].PlayIn();
    } else if (state == State::Up) {
        friendList[row].PlayUp();
    } else {
        friendList[row].PlayOut();
        // With A, B and C in the rows, A's leaving queues Up for B and then C, ahead of what
        // waited already. Each insert makes the old iterator invalid, so the next one comes from
        // its result.
        auto next = reserveAction.begin() + 1;
        for (std::size_t i = row + 1; i < friendList.size(); ++i)
            if (friendList[i].Who().playerId)
                next = reserveAction.insert(next, {State::Up, friendList[i].Who()}) + 1;
    }
    return true;
}
void UIBattleFriendListMenu::End() {
    const State state = reserveAction.front().state;
    const std::size_t row = *moving_;
    reserveAction.pop_front();
    moving_.reset();
    // The player is copied to the row above before his old row is cleared.
    if (state == State::Up && row > 0)
        friendList[row - 1].Show(friendList[row].Who());
    if (state != State::In)
        friendList[row].Clear();
}
