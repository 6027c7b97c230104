#pragma once
#include "field/managers/RankingSender.h"
#include "models/ServerManager.h"
#include "protocol/battle_power_ranking_struct.h"
#include "protocol/battlepower_characterbase_ranking_struct.h"

namespace Norwend::Zoz {

// A place in a ranking of battle powers.
struct BPRankingInventory {
    std::uint32_t Rank = 0;
    std::string Name;
    std::uint32_t Bp = 0;
    std::string GuildName;
    std::uint32_t AccountId = 0, GuildId = 0;
    std::uint64_t GuildFlagId = 0;
    std::string CharacterName;
    std::uint32_t Serial = 0;                                                                      // of the character
    Network::mission_protocol::battlepower_characterbase_ranking_characer_struct BpCharacterData;  // of one's series
};

// Who has the highest battle power: of a character, of a team, in all, or of a character's own series. The ranking's
// window makes it; guild and friends are ranked among themselves.
class BPRankingManager : public Models::ServerManager<BPRankingManager> {
public:
    enum class RankingCategory { None, Character, Team, Total, GuildTotal };
    enum class RankingType : std::uint32_t { None, Solo, Guild, Friend, Own, Character };  // whom it shows
    using Ids = std::vector<std::uint32_t>;
    using Ranking = std::vector<BPRankingInventory>;

    BPRankingManager();
    void InitializeManager() { OnSetupReceiver(); }
    void FinalizeManager() { OnRemoveReceiver(); }

    Ranking AllBPRankingInventoryList, FriendBPRankingInventoryList, GuildBPRankingInventoryList,
        OwnBPRankingInventoryList, CharacterBPRankingInventoryList;
    Ptr<const BPRankingInventory> OwnRank() const;             // null when the player has none
    RankingCategory AnsweredCategory = RankingCategory::None;  // of the last answer: all have the same lists
    Event<> OnCompleteRcvAllUserRankingData, OnCompleteRcvFriendRankingData, OnCompleteRcvGuildRankingData,
        OnCompleteRcvOwnRankingData;
    Event<std::uint32_t> OnCompleteRcvCharacterRankingData;  // base code of the series

    static const RankingSender<>& SenderOf(RankingCategory category);
    static void RequestRanking(RankingCategory category, RankingType type, std::uint32_t begin, std::uint32_t end);
    static void RequestRanking(RankingCategory category, RankingType type, const Ids& ids);
    static void RequestOwnRanking(RankingCategory category);
    static void RequestCharacterRanking(std::uint64_t baseCharacterCode);

private:
    template <RankingCategory category>
    void RcvBpUserRanking(std::uint32_t option,
                          const std::vector<Network::mission_protocol::battle_power_ranking_struct>& rows);
    void RecvBpCharacterRanking(
        std::uint32_t option, std::uint32_t baseCode,
        const std::vector<Network::mission_protocol::battlepower_characterbase_ranking_struct>& rows);
};

}  // namespace Norwend::Zoz
