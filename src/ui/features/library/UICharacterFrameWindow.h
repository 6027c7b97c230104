#pragma once
#include "engine/Event.h"
#include "ui/windows/WindowBase.h"

class Grid;
class Label;
class ScrollView;
class UIItemDataIcon;

class UICharacterFrameCell : public NorwendBehaviour {
public:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> noneLabel{"noneLabel", Absent};
    Callback<std::uint64_t> OnTapCell;

    void Setup(std::uint64_t code);  // one that no table has stands for none
    void Reflesh();

private:
    void OnClickMe() { OnTapCell(itemCode_); }
    Handler onClickMe_{"OnClickMe", this, &UICharacterFrameCell::OnClickMe};
    std::uint64_t itemCode_ = 0;
};

// Frames, or decorations, for the icon of a character: the player takes one of them or none.
class UICharacterFrameWindow : public WindowBase {
public:
    Bound<::Grid> grid{"grid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<UICharacterFrameCell> cellBase{"cellBase"};  // for none; the others are its copies
    Setting<std::uint64_t> noFrameIconCode{"noFrameIconCode", 13'000'000'000};
    Bound<Label> titleLabel{"titleLabel"};
    Event<std::uint64_t> OnTapCell;  // the item's code, or 0; whoever opens the window asks anew each time

    void Setup(const std::vector<std::uint64_t>& itemDatas, const std::string& key);
    void Close() override;

private:
    void Choose(std::uint64_t code);
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterFrameWindow::OnClickClose};
    std::vector<Ref<UICharacterFrameCell>> createCells_;
};
