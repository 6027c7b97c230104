/*
 * Fills the places that can be chosen on the maps: plain points, elite dungeons and events. The
 * derived classes have their own SetUp, which hides the one of UIWarpPoint instead of overriding
 * it, so it has to be called through the derived type. A tap on a point is passed to its map by
 * the OnClickPoint event of the base class.
 */
#include "UIWarpPoint.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/EventMapData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Events.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/map/EventEndLabel.h"
#include "ui/features/map/UIRegularEventMap.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Zoz;

COMPONENT(UIWarpPoint);
COMPONENT(UIWorldMapRegion);
COMPONENT(UIEliteDungeonWarpPoint);
COMPONENT(UIEventMapWarpPoint);

void UIWarpPoint::SetUp(const std::string& pointName) {
    nameLabel->text = pointName;
}
void UIWarpPoint::SetSelectedWarpPoint(bool isSelected) {
    nameLabel->effectColor = isSelected ? Color{0, 110 / 255.0f, 1, 1} : Color::Black();
}

// ---- Elite dungeons

void UIEliteDungeonWarpPoint::SetUp(const NorwendData::EliteDungeonData& dungeon, bool isOpen) {
    // Kept for OnClickClosed, which compares it with the facility's level at the time of the tap.
    level_ = dungeon.level;
    button->SetClickable(isOpen);
    nameLabel->text = dungeon.name.Str();
    nameLabel->GetObject().SetActive(isOpen);
    battlePointLabel->text =
        FormatText(TextOf("DIC_ELITE_DUNGEON_RECOMMEND_BATTLE_POINT"), AmountText(dungeon.battlePoint));
    battlePointLabel->GetObject().SetActive(isOpen);
    limitLabel->text = FormatText(TextOf("DIC_ELITE_DUNGEON_REQUIRE_WORLD_MAP_LEVEL"), dungeon.level);
    limitObject->SetActive(!isOpen);
}
void UIEliteDungeonWarpPoint::OnClickClosed() {
    // For level 5, a facility of level 3 gets the text that names 5; from 5 on the dungeon is
    // reported as closed.
    const bool isLevelTooLow = Norwend::Models::NorwendFacilityInstallModel::Get().WarpFacilityLevel() < level_;
    CommonDialogManager::Open_Ok(isLevelTooLow ? FormatText(TextOf("DIC_ELITE_DUNGEON_LEVEL_TOO_LOW"), level_)
                                               : TextOf("DIC_ELITE_DUNGEON_CLOSED"));
}

// ---- Events

void UIEventMapWarpPoint::SetUp(const NorwendData::EventMapData& point) {
    const auto schedule = EventMapTableHelper::EventMapRegularScheduleTable().Find(point.eventCode);
    // Undoes the grey state that the end of an earlier event may have left on this button.
    WhyGrey::EnableButton(button, true, nullptr);
    nameLabel->text = point.name.Str();
    // A weekly event counts down to its next closing, others to their fixed end; the widget not
    // needed is switched off.
    remainingTime->SetEnabled(static_cast<bool>(schedule));
    limitLabel->SetEnabled(!schedule);
    if (schedule)
        return UIRegularEventMap::SetRemainingTime(*remainingTime, *schedule);
    // Set before the time, so that the end can't come while nothing listens.
    limitLabel->OnEnd = {this, [this] { WhyGrey::EnableButton(button, false, "DIC_WHY_EVENT_OVER"); }};
    limitLabel->Set(point.endTime);
}
