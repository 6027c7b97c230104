/*
 * Opens a window of explaining pictures, either on request or once for a tutorial flag. Both ways
 * end in Create, whose callback passes the path on to Initialize, and that turns it into a bundle
 * path for the viewer.
 */
#include "UICommonDescriptionWindow.h"

#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "core/assets/ResourcesPath.h"
#include "engine/ComponentType.h"
#include "models/story/StoryMode.h"
#include "tutorial/TutorialManager.h"
#include "ui/widgets/UIImagesViewer.h"

COMPONENT(UICommonDescriptionWindow);

void UICommonDescriptionWindow::Create(const std::string& scriptObjectPath) {
    WindowManager::CreateAndOpen<UICommonDescriptionWindow>(
        [scriptObjectPath](UICommonDescriptionWindow& window) { window.Initialize(scriptObjectPath); });
}
void UICommonDescriptionWindow::CreateOnce(std::string_view tutorial, const std::string& scriptObjectPath) {
    using Norwend::Zoz::TutorialManager;
    if (TutorialManager::IsTutorialEnd(tutorial) || StoryMode::IsDramaMode)  // whom somebody talks to, reads it later
        return;
    // Marked when the window is opened, not when the player closes it. In drama mode the return
    // above comes first, so the flag stays unset and a later call can still show the pictures.
    TutorialManager::SendTutorialEnd(tutorial);
    Create(scriptObjectPath);
}

void UICommonDescriptionWindow::Initialize(const std::string& scriptObjectPath) {
    imagesViewer->Initialize(Norwend::Zoz::ResourcesPath::GetCommonDescriptionBundlePath(scriptObjectPath), 0);
}
