#pragma once
#include "masterdata/Rows.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/formation/BattleFormation.h"
#include "protocol/formation_card_struct.h"

namespace Norwend::Models {

class BattleFormationCardInfo;

// The player's own teams as the server last told them, which of them may be used, and their cards.
class BattleFormationModel : public Model<BattleFormationModel> {
public:
    static constexpr int NORMAL_BATTLE_FORMATION_MAX_SLOT = BattleFormationTeam::kSlots;
    using FormationData = NorwendData::BattleFormationTableData;
    using CardRecords = std::vector<Network::mission_protocol::formation_card_struct>;
    using Serials = std::vector<std::uint32_t>;
    using Teams = BattleFormation::Teams;

    struct BattleFormationUnLockedInfo {
        bool unLocked = false;
        std::string unLockedDescription;
    };

    BattleFormationModel();
    static BattleFormationModel& GetBattleFormationModel();  // which hears the server, as soon as there is one

    Event<const Shared<BattleFormation>&> OnReceiveInfo;  // a copy, which the listener may change
    Event<std::uint64_t> OnGetFormationSucceeded;         // the code of a new formation
    Event<> OnUpdateBattleFormationList;

    Shared<BattleFormation> BattleFormationInfo;        // null until the server has told it
    std::vector<std::uint64_t> OwnBattleFormationList;  // codes of the formations that teams may stand in
    Serials TeamFlagSerials;                            // written by the field
    int PlayerTeamLevel = 0;                            // of the active team
    Shared<CharacterInventoryInfo> LeaderCharaInfo;     // of the active team
    OrderedMap<std::uint32_t, Shared<BattleFormationCardInfo>> CardDict;  // by the team's id

    // ---- Requests
    void Initialize() { RequestInfo(); }
    void RequestInfo();
    static void RequestDecks();
    void RequestGetFormation(std::uint64_t formationCode, std::uint32_t campaignCode);
    void UpdateInfo(const BattleFormation& formation);
    void RequestUpdateCardFormation(const CardRecords& cards);

    // ---- Questions
    Ptr<BattleFormationTeam> GetActiveFormationTeam() const;              // null without one
    std::uint32_t GetActiveFormationLeaderCharacterSerial() const;        // 0 without one
    Shared<BattleFormationCardInfo> GetCardInfo(std::uint32_t id) const;  // null without one
    bool IsUsingCard(std::uint32_t serial) const;
    static bool IsInTeam(std::uint32_t serial);  // a character, in any of them
    Ptr<const BattleFormationUnLockedInfo> GetTeamFormationUnLockedInfo(int index);
    bool IsTeamFormationUnclocked(int index);
    // Of the Norwend's level, or as high as it is now. What is open stays so.
    void UpdateBattleFormationUnLockedInfo(Ptr<const NorwendData::NorwendLevelTableData> levelData = nullptr);
    void UpdatePlayerTeamLevel();

    Ptr<const FormationData> OwnSameTypeBattleFormation(std::uint64_t code) const;  // null when it would be a new kind
    // The two halves of a name such as "Pyramid Lv3"; the second is empty without a level.
    static std::string GetBattleFormationDataName(const FormationData& data);
    static std::string GetBattleFormationDataLevel(const FormationData& data);
    static std::string GetTeamName(int index);  // the player's own for it, else one with its number
    static BattleFormationTeam::Record ConvertBattleFormationTeamToStruct(Ptr<const BattleFormationTeam> team);

    // ---- Teams made for the player (RecommendedFormations.cpp). Nobody is in two of them, and a hero leads each.

    class RecommandCharacterCache;
    static constexpr std::uint32_t pyramidFormationGroupId = 1;  // everybody has it
    // The strongest together.
    static Teams AutoCreateRecommandBattleFormationByBP(std::uint32_t requestTeamCount, bool useMonster);
    // After the decks that defend an arena.
    static Teams AutoCreateRecommandBattleFormationForArena(const std::vector<std::uint32_t>& deckCodeList,
                                                            const Serials& excludeCharacterlist,
                                                            std::uint32_t startIndex, bool useMonster);
    // After a deck that the game recommends; none when it is unknown or no hero is left.
    static std::optional<BattleFormationTeam> GetRecommendFormationOrigin(std::uint32_t recommendDeckCode,
                                                                          const Serials& excludeList,
                                                                          std::uint32_t formationId);
    static Ptr<const FormationData> GetRecommandFormationCode(
        std::uint32_t formationGroupCode, const Zoz::Rows<FormationData>& ownBattleFormationDataList);

private:
    using Records = BattleFormation::Records;
    void OnReseiveBattleFormationInfo(std::uint32_t activeFormationId, const Records& formations);
    void OnResponseBattleForamtionList(const std::vector<std::uint64_t>& codes);
    void OnResponseGetBattleForamtion(std::uint32_t result, std::uint64_t code);
    void OnResponseCardInformation(const CardRecords& cards);
    void OnCardsAnswered(std::uint32_t result);

    std::vector<BattleFormationUnLockedInfo> unLocked_;  // by index; built at the first question
};

}  // namespace Norwend::Models
