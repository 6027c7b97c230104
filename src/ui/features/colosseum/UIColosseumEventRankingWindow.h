/*
 * Declares a window that shows the ranking of one kind and the time left in its season. Setup has
 * to be called after it is created, as nothing else here gives it a kind.
 */
#pragma once
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIColosseumRankingList;

// The ranking of an event, whose menu has no room for it.
class UIColosseumEventRankingWindow : public WindowBase {
public:
    // A kind without a running season is allowed; the time label is then empty.
    void Setup(std::uint32_t kind);  // enum_colosseum_type

private:
    void OnClickClose() { Close(); }
    Bound<Label> toTheEndLabel{"toTheEndLabel"};
    Bound<UIColosseumRankingList> ranking{"ranking"};
    BackHandler onClickClose_{"OnClickClose", this, &UIColosseumEventRankingWindow::OnClickClose};
    WhileShown screen_{this,
                       {WindowIndex::GameMenu, WindowIndex::CharacterWindow, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar}};
};
