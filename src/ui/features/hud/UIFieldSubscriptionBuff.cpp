#include "UIFieldSubscriptionBuff.h"

#include <algorithm>
#include <set>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/SubscriptionBoostData.h"
#include "masterdata/lookups/Offers.h"
#include "masterdata/lookups/Shops.h"
#include "models/hud/BadgeManager.h"
#include "models/shop/AskShop.h"
#include "models/shop/SubscriptionModel.h"
#include "protocol/shop_struct.h"
#include "protocol/subscription_data_struct.h"
#include "ui/features/hud/UIShowUsingItemWindow.h"
#include "ui/features/shop/UISubscriptionInfoWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::SubscriptionModel;

COMPONENT(UIFieldSubscriptionBuff);

void UIFieldSubscriptionBuff::OnShown() {
    auto& model = SubscriptionModel::Get();
    Follow(model.OnUpdateSubScriptionList, &UIFieldSubscriptionBuff::OnUpdateList);
    Follow(model.OnRecvBuySubScription, &UIFieldSubscriptionBuff::Setup);
    Setup();
    UpdateBadge();
}
void UIFieldSubscriptionBuff::UpdateBadge() {
    badge->SetVisible(HasNews());
}
bool UIFieldSubscriptionBuff::HasNews() {
    return SubscriptionModel::IsRePurchasableVisibleBadge() || BadgeManager::IsExistNewSubscription();
}

// Boosts with the same picture share an icon.
void UIFieldSubscriptionBuff::Setup() {
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime() / 1000;
    std::set<std::uint64_t> given;
    for (const auto& subscription : SubscriptionModel::Get().Subscriptions)
        if (subscription.activated_at <= now && now <= subscription.ended_at)
            for (const auto& boost : SubscriptionTableHelper::GetSubscriptionBoostsData(subscription.code))
                given.insert(boost.stackItemCode);

    std::vector<std::pair<const NorwendData::SubscriptionBoostData*, bool>> shown;  // and whether the player has it
    for (const auto& [code, boosts] : SubscriptionTableHelper::SubscriptionBoostTable())
        for (const auto& boost : boosts) {
            auto same = std::find_if(shown.begin(), shown.end(), [&](const auto& entry) {
                return entry.first->inactiveIconCode == boost.inactiveIconCode;
            });
            if (same == shown.end())
                same = shown.insert(shown.end(), {&boost, false});
            same->second |= given.contains(boost.stackItemCode);
        }
    iconList.Show(grid, iconTemplate, shown, [](UISubscriptionBuffIcon& icon, const auto& entry) {
        const auto& [boost, isActive] = entry;
        NorwendData::IconData picture;
        picture.type = boost->iconType;
        picture.code = isActive ? boost->activeIconCode : boost->inactiveIconCode;
        icon.Setup(boost, picture, isActive);
    });
    showing_.Stop();
    if (!shown.empty())
        showing_ = Start(ShowInTurn(shown.size()));
}
Routine UIFieldSubscriptionBuff::ShowInTurn(std::size_t count) {
    for (std::size_t shown = 0;; shown = (shown + 1) % count) {
        for (std::size_t i = 0; i < count; ++i)
            iconList[i].GetObject().SetActive(i == shown);
        co_await Seconds(scrollIntervalSec);
    }
}

// ---- Where it leads

void UIFieldSubscriptionBuff::OnClickRotationBuffIcon() {
    UIShowUsingItemWindow::OpenWindow();
}
void UIFieldSubscriptionBuff::OnClickSubscriptionIcon() {
    opening_.Stop();
    if (const auto menu = WindowManager::GetWindow(WindowIndex::FieldMenu))
        opening_ = menu->Start(OpenSubscriptions());  // this part may be folded away meanwhile
}
Routine UIFieldSubscriptionBuff::OpenSubscriptions() {
    const auto answer = Norwend::Models::AskShop(GameSettingsHelper::SubScriptionShopCode());
    co_await answer;
    if (answer.Worked())
        ShowSubscriptions(std::get<1>(*answer));
}
void UIFieldSubscriptionBuff::ShowSubscriptions(const Shop& shop) {
    std::vector<Ptr<const NorwendData::ShopTabLineUpItemData>> purchasable;
    for (const auto& tab : shop.tabs)
        for (const auto& item : tab.items)
            if (const auto row = ShopTabLineUpItemTableHelper::Get(item.shopitemcode);
                row && (!row->hideIfSoldout || !row->sellLimit || item.buy_count < row->sellLimit))
                purchasable.push_back(row);
    const auto onClosed = [](WindowBase&) {
        SubscriptionModel::SetIsRePurchasableVisibleBadge(false);
        SubscriptionModel::UpdateBadge();
    };
    WindowManager::CreateAndOpen<UISubscriptionInfoWindow>([onClosed, purchasable](UISubscriptionInfoWindow& window) {
        window.ActionOnClose = {&window, onClosed};
        window.Setup(SubscriptionModel::Get().Subscriptions, purchasable);
    });
}
