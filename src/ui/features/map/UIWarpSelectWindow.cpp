/*
 * Lists warp points in two levels, regions first and then the points of one region, with a name
 * search across the regions. Open() sorts the master rows into regionPoints_ once, and the lists
 * are then built from that store. Both levels share the same cells and the same click handler, so
 * isRegionList_ has to be set whenever a list is built: it decides what a clicked code means.
 */
#include "UIWarpSelectWindow.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/TheField.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIWarpSelectCell);
COMPONENT(UIWarpSelectWindow);

// Without a player or a Norwend there is nothing to charge, so the answer is yes. A need of 0
// passes even with an empty store, as 0 >= 0.
static bool CanPay(std::uint32_t mana) {
    const auto self = Norwend::Models::TheField::Self();
    return !self || !FieldNorwends::HasNorwend() || self->GetMana().Now() >= mana;
}
void UIWarpSelectCell::Setup(std::uint32_t code, const std::string& name, std::optional<std::uint32_t> needMana) {
    code_ = code;
    nameLabel->text = name;
    // No value and 0 differ here: regions and the way back pass nothing and hide the mana label,
    // while points pass 0 and show it.
    manaLabel->GetObject().SetActive(needMana.has_value());
    manaLabel->text = FormatText(TextOf("DIC_NORWEND_WARP_USE_MANA"), needMana.value_or(0));
    WhyGrey::EnableButton(selectButton, CanPay(needMana.value_or(0)), "DIC_WHY_NO_MANA");
}

void UIWarpSelectWindow::Open() {
    WindowBase::Open();
    regionPoints_.clear();
    for (const auto& point : WarpPointTableHelper::GetAll()) {
        // With the default of 1000, point 1000 goes to region 0 and point 1001 to the region of
        // its world area.
        const std::uint32_t region =
            point->id > debugAreaNumber ? WorldAreaTableHelper::GetRegionCode(point->worldAreaCode) : 0;
        auto entry = std::find_if(regionPoints_.begin(), regionPoints_.end(),
                                  [=](const auto& one) { return one.first == region; });
        // Growing the vector can invalidate its iterators, so entry has to take the one that
        // insert() returns before it is used below.
        if (entry == regionPoints_.end())
            entry = regionPoints_.insert(regionPoints_.end(), {region, {}});
        entry->second.push_back(point);
    }
    CreateRegionsList();
}

UIWarpSelectCell& UIWarpSelectWindow::AddCell() {
    auto& cell = *UIUtility::Instantiate(warpListTable, cellBase);
    // Each copy is switched on here, so the template itself may stay hidden.
    cell.GetObject().SetActive(true);
    cell.onClick = {this, &UIWarpSelectWindow::OnClickCell};
    cells_.emplace_back(cell);
    return cell;
}
void UIWarpSelectWindow::CreateRegionsList() {
    isRegionList_ = true;
    // The word is emptied too, so that the field doesn't show a search that the list no longer
    // follows.
    searchInput->SetValue("", false);
    UIUtility::DeleteObjects(cells_);
    for (const auto& [region, points] : regionPoints_)
        if (region || !hiddenDebugPoint->IsOn())
            AddCell().Setup(region, OrEmpty(MapRegionTableHelper::Get(region)).name.Str());
    warpListScrollView->ResetPosition();
}
void UIWarpSelectWindow::CreateWarpPointsList(const Points& points) {
    isRegionList_ = false;
    UIUtility::DeleteObjects(cells_);
    // Code 0 is the way back in this list, but the debug region in the list of regions.
    // OnClickCell tells them apart by isRegionList_.
    AddCell().Setup(0, TextOf("DIC_OTHERS_MENU_BUTTON_BACK"));
    for (const auto& point : points)
        AddCell().Setup(point->id, point->name.Str(), 0);
    warpListScrollView->ResetPosition();
}

void UIWarpSelectWindow::OnChangeSearchWord() {
    const std::string& word = searchInput->Value();
    if (word.empty())
        return CreateRegionsList();
    Points found;
    // Matches a piece anywhere in the name, with upper and lower case kept apart: "ort" finds
    // "Port", "port" doesn't. An empty word never gets here, since it would match every name.
    for (const auto& [region, points] : regionPoints_)
        std::copy_if(points.begin(), points.end(), std::back_inserter(found),
                     [&](const auto& point) { return point->name.View().find(word) != std::string_view::npos; });
    CreateWarpPointsList(found);
}
void UIWarpSelectWindow::OnClickCell(std::uint32_t code) {
    if (!isRegionList_)
        return code ? Close() : CreateRegionsList();
    const auto region =
        std::find_if(regionPoints_.begin(), regionPoints_.end(), [=](const auto& one) { return one.first == code; });
    if (region != regionPoints_.end())
        CreateWarpPointsList(region->second);
}
