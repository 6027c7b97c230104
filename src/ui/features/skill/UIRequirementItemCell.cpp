#include "UIRequirementItemCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIRequirementItemCell);

void UIRequirementItemCell::SetUp(const NorwendData::INorwendItemData& itemInfo, std::uint32_t ownedCount,
                                  std::uint64_t requiredCount, bool isAcquirable) {
    requiredCount_ = requiredCount;
    const auto token = DataUtility::ToCodeToken(itemInfo.Code);
    requiredItemIcon->Setup(itemInfo, isAcquirable);
    UpdateOwnedCount(ownedCount);
    requiredCountLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), requiredCount);
    if (badgeController) {
        const bool isUnique = token != Token::anima && StackedItemTableHelper::IsUniqueItem(itemInfo.Code);
        // Where nothing is missing, the counts have its room.
        UIUtility::SetActive(badgeController, ownedCount < requiredCount && isAcquirable && !isUnique);
    }
}

void UIRequirementItemCell::UpdateOwnedCount(std::uint32_t ownedCount) {
    ownedCountLabel->text = std::to_string(ownedCount);
    ownedCountLabel->color = ownedCount < requiredCount_ ? Color{1, 0, 0, 1} : normalTextColor.Get();
}

void UIRequirementItemCell::OnClickSource() {
    requiredItemIcon->onClick();
}
