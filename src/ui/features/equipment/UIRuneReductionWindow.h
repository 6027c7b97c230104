#pragma once
#include <map>

#include "ui/windows/WindowBase.h"

class UIItemCountList;

// The runes that came back from an equipment.
class UIRuneReductionWindow : public WindowBase {
public:
    Bound<UIItemCountList> runes{"runes"};
    void Setup(const std::map<std::uint64_t, std::uint32_t>& itemDic);  // counts by code

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIRuneReductionWindow::OnClickClose};
};
