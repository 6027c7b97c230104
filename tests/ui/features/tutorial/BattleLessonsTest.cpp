#include "battle/party/BattleManager.h"
#include "battle/party/BattlePointer.h"
#include "battle/party/MobBattleData.h"
#include "engine/Camera.h"
#include "localworld/FirstSteps.h"
#include "tests/ui/features/tutorial/TutorialGame.h"

// A newcomer's first battle, which teaches him.
class BattleLessonsTest : public TutorialGame {
protected:
    BattleLessonsTest() {
        using namespace LocalWorld::FirstSteps;
        for (auto* player : world.game.players.Connected()) {
            player->SetFlag(kTutorials, kState, std::int64_t{1} << kMonster);
            player->quests.clear();
            for (auto& team : player->belongings.teams.formations)  // nobody else hits whom he hasn't sent anybody to
                team.slots.resize(1);
        }
        Teach("battle start 1001");
    }

    static std::string Lesson() { return Tutorial() ? std::string(Tutorial()->Type().name) : ""; }
    // From and to, in pixels, once both can be seen.
    std::vector<Vector2> WayOfHand() {
        std::vector<Vector2> way;
        EXPECT_TRUE(Until([&] {
            const auto* target = Tutorial() ? Tutorial()->GetObject().FindBelow<TutorialTarget>() : nullptr;
            way = target ? target->Way() : std::vector<Vector2>();
            return !way.empty();
        })) << Shown();
        for (Vector2& place : way)
            place = {place.x * Display::Size().x, place.y * Display::Size().y};
        way.resize(2);
        return way;
    }
    static Ref<BattleObjectData> MonsterAt(Vector2 pixels) {
        return BattlePointer::GetPressedBattleObjectData(pixels, LayerUtility::Enemy.Mask());
    }
    // Where a finger reaches another one than this.
    static std::optional<Vector2> PlaceOfOther(const Ref<BattleObjectData>& shown) {
        for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
            if (one && one->IsEnemy() && one != shown) {
                const Vector3 seen =
                    Camera::Main()->WorldToViewportPoint(one->GetObject().Position() + Vector3(0, one->Height / 2, 0));
                const Vector2 pixels{seen.x * Display::Size().x, seen.y * Display::Size().y};
                if (MonsterAt(pixels) == one)
                    return pixels;
            }
        return std::nullopt;
    }
    void Drag(Vector2 from, Vector2 to) {
        constexpr int kSteps = 20;  // a second
        Input::TouchBegins(0, from);
        for (int i = 0; i <= kSteps; ++i) {
            Frame();
            Input::TouchMoves(0, from + (to - from) * (static_cast<float>(i) / kSteps));
        }
        Frame();
        Input::TouchEnds(0);
        Frame();
    }
    void ExpectNextSoon() {
        constexpr int kSoon = 160;  // frames: eight seconds
        int frames = 0;
        EXPECT_TRUE(Until([&] { return Lesson() == "UIBattleSkillTutorial" || ++frames > kSoon; }));
        EXPECT_LE(frames, kSoon) << Shown();
    }
};

TEST_F(BattleLessonsTest, AnAttackOnAnyMonsterCounts) {
    const auto way = WayOfHand();
    ASSERT_EQ(Lesson(), "UIBattleAttackTutorial");
    const auto shown = MonsterAt(way[1]);
    EXPECT_TRUE(shown) << "the hand ends at somebody whom a finger reaches";
    std::optional<Vector2> other;
    ASSERT_TRUE(Until([&] { return (other = PlaceOfOther(shown)).has_value(); }));
    Drag(way[0], *other);
    ExpectNextSoon();
}

// His face is at the edge of the screen, where a finger moves the view.
TEST_F(BattleLessonsTest, OnAnUprightScreenTheHandLeadsToAMonster) {
    Display::SetSize({540, 1170});
    for (int i = 0; i < 20; ++i)
        Frame();
    const auto way = WayOfHand();
    Drag(way[0], way[1]);
    ExpectNextSoon();
}

TEST_F(BattleLessonsTest, WhoeverOnlyWatchesWinsAllTheSame) {
    EXPECT_TRUE(Until([] {
        const auto battle = BattleManager::GetInstance();
        return battle && battle->IsBattleResult;
    })) << Shown();
}
