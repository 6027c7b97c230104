#pragma once
#include "core/WindowIndex.h"
#include "core/constants/UINotificationBadgeBadgeType.h"
#include "models/Answer.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "models/smithing/EquipSmithingInfos.h"

class UIEquipSmithingCraftWindow;
class UIEquipSmithingTopMenu;

namespace Norwend::Models {

// What the smithy is working on.
class SmithingInProgressInfo {
public:
    using Products = std::vector<Network::mission_protocol::equipment_product_queue_struct>;
    SmithingInProgressInfo(Products products, std::uint64_t startAt, std::uint64_t endAt)
        : products(std::move(products)), StartedAt(startAt), ExpiredAt(endAt) {}

    Products products;
    std::uint64_t StartedAt, ExpiredAt;  // by the server's clock
    void UpdateInfo(Products newProducts, std::uint64_t startAt, std::uint64_t endAt);
    bool IsComplete();  // once it is, it stays so

private:
    bool isComplete_ = false;
};

// The smithy on the player's Norwend: characters make equipment of materials there, several pieces at a time.
// What opens windows stands in ui/features/smithing/EquipSmithingModelWindows.cpp.
class EquipSmithingModel : public Model<EquipSmithingModel> {
public:
    using Queue = SmithingInProgressInfo::Products;
    using Position = EquipSmithingCharacterPositionInfo;
    using BadgeType = UINotificationBadgeBadgeType;
    using Level = std::optional<std::uint32_t>;
    EquipSmithingModel();

    Shared<SmithingInProgressInfo> InProgress;                                    // null while it rests
    Event<const Shared<SmithingInProgressInfo>&> OnNotifyActiveEquipmentProduct;  // it has changed
    Event<const std::vector<std::uint64_t>&> OnNotifyEquipSmithingComplete;       // item codes, collected

    // ---- Requests

    static Answer SendRequestEquipmentProduct(const Queue& list, std::uint32_t campaignCode);
    void SendRequestGetActiveEquipmentProduct();
    void SendRequestGetEquipmentProduct(bool isCheckInventory);  // with the check, only when there is room
    void SendEquipmentProductShortening(const StackItemInventoryInfo& info, std::uint32_t useCount);
    void SendEquipmentProductCancel();
    void EndSmithing();

    // ---- The smithy. A campaign may lend it a higher level.

    Level GetCampaignEquipmentProductFacilityLevel() const;
    static bool IsValidSmithingProductLevelCampaign();
    float CurrentMaterialBonuseRate();     // 0 without a smithy
    std::uint32_t CurrentProductAmount();  // pieces at a time
    static std::uint32_t MaxProductAmount();
    void UpdateCurrentMaterialBonuseRate() { currentMaterialBonusRate_.reset(); }
    void UpdateCurrentProductAmount() { currentProductAmount_.reset(); }
    std::uint32_t CalculateBonusMaterialPoint(std::uint32_t baseMaterialPoint);
    bool IsSmithingFacilityWorking(std::uint32_t serial) const;
    bool ValidateFacilityFunction(bool isShowDialog) const;

    // ---- Materials and what can be made of them

    using StackItems = OrderedMap<std::uint64_t, Shared<StackItemInventoryInfo>>;
    // What the player would have left after the orders that are being put together.
    StackItems& StackItemInfoCache();
    bool UpdateStackItemCache(const Queue& expectingProducts, const Callback<>& onError = {});  // false: not enough
    static bool CheckCanProduce(std::uint64_t baseCharacterCode, std::uint64_t itemCode);
    BadgeType CreateEquipSmithingBadgeType(const Position& info);  // special: of the best materials alone

    std::map<std::uint64_t, MaterialTypeRarityInfo> SmithingMaterialTypeFilter;
    MaterialTypeRarityInfo& GetSelectedMaterialTypeRarityInfo(std::uint64_t type);
    bool IsMaterialAvailableInFilter(const NorwendData::StackItem& item);

    // Fills the places that are still free with orders of one character.
    std::vector<SmithingProductQueueInfo> CurrentDuplicateProductList;
    std::string DuplicateErrorReason;  // why there are none
    void ClearDuplicateProductList() { CurrentDuplicateProductList.clear(); }
    std::size_t UpdateDuplicateProductList(const Position& positionInfo, const Queue& listingProducts);
    std::vector<SmithingProductQueueInfo> CreateDuplicateProudctData(const Position& positionInfo,
                                                                     const Queue& listingProducts);

    // ---- Its windows, which open only when it can be used; otherwise the player reads why not.

    void OpenEquipSmithingWindowFromMaterialDetail(const NorwendData::StackItem& itemData);
    void OpenEquipSmithingWindow(const Callback<UIEquipSmithingTopMenu&>& onTopWindowOpened = {});
    void OpenAndSetupEquipSmithingCraftWindow(Position positionInfo,
                                              const Callback<UIEquipSmithingCraftWindow&>& onSetup = {},
                                              std::optional<Game::NewResources::WindowIndex> previousWindow = {});

private:
    static void ShowInventoryOverflow();
    static void ForgetSelectedFacility();
    void OnStarted(std::uint32_t result, std::uint64_t startAt, std::uint64_t endAt, std::uint32_t campaignCode,
                   const Queue& queue);
    void OnActive(const Queue& queue, std::uint64_t startAt, std::uint64_t endAt);
    void OnCollected(std::uint32_t result, const std::vector<std::uint64_t>& equipment);
    void OnShortened(std::uint32_t result, std::uint64_t startAt, std::uint64_t endAt);
    void OnCancelled(std::uint32_t result);
    void UpdateActiveSmithingInProgress(const Queue& productItems, std::uint64_t startAt, std::uint64_t endAt);
    const NorwendData::NorwendProductLevelData& LevelData() const;

    std::optional<float> currentMaterialBonusRate_;
    std::optional<std::uint32_t> currentProductAmount_;
    std::optional<StackItems> stackItemInfoCache_;
};

}  // namespace Norwend::Models
