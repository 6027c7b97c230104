#pragma once
#include <deque>
#include <optional>

#include "ui/features/battle/UIBattleSlidingPart.h"

class Label;
class UIExplorerRankCell;

// A row of the list below.
class UIBattleFriendData : public UIBattleSlidingPart {
public:
    struct Player {
        std::uint32_t playerId = 0;  // 0: the row is empty
        std::string playerName{};
        std::uint32_t explorerRank = 0;
    };
    const Player& Who() const { return player_; }
    void Show(const Player& player);
    void Clear();
    void PlayUp();  // to where the row above it is
    bool IsMoving() const;

private:
    Bound<TweenPosition> tweenUp{"tweenUp"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<UIExplorerRankCell> explorerRankCell{"explorerRankCell"};
    Player player_;
};

// The other players who fight in the battle. They come and go one after the other; those below move up.
class UIBattleFriendListMenu : public NorwendBehaviour {
public:
    void AddFriend(std::uint32_t playerId, const std::string& playerName, std::uint32_t explorerRank);
    void RemoveFriend(std::uint32_t playerId);
    void Clear();

private:
    enum class State { In, Up, Out };
    struct Request {
        State state;
        UIBattleFriendData::Player player;
    };
    void OnFrame() override;
    bool Begin();  // the first request; false when there is nothing to do for it
    void End();
    std::size_t SearchFriendData(std::uint32_t playerId) const;  // the number of rows, when it is in none

    BoundList<UIBattleFriendData> friendList{"friendList", 4};
    std::deque<Request> reserveAction;
    std::optional<std::size_t> moving_;  // the row on which the first request works
};
