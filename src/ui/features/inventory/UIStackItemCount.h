#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/ItemInventoryModel.h"
#include "world/effects/HeldEffect.h"

class Label;
class ProgressBar;
class Tween;
class UIIcon;

// How much the player has of a currency. It counts up or down whenever that changes:
//
//     goldInfo->SetStackItemToken(enum_item_code_token::gold);
class UIStackItemCount : public NorwendBehaviour {
public:
    Bound<Label> stackItemCountLabel{"stackItemCountLabel"};
    Bound<UIIcon> stackItemIcon{"stackItemIcon", Absent};
    Bound<ProgressBar> progressBar{"progressBar", Absent};  // how full its warehouse is
    Bound<Label> addValue{"addValue", Absent};              // the last change
    Bound<Tween> addValueTween{"addValueTween", Absent};
    Setting<float> totalSec{"totalSec", 1};  // that a change takes to be counted
    Setting<Color> normalColor{"normalColor", Color::White()}, maxColor{"maxColor", {1, 0, 0, 1}};

    int StackItemToken() const { return stackItemToken; }
    void SetStackItemToken(int token);  // an enum_item_code_token
    virtual void DisplayUpdate(bool animate);
    void PlayEffectToSprite(int effectId);  // once, on its picture

private:
    using Model = Norwend::Models::ItemInventoryModel;
    using Items = Model::List<Norwend::Models::StackItemInventoryInfo>;

    void OnShown() override;
    void OnHidden() override;
    void OnUpdateStackItemInventoryInfo();
    void OnUpdateFacilityInstall() { DisplayUpdate(false); }
    Routine DisplayUpdateProcess(std::uint32_t startVal, std::uint32_t endVal);
    void ShowPicture();
    void Show(std::uint32_t amount);
    std::optional<std::uint32_t> Limit() const;  // of the warehouse; none: there isn't any
    void OnClickGoldPlus();
    void OnClickAddStone();

    Setting<int> stackItemToken{"stackItemToken"};
    std::uint32_t nowValue = 0;
    RoutineHandle routine;
    HeldEffect effect;
    Handler onClickGoldPlus_{"OnClickGoldPlus", this, &UIStackItemCount::OnClickGoldPlus, Absent};
    Handler onClickAddStone_{"OnClickAddStone", this, &UIStackItemCount::OnClickAddStone, Absent};
};

// The same for premium stones, which are never counted slowly.
class UIStoneCount : public UIStackItemCount {
public:
    void DisplayUpdate(bool animate) override;
};
