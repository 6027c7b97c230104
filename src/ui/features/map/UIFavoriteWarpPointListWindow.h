/*
 * Declares the window that lists the player's favourite warp posts and the cell that shows one of
 * them. A cell handles its own warp and star clicks, but reports a move to the window as two
 * places, because the window alone holds the order.
 */
#pragma once
#include "models/map/WarpPointModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Sprite;

// A favourite post: the way there, or its place in the list.
class UIFavoriteWarpPointItemCell : public NorwendBehaviour {
public:
    // Both are indices into the window's list, the cell's own place first.
    Callback<std::size_t, std::size_t> OnEditCellPos;  // from one place to another
    void Setup(const NorwendData::WarpPointData& warpPoint, std::size_t place, std::size_t listLength, bool isEdited);

private:
    void OnClickWarp();
    void OnClickFavoriteButton();
    void SwitchFavoriteStatus();
    void ShowStar();
    // The places are unsigned, so at place 0 this would wrap to a huge number. Setup hides the
    // button there, and the window drops any index beyond its list.
    void OnClickEditUpper() { OnEditCellPos(place_, place_ - 1); }
    void OnClickEditLower() { OnEditCellPos(place_, place_ + 1); }

    Bound<SceneObject> EditModeRoot{"EditModeRoot"}, WarpModeRoot{"WarpModeRoot"},
        upperButtonObject{"upperButtonObject"}, lowerButtonObject{"lowerButtonObject"};
    Bound<Sprite> favoriteIconSprite{"favoriteIconSprite"};
    Bound<Label> warpPointNameLabel{"warpPointNameLabel"};
    using Me = UIFavoriteWarpPointItemCell;
    Handler onWarp_{"OnClickWarp", this, &Me::OnClickWarp, Absent},
        onFavorite_{"OnClickFavoriteButton", this, &Me::OnClickFavoriteButton, Absent},
        onUpper_{"OnClickEditUpper", this, &Me::OnClickEditUpper, Absent},
        onLower_{"OnClickEditLower", this, &Me::OnClickEditLower, Absent};
    std::uint32_t warpPointCode_ = 0;
    // Holds only until the order changes, which is why the window rebuilds its cells after a move.
    std::size_t place_ = 0;
};

// The player's favourite posts, in his own order.
class UIFavoriteWarpPointListWindow : public WindowBase {
public:
    void Open() override;

private:
    using Favorites = Norwend::Models::WarpPointModel::Favorites;
    void OnShown() override;
    void OnRecvFavoriteWarpPoint(const Favorites& favorites);
    void CreateFavoriteCellList();
    void UpdateMolecularLabel();
    void OnEditCellPos(std::size_t from, std::size_t to);
    void OnClickEditButton();
    void OnClickClose() { Close(); }

    Template<UIFavoriteWarpPointItemCell> cellTemplate{"cellTemplate"};
    Bound<Label> limitFavoriteWarpPointMolecularLabel{"limitFavoriteWarpPointMolecularLabel"},
        limitFavoriteWarpPointDenominatorLabel{"limitFavoriteWarpPointDenominatorLabel"};
    Bound<ScrollView> cellScrollView{"cellScrollView"};
    Bound<SceneObject> cellTable{"cellTable"}, noExistWarpPointObject{"noExistWarpPointObject"},
        orderButton{"orderButton"}, doneButton{"doneButton"};
    Handler onEdit_{"OnClickEditButton", this, &UIFavoriteWarpPointListWindow::OnClickEditButton};
    BackHandler onClose_{"OnClickClose", this, &UIFavoriteWarpPointListWindow::OnClickClose};
    // Pairs of order number and post, in the order shown. Moves are made in this copy, and the
    // next list received replaces it.
    Favorites favoriteWarpDataDic_;
    CellList<UIFavoriteWarpPointItemCell> cells_;
    // Reaches the cells only through Setup, so a change shows once the list is rebuilt.
    bool isEdited_ = false;
    bool isFresh_ = true;  // nobody has scrolled it yet
};
