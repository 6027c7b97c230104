/*
 * Finds out which facilities are installed and what they grant together. The field gives the
 * installed serials, the inventory turns a serial into an item code, and the master data turns the
 * code into a row with effect, value and level. WorkOut folds these rows into one Grants record,
 * mostly by means of a table that maps effects to members. The record is kept until Refresh marks
 * it as outdated, and the next call of Granted rebuilds it, so the getters for levels and yields
 * don't walk through the facilities again each time. The static lookups bypass this record and
 * read the present state.
 */
#include "NorwendFacilityInstallModel.h"

#include <algorithm>

#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using Facilities = NorwendFacilityInstallModel::Facilities;
using Facility = NorwendFacilityInstallModel::Facility;
using Grants = NorwendFacilityInstallModel::Grants;
using Installed = NorwendFacilityInstallModel::Installed;
using Level = NorwendFacilityInstallModel::Level;
using Effect = Network::mission_protocol::enum_norwendfacility_effect_type;

// ---- Single facilities

std::vector<Installed> NorwendFacilityInstallModel::GetInstalledFacilityList() {
    // Before the player's own object exists the list is empty, so what is built on it finds
    // nothing installed.
    const auto self = TheField::Self();
    return self ? self->Facilitys() : std::vector<Installed>();
}
Shared<OtherItemInventoryInfo> NorwendFacilityInstallModel::GetFacilityInfo(std::uint32_t serial) {
    const auto* item = ItemInventoryModel::Get().OtherItemInventoryInfoDic.Find(serial);
    return item ? *item : nullptr;
}
Facility NorwendFacilityInstallModel::GetFacilityData(std::uint64_t code) {
    return Zoz::NorwendFacilityTableHelper::GetItem(code);
}

// Those that are owned and known, with their rows.
template <class F>
static void VisitInstalled(F visit) {
    // An entry is skipped silently if its serial isn't in the inventory or its code has no row.
    // The visitor can therefore use the row without a null check.
    for (const Installed& installed : NorwendFacilityInstallModel::GetInstalledFacilityList())
        if (const auto item = NorwendFacilityInstallModel::GetFacilityInfo(installed.serial))
            if (const auto facility = NorwendFacilityInstallModel::GetFacilityData(item->ItemCode))
                visit(installed, *facility);
}

Facilities NorwendFacilityInstallModel::GetInstalledFacilityDataList() {
    Facilities facilities;
    // Keeps the address of the row, not a copy, so the row has to outlive the list.
    VisitInstalled([&](const Installed&, const auto& facility) { facilities.push_back(&facility); });
    return facilities;
}
std::vector<Installed> NorwendFacilityInstallModel::GetInstalledFacilityListByType(std::uint32_t type) {
    std::vector<Installed> found;
    VisitInstalled([&](const Installed& installed, const auto& facility) {
        if (facility.effectType == type)
            found.push_back(installed);
    });
    return found;
}
std::vector<std::uint32_t> NorwendFacilityInstallModel::GetInstalledFacilitySerial(std::uint32_t type) {
    std::vector<std::uint32_t> serials;
    for (const Installed& installed : GetInstalledFacilityListByType(type))
        serials.push_back(installed.serial);
    return serials;
}
// One search for different columns: the caller passes the member to compare. If several facilities
// match, the first in the field's order wins; null means that none does.
template <class M, class V>
static Facility FirstInstalled(M NorwendData::NorwendFacilityData::*member, V value) {
    for (const auto& facility : NorwendFacilityInstallModel::GetInstalledFacilityDataList())
        if ((*facility).*member == value)
            return facility;
    return nullptr;
}
Facility NorwendFacilityInstallModel::GetInstalledFacilityData(std::uint32_t type) {
    return FirstInstalled(&NorwendData::NorwendFacilityData::effectType, type);
}
Facility NorwendFacilityInstallModel::GetInstalledFacilityDataFromBaseCode(std::uint64_t baseCode) {
    return FirstInstalled(&NorwendData::NorwendFacilityData::baseFacilityCode, baseCode);
}

std::vector<Shared<OtherItemInventoryInfo>> NorwendFacilityInstallModel::GetFacilityInventory() {
    std::vector<Shared<OtherItemInventoryInfo>> facilities;
    for (const auto& [serial, item] : ItemInventoryModel::Get().OtherItemInventoryInfoDic)
        if (item->ItemCodeToken() == Network::mission_protocol::enum_item_code_token::norwend_facilities)
            facilities.push_back(item);
    return facilities;
}
// Asks whether such a facility is owned, not whether it is installed. GetInstalledFacilityData
// answers the latter.
bool NorwendFacilityInstallModel::HasFacility(std::uint32_t type) {
    const auto owned = GetFacilityInventory();
    return std::any_of(owned.begin(), owned.end(), [type](const auto& item) {
        const auto facility = GetFacilityData(item->ItemCode);
        return facility && facility->effectType == type;
    });
}

// ---- What they grant

namespace {

// What a facility brings, by its effect: places in a warehouse, an entry in a list, something that works from now on.
struct Contribution {
    // A member pointer left null means that the effect doesn't touch that kind of member. Several
    // may be set in one entry.
    std::int32_t effect;
    std::uint32_t Grants::*sum = nullptr;
    Facilities Grants::*list = nullptr;
    bool Grants::*flag = nullptr;
    Facility Grants::*record = nullptr;
};
// The columns are effect, sum, list, flag and record, in the order of Contribution's fields, so a
// skipped column needs its nullptr. A monster warehouse, for example, adds its places and sets a
// flag. Effects that store a plain level or value are handled in WorkOut instead.
const Contribution kContributions[] = {
    {Effect::material_warehouse_expansion, &Grants::MaterialWarehousExpansion},
    {Effect::monster_warehouse_expansion, &Grants::MonsterWarehousExpansion, nullptr, &Grants::MonsterWarehouse},
    {Effect::weapon_warehouse_expansion, &Grants::WeaponWarehousExpansion},
    {Effect::gold_warehouse_expansion, &Grants::GoldWarehousExpansion, &Grants::GoldWarehouses},
    {Effect::mana_warehouse_expansion, &Grants::ManaWarehousExpansion, &Grants::ManaWarehouses},
    {Effect::crystal_warehouse_expansion, &Grants::CrystalWarehousExpansion, &Grants::CrystalWarehouses},
    {Effect::gold_digging_expansion, nullptr, &Grants::GoldDiggings},
    {Effect::mana_digging_expansion, nullptr, &Grants::ManaDiggings},
    {Effect::crystal_digging_expansion, nullptr, &Grants::CrystalDiggings},
    {Effect::world_map, nullptr, nullptr, &Grants::IsWarpFacility, &Grants::warp},
    {Effect::product_equipment, nullptr, nullptr, nullptr, &Grants::equipmentProduct},
    {Effect::unlock_equipment_level, nullptr, nullptr, nullptr, &Grants::unlockEquipment},
    {Effect::pull_lottery, nullptr, nullptr, &Grants::IsLotteryFacility},
    {Effect::norwend_shop, nullptr, nullptr, &Grants::NorwendShop},
    {Effect::recycle_monster, nullptr, nullptr, &Grants::RecycleMonster},
    {Effect::item_synthesis, nullptr, nullptr, &Grants::ItemSynthesis},
    {Effect::weapon_training, nullptr, nullptr, &Grants::EquipmentLimitBreak},
    {Effect::recycle_equipment, nullptr, nullptr, &Grants::ItemEquipmentSynthesis},
    {Effect::recycle_norwendparts, nullptr, nullptr, &Grants::NorwendPartsSynthesis},
    {Effect::recycle_anima, nullptr, nullptr, &Grants::AnimaSynthesis},
};

// Sums and lists gather from several facilities: two warehouses with values 100 and 50 give 150
// places. A record holds one facility, so the last one visited replaces those before it.
void Apply(const Contribution& contribution, const NorwendData::NorwendFacilityData& facility, Grants& grants) {
    if (contribution.sum)
        grants.*contribution.sum += facility.effectValue;
    if (contribution.list)
        (grants.*contribution.list).push_back(&facility);
    if (contribution.flag)
        grants.*contribution.flag = true;
    if (contribution.record)
        grants.*contribution.record = &facility;
}

}  // namespace

// Starts from empty grants, so a facility that has been removed leaves nothing behind.
Grants NorwendFacilityInstallModel::WorkOut() {
    Grants grants;
    for (const auto& facility : GetInstalledFacilityDataList()) {
        const auto effect = static_cast<std::int32_t>(facility->effectType);
        // Done for effects outside the table too. The levels stand in the field's order and aren't
        // sorted, and two facilities of one type give two entries.
        grants.InstalledEffectTypeLevel[facility->effectType].push_back(facility->level);
        for (const auto& contribution : kContributions)
            if (contribution.effect == effect)
                Apply(contribution, *facility, grants);
        // This one takes the effect's value, while the two below take the facility's level. With
        // several of a kind the last one visited counts.
        if (effect == Effect::unlock_skill_level)
            grants.UnlockSkillLevel = facility->effectValue;
        if (effect == Effect::accessory_factory)
            grants.AccessoryFactoryLevel = facility->level;
        if (effect == Effect::anima_enhance_character)
            grants.AnimaEnhanceFacilityLevel = facility->level;
    }
    // Sorted once the lists are complete. Facilities of equal level keep the order in which they
    // are installed.
    for (const auto& contribution : kContributions)
        if (contribution.list)
            std::stable_sort((grants.*contribution.list).begin(), (grants.*contribution.list).end(),
                             [](const auto& a, const auto& b) { return a->level > b->level; });
    return grants;
}

// The mark is cleared before the work and the event, so a listener that calls Granted from the
// event gets the finished record instead of starting the work again. The returned reference points
// at the kept record, whose contents change with the next rebuilding.
const Grants& NorwendFacilityInstallModel::Granted() {
    if (std::exchange(isChanged_, false)) {
        grants_ = WorkOut();
        // Without the player's own object the result is kept as well, but nobody is told.
        if (TheField::Self())
            OnUpdateNorwendFacilityInstallFlag.Raise();
    }
    return grants_;
}
// Computes nothing itself. The mark is set before the event, so listeners that ask for the grants
// already get new ones.
void NorwendFacilityInstallModel::Refresh() {
    isChanged_ = true;
    OnUpdateFacilityInstall.Raise();
}

static Level LevelOf(Facility facility) {
    return facility ? Level(facility->level) : std::nullopt;
}
Level NorwendFacilityInstallModel::EquipmentProductFacilityLevel() {
    return LevelOf(Granted().equipmentProduct);
}
// The level unlocked is the effect's value, not the level of the facility itself.
Level NorwendFacilityInstallModel::UnlockEquipmentLevel() {
    const auto facility = Granted().unlockEquipment;
    return facility ? Level(facility->effectValue) : std::nullopt;
}
std::uint32_t NorwendFacilityInstallModel::AddRedemptionRuneRate() {
    return Zoz::OrEmpty(Granted().unlockEquipment).effectValue2;
}
// A missing facility counts as level 0, which lets IsEnableAutopilot compare without a special
// case.
std::uint32_t NorwendFacilityInstallModel::WarpFacilityLevel() {
    return LevelOf(Granted().warp).value_or(0);
}
bool NorwendFacilityInstallModel::IsEnableAutopilot() {
    return WarpFacilityLevel() >= Zoz::GameSettingsHelper::EnableAutopilotWarpLv();
}
// A digging with value 50 and time 600 yields 50 * 3600 / 600 = 300 an hour. Fractions are cut off
// after adding up: two diggings of 2.5 give 5, not 4.
std::uint32_t NorwendFacilityInstallModel::PerHour(const Facilities& diggings) {
    constexpr double hour = 3600;
    double yield = 0;
    for (const auto& digging : diggings)
        if (digging->effectTime)
            yield += digging->effectValue * hour / digging->effectTime;
    return static_cast<std::uint32_t>(yield);
}

}  // namespace Norwend::Models
