/*
 * Joins a boss row and its difficulty row, from either the daily or the legendary tables, into one
 * record that no longer depends on the kind of boss. Find picks the tables, and Make does the
 * joining for both.
 */
#include "BossInfo.h"

#include "masterdata/BossType.h"
#include "masterdata/DailyBossData.h"
#include "masterdata/DailyBossDifficultyData.h"
#include "masterdata/LegendaryBossData.h"
#include "masterdata/LegendaryBossDifficultyData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Characters.h"
#include "models/UITextAnalysis.h"

using namespace Norwend::Zoz;
using NorwendData::BossType;

// The two boss rows name their character code differently, so the caller passes the member to
// read.
template <class Boss, class Difficulty>
static std::optional<BossInfo> Make(Ptr<const Boss> boss, Ptr<const Difficulty> difficulty, std::uint64_t Boss::*who) {
    // Both rows are required. A missing character or battle still gives a result, with a null
    // pointer in it.
    if (!boss || !difficulty)
        return std::nullopt;
    return BossInfo{.name = difficulty->name.Str(),
                    .description = UITextAnalysis::Analysis(boss->description.Str()),
                    .character = CharacterTableHelper::GetCharacterData((*boss).*who),
                    .battle = BattleTableHelper::GetBattleTableData(difficulty->battleCode)};
}
std::optional<BossInfo> BossInfo::Find(BossType type, std::uint32_t code, NorwendData::BossDifficulty difficulty) {
    if (type == BossType::Daily || type == BossType::Weekly)
        return Make(DailyBossTableHelper::GetDailyBossData(code),
                    DailyBossTableHelper::GetDailyBossDifficultyData(code, difficulty),
                    &NorwendData::DailyBossData::libraryCharacterCode);
    // Any type other than daily and weekly is looked up here.
    return Make(LegendaryBossTableHelper::GetBossData(code),
                LegendaryBossTableHelper::GetBossDifficultyData(code, difficulty),
                &NorwendData::LegendaryBossData::libraryCode);
}
