#pragma once
#include "UIEnigmaRewardWindow.h"
#include "protocol/enigma_score_information_struct.h"

class SeasonRewardScene;

// How the world and the guild have done in a season of Enigmas.
class UIEnigmaSeasonResultWindow : public WindowBase {
public:
    using World = Norwend::Network::mission_protocol::enigma_world_result_information_struct;
    using Score = Norwend::Network::mission_protocol::enigma_score_information_struct;
    using Treasures = UIEnigmaTreasures::Treasures;

    void SetUp(std::uint32_t seasonCode, const World& worldInfo, const Score& scoreInfo,
               const Treasures& treasureInfos);

private:
    void OnClickResultDetail();
    void OnClickClose() { Close(); }

    Bound<SeasonRewardScene> scene{"scene"};
    Bound<SceneObject> resultDetailRoot{"resultDetailRoot"};
    Bound<Label> worldLabel{"worldLabel"}, totalDestroyCountLabel{"totalDestroyCountLabel"}, rankLabel{"rankLabel"},
        scoreLabel{"scoreLabel"};
    Bound<UIEnigmaTreasures> treasures{"treasures"};
    Handler onClickResultDetail_{"OnClickResultDetail", this, &UIEnigmaSeasonResultWindow::OnClickResultDetail};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnigmaSeasonResultWindow::OnClickClose};
};
