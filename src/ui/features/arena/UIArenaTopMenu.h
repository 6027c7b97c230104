/*
 * Declares the window for one arena season and the cell for one place in its ranking. Two public
 * setups choose between the current season and the last one, and the private methods share what is
 * then kept: the season, whether it is the previous one, and the moment that is counted down to.
 * Widgets and click handlers are tied to the layout by the strings given to them here, so those
 * strings are separate from the C++ names beside them.
 */
#pragma once
#include "ArenaParts.h"
#include "core/WindowIndex.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class ScrollPageController;
class ScrollView;
class Toggle;
class UIIcon;
class UITeamDeckViewCell;

// A place in the arena's ranking: a player's or a guild's.
class UIArenaTopMenuRankCell : public NorwendBehaviour {
public:
    using Place = Norwend::Models::ArenaPlayerRankInfo;
    // Players and guilds come as the same Place type, so the flag has to say which of the two this
    // one is.
    void Setup(const Place& place, bool isGuild);
    void SetupAsSelfDummy();  // the player, as long as he has none

private:
    // Takes bare names and a flag instead of a Place, so it can also serve a cell that has no
    // ranking entry behind it.
    void Show(const std::string& name, const std::string& guild, Ptr<const NorwendData::GuildFlagData> flag);

    Bound<Label> rankLabel{"rankLabel"}, scoreLabel{"scoreLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
};

// The arena's hub: the season, its ranking, the player's teams that defend him, and the ways to all else.
class UIArenaTopMenu : public WindowBase {
public:
    void SetupAsDefaultTop();  // for the current season
    void SetupAsPrevious();    // for the last one, which the model has asked for

private:
    using ArenaInfo = Norwend::Models::ArenaInfo;
    // Dereferences season_ without a test, so it may be called only once a season is set. The two
    // predicates below test for that themselves and answer false when there is none.
    const ArenaInfo& Season() const { return *season_; }
    // A battle phase alone is not enough: for a player who has not entered, this stays false while
    // others fight.
    bool IsFighting() const { return season_ && season_->IsEntried() && season_->IsInBattle(); }
    // Wider than IsFighting: with an entered season that is over, IsFighting is false but this is
    // still true, so the final ranking can be shown.
    bool HasRanking() const { return season_ && season_->IsEntried() && (season_->IsInBattle() || season_->IsOver()); }
    void OnFrame() override;
    // Gets the season together with which of the two it is, the pair that season_ and isPrevious_
    // hold; they should change together.
    void ShowSeason(const Shared<ArenaInfo>& season, bool isPrevious);
    void ShowTimes();
    void ShowSelf();
    void ShowBonusCharacters();
    void ShowDefense();

    void OnChangeTab();
    void AskForRanking(std::uint32_t type);
    void ShowRanking(const std::vector<UIArenaTopMenuRankCell::Place>& places, std::uint32_t type);

    void OnClickChangeSeason();
    void OnClickOpenOpponentWindow();
    void OnClickHisotry();
    void OnClickRewarWindow();
    void OnClickEditDefenseTeam();
    void OnClickOpenArenaShop();
    void OnClickHelpButton();
    void OnClickClose() { Close(); }

    Bound<Label> currentStateLabel{"currentStateLabel"}, leftTimeDescriptionLabel{"leftTimeDescriptionLabel"},
        currentStateStartTimeLabel{"currentStateStartTimeLabel"}, currentStateEndTimeLabel{"currentStateEndTimeLabel"},
        currentStateTimeLeftLabel{"currentStateTimeLeftLabel"}, seasonDescriptionLabel{"seasonDescriptionLabel"},
        bonusUpRateLabel{"bonusUpRateLabel"}, selfRanklabe{"selfRanklabe"}, selfScoreLabe{"selfScoreLabe"},
        selfArenaPointLabel{"selfArenaPointLabel"}, usedCharaCountValueLabe{"usedCharaCountValueLabe"},
        charaCountMaxLabel{"charaCountMaxLabel"}, attackScoreLabel{"attackScoreLabel"},
        defenseScoreLabel{"defenseScoreLabel"}, displayTypeLabel{"displayTypeLabel"};
    Bound<SceneObject> emptyRankRoot{"emptyRankRoot"}, bonusCharaRoot{"bonusCharaRoot"},
        bonusCharaGrid{"bonusCharaGrid"}, defenseDeckNormalRoot{"defenseDeckNormalRoot"},
        defenseDeckEmptyRoot{"defenseDeckEmptyRoot"}, defenseRoot{"defenseRoot"}, resultRoot{"resultRoot"};
    Bound<ScrollView> bonusCharaScrollView{"bonusCharaScrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIArenaTopMenuRankCell> rankCellTemplate{"rankCellTemplate"};
    Bound<UIArenaTopMenuRankCell> selfRankCell{"selfRankCell"};
    // The position of a toggle in this list stands for a ranking type, so the order matters and
    // not just the count of three.
    BoundList<Toggle> tabs{"tabs", 3};  // by enum_arena_ranking_type
    Template<UIItemDataIcon> bonusCharaCellTemplate{"bonusCharaCellTemplate"};
    Bound<SceneObject> defenseGrid{"defenseGrid"};
    Template<UITeamDeckViewCell> defenseTeamCell{"defenseTeamCell"};
    Bound<ScrollPageController> defenseTeamPageController{"defenseTeamPageController"};
    Bound<Button> startButtonCtrl{"startButtonCtrl"};
    using Me = UIArenaTopMenu;
    // The odd spellings in these strings are part of the binding: renaming a method leaves its
    // string alone, and a changed string needs the same change wherever the layout uses it.
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab},
        onClickSeason_{"OnClickChangeSeason", this, &Me::OnClickChangeSeason},
        onClickStart_{"OnClickOpenOpponentWindow", this, &Me::OnClickOpenOpponentWindow},
        onClickHistory_{"OnClickHisotry", this, &Me::OnClickHisotry},
        onClickReward_{"OnClickRewarWindow", this, &Me::OnClickRewarWindow},
        onClickDefense_{"OnClickEditDefenseTeam", this, &Me::OnClickEditDefenseTeam},
        onClickShop_{"OnClickOpenArenaShop", this, &Me::OnClickOpenArenaShop},
        onClickHelp_{"OnClickHelpButton", this, &Me::OnClickHelpButton};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::GameMenu, WindowIndex::ExpandMap,
                        WindowIndex::QuestList, WindowIndex::DungeonResultWindow, WindowIndex::QuestDetailWindow,
                        WindowIndex::LotteryPurchaseDialog, WindowIndex::InformationFromBattleDefeat,
                        WindowIndex::SnsPhotoModeWindow, WindowIndex::SnsOrisonDialog, WindowIndex::EventSceneMenu,
                        WindowIndex::ChatWindow, WindowIndex::BattleMain, WindowIndex::StoneDetailWindow}};

    // Shared ownership keeps the season alive while the window holds it, even if others let go of
    // it. Empty until one is set.
    Shared<ArenaInfo> season_;
    bool isPrevious_ = false;
    // Unsigned, so compare before subtracting: at 105 with a goal of 100, the goal minus the
    // present wraps to a huge number and not to -5.
    std::uint64_t countsTo_ = 0;  // the server's time; 0: to nothing
    // Tells a moment that passes while the window is open from one that was already over when it
    // was shown.
    bool wasRunning_ = false;     // it lay ahead when it was shown
    double shownAt_ = 0;
    bool hasPages_ = false;
    TableRows<UIArenaTopMenuRankCell::Place, UIArenaTopMenuRankCell> places_;
    CellList<UIItemDataIcon> bonusCharacters_;
    CellList<UITeamDeckViewCell> defense_;
};
