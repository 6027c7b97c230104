/*
 * Runs the window in which the player looks at the Norwend from outside and chooses a part on it
 * to move, hide, build up or store. Nearly everything hangs on currentViewMode: ChangeViewMode
 * shows the panels that belong to it, and other methods ask it what a touch, the way back or a
 * confirmation means. SelectedParts is the part in hand; AttachNorwendParts is set besides for a
 * new one that this window made and must delete. Placing begins in ConfiramationViewOpen or
 * OnClickMoveParts, passes through BeginPlacing and InstalledParts, and ends with a confirmation
 * or OnClickCancel, both of which call PartsEditFinish. Confirmed changes are sent to the server,
 * whose refusal arrives in OnPartsAnswer.
 */
#include "UINorwendExteriorEdit.h"

#include <set>

#include "UINorwend.h"
#include "UINorwendExteriorGuide.h"
#include "UINorwendExteriorPartsOverview.h"
#include "UINorwendExteriorSlots.h"
#include "UINorwendPartsEdit.h"
#include "UINorwendPartsEvolutionInfo.h"
#include "UINorwendPartsSelectController.h"
#include "UIPurchaseNorwendPartsInfo.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/SceneObjectExtensions.h"
#include "core/constants/ClAction.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsCategory.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_result_state.h"
#include "protocol/setting_norwend_parts_struct.h"
#include "sound/SoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/UINorwendPartsExteriorInfo.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWarningMessageWindow.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendPartsController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::norwen_parts_grid_struct;
using NorwendData::NorwendPartsCategory;

COMPONENT(UINorwendExteriorEdit);

// ---- Opening and closing

void UINorwendExteriorEdit::OnWake() {
    RotateUpPressButton->SetActionHoldPress(this, &UINorwendExteriorEdit::OnHoldPressUp);
    RotateDownPressutton->SetActionHoldPress(this, &UINorwendExteriorEdit::OnHoldPressDown);
    RotateLeftPressButton->SetActionHoldPress(this, &UINorwendExteriorEdit::OnHoldPressLeft);
    RotateRightPressButton->SetActionHoldPress(this, &UINorwendExteriorEdit::OnHoldPressRight);
    // Added once on waking, while OnShown follows its events anew at each showing. The view raises
    // CreateEvolutionUI first and ReloadUINorwend after it.
    uiNorwend->NotifyCreateNorwendModel.Add(this, &UINorwendExteriorEdit::ReloadUINorwend);
    uiNorwend->NotifyCreateEvolutionUI.Add(this, &UINorwendExteriorEdit::CreateEvolutionUI);
}

void UINorwendExteriorEdit::OnShown() {
    if (const auto badges = BadgeManager::GetInstance())
        Follow(badges->OnUpdateNewNorwendParts, &UINorwendExteriorEdit::OnUpdateNewNorwendParts);
    Follow(ItemInventoryModel::Get().OnUpdateNorwendpartsInfos, &UINorwendExteriorEdit::OnUpdateNorwendPartsUI);
    if (const auto field = FieldManager::GetInstance()) {
        Follow(field->Norwends->NotifyUpdateNorwendBody, &UINorwendExteriorEdit::OnUpdateNorwendBody);
        Follow(field->Norwends->NotifyUpdateNorwendCover, &UINorwendExteriorEdit::OnUpdateNorwendBody);
    }
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_set_norwend_parts,
               &UINorwendExteriorEdit::OnPartsAnswer);
    // Starts from a known state whatever was going on before: all parts mounted, no purchase, no
    // list, and the core's menu.
    uiNorwend->MountParts(nullptr);
    EndPurchase();
    ShowOverview(false);
    ChangeViewMode(VIEW_MODE::CORE);
}

// What the player was just doing is given up.
void UINorwendExteriorEdit::OnHidden() {
    // The routine must stop first, or it could go on after the cleaning up below and open the
    // placing of a part in a hidden window.
    placing_.Stop();
    menu_.End();
    // The rest reaches for other objects, which is of no use while this one is being removed.
    if (GetObject().IsDoomed())
        return;
    EndPurchase();
    OnClickCancel();
    ShowOverview(false);
}
void UINorwendExteriorEdit::OnFrame() {
    // Asked in each frame, so the figures and menus come back by themselves once the drama no
    // longer covers them.
    const bool isSeen = !UIDrama::CoversButtons();
    figures->SetActive(isSeen);
    menus->SetActive(isSeen);
}

void UINorwendExteriorEdit::Open() {
    WindowBase::Open();
    // The base may have declined to open; then there is nothing to fill and no tutorial to start.
    if (!IsOpen())
        return;
    UpdateNorwendPartsEquipCount();
    ShowParts();
    StartStrengthTutorial();
}

void UINorwendExteriorEdit::Close() {
    // Asked before the base closes, so that closing a window which isn't open sends nothing.
    if (IsOpen())
        InventoryRequests::Get().SendNorwendStatus();
    WindowBase::Close();
}

// Two of a kind make a stronger one.
void UINorwendExteriorEdit::StartStrengthTutorial() const {
    constexpr auto kTutorial = UserFlagKey::IndexTutorialNorwendExteriorStrength;
    if (UINorwendAlertDuvar::IsBattleEventStacked() || TutorialManager::IsTutorialEnd(kTutorial) ||
        WindowManager::IsActiveWindow(WindowIndex::TutorialNorwendExterior))
        return;
    std::set<std::uint64_t> kinds;
    // The insertion fails at the first code that is already in the set. With parts of the codes 5,
    // 8 and 5 the third one starts the tutorial, and the return keeps it from starting twice.
    for (const auto& [serial, part] : ItemInventoryModel::Get().NorwendPartsInventoryDic)
        if (!kinds.insert(part->ItemCode).second)
            return TutorialManager::StartMenuTutorial(kTutorial);
}

// ---- What is seen

static void Slide(const Bound<Tween>& panel, bool isIn) {
    // A panel that is already as wanted is left alone, so changing between two modes that share it
    // doesn't play its tween again. Going out has no tween: the panel just disappears.
    if (!panel || panel->GetObject().IsActive() == isIn)
        return;
    panel->GetObject().SetActive(isIn);
    if (isIn) {
        panel->PlayForward();
        panel->ResetToBeginning();
    }
}

// Of the game menu. What is open here has a way back of its own.
static ScreenWishes OtherWays() {
    return {GameMenuPart::CloseState, GameMenuPart::DisableCloseButton};
}

// Each panel is set from the new mode alone, so any mode can follow any other. SelectedParts must
// be set before a mode that needs it, and cleared only after the mode that used it has been left,
// since its blinking is switched here.
void UINorwendExteriorEdit::ChangeViewMode(VIEW_MODE viewMode) {
    const bool isPreview = viewMode == VIEW_MODE::VISIBLE_PARTS_PREVIEW;
    const bool isOverview = viewMode == VIEW_MODE::CORE || viewMode == VIEW_MODE::NONE;
    const bool isPlacing = viewMode == VIEW_MODE::PARTS_EDIT || viewMode == VIEW_MODE::PARTS_MOVE;
    const bool isSelecting = viewMode == VIEW_MODE::PARTS_SELECT;
    // The list of parts may stay open beside the overview and a selection; every other mode closes
    // it.
    if (!isOverview && !isSelecting)
        ShowOverview(false);
    Slide(coreMenuTween, isOverview);
    Slide(ExteriorMenuTween, isSelecting);
    Slide(previewExteriorSlotTween, viewMode == VIEW_MODE::SWITCH_BODY);
    Slide(saveExteriorTween, viewMode == VIEW_MODE::SWITCH_BODY);
    Slide(visiblePreviewTween, isPreview);
    UIUtility::SetActive(PartsEditMenu, isPlacing);
    if (!isPlacing)
        UIUtility::SetActive(warningMessage, false);
    // Each mode but the preview brings the hidden parts back into sight.
    SwitchInVisible(isPreview);
    UINorwend::SetBlinkParts(SelectedParts.Get(), isSelecting || isPlacing);
    if (isOverview || viewMode == VIEW_MODE::PARTS_STORE)
        SetMessage("");
    if (isOverview || isPreview)
        menu_.End();
    else
        menu_.Want(OtherWays());
    if (viewMode == VIEW_MODE::CORE || isPreview)
        SoundManager::OneShotSE(coreTappedSe);
    if (viewMode == VIEW_MODE::CORE)
        OnUpdateNewNorwendParts();
    // What is called above this line still finds the old mode in currentViewMode.
    currentViewMode = viewMode;
    if (isSelecting)
        OpenSelectedMenu();
}

void UINorwendExteriorEdit::SetMessage(const std::string& text) {
    UIUtility::SetLabelText(selectedPartsLabel, text);
}

// Goes back one step at a time. With a part selected from the open list, the first click drops the
// selection, the second closes the list and the third is passed to the game menu.
void UINorwendExteriorEdit::OnClickBack() {
    const bool isOverview = currentViewMode == VIEW_MODE::CORE || currentViewMode == VIEW_MODE::NONE;
    if (isOverview && partsOverviewContainer->GetObject().IsActive())
        return ShowOverview(false);
    switch (currentViewMode) {
        case VIEW_MODE::CORE:
        case VIEW_MODE::NONE:
            if (const auto menu = WindowManager::GetWindow<UIGameMenu>())
                menu->OnBack();
            return;
        case VIEW_MODE::SWITCH_BODY:
            return slots->OnClickSaveCancel();
        case VIEW_MODE::VISIBLE_PARTS_PREVIEW:
            return OnClickVisiblePreviewCancel();
        default:
            OnClickCancel();
    }
}

// ---- A part is chosen

void UINorwendExteriorEdit::OnSelectParts(NorwendPartsFieldData& data) {
    // A part being placed, or a body being tried on, isn't given up for a touch on another part.
    if (SelectedParts == &data || currentViewMode == VIEW_MODE::PARTS_EDIT ||
        currentViewMode == VIEW_MODE::PARTS_MOVE || currentViewMode == VIEW_MODE::SWITCH_BODY)
        return;
    // ChangeViewMode only knows the new part, so the old one must stop blinking before
    // SelectedParts changes.
    UINorwend::SetBlinkParts(SelectedParts.Get(), false);
    SelectedParts = data;
    SoundManager::OneShotSE(OrEmpty(data.NorwendPartsData).uiTappedSe);
    partsOverviewContainer->UpdateSelection(&data);
    ChangeViewMode(VIEW_MODE::PARTS_SELECT);
}

void UINorwendExteriorEdit::OnSelectedAnything(SceneObject* selectedObj) {
    // Only a touch on ColliderObject itself drops the selection, and only when a part is merely
    // selected; while placing, the same object serves the parts controller.
    if (!selectedObj || selectedObj != ColliderObject.Get() || currentViewMode != VIEW_MODE::PARTS_SELECT)
        return;
    OnClickCancel();
    // OnClickCancel leaves NONE behind; going on to CORE adds the sound and brings the badge up to
    // date.
    ChangeViewMode(VIEW_MODE::CORE);
}

// Whoever stands beside the Norwend answers only while nothing else is done.
bool UINorwendExteriorEdit::OnSelectedCollider(Collider& touched) {
    if (currentViewMode != VIEW_MODE::CORE && currentViewMode != VIEW_MODE::NONE)
        return false;
    if (guide->OnSelected(&touched))
        return true;
    if (!uiNorwend->Core.IsSameObject(&touched))
        return false;
    OnClickShop();
    return true;
}

// It may have become a better one since the server last told the whole Norwend.
void UINorwendExteriorEdit::OpenSelectedMenu() {
    if (!SelectedParts || !SelectedParts->NorwendPartsData)
        return;
    const auto owned = ItemInventoryModel::Get().NorwendPartsInventoryDic.Get(SelectedParts->Serial);
    // The inventory's row goes first and that of the model is the fallback. If the model still
    // carries level 3 while the inventory has level 4, label, badge and button all go by level 4.
    const auto& row = owned && owned->Data ? *owned->Data : *SelectedParts->NorwendPartsData;
    SetSelectedPartsLabel(row);
    PlaySelectTween();
    UIUtility::SetVisibleBadge(selectedMenuBuildupButtonNotificationController,
                               OwnedNorwend::IsCanEvolutionNorwendParts(row.evolutionCostCode, 0, 100));
    UIUtility::SetSprite(partsEnableSprite, SelectedParts->Invisible ? disableSpriteName : enableSpriteName, true);
    // An evolutionCode of 0 means that there is no next part to build it up to.
    UIUtility::SetActive(SelectedMenuBuildUpButton, row.evolutionCode != 0);
}

void UINorwendExteriorEdit::SetSelectedPartsLabel(const NorwendData::NorwendPartsData& row) {
    // A part with a single level shows its name alone; with a maxLevel of 5, say, the level is
    // shown too.
    SetMessage(row.maxLevel == 1 ? std::string(row.name)
                                 : FormatText(TextOf("DIC_NORWEND_MENU_SELECTED_PARTS_NAME_FORMAT"), row.name,
                                              static_cast<int>(row.level)));
}

// Needs a SelectedParts, which OpenSelectedMenu has checked. The part's own tween takes over the
// ends and settings of settingTween; if either is missing, nothing moves.
void UINorwendExteriorEdit::PlaySelectTween() {
    auto* tween = SelectedParts->GetObject().Find<TweenScale>();
    if (!tween || !settingTween)
        return;
    tween->from = settingTween->from;
    tween->to = settingTween->to;
    tween->CopySettings(*settingTween);
    tween->ResetToBeginning();
    tween->PlayForward();
}

void UINorwendExteriorEdit::OnClickCancel() {
    // A part that was being moved had its mount switched off; switched on, it takes the part back
    // to its place.
    if (auto* mount = SelectedParts ? SelectedParts->GetObject().Find<NorwendPartsController>() : nullptr)
        mount->SetEnabled(true);
    uiNorwend->SwitchNorwendPartsCollider();
    // This must come before PartsEditFinish, which clears SelectedParts: the blinking is ended
    // through it. With nothing selected both calls do no harm, and OnHidden relies on that.
    ChangeViewMode(VIEW_MODE::NONE);
    PartsEditFinish();
}

void UINorwendExteriorEdit::OnClickInfo() {
    if (SelectedParts)
        WindowManager::CreateAndOpen<UINorwendPartsExteriorInfo>(
            [serial = SelectedParts->Serial](UINorwendPartsExteriorInfo& window) {
                window.SetReinforce(serial, true);
            });
}

void UINorwendExteriorEdit::OnClickEnable() {
    const auto field = FieldManager::GetInstance();
    if (!SelectedParts || !field)
        return;
    // Read before the request, because both the request and the message speak of the opposite
    // state: a hidden part is asked to be visible and is announced as such. The message doesn't
    // wait for the answer.
    const bool wasInvisible = SelectedParts->Invisible;
    field->Norwends->SendRequestNorwendPartsInvisbile(SelectedParts->Serial, !wasInvisible);
    UIWarningMessageWindow::OpenWarningMessageWindow(
        TextOf(wasInvisible ? "DIC_NORWEND_PARTS_VISIBLE_MESSAGE" : "DIC_NORWEND_PARTS_INVISIBLE_MESSAGE"),
        UIWarningMessageWindow::Type::Warning);
    OnClickCancel();
}

void UINorwendExteriorEdit::OnSelectedMenuClickBuildUp() {
    // Null when nothing is selected or the inventory no longer has the part; then no window opens.
    const auto part = SelectedParts ? ItemInventoryModel::Get().NorwendPartsInventoryDic.Get(SelectedParts->Serial)
                                    : Shared<NorwendPartsInventoryInfo>();
    if (part)
        WindowManager::CreateAndOpen<UINorwendPartsEvolutionConfirmation>(
            [part](UINorwendPartsEvolutionConfirmation& window) { window.Set(part->Serial, part->ItemCode, true); });
}

// ---- Things that the player uses elsewhere

void UINorwendExteriorEdit::AddNorwendBody(const ItemInventoryInfo& info) {
    if (const auto field = FieldManager::GetInstance())
        field->Norwends->SendRequestNorwendEquip(info.Serial);
    BattlePowerNotificationModel::Get().NotifyNorwendDelayed();
}
void UINorwendExteriorEdit::ChangeNorwendCover(const ItemInventoryInfo& info) {
    // A cover is asked for by its code, a body by its serial.
    if (const auto field = FieldManager::GetInstance())
        field->Norwends->SendRequestNorwendCover(info.ItemCode);
}
void UINorwendExteriorEdit::AddNorwendParts(const ItemInventoryInfo& info, bool isBought) {
    // An earlier routine is stopped before its traces are removed, or it would go on with the core
    // and the part that are being put back here. Only then may the new one start.
    placing_.Stop();
    EndPurchase();
    OnClickCancel();
    slots->ResetPreviewMode();
    placing_ = Start(PlaceNewParts(info.Serial, isBought));
}

Routine UINorwendExteriorEdit::PlaceNewParts(std::uint32_t serial, bool isBought) {
    // The window may have been opened just for this part, with the model still loading.
    co_await Until([this] { return static_cast<bool>(uiNorwend->NorwendModel); });
    // Looked up only after the wait, as the part may have left the inventory meanwhile.
    // ConfiramationViewOpen looks again for the same reason.
    const auto owned = ItemInventoryModel::Get().NorwendPartsInventoryDic.Get(serial);
    if (!owned)
        co_return;
    if (isBought)
        co_await ShopBuyProduction(owned->ItemCode);
    const FieldNorwendParts::Records parts{{.code = owned->ItemCode, .serial = serial}};
    // Loaded beforehand, because ConfiramationViewOpen needs the finished part as soon as it asks
    // for it.
    co_await FieldNorwendParts::PreloadNorwendPartsAsync(parts);
    if (ConfiramationViewOpen(serial))
        ChangeViewMode(VIEW_MODE::PARTS_EDIT);
}

// The core shows what has come. Until then the player only looks.
Routine UINorwendExteriorEdit::ShopBuyProduction(std::uint64_t itemCode) {
    uiNorwend->IsOperation = false;
    UIUtility::SetActive(invalidInteractiveColliderObject, true);
    // Besides being the way back, a set placeBefore_ tells EndPurchase that the core has to be put
    // back.
    placeBefore_ = uiNorwend->Place();
    uiNorwend->MoveTo(purchaseCorePosition, purchaseCoreLerpSpeed);
    // The value is a duration in seconds, whatever its name says: the same number moves the root
    // and is waited for here, so the action begins when the core has arrived.
    co_await Seconds(purchaseCoreLerpSpeed);
    uiNorwend->Core.RequestAction(Norwend::ClAction::NorwendExteriorCoreExecutionActionCode);
    co_await Seconds(attentionCoreActionWaitTime);
    UIUtility::SetActive(invalidInteractiveColliderObject, false);
    WindowManager::CreateAndOpen<UIPurchaseNorwendPartsInfo>(
        WindowIndex::PurchaseNorwendPartsExteriorInfo, {},
        [itemCode](UIPurchaseNorwendPartsInfo& window) { window.Set(itemCode, false); });
    co_await WindowManager::UntilClosed(WindowIndex::PurchaseNorwendPartsExteriorInfo);
    // placeBefore_ must still be set here. That is why OnHidden and AddNorwendParts stop this
    // routine before they call EndPurchase, which empties it.
    uiNorwend->MoveTo(*placeBefore_, purchaseCoreLerpSpeed);
    co_await Seconds(purchaseCoreLerpSpeed);
    EndPurchase();
}
// Can be called at any time and more than once. Gestures and touches are always let through again,
// but the core is moved and made idle only if a purchase had brought it near.
void UINorwendExteriorEdit::EndPurchase() {
    UIUtility::SetActive(invalidInteractiveColliderObject, false);
    if (const auto before = std::exchange(placeBefore_, {})) {
        uiNorwend->MoveTo(*before, 0);
        uiNorwend->Core.RequestAction(Norwend::ClAction::NorwendFacilityIdleAction);
    }
    uiNorwend->IsOperation = true;
}

// ---- Placing a part

bool UINorwendExteriorEdit::ConfiramationViewOpen(std::uint32_t serial) {
    const auto owned = ItemInventoryModel::Get().NorwendPartsInventoryDic.Get(serial);
    auto* part =
        owned && uiNorwend->NorwendModel
            ? FieldNorwendParts::MakeNorwendParts(
                  *owned,
                  {this,
                   [](NorwendPartsFieldData& made) { made.GetObject().Require<CharacterMaterialColorController>(); }})
            : nullptr;
    if (!part)
        return false;
    // This marks the part as the window's own, to be deleted in PartsEditFinish.
    AttachNorwendParts = *part;
    SelectedParts = *part;
    auto& object = part->GetObject();
    uiNorwend->SetPartsToChild(object);
    // Set after the part has become a child, since a local pose is measured from the parent.
    object.SetLocalPose({{}, {}, Vector3::One()});
    SceneObjectExtensions::SetCharacterLayerRecursively(object, LayerUtility::UiModel.Layer());
    BeginPlacing(*part);
    WhyGrey::EnableButton(confirmButton, false, "DIC_WHY_PLACE_PART");  // it stands nowhere yet
    LetPush(false);
    SetSelectedPartsLabel(OrEmpty(part->NorwendPartsData));
    return true;
}

// Needs a model and its camera; both callers have checked for the model. The body's colliders go
// on before the controller begins to look for places on it.
void UINorwendExteriorEdit::BeginPlacing(NorwendPartsFieldData& part) {
    uiNorwend->NorwendEditOperation(true);
    uiNorwendPartsController->Begin(*ColliderObject, part, *uiNorwend->NorwendModel, *uiNorwend->GetCamera(),
                                    {this, &UINorwendExteriorEdit::InstalledParts});
    PartsEditMenu->Set(*uiNorwendPartsController);
}

void UINorwendExteriorEdit::OnClickMoveParts() {
    if (!SelectedParts || !uiNorwend->NorwendModel)
        return;
    auto& part = SelectedParts->GetObject();
    BeginPlacing(*SelectedParts);
    // With its collider on, the part in hand could itself be hit by the rays that look for the
    // body. With its mount on, it would be held to its old place.
    if (auto* collider = part.Find<MeshCollider>())
        collider->SetEnabled(false);
    if (auto* mount = part.Find<NorwendPartsController>())
        mount->SetEnabled(false);
    ChangeViewMode(VIEW_MODE::PARTS_MOVE);
    // The part already stands somewhere, so buttons and warning are set for that place at once.
    // Otherwise they would keep the state of the last placing until it is moved.
    InstalledParts(*SelectedParts, SelectedParts->Movable != 0);
}

void UINorwendExteriorEdit::OnClickStoreParts() {
    if (!SelectedParts)
        return;
    // OnClickPartsEditConfirm reads from the mode what to send, so the mode is changed first.
    ChangeViewMode(VIEW_MODE::PARTS_STORE);
    OnClickPartsEditConfirm();
}

// Called for each place that the part takes. With a limit of 3, a distance of 2.5 allows the
// confirmation, and an attack part that isn't on the body still brings the warning. At 3.5, or at
// 3 exactly, the button is grey and the warning speaks of the distance. Other parts get no
// warning, only the grey button with its reason.
void UINorwendExteriorEdit::InstalledParts(NorwendPartsFieldData& part, bool isOnBody) {
    const float distance = Distance(part.GetObject().Position(), uiNorwend->NorwendModel->Position());
    const bool isNear = distance < static_cast<float>(GameSettingsHelper::NorwendPartsInstallLimitDistance());
    WhyGrey::EnableButton(confirmButton, isNear, "DIC_NORWEND_PARTS_DISTANCE");
    LetPush(true);
    UIUtility::SetActive(warningMessage,
                         NorwendPartsTableHelper::IsAttackEquipment(part.NorwendPartsData) && !(isNear && isOnBody));
    warningMessage->text = TextOf(isNear ? "DIC_NORWEND_ON_THE_PARTS" : "DIC_NORWEND_PARTS_DISTANCE");
}

void UINorwendExteriorEdit::LetPush(bool isPlaced) {
    for (auto& button : pushButtons)
        WhyGrey::EnableButton(button, isPlaced, "DIC_WHY_PLACE_PART");
}

void UINorwendExteriorEdit::OnClickPartsEditConfirm() {
    constexpr std::uint32_t kStore = 0, kMount = 1;
    const norwen_parts_grid_struct nowhere{{0, 0, 0, 1}, {}, {}};
    const auto field = FieldManager::GetInstance();
    const bool isStoring = currentViewMode == VIEW_MODE::PARTS_STORE;
    const bool isNew = currentViewMode == VIEW_MODE::PARTS_EDIT;
    // In any other mode there is nothing to confirm.
    if (!SelectedParts || !field || !(isStoring || isNew || currentViewMode == VIEW_MODE::PARTS_MOVE))
        return;
    // Copied along with the grid below before PartsEditFinish lets go of the part and ends the
    // controller.
    const std::uint32_t serial = SelectedParts->Serial;
    FieldNorwends::PartChanges changes;
    if (isNew) {
        BadgeManager::CheckNorwendPart(serial);
        // A new part sends two changes, this one without a serial of its own and then the
        // mounting. A moved part sends only the mounting, a stored one only its storing.
        changes.push_back({kStore, {.grid = nowhere}});  // it takes nobody's place
    }
    if (isStoring)
        changes.push_back({kStore, {.serial = serial, .grid = nowhere}});
    else
        changes.push_back({kMount,
                           {.serial = serial,
                            .movable = uiNorwendPartsController->IsInstallNorwendBody ? 1u : 0u,
                            .grid = uiNorwendPartsController->GetPartsEditInfo()}});
    field->Norwends->SendRequestNorwendPartsEquip(changes);
    // The window doesn't wait for the server. As in OnClickCancel, the mode changes while
    // SelectedParts is still set.
    ChangeViewMode(VIEW_MODE::NONE);
    PartsEditFinish();
    BattlePowerNotificationModel::Get().NotifyNorwendDelayed();
}

// What the server has refused goes back to where it was.
void UINorwendExteriorEdit::OnPartsAnswer(std::uint32_t result) {
    using Norwend::Network::mission_protocol::enum_result_state;
    if (result != enum_result_state::success)
        uiNorwend->MountParts(SelectedParts.Get());
}

void UINorwendExteriorEdit::PartsEditFinish() {
    SelectedParts = nullptr;
    partsOverviewContainer->UpdateSelection(nullptr);
    // Emptied before the deletion, so that a second call finds nothing to delete. Only a part made
    // here is deleted, even after its confirmation; one that was being moved belongs to the model
    // and stays.
    if (const auto part = std::exchange(AttachNorwendParts, nullptr)) {
        part->DeleteThisObject();
        guide->SetRecommendation(false);
    }
    uiNorwend->NorwendEditOperation(false);
    uiNorwendPartsController->End();
}

// ---- Ways to others

void UINorwendExteriorEdit::OnClickNorwendStatus() {
    WindowManager::CreateAndOpen(WindowIndex::NorwendBodyInfo);
}

void UINorwendExteriorEdit::OnClickWarehouse() {
    using Inventory = UIInventoryWindowBase;
    // The states of the equipment are worked out before the list is set up, so that it shows the
    // present ones.
    const Callback<Inventory&> refresh([](Inventory&) { OwnedNorwend::UpdateAllNorwendEquipmentStatuses(); });
    Inventory::ShowInventory(Inventory::InventoryWindowCategory::Norwend, Inventory::InventoryTabType::NorwendParts,
                             {.onPreSetup = refresh});
}

void UINorwendExteriorEdit::OnClickShop() {
    constexpr std::uint32_t kPartsCategory = 100;
    UIShopWindow::OpenShopWindow(GameSettingsHelper::NorwendCoreShopCode(), kPartsCategory);
}

void UINorwendExteriorEdit::OnClickOpenFacility() {
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
}

void UINorwendExteriorEdit::OnClickEquipmentOverviewButton() {
    ShowOverview(!partsOverviewContainer->GetObject().IsActive());
}
bool UINorwendExteriorEdit::IsListShown() const {
    return currentViewMode == VIEW_MODE::SWITCH_BODY || partsOverviewContainer->GetObject().IsActive();
}
// The list holds a wish of its own for the game menu, apart from menu_. So closing it doesn't take
// away what the current mode still wants, nor the other way round.
void UINorwendExteriorEdit::ShowOverview(bool on) {
    UIUtility::SetActive(partsOverviewContainer, on);
    if (on)
        overviewMenu_.Want(OtherWays());
    else
        overviewMenu_.End();
}

void UINorwendExteriorEdit::OnClickVisiblePartsPreview() {
    ChangeViewMode(VIEW_MODE::VISIBLE_PARTS_PREVIEW);
    // The mode doesn't set this text itself. It stays until the way back to CORE clears it.
    SetMessage(TextOf("DIC_NORWEND_VISIBLE_PREVIEW"));
}
void UINorwendExteriorEdit::OnClickVisiblePreviewCancel() {
    ChangeViewMode(VIEW_MODE::CORE);
}
void UINorwendExteriorEdit::SwitchInVisible(bool invisible) {
    if (uiNorwend->cashedNorwendFieldData)
        for (const auto& part : uiNorwend->cashedNorwendFieldData->NorwendPartsData)
            UIUtility::SetActive(part, !invisible || !part->Invisible);
}

// ---- News

// What the player does with a part counts only while that is what it was.
void UINorwendExteriorEdit::GiveUpPart() {
    if (currentViewMode == VIEW_MODE::PARTS_EDIT || currentViewMode == VIEW_MODE::PARTS_MOVE ||
        currentViewMode == VIEW_MODE::PARTS_SELECT)
        OnClickCancel();
}

void UINorwendExteriorEdit::ReloadUINorwend(UINorwend& view) {
    // This comes first, because the part in hand may belong to a model that is no longer shown.
    GiveUpPart();
    uiNorwendPartsSelectController->Initialization(*view.GetCamera(), {this, &UINorwendExteriorEdit::OnSelectParts},
                                                   {this, &UINorwendExteriorEdit::OnSelectedAnything});
    uiNorwendPartsSelectController->OnSelectedCollider = {this, &UINorwendExteriorEdit::OnSelectedCollider};
    // A new model knows nothing of the preview, so its hidden parts are hidden again if that is
    // the current mode.
    SwitchInVisible(currentViewMode == VIEW_MODE::VISIBLE_PARTS_PREVIEW);
    UpdateNorwendPartsEquipCount();
    ShowParts();
    // The exchange clears the flag, so the effect plays once for a new body and not again when the
    // model is next made.
    if (std::exchange(hasNewBody_, false))
        bodyEffect_.Play({.id = Norwend::EffectID::UpdateNorwendBody, .position = view.NorwendModel->Position()},
                         {this, [](EffectController& effect) {
                              UIUtility::SetLayer(effect.GetObject(), LayerUtility::UiModel.Layer());
                          }});
}

// In the overview, and how long some are still built up. A level changes both.
void UINorwendExteriorEdit::ShowParts() {
    CreateEvolutionUI();
    if (!uiNorwend->cashedNorwendFieldData)
        return;
    partsOverviewContainer->Setup(*uiNorwend->cashedNorwendFieldData);
    // The list has just been set up anew and is told again which part is selected.
    partsOverviewContainer->UpdateSelection(SelectedParts.Get());
}

void UINorwendExteriorEdit::UpdateNorwendPartsEquipCount() {
    const auto self = TheField::Self();
    if (!self)
        return;
    const auto& level = OrEmpty(self->NorwendLevelData);
    std::map<NorwendPartsCategory, int> counts;
    for (const auto& part : self->NorwendInfo.equipparts)
        if (const auto row = NorwendPartsTableHelper::GetItem(part.code))
            ++counts[row->partsCategory()];
    mainCurrentLabel->text = std::to_string(counts[NorwendPartsCategory::Main]);
    subCurrentLabel->text = std::to_string(counts[NorwendPartsCategory::Sub]);
    armorCurrentLabel->text = std::to_string(counts[NorwendPartsCategory::Armor]);
    accessoryCurrentLabel->text = std::to_string(counts[NorwendPartsCategory::Accessory]);
    mainMaxLabel->text = std::to_string(level.mainWeaponSlot);
    subMaxLabel->text = std::to_string(level.subWeaponSlot);
    armorMaxLabel->text = std::to_string(level.armorSlot);
    accessoryMaxLabel->text = std::to_string(level.optionSlot);
    battlePowerLabel->text = AmountText(BattlePowerUtility::GetNorwendBattlePower());
}

void UINorwendExteriorEdit::CreateEvolutionUI() {
    // The old ones go first, even if there is no model now, as they point to parts that may be
    // gone.
    UIUtility::DeleteObjects(evolutionInfos_);
    if (!uiNorwend->cashedNorwendFieldData)
        return;
    for (const auto& part : uiNorwend->cashedNorwendFieldData->NorwendPartsData) {
        const auto owned = ItemInventoryModel::Get().NorwendPartsInventoryDic.Get(part->Serial);
        // Only a part that the player owns and that is still being built up has such a time.
        if (!owned || !owned->EvolutionExpirdAt)
            continue;
        auto& info = *UIUtility::Instantiate(*ObjectPartsUIRoot, evolutionInfo);
        // With the part and the camera the figure can be kept beside the part as the model turns.
        info.TargetObject = part->GetObject();
        info.TargetCamera = uiNorwend->GetCamera();
        info.Set(*owned);
        evolutionInfos_.emplace_back(info);
    }
}

void UINorwendExteriorEdit::OnUpdateNewNorwendParts() {
    // Without the manager the badge stays as it was.
    if (BadgeManager::GetInstance())
        UIUtility::SetVisibleBadge(inventoryNewItemBadgeController, BadgeManager::NewNorwendPartsCount() > 0);
}

// ---- Arrows

void UINorwendExteriorEdit::OnHoldPressUp() {
    // Each call while the button is held turns by kTurn about the model's own axes, so up and down
    // tilt it differently once it has been turned sideways.
    uiNorwend->Turn({-kTurn, 0, 0});
}
void UINorwendExteriorEdit::OnHoldPressDown() {
    uiNorwend->Turn({kTurn, 0, 0});
}
void UINorwendExteriorEdit::OnHoldPressLeft() {
    uiNorwend->Turn({0, kTurn, 0});
}
void UINorwendExteriorEdit::OnHoldPressRight() {
    uiNorwend->Turn({0, -kTurn, 0});
}
