#pragma once
#include "masterdata/Views.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/CurrencyType.h"
#include "models/inventory/InventorySortKey.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "protocol/Forward.h"

namespace Norwend::Zoz {
class RemainingTimeControl;
struct MapRegionBuffState;
}  // namespace Norwend::Zoz

namespace Norwend::Models {

class AnimaInventoryInfo;
class CardInventoryInfo;
class NorwendBodyInventoryInfo;
class NorwendCoverInventoryInfo;
class NorwendPartsInventoryInfo;
class OtherItemInventoryInfo;
class UserFlagCategory;

// Everything that the player owns, as the server last told it: how much there is of anything, and who it is. Beside it
// stand what changes it (InventoryRequests.h), lists of characters (CharacterSorting.h, CharacterFiltering.h), and what
// can be done with equipment, parts of the Norwend and anima (OwnedEquipment.h, OwnedNorwend.h, OwnedAnima.h).
class ItemInventoryModel : public Model<ItemInventoryModel> {
public:
    ItemInventoryModel();

    template <class T>
    using List = std::vector<Shared<T>>;
    using Characters = OrderedMap<std::uint32_t, Shared<CharacterInventoryInfo>>;   // by serial
    using Accessories = OrderedMap<std::uint32_t, Shared<AccessoryInventoryInfo>>;  // by slot
    using Equipments = OrderedMap<std::uint64_t, Shared<EquipmentInventoryInfo>>;   // by code
    using StackItems = OrderedMap<std::uint64_t, Shared<StackItemInventoryInfo>>;   // by code
    using OtherItems = OrderedMap<std::uint32_t, Shared<OtherItemInventoryInfo>>;   // by serial
    using Animas = OrderedMap<std::uint64_t, Shared<AnimaInventoryInfo>>;           // by code
    using Cards = OrderedMap<std::uint32_t, Shared<CardInventoryInfo>>;             // by serial
    using Bodies = OrderedMap<std::uint32_t, Shared<NorwendBodyInventoryInfo>>;     // by serial
    using Covers = OrderedMap<std::uint64_t, Shared<NorwendCoverInventoryInfo>>;    // by code
    using Parts = OrderedMap<std::uint32_t, Shared<NorwendPartsInventoryInfo>>;     // by serial

    Characters CharacterInventoryInfoDic;  // heroes and beasts
    Accessories AccessoryInventoryDic;
    Equipments EquipmentInventoryInfoDic;
    StackItems StackItemInventoryInfoDic;
    OtherItems OtherItemInventoryInfoDic;
    Animas AnimaInventoryDic, Anima2InventoryDic;
    Cards CardInventoryDic;
    Bodies NorwendBodyInventoryDic;
    Covers NorwendCoverInventoryDic;
    Parts NorwendPartsInventoryDic;

    // How much there is room for, as the server tells it.
    std::uint32_t CharacterLimit = 0, AccessoryCountLimit = 0, StackItemLimit = 0, OtherItemLimit = 0;
    std::uint32_t CardLimit = 200, NorwendPartsLimit = 0;

    // The whole map, then what was updated and what is new.
    Event<const Characters&, const List<CharacterInventoryInfo>&, const List<CharacterInventoryInfo>&>
        OnUpdateCharacterInventoryInfo;
    Event<const StackItems&, const List<StackItemInventoryInfo>&, const List<StackItemInventoryInfo>&>
        OnUpdateStackItemInventoryInfo;
    Event<const OtherItems&, const List<OtherItemInventoryInfo>&, const List<OtherItemInventoryInfo>&>
        OnUpdateOtherItemInventoryInfo;
    Event<const List<AccessoryInventoryInfo>&> OnUpdateAccessoryInventoryInfo, OnDeleteAccessoryInventoryInfo;
    Event<const Equipments&, const Shared<EquipmentInventoryInfo>&> OnUpdateEquipmentInventoryInfo;
    Event<const Animas&> OnUpdateAnimaDic, OnUpdateAnima2Dic;
    Event<const Parts&> OnUpdateNorwendpartsInfos;
    Event<const Cards&> OnUpdateCardInfos, OnCompleteRecvCardDelete;
    Event<const List<CardInventoryInfo>&> OnUpdateCardInventoryInfo;  // the new ones
    Event<std::uint32_t, const Shared<CardInventoryInfo>&> OnDeleteCard;
    // By serial and code.
    Event<std::uint32_t, std::uint64_t> OnDeleteCharacterInventoryInfo, OnDeleteStackItemInventoryInfo,
        OnDeleteOtherItemInventoryInfo, OnDeleteEquipmentInventoryInfo, OnDeleteNorwendpartsInfo;
    // After each message with changes: the first new thing, if there is one.
    Event<Ptr<const ItemInventoryInfo>> OnInventoryUpdated;

    void InitializeData();  // asks for everything, after the login
    static constexpr std::uint32_t cInitializeDataFlag = 0xffffffff;
    void RequestItemInventory(std::uint32_t flag);  // bits by enum_inventory_type
    bool IsProcessingResponseInventory = false;     // it is on its way
    void SendRequestAnimaList();
    void Refresh() override;  // has the windows show all of it anew
    // What an answer says that has changed; the first new thing.
    using InventoryRecord = Network::mission_protocol::inventory_struct;
    std::optional<ItemInventoryInfo> ApplyChanges(const InventoryRecord& changes);

    // ---- Counts of anything

    std::int32_t GetPossessionCount(std::uint64_t itemCode) const;
    std::uint32_t GetPossessionCountByRarity(std::uint64_t itemCode) const;  // of a character, at its rarity
    // Characters at any rarity count alike.
    std::int32_t GetProcessionCountChangeCharacterBaseCode(std::uint64_t itemCode) const;
    std::uint32_t GetCumulativeItemCount(std::uint64_t itemCode) const;  // all that were ever collected
    bool IsPossenssion(std::int32_t token, std::uint64_t flagIndex, std::int32_t flagBitCount) const;
    static bool CanViewPossessionCount(std::uint64_t itemCode);  // it is more than "owned or not"
    bool HasItem(std::uint64_t itemCode) const { return GetPossessionCount(itemCode) > 0; }
    bool HasEnoughItem(std::uint64_t itemCode, std::uint32_t count) const;
    bool HasEnoughItem(const NorwendData::List<NorwendData::ItemCountData>& costs) const;  // of stacked items
    static bool IsWarnDeleting(const NorwendData::INorwendItemData& item);  // it isn't given away lightly

    // ---- Money

    using CurrencyType = Models::CurrencyType;
    static std::optional<std::int32_t> ConvertCurrencyTypeToPointItemType(CurrencyType type);
    static std::uint64_t GetCurrencyCode(CurrencyType type);
    static std::uint64_t GetCurrencyCode(std::int32_t pointType);  // enum_pointitem_type
    std::uint32_t GetCurrecyCount(CurrencyType type) const;
    std::uint32_t GetPossessionPoint(std::int32_t pointType) const;
    std::uint32_t GetPossessionPointByItemCode(std::uint64_t itemCode) const;
    std::uint32_t GetItemCountByToken(std::int32_t token) const;         // of stacked items
    std::uint32_t GetPossessionCurrencyCount(std::int32_t token) const;  // of the first such item alone
    std::uint32_t GetGoldCount() const;
    std::uint32_t GetPaymentGoldCount() const;  // that were paid for
    std::uint32_t GetCrystalCount() const;
    std::uint32_t GetExplorerPoint() const;
    std::uint32_t GetStoneCount() const;
    std::uint32_t GetPaymentStoneCount() const;
    std::uint32_t GetFreeStoneCount() const;
    std::string GetStoneClassificationText() const;  // how many were paid for
    static std::uint32_t GoldLimit();
    static std::uint32_t CrystalLimit();
    bool IsSellable(std::uint64_t price) const;  // the gold would not be too much
    bool HasEnoughGold(std::uint64_t gold) const;
    static Ptr<const NorwendData::StackItem> GetStoneData();
    static Ptr<const NorwendData::IconData> GetIconByItemCodeToken(std::int32_t token);

    // ---- Stacked and other items

    Shared<StackItemInventoryInfo> FindStackItem(std::uint64_t itemCode) const;
    Shared<OtherItemInventoryInfo> FindOtherItem(std::uint64_t itemCode) const;
    std::uint32_t MaterialItemCount() const;
    static std::uint32_t MaterialLimit();
    // Those that the player has some of; the lists in the order of the tables.
    List<StackItemInventoryInfo> GetStackItemInventoryInfoListByGroupId(std::uint64_t groupId) const;
    List<StackItemInventoryInfo> GetStackItemInventoryInfoListByCategory(
        std::int32_t category) const;  // StackItem::Category
    List<StackItemInventoryInfo> GetStackItemByCookingGroup(std::uint32_t cookingGroup) const;
    List<StackItemInventoryInfo> GetStackItemInventoryInfoListByEffectType(std::uint32_t effectType) const;  // or none
    // Which of them save the abilities of an accessory of this rarity.
    List<StackItemInventoryInfo> UseingAccessoryProtectionItems(std::int32_t rarity) const;
    // Anima that stand for those of any character of a species; some of them for a limited time.
    Shared<StackItemInventoryInfo> GetUniversalAnimaInfo(Ptr<const NorwendData::CharacterData> character) const;
    Shared<StackItemInventoryInfo> GetTimeLimitedUniversalAnimaInfo(
        Ptr<const NorwendData::CharacterData> character) const;
    // How many items end the wait.
    static std::uint32_t GetShorteningItemCount(const Zoz::RemainingTimeControl& remainingTime);
    Zoz::MapRegionBuffState GetMapRegionBuffState(std::uint32_t mapRegionCode) const;

    // ---- Characters

    Shared<CharacterInventoryInfo> GetCharacterFromSerial(std::uint32_t serial) const;
    Shared<CharacterInventoryInfo> GetCharacterFromBase(std::uint64_t baseCharacterCode) const;
    Shared<CharacterInventoryInfo> GetCharacterFromSeries(std::uint32_t series) const;
    Shared<CharacterInventoryInfo> GetAvatar(std::optional<std::int32_t> species = {}) const;
    // As the player knows them: his own hero has the name that he gave him.
    static std::string NameOf(const NorwendData::CharacterData& character);
    List<CharacterInventoryInfo> GetCharactersFromBase(std::uint64_t baseCharacterCode) const;
    List<CharacterInventoryInfo> GetCharactersForSpecies(std::int32_t species) const;
    List<CharacterInventoryInfo> FindCharacters(std::uint64_t itemCode) const;
    List<CharacterInventoryInfo> FindCharactersByRarity(std::uint64_t baseCharacterCode,
                                                        std::int32_t rarity) const;  // or a higher one
    List<CharacterInventoryInfo> GetMonsters() const;
    bool IsOwnedCharacter(std::uint32_t serial) const { return CharacterInventoryInfoDic.Contains(serial); }
    bool HasRarityCharacter(std::int32_t rarity) const;
    bool HasCharacterByBaseCode(std::uint64_t baseCharacterCode) const;
    bool HasCharacterByBaseCodeAndRarity(std::uint64_t baseCharacterCode, std::int32_t rarity) const;
    std::uint32_t CharacterCount() const { return static_cast<std::uint32_t>(CharacterInventoryInfoDic.size()); }
    std::uint32_t HeroCount() const;
    static std::uint32_t MonsterLimit();
    bool IsMonsterInventoryFull() const;
    bool CheckExistBeastFloorOwner() const;  // who looks after the beasts on board has joined

    static std::int32_t GetTotalCharacterStatus(NorwendData::STATUS kind, const CharacterInventoryInfo& character);
    static Network::mission_protocol::individual_value_struct GetMaxIVStat(const CharacterInventoryInfo& character);
    static bool IsWarnDeleting(const CharacterInventoryInfo& character);  // rare, or somebody has worked on it
    bool IsEvolvableCharacter(std::uint32_t serial) const;

    // How a story shows the player's character of a series. Where nothing differs, both stay as they are.
    void ReplaceWithInventoryPerson(std::uint32_t series, Ptr<const NorwendData::PersonTableData>& originPersonData,
                                    std::uint32_t& originDefaultModelId) const;
    static Ptr<const NorwendData::EmotionTableData> IsContainsEmotionData(std::uint32_t emotionCode);
    Zoz::Rows<NorwendData::EmotionTableData> GetEmotionData(std::uint64_t baseCharacterCode, bool isSelf) const;

    // ---- Styles: characters that are one and the same person. One of them is the current one.

    List<CharacterInventoryInfo> FindCharactersByOriginalBaseCode(std::uint64_t originalBaseCode) const;
    std::uint32_t GetCurrentStyleCharacterSerial(std::uint64_t originalBaseCode) const;  // 0: none is chosen
    bool IsShowSelectStyleButton(std::uint64_t originalBaseCode) const;                  // there is a choice
    bool HaveNotOriginalCharacter(std::uint64_t originalBaseCode) const;
    void ChangeCurrentStyle(std::uint32_t serial);  // and remembers it on this device

    using InventorySortKey = Models::InventorySortKey;
    using InventorySortType = Models::InventorySortType;
    std::optional<std::int32_t> TemporaryTutorialCharacterSpeciesSortKey;  // a tutorial wants these in front of lists

    // ---- Equipment

    Shared<EquipmentInventoryInfo> FindEquipment(std::uint64_t itemCode) const;
    std::uint32_t EquipmentCountOf(std::uint64_t itemCode) const;
    std::uint32_t EquipmentCount() const;  // of all kinds
    static std::uint32_t EquipmentLimit();

    // ---- The Norwend's bodies, covers and parts

    static constexpr std::uint64_t RequiredCoverCode = 23'000'100'101;  // everybody has it

    Shared<NorwendBodyInventoryInfo> FindNorwendBody(std::uint32_t serial) const;
    Shared<NorwendPartsInventoryInfo> FindEquipNorwendPartBySerial(std::uint32_t serial) const;
    List<NorwendPartsInventoryInfo> FindNorwendParts(std::uint64_t itemCode) const;

    // ---- Accessories, anima and cards

    std::uint32_t AccessoryItemCount() const { return static_cast<std::uint32_t>(AccessoryInventoryDic.size()); }
    List<AccessoryInventoryInfo> GetAccessoriesByItemCode(std::uint64_t itemCode) const;
    void PushUpdateAccessoryInfo();  // has the windows show them anew

    std::uint32_t GetAnimaCount(std::uint64_t animaCode) const;
    std::uint32_t GetAnima2Count(std::uint64_t animaCode) const;
    Shared<AnimaInventoryInfo> GetAnimaInfo(std::uint64_t animaCode) const;  // of either kind
    static std::uint64_t GetAnimaCode(std::uint64_t baseCharacterCode);
    Shared<CardInventoryInfo> GetCardInfo(std::uint32_t serial) const;
    std::int32_t GetCardCount(std::uint64_t itemCode) const;

private:
    using StackRecords = std::vector<Network::mission_protocol::stack_item_struct>;
    using SerialRecords = std::vector<Network::mission_protocol::serial_item_struct>;

    // ---- What the server tells
    void OnResponseInventory(const InventoryRecord& inventory);
    void OnUpdateInventory(const InventoryRecord& changeitems, const SerialRecords& deleteitems);
    void Apply(const InventoryRecord& inventory, std::int32_t section, bool isWhole);
    void DeleteInventory(const SerialRecords& deleteitems);
    void OnResponseAnimaList(const StackRecords& animas);
    void UpdateCharacterInfos(const std::vector<Network::mission_protocol::characterinformation_struct>& characters);
    void UpdateStackItemInfos(const StackRecords& stackitems);
    void UpdateEquipmentInfos(const Network::mission_protocol::stack_item_struct& item);
    void UpdateOtherItemInfos(const std::vector<Network::mission_protocol::item_struct>& items);
    void UpdateNorwendParts(const std::vector<Network::mission_protocol::norwend_parts_struct>& parts);
    void UpdateNorwendPartsCount();
    void OnUpdateNorwendCover(UserFlagCategory& category);
    void OnUpdateCostumes();
    void UpdateAccessory(const Network::mission_protocol::accessory_item_inventory_struct& accessories);
    void UpdateAnima(const Network::mission_protocol::stack_item_struct& anima, Animas& animas);
    void UpdateCard(const std::vector<Network::mission_protocol::card_struct>& cards);
    void UpdateCumulativeItemCounts(const std::vector<Network::mission_protocol::flag_struct>& flags);
    std::unordered_map<std::uint64_t, std::uint32_t> cumulativeItemCounts_;

    // Writes a record into the entry that is held, or adds one.
    template <class Map, class Key, class Record, class T>
    static void Merge(Map& map, Key key, const Record& record, List<T>& updated, List<T>& added) {
        if (auto* held = map.Find(key)) {
            (*held)->Set(record);
            updated.push_back(*held);
        } else {
            added.push_back(map[key] = std::make_shared<T>(record));
        }
    }

    // ---- Styles
    void LoadStyleStatus();
    void SettleStyles();                                                  // every group has exactly one current style
    std::optional<std::unordered_map<std::uint32_t, bool>> styleStatus_;  // as it was chosen on this device
};

}  // namespace Norwend::Models
