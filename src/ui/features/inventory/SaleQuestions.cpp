#include "SaleQuestions.h"

#include "UIConfirmSaleHighRealityItemDialog.h"
#include "UIConfirmSellGoldOverflowDialog.h"
#include "core/settings/Config.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/accessory/AccessoryHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "sound/SoundManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

std::uint64_t SaleQuestions::LostGold(std::uint64_t price) {
    const std::uint64_t held = ItemInventoryModel::Get().GetGoldCount(), limit = ItemInventoryModel::GoldLimit();
    const std::uint64_t room = limit > held ? limit - held : 0;
    return price > room ? price - room : 0;
}

void SaleQuestions::ConfirmGold(std::uint64_t price, const Callback<>& sell) {
    const std::uint64_t lost = LostGold(price);
    if (!lost) {
        Norwend::Zoz::SoundManager::OneShotSE(Sound::SEID::DecidedCoin2);
        return sell();
    }
    WindowManager::CreateAndOpen<UIConfirmSellGoldOverflowDialog>([=](UIConfirmSellGoldOverflowDialog& dialog) {
        dialog.Setup(sell, {}, ItemInventoryModel::GoldLimit(),
                     static_cast<std::uint32_t>(std::min<std::uint64_t>(lost, ~std::uint32_t{})));
    });
}

void SaleQuestions::Confirm(const Norwend::Models::ItemInventoryInfo& item, std::int32_t rarity, std::uint64_t price,
                            const Callback<>& sell) {
    auto* manager = WindowManager::GetInstance().Get();
    if (!manager)
        return;
    const Callback<> sellForGold{manager, [=] { ConfirmGold(price, sell); }};
    const bool isAccessory = item.ItemCodeToken() == Token::accessory;
    constexpr std::uint64_t kOfOneKind = 10;  // purses and the like are there to be sold
    const bool isRare = isAccessory
                            ? AccessoryHelper::ShouldRarityWarning(rarity)
                            : rarity >= GameSettingsHelper::ItemInventoryConfirmRarity() &&
                                  item.ItemCode / kOfOneKind != GameSettingsHelper::ItemInventoryGoldItemBaseCode();
    if (!isRare || !Config::GetGameConfig().IsConfirmSaleHighRealityItem.value())
        return sellForGold();
    if (isAccessory)
        return CommonDialogManager::Open_YesNo(TextOf("DIC_INVENTORY_RARITY_SELL_CONFIRM"), sellForGold);
    WindowManager::CreateAndOpen<UIConfirmSaleHighRealityItemDialog>(
        [=](UIConfirmSaleHighRealityItemDialog& dialog) { dialog.Setup(sellForGold, {}); });
}
