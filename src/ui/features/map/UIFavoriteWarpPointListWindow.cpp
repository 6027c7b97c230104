/*
 * Shows the player's favourite warp posts as a list of cells and lets him warp, unregister or
 * reorder them. The posts come from WarpPointModel: opening the window or pressing the edit button
 * asks for them, and OnRecvFavoriteWarpPoint replaces the window's copy and rebuilds the cells. A
 * move in edit mode changes that copy first and then sends the new order numbers. A star clicked
 * in a cell goes straight to the model, whose OnFavoriteUpdate renews only the count.
 */
#include "UIFavoriteWarpPointListWindow.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFavoriteWarpPointItemCell);
COMPONENT(UIFavoriteWarpPointListWindow);

// ---- One of them

void UIFavoriteWarpPointItemCell::Setup(const NorwendData::WarpPointData& warpPoint, std::size_t place,
                                        std::size_t listLength, bool isEdited) {
    warpPointCode_ = warpPoint.id;
    place_ = place;
    warpPointNameLabel->text = warpPoint.name.Str();
    EditModeRoot->SetActive(isEdited);
    WarpModeRoot->SetActive(!isEdited);
    // With three posts, place 0 has only the lower button and place 2 only the upper one, so no
    // click can ask for a place outside the list.
    upperButtonObject->SetActive(place != 0);
    lowerButtonObject->SetActive(place + 1 < listLength);
    ShowStar();
}
void UIFavoriteWarpPointItemCell::ShowStar() {
    favoriteIconSprite->spriteName = WarpPointModel::Get().IsFavorite(warpPointCode_) ? "fav_star" : "notfav_star";
}
void UIFavoriteWarpPointItemCell::OnClickWarp() {
    UINorwendWarpWindow::OpenNorwendWarpWindow(warpPointCode_, UINorwendWarpWindow::eTitleType::Normal, false);
}

// It stays in the list, so that the player may take it back.
void UIFavoriteWarpPointItemCell::OnClickFavoriteButton() {
    if (!WarpPointModel::Get().IsFavorite(warpPointCode_))
        return SwitchFavoriteStatus();
    CommonDialogManager::Open_TwoEditedText(
        FormatText(TextOf("DIC_FAVORITE_POST_UNREGISTER_FORMAT"), warpPointNameLabel->text.Get()),
        TextOf("DIC_FAVORITE_POST_UNREGISTER_CONFIRM"), TextOf("DIC_CMN_CANCEL"),
        {this, &UIFavoriteWarpPointItemCell::SwitchFavoriteStatus});
}
void UIFavoriteWarpPointItemCell::SwitchFavoriteStatus() {
    auto& model = WarpPointModel::Get();
    // The state is read at the time of the call, so the request still fits if it changed while the
    // dialog stood open.
    if (model.IsFavorite(warpPointCode_))
        model.RequestFavoriteUnRegister(warpPointCode_);
    else
        model.RequestFavoriteRegister(warpPointCode_);
    ShowStar();
}

// ---- All

void UIFavoriteWarpPointListWindow::Open() {
    isFresh_ = true;
    WindowBase::Open();
    // The flag is cleared before the rebuild because CreateFavoriteCellList reads it. Until a new
    // answer comes, the cells show the posts from last time.
    if (std::exchange(isEdited_, false))  // he has left it while he changed their order
        CreateFavoriteCellList();
    if (NetworkManager::ExistSender())  // else the player hears of it anyway
        WarpPointModel::Get().RequestFavoriteWarpPostInfo();
}
void UIFavoriteWarpPointListWindow::OnShown() {
    auto& model = WarpPointModel::Get();
    Follow(model.OnRecvFavoriteWarpPointInfo, &UIFavoriteWarpPointListWindow::OnRecvFavoriteWarpPoint);
    Follow(model.OnFavoriteUpdate, &UIFavoriteWarpPointListWindow::UpdateMolecularLabel);
}
void UIFavoriteWarpPointListWindow::OnRecvFavoriteWarpPoint(const Favorites& favorites) {
    favoriteWarpDataDic_ = favorites;
    CreateFavoriteCellList();
    if (std::exchange(isFresh_, false))
        cellScrollView->ResetPosition();
}
void UIFavoriteWarpPointListWindow::CreateFavoriteCellList() {
    // Counting here makes each cell's place the index of its post, which OnEditCellPos relies on.
    std::size_t place = 0;
    cells_.Show(cellTable, cellTemplate, favoriteWarpDataDic_, [&](UIFavoriteWarpPointItemCell& cell, const auto& one) {
        cell.Setup(*one.second, place++, favoriteWarpDataDic_.size(), isEdited_);
        cell.OnEditCellPos = {this, &UIFavoriteWarpPointListWindow::OnEditCellPos};
    });
    noExistWarpPointObject->SetActive(favoriteWarpDataDic_.empty());
    orderButton->SetActive(!isEdited_ && favoriteWarpDataDic_.size() > 1);
    doneButton->SetActive(isEdited_);
    limitFavoriteWarpPointDenominatorLabel->text =
        FormatText(TextOf("DIC_CMN_MAX_FORMAT"), GameSettingsHelper::FavoriteNorwendWarpPostLimit());
    UpdateMolecularLabel();
}
void UIFavoriteWarpPointListWindow::UpdateMolecularLabel() {
    // Read from the model and not from the list, where an unregistered post may still have its
    // cell.
    limitFavoriteWarpPointMolecularLabel->text = std::to_string(WarpPointModel::Get().FavoriteWarpPointCount());
}

void UIFavoriteWarpPointListWindow::OnClickEditButton() {
    // Cells and buttons keep their old mode until the answer to this request rebuilds the list.
    isEdited_ = !isEdited_;
    WarpPointModel::Get().RequestFavoriteWarpPostInfo();
}
// The server's numbers may have gaps and doubles: whoever hasn't that of his place gets it. Who is no favourite any
// more has none.
void UIFavoriteWarpPointListWindow::OnEditCellPos(std::size_t from, std::size_t to) {
    auto& posts = favoriteWarpDataDic_;
    if (from >= posts.size() || to >= posts.size())
        return;
    // Number and post move together, so the loop then sets the numbers right. Numbers 0, 3, 7 with
    // the first two swapped read 3, 0, 7: all three differ from their places 0, 1, 2, and up to
    // three requests go out.
    std::swap(posts[from], posts[to]);
    // The exchange stands first in the condition, so a post that is no favourite any more gets its
    // number corrected too and only its request is left out.
    for (std::uint32_t place = 0; place < posts.size(); ++place)
        if (std::exchange(posts[place].first, place) != place &&
            WarpPointModel::Get().IsFavorite(posts[place].second->id))
            WarpPointModel::Get().RequestFavoriteWarpPostChangeOrderNum(posts[place].second->id, place);
    CreateFavoriteCellList();
}
