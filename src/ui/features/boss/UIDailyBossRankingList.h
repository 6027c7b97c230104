#pragma once
#include <map>

#include "UIDailyBossScoreCells.h"
#include "masterdata/BossType.h"
#include "ui/widgets/AwaitedAnswers.h"
#include "ui/widgets/TableRows.h"

class Toggle;

// The ranking of a boss: of players, guilds or friends, each behind a tab, and the player's own place below it. It asks
// for what it shows, also when it comes back.
class UIDailyBossRankingList : public NorwendBehaviour {
public:
    using BossType = NorwendData::BossType;
    struct Subject {
        BossType type{};
        std::uint32_t key = 0;  // of a schedule, or a legendary boss; 0: there is nothing to rank
        std::uint32_t begin = 1, end = 100;
        bool operator==(const Subject&) const = default;
    };
    void Show(const Subject& subject);
    void BeginWithPlayers();  // whatever was shown before

private:
    using Manager = Norwend::Zoz::DailyBossManager;
    using Kind = Manager::RankingType;
    using Place = Norwend::Zoz::DailyBossRankingInventory;
    using Team = Norwend::Zoz::LegendaryBossAllPlayerRankingInventory;
    bool IsLegendary() const { return subject_.type == BossType::Legendary; }
    void OnShown() override;
    void ShowTab();
    void OnChangeTab();
    void Ask();
    void AskForKind();
    template <Kind kind>
    void OnAnswer();
    void OnOwnAnswer();
    void Show(const std::vector<Place>& places);
    void Show(const std::vector<Team>& teams);
    void Clear();

    BoundList<Toggle> tabs{"tabs", 3};  // players, guilds, friends
    Bound<CarouselTableView> places{"places"}, teams{"teams"};
    Template<UIDailyBossScoreCell> scoreCell{"scoreCell"};
    Template<UILegendaryBossAllPlayerScoreCell> teamCell{"teamCell"};
    Bound<UIDailyBossScoreCell> myRankCell{"myRankCell"};
    Bound<UILegendaryBossAllPlayerScoreCell> myLegendaryRankCell{"myLegendaryRankCell"};
    Bound<SceneObject> noDataLabel{"noDataLabel"}, placesPart{"placesPart"}, teamsPart{"teamsPart"};
    Setting<Color> RankingLabelDefaultColor{"RankingLabelDefaultColor", Color::White()},
        RankingLabelHighlightColor{"RankingLabelHighlightColor", Color::White()};
    Handler onChangeTab_{"OnChangeTab", this, &UIDailyBossRankingList::OnChangeTab};

    Subject subject_;
    Kind kind_ = Kind::User;
    std::map<Kind, AwaitedAnswers> awaited_;
    AwaitedAnswers awaitedOwn_;
    bool isBack_ = false;  // the player finds what he has left, until the new answers are there
    TableRows<Place, UIDailyBossScoreCell> places_;
    TableRows<Team, UILegendaryBossAllPlayerScoreCell> teams_;
};
