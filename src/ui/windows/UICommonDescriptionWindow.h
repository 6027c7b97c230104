/*
 * Declares a window that hands its pictures to a UIImagesViewer; callers use the static openers,
 * which fill the window through Initialize.
 */
#pragma once
#include "WindowBase.h"

class UIImagesViewer;

// Pictures that explain a feature, page by page.
class UICommonDescriptionWindow : public WindowBase {
public:
    Bound<UIImagesViewer> imagesViewer{"imagesViewer"};
    static void Create(const std::string& scriptObjectPath);
    static void CreateOnce(std::string_view tutorial, const std::string& scriptObjectPath);  // a UserFlagKey
    // Takes the same path as Create, not a finished bundle path: the prefix is added inside.
    void Initialize(const std::string& scriptObjectPath);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UICommonDescriptionWindow::OnClickClose};
};
