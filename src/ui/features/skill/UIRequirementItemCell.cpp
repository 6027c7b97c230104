/*
 * Adapts the general material cell to costs by overriding how the required count is written and
 * which items count as unique.
 */
#include "UIRequirementItemCell.h"

#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"

using namespace Norwend::Zoz;

COMPONENT(UIRequirementItemCell);

std::string UIRequirementItemCell::RequiredText(std::uint32_t count) const {
    return FormatText(TextOf("DIC_CMN_MAX_FORMAT"), count);
}
// Here the second kind of anima is a thing like any other.
bool UIRequirementItemCell::IsUnique(std::uint64_t itemCode) const {
    // The token is tested first, so for anima the answer is false without asking the item table.
    return DataUtility::ToCodeToken(itemCode) != Norwend::Network::mission_protocol::enum_item_code_token::anima &&
           StackedItemTableHelper::IsUniqueItem(itemCode);
}
