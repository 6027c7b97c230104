#include "FieldHeightScanner.h"

#include <any>
#include <set>

#include "core/LayerUtility.h"
#include "engine/AppFolders.h"
#include "engine/ComponentType.h"
#include "engine/Physics.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "field/blocks/MapGroundAttributeSetting.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"

using namespace Norwend::Zoz;

COMPONENT(FieldHeightScanner);

// ---- Kinds of maps, as the fifth digit of their codes tells: 0 field or town, 1 battle, 2 cards, 3 enigma, 4 raid,
// 5 boss of the day. Shorter codes tell nothing.

static constexpr std::size_t kKindDigit = 4;

bool FieldHeightScanner::IsBattleMap(const NorwendData::MapInfo& map) {
    const std::string code = std::to_string(map.id);
    if (code.size() > kKindDigit)
        return std::string_view("036").find(code[kKindDigit]) == std::string_view::npos;
    return static_cast<bool>(FirstRow(Tables().BattleTable, &NorwendData::BattleTableData::mapCode, map.id));
}
bool FieldHeightScanner::Covers(ScanMapMode mode, const NorwendData::MapInfo& map) {
    const std::string code = std::to_string(map.id);
    const char kind = code.size() > kKindDigit ? code[kKindDigit] : IsBattleMap(map) ? '1' : '0';
    const bool isTown = code.size() > kKindDigit && code[0] == '1',
               isField = code.size() <= kKindDigit || code[0] == '2';
    switch (mode) {
        case ScanMapMode::TargetMapCode:
            return false;
        case ScanMapMode::FieldMapAll:
            return kind == '0' && isField;
        case ScanMapMode::TownMapAll:
            return kind == '0' && isTown;
        case ScanMapMode::BattleMapAll:
            return kind == '1';
        case ScanMapMode::ColosseumMapAll:
            return kind == '2';
        case ScanMapMode::EnigmaMapAll:
            return kind == '3';
        case ScanMapMode::Raid:
            return kind == '4';
        case ScanMapMode::DailyBoss:
            return kind == '5';
        case ScanMapMode::All:
            return true;
    }
    return false;
}

// ---- Which one

void FieldHeightScanner::OnFirstFrame() {
    mapList->Show(AllMaps());
    mapList->onChosen = {this, [this](const UIDebugList::Row& row) {
                             scan_.Stop();
                             Load(static_cast<std::uint32_t>(row.code));
                         }};
    constexpr std::pair<const char*, ScanMapMode> kModes[] = {{"All maps", ScanMapMode::All},
                                                              {"Fields", ScanMapMode::FieldMapAll},
                                                              {"Towns", ScanMapMode::TownMapAll},
                                                              {"Battles", ScanMapMode::BattleMapAll},
                                                              {"Cards", ScanMapMode::ColosseumMapAll},
                                                              {"Enigmas", ScanMapMode::EnigmaMapAll},
                                                              {"Raids", ScanMapMode::Raid},
                                                              {"Bosses of the day", ScanMapMode::DailyBoss}};
    for (const auto& [name, mode] : kModes)
        scanMapMode->AddItem(name, mode);
    scanMapMode->SetValue(kModes[0].first);
}
void FieldHeightScanner::Load(std::uint32_t mapCode) {
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(mapCode);
    plots_.reset();
    ShowMap(map);
    distance_ = map.realWidth;
}

// ---- Measuring

void FieldHeightScanner::OnClickScan() {
    if (map_ && !scan_.IsRunning())
        scan_ = Start(ScanField());
}
void FieldHeightScanner::OnClickScanAll() {
    if (!scan_.IsRunning())
        scan_ = Start(ScanAll(std::any_cast<ScanMapMode>(scanMapMode->Data())));
}

// Maps that share their ground are measured once.
Routine FieldHeightScanner::ScanAll(ScanMapMode mode) {
    isScanBreak_ = false;
    std::set<std::filesystem::path> known;
    for (const auto& map : AllRows(Tables().MapTable)) {
        if (isScanBreak_)
            break;
        if (!Covers(mode, *map) || map->fieldPaths.empty() ||
            !known.insert(MapPlots::ExportPath(*map, IsBattleMap(*map))).second)
            continue;
        Load(map->id);
        co_await NextFrame();
        co_await ScanField();
    }
}

Routine FieldHeightScanner::ScanField() {
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(map_);
    plots_.emplace(map, plotInterval, IsBattleMap(map));
    mapHitPointCount_ = scanned_ = 0;
    const int inFrame = std::max(2 * static_cast<int>(map.realWidth / plotInterval), 1);
    for (int x = 0; x < plots_->PlotCountX; ++x)
        for (int z = 0; z < plots_->PlotCountZ; ++z) {
            Sample(x, z);
            if (++scanned_ % inFrame == 0)
                co_await NextFrame();
        }
    if (isBorderModify->IsOn() && !plots_->isBattleMap)
        plots_->GrowHoles();
    Save();
}

void FieldHeightScanner::Sample(int x, int z) {
    constexpr float kKneeDeep = 0.4f;  // nobody is sent where water or lava is deeper
    const float half = plotInterval / 2;
    const Vector3 above(plots_->origin.x + static_cast<float>(x) * plotInterval + half, rayOriginHeight,
                        plots_->origin.y + static_cast<float>(z) * plotInterval + half);
    const auto below = [&](int layers) {
        return Physics::SphereCast({above, {0, -1, 0}}, sphereCastRadius, Physics::kEndless, layers);
    };
    const auto hit = below(LayerUtility::MapHit.Mask());
    mapHitPointCount_ += hit.has_value();
    Vector3& plot = plots_->At(x, z);
    if (!plots_->isBattleMap) {
        plot.y = hit ? hit->point.y : MapPlots::NONE_Y;
        return;
    }
    const auto surface = below(LayerUtility::Water.Mask());
    const bool isDeep = hit && surface && surface->point.y - hit->point.y > kKneeDeep;
    const auto color =
        hit && !isDeep ? MapGroundAttributeSetting::GetHitColor(*hit->collider, hit->triangleIndex) : std::nullopt;
    const auto part = [&](int bits) { return static_cast<float>(color.value_or(0) >> bits & 0xFF); };
    plot = {part(16), part(8), part(0)};
}

void FieldHeightScanner::Save() {
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(map_);
    if (!plots_)
        return;
    const auto path = MapPlots::ExportPath(map, plots_->isBattleMap);
    std::filesystem::create_directories(path.parent_path());
    Files::Write(path, plots_->Write(exportDecimalFormat));
}

// ---- The picture

std::string FieldHeightScanner::Describe() const {
    if (!plots_)
        return FormatText("Map {0}: not measured", map_);
    const auto all = plots_->plots.size();
    return FormatText("Map {0}: {1} of {2} plots, {3} with ground", map_, scanned_, all, mapHitPointCount_);
}

void FieldHeightScanner::Draw() {
    constexpr int kMost = 60;  // to each side: more can't be told apart
    constexpr float kLowest = -1, kHighest = 8;
    if (!plots_)
        return;
    const int step = std::max(plots_->PlotCountX, plots_->PlotCountZ) / kMost + 1;
    for (int z = 0; z < plots_->PlotCountZ; z += step)
        for (int x = 0; x < plots_->PlotCountX; x += step) {
            const Vector3 plot = plots_->At(x, z);
            if (plot == Vector3())
                continue;
            const float height = Maths::Clamp01((plot.y - kLowest) / (kHighest - kLowest));
            const Color color = plots_->isBattleMap          ? Color{plot.x / 255, plot.y / 255, plot.z / 255, 0.9f}
                                : plot.y <= MapPlots::NONE_Y ? Color{1, 0.2f, 0.2f, 0.7f}
                                                             : Color{height, 0.3f + height * 0.7f, 1 - height, 0.7f};
            const Vector3 place(plots_->origin.x + (static_cast<float>(x) + 0.5f) * plotInterval,
                                plots_->isBattleMap ? 0 : plot.y,
                                plots_->origin.y + (static_cast<float>(z) + 0.5f) * plotInterval);
            if (!IsOnScreen(place))
                continue;
            constexpr float kSize = 3;
            const Vector2 seen = Seen(place);
            picture->shapes.push_back({{seen + Vector2{-kSize, -kSize}, seen + Vector2{-kSize, kSize},
                                        seen + Vector2{kSize, kSize}, seen + Vector2{kSize, -kSize}},
                                       color});
        }
}
