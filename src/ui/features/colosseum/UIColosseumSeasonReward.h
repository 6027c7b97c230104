#pragma once
#include "protocol/new_colosseum_season_struct.h"
#include "ui/windows/WindowBase.h"

class Label;
class SeasonRewardScene;
class Sprite;

// The end of a season: the curtain rises, and the player sees how far he has come.
class UIColosseumSeasonReward : public WindowBase {
public:
    using Season = Norwend::Network::mission_protocol::new_colosseum_season_struct;
    void PlaySeasonReward(const Season& season);

private:
    void OnClickClose() { Close(); }
    void OnClickPresentBox();

    Bound<SeasonRewardScene> scene{"scene"};
    Bound<Label> classLabel{"classLabel"}, highScoreLabel{"highScoreLabel"}, scoreLabel{"scoreLabel"},
        rankLabel{"rankLabel"};
    Bound<Sprite> emblemSprite{"emblemSprite", Absent};
    Handler onClickPresentBox_{"OnClickPresentBox", this, &UIColosseumSeasonReward::OnClickPresentBox};
    BackHandler onClickClose_{"OnClickClose", this, &UIColosseumSeasonReward::OnClickClose};
};
