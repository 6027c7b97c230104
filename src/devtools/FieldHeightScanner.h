#pragma once
#include "MapEditor.h"
#include "engine/Routine.h"
#include "field/blocks/MapPlots.h"

class PopupList;

// Measures the ground of maps for the game servers, plot by plot: how high it lies or, where battles are fought, its
// colours: ./run --show FieldHeightScanner
class FieldHeightScanner : public MapEditor {
public:
    enum class ScanMapMode {
        TargetMapCode,
        FieldMapAll,
        BattleMapAll,
        TownMapAll,
        EnigmaMapAll,
        ColosseumMapAll,
        DailyBoss,
        Raid,
        All
    };
    static bool Covers(ScanMapMode mode, const NorwendData::MapInfo& map);
    static bool IsBattleMap(const NorwendData::MapInfo& map);

private:
    void OnFirstFrame() override;
    void Save() override;
    void Draw() override;
    std::string Describe() const override;

    void Load(std::uint32_t mapCode);
    Routine ScanField();
    Routine ScanAll(ScanMapMode mode);
    void Sample(int x, int z);
    void OnClickScan();
    void OnClickScanAll();
    void OnClickStop() { isScanBreak_ = true; }

    Setting<float> plotInterval{"plotInterval", 0.5f}, rayOriginHeight{"rayOriginHeight", 150},
        sphereCastRadius{"sphereCastRadius", 0.05f};
    Setting<std::string> exportDecimalFormat{"exportDecimalFormat", "0.#####"};
    Bound<Toggle> isBorderModify{"isBorderModify"};  // next to a hole nobody can stand, either
    Bound<PopupList> scanMapMode{"scanMapMode"};
    using Me = FieldHeightScanner;
    Handler onScan_{"OnClickScan", this, &Me::OnClickScan}, onScanAll_{"OnClickScanAll", this, &Me::OnClickScanAll},
        onStop_{"OnClickStop", this, &Me::OnClickStop};

    std::optional<Norwend::Zoz::MapPlots> plots_;
    int mapHitPointCount_ = 0, scanned_ = 0;
    bool isScanBreak_ = false;
    RoutineHandle scan_;
};
