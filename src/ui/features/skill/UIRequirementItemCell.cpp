#include "UIRequirementItemCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"

COMPONENT(UIRequirementItemCell);

void UIRequirementItemCell::SetUp(const Item& itemInfo, std::uint32_t ownedCount, std::uint32_t requiredCount,
                                  bool isAcquirable) {
    Setup(itemInfo, requiredCount, ownedCount, isAcquirable);
    requiredMaterialCountLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_CMN_MAX_FORMAT"), requiredCount);
}
