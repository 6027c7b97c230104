/*
 * Tests the order in which UINotificationManager shows notices and the times that LocalPushManager
 * picks for reminders. A Board plays the widget and writes a + with the name for a notice shown
 * and a - for one taken away. Add only queues a notice; Later, one update of the manager, is what
 * shows or replaces it. A notice stays until the board ends it, so the tests decide when the next
 * one gets its turn.
 */
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "field/managers/LocalPushManager.h"
#include "field/managers/NotificationChild.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "tests/ServerGame.h"

using namespace Norwend::Zoz;
using Notices = UINotificationManager;

namespace {

// Shows one notice after the other, each until it is told to end it.
class Board : public NotificationChild {
public:
    std::string* story = nullptr;
    // Makes Show call End before it returns, so the manager hears of the finish while it is still
    // starting the notice.
    bool isBroken = false;

    void Show(const std::string& name, const Shared<Notification>& notice, const Notices::Finish& finish) {
        *story += "+" + name;
        // Has to come before End, because it takes over the notice and the finish that
        // FinishNotification then closes.
        BeginNotification(notice, finish);
        if (isBroken)
            End();
    }
    // Called when the manager takes a notice away. End writes nothing, so a - in the story means
    // an interruption.
    void Hide() { *story += "-"; }
    void End() { FinishNotification(); }
};

class NoticesTest : public ServerGame {
protected:
    NoticesTest() : board(scene.Root().AddChild("Board").Add<Board>()) { board.story = &story; }
    template <class N, class... Data>
    void Add(const char* name, Data... data) {
        const auto show = [this, name](const auto&... all) {
            // Some kinds of notice bring data of their own, but the notice and its finish are the
            // last two arguments. With three arguments they have the indexes 1 and 2, with two 0
            // and 1.
            const auto values = std::tie(all...);
            constexpr auto count = sizeof...(all);
            board.Show(name, std::get<count - 2>(values), std::get<count - 1>(values));
        };
        notices.Add<N>(typename N::OnPlay(&board, show), {&board, &Board::Hide}, data...);
    }
    void Later() { notices.OnUpdate(); }
    std::string Story() { return std::exchange(story, ""); }

    std::string story;
    Board& board;
    Notices notices;
};

}  // namespace

TEST_F(NoticesTest, TheMostImportantOneIsSeenFirst) {
    Later();
    Add<Notices::NotificationLibrary>("library", 0.5f);
    Add<Notices::NotificationQuestClear>("quest", Shared<Norwend::Models::QuestInfo>(), std::optional<float>());
    // The quest comes first though the library was added before it, and the second update doesn't
    // start it again.
    Later();
    Later();
    EXPECT_EQ(Story(), "+quest");
    Add<Notices::NotificationBattlePower>("power", Norwend::Models::BattlePowerNotificationInfo());
    // The battle power cuts the quest off. The quest isn't lost: it is played again from the
    // start, still ahead of the library.
    Later();
    EXPECT_EQ(Story(), "-+power");
    board.End();
    Later();
    EXPECT_EQ(Story(), "+quest");  // once more
    board.End();
    Later();
    EXPECT_EQ(Story(), "+library");
}

TEST_F(NoticesTest, ANewOneReplacesThoseOfItsKind) {
    Add<Notices::NotificationFieldSight>("A");
    Add<Notices::NotificationFieldSight>("B");
    // The first update shows A, the second puts B in its place. Unlike the interrupted quest
    // above, A doesn't come back, so nothing is left after B.
    Later();
    Later();
    EXPECT_EQ(Story(), "+A-+B");
    board.End();
    Later();
    EXPECT_EQ(Story(), "");

    board.isBroken = true;  // it can't show anything
    Add<Notices::NotificationFieldSight>("A");
    Add<Notices::NotificationFieldSight>("B");
    // Each notice ends itself inside Show, so a single update gets through both and nothing has to
    // be hidden.
    Later();
    EXPECT_EQ(Story(), "+A+B");
}

TEST_F(NoticesTest, APauseAndALostWidgetKeepNobodyWaiting) {
    Add<Notices::NotificationDuelHeld>("duel");
    Later();
    // The pause hides the duel and holds the new notice back. After Resume the ore is shown, not
    // the duel again.
    notices.Pause(Notices::NotificationType::QuestActiveFeed);
    Add<Notices::NotificationNewMaterial>("ore");
    Later();
    EXPECT_EQ(Story(), "+duel-");
    notices.Resume();
    Later();
    EXPECT_EQ(Story(), "+ore");
    Add<Notices::NotificationFieldSight>("view");
    Later();
    // The widget goes while a notice is still unfinished, which must not block the queue. From
    // here on board refers to a deleted object, so the next notice is added by hand for a new
    // Board and not through Add.
    board.DeleteThisObject();
    Frames(2);
    auto& next = scene.Root().AddChild("Board").Add<Board>();
    next.story = &story;
    bool isShown = false;
    notices.Add<Notices::NotificationDuelHeld>({&next,
                                                [&](const auto& notice, const auto& finish) {
                                                    isShown = true;
                                                    next.Show("duel", notice, finish);
                                                }},
                                               {});
    Later();
    EXPECT_TRUE(isShown);
}

TEST_F(NoticesTest, RemindersWaitForTheEndOfTheQuietHours) {
    using Push = LocalPushManager::pushType;
    // Under 12206, 23:15 moves to 07:00 of the next day, 5:40 and 6:30 move to 07:00 of the same
    // day, and 7:00 stays. Under 2206 even 23:15 stays.
    struct {
        int setting, hour, minute;
        const char* due;
    } cases[] = {
        {12206, 23, 15, "07:00+1"}, {12206, 5, 40, "07:00"}, {12206, 6, 30, "07:00"},
        {12206, 7, 0, "07:00"},     {10105, 3, 20, "06:00"}, {2206, 23, 15, "23:15"},
    };
    LocalPushManager pushes;
    const DateTime now = Norwend::Zoz::LocalTime::Now();
    for (const auto& one : cases) {
        Config::GetGameConfig().LocalPushBanTime.SetValue(one.setting);
        // Taken from tomorrow's date, so the wanted time lies ahead whatever the hour is now.
        const DateTime wanted = now.Date().AddDays(1).AddSeconds(one.hour * 3600 + one.minute * 60);
        pushes.SetLocalPush(Push::Experience, wanted.SecondsSince(now));
        const DateTime due = *pushes.TimeOf(Push::Experience);
        char text[32];
        // The +1 is measured from the wanted day, not from today: it marks a reminder that was
        // moved past midnight.
        std::snprintf(text, sizeof text, "%02d:%02d%s", due.Hour(), due.Minute(),
                      due.Date() == wanted.Date() ? "" : "+1");
        EXPECT_STREQ(text, one.due) << one.setting;
    }
    // This call removes the reminder that is still pending from the last case.
    pushes.SetExperience(true, 60);
    EXPECT_FALSE(pushes.TimeOf(Push::Experience));
}

// With the wish to be told of duels, whichever display of the field will tell it. Duels of events never open here.
TEST_F(NoticesTest, EachOpeningOfDuelsIsToldOnce) {
    // One row for each day from 0 to 6 with the same hours, so the result doesn't hang on the
    // weekday.
    std::string days;
    for (int day = 0; day < 7; ++day)
        days += (day ? "," : "") + std::string(R"({"duelOpenTimes": [{"startHour": 20, "endHour": 21}], "dayKind": )") +
                std::to_string(day) + "}";
    const MasterData hours(R"({"PartialData": {"NewDuelSeasonTable": {"2": {"colosseumType": 2, "startYear": 2020,
        "startMonth": 1, "startDay": 1, "endYear": 2099, "endMonth": 12, "endDay": 31}}},
        "DuelOpenHourDefaultTable": [)" +
                           days + "]}");
    // The option is a mask with one bit for each pushType, and only the one for StartDuel is set.
    Config::GetGameConfig().LocalPushOptionFlag.SetValue(1 << static_cast<int>(LocalPushManager::pushType::StartDuel));
    SetTime(1'700'000'000'000);
    LocalPushManager pushes;
    // Twenty rounds of 60 updates make 1200, and still there may be just one entry.
    for (int seconds = 0; seconds < 20; ++seconds) {
        clock.Advance(1);
        Frames(60);
        for (int frame = 0; frame < 60; ++frame)
            pushes.OnUpdate();
    }
    EXPECT_EQ(pushes.DuelNotices.size(), 1u);
}

COMPONENT(Board);
