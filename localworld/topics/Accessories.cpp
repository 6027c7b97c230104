#include <utility>

#include "localworld/Costs.h"
#include "localworld/Topic.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/AccessoryRarityData.h"
#include "masterdata/AccessoryRecyleData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "protocol/enum_result_state.h"
#include "protocol/keep_accessory_ability_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Accessories change their wearers, grow by others, and become new ones.
class Accessories : public Topic {
public:
    explicit Accessories(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_accessory_equipment, &Accessories::OnWear);
        On(&DispatcherServer::C2A_request_swap_equipment_accessory, &Accessories::OnSwap);
        On(&DispatcherServer::C2A_request_favorite_inventory_accessory, &Accessories::OnFavorite);
        On(&DispatcherServer::C2A_request_favorite_equipment_accessory, &Accessories::OnFavoriteWorn);
        On(&DispatcherServer::C2A_request_mark_inventory_accessory, &Accessories::OnMark);
        On(&DispatcherServer::C2A_request_mark_equipment_accessory, &Accessories::OnMarkWorn);
        On(&DispatcherServer::C2A_request_accessory_enhancement, &Accessories::OnEnhance);
        On(&DispatcherServer::C2A_request_accessory_composite, &Accessories::OnCompose);
        On(&DispatcherServer::C2A_request_accessory_recycle, &Accessories::OnRecycle);
    }

private:
    using Result = enum_result_state;
    using Record = accessory_item_struct;

    // Places count from 1.
    static Record* Place(Player& player, std::uint32_t serial, std::uint32_t place) {
        auto* character = player.belongings.FindCharacter(serial);
        return character && place && place <= character->accessories.size() ? &character->accessories[place - 1]
                                                                            : nullptr;
    }
    static Ptr<const NorwendData::AccessoryEquipmentData> DataOf(const Record* accessory) {
        return accessory ? WorldTables().PartialData->AccessoryEquipmentTable.Find(accessory->itemcode) : nullptr;
    }
    static Ptr<const NorwendData::AccessoryRarityData> CostsOf(const Record* accessory) {
        const auto data = DataOf(accessory);
        return data ? WorldTables().PartialData->AccessoryRarityTable.Find(data->rarity) : nullptr;
    }
    static void Store(Player& player, Record accessory) {  // out of a place, under a serial of its own
        if (!accessory.itemcode)
            return;
        player.belongings.Give(accessory.itemcode);
        Record& stored = player.belongings.inventory.accessory.accessories.back();
        accessory.inventoryslotid = stored.inventoryslotid;
        stored = accessory;
    }

    // ---- Wearing. Nothing in its place is 0. It's free, since no window tells a price.

    void OnWear(Player& player, std::uint32_t serial, std::uint32_t place, std::uint32_t accessory) {
        Record* worn = Place(player, serial, place);
        const Record* found = player.belongings.FindAccessory(accessory);
        const auto answer = [&](std::uint32_t result) {
            player.sender.A2C_response_accessory_equipment(result, serial, place, accessory);
        };
        if (!worn || (accessory && !found))
            return answer(worn ? Result::error_accessory_inventoryserial : Result::error_accessory_equipslotid);
        Record next = found ? *found : Record();
        if (found)
            player.belongings.Remove(next.itemcode, accessory);
        next.inventoryslotid = 0;
        Store(player, std::exchange(*worn, next));
        answer(0);
    }
    void OnSwap(Player& player, std::uint32_t serial1, std::uint32_t place1, std::uint32_t serial2,
                std::uint32_t place2) {
        Record* first = Place(player, serial1, place1);
        Record* second = Place(player, serial2, place2);
        if (first && second)
            std::swap(*first, *second);
        player.sender.A2C_response_swap_equipment_accessory(first && second ? 0 : Result::error_accessory_equipslotid,
                                                            serial1, place1, serial2, place2);
    }

    // ---- Favourites and marks

    template <class T>
    static std::uint32_t Change(Record* accessory, T Record::*member, std::uint32_t value) {
        if (!accessory || !accessory->itemcode)
            return Result::error_accessory_inventoryserial;
        accessory->*member = value;
        return 0;
    }
    void OnFavorite(Player& player, std::uint32_t accessory, std::uint32_t mode) {
        const auto result = Change(player.belongings.FindAccessory(accessory), &Record::favorite, mode);
        player.sender.A2C_response_favorite_inventory_accessory(result, accessory, mode);
    }
    void OnFavoriteWorn(Player& player, std::uint32_t serial, std::uint32_t place, std::uint32_t mode) {
        const auto result = Change(Place(player, serial, place), &Record::favorite, mode);
        player.sender.A2C_response_favorite_equipment_accessory(result, serial, place, mode);
    }
    void OnMark(Player& player, std::uint32_t accessory, std::uint32_t mark) {
        const auto result = Change(player.belongings.FindAccessory(accessory), &Record::mark, mark);
        player.sender.A2C_response_mark_inventory_accessory(result, accessory, mark);
    }
    void OnMarkWorn(Player& player, std::uint32_t serial, std::uint32_t place, std::uint32_t mark) {
        const auto result = Change(Place(player, serial, place), &Record::mark, mark);
        player.sender.A2C_response_mark_equipment_accessory(result, serial, place, mark);
    }

    // ---- Growing

    void OnEnhance(Player& player, std::uint32_t base, const std::vector<std::uint32_t>& materials) {
        Record* accessory = player.belongings.FindAccessory(base);
        const auto costs = CostsOf(accessory);
        std::uint32_t experience = 0;
        bool isKnown = costs && !materials.empty();
        for (const std::uint32_t material : materials) {
            const auto data = DataOf(player.belongings.FindAccessory(material));
            isKnown = isKnown && data && material != base;
            experience += data ? data->enhanceExp : 0;
        }
        if (!isKnown || !player.belongings.TakeAll({GoldOf(costs->enhanceCostGold * materials.size())}))
            return player.sender.A2C_response_accessory_enhancement(
                isKnown ? Result::error_accessory_less_cost : Result::error_accessory_inventoryserial, {}, base,
                materials);
        accessory->experience += experience;
        const Record grown = *accessory;
        for (const std::uint32_t material : materials)
            if (const Record* used = player.belongings.FindAccessory(material))
                player.belongings.Remove(used->itemcode, material);
        player.sender.A2C_response_accessory_enhancement(0, grown, base, materials);
    }

    // Takes abilities of both by turns, after those that are kept.
    void OnCompose(Player& player, std::uint32_t base, std::uint32_t material, std::uint64_t keepingItem,
                   const std::vector<keep_accessory_ability_struct>& kept) {
        Record* accessory = player.belongings.FindAccessory(base);
        const Record* other = player.belongings.FindAccessory(material);
        const auto costs = CostsOf(accessory);
        const auto answer = [&](std::uint32_t result, const Record& made = {}) {
            player.sender.A2C_response_accessory_composite(result, made, base, material);
        };
        if (!costs || !other || base == material)
            return answer(Result::error_accessory_inventoryserial);
        StackItems price{GoldOf(costs->compositionCostGold)};
        if (!kept.empty())
            AddTo(price, keepingItem, 1);
        if (!player.belongings.TakeAll(price))
            return answer(Result::error_accessory_less_cost);
        std::vector<accessory_ability_struct> abilities, rest;
        const auto isKept = [&](std::uint32_t serial, std::size_t index) {
            return std::any_of(kept.begin(), kept.end(), [=](const auto& one) {
                return one.keep_inventryslotid == serial && one.keep_abilityindex == index;
            });
        };
        for (std::size_t i = 0; i < std::max(accessory->effects.size(), other->effects.size()); ++i)
            for (const Record* from : {other, static_cast<const Record*>(accessory)})
                if (i < from->effects.size())
                    (isKept(from->inventoryslotid, i) ? abilities : rest).push_back(from->effects[i]);
        abilities.insert(abilities.end(), rest.begin(), rest.end());
        abilities.resize(std::min(abilities.size(), accessory->effects.size()));
        accessory->effects = abilities;
        const Record made = *accessory;
        player.belongings.Remove(other->itemcode, material);
        answer(0, made);
    }

    void OnRecycle(Player& player, const std::vector<std::uint32_t>& accessories) {
        std::uint32_t group = 0;
        std::size_t known = 0;
        for (const std::uint32_t serial : accessories)
            if (const auto data = DataOf(player.belongings.FindAccessory(serial));
                data && (!group || group == data->recycleSrcGroupID)) {
                group = data->recycleSrcGroupID;
                ++known;
            }
        for (const auto& recipe : WorldTables().PartialData->AccessoryRecycleTable)
            if (recipe.srcGroupID == group && known == accessories.size() && known == recipe.srcCount) {
                if (!player.belongings.TakeAll({{recipe.costCode, recipe.costCount}}))
                    return player.sender.A2C_response_accessory_recycle(Result::error_accessory_less_cost, {});
                for (const std::uint32_t serial : accessories)
                    if (const Record* used = player.belongings.FindAccessory(serial))
                        player.belongings.Remove(used->itemcode, serial);
                return player.sender.A2C_response_accessory_recycle(0, Make(player, recipe.destGroupID));
            }
        player.sender.A2C_response_accessory_recycle(Result::error_accessory_unkown, {});
    }
    Record Make(Player& player, std::uint32_t group) {
        std::vector<std::uint64_t> codes;
        for (const auto& row : WorldTables().PartialData->AccessoryEquipmentTable)
            if (row.value->recycleDestGroupID == group)
                codes.push_back(row.key);
        if (codes.empty())
            return {};
        player.belongings.Give(codes[made_++ % codes.size()]);
        return player.belongings.inventory.accessory.accessories.back();
    }
    std::size_t made_ = 0;
};
TOPIC(Accessories);

}  // namespace LocalWorld
