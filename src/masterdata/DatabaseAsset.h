#pragma once
#include "engine/Event.h"
#include "engine/Routine.h"
#include "masterdata/Forward.h"

namespace NorwendData {
class LoadedFile;
}

namespace Norwend::Zoz {

// The master data of the chosen world, in two files that are always replaced together. Rows live until the next world's
// data arrives: whoever keeps one, or an index over them, drops it at OnDatabaseUpdated.
class DatabaseAsset : public Tracked {
public:
    static DatabaseAsset& GetInstance();
    static bool Initialized() { return GetInstance().file_ != nullptr; }

    // Reads both files first and then takes both, so that two worlds never mix. Throws NorwendData::FileError and keeps
    // the old data when one can't be read.
    void Deserialize(std::string norwendData, std::string norwendData2);
    void Take(std::unique_ptr<NorwendData::LoadedFile> file, std::unique_ptr<NorwendData::LoadedFile> file2);
    void DeserializeDevTextAsset();  // at once, out of what is at hand; changes nothing when a file is missing
    void Clear();

    // Never null: empty tables before the first world.
    const NorwendData::NorwendDatabase* Database;
    const NorwendData::NorwendDatabase2* Database2;
    // The drama series that was loaded last stands in front of the one in the file.
    const NorwendData::Map<std::int32_t, NorwendData::List<NorwendData::DramaData>>& DramaTable() const;
    static Event<>& OnDatabaseUpdated();
    static int Generation() { return GetInstance().generation_; }  // grows with each data that is taken

    // Loads the rows of the series that a drama belongs to, out of a file of their own, unless they are there.
    Routine LoadDramaTable(std::int32_t dramaCode);
    std::int32_t LoadedDramaSeries() const { return loadedDramaSeries_; }  // -1: the world's own

    const NorwendData::MapInfo& GetMapInfo(std::uint32_t id) const;
    struct AreaBlock {
        Ptr<const NorwendData::WorldAreaData> area;
        Ptr<const NorwendData::BlockData> block;
    };
    AreaBlock GetFirstAreaBlockDataFromMapInfo(std::uint32_t mapId) const;
    std::vector<Ptr<const NorwendData::WeatherData>> GetWeatherDataList(std::int32_t code, std::int32_t typeId) const;
    const NorwendData::NorwendTableData& GetNorwendTableData(std::uint64_t code) const;
    const NorwendData::NorwendPartsData& GetNorwendPartsData(std::uint64_t code) const;
    Ptr<const NorwendData::NorwendFacilityData> GetNorwendFacilityData(std::uint64_t code) const;
    Ptr<const NorwendData::NorwendLevelTableData> GetNorwendLevelData(std::uint32_t totalExperience) const;
    const NorwendData::NorwendProductLevelData& GetNorwendProductLevelData(std::uint32_t level) const;
    const NorwendData::BattleTableData& GetBattleData(std::uint32_t code) const;
    const NorwendData::BattleFormationTableData& GetBattleFormationData(std::uint64_t code) const;
    const NorwendData::EffectData& GetEffectData(std::uint32_t code) const;
    const NorwendData::DropData& GetDropData(std::uint64_t code) const;
    const NorwendData::ItemCategoryData& GetItemCategoryData(std::uint64_t materialType) const;
    const NorwendData::RaidData& GetRaidData(std::uint64_t code) const;
    Ptr<const NorwendData::RaidData> GetRaidDataByMonseterCode(std::uint32_t monsterCode) const;
    std::vector<std::uint32_t> GetRaidHistoryMonsterCode(std::uint32_t monsterType) const;
    const NorwendData::RaidLotteryPosition& GetRaidLotteryPositionData(std::uint32_t code) const;
    Ptr<const NorwendData::CutsceneTalkTableData> GetCutsceneTalkTableData(std::uint64_t code,
                                                                           std::uint32_t kind) const;
    NorwendData::Map<std::uint32_t, Ptr<const NorwendData::AchievementTable>> GetAchievementDataAll() const;
    Ptr<const NorwendData::AchievementTable> GetAchievementData(std::uint32_t code) const;
    std::uint32_t GetAchievementCode(std::uint32_t index, std::uint32_t value) const;
    Ptr<const NorwendData::AchievementIndexTable> GetAchievementIndexData(std::uint32_t index) const;
    std::vector<Ptr<const NorwendData::ColosseumPlacementData>> GetColosseumPlacementDataList(
        std::uint32_t battleId, std::uint32_t teamFlag) const;
    Ptr<const NorwendData::TitleTableData> GetTitleHonorData(std::uint64_t code) const;
    Ptr<const NorwendData::KNOCKBACK_DATA> GetKnockbackData(std::int32_t knockbackValue) const;

    // The tables know of no attribute that beats another, so none does, whoever attacks whom.
    using Attribute = NorwendData::ATTRIBUTE;
    std::int32_t GetAttributeResistanceData(Attribute, Attribute) const { return 0; }
    float GetAttributeAdditionalRate(Attribute, Attribute) const { return 0; }
    bool IsWeakAttribute(Attribute, Attribute) const { return false; }

private:
    DatabaseAsset();
    std::unique_ptr<NorwendData::LoadedFile> file_, file2_, drama_;
    std::int32_t loadedDramaSeries_ = -1;
    int generation_ = 0;
};

using DatabaseAsset2 = DatabaseAsset;  // the second file has no holder of its own

}  // namespace Norwend::Zoz
