#pragma once
#include "UIMaterialLibraryHabitatWarpPoint.h"
#include "protocol/Forward.h"
#include "ui/features/inventory/ItemDetailWindow.h"
#include "ui/windows/ScreenHold.h"

class UINotificationBadgeController;
class UIRarityStarsTable;

namespace Norwend::Models {
struct ShopTabLineUpItemInfo;
}

// What a material is good for, and where it can be had: in the field, in shops, from the guild, or out of other things.
class UIMaterialLibraryDetailWindow : public ItemDetailWindow {
public:
    using Shop = UIMaterialLibraryHabitatWarpPoint::Shop;

    // `isAcquirable`: badges lead to where it can be had now.
    void SetUpByStackItemId(std::uint64_t code, bool isAcquirable, bool isEnableBottomButton);
    void SetupByAnimaData(const NorwendData::INorwendItemData& item);
    void SetupByAnima2Data(const NorwendData::INorwendItemData& item);

private:
    using ShopRecord = Norwend::Network::mission_protocol::shop_struct;
    using Item = NorwendData::ShopTabLineUpItemData;
    void OnShown() override;
    void OnHidden() override;
    void ShowOnly(const NorwendData::INorwendItemData& item);
    void SetUpPlaces(bool isAcquirable);
    std::size_t SetUpOther(std::size_t index, bool isAcquirable);
    void SetUpButtons(bool isEnableBottomButton, bool isAcquirable);
    std::string GetEvolutionItemInfoText() const;

    void BuyItem(const Shop& shop);
    void ShowPurchaseConfirmDialog(const ShopRecord& lineup);
    std::vector<Norwend::Models::ShopTabLineUpItemInfo> ToTargetItemInfos(const ShopRecord& lineup) const;
    void OnBought(std::uint32_t result, std::uint32_t shopItemCode, std::uint32_t count, std::uint32_t buyCount);

    void OnTapEquipmentSmithing();
    void OnTapSynthesisItem();
    void OnTapGenerateItem();
    void OnTapRequestItemToGuild();

    Bound<UIRarityStarsTable> rarityStars{"rarityStars"};
    Bound<SceneObject> placeRootObject{"placeRootObject"}, noWarppointObject{"noWarppointObject"};
    Bound<Label> evolutionItemInfoLabel{"evolutionItemInfoLabel"};
    BoundList<UIMaterialLibraryHabitatWarpPoint> habitatWarpPoints{"habitatWarpPoints", 6};
    Bound<SceneObject> bottomButtonGo{"bottomButtonGo"}, equipmentSmithingButton{"equipmentSmithingButton"},
        synthesisItemButton{"synthesisItemButton"}, generateItemButton{"generateItemButton"},
        requestItemButton{"requestItemButton"};
    Bound<UINotificationBadgeController> generateBadgeController{"generateBadgeController", Absent},
        requestBadgeController{"requestBadgeController", Absent};

    Handler onSmithing_{"OnTapEquipmentSmithing", this, &UIMaterialLibraryDetailWindow::OnTapEquipmentSmithing, Absent};
    Handler onSynthesis_{"OnTapSynthesisItem", this, &UIMaterialLibraryDetailWindow::OnTapSynthesisItem, Absent};
    Handler onGenerate_{"OnTapGenerateItem", this, &UIMaterialLibraryDetailWindow::OnTapGenerateItem, Absent};
    Handler onRequest_{"OnTapRequestItemToGuild", this, &UIMaterialLibraryDetailWindow::OnTapRequestItemToGuild,
                       Absent};
    WhileShown screen_{this, {WindowIndex::PackItemDetailWindow}};

    Ptr<const NorwendData::StackItem> stackItem_;  // null for what is no material
    Shop buying_;
    bool isOpeningShop_ = false, isBuying_ = false;  // the next answer is for this window
};
