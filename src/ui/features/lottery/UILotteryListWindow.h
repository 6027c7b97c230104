/*
 * Declares the list of lotteries on offer and the cell for one product. The window hands each
 * product to a cell through SetUp, and the cell gives it back through onClickCell when tapped. The
 * static openers are the way in, since the window's own SetUp is private.
 */
#pragma once
#include "LotteryProducts.h"
#include "core/WindowIndex.h"
#include "engine/Callback.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Toggle;
class UIBannerPicture;
class UIIcon;

// The banner of a product.
class UILotteryListCell : public NorwendBehaviour {
public:
    Callback<const LotteryProductCategory&> onClickCell;
    void SetUp(const LotteryProductCategory& product);
    // Valid only after SetUp; until then product_ is empty and must not be read.
    const LotteryProductCategory& lotteryProductCategory() const { return *product_; }

private:
    void OnClickCell() { onClickCell(*product_); }
    Bound<UIBannerPicture> texture{"texture"};
    Bound<Label> label{"label"}, priceLabel{"priceLabel"};
    Bound<UIIcon> priceIcon{"priceIcon"};
    Handler onClickCell_{"OnClickCell", this, &UILotteryListCell::OnClickCell, Absent};
    // The cell's own copy, so it does not depend on the list that the window arranged.
    std::optional<LotteryProductCategory> product_;
};

// The way to the lottery: all that is on offer, at a glance. Whoever has seen enough of it for today goes on at once.
class UILotteryListWindow : public WindowBase {
public:
    static void OpenLotteryList() { OpenLotteryListWindow(false); }
    static void OpenLotteryListWindow(bool fromLotteryWindow, std::uint64_t focusLotteryCode = 0);
    // Also stores the choice of dontShowTodayToggle, so a way out that bypasses it would lose that
    // choice.
    void Close() override;

private:
    void OnShown() override;
    void SetUp(std::uint64_t focusLotteryCode, bool dontShowToday);
    void UpdateLotteryList();
    Routine Focus();
    void OnClickLotteryListCell(const LotteryProductCategory& product);
    void OnPressCancelButton() { Close(); }
    // Goes on to the lottery window, whereas OnPressCancelButton just closes the list.
    void OnPressCloseButton();

    Bound<SceneObject> table{"table"}, emptyLabel{"emptyLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UILotteryListCell> cell{"cell"};
    Bound<Toggle> dontShowTodayToggle{"dontShowTodayToggle"};
    BackHandler onPressCancelButton_{"OnPressCancelButton", this, &UILotteryListWindow::OnPressCancelButton};
    Handler onPressCloseButton_{"OnPressCloseButton", this, &UILotteryListWindow::OnPressCloseButton};
    WhileShown screen_{
        this, {ScreenState::ActivedMenu, ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::FieldMenu}};

    CellList<UILotteryListCell> cells_;
    std::uint64_t focusLotteryCode_ = 0;  // to be brought into view; 0: the first one
};
