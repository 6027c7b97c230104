#pragma once
#include "engine/Ptr.h"
#include "ui/windows/WindowBase.h"

class UIAnimaEnhanceValues;

namespace Norwend::Models {
class CharacterInventoryInfo;
}

// What the last enhancement has made of a character, compared with what he has kept of the time before.
class UIAnimaEnhanceResultWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    static void OpenFor(const Shared<Character>& character);

private:
    void Setup(const Character& character);
    void OnClickClose() { Close(); }

    Bound<UIAnimaEnhanceValues> values{"values"};
    BackHandler onClickClose_{"OnClickClose", this, &UIAnimaEnhanceResultWindow::OnClickClose};
};
