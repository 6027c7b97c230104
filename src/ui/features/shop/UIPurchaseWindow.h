#pragma once
#include <map>

#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;

// Which product of the phone's store a button sells.
class UIPurchaseCode : public Component {
public:
    Setting<std::string> AndroidPurchaseCode{"AndroidPurchaseCode"}, iOSPurchaseCode{"iOSPurchaseCode"};
};

// Sells stones and gold for real money. Its layout says what there is, and in which region.
class UIPurchaseWindow : public WindowBase {
public:
    enum class PurchaseLineupType { Stone, Gold, Item };
    static void OpenPurchaseWindow(PurchaseLineupType type, bool isVisibleMenuButton = true,
                                   const Callback<>& onCloseButtonAction = {}, bool isFromLottery = false);
    // True where the companion site sells all that costs real money, and the player is sent there.
    static bool BuyOnSite(const Callback<>& onBought);

    void SetUp(PurchaseLineupType type, const Callback<>& onCloseButtonAction);
    void Open() override;
    void Close() override;

private:
    static void OpenOrisonSitePurchaseWindow(const Callback<>& onBought);
    void OnShown() override;
    void OnUpdatePurchasePoint();
    void SetUpCurrecyData();
    void AskWhatIsSold();
    void ShowWhatIsSold(const std::vector<std::string>& products);
    std::int32_t GetNowLineupItemToke() const;
    void OnClickPurchase();
    void OnClickStoneDetail();
    void OnClickFundSettlementLaw();
    void OnClickClose();

    // The name of each says in which region it is seen: one of them, or "All".
    BoundList<SceneObject> stoneRoots{"stoneRoots", 1}, goldRoots{"goldRoots", 1};
    Bound<ScrollView> itemsScroll{"itemsScroll"};
    Bound<Label> stoneCountLabel{"stoneCountLabel"}, goldCountLabel{"goldCountLabel"};
    Handler onClickPurchase_{"OnClickPurchase", this, &UIPurchaseWindow::OnClickPurchase, Absent};
    Handler onClickStoneDetail_{"OnClickStoneDetail", this, &UIPurchaseWindow::OnClickStoneDetail, Absent};
    Handler onClickLaw_{"OnClickFundSettlementLaw", this, &UIPurchaseWindow::OnClickFundSettlementLaw, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIPurchaseWindow::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, GameMenuPart::CloseCurrencyMenuDisplayStatus,
                        WindowIndex::InventoryWindow, WindowIndex::AnimaEnhanceLargeConfirmWindow,
                        WindowIndex::AnimaEnhanceSmallConfirmWindow}};

    PurchaseLineupType lineupType_ = PurchaseLineupType::Stone;
    Callback<> onCloseButton_;
    std::uint32_t shownCount_ = 0;  // of what is sold
};
