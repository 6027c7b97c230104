/*
 * Looks up how much the player holds of an item code and compares it with prices, limits and
 * evolution costs. GetPossessionCount is the general way in: the kind of the code picks the
 * dictionary that holds such things, and the narrower methods above it do the reading. The
 * dictionaries differ in their key (item code or serial) and in whether an entry has a Count or
 * stands for one thing, so each kind has to be counted in its own way. Nothing here changes them;
 * the one thing written is the table of cumulative counts, which is replaced as a whole.
 */
#include <algorithm>
#include <limits>

#include "core/RemainingTimeControl.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CookingMaterialGroupData.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/MapRegionBuffItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Cooking.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/card/CardInventoryInfo.h"
#include "models/guild/GrowthPrice.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_pointitem_type.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/flag_struct.h"

// How much the player has of anything, by its code, and what that is enough for.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using StackItems = ItemInventoryModel::List<StackItemInventoryInfo>;
using Token = enum_item_code_token;
using Zoz::DataUtility;
using Zoz::GameSettingsHelper;
using Zoz::ItemKind;
using Zoz::OrEmpty;

// A missing entry counts as none, so the result of a lookup can be passed straight in without a
// test for null.
template <class T>
static std::uint32_t CountOf(const Shared<T>& item) {
    return item ? item->Count : 0;
}

// ---- Money

namespace {

constexpr std::uint64_t kPaid = 1;  // beside the free ones
// A code is the base of its token plus a number within that kind. CodeOf(Token::stone) is thus the
// free stones, and CodeOf(Token::stone, kPaid) the paid ones, one higher.
constexpr std::uint64_t CodeOf(std::int32_t token, std::uint64_t number = 0) {
    return DataUtility::TokenToCode(token) + number;
}

}  // namespace

// Crystal, stone and gold have tokens of their own and are no point items, so they give an empty
// result, as does a type not listed. GetCurrencyCode relies on that to tell the two groups apart.
std::optional<std::int32_t> ItemInventoryModel::ConvertCurrencyTypeToPointItemType(CurrencyType type) {
    using Point = enum_pointitem_type;
    switch (type) {
        case CurrencyType::Guild:
            return Point::guildpoint;
        case CurrencyType::Colosseum:
            return Point::honor;
        case CurrencyType::Duel:
            return Point::duel;
        case CurrencyType::Raid:
            return Point::raid;
        case CurrencyType::Enigma:
            return Point::enigma;
        case CurrencyType::Hero:
            return Point::trial;
        case CurrencyType::Tower:
            return Point::tower;
        case CurrencyType::War:
            return Point::war;
        default:
            return {};
    }
}
std::uint64_t ItemInventoryModel::GetCurrencyCode(std::int32_t pointType) {
    return CodeOf(Token::pointitem, static_cast<std::uint64_t>(pointType));
}
// For stone and gold this is the code of the free ones alone. To count what can be spent, use
// GetCurrecyCount, which adds the paid ones. A type that is neither money nor points gives 0.
std::uint64_t ItemInventoryModel::GetCurrencyCode(CurrencyType type) {
    switch (type) {
        case CurrencyType::Crystal:
            return CodeOf(Token::crystal);
        case CurrencyType::Stone:
            return CodeOf(Token::stone);
        case CurrencyType::Gold:
            return CodeOf(Token::gold);
        default:
            const auto points = ConvertCurrencyTypeToPointItemType(type);
            return points ? GetCurrencyCode(*points) : 0;
    }
}
// Stone and gold are summed over their free and paid entries, while points are read from the one
// entry with exactly their code. Do not replace the first cases by a lookup of GetCurrencyCode, or
// the paid part would be lost.
std::uint32_t ItemInventoryModel::GetCurrecyCount(CurrencyType type) const {
    switch (type) {
        case CurrencyType::Crystal:
            return GetPossessionCurrencyCount(Token::crystal);
        case CurrencyType::Stone:
            return GetStoneCount();
        case CurrencyType::Gold:
            return GetGoldCount();
        default:
            return GetPossessionPointByItemCode(GetCurrencyCode(type));
    }
}
std::uint32_t ItemInventoryModel::GetPossessionPoint(std::int32_t pointType) const {
    return GetPossessionPointByItemCode(GetCurrencyCode(pointType));
}
std::uint32_t ItemInventoryModel::GetPossessionPointByItemCode(std::uint64_t itemCode) const {
    return CountOf(FindStackItem(itemCode));
}

// Walks the whole dictionary and adds up every entry of the token, whatever its number: 300 free
// and 50 paid stones give 350. The sum is kept in 32 bits.
std::uint32_t ItemInventoryModel::GetItemCountByToken(std::int32_t token) const {
    std::uint32_t count = 0;
    for (const auto& [code, item] : StackItemInventoryInfoDic)
        if (item->ItemCodeToken() == token)
            count += item->Count;
    return count;
}
// Stops at the first entry with the token and adds nothing to it, so it suits a token with a
// single entry. GetItemCountByToken is the one that sums.
std::uint32_t ItemInventoryModel::GetPossessionCurrencyCount(std::int32_t token) const {
    return CountOf(StackItemInventoryInfoDic.First([=](const auto& item) { return item->ItemCodeToken() == token; }));
}
std::uint32_t ItemInventoryModel::GetGoldCount() const {
    return GetItemCountByToken(Token::gold);
}
std::uint32_t ItemInventoryModel::GetPaymentGoldCount() const {
    return CountOf(FindStackItem(CodeOf(Token::gold, kPaid)));
}
std::uint32_t ItemInventoryModel::GetCrystalCount() const {
    return GetItemCountByToken(Token::crystal);
}
std::uint32_t ItemInventoryModel::GetExplorerPoint() const {
    return GetItemCountByToken(Token::explorer_point);
}
std::uint32_t ItemInventoryModel::GetStoneCount() const {
    return GetItemCountByToken(Token::stone);
}
std::uint32_t ItemInventoryModel::GetPaymentStoneCount() const {
    return CountOf(FindStackItem(CodeOf(Token::stone, kPaid)));
}
std::uint32_t ItemInventoryModel::GetFreeStoneCount() const {
    return CountOf(FindStackItem(CodeOf(Token::stone)));
}
// The text gets the paid count first and the free count second, so its placeholders must stand in
// that order in each language.
std::string ItemInventoryModel::GetStoneClassificationText() const {
    return FormatText(Zoz::TextOf("DIC_CMN_STONE_CLASSIFICATION"), GetPaymentStoneCount(), GetFreeStoneCount());
}

// The limit is worked out at each call from the setting and what the installed facilities grant,
// so a change to the facilities shows at once and there is no stored value to refresh.
std::uint32_t ItemInventoryModel::GoldLimit() {
    return GameSettingsHelper::DefaultLmitGold() + NorwendFacilityInstallModel::Get().Granted().GoldWarehousExpansion;
}
std::uint32_t ItemInventoryModel::CrystalLimit() {
    return GameSettingsHelper::DefaultLimitCrystal() +
           NorwendFacilityInstallModel::Get().Granted().CrystalWarehousExpansion;
}
// Tells whether the gold from a sale still fits under the limit. With a limit of 1000 and 900
// held, a price of 100 passes and 101 does not. The price is 64 bits wide, so the sum is too and
// does not wrap at the 32 bits of the count.
bool ItemInventoryModel::IsSellable(std::uint64_t price) const {
    return GoldLimit() >= GetGoldCount() + price;
}
bool ItemInventoryModel::HasEnoughGold(std::uint64_t gold) const {
    return GetGoldCount() >= gold;
}

Ptr<const NorwendData::StackItem> ItemInventoryModel::GetStoneData() {
    return Zoz::StackedItemTableHelper::GetStackItem(CodeOf(Token::stone), true);
}
Ptr<const NorwendData::IconData> ItemInventoryModel::GetIconByItemCodeToken(std::int32_t token) {
    return Zoz::StackedItemTableHelper::GetStackItem(CodeOf(token), true)->icon;
}

// ---- Stacked items

Shared<StackItemInventoryInfo> ItemInventoryModel::FindStackItem(std::uint64_t itemCode) const {
    return StackItemInventoryInfoDic.Get(itemCode);
}
// These entries are keyed by serial, so finding one by its code means a walk, and with several of
// the same code the first one met is returned. Null if there is none.
Shared<OtherItemInventoryInfo> ItemInventoryModel::FindOtherItem(std::uint64_t itemCode) const {
    return OtherItemInventoryInfoDic.First([=](const auto& item) { return item->ItemCode == itemCode; });
}

std::uint32_t ItemInventoryModel::MaterialItemCount() const {
    std::uint32_t count = 0;
    for (const auto& [code, item] : StackItemInventoryInfoDic)
        if (item->Data->category == NorwendData::StackItem::Category::Material)
            count += item->Count;
    return count;
}
std::uint32_t ItemInventoryModel::MaterialLimit() {
    return GameSettingsHelper::DefaultLimitMaterial() +
           NorwendFacilityInstallModel::Get().Granted().MaterialWarehousExpansion;
}

// Those that the player has some of.
template <class F>
static StackItems Held(const ItemInventoryModel& inventory, F holds) {
    // An entry can remain in the dictionary with a count of zero, so being listed is not the same
    // as being held. The count is tested before the table row is handed to the condition.
    return inventory.StackItemInventoryInfoDic.Select(
        [&](const auto& item) { return item->Count != 0 && holds(*item->Data); });
}
// Takes the list by value and sorts that copy. Rows with the same index keep the order in which
// they came, so equal entries do not swap places between two calls.
static StackItems InTableOrder(StackItems items) {
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return a->Data->index < b->Data->index; });
    return items;
}
StackItems ItemInventoryModel::GetStackItemInventoryInfoListByGroupId(std::uint64_t groupId) const {
    return InTableOrder(Held(*this, [=](const auto& data) { return data.groupId == groupId; }));
}
StackItems ItemInventoryModel::GetStackItemInventoryInfoListByCategory(std::int32_t category) const {
    return InTableOrder(
        Held(*this, [=](const auto& data) { return static_cast<std::int32_t>(data.category) == category; }));
}
// An unknown group gives an empty list. The result keeps the dictionary's order, unlike the lists
// by group id and by category, which are put in table order.
StackItems ItemInventoryModel::GetStackItemByCookingGroup(std::uint32_t cookingGroup) const {
    const auto group = Zoz::CookingTableHelper::GetMaterialGroupData(cookingGroup);
    if (!group)
        return {};
    const auto& types = group->materialsType;
    return Held(*this, [&](const auto& data) { return Contains(types, data.cookingMaterialCategory); });
}
StackItems ItemInventoryModel::GetStackItemInventoryInfoListByEffectType(std::uint32_t effectType) const {
    return Held(*this, [=](const auto& data) { return data.effectType == effectType; });
}
StackItems ItemInventoryModel::UseingAccessoryProtectionItems(std::int32_t rarity) const {
    constexpr std::int32_t anyItemSaves = 2;  // up to this rarity
    return Held(*this, [=](const auto& data) {
        return data.effectType == enum_stackeditem_effect_type::keep_accessory_ability &&
               (rarity <= anyItemSaves || static_cast<std::int32_t>(data.effectParam) < rarity);
    });
}

// Each species has one universal anima, found at a fixed distance from the base code: species 3
// has base + 3. A null character, or one whose code is of another token such as a monster, has
// none.
static std::optional<std::uint64_t> UniversalAnimaCode(Ptr<const NorwendData::CharacterData> character) {
    if (!character || DataUtility::ToCodeToken(character->code) != Token::character)
        return {};
    return GameSettingsHelper::UniversalAnimaCodeBase() + static_cast<std::uint64_t>(character->species);
}
Shared<StackItemInventoryInfo> ItemInventoryModel::GetUniversalAnimaInfo(
    Ptr<const NorwendData::CharacterData> character) const {
    const auto code = UniversalAnimaCode(character);
    return code ? FindStackItem(*code) : nullptr;
}
// Returns the first of these anima that the player really has, starting from the lowest period, or
// null if there is none.
Shared<StackItemInventoryInfo> ItemInventoryModel::GetTimeLimitedUniversalAnimaInfo(
    Ptr<const NorwendData::CharacterData> character) const {
    // Nine codes are tried for each species, from its universal anima + 10 up to + 90. An entry
    // whose count has dropped to zero is passed over, so that it does not hide a later one that
    // can still be used.
    if (const auto code = UniversalAnimaCode(character))
        for (std::uint64_t period = 10; period <= 90; period += 10)  // their codes lie ten apart
            if (const auto anima = FindStackItem(*code + period); CountOf(anima))
                return anima;
    return nullptr;
}

// A started step costs a whole item: with a step of 300 seconds, 650 seconds left give 2 + 1 = 3.
// A negative time costs nothing.
std::uint32_t ItemInventoryModel::GetShorteningItemCount(const Zoz::RemainingTimeControl& remainingTime) {
    const std::uint32_t step = GameSettingsHelper::EvolutionShorteningTime();
    const double seconds = remainingTime.GetRemainingTime();
    // A step of zero would mean a division by zero. The largest number stands in for it, which no
    // held amount is likely to reach.
    if (!step)
        return std::numeric_limits<std::uint32_t>::max();
    return seconds < 0 ? 0 : static_cast<std::uint32_t>(seconds / step) + 1;
}

// The bonuses are added up over all buffs of the region, whether or not the player has their
// items. haveBuffItem tells that at least one of those items has an entry, so the caller must look
// at it before treating the sums as active.
Zoz::MapRegionBuffState ItemInventoryModel::GetMapRegionBuffState(std::uint32_t mapRegionCode) const {
    Zoz::MapRegionBuffState state;
    for (const auto& buff : Zoz::MapRegionBuffItemTableHelper::GetMapRegionBuffDataList(mapRegionCode)) {
        state.haveBuffItem |= StackItemInventoryInfoDic.Contains(buff->itemCode);
        state.data.monsterCatchUp += buff->monsterCatchUp;
        state.data.experienceUp += buff->experienceUp;
        state.data.goldUp += buff->goldUp;
    }
    return state;
}

// ---- Equipment, and what the Norwend is built of

Shared<EquipmentInventoryInfo> ItemInventoryModel::FindEquipment(std::uint64_t itemCode) const {
    // Equipment is keyed by item code: equal pieces share one entry with a count and have no
    // serials of their own. Null if there is none.
    return EquipmentInventoryInfoDic.Get(itemCode);
}
std::uint32_t ItemInventoryModel::EquipmentCountOf(std::uint64_t itemCode) const {
    const auto equipment = FindEquipment(itemCode);
    return equipment ? equipment->Count : 0;
}
// Counts pieces and not entries: three of one code and two of another make 5, though the
// dictionary has two entries.
std::uint32_t ItemInventoryModel::EquipmentCount() const {
    std::uint32_t count = 0;
    for (const auto& [code, equipment] : EquipmentInventoryInfoDic)
        count += equipment->Count;
    return count;
}
std::uint32_t ItemInventoryModel::EquipmentLimit() {
    return Zoz::GameSettingsHelper::DefaultLimitWeapon() +
           NorwendFacilityInstallModel::Get().Granted().WeaponWarehousExpansion;
}

Shared<NorwendBodyInventoryInfo> ItemInventoryModel::FindNorwendBody(std::uint32_t serial) const {
    return NorwendBodyInventoryDic.Get(serial);
}
Shared<NorwendPartsInventoryInfo> ItemInventoryModel::FindEquipNorwendPartBySerial(std::uint32_t serial) const {
    return NorwendPartsInventoryDic.Get(serial);
}
// Parts are keyed by serial and many may share a code, hence a list, where equipment has a single
// entry.
ItemInventoryModel::List<NorwendPartsInventoryInfo> ItemInventoryModel::FindNorwendParts(std::uint64_t itemCode) const {
    return NorwendPartsInventoryDic.Select([=](const auto& part) { return part->ItemCode == itemCode; });
}

// ---- Accessories

ItemInventoryModel::List<AccessoryInventoryInfo> ItemInventoryModel::GetAccessoriesByItemCode(
    std::uint64_t itemCode) const {
    return AccessoryInventoryDic.Select([=](const auto& accessory) { return accessory->ItemCode == itemCode; });
}
// Raises the event with an empty list, so listeners are told to look again without being given an
// accessory that changed.
void ItemInventoryModel::PushUpdateAccessoryInfo() {
    OnUpdateAccessoryInventoryInfo.Raise({});
}

// ---- Anima

std::uint32_t ItemInventoryModel::GetAnimaCount(std::uint64_t animaCode) const {
    const auto anima = AnimaInventoryDic.Get(animaCode);
    return anima ? anima->Count : 0;
}
std::uint32_t ItemInventoryModel::GetAnima2Count(std::uint64_t animaCode) const {
    const auto anima = Anima2InventoryDic.Get(animaCode);
    return anima ? anima->Count : 0;
}
// Looks among the first anima and then among the second, so the caller need not know which of the
// two a code belongs to. Null if neither has it.
Shared<AnimaInventoryInfo> ItemInventoryModel::GetAnimaInfo(std::uint64_t animaCode) const {
    const auto anima = AnimaInventoryDic.Get(animaCode);
    return anima ? anima : Anima2InventoryDic.Get(animaCode);
}
std::uint64_t ItemInventoryModel::GetAnimaCode(std::uint64_t baseCharacterCode) {
    return baseCharacterCode + DataUtility::TokenToCode(Network::mission_protocol::enum_item_code_token::anima);
}

// ---- Cards

Shared<CardInventoryInfo> ItemInventoryModel::GetCardInfo(std::uint32_t serial) const {
    return CardInventoryDic.Get(serial);
}

// ---- Things that are flags of the account

bool ItemInventoryModel::IsPossenssion(std::int32_t token, std::uint64_t flagIndex, std::int32_t flagBitCount) const {
    // A kind that is not kept as flags has no category. The test comes first so that a null name
    // does not reach GetCategory.
    const char* category = ItemKind::OfToken(token).flagCategory;
    return category &&
           UserFlagModel::GetCategory(category)->GetFlag(flagIndex, static_cast<std::uint32_t>(flagBitCount));
}

bool ItemInventoryModel::CanViewPossessionCount(std::uint64_t itemCode) {
    return ItemKind::Of(itemCode).isCounted;
}

// The flags carry the full state, so the old table is dropped and a code that is not among them
// counts as 0 from then on. The index of a flag serves as the item code, and its value is cut to
// 32 bits.
void ItemInventoryModel::UpdateCumulativeItemCounts(const std::vector<flag_struct>& flags) {
    cumulativeItemCounts_.clear();
    for (const auto& flag : flags)
        cumulativeItemCounts_[flag.index] = static_cast<std::uint32_t>(flag.value);
}
// Uses find because indexing would add an entry for each code asked about, and could not be done
// in a const method.
std::uint32_t ItemInventoryModel::GetCumulativeItemCount(std::uint64_t itemCode) const {
    const auto count = cumulativeItemCounts_.find(itemCode);
    return count == cumulativeItemCounts_.end() ? 0 : count->second;
}

// ---- Everything

template <class Map>
static std::int32_t CountEntries(const Map& map, std::uint64_t itemCode) {
    return static_cast<std::int32_t>(
        std::count_if(map.begin(), map.end(), [=](const auto& entry) { return entry.second->ItemCode == itemCode; }));
}

// More than the type holds (of gold, perhaps) is still a lot.
static std::int32_t Signed(std::uint32_t count) {
    // A plain cast would turn 3,000,000,000 into a negative number, and comparisons such as
    // HasEnoughItem would then fail. It becomes 2,147,483,647 instead.
    return static_cast<std::int32_t>(std::min<std::uint32_t>(count, std::numeric_limits<std::int32_t>::max()));
}

// A code without a flag position counts as not owned, and the category is not asked for in that
// case.
static bool HasFlag(const ItemKind& kind, std::uint64_t itemCode) {
    const auto flag = kind.flag(itemCode);
    return flag && UserFlagModel::GetCategory(kind.flagCategory)->GetFlag(flag->index, flag->bit);
}

// A new kind of store needs a case here, or its things count as 0. The unsigned counts pass
// through Signed, since the result is signed.
std::int32_t ItemInventoryModel::GetPossessionCount(std::uint64_t itemCode) const {
    const ItemKind& kind = ItemKind::Of(itemCode);
    switch (kind.store) {
        case ItemKind::Other:
            return Signed(CountOf(FindOtherItem(itemCode)));
        case ItemKind::Equipment:
            return Signed(EquipmentCountOf(itemCode));
        // Works by token and not by code, so asking for free stones also counts the paid ones.
        case ItemKind::Money:
            return Signed(GetItemCountByToken(kind.token));
        case ItemKind::Stack:
            return Signed(CountOf(FindStackItem(itemCode)));
        // A flag is either set or not, so the count is 1 or 0.
        case ItemKind::Flags:
            return HasFlag(kind, itemCode);
        case ItemKind::Accessory:
            return CountEntries(AccessoryInventoryDic, itemCode);
        // Facilities lie in the same dictionary as the other items, but are counted by entry: two
        // of the same code have two serials and give 2. The case for other items reads the Count
        // of one entry.
        case ItemKind::NorwendFacility:
            return CountEntries(OtherItemInventoryInfoDic, itemCode);
        case ItemKind::NorwendBody:
            return CountEntries(NorwendBodyInventoryDic, itemCode);
        case ItemKind::NorwendParts:
            return CountEntries(NorwendPartsInventoryDic, itemCode);
        case ItemKind::NorwendCover:
            return CountEntries(NorwendCoverInventoryDic, itemCode);
        case ItemKind::Character:
            return CountEntries(CharacterInventoryInfoDic, itemCode);
        case ItemKind::Anima:
            return Signed(GetAnimaCount(itemCode));
        case ItemKind::Anima2:
            return Signed(GetAnima2Count(itemCode));
        case ItemKind::Card:
            return GetCardCount(itemCode);
        default:
            return 0;
    }
}
std::int32_t ItemInventoryModel::GetCardCount(std::uint64_t itemCode) const {
    return CountEntries(CardInventoryDic, itemCode);
}

// Other tokens give null without a look at the character table, which lets callers use the result
// as a test for characters and monsters.
static Ptr<const NorwendData::CharacterData> CharacterOfCode(std::uint64_t itemCode) {
    const std::int32_t token = DataUtility::ToCodeToken(itemCode);
    return token == Token::character || token == Token::monster ? Zoz::CharacterTableHelper::GetCharacterData(itemCode)
                                                                : nullptr;
}
// Characters are counted by their base, so two of one form and one of another form of the same
// base give 3. For anything that is not a character or monster this is the plain count.
std::int32_t ItemInventoryModel::GetProcessionCountChangeCharacterBaseCode(std::uint64_t itemCode) const {
    const auto character = CharacterOfCode(itemCode);
    return character ? static_cast<std::int32_t>(GetCharactersFromBase(character->baseCharacterCode).size())
                     : GetPossessionCount(itemCode);
}
// Like the count by base, but narrowed to those with the rarity of the character asked about. A
// code that is no character or monster gives 0 here and does not fall back to the plain count.
std::uint32_t ItemInventoryModel::GetPossessionCountByRarity(std::uint64_t itemCode) const {
    const auto wanted = CharacterOfCode(itemCode);
    std::uint32_t count = 0;
    for (const auto& character :
         wanted ? GetCharactersFromBase(wanted->baseCharacterCode) : List<CharacterInventoryInfo>())
        count += character->Data->rarity == wanted->rarity;
    return count;
}

// The wanted count is widened to a signed 64-bit number, so the signed and unsigned values compare
// correctly. As the held count is capped, a wanted count above 2,147,483,647 is never met.
bool ItemInventoryModel::HasEnoughItem(std::uint64_t itemCode, std::uint32_t count) const {
    return GetPossessionCount(itemCode) >= std::int64_t{count};
}
// Looks at stacked items alone, each under its exact code, so free and paid money are not added
// together as in the other overload. Each cost is compared with the full amount held, so a code
// should appear once in the list. An empty list is always affordable.
bool ItemInventoryModel::HasEnoughItem(const NorwendData::List<NorwendData::ItemCountData>& costs) const {
    return std::all_of(costs.begin(), costs.end(), [this](const auto& cost) {
        const auto item = FindStackItem(cost.code);
        return item && item->Count >= cost.count;
    });
}
bool ItemInventoryModel::IsWarnDeleting(const NorwendData::INorwendItemData& item) {
    constexpr std::int32_t ConfirmationItemRarity = 3;
    return item.Rarity >= ConfirmationItemRarity;
}

// True when the character has a next form, has reached the level for it and the player can pay all
// its costs.
bool ItemInventoryModel::IsEvolvableCharacter(std::uint32_t serial) const {
    const auto* character = CharacterInventoryInfoDic.Find(serial);
    const auto data = character ? (*character)->Data : nullptr;
    // A missing character or table row turns into an empty one, whose next form has no code. The
    // test below then ends at its first half, before the level is read through the pointer, so the
    // order of its two halves matters.
    const auto& evolution = Zoz::OrEmpty(Zoz::OrEmpty(data).evolution);
    if (!evolution.characterCode || std::int64_t{(*character)->Level} < evolution.releaseLevel)
        return false;
    const auto costs = Zoz::EvolutionCostTableHelper::GetEvolutionCostItems(evolution.evolutionCostCode);
    // all_of is true for an empty range, so a cost list that is absent must be ruled out first, or
    // such a character would seem to evolve for nothing.
    return !costs.IsAbsent() && std::all_of(costs.begin(), costs.end(), [&](const auto& cost) {
        if (!DataUtility::IsGold(cost.itemCode))
            return HasEnoughItem(cost.itemCode, cost.count);
        // The gold in the table is just the starting point. GrowthPrice works out what this
        // character's evolution really costs, and that amount is what the player must have.
        const GrowthPrice price(cost.count, GrowthPrice::Type::CharacterEvolution, data->baseCharacterCode);
        return HasEnoughGold(price.gold);
    });
}

}  // namespace Norwend::Models
