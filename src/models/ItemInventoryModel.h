#pragma once
#include "models/CharacterInventoryInfo.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/OtherItemInventoryInfo.h"
#include "models/StackItemInventoryInfo.h"

namespace Norwend::Models {

// Everything that the player owns, as the server last told it.
class ItemInventoryModel : public Model<ItemInventoryModel> {
public:
    template <class T>
    using List = std::vector<Shared<T>>;
    using Characters = OrderedMap<std::uint32_t, Shared<CharacterInventoryInfo>>;   // by serial
    using Accessories = OrderedMap<std::uint32_t, Shared<AccessoryInventoryInfo>>;  // by slot
    using Equipments = OrderedMap<std::uint64_t, Shared<EquipmentInventoryInfo>>;   // by code
    using StackItems = OrderedMap<std::uint64_t, Shared<StackItemInventoryInfo>>;   // by code
    using OtherItems = OrderedMap<std::uint32_t, Shared<OtherItemInventoryInfo>>;   // by serial

    Characters CharacterInventoryInfoDic;
    Accessories AccessoryInventoryDic;
    Equipments EquipmentInventoryInfoDic;
    StackItems StackItemInventoryInfoDic;
    OtherItems OtherItemInventoryInfoDic;

    // The whole map, then what was updated and what is new.
    Event<const Characters&, const List<CharacterInventoryInfo>&, const List<CharacterInventoryInfo>&>
        OnUpdateCharacterInventoryInfo;
    Event<const List<AccessoryInventoryInfo>&> OnUpdateAccessoryInventoryInfo;
    Event<const Equipments&, const Shared<EquipmentInventoryInfo>&> OnUpdateEquipmentInventoryInfo;
    // After each message with changes: the first new thing, if there is one.
    Event<Ptr<const ItemInventoryInfo>> OnInventoryUpdated;

    Shared<CharacterInventoryInfo> GetCharacterFromBase(std::uint64_t baseCharacterCode) const;
    std::vector<Shared<CharacterInventoryInfo>> GetCharactersFromBase(std::uint64_t baseCharacterCode) const;
    Shared<CharacterInventoryInfo> GetAvatar(std::optional<std::int32_t> species = {}) const;
    std::uint32_t GetCurrentStyleCharacterSerial(std::uint64_t originalBaseCode) const;  // 0: none is chosen

    std::int32_t GetPossessionCount(std::uint64_t itemCode) const;
    std::uint32_t GetPossessionCountByRarity(std::uint32_t rarity) const;
    std::uint32_t GetCumulativeItemCount(std::uint64_t itemCode) const;  // all that were ever collected
    bool IsPossenssion(std::int32_t token, std::uint64_t flagIndex, std::int32_t flagBitCount) const;
    std::uint32_t GetGoldCount() const;
    std::uint32_t GetStoneCount() const;
    std::string GetStoneClassificationText() const;  // how many were paid for
    bool IsSellable(std::uint64_t price) const;      // the gold would not be too much
    bool HasEnoughGold(std::uint64_t gold) const;
    bool HasEnoughItem(std::uint64_t itemCode, std::uint32_t count) const;

    // ---- Equipment

    Shared<EquipmentInventoryInfo> FindEquipment(std::uint64_t itemCode) const;
    std::uint32_t EquipmentCountOf(std::uint64_t itemCode) const;
    std::uint32_t EquipmentCount() const;  // of all kinds
    static std::uint32_t EquipmentLimit();
    // For one of its slots or for any.
    List<EquipmentInventoryInfo> GetCharacterSelectableAuxiliaryEquipment(const CharacterInventoryInfo& character,
                                                                          std::optional<std::uint8_t> slot = {}) const;
    // False without a connection.
    bool SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot, std::uint32_t index,
                                       std::uint64_t itemCode);
    bool SendMultiUnlockAuxiliaryEquipmentIndexRequest(
        std::uint32_t characterSerial, const std::vector<Network::mission_protocol::aux_unlock_struct>& unlocks);
};

}  // namespace Norwend::Models
