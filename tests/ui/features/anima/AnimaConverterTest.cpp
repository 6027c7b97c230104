/*
 * Tests the way through the anima converter: a window of offered rates, then one where both sides
 * are chosen, with a selection window for each side, and the dismantling that uses the same
 * window. The fixture counts requests for the list of rates and keeps the numbers of a started
 * conversion. Heard() gives the requests since it was last read, so reading it also begins a new
 * count. Time is set by hand where an offer has to run out.
 */
#include "engine/Contains.h"
#include "localworld/SampleInventory.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/anima/UIAnimaConverterAnimaSelectWindow.h"
#include "ui/features/anima/UIAnimaConverterRateSelectWindow.h"
#include "ui/features/anima/UIAnimaConverterSetWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

class AnimaConverterTest : public ServerGame {
public:
    // Keeps the rate and both animas in this order and drops the facility, so a started conversion
    // leaves three numbers.
    void OnStart(std::uint32_t, std::uint32_t candidate, std::uint64_t source, std::uint64_t destination) {
        started = {candidate, source, destination};
    }

protected:
    static constexpr std::uint32_t kFacility = 77;
    static constexpr std::uint64_t kAlembic = 22'000'000'038, kHour = 3600;
    // In seconds, as are the offers' end times. SetTime takes milliseconds, hence the factor of
    // 1000 where it is called.
    static constexpr std::uint64_t kNow = 1'700'000'000;

    AnimaConverterTest() : ServerGame(kSampleWorld) {
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
        server.sender.A2C_request_animalist(LocalWorld::SampleAnima());
        server.receiver.C2A_request_anima_converter_candidate_list.Add(this, &AnimaConverterTest::Hear);
        server.receiver.C2A_request_anima_converter_start.Add(this, &AnimaConverterTest::OnStart);
    }
    void OpenRates() {
        WindowManager::CreateAndOpen<UIAnimaConverterRateSelectWindow>([](UIAnimaConverterRateSelectWindow& window) {
            window.Setup(kFacility, NorwendFacilityTableHelper::GetItem(kAlembic));
        });
        Wait(0.6f);
    }
    // The six default codes give four cells: two open ones, and two that name the level at which
    // they unlock.
    void Offer(std::uint64_t changesAt, const std::vector<std::uint32_t>& rates = {1, 4, 99, 2, 3, 5}) {
        server.sender.A2C_response_anima_converter_candidate_list(0, kFacility, changesAt, rates);
        Wait(0.1f);
    }
    std::vector<std::string> Texts(const char* name) const { return ListTexts(ui, name); }
    // Opens the selection for one side and takes a cell there. The waits let that window open and
    // close again, so that the next press meets the window beneath it.
    void Choose(const char* side) {
        Press(side);
        Wait(0.6f);
        Press("UIAnimaConverterAnimaCell.OnClickCharacterCell");
        Wait(0.6f);
    }

    std::vector<std::uint64_t> started;
};

TEST_F(AnimaConverterTest, FourRatesAreOfferedUntilTheirTimeIsOver) {
    OpenRates();
    EXPECT_EQ(Heard(), 1);
    Offer(kNow + 25 * kHour + 60);
    EXPECT_EQ(Told(), "");  // the first list is no news
    EXPECT_EQ(Texts("beforeCountLabel").size(), 2u);
    const auto locked = [](int level) {
        return FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_UNLOCK_LEVEL"), level);
    };
    EXPECT_EQ(Texts("unLockLevelLabel"), (std::vector<std::string>{locked(2), locked(3)}));
    // The time left is cut down, not rounded: 25 hours and a minute show 25, 59 minutes and 59
    // seconds show 59, and 40 seconds show 0 minutes.
    const std::tuple<std::uint64_t, const char*, int> times[] = {
        {25 * kHour + 60, "DIC_ANIMA_CONVERTER_RATE_SELECT_REMAIN_HOUR_FORMAT", 25},
        {59 * 60 + 59, "DIC_ANIMA_CONVERTER_RATE_SELECT_REMAIN_MIN_FORMAT", 59},
        {40, "DIC_ANIMA_CONVERTER_RATE_SELECT_REMAIN_MIN_FORMAT", 0}};
    for (const auto& [seconds, key, shown] : times) {
        Offer(kNow + seconds);
        EXPECT_EQ(Texts("remainTimeLavel"), std::vector<std::string>{FormatText(TextOf(key), shown)});
    }

    // Three new lists have come in, and none of them made the window ask again while its time was
    // not over.
    EXPECT_EQ(Heard(), 0);
    // The last offer ends at kNow + 40, so this is one second past it.
    SetTime((kNow + 41) * 1000);
    Wait(5);
    EXPECT_EQ(Heard(), 1);  // and no other one before the answer
    Offer(kNow);            // as old as the last one
    EXPECT_EQ(Told(), TextOf("DIC_ANIMA_CONVERTER_RENEW_LIST_COMPLETE"));
    // The new list is already out of date when it comes. It must not be asked for again at once:
    // nothing happens for 5 seconds, but 6 more bring one request. Without such a pause an
    // outdated list would cause an endless stream of requests.
    Wait(5);
    EXPECT_EQ(Heard(), 0);
    Wait(6);
    EXPECT_EQ(Heard(), 1);
}

TEST_F(AnimaConverterTest, ARateSaysWhoseAnimaThePlayerHasMostOf) {
    auto anima = LocalWorld::SampleAnima();
    // One anima has 1,234 and each of the others 5, so there is a clear winner whose name can be
    // checked.
    for (auto& one : anima)
        one.count = one.itemcode == ItemInventoryModel::GetAnimaCode(600'000'002) ? 1'234 : 5;
    for (const bool hasSome : {true, false}) {
        if (!hasSome)
            for (auto& one : anima)
                one.count = 0;
        server.sender.A2C_request_animalist(anima);
        OpenRates();
        // A single rate gives a single label to compare with.
        Offer(kNow + kHour, {1});
        EXPECT_EQ(Texts("ownedLabel"), std::vector<std::string>{hasSome ? "You have 1,234 of Rowan" : "You have none"});
        // The next round has to open a window that reads the changed counts.
        WindowManager::Close(WindowIndex::AnimaConverterRateSelectWindow);
        Wait(0.6f);
    }
}

TEST_F(AnimaConverterTest, WhoeverComesTooLateChoosesAgain) {
    OpenRates();
    Offer(kNow + kHour);
    // The first cell holds rate 1, which is what started[0] must be.
    Press("UIAnimaConverterRateCell.OnClickConvertButton");
    Wait(0.6f);
    EXPECT_FALSE(IsOpen(WindowIndex::AnimaConverterRateSelectWindow));
    Choose("UIAnimaConverterSetWindow.OnClickBeforeIcon");
    Choose("UIAnimaConverterSetWindow.OnClickAfterIcon");
    Press("UIAnimaConverterSetWindow.OnClickConvert");
    Wait(0.3f);
    ASSERT_EQ(started.size(), 3u);
    EXPECT_EQ(started[0], 1u);
    EXPECT_NE(started[1], started[2]);  // the first one of each list, which leaves out the other side
    // Throws away the requests counted so far, so that the last check counts just the one made on
    // going back.
    Heard();
    // The chosen rate is no longer valid. The player is told so, goes back to the list of rates,
    // and the list is asked for anew.
    server.sender.A2C_response_anima_converter_start(enum_result_state::error_animaconverter_converttype, kFacility, 1,
                                                     started[1], started[2], 0, 0);
    Wait(0.6f);
    EXPECT_EQ(Told(), TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_RELOAD_DIALOG"));
    EXPECT_FALSE(IsOpen(WindowIndex::AnimaConverterSetWindow));
    EXPECT_TRUE(IsOpen(WindowIndex::AnimaConverterRateSelectWindow));
    EXPECT_EQ(Heard(), 1);
}

TEST_F(AnimaConverterTest, OnlyWhoHasEnoughCanBeGivenAway) {
    using Select = UIAnimaConverterAnimaSelectWindow;
    constexpr std::uint64_t kRowan = 600'000'002;
    // So large an amount that nobody in the sample inventory can pay it.
    constexpr std::uint32_t kRarity = 3, kTooMany = 1'000'000;
    // Gives the number of names shown, or 0 if the excluded Rowan is among them. A list that
    // wrongly contains him therefore fails the same checks as an empty one.
    const auto open = [&](std::uint32_t rarity, bool isBefore) {
        WindowManager::CreateAndOpen<Select>(
            [=](Select& window) { window.Setup({}, rarity, kTooMany, isBefore, kRowan); });
        Wait(0.6f);
        const auto names = Texts("nameLabel");
        return Contains(names, "Rowan") ? 0 : names.size();
    };
    // Counts the cells that are marked as not to be chosen.
    const auto filters = [&] {
        int count = 0;
        for (auto* cell : ui.FindAllBelow<UIAnimaConverterAnimaCell>())
            count += cell->GetObject().FindDescendant("filter")->IsActive();
        return count;
    };
    const auto offered = open(kRarity, true);
    EXPECT_GT(offered, 0u);
    // On the giving side every cell is marked, since none has enough. The receiving side offers as
    // many cells without a mark, because there the amount does not matter.
    EXPECT_EQ(filters(), static_cast<int>(offered));
    EXPECT_EQ(open(kRarity, false), offered);
    EXPECT_EQ(filters(), 0);
    EXPECT_EQ(open(6, false), 0u);
}

TEST_F(AnimaConverterTest, ADismantlingEndsTheWindowAlsoWhenItIsRefused) {
    const auto piece = ItemInventoryModel::Get().EquipmentInventoryInfoDic.begin()->second;
    // One refusal and one success. Both must close the window, but the refusal alone leaves a
    // message.
    for (const std::uint32_t result : {13u, 0u}) {
        WindowManager::CreateAndOpen<UIAnimaConverterSetWindow>(
            [piece](UIAnimaConverterSetWindow& window) { window.SetupDismantle(piece); });
        Wait(0.6f);
        const auto window = WindowManager::GetWindow(WindowIndex::AnimaConverterSetWindow);
        UIUtility::SetToggleValue(window->GetObject().FindDescendant("checkBox")->Find<Toggle>(), true);
        Press("UIAnimaConverterSetWindow.OnClickConvert");
        server.sender.A2C_response_dismantle_item(result, {}, {});
        Wait(0.3f);
        EXPECT_EQ(Told(), result ? TextOf("DIC_ERROR_EQUIPMENT_DISMANTLE") : "");
        EXPECT_FALSE(IsOpen(WindowIndex::AnimaConverterSetWindow));
    }
}
