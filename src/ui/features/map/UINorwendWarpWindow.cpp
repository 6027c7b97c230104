/*
 * Asks whether to travel to a warp point and sends the request once that is confirmed. SetUp fills
 * the window and shows either the destination or a message that says why the way is closed. From
 * there OnConfirm leads through WarpPointModel::ConfirmWarp to OnConfirmed, which closes the
 * window and hands the point to the field. The methods share warpPointId_, which ShowDestination
 * sets and Close clears. The favourite mark is redrawn by ShowFavorite whenever the model reports
 * news.
 */
#include "UINorwendWarpWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BlockData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Maps.h"
#include "models/map/AutoMoveModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UINorwendWarpWindow);

void UINorwendWarpWindow::OpenNorwendWarpWindow(std::uint32_t warpPointId, eTitleType titleType,
                                                bool onShowFavoriteButton, const Callback<>& onWarpRequest) {
    // The lambda captures by copy, the callback included, so nothing in it depends on the caller's
    // arguments still being there when the window is ready.
    WindowManager::CreateAndOpen<UINorwendWarpWindow>([=](UINorwendWarpWindow& window) {
        window.SetUp(warpPointId, titleType, onShowFavoriteButton, onWarpRequest);
    });
}

void UINorwendWarpWindow::OnShown() {
    Follow(WarpPointModel::Get().OnRecvFavoriteWarpPointInfo, &UINorwendWarpWindow::OnRecvFavoriteWarpPointInfo);
    Follow(WarpPointModel::Get().OnFavoriteUpdate, &UINorwendWarpWindow::ShowFavorite);
}
void UINorwendWarpWindow::Close() {
    WindowBase::Close();
    warpPointId_ = 0;
}

// ---- Where it leads

void UINorwendWarpWindow::SetUp(std::uint32_t warpPointId, eTitleType titleType, bool onShowFavoriteButton,
                                const Callback<>& onWarpRequest) {
    onWarpRequest_ = onWarpRequest;
    UIUtility::SetActive(favoriteWarpButtonRoot, onShowFavoriteButton && !EventMapTableHelper::IsEventMap(warpPointId));
    const auto block = FieldScene::GetCurrentBlockData();
    // Sets warpPointId_, which ShowFavorite reads next, so the two calls can't change places.
    const bool canGo = ShowDestination(warpPointId, titleType);
    ShowFavorite();
    if (!canGo)
        return;
    // Checked after the destination, so a closed way is still explained when no current block is
    // known.
    if (!block)
        return Close();
    const auto point = WarpPointTableHelper::Get(warpPointId);
    // Both codes have to match: block 5 of area 2 is not block 5 of area 3. When they do, the text
    // from ShowDestination is replaced; it depends on whether a callback was given.
    const bool isHere = point->worldAreaCode == block->areaCode && point->areaBlockId == block->blockId;
    if (isHere)
        warpMessageLabel->text = TextOf(onWarpRequest_ ? "DIC_NORWEND_WARP_IS_NEAR" : "DIC_NORWEND_WARP_IS_HERE");
    UIUtility::SetActive(from, !isHere);
    locationLabel->text = block->blockName.Str();
    // The mark drawn above shows what the model knew already; the answer redraws it through
    // OnRecvFavoriteWarpPointInfo.
    WarpPointModel::Get().RequestFavoriteWarpPostInfo();
}

bool UINorwendWarpWindow::ShowDestination(std::uint32_t warpPointId, eTitleType titleType) {
    warpPointId_ = warpPointId;
    warpMessageLabel->text =
        TextOf(titleType == eTitleType::Auto ? "DIC_NORWEND_WARP_CONFIRM_AUTO" : "DIC_NORWEND_WARP_MESSAGE");
    // The missing facility is named first: a player without it who also lacks the point reads of
    // the device, not of the point.
    const bool hasFacility = NorwendFacilityInstallModel::Get().Granted().IsWarpFacility;
    if (!hasFacility || !WarpPointModel::Get().IsActiveWarpPoint(warpPointId)) {
        ShowMessage(TextOf(hasFacility ? "DIC_MAP_DISABLED_WARP_POINT" : "DIC_MAP_WARP_NEED_DEVICE"));
        return false;
    }
    destinationLabel->text = WarpPointTableHelper::Get(warpPointId)->name.Str();
    warpDiloag->SetActive(true);
    messageDialog->SetActive(false);
    return true;
}
void UINorwendWarpWindow::ShowMessage(const std::string& message) {
    warpDiloag->SetActive(false);
    messageDialog->SetActive(true);
    messageLabel->text = message;
}

// ---- The way there

void UINorwendWarpWindow::OnConfirm() {
    if (UINorwendAlertDuvar::TellIfBattleWaits())
        return;
    WarpPointModel::ConfirmWarp({this, &UINorwendWarpWindow::OnConfirmed});
}
void UINorwendWarpWindow::OnConfirmed(bool mayGo) {
    const auto field = FieldScene::GetInstance();
    // The answer may come after the window was closed, hence the test of IsOpen as well.
    if (!mayGo || !IsOpen())
        return Close();
    // Here the window stays open, and the callback has not been called.
    if (WindowManager::InvalidWarp() || !field)
        return;
    // Copied because Close sets warpPointId_ to 0 before the request goes out.
    const std::uint32_t warpPoint = warpPointId_;
    AutoMoveModel::Get().CancelHabitatAutoMove();
    CallOnce(onWarpRequest_);
    WayBack::Bar(*this);
    Close();
    field->RequestWarp(warpPoint);
}

// ---- Favourites

void UINorwendWarpWindow::OnRecvFavoriteWarpPointInfo() {
    ShowFavorite();
}
void UINorwendWarpWindow::ShowFavorite() {
    const auto& model = WarpPointModel::Get();
    UIUtility::SetActive(favoriteWarpIconObject, model.IsFavorite(warpPointId_));
    UIUtility::SetLabelText(favoriteWarpPointCount, model.GetWarpPointLimitCountString());
}
void UINorwendWarpWindow::OnClickFavoriteButton() {
    auto& model = WarpPointModel::Get();
    // 0 after Close, when there is no point to mark.
    if (!warpPointId_)
        return;
    if (model.IsFavorite(warpPointId_)) {
        model.RequestFavoriteUnRegister(warpPointId_);
    } else if (model.RequestFavoriteRegister(warpPointId_) && favoriteWarpPointTween) {
        // Rewound first, so that each accepted registration plays the tween from its start. The
        // icon itself waits for OnFavoriteUpdate.
        favoriteWarpPointTween->ResetToBeginning();
        favoriteWarpPointTween->PlayForward();
    }
}
