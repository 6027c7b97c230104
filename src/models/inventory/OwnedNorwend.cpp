#include <algorithm>
#include <unordered_set>

#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/ResultTexts.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/norwend_parts_struct.h"
#include "world/objects/SelfPlayerFieldData.h"

// What the player's Norwend is built of, and what it could be built of.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using PartsList = ItemInventoryModel::List<NorwendPartsInventoryInfo>;
using Fitted = std::vector<equip_norwend_parts_struct>;
using Zoz::OrEmpty;

// ---- What is in use

static Fitted FittedParts() {
    const auto self = TheField::Self();
    return self ? self->NorwendInfo.equipparts : Fitted();
}
static bool IsFitted(const Fitted& fitted, std::uint32_t serial) {
    return std::any_of(fitted.begin(), fitted.end(), [=](const auto& part) { return part.serial == serial; });
}
static std::unordered_set<std::uint32_t> PartsOfPresets() {
    std::unordered_set<std::uint32_t> serials;
    for (const auto& preset : NorwendBattleModel::Get().NorwendPresets)
        for (const auto& [slot, part] : preset->EquipSetDataDict)
            if (!part.IsEmpty())
                serials.insert(part.Serial);
    return serials;
}

void ItemInventoryModel::UpdateAllNorwendEquipmentStatuses() {
    const auto self = TheField::Self();
    if (!self)
        return;
    const auto inPresets = PartsOfPresets();
    for (const auto& [serial, part] : NorwendPartsInventoryDic) {
        part->IsEquip = IsFitted(self->NorwendInfo.equipparts, serial);
        part->IsEquipKVB = inPresets.contains(serial);
    }
    for (const auto& [serial, body] : NorwendBodyInventoryDic)
        body->IsEquip = serial == self->NorwendInfo.main_body_serial;
    const std::uint64_t chosen = self->NorwendInfo.main_cover_code;
    for (const auto& [code, cover] : NorwendCoverInventoryDic)
        cover->IsEquip = code == (chosen ? chosen : RequiredCoverCode);
}

bool ItemInventoryModel::NorwendPartsInstalledCheck(const NorwendPartsInventoryInfo& part) {
    return IsFitted(FittedParts(), part.Serial);
}
bool ItemInventoryModel::IsEquipmentParts(std::uint32_t serial) const {
    const auto part = FindEquipNorwendPartBySerial(serial);
    return part && part->IsEquip;
}
bool ItemInventoryModel::IsEquipmentPartsKVB(std::uint32_t serial) const {
    const auto part = FindEquipNorwendPartBySerial(serial);
    return part && part->IsEquipKVB;
}

bool ItemInventoryModel::CanEquipParts(std::uint64_t partCode) {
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

Shared<NorwendBodyInventoryInfo> ItemInventoryModel::FindNorwendBody(std::uint32_t serial) const {
    return NorwendBodyInventoryDic.Get(serial);
}
Shared<NorwendPartsInventoryInfo> ItemInventoryModel::FindEquipNorwendPartBySerial(std::uint32_t serial) const {
    return NorwendPartsInventoryDic.Get(serial);
}
PartsList ItemInventoryModel::FindNorwendParts(std::uint64_t itemCode) const {
    return NorwendPartsInventoryDic.Select([=](const auto& part) { return part->ItemCode == itemCode; });
}
PartsList ItemInventoryModel::FindNorwendIdleParts() const {
    return NorwendPartsInventoryDic.Select(
        [fitted = FittedParts()](const auto& part) { return !IsFitted(fitted, part->Serial); });
}
PartsList ItemInventoryModel::FindNorwendPartsByCategoryWithIdleParts(std::uint32_t category,
                                                                      const Fitted& fitted) const {
    return NorwendPartsInventoryDic.Select(
        [&](const auto& part) { return OrEmpty(part->Data).category == category && !IsFitted(fitted, part->Serial); });
}
OrderedMap<std::uint64_t, Shared<NorwendPartsInventoryInfo>>
ItemInventoryModel::GetNorwendPartsItemInventoryInfoDictionaryByGroupId(std::uint64_t groupId) const {
    OrderedMap<std::uint64_t, Shared<NorwendPartsInventoryInfo>> parts;
    for (const auto& [serial, part] : NorwendPartsInventoryDic)
        if (part->Data && part->Data->groupId == groupId && !parts.Contains(part->Data->code))
            parts[part->Data->code] = part;
    return parts;
}
std::vector<std::uint32_t> ItemInventoryModel::GetMaterialSerialList(std::uint64_t itemCode) const {
    constexpr std::uint32_t notAsMaterial = 1;
    std::vector<std::uint32_t> serials;
    const Fitted fitted = FittedParts();
    const auto inPresets = PartsOfPresets();  // as they are now: what is used up doesn't come back
    for (const auto& part : FindNorwendParts(itemCode))
        if (OrEmpty(part->Data).optionFlag != notAsMaterial && !part->IsFavorite && !inPresets.contains(part->Serial) &&
            !IsFitted(fitted, part->Serial))
            serials.push_back(part->Serial);
    return serials;
}

// ---- Evolution

static bool IsEvolving(const Shared<ItemInventoryInfo>& item) {
    return item && item->EvolutionExpirdAt;
}
bool ItemInventoryModel::IsReinforceNorwendParts() const {
    return NorwendPartsInventoryDic.First(IsEvolving) || OtherItemInventoryInfoDic.First(IsEvolving);
}
bool ItemInventoryModel::IsReinForceNorwendParts(std::uint32_t serial) const {
    return IsEvolving(NorwendPartsInventoryDic.Get(serial)) || IsEvolving(OtherItemInventoryInfoDic.Get(serial));
}

bool ItemInventoryModel::IsCanEvolutionNorwendParts(std::uint32_t evolutionCostCode, std::uint32_t serial,
                                                    std::uint32_t applicableCrystalRate,
                                                    const EvolutionMaterials& report) const {
    using Token = enum_item_code_token;
    if (!evolutionCostCode)
        return false;
    auto inUse = PartsOfPresets();
    inUse.insert(serial);
    for (const auto& part : FittedParts())
        inUse.insert(part.serial);

    bool isEverythingThere = true;
    std::uint32_t crystals = 0;
    for (const auto& cost : Zoz::EvolutionCostTableHelper::GetEvolutionCostItems(evolutionCostCode))
        switch (Zoz::DataUtility::ToCodeToken(cost.itemCode)) {
            case Token::material: {
                const std::uint32_t held = GetPossessionPointByItemCode(cost.itemCode);
                report.onNeedStackItem(cost, Zoz::StackedItemTableHelper::GetStackItem(cost.itemCode, true), held);
                isEverythingThere &= held >= cost.count;
                break;
            }
            case Token::norwend_parts: {
                auto candidates = FindNorwendParts(cost.itemCode);
                std::erase_if(candidates, [&](const auto& part) { return inUse.contains(part->Serial); });
                const auto count = static_cast<std::uint32_t>(candidates.size());
                const auto plain = std::find_if(candidates.begin(), candidates.end(),
                                                [](const auto& part) { return !part->IsFavorite; });
                const bool areAllFavorites = count && plain == candidates.end();
                report.onNeedNorwendPart(cost, Zoz::NorwendPartsTableHelper::GetItem(cost.itemCode), count,
                                         !count ? 0 : (areAllFavorites ? candidates[0] : *plain)->Serial,
                                         areAllFavorites);
                isEverythingThere &= count >= cost.count;
                break;
            }
            case Token::crystal:
                crystals = Zoz::CampaignTableHelper::GetRateAppliedValue(cost.count, applicableCrystalRate);
                report.onNeedCrystal(cost);
                break;
            default:
                break;
        }
    return isEverythingThere && GetCrystalCount() >= crystals;
}

// ---- Requests

void ItemInventoryModel::RequestNorwendPartsFavorite(const Shared<NorwendPartsInventoryInfo>& part, bool isFavorite) {
    changingFavoritePartsInventoryInfo_ = part;
    Ask([&](SenderClient& sender) { sender.C2A_request_set_norwend_parts_favorite(part->Serial, isFavorite); });
}
void ItemInventoryModel::OnResponseNorwendPartsFavorite(std::uint32_t result, std::uint32_t serial,
                                                        std::uint32_t mode) {
    Answered();
    const auto part = changingFavoritePartsInventoryInfo_;
    if (TellRefusal(result) || !part || part->Serial != serial)
        return;
    changingFavoritePartsInventoryInfo_ = nullptr;
    part->IsFavorite = mode != 0;
    OnUpdateNorwendPartsFavorite.Raise(serial);
    Refresh();
}

void ItemInventoryModel::SendRequestNorwendPartsDismantle(const NorwendPartsInventoryInfo& part) {
    norwend_parts_struct record;
    record.serial = part.Serial;
    record.code = part.ItemCode;
    record.favorite = part.IsFavorite;
    AskOnline([&](SenderClient& sender) { sender.C2A_request_dismantle_norwendparts({record}); });
}
void ItemInventoryModel::OnResponceNorwendPartsDismantle(std::uint32_t result, const Codes& partCodes,
                                                         const Serials& quantities) {
    if (IsDismantled(result, partCodes, quantities, true))
        OnNorwendPartsDismantleComplete.Raise();
}

void ItemInventoryModel::SendNorwendStatus() {
    const auto self = TheField::Self();
    if (!self || !self->NorwendLevelData)
        return;
    const auto add = [](std::vector<std::uint32_t>& sum, const auto& data) {
        sum[1] += data.hp;
        sum[2] += data.physicsAttack;
        sum[3] += data.physicsDefense;
        sum[4] += data.magicAttack;
        sum[5] += data.magicDefense;
    };
    std::vector<std::uint32_t> status(6);
    status[0] = self->NorwendLevelData->level;
    add(status, *self->NorwendLevelData);
    for (const auto& part : self->NorwendInfo.equipparts)
        add(status, OrEmpty(Zoz::NorwendPartsTableHelper::GetItem(part.code)));
    Send([&](SenderClient& sender) { sender.C2A_update_norwend_data(status); });
}

}  // namespace Norwend::Models
