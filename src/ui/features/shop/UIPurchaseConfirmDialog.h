#pragma once
#include "engine/Callback.h"
#include "ui/features/inventory/ItemDetailWindow.h"
#include "ui/windows/ScreenHold.h"

class Button;
class UICountChooser;
class UIPurchaseConfirmButtons;

// How many of something the player buys, and for what. Whoever opens it hears the count and buys; what is sold for real
// money it buys itself.
class UIPurchaseConfirmDialog : public ItemDetailWindow {
public:
    using Item = NorwendData::ShopTabLineUpItemData;
    Callback<int> confirmCallback;

    // `buyCount`: how many there were before, where that matters. `why`: what the player needs it for.
    void SetUp(Ptr<const Item> shopData, std::uint32_t buyCount, const std::string& why = "");
    void SetUp(const NorwendData::SubscriptionData& subscription);
    Button& GetConfirmButton() const;
    void Open() override;
    void Close() override;

private:
    void OnShown() override;
    void ShowOffer(const Item& item, std::uint32_t maxCount);
    void AskWhetherSold();
    void ShowWhetherSold(bool isSold);
    void OnCount(int count);
    void Confirm();
    void OnClickMaxCount();
    void OnClickProductConfirm();
    void OnBought(const std::string& product);
    int MostCount() const;
    void ShowCount();
    void OnClickDetail();
    void OnClickDressRoomButton();

    Bound<UICountChooser> countChooser{"countChooser"};
    Bound<UIPurchaseConfirmButtons> purchaseConfirmButtons{"purchaseConfirmButtons"};
    Bound<SceneObject> objProductBtns{"objProductBtns"}, objItemCount{"objItemCount"},
        packItemDetailButton{"packItemDetailButton"}, costumeDressRoomButton{"costumeDressRoomButton"};
    Bound<Label> whyLabel{"whyLabel", Absent}, labelPrice{"labelPrice"}, storeNoteLabel{"storeNoteLabel", Absent},
        totalLabel{"totalLabel"};
    Bound<Button> productButton{"OnClickProductConfirm"}, maxCountButton{"maxCountButton"};
    Setting<std::uint32_t> limitlessCount{"limitlessCount", 99};  // of what is sold without a limit
    Handler onClickMaxCount_{"OnClickMaxCount", this, &UIPurchaseConfirmDialog::OnClickMaxCount, Absent};
    Handler onClickProductConfirm_{"OnClickProductConfirm", this, &UIPurchaseConfirmDialog::OnClickProductConfirm,
                                   Absent};
    Handler onClickDetail_{"OnClickDetail", this, &UIPurchaseConfirmDialog::OnClickDetail, Absent};
    Handler onClickDressRoom_{"OnClickDressRoomButton", this, &UIPurchaseConfirmDialog::OnClickDressRoomButton, Absent};

    Ptr<const Item> shopData_;
    std::uint32_t maxCount_ = 1;
};
