/*
 * Loads the core's model and runs its menu. UpdateCoreModel requests the model that the current
 * level names, the loader answers through OnFacilityCoreLoadEnd, and OnGround sets the object on
 * each floor that comes up. The shop badge is worked out when the menu opens and when BadgeManager
 * reports new shop data. Both the model and the badge need the level data from the floors and stay
 * as they are while it is missing.
 */
#include "FacilityCore.h"

#include <algorithm>
#include <set>

#include "FacilityFloors.h"
#include "FacilityGuide.h"
#include "FacilityStage.h"
#include "SlidingPanel.h"
#include "UINorwendFacilityEdit.h"
#include "characters/actions/ActionController.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Shops.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_item_code_token.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(FacilityCore);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void FacilityCore::OnShown() {
    Follow(Editor().stage->OnGround, &FacilityCore::OnGround);
    if (const auto badges = BadgeManager::GetInstance())
        Follow(badges->OnUpdateNewNorwendFacilityShopData, &FacilityCore::UpdateFacilityShopBadgeStatus);
}

// ---- Its model

void FacilityCore::UpdateCoreModel() {
    constexpr std::uint32_t kCoreObjectId = 0x80000043;
    const auto level = Editor().floors->NorwendLevelData();
    // The same id alone is not enough to skip the load, because the model itself may have been
    // deleted.
    if (!level || (coreModelId_ == level->coreModel && CoreObjectInfo.HasModel()))
        return;
    if (!coreModelLoader_) {
        coreModelLoader_ = GetObject().Add<UIModelLoader>();
        coreModelLoader_->Initialize(kCoreObjectId, {this, &FacilityCore::OnFacilityCoreLoadEnd});
    }
    // Kept apart from coreModelId_ until the load has ended. If no model arrives, the old id
    // stays, and the next UpdateCoreModel tries again.
    loadingCoreModelId_ = level->coreModel;
    coreModelLoader_->LoadNorwendFacility(0, loadingCoreModelId_);
}
void FacilityCore::OnFacilityCoreLoadEnd(std::uint32_t, SceneObject* model, Component*) {
    UIModelView* view = Editor().stage->View();
    if (!view || !model)
        return;
    coreModelId_ = loadingCoreModelId_;
    CoreObjectInfo.OnLoadModel(*view, *model);
}

// ---- Its menu

void FacilityCore::OpenCoreMenu() {
    // On the beast floor the request is ignored, so callers need not check the floor themselves.
    if (Editor().floors->displayFloor == FacilityFloors::BeastFloorNumber)
        return;
    FacilityCoreMenu->Slide(true);
    UpdateFacilityShopBadgeStatus();
    UpdateDisplayLumpCollectButton();
}
void FacilityCore::CloseCoreMenu() {
    FacilityCoreMenu->Slide(false);
}

void FacilityCore::UpdateDisplayLumpCollectButton() {
    const auto& granted = NorwendFacilityInstallModel::Get().Granted();
    // Two diggings of the same kind are needed: two of gold are enough, but one of gold and one of
    // crystal are not. Once the tutorial has ended, the button shows whatever the counts.
    UIUtility::SetActive(lumpCollectButton, granted.GoldDiggings.size() >= 2 || granted.CrystalDiggings.size() >= 2 ||
                                                TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialLumpCollect));
}
void FacilityCore::OnClickLumpCollect() {
    NorwendFacilityInstallModel::Get().RequestLumpCollect();
}

// There is a kind of facility that the player doesn't own, could buy for what he earns, and hasn't looked at.
void FacilityCore::UpdateFacilityShopBadgeStatus() {
    const auto level = Editor().floors->NorwendLevelData();
    if (!level)
        return;
    // Facilities are compared by baseFacilityCode, so two item codes with the same base count as
    // one kind. Owning either keeps the other from raising the badge.
    const auto kindOf = [](std::uint64_t code) {
        return OrEmpty(NorwendFacilityTableHelper::GetItem(code)).baseFacilityCode;
    };
    std::set<std::uint64_t> owned;
    for (const auto& facility : NorwendFacilityInstallModel::GetFacilityInventory())
        owned.insert(kindOf(facility->ItemCode));
    const std::uint64_t stones = ItemInventoryModel::GetCurrencyCode(CurrencyType::Stone);
    const auto offers = ShopTabLineUpItemTableHelper::GetListByToken(Token::norwend_facilities);
    // One offer that passes every test is enough. At level 3, an offer that requires level 3
    // counts and one that requires 4 does not; offers priced in stones are passed over. An offer
    // the player has already checked no longer counts, so the badge goes out once the last such
    // offer is checked.
    const bool isNew = std::any_of(offers.begin(), offers.end(), [&](const auto& offer) {
        return ShopModel::Get().IsOnSale(*offer) && offer->requiredNorwendLevel <= level->level &&
               offer->priceCode != stones && !owned.contains(kindOf(offer->itemCode)) &&
               !BadgeManager::ContainsCheckedNorwendFacilityShopData(offer->itemCode);
    });
    UIUtility::SetVisibleBadge(facilityCoreShopButtonBadgeController, isNew);
}

void FacilityCore::OnCoreMenuClickWarehouse() {
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Norwend, InventoryTabType::NorwendFacility,
                                         {.onPreSetup = {this, [this](UIInventoryWindowBase& window) {
                                                             // Refreshed in the setup callback, so the window has
                                                             // current statuses from the start, and again on each
                                                             // change of mode while it is open.
                                                             UpdateEquipmentStatuses();
                                                             window.OnChangedInventoryMode.Add(
                                                                 this, &FacilityCore::UpdateEquipmentStatuses);
                                                         }}});
}
void FacilityCore::UpdateEquipmentStatuses() {
    OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
}
void FacilityCore::OnCoreMenuClickShop() {
    constexpr std::uint32_t kNorwendFacilities = 90;  // a category of the shop
    // The call tells the player about the waiting battle itself, so nothing more is done here.
    if (UINorwendAlertDuvar::TellIfBattleWaits())
        return;
    // The recommended facility's code goes along only while the guide recommends something and has
    // its data; otherwise the shop opens with no item named.
    const auto& guide = *Editor().guide;
    UIShopWindow::OpenShopWindow(GameSettingsHelper::NorwendCoreShopCode(), kNorwendFacilities,
                                 guide.IsRecommended() && guide.RecommendationTargetData
                                     ? std::optional(guide.RecommendationTargetData->code)
                                     : std::nullopt);
}
