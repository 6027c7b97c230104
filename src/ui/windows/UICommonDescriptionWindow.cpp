#include "UICommonDescriptionWindow.h"

#include "WindowManager.h"
#include "core/assets/ResourcesPath.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIImagesViewer.h"

COMPONENT(UICommonDescriptionWindow);

void UICommonDescriptionWindow::Create(const std::string& scriptObjectPath) {
    WindowManager::CreateAndOpen<UICommonDescriptionWindow>(
        WindowIndex::CommonDescriptionWindow, {},
        [scriptObjectPath](UICommonDescriptionWindow& window) { window.Initialize(scriptObjectPath); });
}

void UICommonDescriptionWindow::Initialize(const std::string& scriptObjectPath) {
    imagesViewer->Initialize(Norwend::Zoz::ResourcesPath::GetCommonDescriptionBundlePath(scriptObjectPath), 0);
}
