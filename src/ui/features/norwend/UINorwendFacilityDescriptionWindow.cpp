/*
 * Opens a window with the pictures of one facility and tells the caller when it closes. Create is
 * the way in: Initialize turns the bundle id into a path for the viewer, and the caller's callback
 * then goes into ActionOnClosed.
 */
#include "UINorwendFacilityDescriptionWindow.h"

#include "core/assets/ResourcesPath.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIImagesViewer.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendFacilityDescriptionWindow);

void UINorwendFacilityDescriptionWindow::Create(std::uint64_t bundleId, const Callback<>& onCloseButtonAction) {
    using Window = UINorwendFacilityDescriptionWindow;
    // Both arguments are captured by copy, so the action does not depend on the caller's
    // reference.
    WindowManager::CreateAndOpen<Window>([bundleId, onCloseButtonAction](Window& window) {
        window.Initialize(bundleId);
        window.ActionOnClosed = {&window, [onCloseButtonAction](WindowBase& closed) {
                                     closed.ActionOnClosed = {};
                                     onCloseButtonAction();
                                 }};
    });
}

void UINorwendFacilityDescriptionWindow::Initialize(std::uint64_t bundleId) {
    imagesViewer->Initialize(Norwend::Zoz::ResourcesPath::GetNorwendFacilityDescriptionBundlePath(bundleId), 0);
}
