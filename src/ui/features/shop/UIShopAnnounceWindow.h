/*
 * Declares a window that advertises one shop item: Setup fills it and finds the shop tab,
 * OnClickOK starts OpenShop to lead there, and lineupData_ and opening_ keep the target and the
 * running request between these calls.
 */
#pragma once
#include "models/shop/ShopModel.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIIcon;

// Advertises something that a shop offers, and leads there.
class UIShopAnnounceWindow : public WindowBase {
public:
    using Item = NorwendData::ShopTabLineUpItemData;
    void Setup(const Item& data);

private:
    void OnClickOK();
    Routine OpenShop();
    void OnClickClose() { Close(); }

    Bound<UIIcon> popupTexture{"popupTexture"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, salesTalkLabel{"salesTalkLabel"};
    Handler onClickOK_{"OnClickOK", this, &UIShopAnnounceWindow::OnClickOK};
    BackHandler onClickClose_{"OnClickClose", this, &UIShopAnnounceWindow::OnClickClose};

    Ptr<const NorwendData::ShopTabLineUpData> lineupData_;
    RoutineHandle opening_;
};
