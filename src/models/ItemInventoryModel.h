#pragma once
#include "models/BattleFormation.h"
#include "models/CardInventoryInfo.h"
#include "models/CharacterInventoryInfo.h"
#include "models/InventoryFilterModel.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/OtherItemInventoryInfo.h"
#include "models/StackItemInventoryInfo.h"

namespace Norwend::Models {

// Everything that the player owns, as the server last told it.
class ItemInventoryModel : public Model<ItemInventoryModel> {
public:
    template <class T>
    using List = std::vector<Shared<T>>;
    using Characters = OrderedMap<std::uint32_t, Shared<CharacterInventoryInfo>>;   // by serial
    using Accessories = OrderedMap<std::uint32_t, Shared<AccessoryInventoryInfo>>;  // by slot
    using Equipments = OrderedMap<std::uint64_t, Shared<EquipmentInventoryInfo>>;   // by code
    using StackItems = OrderedMap<std::uint64_t, Shared<StackItemInventoryInfo>>;   // by code
    using Cards = OrderedMap<std::uint32_t, Shared<CardInventoryInfo>>;             // by serial
    using OtherItems = OrderedMap<std::uint32_t, Shared<OtherItemInventoryInfo>>;   // by serial

    Characters CharacterInventoryInfoDic;
    Accessories AccessoryInventoryDic;
    Equipments EquipmentInventoryInfoDic;
    StackItems StackItemInventoryInfoDic;
    OtherItems OtherItemInventoryInfoDic;
    Cards CardInventoryDic;

    // The whole map, then what was updated and what is new.
    Event<const Characters&, const List<CharacterInventoryInfo>&, const List<CharacterInventoryInfo>&>
        OnUpdateCharacterInventoryInfo;
    Event<const List<AccessoryInventoryInfo>&> OnUpdateAccessoryInventoryInfo;
    Event<const Equipments&, const Shared<EquipmentInventoryInfo>&> OnUpdateEquipmentInventoryInfo;
    // After each message with changes: the first new thing, if there is one.
    Event<Ptr<const ItemInventoryInfo>> OnInventoryUpdated;

    Shared<CharacterInventoryInfo> GetCharacterFromBase(std::uint64_t baseCharacterCode) const;
    std::vector<Shared<CharacterInventoryInfo>> GetCharactersFromBase(std::uint64_t baseCharacterCode) const;
    // By serial; null when it isn't owned.
    Shared<CharacterInventoryInfo> GetCharacterFromSerial(std::uint32_t serial) const;
    Shared<CardInventoryInfo> GetCardInfo(std::uint32_t serial) const;

    Shared<CharacterInventoryInfo> GetAvatar(std::optional<std::int32_t> species = {}) const;
    std::uint32_t GetCurrentStyleCharacterSerial(std::uint64_t originalBaseCode) const;  // 0: none is chosen

    std::int32_t GetPossessionCount(std::uint64_t itemCode) const;
    std::uint32_t GetPossessionCountByRarity(std::uint32_t rarity) const;
    std::uint32_t GetCumulativeItemCount(std::uint64_t itemCode) const;  // all that were ever collected
    bool IsPossenssion(std::int32_t token, std::uint64_t flagIndex, std::int32_t flagBitCount) const;
    std::uint32_t GetItemCountByToken(std::int32_t token) const;  // of stacked items
    std::uint32_t GetGoldCount() const;
    static std::uint32_t GoldLimit();
    void UpdateAllNorwendEquipmentStatuses();  // which parts, bodies and covers are in use
    std::uint32_t GetStoneCount() const;
    std::string GetStoneClassificationText() const;  // how many were paid for
    bool IsSellable(std::uint64_t price) const;      // the gold would not be too much
    bool HasEnoughGold(std::uint64_t gold) const;
    bool HasEnoughItem(std::uint64_t itemCode, std::uint32_t count) const;
    bool IsReinForceNorwendParts(std::uint32_t serial) const;  // or a facility

    // ---- Lists of characters

    enum class InventorySortKey {
        None,
        Default,
        Level,
        LevelDesc,
        Rarity,
        RarityDesc,
        BattlePower,
        BattlePowerDesc,
        Name,
        NameDesc,
        DeckCost,
        DeckCostDesc,
        ItemCode,
        ItemCodeDesc,
        Count,
        CountDesc,
        Equipment,
        EquipmentDesc,
        InTeamDeck,
        InTeamDeckDesc,
        Cost,
        CostDesc,
        Campaign,
        CampaignDesc,
        GetedAt,
        GetedAtDesc,
        EnigmaScoreUp,
        EnigmaScoreUpDesc,
        EnigmaStamina,
        EnigmaStaminaDesc,
        HP,
        HPDesc,
        Defense,
        DefenseDesc,
        SpeedCorrection,
        SpeedCorrectionDesc,
        Attack,
        AttackDesc,
        MagicAttack,
        MagicAttackDesc,
        MagicDefense,
        MagicDefenseDesc,
        DefaultDesc
    };
    // What a list is for.
    enum class InventorySortType {
        Default,
        RecycleMonster,
        CharacterEvolution,
        CharacterLimitBreak,
        CharacterEquipment,
        CharacterLevelUp,
        Training,
        MonsterDischarge,
        ArenaAtk,
        ArenaDefense,
        RegulationBattle,
        EventTrade
    };
    // Those of the list that pass the filter, in the order of the key; a tutorial clears parts of the filter. `isSelf`:
    // the player's own characters. The battle is that of RegulationBattle.
    List<CharacterInventoryInfo> GetSortedCharacters(const List<CharacterInventoryInfo>& list, InventorySortKey sortKey,
                                                     Ptr<InventoryFilterModel::CharacterFilter> filter, bool isSelf,
                                                     InventorySortType sortType = {},
                                                     std::uint32_t battleCode = 0) const;
    List<CharacterInventoryInfo> SortedCharacterInventoryInfoDic(InventorySortKey sortKey, bool isFilter,
                                                                 InventorySortType sortType = {},
                                                                 std::uint32_t battleCode = 0) const;
    static bool IsDescending(InventorySortKey sortKey);
    std::optional<std::int32_t> TemporaryTutorialCharacterSpeciesSortKey;  // a tutorial wants these in front
    Ptr<const BattleFormation> GetBattleFormation() const;                 // of the moment
    bool IsEvolvableCharacter(std::uint32_t serial) const;
    std::uint32_t GetAnimaCount(std::uint64_t animaCode) const;

    using EffectTypes = std::vector<std::uint32_t>;
    using SkillCodes = std::vector<std::uint64_t>;
    static bool IsFilteringCharacter(const CharacterInventoryInfo& character,
                                     const InventoryFilterModel::CharacterFilter& filter);  // true: it passes
    bool IsExistFilteringCharacter(Ptr<const InventoryFilterModel::CharacterFilter> filter) const;
    // Of what a character is and has now, or (`isAll`) of all that it could have.
    static EffectTypes GetAbnormalConditionSkillEffectTypes(bool isAll, const CharacterInventoryInfo& character);
    static EffectTypes GetAbnormalConditionrResistanceEffectTypes(bool isAll, const CharacterInventoryInfo& character);
    static EffectTypes GetPossenssionCostumeEffectType(bool isAll, const CharacterInventoryInfo& character);
    static EffectTypes GetCostumeEffectType(const Zoz::Rows<NorwendData::CostumeTableData>& costumes);
    static EffectTypes GetPassiveSkillEffectType(bool isAll, const CharacterInventoryInfo& character);
    static SkillCodes GetCurrentCharacterSkillActionCodes(const CharacterInventoryInfo& character);
    static SkillCodes GetAllCharacterSkillActionCodes(std::uint64_t baseCharacterCode);
    // Some skill has one of the chosen ranges, numbers of hits, kinds of damage or attributes.
    static bool IsSkillDetailFiltering(const InventoryFilterModel::CharacterFilter& filter,
                                       const CharacterInventoryInfo& character);
    static constexpr std::uint32_t AbnormalConditionResistanceEffectTypeBit = 2;

    // ---- Equipment

    Shared<EquipmentInventoryInfo> FindEquipment(std::uint64_t itemCode) const;
    std::uint32_t EquipmentCountOf(std::uint64_t itemCode) const;
    std::uint32_t EquipmentCount() const;  // of all kinds
    static std::uint32_t EquipmentLimit();
    // For one of its slots or for any.
    List<EquipmentInventoryInfo> GetCharacterSelectableAuxiliaryEquipment(const CharacterInventoryInfo& character,
                                                                          std::optional<std::uint8_t> slot = {}) const;
    // False without a connection.
    bool SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot, std::uint32_t index,
                                       std::uint64_t itemCode);
    bool SendMultiUnlockAuxiliaryEquipmentIndexRequest(
        std::uint32_t characterSerial, const std::vector<Network::mission_protocol::aux_unlock_struct>& unlocks);
};

}  // namespace Norwend::Models
