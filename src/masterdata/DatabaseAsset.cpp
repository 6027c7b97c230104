/*
 * Holds the parsed master data and answers look-ups in it. Deserialize parses two files and hands
 * them to Take, which points `Database` and `Database2` at their roots, retires the files held so
 * far and raises OnDatabaseUpdated. A third file, loaded by the coroutine LoadDramaTable, stands
 * in for the drama table until the next data arrives. `generation_` ties these together: it grows
 * with each data taken, so a load that waited can tell that its world is gone. Rows are handed out
 * as pointers or references into the files' memory, not as copies.
 */
#include "DatabaseAsset.h"

#include "engine/Contains.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BlockData.h"
#include "masterdata/ColosseumPlacementData.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaFile.h"
#include "masterdata/DropData.h"
#include "masterdata/EffectData.h"
#include "masterdata/ItemCategoryData.h"
#include "masterdata/KNOCKBACK_DATA.h"
#include "masterdata/MapInfo.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/NorwendProductLevelData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidLotteryPosition.h"
#include "masterdata/Rows.h"
#include "masterdata/WeatherData.h"
#include "masterdata/WireReader.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Stories.h"

namespace Norwend::Zoz {

using namespace NorwendData;

namespace {

// A drama series travels alone: the rows of each drama by its code.
struct DramaRows {
    Map<std::int32_t, List<DramaData>> rows;
};
const WireField kDramaFields[] = {MakeField<decltype(DramaRows::rows)>(1, "rows", offsetof(DramaRows, rows), false)};
// The root that ReadFile builds by this description is a DramaRows, which DramaTable relies on
// when it casts.
const RecordType kDramaFileType{
    "DramaData", sizeof(DramaRows), &Start<DramaRows>, kDramaFields, 1, nullptr, 0, true, 0, 0};

// The tables inside a missing container are empty, not missing.
template <class T>
void Complete(Ptr<const T>& container) {
    // `kStart<T>` is one shared constant, so pointing at it gives the container no owner and
    // nothing to free.
    if (!container)
        container = &kStart<T>;
}

// Windows, models and routines are in the middle of something with rows while the player logs in anew: what was
// replaced lives until the next is.
std::unique_ptr<LoadedFile> fileBefore, file2Before, dramaBefore;

// Keeps exactly one step back: what was in `before` is freed when `file` moves there. A null
// `next` only retires the current file.
void Replace(std::unique_ptr<LoadedFile>& file, std::unique_ptr<LoadedFile>& before, std::unique_ptr<LoadedFile> next) {
    // Without this test a null `file` would wipe `before`. After Clear the current file is null
    // while `before` holds world A; taking world B must leave A alive, and only the replacement
    // after that frees it.
    if (file)
        before = std::move(file);
    file = std::move(next);
}

}  // namespace

DatabaseAsset::DatabaseAsset() : Database(&kStart<NorwendDatabase>), Database2(&kStart<NorwendDatabase2>) {
    // Goes through Take, so `generation_` is already 1 when the constructor ends.
    Clear();
}

DatabaseAsset& DatabaseAsset::GetInstance() {
    static DatabaseAsset instance;
    return instance;
}

Event<>& DatabaseAsset::OnDatabaseUpdated() {
    // Kept outside the instance, so that subscribing doesn't construct the database.
    static Event<> event;
    return event;
}

void DatabaseAsset::Deserialize(std::string norwendData, std::string norwendData2) {
    // The same bytes again: the parsed rows stay, pointers to them remain valid and no event is
    // raised. Testing `file_` alone is enough before `file2_` is used, because Take and Clear set
    // and reset the two together.
    if (file_ && file_->bytes == norwendData && file2_->bytes == norwendData2) {
        Replace(drama_, dramaBefore, nullptr);  // its file may be another
        loadedDramaSeries_ = -1;
        // Makes a LoadDramaTable that is still waiting drop its result, as after a real change.
        ++generation_;
        return;
    }
    auto file = ReadFile(NorwendDatabaseType, std::move(norwendData));
    auto file2 = ReadFile(NorwendDatabase2Type, std::move(norwendData2));
    Take(std::move(file), std::move(file2));
}

// The roots are cast without a check, so `file` must hold a NorwendDatabase and `file2` a
// NorwendDatabase2. Order matters: the containers are completed before anyone can reach the new
// root.
void DatabaseAsset::Take(std::unique_ptr<LoadedFile> file, std::unique_ptr<LoadedFile> file2) {
    auto* root = static_cast<NorwendDatabase*>(file->root);
    Complete(root->PartialData);
    Complete(root->PartialData2);
    Complete(root->PartialData3);
    Complete(root->PartialDataKVB);
    Database = root;
    Database2 = static_cast<const NorwendDatabase2*>(file2->root);
    // Moving the owner doesn't move the root, so the pointers set above stay right.
    Replace(file_, fileBefore, std::move(file));
    Replace(file2_, file2Before, std::move(file2));
    Replace(drama_, dramaBefore, nullptr);
    loadedDramaSeries_ = -1;
    ++generation_;
    // Comes last, so that listeners already see the new tables and generation, while the rows just
    // replaced are still alive in the files kept back.
    OnDatabaseUpdated().Raise();
}

void DatabaseAsset::Clear() {
    auto empty = std::make_unique<LoadedFile>();
    // Static, because `Database` goes on pointing here after the LoadedFile around it is gone.
    static NorwendDatabase root;
    empty->root = &root;
    auto empty2 = std::make_unique<LoadedFile>();
    static NorwendDatabase2 root2;
    empty2->root = &root2;
    Take(std::move(empty), std::move(empty2));
    // Null makes Initialized false and keeps Deserialize from comparing with the empty file, so
    // the next data is always parsed, even if it equals the data from before Clear.
    file_ = nullptr;
    file2_ = nullptr;
}

const Map<std::int32_t, List<DramaData>>& DatabaseAsset::DramaTable() const {
    // The loaded series replaces the whole table and isn't merged: a drama of another series is
    // not looked up in the world's own table meanwhile.
    return drama_ ? static_cast<const DramaRows*>(drama_->root)->rows : Database->DramaTable;
}

Routine DatabaseAsset::LoadDramaTable(std::int32_t dramaCode) {
    const std::int32_t series = DramaTableHelper::GetDramaSeries(dramaCode);
    if (series == loadedDramaSeries_)
        co_return;
    // Remembered before the wait, since Take or Deserialize may run before the file arrives.
    const int world = generation_;
    // Shared with the fetch, which fills it in while this coroutine is suspended.
    const auto file = std::make_shared<DramaFile>();
    co_await FetchDramaFile(series, file);
    if (!file->text || world != generation_)
        co_return;  // missing, or of a world that was left meanwhile
    // ReadFile runs before Replace is entered, so if it throws, the old drama rows and
    // `loadedDramaSeries_` stay as they were and the series can be asked for again.
    Replace(drama_, dramaBefore, ReadFile(kDramaFileType, file->text->bytes));
    loadedDramaSeries_ = series;
}

// ---- Look-ups

const MapInfo& DatabaseAsset::GetMapInfo(std::uint32_t id) const {
    // Here and in the look-ups below, a returned reference falls back to the shared start record
    // when the row is missing, while a returned Ptr is null.
    return OrEmpty(FirstRow(Database->MapTable, &MapInfo::id, id));
}

// Takes the first block of the map in file order, then the area whose `code` field matches,
// whatever key that area has in its table.
DatabaseAsset::AreaBlock DatabaseAsset::GetFirstAreaBlockDataFromMapInfo(std::uint32_t mapId) const {
    for (const auto& [code, block] : Database->BlockTable)
        if (block && block->mapId == mapId) {
            const std::uint32_t areaCode = block->areaCode;
            for (const auto& [key, area] : Database->WorldAreaTable)
                if (area && area->code == areaCode)
                    return {area, block};
            // The first block decides even without an area; later blocks of the same map aren't
            // tried.
            return {nullptr, block};
        }
    return {};
}

std::vector<Ptr<const WeatherData>> DatabaseAsset::GetWeatherDataList(std::int32_t code, std::int32_t typeId) const {
    std::vector<Ptr<const WeatherData>> found;
    // An unknown code gives an absent list, which loops zero times. The list is only a view, so
    // the addresses taken here outlive it.
    for (const WeatherData& row : Database->WeatherTable.Find(code))
        if (static_cast<std::int32_t>(row.typeId) == typeId)
            found.push_back(&row);
    return found;
}

const NorwendTableData& DatabaseAsset::GetNorwendTableData(std::uint64_t code) const {
    return OrEmpty(Database->NorwendTable.Find(code));
}
const NorwendPartsData& DatabaseAsset::GetNorwendPartsData(std::uint64_t code) const {
    return OrEmpty(Database->NorwendPartsTable.Find(code));
}
Ptr<const NorwendFacilityData> DatabaseAsset::GetNorwendFacilityData(std::uint64_t code) const {
    return Database->NorwendFacilityTable.Find(code);
}

// Picks the row with the highest `totalExp` that is not above the given experience, in whatever
// order the table lies. With rows at 0, 100 and 300, 250 gives the row at 100 and 300 the one at
// 300. Null if every row is above.
Ptr<const NorwendLevelTableData> DatabaseAsset::GetNorwendLevelData(std::uint32_t totalExperience) const {
    Ptr<const NorwendLevelTableData> best;
    for (const auto& [level, row] : Database->NorwendLevelTable)
        if (row && row->totalExp <= totalExperience && (!best || row->totalExp > best->totalExp))
            best = row;
    return best;
}

const NorwendProductLevelData& DatabaseAsset::GetNorwendProductLevelData(std::uint32_t level) const {
    return OrEmpty(Database->NorwendProductLevelTable.Find(level));
}
const BattleTableData& DatabaseAsset::GetBattleData(std::uint32_t code) const {
    return OrEmpty(Database->BattleTable.Find(code));
}
const BattleFormationTableData& DatabaseAsset::GetBattleFormationData(std::uint64_t code) const {
    return OrEmpty(Database->BattleFormationTable.Find(code));
}
const EffectData& DatabaseAsset::GetEffectData(std::uint32_t code) const {
    return OrEmpty(Database->EffectTable.Find(code));
}
const DropData& DatabaseAsset::GetDropData(std::uint64_t code) const {
    return OrEmpty(Database->DropTable.Find(code));
}
const ItemCategoryData& DatabaseAsset::GetItemCategoryData(std::uint64_t materialType) const {
    return OrEmpty(Database->ItemCategoryTable.Find(materialType));
}
const RaidData& DatabaseAsset::GetRaidData(std::uint64_t code) const {
    return OrEmpty(Database->RaidTable.Find(code));
}

Ptr<const RaidData> DatabaseAsset::GetRaidDataByMonseterCode(std::uint32_t monsterCode) const {
    for (const auto& [code, row] : Database->RaidTable)
        if (row && row->monsterCode == monsterCode)
            return row;
    return nullptr;
}

std::vector<std::uint32_t> DatabaseAsset::GetRaidHistoryMonsterCode(std::uint32_t monsterType) const {
    std::vector<std::uint32_t> codes;
    // The row's type is rounded down to its hundred, so 312 is found under 300. `monsterType` must
    // itself be a multiple of 100, or nothing matches. Each monster code is listed once, where it
    // first appears.
    for (const auto& [code, row] : Database->RaidTable)
        if (row && row->monsterType / 100 * 100 == monsterType && !Contains(codes, row->monsterCode))
            codes.push_back(row->monsterCode);
    return codes;
}

const RaidLotteryPosition& DatabaseAsset::GetRaidLotteryPositionData(std::uint32_t code) const {
    return OrEmpty(Database->RaidLotteryPositionTable.Find(code));
}
Ptr<const CutsceneTalkTableData> DatabaseAsset::GetCutsceneTalkTableData(std::uint64_t code, std::uint32_t kind) const {
    // An unknown code gives an absent inner map, and finding in that gives null, so no check is
    // needed between the two steps.
    return Database->CutsceneTalkTable.Find(code).Find(kind);
}
Map<std::uint32_t, Ptr<const AchievementTable>> DatabaseAsset::GetAchievementDataAll() const {
    // Copies only the view, not the rows, so the result lives no longer than the file behind it.
    return Database->AchievementTable;
}
Ptr<const AchievementTable> DatabaseAsset::GetAchievementData(std::uint32_t code) const {
    return Database->AchievementTable.Find(code);
}

// Searches backwards from a condition to its key: the first row in file order with both values
// wins, and 0 means none.
std::uint32_t DatabaseAsset::GetAchievementCode(std::uint32_t index, std::uint32_t value) const {
    for (const auto& [code, row] : Database->AchievementTable)
        if (row && row->index_1 == index && row->index_1_value == value)
            return code;
    return 0;
}

Ptr<const AchievementIndexTable> DatabaseAsset::GetAchievementIndexData(std::uint32_t index) const {
    return Database->AchievementIndexTable.Find(index);
}

std::vector<Ptr<const ColosseumPlacementData>> DatabaseAsset::GetColosseumPlacementDataList(
    std::uint32_t battleId, std::uint32_t teamFlag) const {
    std::vector<Ptr<const ColosseumPlacementData>> found;
    // Both the battle and the team must match; the results keep the table's order and point into
    // it.
    for (const ColosseumPlacementData& row : Database->ColosseumPlacementTable)
        if (row.battleID == battleId && row.teamFlag == teamFlag)
            found.push_back(&row);
    return found;
}

Ptr<const TitleTableData> DatabaseAsset::GetTitleHonorData(std::uint64_t code) const {
    return Database->TitleTable.Find(code);
}
Ptr<const KNOCKBACK_DATA> DatabaseAsset::GetKnockbackData(std::int32_t knockbackValue) const {
    return FirstRow(Database->KnockbackTable, &KNOCKBACK_DATA::knockbackValue, knockbackValue);
}

}  // namespace Norwend::Zoz
