#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "protocol/raid_history_struct.h"

class Label;
class UIIcon;

// A raid that the player has been in: how it stands, or what it has brought him.
class UIRaidBossInfoColumn : public NorwendBehaviour {
public:
    using Raid = Norwend::Network::mission_protocol::raid_history_struct;
    void Init(const Raid& raid, const Callback<const Raid&>& onClaim);

private:
    void SetBannerAndColor(std::uint32_t type);
    void UpdateTime();
    void OnFrame() override { UpdateTime(); }
    void OpenScoreBoard();

    Bound<Label> columnNameLabel{"columnNameLabel"}, columnResultLabel{"columnResultLabel"},
        columnRankingLabel{"columnRankingLabel"}, columnTimeLabel{"columnTimeLabel"};
    Bound<SceneObject> bountyButton{"bountyButton"}, informationButton{"informationButton"},
        blueBannerRoot{"blueBannerRoot"}, GlayBannerRoot{"GlayBannerRoot"};
    Bound<UIIcon> raidIcon{"raidIcon"};
    Setting<Color> playColor{"playColor", {0, 1, 0, 1}}, winColor{"winColor", {0, 0, 0, 1}},
        loseColor{"loseColor", {1, 0, 0, 1}};
    Handler openScoreBoard_{"OpenScoreBoard", this, &UIRaidBossInfoColumn::OpenScoreBoard};

    Raid raid_;
    Callback<const Raid&> onClaim_;
};
