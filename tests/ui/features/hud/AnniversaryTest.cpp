/*
 * Checks the window of the day's buff against a played server: it asks for the data when it opens,
 * shows the name and the time left from the answer, and asks again when that time has run out.
 * Requests are counted through the receiver, and answers and the clock are set by hand.
 */
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"

using namespace Norwend::Zoz;

class AnniversaryTest : public ServerGame {
public:
    void OnAsked() { ++asked; }

protected:
    AnniversaryTest()
        : ServerGame(
              R"({"DailyBuffTable": [{"Code": 1, "DateName": "Mira's day"}, {"Code": 2, "DateName": "Odd's day"}]})") {
        server.receiver.C2A_request_dailybuff_data.Add(this, &AnniversaryTest::OnAsked);
        OpenWindow(WindowIndex::AnniversaryInfoWindow);
    }
    bool IsSeen(const std::string& text) const { return IsTextSeen(ui, text); }
    static constexpr std::uint64_t kNow = 1'700'000'000'000, kHour = 3600'000;
    int asked = 0;
};

TEST_F(AnniversaryTest, TheNextDayIsAskedForOnceItBegins) {
    EXPECT_EQ(asked, 1);
    // The end lies 25 hours and 120'000 ms ahead, so the text must read 25 and 2.
    server.sender.A2C_response_dailybuff_data(0, {1}, kNow + 25 * kHour + 120'000);
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("Mira's day"));
    EXPECT_TRUE(IsSeen(FormatText(TextOf("DIC_DAILYBUFF_RESTTIME"), 25, 2)));
    SetTime(kNow + 26 * kHour);
    Wait(5);
    EXPECT_EQ(asked, 2);
    // This end is still 23 hours away from the clock set above, so no third request may follow.
    server.sender.A2C_response_dailybuff_data(0, {2}, kNow + 49 * kHour);
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("Odd's day"));
    EXPECT_FALSE(IsSeen("Mira's day"));
    EXPECT_EQ(asked, 2);
}
