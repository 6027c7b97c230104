/*
 * Joins an item with its row in the guild request table, and works out whether and how many of it
 * the player may ask for. The constructor looks up both and settles the unlocking once;
 * MaxItemRequest reads the inventory at each call. Ask uses the stored unlocking and the caller's
 * count to open the detail window or explain the refusal.
 */
#include "GuildItemSupportData.h"

#include <algorithm>

#include "UIGuildItemSupportDetailWindow.h"
#include "engine/TextFormat.h"
#include "masterdata/GuildItemRequestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

std::uint32_t GuildItemSupportData::UnlockLevel() {
    const auto self = Norwend::Models::TheField::Self();
    // While there is no player object, level 0 is looked up.
    return NorwendLevelTableHelper::GetGuildRequestUnlockLevel(self ? self->NorwendLevel : 0);
}

// IsUnlocked reads RequestData, so it must stay declared after it: members are initialised in the
// order of declaration.
GuildItemSupportData::GuildItemSupportData(std::uint64_t itemCode)
    : ItemData(ItemTableHelper::GetItemData(itemCode, true)),
      RequestData(GuildItemRequestTableHelper::Get(itemCode)),
      IsUnlocked(RequestData && UnlockLevel() >= RequestData->unlockLevel) {}

std::vector<GuildItemSupportData> GuildItemSupportData::All() {
    std::vector<GuildItemSupportData> all;
    for (const auto& row : GuildItemRequestTableHelper::GuildItemRequestTable())
        if (ItemTableHelper::ExistItemData(row.stackedItemCode))
            all.emplace_back(row.stackedItemCode);
    return all;
}

std::uint32_t GuildItemSupportData::MaxItemRequest() const {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    if (!RequestData)
        return 0;
    // Only these two groups are bounded by storage room; the others may always be asked for up to
    // the row's maximum.
    if (RequestData->groupId != equip_material && RequestData->groupId != norwend_material)
        return RequestData->maxRequest;
    const auto& owned = ItemInventoryModel::Get();
    const std::uint64_t crystal = DataUtility::TokenToCode(Token::crystal);
    const bool isCrystal = RequestData->stackedItemCode == crystal;
    // Crystals are counted against a limit of their own, while the other materials share one limit
    // and one total.
    const std::uint32_t limit = isCrystal ? ItemInventoryModel::CrystalLimit() : ItemInventoryModel::MaterialLimit();
    const std::uint32_t held =
        isCrystal ? static_cast<std::uint32_t>(owned.GetPossessionCount(crystal)) : owned.MaterialItemCount();
    // With a limit of 1000, 950 held and a maximum of 100, 50 remain. With 1200 held the inner min
    // makes it 0, where a plain unsigned subtraction would wrap to a huge number.
    return std::min(RequestData->maxRequest, limit - std::min(limit, held));
}

void GuildItemSupportData::Ask(std::uint32_t count) const {
    // Also reached without RequestData, hence OrEmpty, which then asks for unlock level 0.
    if (!IsUnlocked)
        return CommonDialogManager::Open_Ok(
            FormatText(TextOf("DIC_GUILD_ITEM_ORDER_REQUIRED_NORWEND_LEVEL"),
                       NorwendLevelTableHelper::GetRequiredNorwendLevelForGuildRequestUnlockLevel(
                           OrEmpty(RequestData).unlockLevel)));
    if (!count)
        return CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_ITEM_ORDER_INVENTORY_NO_SPACE"));
    // Captures copies of item and count, so the setup doesn't need this object to exist any
    // longer.
    WindowManager::CreateAndOpen<UIGuildItemSupportDetailWindow>(
        [item = ItemData, count](UIGuildItemSupportDetailWindow& window) { window.SetUpRequest(item, count); });
}
