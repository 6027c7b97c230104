#pragma once
#include "ui/windows/WindowBase.h"

// Once: there is no room for more beasts, and the menu leads to what helps.
class UIMonsterInventoryFullWindow : public WindowBase {
public:
    void Close() override;

private:
    void OnClickOpenFacility();
    void OnClickClose() { Close(); }
    using Me = UIMonsterInventoryFullWindow;
    Handler onOpenFacility_{"OnClickOpenFacility", this, &Me::OnClickOpenFacility, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
};
