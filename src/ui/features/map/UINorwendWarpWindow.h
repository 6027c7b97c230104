/*
 * Declares the window that confirms a warp, together with its static opener. Callers go through
 * OpenNorwendWarpWindow, which creates the window and then calls SetUp on it; the handlers take
 * over from there.
 */
#pragma once
#include "models/map/WarpPointModel.h"
#include "ui/windows/WindowBase.h"

class Label;
class Tween;

// Offers to travel to a place at once. Where that isn't possible, it says why.
class UINorwendWarpWindow : public WindowBase {
public:
    enum class eTitleType { Normal, Auto };  // Auto: on the way to a quest
    static void OpenNorwendWarpWindow(std::uint32_t warpPointId, eTitleType titleType, bool onShowFavoriteButton,
                                      const Callback<>& onWarpRequest = {});

    // Virtual, so a derived window can prepare itself differently. It has to run before the window
    // is of use, as it sets the point and the callback.
    virtual void SetUp(std::uint32_t warpPointId, eTitleType titleType, bool onShowFavoriteButton,
                       const Callback<>& onWarpRequest);
    void Close() override;

protected:
    bool ShowDestination(std::uint32_t warpPointId, eTitleType titleType);  // false: nobody can go there
    void ShowMessage(const std::string& message);

private:
    void OnShown() override;
    void OnRecvFavoriteWarpPointInfo();
    void ShowFavorite();
    void OnClickFavoriteButton();
    void OnConfirm();
    void OnConfirmed(bool mayGo);
    void OnCancel() { Close(); }

    Bound<Label> locationLabel{"locationLabel"}, destinationLabel{"destinationLabel"}, messageLabel{"messageLabel"},
        warpMessageLabel{"warpMessageLabel"};
    // One of the two is active at a time: the first with the destination, the second with the
    // reason against it.
    Bound<SceneObject> warpDiloag{"warpDiloag"}, messageDialog{"messageDialog"};
    Bound<SceneObject> from{"from", Absent};
    Bound<SceneObject> favoriteWarpButtonRoot{"favoriteWarpButtonRoot", Absent},
        favoriteWarpIconObject{"favoriteWarpIconObject", Absent};
    Bound<Label> favoriteWarpPointCount{"favoriteWarpPointCount", Absent};
    Bound<Tween> favoriteWarpPointTween{"favoriteWarpPointTween", Absent};
    Handler onConfirm_{"OnConfirm", this, &UINorwendWarpWindow::OnConfirm, Absent},
        onFavorite_{"OnClickFavoriteButton", this, &UINorwendWarpWindow::OnClickFavoriteButton, Absent};
    BackHandler onCancel_{"OnCancel", this, &UINorwendWarpWindow::OnCancel};
    // 0 before SetUp and after Close; OnClickFavoriteButton does nothing then.
    std::uint32_t warpPointId_ = 0;
    // May be empty. Whether it is also picks the text for a player who is at the destination
    // already.
    Callback<> onWarpRequest_;
};
