#pragma once
#include <optional>

#include "LotteryProducts.h"
#include "core/WindowIndex.h"
#include "models/lottery/LotteryModel.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class ScrollView;
class UILotteryProductCell;
class UILotteryProductPanel;
class UILotteryResult;
class UILotteryTwoStep;

// The lottery: its products, one of which is shown with all that it has. UILotteryResult shows what comes out.
class UILotteryWindow : public WindowBase {
public:
    using LotteryProductCategory = ::LotteryProductCategory;
    using Info = Norwend::Zoz::LotteryInfo;

    static void OpenNorwendLotteryWindow(std::uint64_t openLotteryCode = 0);  // 0: the first product
    static bool OpenIfInstalled(std::uint64_t openLotteryCode = 0);           // else the player is told why not
    void SetUp(std::uint64_t openLotteryCode, bool isOpenedFromLotteryList);
    void Open() override;
    void Close() override;

    // The draw that is under way, or was the last one; none since the window has opened.
    const std::optional<Info>& GetCurrentProductInfo() const { return boughtProductInfo_; }
    bool Draw(const Info& info);  // asks the server; false without a connection
    void ReSetupLotterryTop();    // the player comes back from what he has drawn

    // ---- For whoever leads a new player through it
    Event<UILotteryResult&> OnCreateWindow;                                     // what was drawn is being shown
    UILotteryProductCell* GetLotteryItemCell(std::uint64_t lotteryCode) const;  // null: it isn't on offer
    int GetItemCellIndex(std::uint64_t lotteryCode) const;                      // -1: the same
    Button* GetBuyButton() const;                                               // null while there is nothing to draw
    Routine LoadCheckItemCell();                                                // until all products are there

private:
    using Items = Norwend::Models::LotteryModel::Items;
    using Wishes = Norwend::Models::LotteryModel::WishListRecords;

    void OnShown() override;
    void OnHidden() override;
    void ShowItems();
    void ShowNothing(bool isEmpty);
    int GetIndexSoldLottery() const;
    Routine ResetScrollPosition(int selectIndex);
    void UpdateLotteryProductCategoryInfo(int index, const LotteryProductCategory& product);

    void OpenPurchaseConfirmWindow(const Info& info);
    void OnPaid(const Info& info) { Draw(info); }
    void OnResponseBuyLotteryPack(std::uint64_t code, const Items& items, const Items& overflowItems);
    void OnBuyResultError() { waiting_.End(); }
    void OnRecvSetWishlist(std::uint32_t result);

    void OpenWebviewWindow(std::uint32_t zodo);
    void ShowProductContents(const Info& info);
    void OpenPointShop(const Info& info);

    void OnClickClose();
    void OnClickLotteryList();
    void OnClickAddStone();
    void OnTapProductContentsButton();
    void OnTapWebviewDetailButton();

    Bound<SceneObject> productGrid{"productGrid"};
    Bound<ScrollView> productScrollView{"productScrollView"};
    Template<UILotteryProductCell> productCell{"productCell"};
    Bound<UILotteryProductPanel> simpleLottery{"simpleLottery"};
    Bound<UILotteryTwoStep> twoStepLottery{"twoStepLottery"};
    Bound<SceneObject> productButtons{"productButtons"}, emptyLabel{"emptyLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UILotteryWindow::OnClickClose};
    Handler onClickLotteryList_{"OnClickLotteryList", this, &UILotteryWindow::OnClickLotteryList},
        onClickAddStone_{"OnClickAddStone", this, &UILotteryWindow::OnClickAddStone},
        onTapProductContentsButton_{"OnTapProductContentsButton", this, &UILotteryWindow::OnTapProductContentsButton},
        onTapWebviewDetailButton_{"OnTapWebviewDetailButton", this, &UILotteryWindow::OnTapWebviewDetailButton};

    WhileShown screen_{this, {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::FieldMenu}};
    CommunicationWaiting::Hold waiting_;
    std::vector<Ref<UILotteryProductCell>> productsList_;
    std::optional<LotteryProductCategory> currentProduct_;
    std::optional<Info> boughtProductInfo_;
    std::uint64_t openLotteryCode_ = 0;  // to be chosen whenever products come; 0: the first one
    bool isAnswered_ = false;            // they have come since the window was opened
    bool isClosedByCloseButton_ = false;
    RoutineHandle scrolling_;
};
