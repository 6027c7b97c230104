/*
 * Declares a page with three number inputs and a button for each, all of which end in Add with
 * their own item code. The inputs have defaults that come from settings, and OnOpen is the place
 * where the page prepares itself.
 */
#pragma once
#include "UIDebugPageBase.h"

// More money, of all three kinds.
class UIDebugAddStone : public UIDebugPageBase {
private:
    void OnOpen() override;
    // Takes the input itself and not a number, so the three callers need no parsing. The codes
    // exceed 32 bits, hence the wide type.
    void Add(std::uint64_t itemCode, const InputField& count);
    void OnClickAddFreeStone() { Add(13'000'000'000, *freeStoneNumberInput); }
    void OnClickAddGold() { Add(10'000'000'000, *goldNumberInput); }
    void OnClickAddCrystal() { Add(11'000'000'000, *crystalNumberInput); }

    Bound<InputField> freeStoneNumberInput{"freeStoneNumberInput"}, goldNumberInput{"goldNumberInput"},
        crystalNumberInput{"crystalNumberInput"};
    Setting<int> defaultFreeStoneNumber{"defaultFreeStoneNumber"}, defaultGoldNumber{"defaultGoldNumber"},
        defaultCrystalNumber{"defaultCrystalNumber"};
    using Me = UIDebugAddStone;
    Handler onClickAddFreeStone_{"OnClickAddFreeStone", this, &Me::OnClickAddFreeStone};
    Handler onClickAddGold_{"OnClickAddGold", this, &Me::OnClickAddGold};
    Handler onClickAddCrystal_{"OnClickAddCrystal", this, &Me::OnClickAddCrystal};
};
