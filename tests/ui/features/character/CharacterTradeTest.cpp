/*
 * Tests the windows for trading characters between players: the list of offers, the player's own
 * offer and the history of trades. The sample world is given to account 5, and each test opens a
 * window, sends the server's messages itself and reads the labels that result. The account number
 * is what separates the player from others, so the fixture sets it before any window is opened.
 */
#include "devtools/GalleryWorld.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_eventtrade_exhibit_status.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/character/UICharacterTradeHistoryWindow.h"
#include "ui/features/character/UICharacterTradeRegisterWindow.h"
#include "ui/features/character/UICharacterTradeRequestWindow.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Status = Norwend::Network::mission_protocol::enum_eventtrade_exhibit_status;

class CharacterTradeTest : public ServerGame {
protected:
    static constexpr std::uint32_t kEvent = 2, kMe = 5;
    // kNow is in seconds, and the ends of the offers are given as kNow plus the time they have
    // left.
    static constexpr std::uint64_t kMossling = 61000000103, kEmberFox = 61000000203, kNow = 1'700'000'000;

    CharacterTradeTest() : ServerGame(kSampleWorld) {
        GalleryWorld::GiveSomeOfAll();
        UserInfoModel::Get().AccountId = kMe;
    }
    // The window has to be open, since its pointer is used without a check. The texts come in the
    // order of the list, which the tests rely on.
    static std::vector<std::string> Read(WindowIndex window, std::string_view name) {
        return ListTexts(WindowManager::GetWindow(window)->GetObject(), name);
    }
};

TEST_F(CharacterTradeTest, OffersOfOthersAreListed) {
    auto& window = OpenWindow<UICharacterTradeRequestWindow>();
    window.Setup(kEvent, CharacterTableHelper::GetCharacterData(kEmberFox));
    // Two of the four must be left out: the player's own offer and the one with an unknown
    // character code. The rest is ordered by its end, so "Soon" comes before "Late", though it was
    // sent last.
    server.sender.A2C_response_eventtrade_exhibit_list({{1, kMossling, "Late", kNow + 90'061},
                                                        {kMe, kMossling, "Me", kNow + 10},
                                                        {2, 61'999'999'999, "Strange", kNow + 10},
                                                        {3, kMossling, "Soon", kNow + 61}});
    Wait(0.2f);
    EXPECT_EQ(Read(WindowIndex::CharacterTradeRequest, "sellerNameLabel"), (std::vector<std::string>{"Soon", "Late"}));
    // 90'061 seconds are 25 hours, 1 minute and 1 second, and the hours aren't turned into days.
    // The seconds are cut off because time has moved on since kNow.
    EXPECT_EQ(Read(WindowIndex::CharacterTradeRequest, "limitTime")[1].substr(0, 5), "25:01");
    server.sender.A2C_response_eventtrade_exhibit_list({});
    Wait(0.2f);
    EXPECT_TRUE(Read(WindowIndex::CharacterTradeRequest, "sellerNameLabel").empty());
}

TEST_F(CharacterTradeTest, ARefusedWithdrawalLeavesTheOffer) {
    auto& window = OpenWindow<UICharacterTradeRegisterWindow>();
    window.SetupRegister(kEvent);
    const auto beast = ItemInventoryModel::Get().FindCharacters(kMossling).front();
    // The server says that the player's offer is already up, so the button of this window
    // withdraws it.
    server.sender.A2C_response_eventtrade_information(
        {Status::exhibit_now, kMossling, beast->Serial, kEmberFox, kNow + 60, 0, 0, 0}, {});
    // The time limit is shown while an offer stands, so its label serves as the sign of one.
    const auto stands = [&] { return !Read(WindowIndex::CharacterTradeRegister, "limitTime").empty(); };
    // Refused first, then accepted. The offer has to outlast the refusal, or the second round
    // would have nothing to withdraw. After the success it is gone, but the window stays open for
    // a new one.
    for (const std::uint32_t result : {1u, 0u}) {
        Wait(0.2f);
        EXPECT_TRUE(stands());
        Press("UICharacterTradeRegisterWindow.OnClickButton");
        Wait(0.3f);
        Press("CommonDialog.Ok");
        Wait(0.3f);
        server.sender.A2C_response_eventtrade_exhibit_character(result, 0, 0, {});
        EXPECT_EQ(Told(), result ? TextOf("DIC_CHARATRADE_REGISTER_CONFIRM_FAILED_TEXT") : "");
    }
    EXPECT_FALSE(stands());
    EXPECT_TRUE(window.IsOpen());
}

// Names don't tell who somebody is.
TEST_F(CharacterTradeTest, TheHistoryKnowsBothSides) {
    UserInfoModel::Get().Name = "Ilse";
    OpenWindow<UICharacterTradeHistoryWindow>().Setup();
    // In the first trade both sides are called "Ilse", so just the account number tells that the
    // partner is number 8. The player is the first side there and the second side in the other
    // trade, but gives the Mossling both times. The later record is listed first.
    server.sender.A2C_response_eventtrade_history(
        {{1, kMe, "Ilse", kMossling, 8, "Ilse", kEmberFox}, {2, 9, "Orla", kEmberFox, kMe, "Ilse", kMossling}});
    Wait(0.2f);
    EXPECT_EQ(Read(WindowIndex::CharacterTradeHistory, "partnerNameLabel"), (std::vector<std::string>{"Orla", "Ilse"}));
    for (const auto* cell : WindowManager::GetWindow(WindowIndex::CharacterTradeHistory)
                                ->GetObject()
                                .FindAllBelow<UICharacterTradeHistoryCell>())
        EXPECT_EQ(cell->GetObject().FindDescendant("giveCharacterIcon")->Get<UIItemDataIcon>().ItemData().Code,
                  kMossling);
}
