/*
 * Holds the parts of the shop and subscription models that open windows. For the shop these are
 * announcements, item details and the outfit view of a character, the last with a chain of
 * callbacks that leads the player back to where he came from. For subscriptions they are the offer
 * window and, once it is accepted, the information window, along with the badge in the field menu.
 * Windows are filled by lambdas handed to the window manager, so what a lambda captures has to
 * live until it runs.
 */
#include "core/constants/UserFlagKey.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "models/shop/SubscriptionModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/promotion/PromotionWindow.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/features/shop/UIShopAnnounceWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/shop/UISubscriptionInfoWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using namespace Zoz;

bool ShopModel::TellIfBattleWaits() {
    return UINorwendAlertDuvar::TellIfBattleWaits();
}
void ShopModel::Announce(const Item& item) {
    using Window = UIShopAnnounceWindow;
    // The item is captured by reference, so the setup has to run while the caller's item still
    // exists.
    WindowManager::CreateAndOpen<Window>([&item](Window& window) { window.Setup(item); });
}

void ShopModel::OpenDetailWindow(Ptr<const Item> item, bool isPurchasable) {
    ItemDetails::OpenOffer(OrEmpty(item).itemCode, isPurchasable);
}

void ShopModel::OpenCharacterOutfitView(const Item& item, WindowBase& window) {
    const auto costume = CostumeTableHelper::GetData(item.itemCode);
    if (!costume)
        return;
    // A costume belongs to a base character. Without such a character in the inventory there is
    // nobody to show it on, so a dialog says so and no window is closed.
    const auto character = ItemInventoryModel::Get().GetCharacterFromBase(costume->baseCharacterCode);
    if (!character) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_COSTUME_SHOP_DRESSROOM_ERROR_1_DIALOG_LABEL"));
        return;
    }
    // Used twice: for opening the outfit view now, and as the way back into a character window
    // that was already open. It therefore copies the costume's code and doesn't hold the row.
    const auto show = [character, code = costume->code](CharacterWindow& characters) {
        constexpr int delayFrame = 20;
        characters.ShowCharacterOutfitViewFromOutside(character, code, delayFrame);
    };
    Callback<> toOutfits, toShop, pastShop;
    const auto shop = WindowManager::GetWindow<UIShopWindow>();
    if (shop && shop->IsOpen())
        pastShop = shop->WayOut();
    // Where he has come to the shop from.
    if (const auto characters = WindowManager::GetWindow<CharacterWindow>(); characters && characters->IsOpen()) {
        toOutfits = characters->TakeWayBack(show);
        // If both windows are open, the way out of the character window replaces that of the shop,
        // since the player went through it to get there.
        pastShop = characters->WayOut();
    }
    if (shop && shop->IsOpen())
        toShop = shop->TakeWayBack(toOutfits);
    // The ways back are taken above, while the windows are still open. Once the shop is closed its
    // IsOpen test would fail and there would be nothing to return to.
    window.Close();
    WindowManager::Close(WindowIndex::ShopWindow);
    WindowManager::CloseHistoryIncludeWindows();  // whatever has led to the shop would hide the characters
    InventoryFilterModel::Get().ResetCharacterFilter();
    // Once he has seen it he is asked again, unless he has bought it meanwhile. Whoever has gone to the shop by himself
    // since then isn't led there once more.
    const Callback<> comeBack(&window, [=, &window, visits = shop ? shop->Visits() : 0, code = item.itemCode] {
        if (shop && shop->Visits() != visits)
            return pastShop();
        toShop();
        if (!ShopPurchase::CountOwned(code))
            WindowManager::Open(*window.ThisWindowIndex);
    });
    WindowManager::ShowCharacterWindow([show, comeBack](CharacterWindow& characters) {
        show(characters);
        characters.lists->EnableLibrarySwitchButton(true);
        characters.ActionOnClose = WayBack::To(comeBack);
    });
}

void SubscriptionModel::OnFieldShown() {
    if (TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialLottery))
        ExpiredSubScriptionPopup();
    UpdateBadge();
}
void SubscriptionModel::UpdateBadge() {
    // Does nothing while the field menu doesn't exist; OnFieldShown calls this again when the
    // field is shown.
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->UpdateSubScriptionBadge();
}

void SubscriptionModel::OpenPopup(const Purchasable& purchasable) {
    // The flag is cleared first; the other way round, the badge would be refreshed with the old
    // flag still set.
    const auto onInformationClosed = [](WindowBase&) {
        SetIsRePurchasableVisibleBadge(false);
        UpdateBadge();
    };
    // Runs when the player accepts: the information window is created with its close action
    // already in place, and then the promotion is closed.
    const Callback<> onPositive(this, [=, this] {
        using Window = UISubscriptionInfoWindow;
        WindowManager::CreateAndOpen<Window>([=, this](Window& window) {
            window.ActionOnClose = WindowChangeAction(&window, onInformationClosed);
            window.Setup(Subscriptions, purchasable);
        });
        WindowManager::Close(WindowIndex::PromotionWindow);
    });
    const Callback<PromotionWindow&> show(this, [=, this](PromotionWindow& window) {
        // The window receives the address of the model's own popup data, so the model has to
        // outlive that use. The offer is counted here, when the window is set up, whether or not
        // the player accepts it.
        window.Setup(&expiredSubScriptionPopupData_, onPositive);
        CountAsOffered();
    });
    WindowManager::CreateAndOpen<PromotionWindow>(show);
}

}  // namespace Norwend::Models
