#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// One who has fought the boss of a raid, on a score board.
class UIRaidBattleScoreColumn : public NorwendBehaviour {
public:
    void Init(int rank, const std::string& name, const std::string& score, const std::string& level,
              const std::string& join);

private:
    Bound<Label> rankLabel{"rankLabel"}, playerNameLabel{"playerNameLabel"}, battleScoreLabel{"battleScoreLabel"},
        levelLabel{"levelLabel"}, joinLabel{"joinLabel"};
};

// A tab of such a board.
class UIRaidBattleScoreTab : public NorwendBehaviour {
public:
    int GetTabIndex() const { return tabIndex; }

private:
    Setting<int> tabIndex{"tabIndex"};
};
