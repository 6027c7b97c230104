#include <set>

#include "art/Icons.h"
#include "art/People.h"
#include "engine/AppFolders.h"
#include "engine/Texture.h"
#include "masterdata/IconData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "tests/GameTest.h"
#include "tests/WaitFor.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

namespace {

class IconsOfTheWorldTest : public GameTest {
protected:
    Shared<Texture> Draw(const std::string& icon) {
        const auto picture = std::dynamic_pointer_cast<Texture>(Icons::Make("UI/Icon_Texture/" + icon + ".png"));
        EXPECT_TRUE(WaitFor([&] { return picture->Changes() != 0; }, [&] { Frames(); })) << icon;
        return picture;
    }
    const TestFolder folder;
    const MasterData data{kSampleWorld};
};

}  // namespace

TEST_F(IconsOfTheWorldTest, EachShowsWhatItStandsForAndTheSameEachTime) {
    std::set<std::vector<std::uint32_t>> seen;
    for (const char* icon : {"1_1020", "1_5020", "3_2001", "5_3", "7_13", "31_1", "31_2", "31_3", "3_999999999"})
        EXPECT_TRUE(seen.insert(Draw(icon)->Pixels()).second) << icon;
    const auto files = std::distance(std::filesystem::directory_iterator(AppFolders::Cache() / "icons"), {});
    EXPECT_FALSE(seen.insert(Draw("1_1020")->Pixels()).second);  // out of the file
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(AppFolders::Cache() / "icons"), {}), files);
}

// Else somebody takes what he has for what he needs.
TEST_F(IconsOfTheWorldTest, EachThingThatIsCountedHasANameAndAPictureOfItsOwn) {
    std::set<std::string> names;
    std::set<std::vector<std::uint32_t>> pictures;
    for (const auto& thing : Norwend::Zoz::AllRows(Norwend::Zoz::Tables().StackedItemTable)) {
        const std::string icon = std::to_string(thing->icon->type) + "_" + std::to_string(thing->icon->code);
        EXPECT_TRUE(names.insert(thing->name.Str()).second) << thing->name.Str();
        EXPECT_TRUE(pictures.insert(Draw(icon)->Pixels()).second) << thing->name.Str();
    }
}

TEST_F(IconsOfTheWorldTest, AFrameLeavesTheFaceFree) {
    const auto frame = Draw("3_8051");
    const auto size = static_cast<std::size_t>(frame->Width());
    const auto isFree = [&](std::size_t x, std::size_t y) { return frame->Pixels()[y * size + x] >> 24 == 0; };
    EXPECT_TRUE(isFree(size / 2, size / 2));
    EXPECT_FALSE(isFree(size / 2, size / 10));
}

// Whoever could be the player looks as he has chosen to; another one of his kind has his own face, or a plain one.
TEST_F(IconsOfTheWorldTest, AnotherPlayerDoesNotWearThePlayersFace) {
    constexpr const char* kMan = "1_1011";
    const Icons::Face faces[] = {{.face = 2, .hair = 3, .eyes = 2}, {.face = 1, .hair = 1}};
    const auto drawOther = [this](const Shared<Texture>& own, const std::optional<Icons::Face>& face) {
        const auto other = Icons::OfOther(own, face);
        EXPECT_TRUE(WaitFor([&] { return other->Changes() != 0; }, [&] { Frames(); }));
        EXPECT_EQ(Icons::OfOther(other, face), other);
        return other->Pixels();
    };
    std::set<std::vector<std::uint32_t>> plain;
    for (const int own : {0, 1}) {
        Icons::SetOwnFace(faces[own]);
        const auto portrait = Draw(kMan);
        plain.insert(drawOther(portrait, {}));
        EXPECT_FALSE(plain.contains(portrait->Pixels()));
        const auto others = drawOther(portrait, faces[1 - own]);
        EXPECT_NE(others, portrait->Pixels());
        EXPECT_FALSE(plain.contains(others));
    }
    EXPECT_EQ(plain.size(), 1u);
    Icons::SetOwnFace({});
}

TEST_F(IconsOfTheWorldTest, ThePlayersPortraitWearsWhatHeWears) {
    constexpr const char* kMan = "1_1011";
    Icons::SetOwnFace({.costume = People::kUsual});
    const auto usual = Draw(kMan)->Pixels();
    Icons::SetOwnFace({.costume = People::kAtSea});
    const auto portrait = Draw(kMan);
    EXPECT_NE(portrait->Pixels(), usual);
    const auto inItsClothes = Icons::InItsClothes(portrait);
    EXPECT_TRUE(WaitFor([&] { return inItsClothes->Changes() != 0; }, [&] { Frames(); }));
    EXPECT_EQ(inItsClothes->Pixels(), usual);
    Icons::SetOwnFace({});
}

TEST_F(IconsOfTheWorldTest, AHerosPortraitChangesItsClothesWithHimAndThatOfAnothersDoesNot) {
    constexpr std::uint32_t kHero = 1020;
    const std::uint32_t usual = Norwend::Zoz::Tables().PersonTable.Find(kHero)->defaultAllModel;
    const auto portrait = Draw("1_1020"), others = Icons::OfOther(portrait, {});
    const auto pixels = portrait->Pixels();
    const auto changes = portrait->Changes();
    Icons::SetClothes({{usual, usual - usual % 100 + 1 + People::kForAFeast}});
    EXPECT_TRUE(WaitFor([&] { return portrait->Changes() != changes && others->Changes(); }, [&] { Frames(); }));
    EXPECT_NE(portrait->Pixels(), pixels);
    EXPECT_EQ(others->Pixels(), pixels);
    Icons::SetClothes({});
}

TEST_F(IconsOfTheWorldTest, WhateverStandsAboardHasAPictureOfItsOwn) {
    constexpr std::uint32_t kFacility = 22;
    std::set<std::vector<std::uint32_t>> pictures;
    for (const auto& icon : Icons::All())
        if (icon.type == kFacility)
            EXPECT_TRUE(pictures.insert(Draw("22_" + std::to_string(icon.code))->Pixels()).second) << icon.name;
    EXPECT_FALSE(pictures.empty());
}

TEST_F(IconsOfTheWorldTest, ALargeOneIsDrawnFinerAndAFileIsLeftAsItIs) {
    const auto small = Draw("1_5030");
    small->name = "UI/Icon_Texture/1_5030.png";
    const auto large = Icons::Large(small);
    EXPECT_TRUE(WaitFor([&] { return large->Changes() != 0; }, [&] { Frames(); }));
    EXPECT_GT(large->Width(), 3 * small->Width());
    const auto file = Shared<Texture>::Make(1, 1, std::vector<std::uint32_t>(1));
    file->name = small->name;
    EXPECT_EQ(Icons::Large(file), file);
}

TEST_F(IconsOfTheWorldTest, ABrokenFileIsDrawnAgain) {
    const auto whole = Draw("1_1030")->Pixels();
    for (const auto& file : std::filesystem::directory_iterator(AppFolders::Cache() / "icons"))
        Files::Write(file.path(), "half");
    EXPECT_EQ(Draw("1_1030")->Pixels(), whole);
}

TEST_F(IconsOfTheWorldTest, OtherNamesAreNoIcons) {
    EXPECT_FALSE(Icons::Make("Sprites/water.png"));
    EXPECT_FALSE(Icons::Make("Sprites/7_.png"));
}
