/*
 * Turns three number inputs into console commands that give the player currency. Opening the page
 * fills the inputs from the page's settings; a click then goes through Add, which builds one
 * command from an item code and the text of the matching input, sends it and closes the window.
 */
#include "UIDebugPageBase.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"

// More money, of all three kinds.
class UIDebugAddStone : public UIDebugPageBase {
private:
    void OnOpen() override;
    // The code needs 64 bits: 13'000'000'000 is beyond 4'294'967'295, the highest value 32 bits
    // can hold.
    void Add(std::uint64_t itemCode, const InputField& count);
    void OnClickAddFreeStone() { Add(13'000'000'000, *freeStoneNumberInput); }
    void OnClickAddGold() { Add(kGold, *goldNumberInput); }
    void OnClickAddCrystal() { Add(kCrystal, *crystalNumberInput); }

    Bound<InputField> freeStoneNumberInput{"freeStoneNumberInput"}, goldNumberInput{"goldNumberInput"},
        crystalNumberInput{"crystalNumberInput"};
    Setting<int> defaultFreeStoneNumber{"defaultFreeStoneNumber"}, defaultGoldNumber{"defaultGoldNumber"},
        defaultCrystalNumber{"defaultCrystalNumber"};
    using Me = UIDebugAddStone;
    Handler onClickAddFreeStone_{"OnClickAddFreeStone", this, &Me::OnClickAddFreeStone};
    Handler onClickAddGold_{"OnClickAddGold", this, &Me::OnClickAddGold};
    Handler onClickAddCrystal_{"OnClickAddCrystal", this, &Me::OnClickAddCrystal};
};
COMPONENT(UIDebugAddStone);

// Runs at each opening, so a number typed earlier gives way to the default again.
void UIDebugAddStone::OnOpen() {
    freeStoneNumberInput->SetValue(std::to_string(defaultFreeStoneNumber));
    goldNumberInput->SetValue(std::to_string(defaultGoldNumber));
    crystalNumberInput->SetValue(std::to_string(defaultCrystalNumber));
}
void UIDebugAddStone::Add(std::uint64_t itemCode, const InputField& count) {
    // The count goes in as the input's text: with 500 typed for free stones the command is "item
    // get 13000000000 500".
    DebugManager::SendDebugCommand(FormatText("item get {0} {1}", itemCode, count.Value()));
    CloseWindow();
}
