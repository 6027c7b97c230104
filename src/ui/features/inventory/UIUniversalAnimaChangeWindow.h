#pragma once
#include "masterdata/Views.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UICountChooser;
class UIItemDataIcon;

// Anima that stand for those of anybody, and how many of them are given away.
class UIUniversalAnimaItemCell : public NorwendBehaviour {
public:
    using Item = Norwend::Models::StackItemInventoryInfo;
    void SetUp(const Item& item, int count, const Callback<>& onChangeCount);
    std::uint32_t ChangeCount() const;
    std::uint64_t ItemCode() const { return code_; }
    const std::string& Name() const { return name_; }

private:
    void ShowRest();
    Bound<UICountChooser> count{"count"};
    Bound<UIItemDataIcon> universalAnimaIcon{"universalAnimaIcon"};
    Bound<Label> universalAnimaCountLabel{"universalAnimaCountLabel"}, notUsableLabel{"notUsableLabel"};
    std::uint64_t code_ = 0;
    std::string name_;
    int possession_ = 0;
};

// Turns universal anima into those of one character. Those that last for a limited time are offered first.
class UIUniversalAnimaChangeWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Character& character, const Callback<std::uint32_t>& onChangedAnimaCount = {});

private:
    std::uint32_t Total() const;
    void UpdateCount();
    void OnClickChange();
    Routine Change();
    void OnClickClose() { Close(); }
    void Closed() override;

    Bound<UIItemDataIcon> charaAnimaIcon{"charaAnimaIcon"};
    Bound<Label> charaAnimaValue{"charaAnimaValue"};
    Bound<Button> changeButton{"changeButton"};
    BoundList<UIUniversalAnimaItemCell> universalAnimaItemCells{"universalAnimaItemCells", 2};
    Handler onClickChange_{"OnClickChange", this, &UIUniversalAnimaChangeWindow::OnClickChange, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIUniversalAnimaChangeWindow::OnClickClose};

    std::uint32_t serial_ = 0, animaNum_ = 0;
    std::uint64_t animaCode_ = 0;
    std::size_t cellCount_ = 0;
    Callback<std::uint32_t> onChangedAnimaCount_;
    RoutineHandle change_;
};
