#pragma once
#include <map>
#include <optional>

#include "masterdata/Rows.h"
#include "models/Model.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "protocol/norwend_facility_struct.h"

namespace Norwend::Models {

// The facilities on the floors of the player's Norwend, and what they grant: places in warehouses, levels, yields. It
// is worked out anew when it is first asked for after a change.
// What opens windows stands in ui/features/norwend/NorwendModelWindows.cpp.
class NorwendFacilityInstallModel : public Model<NorwendFacilityInstallModel> {
public:
    NorwendFacilityInstallModel();

    using Facility = Ptr<const NorwendData::NorwendFacilityData>;
    using Facilities = std::vector<Facility>;
    using Level = std::optional<std::uint32_t>;  // none while no such facility is installed

    // What all installed facilities grant together.
    struct Grants {
        std::map<std::uint32_t, std::vector<std::uint32_t>> InstalledEffectTypeLevel;
        bool IsWarpFacility = false, IsLotteryFacility = false, MonsterWarehouse = false, RecycleMonster = false;
        bool ItemSynthesis = false, ItemEquipmentSynthesis = false, NorwendPartsSynthesis = false;
        bool AnimaSynthesis = false, NorwendShop = false, EquipmentLimitBreak = false;
        Facility warp, equipmentProduct, unlockEquipment;
        Level UnlockSkillLevel, AccessoryFactoryLevel, AnimaEnhanceFacilityLevel;
        std::uint32_t GoldWarehousExpansion = 0, CrystalWarehousExpansion = 0, ManaWarehousExpansion = 0;
        std::uint32_t MaterialWarehousExpansion = 0, MonsterWarehousExpansion = 0, WeaponWarehousExpansion = 0;
        // The highest level first.
        Facilities GoldWarehouses, GoldDiggings, CrystalWarehouses, CrystalDiggings, ManaWarehouses, ManaDiggings;
    };
    const Grants& Granted();

    Level UnlockSkillLevel() { return Granted().UnlockSkillLevel; }
    Level AccessoryFactoryLevel() { return Granted().AccessoryFactoryLevel; }
    Level AnimaEnhanceFacilityLevel() { return Granted().AnimaEnhanceFacilityLevel; }
    Level EquipmentProductFacilityLevel();
    Level UnlockEquipmentLevel();
    std::uint32_t AddRedemptionRuneRate();
    std::uint32_t WarpFacilityLevel();
    bool IsEnableAutopilot();
    std::uint32_t GoldCollectionPerHour() { return PerHour(Granted().GoldDiggings); }
    std::uint32_t CrystalCollectionPerHour() { return PerHour(Granted().CrystalDiggings); }
    std::uint32_t ManaCollectionPerHour() { return PerHour(Granted().ManaDiggings); }

    Event<> OnUpdateNorwendFacilityInstallFlag;  // what they grant has been worked out anew
    Event<> OnUpdateFacilityInstall;
    Event<> OnUpdateSelfNorwendInfo;  // the server has told the player's Norwend anew
    void Refresh() override;          // after each change of the installation
    void OnUpdateSelfNorwend();       // the field calls it whenever the Norwend comes from the server

    std::uint32_t BattlePower = 0;  // of the Norwend, as it was last reported
    void UpdateNorwendBp();         // reports it when it has changed
    std::uint32_t NorwendExp = 0;
    std::optional<std::uint32_t> SavedFloorNumber;  // where the facility editor was

    // ---- Installing. Places are counted in squares of a floor, rotations in degrees.

    using Setting = Network::mission_protocol::setting_norwend_facility_struct;
    static Setting ConvSetting(bool attach, std::uint32_t serial, std::uint32_t floor, std::uint8_t x, std::uint8_t z,
                               float rotation);
    static void RequestSetFacility(bool attach, std::uint32_t serial, std::uint32_t floor, std::uint8_t x,
                                   std::uint8_t z, float rotation);
    static void RequestReplaceFacility(std::uint32_t oldSerial, std::uint32_t newSerial, std::uint32_t floor,
                                       std::uint8_t x, std::uint8_t z, float rotation);
    static void RequestSetFacility(const std::vector<Setting>& settings);
    Event<bool> OnUpdateNorwendFacilitySet;  // after each answer: whether it was done
    // The first facility of its kind has been installed; of the pumps, the second.
    Event<> OnSmithingFacilityInstalled, OnLotteryFacilityInstalled, OnEquipStrengtheningFacilityInstalled,
        OnSkillStrengtheningFacilityInstalled, OnSecondPumpFacilityInstalled;

    // ---- Collecting what the diggings have yielded

    struct Collectable {
        bool gold = true, crystal = true;
    };
    void RequestLumpCollect();
    static Collectable CheckIfCollectable();  // tells the player what there is no room for
    static std::vector<std::uint32_t> GetCollectableFacilities(Collectable wanted);  // serials
    static void RequestReceiveEvent(const std::vector<std::uint32_t>& serials);
    Event<> OnSendRequestLumpCollect;

    // ---- Single facilities, as they are now. Types are those of enum_norwendfacility_effect_type.

    using Installed = Network::mission_protocol::norwend_facility_struct;
    static std::vector<Installed> GetInstalledFacilityList();
    static Shared<OtherItemInventoryInfo> GetFacilityInfo(std::uint32_t serial);  // null when it isn't owned
    static Facility GetFacilityData(std::uint64_t code);
    static Facilities GetInstalledFacilityDataList();
    static std::vector<Installed> GetInstalledFacilityListByType(std::uint32_t type);
    static std::vector<std::uint32_t> GetInstalledFacilitySerial(std::uint32_t type);
    static Facility GetInstalledFacilityData(std::uint32_t type);
    static Facility GetInstalledFacilityDataFromBaseCode(std::uint64_t baseCode);
    static std::vector<Shared<OtherItemInventoryInfo>> GetFacilityInventory();  // installed or not
    static bool HasFacility(std::uint32_t type);

private:
    void OnInstallationAnswer(std::uint32_t result, const std::vector<Setting>& settings);
    void Introduce(const NorwendData::NorwendFacilityData& facility, bool isReplacement);
    void IntroduceSecondPump(const NorwendData::NorwendFacilityData& facility);
    static void ShowDescription(const NorwendData::NorwendFacilityData& facility, const Callback<>& onClosed);

    static Grants WorkOut();
    static std::uint32_t PerHour(const Facilities& diggings);

    Grants grants_;
    bool isChanged_ = true;  // since they were worked out
};

}  // namespace Norwend::Models
