#pragma once
#include "models/equipment/EquipmentInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIItemDataIcon;

// What a piece is worth by itself, and what has been added. All of its runes can be taken away here.
class UIEquipmentBoardEffectDialog : public WindowBase {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    struct Row {
        Bound<Label> value{"value"}, added{"added"};
    };
    GroupList<Row, 9> stats{"stats"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Button> runeRemoveButton{"runeRemoveButton"};

    void SetUp(const Equipment& equipmentInfo, std::uint32_t wearer);

private:
    void OnClickRemoveRune();
    void OnClickClose() { Close(); }
    Handler onClickRemoveRune_{"OnClickRemoveRune", this, &UIEquipmentBoardEffectDialog::OnClickRemoveRune, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipmentBoardEffectDialog::OnClickClose};

    Equipment equipmentInfo_;
    std::uint32_t wearer_ = 0;
};
