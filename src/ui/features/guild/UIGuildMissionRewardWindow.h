/*
 * Keeps what the reward table needs to be drawn again at a change of the toggles: the mission, the
 * standing and the rows. Create is the way in from outside, as Setup is private and has to come
 * before the first useful draw.
 */
#pragma once
#include "GuildMissionRewards.h"
#include "ui/widgets/TableRows.h"

class TextureWidget;
class Toggle;

// All that a season of the guilds' missions gives, to the guild and to the player himself.
class UIGuildMissionRewardWindow : public WindowBase {
public:
    using Mission = NorwendData::GuildMissionData;
    struct Standing {
        std::uint32_t guildPoint = 0, guildRank = 0;  // rank 0: none yet
        std::uint32_t ownPoint = 0;
    };
    static void Create(const Mission& mission, const Standing& standing);

private:
    void Setup(const Mission& mission, const Standing& standing);
    void OnSelectiongRewardKindChanged();
    void OnClickClose() { Close(); }

    Bound<Label> guildAcquiredPointLabel{"guildAcquiredPointLabel"}, guildRankLabel{"guildRankLabel"},
        personalAcquiredPointLabel{"personalAcquiredPointLabel"};
    BoundList<TextureWidget> pointIcons{"pointIcons", 2};
    Bound<SceneObject> rankingObject{"rankingObject"};
    // Only personalToggle is read; whenever it is off, the guild's side is listed.
    Bound<Toggle> guildToggle{"guildToggle"}, personalToggle{"personalToggle"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<SceneObject> emptyLabel{"emptyLabel"};
    Template<UIColosseumRankingRewardCell> cellTemplate{"cellTemplate"};
    Handler onKind_{"OnSelectiongRewardKindChanged", this, &UIGuildMissionRewardWindow::OnSelectiongRewardKindChanged};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildMissionRewardWindow::OnClickClose};
    // Points at the caller's mission. Null until Setup has run, and until then the redraw does
    // nothing.
    Ptr<const Mission> missionData;
    // A copy, so the caller's own Standing may be gone while the window is open.
    Standing standing_;
    TableRows<GuildMissionRewards::Step, UIColosseumRankingRewardCell> rows_;
};
