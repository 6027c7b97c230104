#pragma once

namespace Norwend::Models {

// In which order the player sees his characters, and lists of other things. Each key but the default is followed by its
// opposite.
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
    Expiration,
    ExpirationDesc,
    UseStamina,
    UseStaminaDesc,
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

}  // namespace Norwend::Models
