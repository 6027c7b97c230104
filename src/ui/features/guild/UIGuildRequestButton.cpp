/*
 * Runs the button with which a player asks his guild for an item. SetUp keeps the item and shows
 * the button only if the request table has a row for it. Hindrance finds what stands in the way,
 * and both the button's look and the answer to a tap go by it. When the server's result arrives,
 * the look is worked out again.
 */
#include "UIGuildRequestButton.h"

#include "GuildItemSupportData.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "masterdata/GuildItemRequestData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildRequestButton);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void UIGuildRequestButton::SetUp(const NorwendData::INorwendItemData& item) {
    item_ = item;
    UIUtility::SetActive(*this, static_cast<bool>(GuildItemRequestTableHelper::Get(item.Code)));
    ShowState();
}
void UIGuildRequestButton::ShowState() {
    // The server's result can arrive before SetUp has given an item, and then there is nothing to
    // judge.
    if (auto* button = GetObject().Find<Button>(); button && item_)
        WidgetExtensions::SetColorState(
            *button, !staysLit && Hindrance() ? Button::State::Disabled : Button::State::Normal, true);
}

// The order of the checks decides which reason is told when several hold: a player without a guild
// and with a full inventory hears of the guild.
const char* UIGuildRequestButton::Hindrance() const {
    const auto token = DataUtility::ToCodeToken(item_.Code);
    // Items with these tokens skip the check of the material limit below.
    const bool isStoredElsewhere =
        token == Token::evolution || token == Token::rune || token == Token::anima || token == Token::anima2;
    if (!GuildModel::Get().IsBelongingGuild())
        return "DIC_GUILD_ITEM_ORDER_NOT_JOIN_GUILD";
    if (GuildItemSupportData::UnlockLevel() < OrEmpty(GuildItemRequestTableHelper::Get(item_.Code)).unlockLevel)
        return "DIC_GUILD_ITEM_ORDER_NOT_ENOUGH_NORWEND_LEVEL";
    if (GuildModel::Get().IsInItemRequest)
        return "DIC_GUILD_ITEM_ORDER_NOW_COOLTIME";
    // Reaching the limit already blocks: with a limit of 100, 99 materials pass and 100 don't.
    if (!isStoredElsewhere && ItemInventoryModel::Get().MaterialItemCount() >= ItemInventoryModel::MaterialLimit())
        return "DIC_GUILD_ITEM_ORDER_INVENTORY_NO_SPACE";
    return nullptr;
}

void UIGuildRequestButton::OnTapRequestItemToGuild() {
    // Checked anew at the tap, as things may have changed since the button was last drawn, and a
    // button that stays lit can be tapped despite a hindrance.
    if (const char* hindrance = Hindrance())
        return CommonDialogManager::Open_Ok(TextOf(hindrance));
    const GuildItemSupportData data(item_.Code);
    data.Ask(data.MaxItemRequest());
}

void UIGuildRequestButton::OnShown() {
    if (const auto network = NetworkManager::GetInstance())
        Follow(network->GetReceiver().A2C_guild_response_item, &UIGuildRequestButton::OnRecvRequestItemResult);
}
// Whoever has asked tells the player.
void UIGuildRequestButton::OnRecvRequestItemResult(std::uint32_t result) {
    // A result of 0 is success and sets the flag that Hindrance reads as the cooldown. Any other
    // result leaves the flag as it was.
    if (!result)
        GuildModel::Get().IsInItemRequest = true;
    ShowState();
}
