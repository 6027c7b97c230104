#pragma once
#include <map>
#include <optional>

#include "engine/DateTime.h"
#include "models/Model.h"
#include "models/colosseum/ColosseumFormation.h"
#include "protocol/colosseum_stamina_information_struct.h"
#include "protocol/new_colosseum_ranking_guild_data_struct.h"
#include "protocol/new_colosseum_ranking_user_data_struct.h"
#include "protocol/new_colosseum_season_struct.h"

namespace Norwend::Models {

// Someone's place in the ranking of a season, or that of a guild.
struct ColosseumRankingInventory {
    std::uint32_t accountId = 0, rank = 0;
    std::string name;
    std::uint32_t point = 0;
    std::string guildName;
};

// What the menus of the colosseum ask the server for. Kinds of matches are those of enum_colosseum_type. The player's
// scores are in ColosseumModel.
class ColosseumMenuModel : public Model<ColosseumMenuModel> {
public:
    using Kind = std::uint32_t;
    using Season = Network::mission_protocol::new_colosseum_season_struct;
    using Seasons = std::vector<Season>;
    using Ranking = std::vector<ColosseumRankingInventory>;

    ColosseumMenuModel();

    // ---- Stamina, which each kind has of its own
    struct Stamina {
        std::uint32_t stamina = 0;
        std::uint64_t recoveryAt = 0;  // by the server's clock
    };
    Stamina GetStamina(Kind kind) const;
    bool IsStaminaKnown = false;  // it comes soon after a menu was opened first
    // Seconds until there is more of it; none while there is as much as can be.
    std::optional<double> RecoveryOf(Kind kind) const;
    void RequestColosseumStamina();
    static std::uint32_t RecoveryPrice(Kind kind);  // in stones
    void RequestRecoveryColosseumStamina(Kind kind);
    Event<> OnRcvStaminaData;

    // ---- Seasons that run, and those whose reward is due
    // The season that runs now, else the one before it; null without either.
    static Ptr<const NorwendData::NewDuelSeasonData> SeasonOf(Kind kind);
    static std::uint32_t ScoreToReach(Kind kind);  // before the player may come; 0: he may
    // Some kinds have opening hours: whether it is open, and until or from when. `now`: it doesn't open any more.
    struct Hours {
        bool isOpen = false;
        DateTime change{};
    };
    static Hours HoursOf(Kind kind, DateTime now);
    static bool IsOpen(Kind kind);
    void RequestOpenSeasonInfo();
    void RequestRewardSeasonInfo();
    void RequestGetReward(std::uint32_t seasonId);
    Event<> OnRcvOpenSeasons;
    Event<const Seasons&> OnRcvRewardSeasons;

    // ---- The ranking of a season
    void RequestSeasonRanking(std::uint32_t seasonId);
    Ranking AllRankingInventoryList, FriendRankingInventoryList, GuildRankingInventoryList;
    std::optional<std::uint32_t> RankingMyData, RankingMyScore;  // none until it has come; rank 0: too far down
    std::string GetRankingString() const;
    Event<> OnCompleteRcvRankingData;

    // ---- The player's decks
    Shared<ColosseumFormation> ColosseumFormationInfo;  // null until they have come
    static Ptr<ColosseumFormationTeam> ActiveDeck();    // null without one
    void RequestTeamInfo();
    void UpdateTeamInfo(const ColosseumFormation& formation);
    // Some fights have a deck of their own. Afterwards that which the player has chosen is active again.
    void ActivateForOneFight(std::uint32_t teamId);
    void ActivateChosenTeam();
    void SendTeamName(std::uint32_t teamId, const std::string& teamName);
    Event<const ColosseumFormation&> OnCompleteRcvTeamInfo;

private:
    void Activate(std::uint32_t teamId);
    std::uint32_t chosenTeamId_ = 0;  // 0: it is active
    using Player = Network::mission_protocol::new_colosseum_ranking_user_data_struct;
    using Guild = Network::mission_protocol::new_colosseum_ranking_guild_data_struct;
    void RcvColosseumStamina(const std::vector<Network::mission_protocol::colosseum_stamina_information_struct>& all);
    void OnRecovery(std::uint32_t result);
    void RcvOpenSeasonInfo(const Seasons& seasons);
    void RcvGetRewardSeasonInfo(const Seasons& seasons);
    void RcvGetSeasonRanking(std::uint32_t seasonId, const std::vector<Player>& players, const Player& self,
                             const std::vector<Player>& friends, const Guild& ownGuild,
                             const std::vector<Guild>& guilds);
    void OnDecksAnswered(std::uint32_t result);
    void RcvColosseumTeamInfo(std::uint32_t maxMember, std::uint32_t activeTeamId,
                              const ColosseumFormation::Records& teams);

    std::map<Kind, Stamina> staminas_;
    std::uint32_t rewardedSeason_ = 0;  // since they were asked for
};

}  // namespace Norwend::Models
