#pragma once
#include "ui/windows/WindowBase.h"

class UIImagesViewer;

// Pictures that explain a facility, page by page.
class UINorwendFacilityDescriptionWindow : public WindowBase {
public:
    Bound<UIImagesViewer> imagesViewer{"imagesViewer"};
    static void Create(std::uint64_t bundleId, const Callback<>& onCloseButtonAction);  // once, when it has closed
    void Initialize(std::uint64_t bundleId);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UINorwendFacilityDescriptionWindow::OnClickClose};
};
