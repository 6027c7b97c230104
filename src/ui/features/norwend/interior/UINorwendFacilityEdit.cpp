#include "UINorwendFacilityEdit.h"

#include "FacilityCore.h"
#include "FacilityFloors.h"
#include "FacilityGestures.h"
#include "FacilityStage.h"
#include "SlidingPanel.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "engine/Tween.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/shop/ShopModel.h"
#include "sound/SoundManager.h"
#include "ui/features/card/CardWindow.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UINorwendFacilityEdit);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

UINorwendFacilityEdit& FacilityEditPart::Editor() const {
    if (auto* editor = GetObject().FindAbove<UINorwendFacilityEdit>())
        return *editor;
    ThrowNull("FacilityEditPart::Editor");
}

Ptr<const NorwendData::PersonTableData> UINorwendFacilityEdit::GetFacilityDuvarPersonData() {
    const auto body = FieldNorwends::NorwendBodyInfo();
    if (!body)
        return nullptr;
    const bool isGuided =
        UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuAdventureGuide);
    return PersonTableHelper::GetPersonData(
        isGuided && body->Data ? body->Data->personCode : GameSettingsHelper::NorwendFacilityScholerPersonID());
}

// ---- Opening and closing

void UINorwendFacilityEdit::OnWake() {
    PutMenusAway();
}
void UINorwendFacilityEdit::PutMenusAway() {
    menuHold_.End();
    for (auto* panel : {TopMenu.Get(), core->FacilityCoreMenu.Get()})
        if (panel)  // none is left when the editor is destroyed
            panel->PutAway();
}

void UINorwendFacilityEdit::Setup() {
    ShopModel::Get().RequestOpenShop(GameSettingsHelper::MenuShopCode());
}

void UINorwendFacilityEdit::Open() {
    if (const auto saved = std::exchange(NorwendFacilityInstallModel::Get().SavedFloorNumber, {}))
        floors->displayFloor = *saved;
    if (!floors->UpdateRequiredNorwendData()) {
        Log::Warning("The inside of the Norwend stays closed: its floors aren't known.");
        return Close();
    }
    WindowBase::Open();
    isRemakeAll_ = false;
    SetActiveFacilityUI(true);
    UpdateCardBadgeState();
    if (stage->MakeView()) {
        core->UpdateCoreModel();
        floors->ShowFloor();
    }
    OpenTopMenu();
}

void UINorwendFacilityEdit::Close() {
    Select(nullptr);
    WindowBase::Close();
}

void UINorwendFacilityEdit::OnShown() {
    WindowBase::OnShown();
    using Me = UINorwendFacilityEdit;
    Follow(NorwendFacilityInstallModel::Get().OnUpdateFacilityInstall, &Me::OnUpdateFacilityInstall);
    if (const auto field = FieldManager::GetInstance()) {
        Follow(field->NotifyUpdateNorwendExp, &Me::OnUpdateNorwendExp);
        Follow(field->Norwends->NotifyUpdateSelfNorwend, &Me::OnUpdateSelfNorwend);
    }
    UIUtility::SetActive(
        buttonExteriorEdit,
        !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuNorwendExterior));
    UIUtility::SetActive(cardOpenWindowButton, ItemInventoryModel::Get().CardInventoryDic.size() > 0);
}

// However it was left, nothing stays selected, half open or on the screen.
void UINorwendFacilityEdit::OnHidden() {
    WindowBase::OnHidden();
    Select(nullptr);
    PutMenusAway();
    NorwendFacilityInstallModel::Get().SavedFloorNumber = floors->displayFloor;
}

void UINorwendFacilityEdit::OnFrame() {
    if (!std::exchange(isRemakeAll_, false) || !floors->UpdateRequiredNorwendData())
        return;
    core->UpdateCoreModel();
    floors->ShowFloor();
}

// ---- Its menus

void UINorwendFacilityEdit::OpenTopMenu() {
    if (selected_)
        return;
    menuHold_.End();
    TopMenu->Slide(true);
    core->OpenCoreMenu();
}
void UINorwendFacilityEdit::CloseTopMenu() {
    menuHold_.Want({GameMenuPart::CloseState});
    TopMenu->Slide(false);
    core->CloseCoreMenu();
}
void UINorwendFacilityEdit::SetActiveFacilityUI(bool active) {
    UIUtility::SetActive(facilityUiRoot, active);
    UIUtility::SetActive(ObjectPartsUIRoot, active);
}

void UINorwendFacilityEdit::UpdateCardBadgeState() {
    UIUtility::SetVisibleBadge(cardBadgeController, BadgeManager::CheckCardMenu());
}
void UINorwendFacilityEdit::OnClickOpenCardWindow() {
    CardWindow::OpenCardWindow({this, [this](WindowBase&) { UpdateCardBadgeState(); }});
}
void UINorwendFacilityEdit::OnClickExteriorOpen() {
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenExterior(); });
}
void UINorwendFacilityEdit::OnClickInventoryOpen() {
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Norwend, InventoryTabType::NorwendFacility);
}
bool UINorwendFacilityEdit::IsEvolution() {
    return ItemInventoryModel::Get().IsReinforceNorwendParts();
}

// ---- News

void UINorwendFacilityEdit::OnLevelMayHaveChanged() {
    const auto field = FieldManager::GetInstance();
    const auto level = field && field->Self ? field->Self->NorwendLevelData : nullptr;
    isRemakeAll_ |= level && level != floors->NorwendLevelData();
}
void UINorwendFacilityEdit::OnUpdateFacilityInstall() {
    OnLevelMayHaveChanged();
    if (!isRemakeAll_)
        floors->UpdateFacilityList();
}

// ---- What is selected

void UINorwendFacilityEdit::Select(Facility* facility) {
    if (selected_ == facility)
        return;
    if (selected_)
        selected_->OnUnselected();
    selected_ = facility;
    if (!facility)
        return;
    if (facility->MasterData)
        SoundManager::OneShotSE(facility->MasterData->uiTappedSe);
    facility->PlaySelectTween(*floors->facilityObjectSelectTweenScale);
    facility->BalloonEventExecution();
    facility->OnSelected();
}
bool UINorwendFacilityEdit::HasFacilityObject(std::uint32_t effectType) const {
    return floors->FindByKind(effectType);
}
void UINorwendFacilityEdit::SelectFacilityObject(std::uint32_t effectType) {
    Select(floors->FindByKind(effectType));
}
void UINorwendFacilityEdit::ChangeFloorToFacilityExist(std::uint32_t serial) {
    floors->ChangeFloorToFacilityExist(serial);
}

void UINorwendFacilityEdit::CheckIsBeastDeleted(const std::vector<std::uint32_t>&) {
    NOT_BUILT("UINorwendFacilityEdit::CheckIsBeastDeleted");
}
void UINorwendFacilityEdit::OnSelectedItemFromOutSide(const ItemInventoryInfo&) {
    NOT_BUILT("UINorwendFacilityEdit::OnSelectedItemFromOutSide");
}
