/*
 * Checks that achievements unlocked before the player has an account are kept until a sign-in
 * succeeds, and are then handed over once. A fake platform stores the sign-in callbacks, and the
 * fixture answers them when a test says so.
 */
#include <gtest/gtest.h>

#include "models/PlayGamesService.h"

using namespace GooglePlayGamesService;

namespace {

// A phone whose player decides when to sign in.
class Phone : public GamesPlatform {
public:
    struct State {
        bool hasAccount = false;
        std::vector<OnSignIn> asked;
        std::string done;
    };
    explicit Phone(State& state) : state_(state) {}
    bool HasAccount() const override { return state_.hasAccount; }
    void SignIn(SignInKind kind, const OnSignIn& onResult) override {
        // A silent sign-in fails at once with 4, so only the other kinds are left for the test to
        // answer.
        if (kind == SignInKind::SilentStorage)
            return onResult(4);
        state_.asked.push_back(onResult);
    }
    void LoadAchievements(const std::function<void(bool)>& onResult) override { onResult(true); }
    void UnlockAchievement(const std::string& id) override { state_.done += id + " "; }
    void SubmitScore(const std::string&, std::int64_t) override {}
    void Show(Screen) override { state_.done += "screen "; }

private:
    State& state_;
};

class PlayGamesTest : public testing::Test, public Tracked {
protected:
    void Answer(std::optional<int> error) {
        // The account must be there before the callbacks run, since they may ask for it. The list
        // is emptied first, because a callback may sign in again and add to it during the loop.
        phone.hasAccount = !error;
        const auto asked = std::exchange(phone.asked, {});
        for (const auto& answer : asked)
            answer(error);
    }
    Phone::State phone;
    GooglePlayGamesClient client{std::make_unique<Phone>(phone)};
};

}  // namespace

TEST_F(PlayGamesTest, WhatNeedsAnAccountWaitsForOne) {
    client.UnlockAchievements({"a", "b"});
    int error = 0;
    client.SignInFailed = Callback<int>(this, [&error](int code) { error = code; });
    Answer(12);
    EXPECT_EQ(error, 12);
    EXPECT_EQ(phone.done, "");
    client.Connection();
    Answer({});
    EXPECT_EQ(phone.done, "a b ");
    // A further sign-in must not unlock "a" and "b" a second time.
    client.Connection();
    Answer({});
    client.ShowAchievements();
    EXPECT_EQ(phone.done, "a b screen ");
}
