/*
 * Turns the maps of ItemInventoryModel into amounts and yes-or-no answers. An item code carries
 * its kind as a token, and GetPossessionCount lets that token choose where to look: stacked items,
 * entries with a serial, equipment, or flags of the account. HasEnoughItem and
 * IsEvolvableCharacter build on that count, while the gold checks sum the stacked items directly.
 * Nothing is cached or changed here, so an answer holds for the maps as they are at the call.
 */
#include <algorithm>

#include "core/Constants.h"
#include "engine/NotBuilt.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/CampaignModel.h"
#include "models/ItemInventoryModel.h"
#include "models/NorwendFacilityInstallModel.h"
#include "models/UserFlagModel.h"
#include "protocol/Enums.h"

// How much the player has of anything, by its code, and what that is enough for.

namespace Norwend::Models {

using Token = Network::mission_protocol::enum_item_code_token;
using Zoz::DataUtility;

// ---- Money

std::uint32_t ItemInventoryModel::GetItemCountByToken(std::int32_t token) const {
    // Stacked items are keyed by code and not by kind, so the whole map is walked. Several codes
    // of one kind add up: stacks of 300 and 200 with the same token give 500, and no match gives
    // 0.
    std::uint32_t count = 0;
    for (const auto& [code, item] : StackItemInventoryInfoDic)
        if (item->ItemCodeToken() == token)
            count += item->Count;
    return count;
}
std::uint32_t ItemInventoryModel::GetGoldCount() const {
    return GetItemCountByToken(Token::gold);
}
std::uint32_t ItemInventoryModel::GetStoneCount() const {
    return GetItemCountByToken(Token::stone);
}
// The base from the game settings grows by what the installed facilities grant, so the limit can
// differ from one call to the next.
std::uint32_t ItemInventoryModel::GoldLimit() {
    return Zoz::GameSettingsHelper::DefaultLmitGold() +
           NorwendFacilityInstallModel::Get().Granted().GoldWarehousExpansion;
}
// The price is 64 bits wide, so the sum is too and can't wrap at 32 bits. Reaching the limit
// exactly is allowed: with a limit of 1000 and 900 in hand, a price of 100 passes and 101 does
// not.
bool ItemInventoryModel::IsSellable(std::uint64_t price) const {
    return GoldLimit() >= GetGoldCount() + price;
}
bool ItemInventoryModel::HasEnoughGold(std::uint64_t gold) const {
    return GetGoldCount() >= gold;
}

// ---- Things that are flags of the account

bool ItemInventoryModel::IsPossenssion(std::int32_t token, std::uint64_t flagIndex, std::int32_t flagBitCount) const {
    // Flag indexes are looked up within a category, so the token has to pick the category first. A
    // kind that is missing from this table counts as not owned.
    static constexpr std::pair<std::int32_t, const char*> categories[] = {
        {Token::title, UserFlagKey::CategoryHonorTitle},
        {Token::norwend_cover, UserFlagKey::CategoryNorwendCover},
        {Token::avatar, UserFlagKey::CategoryAvatarItem},
        {Token::costume, UserFlagKey::CategoryPremiumCostume},
        {Token::premium_equipment, UserFlagKey::CategoryPremiumEquipment}};
    for (const auto& [kind, category] : categories)
        if (kind == token)
            return UserFlagModel::GetCategory(category)->GetFlag(flagIndex, static_cast<std::uint32_t>(flagBitCount));
    return false;
}
// Gives 1 or 0, since a flag can't tell an amount. A code without a table row stops at the null
// test and gives 0.
template <class Row>
static std::int32_t CountOf(Ptr<const Row> row, std::int32_t token) {
    return row &&
           ItemInventoryModel::Get().IsPossenssion(token, row->flagIndex, static_cast<std::int32_t>(row->flagBitCount));
}

// ---- Everything

template <class Map>
static std::int32_t CountEntries(const Map& map, std::uint64_t itemCode) {
    // Counts entries and ignores their Count, for kinds where one entry is one thing.
    return static_cast<std::int32_t>(
        std::count_if(map.begin(), map.end(), [=](const auto& entry) { return entry.second->ItemCode == itemCode; }));
}

// A kind without a case below gives 0, just like a thing that isn't owned, so callers can't tell
// the two apart.
std::int32_t ItemInventoryModel::GetPossessionCount(std::uint64_t itemCode) const {
    const std::int32_t token = DataUtility::ToCodeToken(itemCode);
    switch (token) {
        case Token::unusing:
            // This map is keyed by serial, so a code has to be searched for. The first match
            // answers with its own Count; facilities, from the same map, are counted by entries
            // instead.
            for (const auto& [serial, item] : OtherItemInventoryInfoDic)
                if (item->ItemCode == itemCode)
                    return static_cast<std::int32_t>(item->Count);
            return 0;
        case Token::equipment:
            return static_cast<std::int32_t>(EquipmentCountOf(itemCode));
        // Money is asked for by kind: the rest of the code is ignored and all stacks with the
        // token are summed.
        case Token::gold:
        case Token::crystal:
        case Token::stone:
            return static_cast<std::int32_t>(GetItemCountByToken(token));
        case Token::material:
        case Token::evolution:
        case Token::payment:
        case Token::rune:
        case Token::stack:
        case Token::pointitem:
        case Token::reserved_15:
        case Token::fish_bait:
        case Token::fish_lod:
        case Token::explorer_point:
        case Token::premium_iconframe: {
            // Here the map's key is the code itself, so one lookup is enough.
            const auto* item = StackItemInventoryInfoDic.Find(itemCode);
            return item ? static_cast<std::int32_t>((*item)->Count) : 0;
        }
        case Token::title:
            return CountOf(Zoz::Tables().TitleTable.Find(itemCode), token);
        case Token::avatar:
            return CountOf(Zoz::AvatarItemTableHelper::GetAvatarItemData(itemCode), token);
        case Token::costume:
            return CountOf(Zoz::CostumeTableHelper::GetData(itemCode), token);
        case Token::premium_equipment:
            return CountOf(Zoz::PremiumEquipmentTableHelper::GetData(itemCode), token);
        case Token::accessory:
            return CountEntries(AccessoryInventoryDic, itemCode);
        case Token::norwend_facilities:
            return CountEntries(OtherItemInventoryInfoDic, itemCode);
        case Token::character:
        case Token::monster:
            return CountEntries(CharacterInventoryInfoDic, itemCode);
        case Token::norwend_body:
        case Token::norwend_parts:
        case Token::norwend_cover:
        case Token::anima:
        case Token::anima2:
        case Token::card:
            return NOT_BUILT("ItemInventoryModel::GetPossessionCount of parts, anima and cards");
        default:
            return 0;
    }
}
bool ItemInventoryModel::HasEnoughItem(std::uint64_t itemCode, std::uint32_t count) const {
    // Both sides are compared as 64-bit signed numbers. In 32 bits a count of 3000000000 would
    // turn negative or the possession would turn unsigned.
    return GetPossessionCount(itemCode) >= std::int64_t{count};
}

bool ItemInventoryModel::IsEvolvableCharacter(std::uint32_t serial) const {
    const auto* character = CharacterInventoryInfoDic.Find(serial);
    const auto data = character ? (*character)->Data : nullptr;
    const auto& evolution = Zoz::OrEmpty(Zoz::OrEmpty(data).evolution);
    // The characterCode has to be tested first. An unknown serial leaves both character and data
    // null, OrEmpty stands in for the rows, and the level may be read only once an evolution was
    // found.
    if (!evolution.characterCode || std::int64_t{(*character)->Level} < evolution.releaseLevel)
        return false;
    const auto costs = Zoz::EvolutionCostTableHelper::GetEvolutionCostItems(evolution.evolutionCostCode);
    // An absent cost list must be refused explicitly, because all_of is true for an empty range.
    // Each cost is checked on its own against what is owned.
    return !costs.IsAbsent() && std::all_of(costs.begin(), costs.end(), [&](const auto& cost) {
        // Campaigns change the price in gold only, by the character's base code; other costs are
        // taken as the table has them.
        const std::uint64_t needed =
            DataUtility::IsGold(cost.itemCode)
                ? CampaignModel::Get().GetCapmaignRateAppliedValue(
                      cost.count, NorwendData::CampaignType::CharacterEvolution, data->baseCharacterCode)
                : cost.count;
        return GetPossessionCount(cost.itemCode) >= static_cast<std::int64_t>(needed);
    });
}

}  // namespace Norwend::Models
