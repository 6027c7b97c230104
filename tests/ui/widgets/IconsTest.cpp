/*
 * Sets up icons, badges and counting labels with small hand-made data and reads back what their
 * parts show. Pictures come from the fixture's own factory, which draws each one as wide as its
 * code, so a test tells by the width which picture was loaded. Many tests give one widget several
 * things in turn, because parts are reused and must not keep anything of the thing before. Changes
 * that take time, such as pulses and counting, need frames to be run.
 */
#include <gtest/gtest.h>

#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TitleTableData.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UICountAnimationNumber.h"
#include "ui/widgets/UIHonorIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/windows/DefaultTemplates.h"

namespace {

class IconsTest : public testing::Test, public Tracked {
public:
    void Note() { ++told; }

protected:
    IconsTest() {
        // Templates and factories are added to the whole process, so a static makes this happen
        // once for all tests of the fixture. The factory can't be told apart by test afterwards;
        // draws does that, being true only while one of these tests lives.
        static const bool once =
            (AddDefaultTemplates(), Assets::AddFactory("UI/Icon_Texture/", ".png", &IconsTest::Draw), true);
        EXPECT_TRUE(once);
        draws = true;
    }
    ~IconsTest() override { draws = false; }
    // Pictures as wide as their code, but for those that don't exist.
    static Shared<Asset> Draw(std::string_view path) {
        if (!draws)
            return nullptr;  // other tests have other icons
        // The folder name has an underscore too, so the code is what follows the last one; stoi
        // stops at the ending. Code 404 and the folder of type 0 stand for missing pictures.
        const int code = std::stoi(std::string(path.substr(path.rfind('_') + 1)));
        return code == 404 || path.starts_with("UI/Icon_Texture/0/")
                   ? nullptr
                   : Shared<Asset>(Shared<Texture>::Make(code % 1000, 1, std::vector<std::uint32_t>(code % 1000u)));
    }
    static int WidthOf(const UIIcon& icon) { return icon.IconSettings()->iconTexture->texture->Width(); }

    static inline bool draws = false;
    TestFolder folder;
    Scene scene;
    int told = 0;
};

}  // namespace

TEST_F(IconsTest, AMissingPictureShowsTheEmptyOneOfItsType) {
    auto& icon = Build<UIIcon>(scene.Root(), "Icon");
    EXPECT_TRUE(icon.IsLoading());
    icon.Set(NorwendData::IconData{.type = 5, .code = 12});
    EXPECT_FALSE(icon.IsLoading());
    EXPECT_EQ(WidthOf(icon), 12);
    icon.Set(NorwendData::IconData{.type = 5, .code = 404});
    // 404 can't be loaded, so the width is that of the empty icon's code and not what is left of
    // the 12 before.
    EXPECT_EQ(WidthOf(icon), static_cast<int>(UIIconSettings::cEmptyIconCode % 1000));
    icon.Clear();
    scene.Frame();
    icon.Set(NorwendData::IconData{.type = 5, .code = 7});
    EXPECT_EQ(WidthOf(icon), 7);
}

TEST_F(IconsTest, AnItemShowsWhatItIs) {
    auto& icon = Build<UIItemDataIcon>(scene.Root(), "Item");
    NorwendData::StackItem ore{};
    ore.id = 8'000'000'001;
    ore.rarity = 2;
    NorwendData::ItemData sword{};
    sword.code = 1'000'000'007;
    sword.rarity = 4;
    const NorwendData::IconData picture{.type = 5, .code = 12};
    sword.icon = &picture;
    icon.ShowLevel = true;
    icon.SetupWithLevel(sword, 30);
    auto& parts = *icon.GetSetting();
    const auto stars = [&] {
        int count = 0;
        for (Sprite& star : parts.rarityStarsTable->raritySprites)
            count += star.GetObject().IsActive();
        return count;
    };
    EXPECT_EQ(stars(), 4);
    EXPECT_TRUE(parts.uiIcon->NowIconData());
    EXPECT_TRUE(parts.levelLabel->GetObject().IsActive());
    EXPECT_TRUE(parts.equipmentNotSynthesizableIconSprite->GetObject().IsActive());
    icon.SetupWithPossessionCount(ore, 0);
    // The same parts now show another kind of thing: two stars are left of four, and the equipment
    // mark is gone.
    EXPECT_EQ(stars(), 2);
    EXPECT_FALSE(parts.uiIcon->NowIconData());  // which has none
    EXPECT_FALSE(parts.equipmentNotSynthesizableIconSprite->GetObject().IsActive());
    EXPECT_EQ(parts.possessionCountLabel->color.Get(), (Color{1, 0, 0, 1}));
    // The flag works at once on what is already shown, without another setup.
    icon.ShowRarity = false;
    EXPECT_FALSE(parts.rarityStarsTable->GetObject().IsActive());
}

TEST_F(IconsTest, AnAnimaLiesOnItsOwnGroundAndWhatFollowsItDoesnt) {
    const MasterData data(R"({"StackedItemTable": {"63000000002": {"id": 63000000002}}})");
    auto& icon = Build<UIItemDataIcon>(scene.Root(), "Item");
    // Sets up the one icon with a code and tells which ground it chose. As the icon is the same
    // each time, the flags of the code before must be cleared by the setup.
    const auto groundOf = [&](std::uint64_t code) {
        NorwendData::INorwendItemData item;
        item.Code = code;
        icon.Setup(item);
        return icon.ShowAnimaBackground ? 1 : icon.ShowAnima2Background ? 2 : 0;
    };
    EXPECT_EQ(groundOf(62'000'000'001), 1);
    EXPECT_EQ(groundOf(63'000'000'001), 2);
    EXPECT_FALSE(icon.GetSetting()->backgroundSprite->GetObject().IsActive());
    EXPECT_EQ(groundOf(63'000'000'002), 0);  // which is a stacked item, too
    EXPECT_TRUE(icon.GetSetting()->backgroundSprite->GetObject().IsActive());
    icon.ShowAnimaBackground = true;  // a beast, for its anima
    // This code asks for no ground of its own, and a flag that was set by hand survives the setup,
    // unlike one the setup has chosen itself.
    EXPECT_EQ(groundOf(60'000'000'001), 1);
}

TEST_F(IconsTest, TheLastWishOfABadgeWins) {
    auto& hidden = Build<UINumberBadgeController>(scene.Root(), "Badge", false);
    hidden.SetNumber(5);  // nobody has seen it yet: forgotten
    hidden.GetObject().SetActive(true);
    ASSERT_TRUE(hidden.Badge());
    hidden.SetNumber(3);
    EXPECT_TRUE(hidden.Badge()->IsVisible());
    hidden.SetNumber(0);
    EXPECT_FALSE(hidden.Badge()->IsVisible());
}

TEST_F(IconsTest, BadgesPulseTogether) {
    scene.Root().Add<UIBadgeHeartbeat>();
    auto& first = Build<UIStringBadgeController>(scene.Root(), "First");
    first.SetText("new");
    int pulses = 0;
    first.SetActionOnStartAnimation(Callback<>(this, [&] { ++pulses; }));
    scene.Frame(0.5f);
    scene.Frame(0.6f);
    // The two frames make 1.1 seconds, enough for one pulse.
    EXPECT_EQ(pulses, 1);
    scene.Frame(5);
    // One long frame brings one pulse and doesn't make up for those that would have fitted into
    // five seconds.
    EXPECT_EQ(pulses, 2);
}

TEST_F(IconsTest, ABadgeThatStandsStillTakesTurnsToo) {
    scene.Root().Add<UIBadgeHeartbeat>();
    auto& badge = Build<UIStringBadge>(scene.Root(), "New");
    // There is no animation to start, yet the turn is still told.
    badge.anim.Set(nullptr);
    badge.OnStartAnimation.Add(this, &IconsTest::Note);
    scene.Frame(1.1f);
    EXPECT_EQ(told, 1);
}

TEST_F(IconsTest, ANumberCountsToItsEndAndStopsThere) {
    auto& label = Build<Label>(scene.Root(), "Number");
    auto& number = label.GetObject().Add<UICountAnimationNumber>();
    number.CountSpeed = 2;
    number.SetNumber(0, 100);
    scene.Frame(1);
    // At a speed of 2 the count takes two seconds, so one second is half of the way. The five that
    // follow go far past the end and must not overshoot 100.
    EXPECT_EQ(label.text.Get(), "50");
    scene.Frame(5);
    EXPECT_EQ(label.text.Get(), "100");
    number.DisplayType = UICountAnimationNumber::NumberDisplayType::Time;
    number.SetNumber(125);
    // 125 is 2 * 60 + 5, and the seconds are filled up to two digits. With a single argument
    // nothing is counted and the label changes at once.
    EXPECT_EQ(label.text.Get(), "2:05");
}

TEST_F(IconsTest, StatusIconsFindTheirSprites) {
    auto& resist = Build<UIResistIcon>(scene.Root(), "Resist");
    resist.SetResistType(UIResistIcon::ResistType::Stab, 2);
    EXPECT_EQ(resist.icon->spriteName.Get(), "stab_weak");
    EXPECT_FALSE(resist.Description().empty());
    auto& race = Build<UIRaceIcon>(scene.Root(), "Race");
    race.SetRace(UIRaceIcon::Race::Beast);
    EXPECT_EQ(race.icon->spriteName.Get(), "races_icon07");
    race.SetRace(UIRaceIcon::Race::None);
    EXPECT_FALSE(race.icon->IsEnabled());
}

TEST_F(IconsTest, NothingOfTheThingBeforeStays) {
    auto& icon = Build<UIItemDataIcon>(scene.Root(), "Item");
    NorwendData::ItemData fixed{};
    fixed.code = 1'000'000'007;
    NorwendData::TitleTableData title{};
    title.code = 6'000'000'001;
    title.trophyCode = 7;
    icon.Setup(fixed);
    auto& parts = *icon.GetSetting();
    // A title brings a trophy and no picture, an item the reverse of that for the trophy, so going
    // there and back shows whether each setup clears what it doesn't use.
    icon.Setup(title);
    EXPECT_TRUE(parts.honorIcon->trophySprite->IsEnabled());
    // Trophy code 7 is written with two digits in the sprite's name.
    EXPECT_EQ(parts.honorIcon->trophySprite->spriteName.Get(), "honor_emblemicon07");
    EXPECT_FALSE(parts.uiIcon->NowIconData());
    icon.Setup(fixed);
    EXPECT_FALSE(parts.honorIcon->trophySprite->IsEnabled());
    icon.SetupOnlyIcon({.type = 5, .code = 12});
    EXPECT_FALSE(icon.ShowEquipmentNotSynthesizableIcon);
    EXPECT_EQ(WidthOf(*parts.uiIcon), 12);
}

TEST_F(IconsTest, ALayoutMayBringThePartsOfAnItem) {
    auto& parts = Build<UIItemDataIconSettings>(scene.Root(), "Parts", false);
    NorwendData::ItemData sword{};
    sword.code = 1'000'000'007;
    // Only with shouldAvoidCreation does the icon take the parts it is given, and then it also
    // switches them on. The case without it comes first, as the parts are shared by both rounds
    // and would already be active.
    for (const bool isOwn : {false, true}) {
        auto& icon = Build<UIItemDataIcon>(scene.Root(), "Item");
        icon.itemDataIconSettings.Set(&parts.GetObject());
        icon.shouldAvoidCreation = isOwn;
        icon.Setup(sword);
        EXPECT_EQ(icon.GetSetting() == &parts, isOwn);
        EXPECT_EQ(parts.GetObject().IsActive(), isOwn);
    }
}

// The icon is half as large as others.
TEST_F(IconsTest, OnAPhoneTheLevelOfASmallIconIsLarger) {
    const Vector2 before = Display::Size();
    Display::SetSize({540, 1170});
    auto& top = scene.Root().AddChild("Interface");
    top.Add<InterfaceRoot>();
    auto& icon = Build<UIItemDataIcon>(top, "Item");
    icon.GetObject().SetLocalScale({0.5f, 0.5f, 1});
    NorwendData::ItemData sword{};
    sword.code = 1'000'000'007;
    icon.ShowLevel = true;
    icon.SetupWithLevel(sword, 30);
    scene.Frame();
    const auto& level = *icon.GetSetting()->levelLabel;
    // The icon's own scale is 0.5, so a label that only followed it would stay below 0.7. The next
    // check keeps the larger level from growing too wide.
    EXPECT_GT(level.GetObject().WorldScale().y, 0.7f);
    EXPECT_LT(static_cast<float>(level.Width()) * level.GetObject().WorldScale().x, 50);
    Display::SetSize(before);
}

TEST_F(IconsTest, OnlyWhatIsKnownTellsOfItsWindow) {
    auto& icon = Build<UIItemDataIcon>(scene.Root(), "Item");
    icon.OnOpenDetailWindowAction.Add(this, &IconsTest::Note);
    icon.OpenDetailWindow();
    EXPECT_EQ(told, 0);  // it shows nothing yet
    NorwendData::StackItem odd{};
    odd.id = 10'000'000'001;  // a kind without a window
    icon.Setup(odd);
    icon.OpenDetailWindow();
    // The action is told because the icon holds a thing, whether or not that kind has a window.
    EXPECT_EQ(told, 1);
}

TEST_F(IconsTest, ASpriteShowsThePictureOfALayoutWithoutTexture) {
    auto& object = scene.Root().AddChild("Settings");
    auto& sprite = object.AddChild("Picture").Add<Sprite>();
    auto& settings = object.Add<UIIconSettings>();
    settings.iconSprite.Set(&sprite.GetObject());
    settings.Set({.type = 5, .code = 12}, UIIconSettings::Size::L);
    // The settings have a sprite and no texture of their own here, so both the picture and the
    // colour must reach that sprite.
    ASSERT_TRUE(sprite.texture);
    EXPECT_EQ(sprite.texture->Width(), 12);
    settings.SetColor(Color::Gray());
    EXPECT_EQ(sprite.color.Get(), Color::Gray());
}
