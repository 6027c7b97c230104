#include "UIFavoriteWarpPointListWindow.h"

#include <algorithm>

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/Records.h"
#include "masterdata/TextOf.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFavoriteWarpPointItemCell);
COMPONENT(UIFavoriteWarpPointListWindow);

// ---- One of them

void UIFavoriteWarpPointItemCell::Setup(const NorwendData::WarpPointData& warpPoint, std::uint32_t orderNum,
                                        std::size_t listLength, bool isEdited) {
    warpPointCode_ = warpPoint.id;
    cellListOrderNum_ = orderNum;
    warpPointNameLabel->text = warpPoint.name.Str();
    EditModeRoot->SetActive(isEdited);
    WarpModeRoot->SetActive(!isEdited);
    upperButtonObject->SetActive(orderNum != 0);
    lowerButtonObject->SetActive(orderNum + 1 < listLength);
    favoriteIconSprite->spriteName = "fav_star";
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
    if (model.IsFavorite(warpPointCode_))
        model.RequestFavoriteUnRegister(warpPointCode_);
    else
        model.RequestFavoriteRegister(warpPointCode_);
    favoriteIconSprite->spriteName = model.IsFavorite(warpPointCode_) ? "fav_star" : "notfav_star";
}

// ---- All

void UIFavoriteWarpPointListWindow::Open() {
    isEdited_ = false;
    WindowBase::Open();
    if (NetworkManager::ExistSender())  // else the player hears of it anyway
        WarpPointModel::Get().RequestFavoriteWarpPostInfo();
}
void UIFavoriteWarpPointListWindow::OnShown() {
    auto& model = WarpPointModel::Get();
    Follow(model.OnRecvFavoriteWarpPointInfo, &UIFavoriteWarpPointListWindow::OnRecvFavoriteWarpPoint);
    Follow(model.OnFavoriteUpdate, &UIFavoriteWarpPointListWindow::UpdateMolecularLabel);
}
void UIFavoriteWarpPointListWindow::OnRecvFavoriteWarpPoint(const Favorites& favorites) {
    favoriteWarpDataDic_.assign(favorites.begin(), favorites.end());
    CreateFavoriteCellList();
    cellScrollView->ResetPosition();
}
void UIFavoriteWarpPointListWindow::CreateFavoriteCellList() {
    UIUtility::DeleteObjects(cells_);
    for (const auto& [orderNum, point] : favoriteWarpDataDic_) {
        auto& cell = *UIUtility::Instantiate(cellTable, cellTemplate);
        cell.GetObject().SetActive(true);
        cell.Setup(*point, orderNum, favoriteWarpDataDic_.size(), isEdited_);
        cell.OnEditCellPos = {this, &UIFavoriteWarpPointListWindow::OnEditCellPos};
        cells_.emplace_back(cell);
    }
    noExistWarpPointObject->SetActive(cells_.empty());
    limitFavoriteWarpPointDenominatorLabel->text =
        FormatText(TextOf("DIC_CMN_MAX_FORMAT"), GameSettingsHelper::FavoriteNorwendWarpPostLimit());
    UpdateMolecularLabel();
}
void UIFavoriteWarpPointListWindow::UpdateMolecularLabel() {
    limitFavoriteWarpPointMolecularLabel->text = std::to_string(WarpPointModel::Get().FavoriteWarpPointCount());
}

void UIFavoriteWarpPointListWindow::OnClickEditButton() {
    isEdited_ = !isEdited_;
    WarpPointModel::Get().RequestFavoriteWarpPostInfo();
}
void UIFavoriteWarpPointListWindow::OnEditCellPos(std::uint32_t from, std::uint32_t to) {
    const auto at = [this](std::uint32_t place) {
        return std::find_if(favoriteWarpDataDic_.begin(), favoriteWarpDataDic_.end(),
                            [=](const auto& entry) { return entry.first == place; });
    };
    const auto moved = at(from), other = at(to), none = favoriteWarpDataDic_.end();
    if (moved == none || other == none)
        return;
    std::swap(moved->second, other->second);
    for (const auto& entry : {*moved, *other})
        WarpPointModel::Get().RequestFavoriteWarpPostChangeOrderNum(entry.second->id, entry.first);
    CreateFavoriteCellList();
}
