#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Rows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIIcon;

// The picture of a card over the whole screen, upright or lying. A swipe along it leads to the next one.
class UIExpandCardIllustWindow : public WindowBase {
public:
    using Card = Ptr<const NorwendData::CardData>;
    using Cards = Norwend::Zoz::Rows<NorwendData::CardData>;
    static constexpr float DragThresholdSqr = 1000;  // in pixels of the screen
    enum class DragDirection { Up, Left, Down, Right };

    Bound<UIIcon> varticalCardIllustTexture{"varticalCardIllustTexture"},
        horizontalCardIllustTexture{"horizontalCardIllustTexture"};

    void Initialize(Card data, const Cards& displayingList, const Callback<Card>& onChange);
    static std::optional<DragDirection> DirectionOf(Vector2 delta);  // none: it was no swipe
    void OnPress(bool down) override;
    void OnDrag(Vector2 delta) override { dragged_ = dragged_ + delta; }

private:
    void Setup();
    void SetPrevData() { Turn(-1); }
    void SetNextData() { Turn(1); }
    void Turn(int step);
    void OnClickChangeDisplay();
    void OnClickClose() { Close(); }
    Handler onClickChangeDisplay_{"OnClickChangeDisplay", this, &UIExpandCardIllustWindow::OnClickChangeDisplay};
    BackHandler onClickClose_{"OnClickClose", this, &UIExpandCardIllustWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CardLibraryDetailWindow, WindowIndex::CharacterLibraryWindow}};

    bool isShowVertical_ = true;
    Cards list_;
    int currentIndex_ = 0;
    Callback<Card> onChange_;
    Vector2 dragged_;
};
