/*
 * Opens a window with a facility's first-install message, run through the text analysis, or opens
 * nothing if the row has none.
 */
#include "UINorwendFacilityFirstInstalledWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendFacilityData.h"
#include "models/UITextAnalysis.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendFacilityFirstInstalledWindow);

void UINorwendFacilityFirstInstalledWindow::Show(const NorwendData::NorwendFacilityData& data) {
    using Window = UINorwendFacilityFirstInstalledWindow;
    // The row is captured by value, so Setup doesn't depend on how long the caller's reference
    // lives.
    if (!data.firstInstalledMessage.IsEmpty())
        WindowManager::CreateAndOpen<Window>([data](Window& window) { window.Setup(data); });
}
void UINorwendFacilityFirstInstalledWindow::Setup(const NorwendData::NorwendFacilityData& data) {
    messageLabel->text = UITextAnalysis::Analysis(data.firstInstalledMessage.Str());
}
