/*
 * Binds three titles, three descriptions and three buttons to the fixed levels 1 to 3. Each of
 * these buttons hands its number to Choose, while OnClickClose leaves the stored level as it was.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// The player chooses how much help he wants in battles between Norwends, with one tap.
class UINorwendBattleAssistantWindow : public WindowBase {
public:
    void Open() override;

private:
    // The level is also the table id that Open uses, so the buttons have to follow the order of
    // titles: Advanced passes 3 and belongs to titles[2].
    void Choose(std::int32_t level);
    void OnClickBeginner() { Choose(1); }
    void OnClickIntermediate() { Choose(2); }
    void OnClickAdvanced() { Choose(3); }
    void OnClickClose() { Close(); }

    BoundList<Label> titles{"titles", 3}, descriptions{"descriptions", 3};
    Handler onClickBeginner_{"OnClickBeginner", this, &UINorwendBattleAssistantWindow::OnClickBeginner},
        onClickIntermediate_{"OnClickIntermediate", this, &UINorwendBattleAssistantWindow::OnClickIntermediate},
        onClickAdvanced_{"OnClickAdvanced", this, &UINorwendBattleAssistantWindow::OnClickAdvanced};
    BackHandler onClickClose_{"OnClickClose", this, &UINorwendBattleAssistantWindow::OnClickClose};
};
