/*
 * Fills in the fishing level, experience and damage bonus each time the window opens.
 */
#include "UIFishingLevelInformationWindow.h"

#include "FishingLevel.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldFishing.h"
#include "masterdata/FishExpData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"

COMPONENT(UIFishingLevelInformationWindow);

using namespace Norwend::Zoz;

void UIFishingLevelInformationWindow::Open() {
    const auto fishing = FieldFishing::GetInstance();
    // Without a FieldFishing instance there is no row either; OrEmpty then gives an empty one, so
    // the labels show its defaults instead of a null being read.
    const auto& level = OrEmpty(fishing ? fishing->CurrentFishExpData : nullptr);
    ShowFishingExperience(*expLabel, *expSlider);
    levelLabel->text = std::to_string(level.level);
    bonusRateLabel->text = FormatText(TextOf("DIC_EQUIP_BONUS_PERCENTAGE_FORMAT"), level.damageRate);
    WindowBase::Open();
}
