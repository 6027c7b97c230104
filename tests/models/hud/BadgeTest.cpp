/*
 * Checks what lights and clears the badges on the game's menus. Each test builds its case by
 * sending messages through server.sender or by writing straight into the models and the config,
 * then asks BadgeManager's static functions. The fixture puts a new manager in place for each test
 * and listens to its news of parts, so a test can check both the count and what was announced.
 */
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "masterdata/DataUtility.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/lottery/LotteryModel.h"
#include "models/mail/PresentModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_guild_accept_type.h"
#include "protocol/feed_struct.h"
#include "protocol/friend_request_player_information_struct.h"
#include "protocol/guild_request_information_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Zoz;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

class BadgeTest : public ServerGame {
protected:
    // The order matters: the new instance goes in first, so that GetInstance returns it and the
    // handler hangs on it and not on an earlier one. The rows in both strings are those that the
    // tests below rely on, such as flag 12 and lottery 2.
    BadgeTest()
        : ServerGame(R"({"GameSettings": {"FLAG_CATEGORY_MENU_ITEM": ["5", "1"],
                                          "FLAG_MENU_ITEM_FIELD_OTHERS": ["12", "0"]},
                         "LotteryTable": {"2": {"lotteryCode": 2, "isFlagGacha": true}}})",
                     R"({"subscriptionTable": {"5": {"code": 5}, "6": {"code": 6}}})") {
        BadgeManager::SetInstance(Shared<BadgeManager>::Make());
        badges = BadgeManager::GetInstance();
        badges->InitializeManager();
        badges->OnUpdateNewNorwendParts.Add(this, &BadgeTest::OnParts);
    }
    void OnParts(std::uint32_t serial) { parts.push_back(serial); }
    // All parts get the same code, so only the serial tells them apart.
    void Own(std::uint32_t flag, std::vector<std::uint32_t> serials) {
        inventory_struct inventory;
        inventory.flag = flag;
        for (const std::uint32_t serial : serials) {
            auto& part = inventory.norwendparts.parts.emplace_back();
            part.serial = serial;
            part.code = 21'000'000'001;
        }
        server.sender.A2C_response_inventory(inventory);
    }
    Ref<BadgeManager> badges;
    std::vector<std::uint32_t> parts;
};

}  // namespace

TEST_F(BadgeTest, OnlyWhatComesAfterTheFirstInventoryIsNew) {
    // The first inventory is the baseline, so 1 and 2 are not new. The second repeats them and
    // adds 3, which leaves a count of 1.
    Own(ItemInventoryModel::cInitializeDataFlag, {1, 2});
    EXPECT_EQ(BadgeManager::NewNorwendPartsCount(), 0u);
    Own(ItemInventoryModel::cInitializeDataFlag, {1, 2, 3});
    EXPECT_EQ(BadgeManager::NewNorwendPartsCount(), 1u);
    // Emptied so that what follows counts only the news from checking. The second check of 3 must
    // stay silent, hence a single entry.
    parts.clear();
    BadgeManager::CheckNorwendPart(3);
    BadgeManager::CheckNorwendPart(3);
    EXPECT_EQ(parts, (std::vector<std::uint32_t>{3}));
    EXPECT_EQ(BadgeManager::NewNorwendPartsCount(), 0u);
    // The saved set holds the baseline serials beside the checked one, and also 0, which no
    // inventory here has sent.
    EXPECT_EQ(Config::GetGameConfig().CheckedNorwendParts.value(), (std::set<std::uint32_t>{0, 1, 2, 3}));
    // After this the manager must no longer react: serial 4 arrives, and parts still has only the
    // entry from the check of 3.
    badges->FinalizeManager();
    Own(1, {4});  // nobody is told between the fields
    EXPECT_EQ(parts.size(), 1u);
}

// Nor on the way to him.
TEST_F(BadgeTest, WhoeverHasGrownIsNotNew) {
    const auto hero = Shared<CharacterInventoryInfo>::Make();
    hero->Equipments.resize(1);
    ItemInventoryModel::Get().CharacterInventoryInfoDic[7] = hero;
    EXPECT_TRUE(BadgeManager::CheckCharacterMenu());
    // The dictionary shares this object, so the change is seen without putting the hero in again.
    // Experience above zero is enough to end his being new.
    hero->Expericence = 5;
    EXPECT_FALSE(BadgeManager::CheckCharacterMenu());
}

TEST_F(BadgeTest, TheMenuIsMarkedWhileSomethingWaitsBehindAButtonThatItHas) {
    // The settings pair flag 12 with 0, so the button is there while the flag is false. That is
    // why hasOthers is stored inverted.
    const auto isMarked = [](bool hasOthers) {
        UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->Flags[12] = !hasOthers;
        return BadgeManager::CheckGameMenu();
    };
    EXPECT_FALSE(isMarked(true));
    // A null entry will do, because the waiting request counts by its presence. With the button
    // hidden the same request no longer marks the menu.
    FriendModel::Get().FriendInfoRequestReceivingDict[7] = nullptr;
    EXPECT_TRUE(isMarked(true));
    EXPECT_FALSE(isMarked(false));
    // Presents do not depend on that button, so the mark returns although it is still hidden.
    PresentModel::Get().ReceivablePresentCount = 1;
    EXPECT_TRUE(isMarked(false));
}

TEST_F(BadgeTest, TheMenuHearsOfWhoeverWritesToThePlayer) {
    // One handler listens to all the events that concern the menu. Each step below then needs both
    // the news and the badge, so a badge that changes without telling the menu fails.
    for (auto* news : badges->NewsOfMenu())
        news->Add(this, &BadgeTest::Hear);
    friend_request_player_information_struct friendly;
    friendly.account_id = 7;
    server.sender.A2C_notify_request_friend(friendly);
    EXPECT_TRUE(Heard() && BadgeManager::CheckFriendMenu());

    feed_struct help;
    help.feed_base = {
        DataUtility::GenerateFeedId(enum_feed_category::support, enum_feed_type::support_equip_product, 1),
        enum_feed_status::running};
    server.sender.A2C_update_feed({}, {help});
    EXPECT_TRUE(Heard() && BadgeManager::CheckSupportFeedExists());

    guild_request_information_struct invitation;
    invitation.accept_type = enum_guild_accept_type::invite;
    invitation.accept_date = 1;
    server.sender.A2C_guild_invite_receive(4, {invitation});
    EXPECT_TRUE(Heard() && BadgeManager::CheckNewGuildInviteRequest());
}

TEST_F(BadgeTest, TheGuildsLogIsUnreadUntilThePlayerHasLooked) {
    badges->OnUpdateGuildInfo.Add(this, &BadgeTest::Hear);
    // The date arrives before there is a guild. It is announced once all the same, but the log
    // counts as unread only when GuildInfo has an id.
    server.sender.A2C_response_guild_history_update_date(50);
    EXPECT_EQ(Heard(), 1);
    EXPECT_FALSE(BadgeManager::CheckGuildLogUnread());  // of no guild
    GuildModel::Get().GuildInfo = Shared<GuildInfo>::Make();
    GuildModel::Get().GuildInfo->GuildId = 4;
    EXPECT_TRUE(BadgeManager::CheckGuildLogUnread() && BadgeManager::CheckGuildMenu());
    // The checked date is kept as text. Once it equals the server's 50, nothing is unread.
    Config::GetGameConfig().CheckedGuildLogDate.SetValue("50");
    EXPECT_FALSE(BadgeManager::CheckGuildLogUnread());
}

TEST_F(BadgeTest, ASubscriptionIsNewUntilThePlayerHasSeenAll) {
    EXPECT_TRUE(BadgeManager::IsExistNewSubscription());
    // Saving marks the subscriptions of the present tables, 5 and 6, as seen, so the same tables
    // bring no more news.
    BadgeManager::SaveSubscriptionHash();
    EXPECT_FALSE(BadgeManager::IsExistNewSubscription());
}

TEST_F(BadgeTest, ALotteryIsNewUntilItWasSeen) {
    preparation_lottery_pack pack;
    // The code must match row 2 of the fixture's LotteryTable, which has isFlagGacha set.
    // Confirming a LotteryInfo made from the same pack then clears the badge.
    pack.code = 2;
    server.sender.A2C_response_preparation_lottery_packs({{20, {pack}}});
    EXPECT_TRUE(BadgeManager::ExistsUnconfirmedFlagGacha());
    LotteryModel::UpdateConfirmedFlagGachaBadge({LotteryInfo(pack)});
    EXPECT_FALSE(BadgeManager::ExistsUnconfirmedFlagGacha());
}
