#pragma once
#include "UITeamFormationViewWindow.h"

// A team in a menu: one that the player sends out, or that he may attack.
class UITeamDeckViewCell : public UITeamFormationViewCell {
public:
    void Setup(Ptr<const Team> team, TeamEditMode mode, const HpData& hpData = {}, std::uint32_t bp = 0);
    void SetupAsEmpty();

    const std::optional<Team>& GetTeam() const { return team_; }
    bool IsEmpty() const { return isEmpty_; }
    bool IsDefeated() const { return !isEmpty_ && !team_; }  // it was set up without a team
    int GetCharacterAlive() const { return alive_; }         // of those whose wounds are known

private:
    void Show(Ptr<const Team> team, bool isEmpty);

    Bound<SceneObject> normalRoot{"normalRoot"}, allDeafeatedRoot{"allDeafeatedRoot"}, emptySprite{"emptySprite"};
    std::optional<Team> team_;
    bool isEmpty_ = true;
    int alive_ = 0;
};
