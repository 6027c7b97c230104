/*
 * Declares the row for one battle and the cell for one of its two players. The same cell type
 * serves both sides, and the row decides which role each cell plays by the setter it calls.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "protocol/war_battle_log_struct.h"

class Label;
class UIWarCharacterList;

// One side of a battle in the war's history.
class UIWarHistoryListPlayerCell : public NorwendBehaviour {
public:
    using Player = Norwend::Network::mission_protocol::war_battle_log_player_information_struct;
    void SetAttacker(const Player& info, bool isWin);
    // Writes the deck number but leaves attackerScoreLabel as it is, just as SetAttacker leaves
    // defenseDeckNumberLabel.
    void SetDefender(const Player& info, bool isWin, std::uint32_t deckNumber);

private:
    // Holds what both roles share. It switches both objects of each pair, so a cell that is filled
    // again keeps no mark from its former player.
    void Set(const Player& info, bool isWin, bool isAttacker);

    Bound<Label> playerNameLabel{"playerNameLabel"}, attackerScoreLabel{"attackerScoreLabel"},
        defenseDeckNumberLabel{"defenseDeckNumberLabel"};
    Bound<SceneObject> winObjectRoot{"winObjectRoot"}, loseObjectRoot{"loseObjectRoot"},
        attackObjectRoot{"attackObjectRoot"}, defenseObjectRoot{"defenseObjectRoot"};
    Bound<UIWarCharacterList> characters{"characters"};
};

// A battle: the attacker on the left, the defender on the right.
class UIWarHistoryListCell : public NorwendBehaviour {
public:
    using Log = Norwend::Network::mission_protocol::war_battle_log_struct;
    void Set(const Log& log);

private:
    Bound<UIWarHistoryListPlayerCell> leftPlayerCell{"leftPlayerCell"}, rightPlayerCell{"rightPlayerCell"};
    Bound<Label> timeLabel{"timeLabel"};
};
