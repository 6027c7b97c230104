#include "UIFlagGachaAnnounceWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "ui/features/lottery/UILotteryUnlockWindow.h"
#include "ui/features/shop/UIShopWindow.h"

COMPONENT(UIFlagGachaAnnounceWindow);

using namespace Norwend::Zoz;

void UIFlagGachaAnnounceWindow::SetUp(const Norwend::Network::mission_protocol::preparation_lottery_pack& lottery) {
    lottery_ = LotteryTableHelper::GetLotteryData(lottery.code);
    shopTabCategory_.reset();
    const auto& row = OrEmpty(lottery_);
    nameLabel->text = row.name.Str();
    salesTalkLabel->text = row.salesTalk.Str();
    okButtonLabel->text = TextOf("DIC_MENU_NOTIFICATION_LOTTERY_UNLOCK_LINEUP_CONFIRM");
    CreateIconTexture(row.announceIcon);
}
void UIFlagGachaAnnounceWindow::SetUp(const Norwend::Models::ShopModel::Item& item, std::uint32_t tabCategory) {
    lottery_ = nullptr;
    shopTabCategory_ = tabCategory;
    nameLabel->text = item.name.Str();
    salesTalkLabel->text = item.salesTalk.Str();
    okButtonLabel->text = TextOf("DIC_MENU_NOTIFICATION_SHOP_ITEM_CONFIRM");
    CreateIconTexture(item.announceIcon);
}

void UIFlagGachaAnnounceWindow::CreateIconTexture(Ptr<const NorwendData::IconData> icon) {
    gachaTexture->texture = {};
    load_ = LoadHandle<Texture>::Make();
    if (!icon || !icon->type)
        return;
    load_->OnResult = {this, [this](Shared<Texture> picture) { gachaTexture->texture = std::move(picture); }};
    ResourcesManager::GetInstance().LoadIconTex(*icon, load_);
}

void UIFlagGachaAnnounceWindow::OnClickOpenLottery() {
    Close();
    if (lottery_)
        UILotteryUnlockWindow::GoToLottery(lottery_->lotteryCode);
    else if (shopTabCategory_)
        UIShopWindow::OpenShopWindow(GameSettingsHelper::MenuShopCode(), *shopTabCategory_);
}
