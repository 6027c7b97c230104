/*
 * Lists the bosses of the boss table and shows, for the one selected, the ranking of its previous
 * schedule. Setup resets the ranking list and fills the boss list; OnShown subscribes to the
 * selection, and each change looks up the schedule and hands it to the ranking list, which does
 * the asking itself.
 */
#include "UIDailyBossRankingHistoryWindow.h"

#include "UIDailyBossRankingList.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/BossType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DailyBossData.h"
#include "masterdata/DailyBossScheduleData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIDailyBossRankingHistoryBossListCell);
COMPONENT(UIDailyBossRankingHistoryBossList);
COMPONENT(UIDailyBossRankingHistoryWindow);

using namespace Norwend::Zoz;

// Type is worked out from the member Code, so Code has to stay declared before Type in the struct.
UIDailyBossRankingHistoryBossListCellData::UIDailyBossRankingHistoryBossListCellData(
    const NorwendData::DailyBossData& boss)
    : Code(boss.code), Type(DailyBossTableHelper::TypeOf(Code)) {
    // Without a character the row keeps an empty name and a default icon, but its code and type
    // are set, so its ranking can still be looked up.
    const auto character = CharacterTableHelper::GetCharacterData(boss.libraryCharacterCode);
    if (!character)
        return;
    Name = character->name.Str();
    Icon = OrEmpty(OrEmpty(character->personData).icon);
    // Must follow the assignment above, which replaces the whole icon, its type included.
    Icon.type = GameSettingsHelper::DailyBossIconType();
}
void UIDailyBossRankingHistoryBossListCell::Draw(const Row& row) {
    nameLabel->text = row.Data.Name;
    icon->Set(row.Data.Icon);
}

void UIDailyBossRankingHistoryWindow::OnShown() {
    Follow(bossList->OnSelectingItemsChanged, &UIDailyBossRankingHistoryWindow::OnSelectingBossChanged);
}
void UIDailyBossRankingHistoryWindow::Setup() {
    rankingList->BeginWithPlayers();
    std::vector<UIDailyBossRankingHistoryBossListCellData> bosses;
    for (const auto& boss : DailyBossTableHelper::DailyBossTable())
        bosses.emplace_back(boss);
    // Refuses to let go of the selected boss: with code 5 selected, the answer for 5 is false and
    // for 6 true. So a second click does not leave the ranking without a boss.
    bossList->CanDeselect = {this, [this](const UIDailyBossRankingHistoryBossListCellData& boss) {
                                 const auto selected = bossList->SelectingItems();
                                 return selected.empty() || selected.front().Code != boss.Code;
                             }};
    bossList->Setup(bosses, 1, 0);
}
void UIDailyBossRankingHistoryWindow::OnSelectingBossChanged() {
    const auto selected = bossList->SelectingItems();
    if (selected.empty())
        return;
    const auto& boss = selected.front();
    const auto schedule =
        DailyBossTableHelper::GetPreviousScheduleData(Norwend::GameTime::UnixTimeNow(), boss.Code, boss.Type);
    // Without a previous schedule the key is 0, and the ranking list then shows its "no data"
    // label instead of asking.
    rankingList->Show({.type = boss.Type,
                       .key = schedule ? schedule->code : 0,
                       .begin = GameSettingsHelper::DailyBossRankingHistoryRangeBegin(),
                       .end = GameSettingsHelper::DailyBossRankingHistoryRangeLast()});
}
