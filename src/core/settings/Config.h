#pragma once
#include "core/GameConfigSettings.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct EffectOptionTableData;
}

namespace Norwend::Zoz {

// The client's own settings: options, volumes, what has been seen. Their table is schema/game-config.txt.
//
//     GameConfig& config = Config::GetGameConfig();
//     config.MasterVolume.SetValue(0.5f);
class GameConfig : public GameConfigSettings, public Tracked {
public:
    static constexpr int MAX_TEAM_NUMBER = 12;
    static constexpr int cSoundSeDistanceClipShort = 40, cSoundSeDistanceClipLong = 80;
    static constexpr int CACHE_MODE_LV1 = 0, CACHE_MODE_LV2 = 1, CACHE_MODE_LV3 = 2;

    GameConfig();

    bool ShouldRecordReport() { return shouldRecordReport.value(); }
    void SetShouldRecordReport(bool record);  // each recording begins with an empty report
    bool CanInstantiateEffect(const NorwendData::EffectOptionTableData& data);
    bool CanMapCache() { return CacheMode.value() == CACHE_MODE_LV3; }
    bool CanEffectCache() { return CacheMode.value() != CACHE_MODE_LV1; }
    bool CanUICache() { return CacheMode.value() != CACHE_MODE_LV1; }
    bool CanAssetCacheDelete() { return CacheMode.value() == CACHE_MODE_LV1; }

    void SetEffectConfig();  // how many effects may stay loaded

    // At the start and at each login.
    void InitObjectSettings();
    void OnNewAccountRegistered();
    void ChangeNewSaveData();  // once, when the first account of the device is known

private:
    void OnWheelSpeed(std::int32_t speed);
};

struct Config {
    static constexpr int EFFECT_LEVEL_MAX = 5;
    static constexpr int EFFECT_RANGE_MAX = 3;
    static GameConfig& GetGameConfig();

    // Lists of numbers under a key of their own, for the whole device or for the account. Empty ones have no entry.
    static void SetArray(const std::string& key, const std::vector<std::uint64_t>& array,
                         ConfigScope scope = ConfigScope::General);
    static std::vector<std::uint64_t> GetULongArray(const std::string& key, ConfigScope scope = ConfigScope::General);
};

}  // namespace Norwend::Zoz
