/*
 * Declares the window for a map's name and picture. SetUp fills in both, but the picture has to be
 * loaded and may come later.
 */
#pragma once
#include "core/assets/ResourcesManager.h"
#include "ui/windows/WindowBase.h"

class Label;

// The ground of a match, as a picture.
class UIColosseumMapInfoWindow : public WindowBase {
public:
    void SetUp(const NorwendData::ColosseumMapData& map);

private:
    void OnClose() { Close(); }
    void OnClickHelp();
    Bound<SceneObject> rootViewObj{"rootViewObj"};
    Bound<Label> mapNameLabel{"mapNameLabel"};
    Handler onClickHelp_{"OnClickHelp", this, &UIColosseumMapInfoWindow::OnClickHelp, Absent};
    BackHandler onClose_{"OnClose", this, &UIColosseumMapInfoWindow::OnClose};
    // The picture made last, kept so that SetUp can delete it before the next.
    Ref<SceneObject> objView_;
    Norwend::Zoz::LoadHandle<Prefab> viewLoad_;
};
