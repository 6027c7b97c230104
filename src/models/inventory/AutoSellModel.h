#pragma once
#include <deque>

#include "masterdata/Rows.h"
#include "models/Model.h"

namespace Norwend::Models {

enum class AutoSellCategory { FieldMaterial, BeastMaterial, Norwend, Raid, Blueprint };

// A kind of material at one rarity.
struct AutoSellInfo {
    AutoSellCategory Category = AutoSellCategory::FieldMaterial;
    std::int32_t Rarity = 0;

    bool operator==(const AutoSellInfo&) const = default;
    bool IsEqual(const NorwendData::StackItem& item) const;  // the item is one of these
    std::string ToString() const;
};

// Sells what the player doesn't want to keep of the spoils, as soon as the battle is over.
// What opens windows stands in ui/features/inventory/InventoryModelWindows.cpp.
class AutoSellModel : public Model<AutoSellModel> {
public:
    struct AutoSellSettings {
        std::vector<AutoSellInfo> SellMaterialFlags;  // each once
        bool IsShowAutoSellInfo = true;

        AutoSellSettings Duplicate() const { return *this; }
        bool Equals(const AutoSellSettings& otherSettings) const;
        bool SatisfyConditions(const NorwendData::StackItem& item) const;
        void Reset() { *this = {}; }
    };
    struct SellItemData {
        Ptr<const NorwendData::StackItem> Item;
        std::uint32_t Count = 0;
    };
    using SellItems = std::vector<SellItemData>;
    AutoSellModel();

    AutoSellSettings Settings;  // kept only by Save
    void Load();
    void Save() const;
    void ApplySettings(const AutoSellSettings& settings) { Settings = settings; }
    bool GetAutoSellFlag(const AutoSellInfo& info) const;
    void InvertAutoSellFlag(const AutoSellInfo& info);

    void ReserveAutoSellItem(const NorwendData::StackItem& item, std::uint32_t counts);
    void ExecuteReservedAutoSellItem();  // back in the field
    void SellIfSatisfyConditions(const SellItems& sellItems);
    void OnRemoveReceiver() override;

private:
    static constexpr const char* SaveKey = "AutoSellSettingsSaveKey";
    using StackItems = std::vector<Network::mission_protocol::stack_item_struct>;
    void OnResponseSellItem(std::uint32_t result, std::uint32_t state);
    void ReportSold();
    static void TellOfFullPurse();

    SellItems reserved_, sold_;
    std::deque<SellItemData> asked_;  // answers come in this order
};

}  // namespace Norwend::Models
