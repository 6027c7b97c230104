/*
 * Keeps the in-use flags of Norwend parts, bodies and covers up to date, and decides which parts
 * can be fitted, used as material or evolved. There are two sources of use: the set fitted now,
 * read from the player's field data, and the battle presets. UpdateAllNorwendEquipmentStatuses
 * writes both into flags on the inventory entries. Some queries read those flags, and others go
 * back to the sources, so the flags are only as fresh as the last update.
 */
#include "OwnedNorwend.h"

#include <algorithm>
#include <unordered_set>

#include "masterdata/EvolutionCostData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsCategory.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/enum_item_code_token.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using PartsList = OwnedNorwend::Parts;
using Fitted = std::vector<equip_norwend_parts_struct>;
using Zoz::OrEmpty;

static const ItemInventoryModel& Owned() {
    return ItemInventoryModel::Get();
}

// ---- What is in use

static Fitted FittedParts() {
    // Without a player in the field nothing counts as fitted, and the callers need no check of
    // their own.
    const auto self = TheField::Self();
    return self ? self->NorwendInfo.equipparts : Fitted();
}
static bool IsFitted(const Fitted& fitted, std::uint32_t serial) {
    return std::any_of(fitted.begin(), fitted.end(), [=](const auto& part) { return part.serial == serial; });
}
// Gathers the serials over all presets, so a part used in several of them appears once. Empty
// slots are skipped, which keeps their serials out of the set.
static std::unordered_set<std::uint32_t> PartsOfPresets() {
    std::unordered_set<std::uint32_t> serials;
    for (const auto& preset : NorwendBattleModel::Get().NorwendPresets)
        for (const auto& [slot, part] : preset->EquipSetDataDict)
            if (!part.IsEmpty())
                serials.insert(part.Serial);
    return serials;
}

void OwnedNorwend::UpdateAllNorwendEquipmentStatuses() {
    // Without a player in the field the flags keep their earlier values and aren't cleared.
    const auto self = TheField::Self();
    if (!self)
        return;
    // Gathered once before the loop, since doing it for each part would walk all the presets
    // again.
    const auto inPresets = PartsOfPresets();
    for (const auto& [serial, part] : Owned().NorwendPartsInventoryDic) {
        part->IsEquip = IsFitted(self->NorwendInfo.equipparts, serial);
        part->IsEquipKVB = inPresets.contains(serial);
    }
    for (const auto& [serial, body] : Owned().NorwendBodyInventoryDic)
        body->IsEquip = serial == self->NorwendInfo.main_body_serial;
    // A cover code of 0 means none was chosen, and then the required cover is the one shown as
    // worn.
    const std::uint64_t chosen = self->NorwendInfo.main_cover_code;
    for (const auto& [code, cover] : Owned().NorwendCoverInventoryDic)
        cover->IsEquip = code == (chosen ? chosen : ItemInventoryModel::RequiredCoverCode);
}

// Asks the fitted list itself, so the answer doesn't depend on an earlier update. IsEquipmentParts
// and IsEquipmentPartsKVB read the stored flags.
bool OwnedNorwend::NorwendPartsInstalledCheck(const NorwendPartsInventoryInfo& part) {
    return IsFitted(FittedParts(), part.Serial);
}
bool OwnedNorwend::IsEquipmentParts(std::uint32_t serial) {
    const auto part = Owned().FindEquipNorwendPartBySerial(serial);
    return part && part->IsEquip;
}
bool OwnedNorwend::IsEquipmentPartsKVB(std::uint32_t serial) {
    const auto part = Owned().FindEquipNorwendPartBySerial(serial);
    return part && part->IsEquipKVB;
}

// Tests for a free place in the part's category at the player's level. With 2 places for Main, one
// fitted Main part gives 2 > 1 and true, and two give 2 > 2 and false. It doesn't ask whether the
// part is owned or already fitted.
bool OwnedNorwend::CanEquipParts(std::uint64_t partCode) {
    using Category = NorwendData::NorwendPartsCategory;
    const auto categoryOf = [](std::uint64_t code) {
        return OrEmpty(Zoz::NorwendPartsTableHelper::GetItem(code)).partsCategory();
    };
    const auto self = TheField::Self();
    const auto& level = OrEmpty(self ? self->NorwendLevelData : nullptr);
    const Category category = categoryOf(partCode);
    const auto places = [&]() -> std::int64_t {
        switch (category) {
            case Category::Main:
                return level.mainWeaponSlot;
            case Category::Sub:
                return level.subWeaponSlot;
            case Category::Armor:
                return level.armorSlot;
            case Category::Accessory:
                return level.optionSlot;
            default:  // the headquarters stay as they are
                return 0;
        }
    };
    const Fitted fitted = FittedParts();
    return places() > std::count_if(fitted.begin(), fitted.end(),
                                    [&](const auto& part) { return categoryOf(part.code) == category; });
}

// ---- What there is

PartsList OwnedNorwend::FindNorwendIdleParts() {
    // The fitted list is taken once and kept in the lambda. Parts that only a preset uses still
    // count as idle here, unlike in GetMaterialSerialList.
    return Owned().NorwendPartsInventoryDic.Select(
        [fitted = FittedParts()](const auto& part) { return !IsFitted(fitted, part->Serial); });
}
// Idle is judged by the list the caller passes, which needn't be the set fitted now.
PartsList OwnedNorwend::FindNorwendPartsByCategoryWithIdleParts(std::uint32_t category, const Fitted& fitted) {
    return Owned().NorwendPartsInventoryDic.Select(
        [&](const auto& part) { return OrEmpty(part->Data).category == category && !IsFitted(fitted, part->Serial); });
}
// Keeps one part for each code, the first in the dictionary, as a sample of its kind. Parts
// without a table row are left out.
OrderedMap<std::uint64_t, Shared<NorwendPartsInventoryInfo>>
OwnedNorwend::GetNorwendPartsItemInventoryInfoDictionaryByGroupId(std::uint64_t groupId) {
    OrderedMap<std::uint64_t, Shared<NorwendPartsInventoryInfo>> parts;
    for (const auto& [serial, part] : Owned().NorwendPartsInventoryDic)
        if (part->Data && part->Data->groupId == groupId && !parts.Contains(part->Data->code))
            parts[part->Data->code] = part;
    return parts;
}
// Lists only parts that can be spent without loss to the player: favorites, fitted parts, preset
// parts and those barred by optionFlag are left out.
std::vector<std::uint32_t> OwnedNorwend::GetMaterialSerialList(std::uint64_t itemCode) {
    constexpr std::uint32_t notAsMaterial = 1;
    std::vector<std::uint32_t> serials;
    const Fitted fitted = FittedParts();
    const auto inPresets = PartsOfPresets();  // as they are now: what is used up doesn't come back
    for (const auto& part : Owned().FindNorwendParts(itemCode))
        if (OrEmpty(part->Data).optionFlag != notAsMaterial && !part->IsFavorite && !inPresets.contains(part->Serial) &&
            !IsFitted(fitted, part->Serial))
            serials.push_back(part->Serial);
    return serials;
}

// ---- Evolution

static bool IsEvolving(const Shared<ItemInventoryInfo>& item) {
    // Only tests that an end time is set. It isn't compared with the clock, so an evolution that
    // has run out still counts until the field is 0.
    return item && item->EvolutionExpirdAt;
}
bool OwnedNorwend::IsReinforceNorwendParts() {
    return Owned().NorwendPartsInventoryDic.First(IsEvolving) || Owned().OtherItemInventoryInfoDic.First(IsEvolving);
}
// The serial may be in either dictionary, and IsEvolving takes the null of a failed lookup as no.
bool OwnedNorwend::IsReinForceNorwendParts(std::uint32_t serial) {
    return IsEvolving(Owned().NorwendPartsInventoryDic.Get(serial)) ||
           IsEvolving(Owned().OtherItemInventoryInfoDic.Get(serial));
}

// Reports every material, part and crystal cost to the caller while checking it, so it doesn't
// stop at the first shortage. A cost code of 0 gives false with no report at all.
bool OwnedNorwend::IsCanEvolutionNorwendParts(std::uint32_t evolutionCostCode, std::uint32_t serial,
                                              std::uint32_t applicableCrystalRate, const EvolutionMaterials& report) {
    using Token = enum_item_code_token;
    if (!evolutionCostCode)
        return false;
    // The part to be evolved can't be its own material, so its serial joins those in presets and
    // those fitted.
    auto inUse = PartsOfPresets();
    inUse.insert(serial);
    for (const auto& part : FittedParts())
        inUse.insert(part.serial);

    bool isEverythingThere = true;
    std::uint32_t crystals = 0;
    for (const auto& cost : Zoz::EvolutionCostTableHelper::GetEvolutionCostItems(evolutionCostCode))
        switch (Zoz::DataUtility::ToCodeToken(cost.itemCode)) {
            case Token::material: {
                const std::uint32_t held = Owned().GetPossessionPointByItemCode(cost.itemCode);
                report.onNeedStackItem(cost, Zoz::StackedItemTableHelper::GetStackItem(cost.itemCode, true), held);
                isEverythingThere &= held >= cost.count;
                break;
            }
            case Token::norwend_parts: {
                auto candidates = Owned().FindNorwendParts(cost.itemCode);
                std::erase_if(candidates, [&](const auto& part) { return inUse.contains(part->Serial); });
                const auto count = static_cast<std::uint32_t>(candidates.size());
                // A part that isn't a favorite is put forward if there is one. With a favorite
                // first and a plain part second, the second's serial is reported and the flag is
                // false. Favorites still add to count, so they can help to meet the cost.
                const auto plain = std::find_if(candidates.begin(), candidates.end(),
                                                [](const auto& part) { return !part->IsFavorite; });
                const bool areAllFavorites = count && plain == candidates.end();
                // The empty list has to be tested first: areAllFavorites is then false and plain
                // is the end iterator, which must not be dereferenced. Serial 0 stands for no
                // candidate.
                report.onNeedNorwendPart(cost, Zoz::NorwendPartsTableHelper::GetItem(cost.itemCode), count,
                                         !count ? 0 : (areAllFavorites ? candidates[0] : *plain)->Serial,
                                         areAllFavorites);
                isEverythingThere &= count >= cost.count;
                break;
            }
            case Token::crystal:
                // The rate changes only the amount compared at the end. The report gets the cost
                // row as it is in the table.
                crystals = Zoz::CampaignTableHelper::GetRateAppliedValue(cost.count, applicableCrystalRate);
                report.onNeedCrystal(cost);
                break;
            default:
                break;
        }
    // Without a crystal cost the amount stays 0, and this test passes for any balance.
    return isEverythingThere && Owned().GetCrystalCount() >= crystals;
}

}  // namespace Norwend::Models
