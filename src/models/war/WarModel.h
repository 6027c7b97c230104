#pragma once
#include <optional>

#include "core/GameTime.h"
#include "models/Model.h"
#include "models/war/WarPlayers.h"

namespace Norwend::Zoz {
class FieldObjectData;
class SelfPlayerFieldData;
}  // namespace Norwend::Zoz

namespace Norwend::Models {

// The war: in seasons of rounds, the player's group fights another one. Each player leaves defence decks in the war
// area, and attacks those of the enemies with a team of his own. The round goes on when the server says so; windows
// count down by the times that it told.
class WarModel : public Model<WarModel> {
public:
    enum class Species { None, Human, Elf, Dwarf, Ork, Max };
    static Species ConvSvSpeciesToClSpecies(std::uint32_t species) { return static_cast<Species>(species); }
    static constexpr std::uint32_t FensePassiveId = 990000020;

    using Ally = Shared<WarModelAllyPlayerInfo>;
    using Enemy = Shared<WarModelEnemyPlayerInfo>;
    using FieldEffect = Shared<WarFieldEffectInfo>;
    using Group = Network::mission_protocol::war_group_information_struct;
    using MiniMap = Network::mission_protocol::war_mini_map_information_struct;
    using Deck = Network::mission_protocol::war_battle_defense_deck_struct;
    using Decks = std::vector<Deck>;
    using Formation = Shared<BattleFormation>;  // null for none
    using Serials = std::vector<std::uint32_t>;

    WarModel();

    // ---- Events
    Event<> OnFirstTimeNotificationInArea;  // the player has come to the war
    Event<> OnUpdateDefenseDeck;
    Event<> OnUpdateTopInformation;  // which was asked for without opening the menu
    Event<> OnUpdateFieldEffect;
    Event<const WarFieldEffectInfo&> OnUpdateFieldEffectOne;  // one has begun or ended
    Event<std::uint32_t, std::uint32_t> OnUpdateFieldEnemyCharacterCount,
        OnUpdateFieldAllyCharacterCount;  // living, all
    Event<> OnUpdateFieldEnemyInformation;
    Event<const WarModelEnemyPlayerInfo&> OnUpdateFieldEnemyInformationOne;
    Event<> OnUpdateFieldAllyAccountData;
    Event<const MiniMap&, const MiniMap&> OnUpdateGetCurrentFieldSituation;  // the allies' and the enemies'
    Event<const BattleFormationTeam&> onUpdateAttackTeamFormation;

    // ---- The two groups
    std::uint32_t AllyGroupID = 0, EnemyGroupID = 0;
    std::string AllyGroupName, EnemyGroupName;  // with their worlds
    Species AllyGroupSpecies = Species::None, EnemyGroupSpecies = Species::None;
    std::uint32_t AllyCharacterCount = 0, AllyCharacterTotalCount = 0;  // living, all
    std::uint32_t EnemyCharacterCount = 0, EnemyCharacterTotalCount = 0;
    std::uint32_t EnemyCount = 0, EnemyTotalCount = 0;  // defenders

    // ---- The war area, until the next one is entered
    std::vector<Ally> AllyGroupPlayerList;
    std::vector<Enemy> EnemyGroupPlayerList;
    std::vector<FieldEffect> FieldEffects;               // one for each defender
    Ally BattleAllyPlayer;                               // the player himself, when he last touched somebody
    Enemy BattleEnemyPlayer;                             // and whom he touched
    bool IsNowWarMode() const { return isNowWarMode_; }  // in the war area, or in one of its battles

    // What holds for all characters of one side in the battles.
    struct GlobalCondition {
        float currentValue = 1;  // of their hit points
        std::uint32_t passiveCode = 0;
    };
    std::vector<GlobalCondition> AllyConditionList, EnemyConditionList;  // empty until the first war area

    // ---- The round
    std::uint32_t WarPhase = 0;  // enum_war_phase
    std::uint32_t WarCode = 0;
    Ptr<const NorwendData::WarTableData> WarData;
    std::uint32_t Round = 0;
    GameTime RoundBattleStartTime, RoundBattleEndTime, EntryPreiodEndTime, SeasonStartTime, SeasonEndTime;
    bool IsNonHolding() const;
    bool IsEntryPreiod() const;
    bool IsPrearationPreion() const;
    bool IsUnderAttack() const;

    // ---- The player
    bool IsEntried = false;  // with defence decks
    std::uint32_t AttackCount = 0, AttackCountMax = 0;
    std::uint32_t SelfWinCount = 0, SelfLoseCount = 0, SelfRanking = 0;
    std::uint64_t SelfScore = 0;
    std::uint32_t SpeciesRanking = 0;
    std::uint64_t SpeciesRankingScore = 0;
    std::uint32_t NumOfPlayersHasJoined = 0;
    std::vector<WarFieldEffectInfo> SelfFieldEffectInfoList;
    static const NorwendData::IconData& SelfIconData();

    Enemy GetEnemyGroupPlayerByDefenseID(std::uint32_t defensePlayerId) const;  // null when there is none
    Enemy GetEnemyGroupPlayerByObjectID(std::uint32_t objectID) const;
    FieldEffect GetFieldEffectInfo(std::uint32_t defensePlayerId) const;

    // ---- Requests
    void RequestWarMenuOpen();             // tells the player when the war isn't open to him yet
    void RequestWarData(bool isOpenMenu);  // the menu opens with the answer
    static void RequestWarSituationWIndow();
    void RequestWarRoundStart();  // asks who is in a party to leave it first
    void RequestGroupMemberInfo(std::uint32_t group);
    void RequestMemberDefenseTeamDeck(std::uint32_t defensePlayerId);
    void ReuqestBattleJoin();  // with the touched enemy
    void RequestExitWarArea();
    void SendRequestGetCurrentFieldSituation();

    // ---- Calls from the field and its feed
    // May change the music of the area before it is built.
    void OnInitializeWarArea(const Network::mission_protocol::war_area_initialize_struct& war,
                             Network::mission_protocol::area_data_struct& area);
    void OnAreaInitialize();  // an ordinary area
    void OnFinishInitializeArea();
    void OnSendBlockObjectTouch(const Zoz::SelfPlayerFieldData& from, const Zoz::FieldObjectData& to);
    void OnClickWarStartEntryFeed() { RequestWarMenuOpen(); }
    static void OnClickWarEndMatching();
    void UpdateAllyCharactersCount(const Group& group);
    void UpdateEnemyCharactersCount(const Group& group);

    // ---- Defence decks and the attack team (WarFormations.cpp)

    Formation DefenseTeam;               // as the server has it; null until the player has entered
    Formation EditDefenseTeam;           // a copy to change
    Formation AttackFormation;           // null until it is first asked for
    Serials ParticipatedCharacaterList;  // who has fought already

    bool IsCanDefenseTeamEdit() const { return IsEntryPreiod() && IsEntried; }
    std::uint32_t DefenseDeckCountMax() const;
    void RequestEntry();  // with decks that the game makes
    void RequestEditDefenseTeamDeck();
    Serials GetRegisteredDefenseTeamCharacterSerials(bool isEditMode) const;
    std::uint32_t GetDefenseTeamCharacterMaxCount(bool isEditMode) const;
    static bool IsDefenseDeckFilled(const Formation& formation);  // somebody is in each
    static Formation CopyBattleFormation(const Formation& formation);
    static Deck ConvBattleFormationTeamToDefenseDeckStruct(const BattleFormationTeam& team);

    bool IsCharacterUsed(std::uint32_t serial) const;
    Formation GetAttackFormation();                     // null when no team can be made
    Ptr<BattleFormationTeam> GetAttackFormationTeam();  // likewise
    void UpdateAttackTeamFormation(const Formation& battleFormation);
    void RemoveDeck();            // all but its leader
    bool SetRecommandTeamDeck();  // false when nobody can lead
    // Answers the server's question whether to fight: enum_response_war_team_confirm. False when nothing was sent.
    bool RequestStartBattle(std::uint32_t battleStartState);

    // ---- Texts and tables

    static std::string SpeciesLabel(Species species);
    static std::string GetTeamNameWithWorld(const Group& group);
    static std::string GetBattleRecordString(std::uint32_t winCount, std::uint32_t loseCount);
    static std::string GetBattleRecordString2(std::uint32_t winCount, std::uint32_t loseCount);
    static std::string GetRemaingingPeopleString(std::uint32_t currently, std::uint32_t max);
    static std::string GetRankingString(std::uint32_t ranking);
    static std::string GetPeopleCountString(std::uint32_t count);
    static std::string GetWarFieldMapEnemyNumberSpriteName(std::uint32_t number);
    static std::string GetWarSpeciesBannerSpriteName(Species species);
    static Color GetWarSpeciesBannerLabelEffectColor(Species species);
    static bool UpdateChatEnable();  // the war's chat is open to the player
    static Ptr<const NorwendData::WarTableData> GetWarTableData(std::uint32_t code);
    static NorwendData::List<NorwendData::WarWinRewardTableData> GetWarWinRewardTableData(std::uint32_t code);
    static NorwendData::List<NorwendData::WarOrderRewardTableData> GetWarOrderRewardTableData(std::uint32_t code);
    static NorwendData::List<NorwendData::WarSpeciesRewardTableData> GetWarSpeciesRewardTableData(std::uint32_t code);

private:
    using Groups = std::vector<Group>;
    using SelfInformation = Network::mission_protocol::war_self_information_struct;
    using Situation = Network::mission_protocol::war_round_situation_struct;
    using EffectRecords = std::vector<WarFieldEffectInfo::Record>;
    using EnemyCounts = Network::mission_protocol::war_field_enemy_count_struct;
    using EnemyRecords = std::vector<Network::mission_protocol::war_field_enemy_information_struct>;
    using AllyRecords = std::vector<WarModelAllyPlayerInfo::Record>;
    using Members = std::vector<Network::mission_protocol::war_group_member_struct>;
    using PlayerRecord = Network::mission_protocol::war_player_record_struct;
    using SpeciesRecords = std::vector<Network::mission_protocol::war_species_information_struct>;
    using OtherPlayers = std::vector<Network::mission_protocol::war_other_player_result_struct>;

    void OnRecvUpdateRoundSituation(const Situation& situation);
    void OnRecvUpdateSelfInfo(const SelfInformation& self);
    void RcvWarUpdateFieldEffect(const EffectRecords& effects);
    void RcvWarUpdateFieldEnemyCount(const EnemyCounts& counts);
    void RecvWarUpdateFieldEnemyInformation(const EnemyRecords& enemies);
    void OnRecvWarUpdateFieldAllyInformation(const AllyRecords& allies);
    void OnRecvWarBattleInitialize(const Network::mission_protocol::battle_initialize_base_struct& battle,
                                   const Network::mission_protocol::battle_self_playerinformation_struct& self,
                                   const Network::mission_protocol::battle_join_info_struct& joinInfo);
    void OnRecvResponseWarTopInformation(std::uint32_t warCode, std::uint32_t round, std::uint32_t isEntry,
                                         std::uint32_t isChangeDeck, const SpeciesRecords& species,
                                         const Network::mission_protocol::war_time_information_struct& times,
                                         const Groups& selfGroup, const Groups& enemyGroup, std::uint32_t phase,
                                         const Decks& decks, std::uint64_t selfScore, const PlayerRecord& record);
    void OnRecvResponseGetCurrentFieldSituation(const MiniMap& attack, const MiniMap& defence);
    void OnRecvResponseWarUpdateDefenseDeck(std::uint32_t result, const Decks& decks);
    void OnRecvResponseWarGroupMember(const Members& members);
    void OnRecvResponseWarDefenseDeckInformation(const Network::mission_protocol::war_deck_detail_struct& deck);
    void OnNotifyRecvWarRoundEnd();
    void OnRecvOpenWarTeamConfirm(const Network::mission_protocol::war_enemy_detail_struct& enemy, bool isInBattle);
    void OnRecvResponseWarRoundIntervalResult(const Group& self, const Group& enemy, std::uint64_t selfScore,
                                              const OtherPlayers& others);
    void OnRecvResponseWarRoundResult(const Group& self, const Group& enemy, std::uint64_t selfScore,
                                      const OtherPlayers& others);
    void OnRecvResponseWarSeasonResult(const SpeciesRecords& species, const Group& self, const Group& enemy,
                                       std::uint64_t selfScore, const OtherPlayers& others);

    // What opens windows (ui/features/war/WarModelWindows.cpp).
    static void OpenMenu();
    static void AskToFight(const Enemy& enemy, bool isInBattle);
    static void ShowMembers(const std::string& group, Species species, const Members& members);
    static void ShowDefenseDeck(const WarModelEnemyPlayerInfo& info);
    static void ShowRound(bool isOver, const Group& self, const Group& enemy, std::uint64_t selfScore,
                          const OtherPlayers& others, const Callback<>& onClose = {});
    static void ShowSeason(const SpeciesRecords& species, const Group& self);

    void SetWar(std::uint32_t code);
    void SetAllyGroup(const Group& group);
    void SetEnemyGroup(const Group& group);
    void SetRecord(const PlayerRecord& record);
    void OnWarUpdateFieldEnemyInformation(const EnemyRecords& enemies);
    void WarUpdateFieldEffect(const EffectRecords& effects);
    void InitGlobalCondition();
    void SendWarStart();
    void RegisterDecks(const Decks& decks);
    bool ResetDecks(const Decks& decks);
    void SendFromCharacterWindow();  // which shows the defence team for a moment
    void SendDecks(Decks decks);
    void OnAttackTeamChanged();

    bool isNowWarMode_ = false;
    bool isRequestOpenMenu_ = false;                  // with the next top information
    bool isCallFirstTimeNotificationInArea_ = false;  // once the area is there
};

}  // namespace Norwend::Models
