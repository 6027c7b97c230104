#pragma once
#include <optional>

#include "core/WindowIndex.h"
#include "masterdata/Views.h"
#include "models/Answer.h"
#include "models/IFilter.h"
#include "models/Model.h"
#include "models/inventory/InventoryTabType.h"
#include "protocol/stack_item_struct.h"

class UIInventoryWindowBase;

namespace Norwend::Models {

class StackItemInventoryInfo;

// What the windows of all syntheses share: higher items, equipment and parts of the Norwend made of lower ones, animas
// turned into others, and conversion equipment. It leads to the right window, if the Norwend has the facility for it,
// and back and forth between that and the inventory, where the player picks the materials.
class SynthesisModel : public Model<SynthesisModel> {
public:
    using Items = std::vector<Network::mission_protocol::stack_item_struct>;
    using Results = std::vector<Network::mission_protocol::synthesis_result_struct>;
    using Codes = std::vector<std::uint64_t>;
    using WindowIndex = Game::NewResources::WindowIndex;
    using Window = std::optional<WindowIndex>;
    using Tab = InventoryTabType;
    using Tabs = std::vector<Tab>;

    SynthesisModel();

    Event<const Results&> OnRecvItemSynthesisResult;                 // of items and parts
    Event<std::uint32_t, const Items&> OnReceivedItemConvertResult;  // enum_item_convert_success_type; of animas

    // ---- State of the windows

    // What the list of possible results shows.
    struct SynthesisFilter : FilterRecord<SynthesisFilter> {
        std::int32_t RaceFilter = 0, RoleFilter = 0, AttributeFilter = 0, RarityFilter = 0;  // 0: no condition
        std::vector<std::uint32_t> BeastFilter;
        bool operator==(const SynthesisFilter&) const = default;
    };
    enum class ePopupType { hero, beast };

    Window CurrentItemSynthesisWindow;  // for which materials are picked
    // The first piece, which decides what the others can be.
    bool IsChoosingFirstItem() const {
        return CurrentItemSynthesisWindow == WindowIndex::ItemSynthesisWindow && !IsInventorySynthesisMode();
    }
    SynthesisFilter Filter;
    ePopupType PopupType = ePopupType::hero;
    bool IsFirstMaterialCellSelecting = false;
    Codes EquipmentsRarityGroupId;  // groups of equipment that may be picked

    // ---- Picking materials in the inventory

    Codes ItemSynthesisItemCodes;              // of the materials that are asked for
    std::uint64_t SynthesisGroupId = 0;        // to which they belong; 0: none
    std::int32_t ItemSynthesisLimitLevel = 0;  // of the facility
    bool IsInventorySynthesisMode() const { return isInventorySynthesisMode_; }
    void SetInventorySynthesisMode(bool isOn);

    void StartInventorySynthesisMode(UIInventoryWindowBase& inventory, std::uint64_t groupId, const Codes& itemCodes);
    void EndInventorySynthesisMode();
    void ClearSynthesisWindow();  // its chosen materials
    static Tab GetInventoryTabBySynthesisItemCode(const Codes& itemCodes);
    Tabs GetSynthesisInventoryTabs(Tab tab) const;
    static Tabs GetSynthesisEquipmentInventoryTabs();
    Tabs GetCurrentSynthesisInventoryTabs() const;

    // ---- Opening windows (ui/features/synthesis/SynthesisModelWindows.cpp)

    void OpenSynthesisWindow();  // back to the one for which materials are picked
    // False: the Norwend can't do it, as the player reads.
    static bool OpenSynthesisWindow(const NorwendData::INorwendItemData& item, Window previousWindow = {},
                                    std::uint32_t serial = 0);
    static bool OpenEquipmentSynthesisWindow(const NorwendData::INorwendItemData& item);
    static void OpenExEquipmentWindow(const NorwendData::ItemData& item);
    static bool OpenNorwendPartsSynthesisWindow(const NorwendData::NorwendPartsData& parts, std::uint32_t serial);
    static bool OpenItemSynthesisWindow(const NorwendData::StackItem& item, Window previousWindow = {});
    static void OpenItemSynthesisWindowFromGenerate(const StackItemInventoryInfo& item, Window previousWindow);
    static void OpenAnimaSynthesisWindowForLegend();
    static void OpenAnimaSynthesisWindowForNormal();
    static void OpenAnimaSynthesisWindowForConvert();

    // Whether the Norwend has what it takes. The dialog tells the player what is missing.
    static bool ValidateEuipmentSynthesisFacilityFunction(const NorwendData::INorwendItemData& item, bool showDialog);
    static bool ValidateNorwendPartsSynthesisFacilityFunction(const NorwendData::NorwendPartsData& parts,
                                                              bool showDialog);
    static bool ValidateItemSynthesisFacilityFunction(const NorwendData::StackItem& item, bool isGenerate,
                                                      bool showDialog);
    static bool ValidateAnimaSynthesisFacilityFunction(bool showDialog);
    static std::int32_t GetItemSynthesisLimitLevel(WindowIndex window);          // the highest rarity that it can make
    static std::int32_t FindMaterialRarity(const NorwendData::StackItem& item);  // -1: it isn't made of anything

    // ---- Requests (SynthesisRequests.cpp). What is chosen comes as codes and counts, in the order of the window.

    using Success = std::uint64_t;  // codes of what comes out; 0 for nothing
    using Failure = std::uint64_t;
    using Made = AnswerOf<const Results&>;
    static Made SendRequestItemSynthesis(Items materials, std::uint32_t unitCost, std::uint32_t count);
    static Made SendRequestNorwendPartsSynthesis(
        Success success, Failure failure, const std::vector<std::pair<std::uint32_t, std::uint64_t>>& codesBySerial);
    static Made SendRequestEquipSynthesis(std::uint64_t groupId, Success success, Failure failure,
                                          const Items& materials, std::optional<std::uint64_t> specialCurrency);
    static Made SendRequestExPieceSynthesis(Success success, Failure failure, const Items& pieces);
    // Result, enum_item_convert_success_type, what has come of it; then what was asked for.
    static AnswerOf<std::uint32_t, std::uint32_t, const Items&, std::uint32_t, std::uint64_t, const Items&>
    SendRequestAnimaSynthesis(std::uint32_t convertCode, std::uint64_t targetItem, const Items& materials);
    static AnswerOf<const std::vector<Network::mission_protocol::reinforce_result_struct>&>
    SendRequestConversionEquipmentSynthesis(const NorwendData::StackedItemReinforceData& reinforce,
                                            std::uint64_t codeAfter, std::uint64_t codeBefore,
                                            std::uint64_t materialCode);

private:
    void OnRecycleItem(const Results& results);
    void OnItemConvert(std::uint32_t result, std::uint32_t successType, const Items& items);

    bool isInventorySynthesisMode_ = false;
};

}  // namespace Norwend::Models
