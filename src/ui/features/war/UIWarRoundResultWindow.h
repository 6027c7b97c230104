/*
 * Declares the window that shows how a round stands or how it ended, together with the ranking it
 * can open. Both announcements take the same data and differ only in the mode they set. The data
 * is copied into private fields, since the clip's events, a skip and a click on the ranking come
 * later and read it from there. On such a click the window hands the scores to the ranking, which
 * sorts them and gives each player a cell.
 */
#pragma once
#include "protocol/war_group_information_struct.h"
#include "protocol/war_other_player_result_struct.h"
#include "ui/features/war/WarResultWindow.h"
#include "ui/widgets/TableRows.h"
#include "world/effects/HeldEffect.h"

class Label;
class UIWarSide;

// A place among those who have fought in the round.
class UIWarRoundResultScoreRankingCell : public NorwendBehaviour {
public:
    // One row of the list. The ranking list builds rows with place 0 and numbers them from 1 once
    // they are sorted.
    struct Info {
        int ranking = 0;
        std::string name;
        std::uint64_t score = 0;
    };
    void Set(const Info& info);

private:
    Bound<Label> rankingLabel{"rankingLabel"}, scoreLabel{"scoreLabel"}, playerNameLabel{"playerNameLabel"};
    Setting<Color> selfNameColor{"selfNameColor", Color{0, 0, 1, 1}}, otherNameColor{"otherNameColor", Color::Black()},
        otherPlaceColor{"otherPlaceColor", Color::Black()};
    Setting<std::vector<Color>> rankingPlaceColor{"rankingPlaceColor"};  // by place; there is no place 0
};

// What everybody of the group has earned in the round, the player among them.
class UIWarRoundResultScoreRanking : public WindowBase {
public:
    using Others = std::vector<Norwend::Network::mission_protocol::war_other_player_result_struct>;
    // The player must not be among others, as a row for them is added from selfScore; otherwise
    // they would stand in the list twice.
    void Set(std::uint64_t selfScore, const Others& others);

private:
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> listTableView{"listTableView"};
    Template<UIWarRoundResultScoreRankingCell> listCellTemplate{"listCellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIWarRoundResultScoreRanking::OnClickClose};
    TableRows<UIWarRoundResultScoreRankingCell::Info, UIWarRoundResultScoreRankingCell> rows_;
};

// How a war round stands, or has ended: a gauge of who is left decides between both groups.
class UIWarRoundResultWindow : public WarResultWindow {
public:
    using Group = Norwend::Network::mission_protocol::war_group_information_struct;
    using Others = UIWarRoundResultScoreRanking::Others;
    // Hands the base the name of the clip that runs this show.
    UIWarRoundResultWindow() : WarResultWindow("WarRoundResultProduction") {}
    void PlayIntermediateAnnouncement(const Group& selfGroupInfo, const Group& enemyGroupInfo, std::uint64_t selfScore,
                                      const Others& otherPlayers);
    void PlayResultAnnouncement(const Group& selfGroupInfo, const Group& enemyGroupInfo, std::uint64_t selfScore,
                                const Others& otherPlayers);
    // These two judge the groups of the latest announcement. A loss is what remains when both are
    // false, as with 3 living against 5.
    bool IsDraw() const;
    bool IsWin() const;

private:
    void OnShown() override;
    void EndEffects() override;
    void HideResult();
    void Play(const Group& self, const Group& enemyGroup, std::uint64_t selfScore, const Others& others);
    // Picks one of six effects from the mode and the result, so both groups have to be stored
    // before.
    int MessageEffect() const;

    // ---- Parts of the show, called by the clip
    void PlayGaugeBoundEffectFromAnimationEvent();
    void PlayFlashEffectFromAnimationEvent();
    void PlayMessageEffectFromAnimationEvent();
    // Does more than move the boundary: it also reveals scores and head counts and ends the flash.
    // ShowEnd relies on all of this.
    void ReflectBoundPositionFromAnimationEvent();
    void FinishProduction() override;
    void ShowEnd() override;

    void OnClickRanking();
    void OnCLickFieldSituation();

    Bound<UIWarSide> ally{"ally"}, enemy{"enemy"};
    Bound<Label> selfScoreLabel{"selfScoreLabel"}, allyScoreLabel{"allyScoreLabel"}, enemyScoreLabel{"enemyScoreLabel"},
        allyCharaCountLabel{"allyCharaCountLabel"}, enemyCharaCountLabel{"enemyCharaCountLabel"};
    Bound<SceneObject> gaugeLeftEnd{"gaugeLeftEnd"}, gaugeRightEnd{"gaugeRightEnd"}, gaugeBoundLeft{"gaugeBoundLeft"},
        gaugeBoundRight{"gaugeBoundRight"}, messageEffectRoot{"messageEffectRoot"}, flashEffectRoot{"flashEffectRoot"},
        rankingButtonObject{"rankingButtonObject"},
        intermediateFinishAcitvateObject{"intermediateFinishAcitvateObject"},
        resultFinishAcitvateObject{"resultFinishAcitvateObject"};
    Bound<UIWarRoundResultScoreRanking> rankingWindow{"rankingWindow"};
    using Me = UIWarRoundResultWindow;
    // The strings are the names by which the clip's events reach these methods, so they have to
    // agree with the names used in the clip.
    Handler onGauge_{"PlayGaugeBoundEffectFromAnimationEvent", this, &Me::PlayGaugeBoundEffectFromAnimationEvent,
                     Absent},
        onFlash_{"PlayFlashEffectFromAnimationEvent", this, &Me::PlayFlashEffectFromAnimationEvent, Absent},
        onMessage_{"PlayMessageEffectFromAnimationEvent", this, &Me::PlayMessageEffectFromAnimationEvent, Absent},
        onBound_{"ReflectBoundPositionFromAnimationEvent", this, &Me::ReflectBoundPositionFromAnimationEvent, Absent};
    Handler onClickRanking_{"OnClickRanking", this, &Me::OnClickRanking},
        onClickField_{"OnCLickFieldSituation", this, &Me::OnCLickFieldSituation};

    // True for a standing during the round, false for its final result.
    bool isIntermediateMode_ = false;
    // Copies, so the show doesn't depend on the caller's groups once Play has returned.
    Group allyInfo_, enemyInfo_;
    // Kept along with otherPlayer_ for the ranking, which gets them only on a click.
    std::uint64_t selfScore_ = 0;
    Others otherPlayer_;
    // A handle tests false while it holds no effect; ShowEnd uses this to leave running effects
    // alone.
    HeldEffect gaugeEffect_, flashEffect_, messageEffect_;
};
