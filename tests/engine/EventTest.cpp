/*
 * Checks events and callbacks: who hears a raise, in which order, and what happens when handlers
 * change the list, throw or die. Handlers report through Tell, and Told gives back what was
 * reported since it was last asked, joined with spaces. Listener is added and removed by hand,
 * while Reader follows the shared event only as long as it is shown.
 */
#include "engine/Callback.h"
#include "tests/models/story/StoryTest.h"

namespace {

class Listener : public Tracked {
public:
    Event<int>* event = nullptr;
    // Changes the list in the middle of a raise: the one removed is still heard in that raise, the
    // one added is not yet.
    void OnFirst(int n) {
        Tell("first" + std::to_string(n));
        event->Remove(this, &Listener::OnSecond);
        event->Add(this, &Listener::OnThird);
    }
    void OnSecond(int) { Tell("second"); }
    void OnThird() { Tell("third"); }
    void OnNumber(int n) { Tell(std::to_string(n)); }
    void OnFails() { throw std::runtime_error("broken"); }
};

Event<int> news;

class Reader : public Component {
public:
    void OnShown() override { Follow(news, &Reader::OnNews); }
    // Raises while being hidden. By then the reader must no longer follow, or "news0" would be
    // told.
    void OnHidden() override { news.Raise(0); }
    void OnNews(int n) { Tell("news" + std::to_string(n)); }
};

}  // namespace

COMPONENT(Reader);

using EventTest = StoryTest;

TEST_F(EventTest, ChangesCountFromTheNextRaise) {
    Event<int> event;
    Listener listener;
    listener.event = &event;
    // Comes first on purpose: its exception must not keep the handlers behind it from being
    // called.
    event.Add(&listener, &Listener::OnFails);
    event.Add(&listener, &Listener::OnFirst);
    event.Add(&listener, &Listener::OnSecond);
    event.Raise(1);
    EXPECT_EQ(Told(), "first1 second");
    EXPECT_TRUE(log.Contains("Listener: broken"));  // says whose handler it was
    event.Remove(&listener, &Listener::OnFirst);
    // OnFails is still there and throws again, but tells nothing.
    event.Raise(2);
    EXPECT_EQ(Told(), "third");
}

TEST_F(EventTest, AHandlerTakesTheFirstArgumentsThatItReads) {
    Event<int, const std::string&> event;
    Listener listener;
    event.Add(&listener, &Listener::OnNumber);
    event.Add(&listener, &Listener::OnThird);
    event.Raise(7, "unread");
    // Must find the handler again although it takes fewer arguments than the event gives.
    event.Remove(&listener, &Listener::OnThird);
    event.Raise(8, "unread");
    EXPECT_EQ(Told(), "7 third 8");
}

TEST_F(EventTest, TheDeadHearNothing) {
    Event<int> event;
    auto listener = std::make_unique<Listener>();
    event.Add(listener.get(), &Listener::OnThird);
    Callback<int> callback(listener.get(), &Listener::OnSecond);
    // Added to the first one: a single call runs both, in the order they were added.
    callback += Callback<int>(listener.get(), [](int n) { Tell("lambda" + std::to_string(n)); });
    const Func<int> question(listener.get(), [] { return 5; });
    callback(3);
    EXPECT_EQ(question(), 5);
    EXPECT_EQ(Told(), "second lambda3");
    listener.reset();
    event.Raise(1);
    callback(3);
    // A question to the dead gives the empty value of its type, 0 for int.
    EXPECT_EQ(question(), 0);
    EXPECT_EQ(Told(), "");
}

TEST_F(EventTest, WhoFollowsHearsItOnceAndWhileHeIsShown) {
    auto& reader = root.AddChild("Reader").Add<Reader>();
    // OnShown has already followed with this same handler. The second time must not make it heard
    // twice.
    reader.Follow(news, &Reader::OnNews);
    news.Raise(1);
    EXPECT_EQ(Told(), "news1");
    reader.SetEnabled(false);
    news.Raise(2);
    // Hiding takes the handler out of the event instead of only silencing it.
    EXPECT_TRUE(news.IsEmpty());
    EXPECT_EQ(Told(), "");
    reader.SetEnabled(true);
    news.Raise(3);
    // Showing the reader again has made it follow anew, so it hears 3. Once destroyed, it hears
    // neither its own raise from OnHidden nor the 4.
    reader.Destroy();
    scene.Frame();
    news.Raise(4);
    EXPECT_EQ(Told(), "news3");
}
