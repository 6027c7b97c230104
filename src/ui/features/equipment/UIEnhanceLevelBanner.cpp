/*
 * Shows the level of an equipment slot as text together with the one emblem that fits its grade.
 */
#include "UIEnhanceLevelBanner.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Equipment.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UIEnhanceLevelBanner);

void UIEnhanceLevelBanner::Set(std::uint32_t level) {
    // Grades below 1 count as 1, so a low level still has an emblem; grade 2 lights the sprite at
    // index 1.
    const auto grade = std::max(1, static_cast<int>(EquipmentSlotEnhanceTableHelper::GetEnhanceGrade(level)));
    for (std::size_t i = 0; i < gradeSprites.size(); ++i)
        UIUtility::SetActive(gradeSprites.Get(i), std::cmp_equal(i + 1, grade));
    levelLabel->text = FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), level);
}
