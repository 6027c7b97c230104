/*
 * Declares the window for the season's rankings, the cell for one row, and the function that turns
 * a rank into text, which the reward window uses too. The window holds the last data received and
 * the chosen tab. ShowRows is a template so that guild and member rows pass through the same steps
 * into the same kind of cell.
 */
#pragma once
#include "models/enigma/EnigmaModel.h"
#include "protocol/enigma_guild_ranking_struct.h"
#include "protocol/enigma_player_ranking_struct.h"
#include "protocol/enigma_score_information_struct.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Sprite;
class Toggle;
class UIEnigmaSeasonTime;
class UIIcon;

std::string EnigmaRankText(std::uint32_t rank);  // 0: none yet

// A guild, or a member of the player's own.
class UIEnigmaRankingCell : public NorwendBehaviour {
public:
    using Guild = Norwend::Network::mission_protocol::enigma_guild_ranking_struct;
    using Player = Norwend::Network::mission_protocol::enigma_player_ranking_struct;
    // Only guild rows show a flag and a change of rank.
    void SetUp(const Guild& guild, bool isHighLight);
    // Shows a class only for a member that GuildModel knows.
    void SetUp(const Player& member, bool isHighLight);

private:
    void CommonSetUp(const std::string& name, std::uint32_t rank, std::uint32_t score, bool isHighLight);
    // Needs both ranks: a 0 in either hides the arrows and the hyphen.
    void SetRankChangeObj(std::uint32_t currentRank, std::uint32_t previousRank);

    Bound<Label> rankLabel{"rankLabel"}, scoreLabel{"scoreLabel"}, nameLabel{"nameLabel"},
        memberClassLabel{"memberClassLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Bound<Sprite> memberClassIcon{"memberClassIcon"};
    Bound<SceneObject> upArrowObj{"upArrowObj"}, downArrowObj{"downArrowObj"}, stayHyphenObj{"stayHyphenObj"};
    Setting<Color> normalLabelColor{"normalLabelColor"}, highlighetLabelColor{"highlighetLabelColor"};
};

// How the guilds do in the season, and the members of the player's own. What concerns him stands below in any case.
class UIEnigmaRankingWindow : public WindowBase {
public:
    // Shows the season's time only; the rankings are asked for in OnShown.
    void SetUp();

private:
    using Model = Norwend::Models::EnigmaModel;
    using Guild = UIEnigmaRankingCell::Guild;
    using Player = UIEnigmaRankingCell::Player;
    // max is no tab but their number, 3, and gives rankingTab its size.
    enum RankingType { topThirty, myGuild, guildMember, max };

    void OnShown() override;
    void OnUpdateEnigmaRanking(const Model::Score& score, const Model::GuildRanking& topInfos,
                               const Model::GuildRanking& myGuildInfos, const Model::PlayerRanking& playerInfos);
    void UpdateRankingCells();
    // `own` is taken by value because the matching row is written over it; `id` names the field
    // that tells the rows apart. The body is in the .cpp, so only code there can use it.
    template <class Row>
    void ShowRows(const std::vector<Row>& rows, Row own, std::uint32_t Row::*id);
    Guild OwnGuild() const;
    Player OwnMember() const;
    void OnClickTab();
    void OnClickClose();

    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIEnigmaRankingCell> rankingCellBase{"rankingCellBase"};
    Bound<UIEnigmaRankingCell> myRankingCell{"myRankingCell"};
    BoundList<Toggle> rankingTab{"rankingTab", max};
    Bound<UIEnigmaSeasonTime> seasonTime{"seasonTime"};
    Handler onClickTab_{"OnClickTab", this, &UIEnigmaRankingWindow::OnClickTab};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnigmaRankingWindow::OnClickClose};

    // Stays when new data comes, so the update redraws the tab that the player is on.
    int currentRankingType = topThirty;
    // These four are replaced together by OnUpdateEnigmaRanking, so score and lists belong to the
    // same answer.
    Model::Score scoreInfo;
    Model::GuildRanking topRankingInfos, myGuildRankingInfos;
    Model::PlayerRanking guildMemberRankingInfos;
    CellList<UIEnigmaRankingCell> cells_;
};
