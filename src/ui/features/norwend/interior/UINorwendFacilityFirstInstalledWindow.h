#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;

// What a facility is good for, told when it first stands aboard.
class UINorwendFacilityFirstInstalledWindow : public WindowBase {
public:
    static void Show(const NorwendData::NorwendFacilityData& data);  // nothing where it has no message

private:
    void Setup(const NorwendData::NorwendFacilityData& data);
    void OnClickButton() { Close(); }
    Bound<Label> messageLabel{"messageLabel"};
    BackHandler onClickButton_{"OnClickButton", this, &UINorwendFacilityFirstInstalledWindow::OnClickButton};
    WhileShown screen_{this, {WindowIndex::FieldMenu}};
};
