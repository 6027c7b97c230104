#pragma once
#include "FacilityEditPart.h"
#include "PlacedModel.h"

class Button;
class SlidingPanel;
class UIModelLoader;
class UINotificationBadgeController;

// The core, which stands in the middle of every floor, with the menu that is there while no facility is selected.
class FacilityCore : public FacilityEditPart {
public:
    PlacedModel CoreObjectInfo{"Core", "Core"};
    Bound<SlidingPanel> FacilityCoreMenu{"FacilityCoreMenu"};

    void UpdateCoreModel();  // as the level wants it
    void OpenCoreMenu();
    void CloseCoreMenu();
    void UpdateFacilityShopBadgeStatus();
    void OnCoreMenuClickShop();
    Button* GetCoreShopButton() const { return FacilityCoreShopButton.Get(); }

private:
    void OnShown() override;
    void OnRemoved() override { CoreObjectInfo.Delete(); }
    void OnGround(SceneObject& ground) { CoreObjectInfo.OnLoadGround(ground); }
    void OnFacilityCoreLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    void UpdateDisplayLumpCollectButton();
    void OnClickLumpCollect();
    void OnCoreMenuClickWarehouse();
    void UpdateEquipmentStatuses();

    Bound<Button> FacilityCoreShopButton{"FacilityCoreShopButton"}, lumpCollectButton{"lumpCollectButton"};
    Bound<UINotificationBadgeController> facilityCoreShopButtonBadgeController{"facilityCoreShopButtonBadgeController"};
    Ref<UIModelLoader> coreModelLoader_;
    std::uint32_t coreModelId_ = 0, loadingCoreModelId_ = 0;  // that is shown, or on its way

    Handler onClickLumpCollect_{"OnClickLumpCollect", this, &FacilityCore::OnClickLumpCollect, Absent};
    Handler onWarehouse_{"OnCoreMenuClickWarehouse", this, &FacilityCore::OnCoreMenuClickWarehouse};
    Handler onShop_{"OnCoreMenuClickShop", this, &FacilityCore::OnCoreMenuClickShop, Absent};
};
