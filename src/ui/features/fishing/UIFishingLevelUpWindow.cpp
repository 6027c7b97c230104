/*
 * Fills one pair of labels with the level and damage bonus before a level-up and another with
 * those after it, and picks the texts to go with them.
 */
#include "UIFishingLevelUpWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/FishExpData.h"
#include "masterdata/TextOf.h"

COMPONENT(UIFishingLevelUpWindow);

using namespace Norwend::Zoz;

void UIFishingLevelUpWindow::Setup(const Level& before, const Level& after) {
    const auto show = [](const Level& row, Label& level, Label& rate) {
        level.text = FormatText(TextOf("DIC_RAID_HISTORY_DETAIL_LEVEL"), NorwendData::OrEmpty(row).level);
        rate.text = FormatText(TextOf("DIC_EQUIP_BONUS_PERCENTAGE_FORMAT"), NorwendData::OrEmpty(row).damageRate);
    };
    show(before, *beforeLevelLabel, *beforeRateLabel);
    // With no row after, the second pair repeats the first: level 10 shows as 10 twice. The notice
    // below reads after itself, so it then comes from the empty row.
    show(after ? after : before, *afterLevellabel, *afterRateLabel);
    levelUpNotifyLabel->text = NorwendData::OrEmpty(after).levelUpNotifyText.Str();
    levelUpDescriptionLabel->text =
        TextOf(after ? "DIC_FISHING_LEVEL_UP_DESCRIPTION" : "DIC_FISHING_LEVEL_UP_DESCRIPTION_MAX");
}
