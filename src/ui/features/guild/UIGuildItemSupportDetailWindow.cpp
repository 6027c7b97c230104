#include "UIGuildItemSupportDetailWindow.h"

#include <algorithm>

#include "core/NetworkManager.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/item_request_assign_struct.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildItemSupportDetailWindow);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;
using Norwend::Models::ItemInventoryModel;

void UIGuildItemSupportDetailWindow::SetUp(const NorwendData::INorwendItemData& item, const char* title,
                                           bool isPresent) {
    item_ = item;
    titleLabel->text = TextOf(title);
    itemNameLabel->text = item.Name.Str();
    detailMessage->text = item.Description.Str();
    stackCountLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionCount(item.Code));
    uiIcon->Setup(item);
    rarityStars->SetRarity(static_cast<int>(item.Rarity));
    requestRootObject->SetActive(!isPresent);
    presentRootObject->SetActive(isPresent);
}

// ---- Asking

void UIGuildItemSupportDetailWindow::SetUpRequest(const NorwendData::INorwendItemData& item, std::uint32_t count) {
    SetUp(item, "DIC_GUILD_ITEM_DETAIL_REQUEST_WINDOW_TITLE", false);
    requestItamNum = count;
    requestItemNumLabel->text = AmountText(count);
}
void UIGuildItemSupportDetailWindow::OnClickRequestButton() {
    Start(AskGuild());
}
Routine UIGuildItemSupportDetailWindow::AskGuild() {
    const Norwend::Models::Answer answer = GuildModel::AskForItems(item_.Code, requestItamNum);
    co_await answer;
    if (answer.Worked({}, "DIC_GUILD_ITEM_DETAIL_REQUEST_MASSAGE_NG")) {
        GuildModel::Get().IsInItemRequest = true;
        const auto leave = [] {  // one thing at a time: there is nothing more to choose
            WindowManager::Close({WindowIndex::GuildItemSupportFilterWindow, WindowIndex::GuildItemSupportSearchWindow,
                                  WindowIndex::GuildItemSupportWindow});
        };
        CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_ITEM_DETAIL_REQUEST_MASSAGE_OK"), {this, leave});
    }
    Close();
}

// ---- Giving

void UIGuildItemSupportDetailWindow::SetUpPresent(const NorwendData::INorwendItemData& item, std::uint32_t missing,
                                                  std::uint32_t historyId, const Callback<>& onSent) {
    SetUp(item, "DIC_GUILD_ITEM_DETAIL_PRESENT_WINDOW_TITLE", true);
    historyId_ = historyId;
    onSent_ = onSent;
    const int most = std::min(static_cast<int>(missing), ItemInventoryModel::Get().GetPossessionCount(item.Code));
    presentCount->Setup(std::min(1, most), most, 1);
    WhyGrey::EnableButton(presentButton, most > 0, missing ? "DIC_WHY_OWN_NONE" : "DIC_WHY_REQUEST_OVER");
}
void UIGuildItemSupportDetailWindow::OnClickPresentButton() {
    const auto count = static_cast<std::uint32_t>(std::max(presentCount->Count(), 0));
    if (count && NetworkManager::ExistSender()) {
        onSent_();
        GuildModel::GiveItems(historyId_, item_.Code, count);
    }
    Close();
}
