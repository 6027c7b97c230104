#pragma once
#include "WindowBase.h"
#include "masterdata/Forward.h"

class Label;
class UIItemDataIcon;

namespace NorwendData {
struct NorwendFacilityData;
}

// A facility can be used from now on.
class UIUnlockMessageWindow : public WindowBase {
public:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"}, messageLabel{"messageLabel"}, itemDetailLabel{"itemDetailLabel"};
    void Set(const NorwendData::NorwendFacilityData& itemData, const std::string& name, const std::string& text);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIUnlockMessageWindow::OnClickClose};
};
