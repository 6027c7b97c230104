#pragma once
#include "core/NorwendBehaviour.h"
#include "models/Answer.h"
#include "models/inventory/StackItemInventoryInfo.h"

class Button;
class Label;
class Table;
class UIContinuousUseWindow;
class UIIcon;
class UIRarityStarsTable;

// One way to get stamina or mana back: an item that the player has, or stones. It asks and uses by itself.
class UIRecoveryItemSelectCell : public NorwendBehaviour {
public:
    using Item = Shared<Norwend::Models::StackItemInventoryInfo>;
    std::uint32_t UseCountLimit = 0;  // how often it may still be used

    // `targetSerial`: the character whose stamina it is; 0 for mana.
    void Set(const Item& info, std::uint32_t useCountLimit, std::uint32_t targetSerial);
    // `recoveryItemType`: an enum_stackeditem_effect_type.
    void SetStone(std::uint32_t recoveryItemType, std::uint32_t useCountLimit, std::uint32_t targetSerial);
    void UpdateItem(const Item& info);  // its number has changed
    void UpdateStoneButton();           // the stamina has changed
    std::uint64_t ItemCode() const { return code_; }

    // All ways in a table: stones first, then what the player has. A row stays as long as its window is open, since
    // the player's questions belong to it.
    static void ShowRows(std::vector<Ref<UIRecoveryItemSelectCell>>& rows, Table& table,
                         Template<UIRecoveryItemSelectCell>& cell, std::uint32_t recoveryItemType,
                         std::uint32_t useCountLimit, std::uint32_t targetSerial);

private:
    void Show(const NorwendData::StackItem& row, bool isStone);
    bool IsStamina() const;
    bool IsMana() const;
    std::uint32_t StoneCost() const;
    void TellLimit() const;
    void UseItem(std::uint32_t count);
    void onTapUseMagicalStone();  // the player has agreed to the price, and has as many
    Routine Use(Norwend::Models::Answer answer);
    void CloseUseItemWindow(const UIContinuousUseWindow& window);
    void OnClickUse() { UseItem(1); }
    void OnClickContinuousUse();
    void OnClickUseStone();

    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"}, countLabel{"countLabel"};
    Bound<UIIcon> icon{"icon"};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"};
    Bound<Button> itemUseBtn{"itemUseBtn"}, itemContinuousUseBtn{"itemContinuousUseBtn"}, stoneUseBtn{"stoneUseBtn"};
    Bound<Label> stoneBtnCountLabel{"stoneBtnCountLabel", Absent};
    using Me = UIRecoveryItemSelectCell;
    Handler onClickUse_{"OnClickUse", this, &Me::OnClickUse, Absent};
    Handler onClickContinuousUse_{"OnClickContinuousUse", this, &Me::OnClickContinuousUse, Absent};
    Handler onClickUseStone_{"OnClickUseStone", this, &Me::OnClickUseStone, Absent};

    Item stackItemInventoryInfo;
    std::uint64_t code_ = 0;
    std::uint32_t recoveryItemType = 0, targetSerial = 0;
};
