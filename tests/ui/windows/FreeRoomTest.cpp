#include <gtest/gtest.h>

#include "engine/Members.h"
#include "engine/Sprite.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/battle/HangingMarks.h"
#include "ui/windows/FreeRoom.h"

TEST(FreeRoom, TheNearestRoomIsTaken) {
    const Rect screen{-500, -300, 1000, 600};
    const std::vector<Rect> row{{-100, -20, 200, 40}}, two{{-100, -20, 200, 40}, {-100, 20, 200, 40}};
    const std::vector<Rect> everywhere{{-500, -300, 1000, 600}};
    struct Case {
        const char* what;
        const std::vector<Rect>& taken;
        Rect wanted;
        Vector2 way;
    };
    for (const Case& one : {Case{"free", row, {-50, 30, 100, 20}, {0, 0}},
                            {"above it", row, {-50, 5, 100, 20}, {0, 15}},
                            {"below it", row, {-50, -25, 100, 20}, {0, -15}},
                            {"beside it", row, {90, -10, 100, 20}, {10, 0}},
                            {"above both", two, {-50, 15, 100, 20}, {0, 45}},
                            {"onto the screen", row, {450, 290, 100, 20}, {-50, -10}},
                            {"no room: only onto the screen", everywhere, {450, 0, 100, 20}, {-50, 0}}}) {
        const Vector2 way = FreeRoom::WayToRoom(one.wanted, {.taken = one.taken, .screen = screen});
        EXPECT_NEAR(way.x, one.way.x, 0.01f) << one.what;
        EXPECT_NEAR(way.y, one.way.y, 0.01f) << one.what;
    }
}

// What the player has stands at the top, and a sign hangs below it.
TEST(FreeRoom, WithoutRoomItCoversASignRatherThanWhatThePlayerHas) {
    const Rect screen{-500, -100, 1000, 200}, wanted{-400, 50, 800, 50};
    const std::vector<Rect> taken{{-500, 50, 1000, 50}, {-500, -100, 1000, 100}, {-20, 0, 20, 20}};
    EXPECT_NEAR(FreeRoom::WayToRoom(wanted, {.taken = taken, .screen = screen}).y, 0, 0.01f);
    const Vector2 way = FreeRoom::WayToRoom(wanted, {.taken = taken, .screen = screen, .coversLeast = true});
    EXPECT_NEAR(way.y, -50, 0.01f);
}

TEST(FreeRoom, WhoeverWalksOnKeepsBesideIt) {
    const std::vector<Rect> bubble{{-100, 0, 200, 300}};
    const Vector2 before{0, -20};  // half a pixel too little by now
    const Vector2 way =
        FreeRoom::WayToRoom({-50, -0.5f, 100, 21}, {.taken = bubble, .screen = {-500, -300, 1000, 600}, .now = before});
    EXPECT_NEAR(way.y, -20.5f, 0.01f);
}

class HangingMarksTest : public WindowGame {
protected:
    // How far a mark has gone aside that wants to hang in the middle.
    float Aside(const Widget& mark, HangingMarks::Rank rank) {
        const Vector2 size{static_cast<float>(mark.Width()), static_cast<float>(mark.Height())};
        return HangingMarks::Place(mark, rank, {}, {-size.x / 2, -size.y / 2, size.x, size.y}).Length();
    }
    Widget& Add(const char* name, int width, int height) {
        auto& mark = ui.AddChild(name).Add<Widget>();
        mark.SetSize(width, height);
        return mark;
    }
};

TEST_F(HangingMarksTest, NobodyJumpsOutOfTheWayOfAWindowThatDarkensTheWorld) {
    auto& window = OpenWindow<WindowBase>(WindowIndex::MessageWindow).GetObject();
    for (SceneObject* part : std::vector(window.Children()))
        part->SetActive(false);
    const auto add = [&](const char* name, int size, int depth) {
        auto& sprite = window.AddChild(name).Add<Sprite>();
        sprite.SetSize(size, size);
        sprite.depth = depth;
    };
    add("Box", 200, 2);
    const auto& mark = Add("Name", 150, 30);
    const auto settled = [&] {
        float way = 0;
        for (int i = 0; i < 60; ++i, Frames(1))
            way = Aside(mark, HangingMarks::Rank::Name);
        return way;
    };
    EXPECT_GT(settled(), 50);
    add("Cover", 9000, 1);
    EXPECT_NEAR(settled(), 0, 0.1f);
}

TEST_F(HangingMarksTest, ASignMakesRoomForWords) {
    const auto &words = Add("Words", 600, 80), &sign = Add("Sign", 76, 76);
    float ofWords = 0, ofSign = 0;
    for (int i = 0; i < 60; ++i, Frames(1)) {
        ofSign = Aside(sign, HangingMarks::Rank::Sign);
        ofWords = Aside(words, HangingMarks::Rank::Words);
    }
    EXPECT_NEAR(ofWords, 0, 0.1f);
    EXPECT_GT(ofSign, 70);
}

TEST_F(HangingMarksTest, ASignNeverCrossesWords) {
    const auto &words = Add("Words", 600, 80), &sign = Add("Sign", 76, 76);
    const Rect read{-300, -40, 600, 80}, room{-38, -38, 76, 76};
    for (int y = -120; y <= 120; y += 2, Frames(1)) {
        Aside(words, HangingMarks::Rank::Words);
        const Vector2 at = HangingMarks::Place(sign, HangingMarks::Rank::Sign, {0, static_cast<float>(y)}, room);
        ASSERT_FALSE(FreeRoom::Overlap({at.x + room.x, at.y + room.y, room.width, room.height}, read)) << y;
    }
}
