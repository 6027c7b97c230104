#pragma once
#include "UIItemSynthesisMaterialCell.h"

class Label;

// A place for equipment that is used up. Some can't be filled yet.
class UIEquipmentSynthesisMaterialCell : public UIItemSynthesisMaterialCell {
public:
    bool IsEditable() const { return isEditable_; }
    void SetEditable(bool isEditable);

private:
    Bound<SceneObject> disableFilterObject{"disableFilterObject"};
    Bound<Button> place{"place", Absent};
    bool isEditable_ = true;
};

// What may come out of a synthesis, how likely it is, and which of several pieces the player wishes for. A touch leads
// to them, or drops the wish.
class UIEquipmentSynthesisSelectResultCell : public NorwendBehaviour {
public:
    using Item = NorwendData::INorwendItemData;
    struct Outcome {
        std::uint64_t GroupId = 0;
        std::int32_t TargetRarity = 0;
        std::uint32_t Probability = 0;                    // in percent
        bool IsRandom = false;                            // nothing can be wished for
        std::optional<std::uint32_t> PartsCategory = {};  // of parts of the Norwend
    };
    Callback<> OnUpdateResultCellNotify;  // the player has changed his mind

    void Show(const Outcome& outcome);
    void Clear();
    void Setup(const Item& item);  // what he wishes for; empty: nothing
    const Item& ItemData() const { return item_; }
    const Outcome& Expected() const { return outcome_; }
    bool IsReady() const { return item_ || !outcome_.Probability || outcome_.IsRandom; }

private:
    bool IsPossible() const { return outcome_.GroupId && outcome_.TargetRarity && outcome_.Probability; }
    void OnClickIcon();
    void OnSelectItem(const Item& item);

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> itemTypeDescription{"itemTypeDescription"}, probabilityLabel{"probabilityLabel"};
    Bound<SceneObject> disableFilterObject{"disableFilterObject"}, itemInfoRootObject{"itemInfoRootObject"},
        randomIconObject{"randomIconObject"};
    Handler onClickIcon_{"OnClickIcon", this, &UIEquipmentSynthesisSelectResultCell::OnClickIcon, Absent};
    Item item_;
    Outcome outcome_;
};
