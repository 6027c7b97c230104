/*
 * Declares the card lookups, the level arithmetic and the blessing rules as static functions
 * without state. Level questions take a levelCode, which names the table of experience steps a
 * card follows, together with its current experience. Blessing questions come in two forms: by
 * code, reading the loaded tables, or on rows the caller already has, with both forms sharing the
 * same judgement.
 */
#pragma once
#include "masterdata/BlessingChecklist.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// Cards: their levels, parameters and blessings. Code 0 means none throughout.
struct CardTableHelper {
    // Returns a reference into PartialData2, as the accessors below do, so the table isn't copied
    // and the database has to outlive its use.
    static const auto& CardTable() { return Tables().PartialData2->CardTable; }
    static const auto& CardLevelTable() { return Tables().PartialData2->CardLevelTable; }
    static const auto& CardBlessingTable() { return Tables().PartialData2->CardBlessingTable; }
    static const auto& CardBlessingTriggerTable() { return Tables().PartialData2->CardBlessingTriggerTable; }
    static const auto& CardBlessingTargetTable() { return Tables().PartialData2->CardBlessingTargetTable; }
    static const auto& CardLimitBreakCostTable() { return Tables().PartialData2->CardLimitBreakCostTable; }
    static const auto& CardParameterTable() { return Tables().PartialData2->CardParameterTable; }
    static const auto& CardGlowTable() { return Tables().PartialData2->CardGlowTable; }
    static const auto& CardParamBonusTable() { return Tables().PartialData2->CardParameterBonusTable; }
    static const auto& CardAttributeBonusTable() { return Tables().PartialData2->CardAttributeBonusTable; }
    static const auto& CardRefinePointTable() { return Tables().PartialData2->CardRefinePointTable; }
    // The level reported when experience or levelCode is 0, or while the first step isn't reached.
    static constexpr std::uint32_t INIT_LEVEL = 1;

    static Ptr<const NorwendData::CardData> GetCardData(std::uint64_t code);
    // Finds a row by its level; GetCardLevel goes the other way, from experience to level.
    static Ptr<const NorwendData::CardLevelData> GetCardLevelData(std::uint32_t levelCode, std::uint32_t level);
    static Ptr<const NorwendData::CardParameterData> GetCardParameterData(std::uint32_t paramCode);
    static Ptr<const NorwendData::CardParameterBonusData> GetCardParameterBonusData(std::uint32_t code);
    // The attribute None has no bonus and gives null.
    static Ptr<const NorwendData::CardAttributeBonusData> GetCardAttributeBonusData(
        NorwendData::CardAttribute attribute);
    static Ptr<const NorwendData::CardRefinePointData> GetCardRefinePointData(std::uint32_t refineCode);
    // Pass the current count of limit breaks, as it is compared with the rows unchanged. An empty
    // result means no row has that count.
    static Rows<NorwendData::CardLimitBreakCostData> GetNextLimitBreakCost(std::uint32_t costCode,
                                                                           std::uint32_t limitbreakCount);
    static NorwendData::List<NorwendData::CardGlowData> GetCardGlowDataList(std::uint32_t glowCode);
    // Gives 1 rather than an error when the code or the level has no row.
    static float GetGlowMagnification(std::uint32_t glowCode, std::uint32_t level);

    // By experience. A limit of 0 is the end of the level's own table.
    static std::uint32_t GetCardLevel(std::uint32_t levelCode, std::uint32_t exp, std::uint32_t limitLevel);
    // From 0 to 1, the share of the way from the level reached to the next one. At the limit it is
    // 1, not 0.
    static float GetNextLevelUpExpGauge(std::uint32_t levelCode, std::uint32_t exp, std::uint32_t limitLevel);
    // The most experience that is still of use before maxLevel; 0 once that level is reached or if
    // it has no row. Unlike the two functions above, it doesn't take 0 for the end of the table,
    // as there is no row for level 0 to find.
    static std::uint32_t CanGetExp(std::uint32_t levelCode, std::uint32_t currentExp, std::uint32_t maxLevel);

    // A blessing works when the team meets its trigger, on the characters that are its targets.
    static Ptr<const NorwendData::CardBlessingData> GetCardBlessingData(std::uint32_t blessingCode);
    // A blessing is judged in two independent steps: the trigger looks at the team as a whole, the
    // target at one character at a time.
    static Ptr<const NorwendData::CardBlessingTriggerData> GetCardBlessingTriggerData(std::uint64_t triggerCode);
    static Ptr<const NorwendData::CardBlessingTargetData> GetCardBlessingTargetData(std::uint64_t targetCode);
    static BlessingChecklist CreateBlessingTriggerCheckList(std::uint32_t triggerCode);
    static BlessingChecklist CreateBlessingTargetCheckList(std::uint32_t targetCode);
    // Judges one property of one character. The last argument matters only when the list is empty.
    static bool CheckBlessingSingle(const std::vector<BlessingCheck>& list, std::uint32_t value, bool isAndJudge);
    // Code 0 or a code without a row isn't met, while a row without checks is.
    static bool CheckBlessingTrigger(std::uint32_t triggerCode, const std::vector<std::uint64_t>& characterCodes);
    static bool CheckCardBlessingTarget(std::uint32_t targetCode, std::uint64_t characterCode);
    // The same, whosever tables the rows are from.
    static bool IsMetBy(const NorwendData::CardBlessingTriggerData& trigger,
                        const Rows<NorwendData::CharacterData>& team);
    // The character may be null; it is then helped only if the target has no checks.
    static bool Helps(const NorwendData::CardBlessingTargetData& target,
                      Ptr<const NorwendData::CharacterData> character);
    // Distinct main blessings among the cards that share a library code.
    static Rows<NorwendData::CardBlessingData> GetBlessingVariations(std::uint64_t libraryCode);
};

}  // namespace Norwend::Zoz
