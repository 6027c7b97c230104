/*
 * Plays the option window and its neighbours for graphics, keys and the order of the feed. A test
 * sets values in the config, opens a window, chooses or presses something, and then reads the
 * config, the marks on the page and the message that was told. Much of it is about settings that
 * change one another, such as a quality and its parts, or the two followers of which just one may
 * be on. The config is shared with the windows, so the order of setting a value and opening the
 * window matters.
 */
#include "core/constants/UserFlagKey.h"
#include "core/input/FieldKeyBindInfoManager.h"
#include "core/settings/Config.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Slider.h"
#include "masterdata/TextOf.h"
#include "models/hud/FeedModel.h"
#include "models/login/UserFlagModel.h"
#include "sound/SoundManager.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/settings/UIFeedOrderOptionWindow.h"
#include "ui/features/settings/UIFieldKeyBind.h"
#include "ui/features/settings/UIGraphicsSetupWindow.h"
#include "ui/features/settings/UIOptionMenuWindow.h"
#include "ui/windows/UIAndroidBackEventListener.h"

using namespace Norwend::Zoz;

// TestFolder stands first among the bases, so it is there before the game starts and goes after
// the game has ended.
struct OptionsTest : TestFolder, WindowGame {
    // The choice at that place of an option, on whatever page.
    void Choose(const char* option, std::size_t choice) {
        // The choice is counted from 0 by its place among the toggles, but what is set is the
        // toggle's GroupValue, and the two can differ: choice 4 of the quality stores 5. The
        // option window must be open.
        auto& group = WindowManager::GetWindow(WindowIndex::OptionMenuWindow)
                          ->GetObject()
                          .FindDescendant(option)
                          ->Get<UIOptionSettingToggleGroup>();
        group.SetValue(group.toggles[choice].GroupValue);
        Wait(0.3f);
    }
    const ServerClock clock{1'700'000'000'000};
    SoundManager& sounds = scene.Root().Add<SoundManager>();
    GameConfig& config = Config::GetGameConfig();
};

TEST_F(OptionsTest, WhatIsChosenIsStoredAndNothingElse) {
    // Opening the window must not round 2 or 45 to something it offers. Just the lowest bit of the
    // flags is dropped, so 0b100011 becomes 0b100010.
    config.LocalPushOptionFlag.SetValue(0b10'0011);
    config.GraphicsShadow.SetValue(2);  // which has no choice of its own
    config.Fps.SetValue(45);
    OpenWindow(WindowIndex::OptionMenuWindow);
    Wait(0.5f);
    EXPECT_EQ(config.LocalPushOptionFlag.value(), 0b10'0010);  // the lowest notice can't be chosen
    EXPECT_EQ(config.GraphicsShadow.value(), 2);
    EXPECT_EQ(config.Fps.value(), 45);

    // The place of a choice says nothing of the value: choice 0 of pcFocusMute stores true and
    // choice 0 of norwendNamePlate stores false. Pointers to members let one loop check them all.
    struct {
        const char* option;
        std::size_t choice;
        ConfigData<bool> GameConfigSettings::*setting;
        bool stored;
    } const cases[] = {{"cameraLR", 1, &GameConfig::IsReverseCameraOperationLR, true},
                       {"fieldMenuScale", 1, &GameConfig::IsSmallFieldMenu, true},
                       {"norwendNamePlate", 0, &GameConfig::ShowNorwendNamePlate, false},
                       {"pcFocusMute", 0, &GameConfig::IsPcFocusSoundMute, true},
                       {"soundMute", 1, &GameConfig::IsMute, true}};
    for (const auto& row : cases) {
        // If the value were there from the start, the check after the choice would prove nothing.
        EXPECT_NE((config.*row.setting).value(), row.stored) << row.option;
        Choose(row.option, row.choice);
        EXPECT_EQ((config.*row.setting).value(), row.stored) << row.option;
    }
    // A quality writes its parts too, among them the resolution and even a distance for sounds.
    Choose("graphicsTargetQualityPreset", 4);
    EXPECT_EQ(config.GraphicsShadow.value(), 5);
    EXPECT_EQ(config.SoundInvalidDistance.value(), 80);
    EXPECT_EQ(config.GraphicsResolution.value(), 4);
    Choose("pushNotifyIgnoreTime", 1);
    EXPECT_EQ(config.LocalPushBanTime.value(), 12'206);  // a night
}

TEST_F(OptionsTest, AnHourThatNoClockKnowsIsMidnight) {
    config.LocalPushBanTime.SetValue(12'206);
    auto& window = OpenWindow(WindowIndex::OptionMenuWindow).GetObject();
    Press("UIOptionMenuWindow.OnTouchTabOther");
    auto& input = window.FindDescendant("pushNotifyFirstTimeInput")->Get<InputField>();
    // The field must be selected while the digits are typed. As long as it is, "45" is left alone
    // and the stored time stays as it was.
    input.SetSelected(true);
    for (const char* digit : {"4", "5"})
        input.Type(digit);
    Wait(0.3f);
    EXPECT_EQ(input.Value(), "45");  // he may not be done
    EXPECT_EQ(config.LocalPushBanTime.value(), 12'206);
    Press("UIOptionMenuWindow.OnClose");
    // Closing ends the typing. 45 is no hour and becomes 0, so the 22 in 12'206 turns to 00 and
    // gives 10'006; the last hour, 06, is kept.
    EXPECT_EQ(config.LocalPushBanTime.value(), 10'006);
}

TEST_F(OptionsTest, WhoeverChangesAPartOfAQualityHasHisOwn) {
    OpenWindow(WindowIndex::OptionMenuWindow);
    Choose("graphicsTargetQualityPreset", 4);
    EXPECT_EQ(config.GraphicsTargetQualityPreset.value(), 5);
    Choose("battleWeakEffect", 0);  // which belongs to none
    EXPECT_EQ(config.GraphicsTargetQualityPreset.value(), 5);
    // One part that departs from the quality is enough to give up the preset: it goes from 5 to 0,
    // and the general setting becomes the player's own.
    Choose("graphicsPhysics", 0);
    EXPECT_EQ(config.GraphicsTargetQualityPreset.value(), 0);
    EXPECT_EQ(config.GlobalGraphicsSettingData.value(), UIGraphicsSetupWindow::kOwnQuality);
    // Choosing the quality again writes its parts anew, so the physics that were switched off come
    // back.
    Choose("graphicsTargetQualityPreset", 4);
    EXPECT_TRUE(config.GraphicsPhysics.value());
}

TEST_F(OptionsTest, WhatWasChosenForTheDeviceIsMarkedUntilThePlayerChangesIt) {
    UIGraphicsSetupWindow::SetQualitySettings(UIGraphicsSetupWindow::GraphicsQuality::Low);
    // Must come after SetQualitySettings, which would write the lower resolution of that quality
    // over it. The mark for the device is set last, when the values are complete.
    config.GraphicsResolution.SetValue(4);  // than which others of that quality have less
    config.GlobalGraphicsSettingData.SetValue(UIGraphicsSetupWindow::kDeviceQuality);
    auto& window = OpenWindow(WindowIndex::OptionMenuWindow).GetObject();
    const auto marked = [&] {
        return window.FindDescendant("graphicsTargetQualityPreset")->Get<UIOptionSettingToggleGroup>().Value();
    };
    Press("UIOptionMenuWindow.OnTouchTabGraphic");
    Choose("battleWeakEffect", 0);  // which belongs to no quality
    EXPECT_TRUE(IsSeen("deviceQuality"));
    EXPECT_FALSE(IsSeen("ownQuality"));
    EXPECT_EQ(marked(), 0);  // it is none of the common ones
    // Neither opening the window nor a choice outside the qualities may bring back the resolution
    // of Low.
    EXPECT_EQ(config.GraphicsResolution.value(), 4);
    // A part of the quality has now been changed by the player, so the mark passes from the device
    // to his own. The preset stays at 0 in both cases.
    Choose("graphicsPhysics", 1);
    EXPECT_FALSE(IsSeen("deviceQuality"));
    EXPECT_TRUE(IsSeen("ownQuality"));
    EXPECT_EQ(marked(), 0);
}

TEST_F(OptionsTest, AQualityIsTheSameInBothWindows) {
    OpenWindow(WindowIndex::OptionMenuWindow);
    // Quality 1 is choice 0, and 5 is choice 4. Each is chosen in one window and then written
    // again by the other, and the preset must still bear the same number.
    for (int quality = 1; quality <= 5; ++quality) {
        Choose("graphicsTargetQualityPreset", static_cast<std::size_t>(quality) - 1);
        UIGraphicsSetupWindow::SetQualitySettings(
            static_cast<UIGraphicsSetupWindow::GraphicsQuality>(config.GlobalGraphicsSettingData.value()));
        EXPECT_EQ(config.GraphicsTargetQualityPreset.value(), quality);
    }
}

TEST_F(OptionsTest, TheNextAreaIsToldOfOnce) {
    OpenWindow(WindowIndex::OptionMenuWindow);
    Choose("graphicsAnotherPlayerDisplay", 1);
    EXPECT_EQ(Told(), TextOf("DIC_OPTION_ALERT_CHANGE_AREA_MESSAGE"));
    // A second change of the same option must bring no second message. The first choice here
    // stores 2 and not 0.
    Choose("graphicsAnotherPlayerDisplay", 0);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_EQ(config.DisplayAnotherPlayerType.value(), 2);
}

TEST_F(OptionsTest, OneWayToWalkIsLeft) {
    config.IsFieldCameraTraceUnit.SetValue(true);
    OpenWindow(WindowIndex::OptionMenuWindow);
    Choose("fieldDirectMove", 0);
    // With both ways switched off nobody could walk, so the window says so and leaves
    // IsSwipeFieldMove on. Tapping stays off as chosen, and the camera, which has no part in this,
    // keeps its setting.
    Choose("pcTapMove", 0);
    EXPECT_EQ(Told(), TextOf("DIC_OPTION_ALERT_KEEP_A_WAY_TO_WALK"));
    EXPECT_TRUE(config.IsSwipeFieldMove.value());
    EXPECT_FALSE(config.IsPcTapMove.value());
    EXPECT_TRUE(config.IsFieldCameraTraceUnit.value());
}

TEST_F(OptionsTest, TheWindowIsAsWideOnEachOfItsPages) {
    const auto& frame = OpenWindow(WindowIndex::OptionMenuWindow).GetObject().FindDescendant("Frame")->Get<Widget>();
    // Taken from the page that is open at first; the others must not widen or narrow the frame.
    // Two frames are given to the layout after each change of page.
    const int width = frame.Width();
    for (const char* page : {"Sound", "Graphic", "AutoPilot", "Pc", "Other"}) {
        Press(std::string("UIOptionMenuWindow.OnTouchTab") + page);
        Frames(2);
        EXPECT_EQ(frame.Width(), width) << page;
    }
}

TEST_F(OptionsTest, VolumesFollowTheFinger) {
    auto& window = OpenWindow(WindowIndex::OptionMenuWindow).GetObject();
    const auto set = [&](const char* name, float value) {
        window.FindDescendant(name)->Get<UIOptionSettingSlider>().slider->SetValue(value);
        Frames(2);
    };
    Press("UIOptionMenuWindow.OnTouchTabSound");
    EXPECT_FALSE(window.FindDescendant("refThmbs1")->IsActive());
    set("soundSe", 0.8f);
    set("soundMasterVolume", 0.5f);
    EXPECT_FLOAT_EQ(config.SEVolume.value(), 0.8f);
    // The bar shows what is heard, 0.8 * 0.5 = 0.4, while the stored volume of the effects stays
    // at 0.8.
    EXPECT_FLOAT_EQ(window.FindDescendant("seCalcMasterVolumeUI")->Get<ProgressBar>().Value(), 0.4f);
    EXPECT_TRUE(window.FindDescendant("refThmbs1")->IsActiveInHierarchy());
}

TEST_F(OptionsTest, OnlyTheQualityOfTheDeviceIsRecommended) {
    UIGraphicsSetupWindow::Suggest({});
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("suggestionLabel"));
    // High is not what was suggested for the device, so the label has to go as soon as it is
    // chosen.
    Press("UIGraphicsSetupWindow.OnClickHigh");
    EXPECT_FALSE(IsSeen("suggestionLabel"));
    Press("UIGraphicsSetupWindow.OnClickCancel");
}

TEST_F(OptionsTest, WhoeverHasChosenTheGraphicsIsBackOnTheirPage) {
    auto& window = OpenWindow(WindowIndex::OptionMenuWindow).GetObject();
    const auto isShown = [&](const char* page) { return window.FindDescendant(page)->IsActiveInHierarchy(); };
    Press("UIOptionMenuWindow.OnTouchTabGraphic");
    // This closes the option window and opens the one for graphics. Cancelling there must lead
    // back to the page that the player came from.
    Press("UIOptionMenuWindow.OnClickPowerChange");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::OptionMenuWindow));
    Press("UIGraphicsSetupWindow.OnClickCancel");
    Wait(0.5f);
    EXPECT_TRUE(isShown("objTabViewGraphic"));
    Press("UIOptionMenuWindow.OnClose");
    Wait(0.5f);
    // The page is remembered just for that way back. After an ordinary close the window begins
    // with the game page again.
    OpenWindow(WindowIndex::OptionMenuWindow);
    EXPECT_TRUE(isShown("objTabViewGame"));
}

// Both would stand in the same place.
TEST_F(OptionsTest, EitherANorwendOrACompanionFollows) {
    config.CreateFieldServant.SetValue(0);
    OpenWindow(WindowIndex::OptionMenuWindow);
    // The companion takes the wagon and its parts away with it. While it follows, the parts can't
    // be switched on, and the wagon in turn sends the companion away.
    Choose("createFieldServant", 1);
    EXPECT_EQ(Told(), TextOf("DIC_OPTION_ALERT_CREATE_FIELD_SERVANT_ON"));
    EXPECT_EQ(config.CreateFieldServant.value(), 1);
    EXPECT_FALSE(config.CreateFieldNorwend.value());
    EXPECT_FALSE(config.CreateNorwendParts.value());
    Choose("createNorwendParts", 1);
    EXPECT_EQ(Told(), TextOf("DIC_OPTION_ALERT_DO_NOT_CHANGE_NORWEND_PARTS"));
    EXPECT_FALSE(config.CreateNorwendParts.value());
    Choose("createFieldNorwend", 1);
    EXPECT_EQ(Told(), TextOf("DIC_OPTION_ALERT_CREATE_FIELD_NORWEND_ON"));
    EXPECT_EQ(config.CreateFieldServant.value(), 0);
}

TEST_F(OptionsTest, WhoeverHasNoProfileYetIsNotSentThere) {
    const MasterData data(
        R"({"GameSettings": {"FLAG_CATEGORY_MENU_ITEM": ["5"], "FLAG_MENU_ITEM_FIELD_OTHERS": ["12"]}})");
    using Norwend::Models::UserFlagKey;
    // With this flag at 1, the same choice that gave the usual message in the test before must
    // give the EARLY one.
    Norwend::Models::UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuFieldOthers, 1);
    config.CreateFieldServant.SetValue(0);
    OpenWindow(WindowIndex::OptionMenuWindow);
    Choose("createFieldServant", 1);
    EXPECT_EQ(Told(), TextOf("DIC_OPTION_ALERT_CREATE_FIELD_SERVANT_ON_EARLY"));
}

TEST_F(OptionsTest, WhoseWagonComesLaterReadsSo) {
    // Opens the window each time it is asked, so the one from before has to be closed first.
    // Otherwise the notice wouldn't be decided anew with the other data.
    const auto isSaid = [this] {
        return OpenWindow(WindowIndex::OptionMenuWindow).GetObject().FindDescendant("norwendJoinsLater")->IsActive();
    };
    EXPECT_FALSE(isSaid());
    WindowManager::Close(WindowIndex::OptionMenuWindow);
    // The start lies far in the future, so the condition isn't met for any clock that the test may
    // run with.
    const MasterData data("{}", R"({"ConditionalExpressionTable": {"1": [{"code": 1, "startAt": "2999-01-01"}]}})");
    config.CreateFieldNorwend.SetValue(false);
    config.CreateFieldServant.SetValue(1);
    EXPECT_TRUE(isSaid());
    // The wagon may be chosen though it comes later: the message ends with that notice, but the
    // setting is stored and the companion goes.
    Choose("createFieldNorwend", 1);
    EXPECT_TRUE(Told().ends_with(TextOf("DIC_OPTION_NORWEND_JOINS_LATER")));
    EXPECT_TRUE(config.CreateFieldNorwend.value());
    EXPECT_EQ(config.CreateFieldServant.value(), 0);
}

TEST_F(OptionsTest, WhatOneSettingTakesAwayComesBackWithIt) {
    struct Choice {
        const char* option;
        std::size_t choice;
    };
    // In each row one choice takes the wagon away and another may bring it back. What a setting
    // took returns when that setting is undone. What the player switched off himself does not:
    // after createFieldNorwend 0, setting the companion to 0 gives nothing back.
    const struct {
        Choice away, back;
        // Just the second row sets hadParts to false. There the wagon returns without parts, since
        // it had none before.
        bool hasWagon, hadParts = true;
    } cases[] = {{{"createFieldServant", 1}, {"createFieldServant", 0}, true},
                 {{"createFieldServant", 1}, {"createFieldServant", 0}, true, false},
                 {{"createFieldServant", 1}, {"createFieldNorwend", 1}, true},
                 {{"createFieldServant", 1}, {"graphicsTargetQualityPreset", 3}, true},
                 {{"createFieldServant", 1}, {"graphicsTargetQualityPreset", 0}, false},
                 {{"createFieldNorwend", 0}, {"createFieldNorwend", 1}, true},
                 {{"createFieldNorwend", 0}, {"createFieldServant", 0}, false},
                 {{"graphicsTargetQualityPreset", 0}, {"graphicsTargetQualityPreset", 3}, true}};
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        config.CreateFieldServant.SetValue(0);
        config.CreateFieldNorwend.SetValue(true);
        config.CreateNorwendParts.SetValue(row.hadParts);
        // 0 is none of the common qualities, which begin at 1, so choosing the lowest one is a
        // real change in the rows that use it.
        config.GraphicsTargetQualityPreset.SetValue(0);
        OpenWindow(WindowIndex::OptionMenuWindow);
        for (const auto& [option, choice] : {row.away, row.back}) {
            Choose(option, choice);
            // The text doesn't matter here, but a message left open would be in the way of the
            // next choice.
            Told();
        }
        EXPECT_EQ(config.CreateFieldNorwend.value(), row.hasWagon);
        // The parts need both: a wagon that is there, and that they were on at the start.
        EXPECT_EQ(config.CreateNorwendParts.value(), row.hasWagon && row.hadParts);
        EXPECT_EQ(config.CreateFieldServant.value(), 0);
        // The next row sets the config directly, so its window must be opened after that and not
        // be this one.
        Press("UIOptionMenuWindow.OnClose");
        Wait(0.5f);
    }
}

TEST_F(OptionsTest, OtherFilesAreAskedForFirst) {
    auto& window = OpenWindow(WindowIndex::OptionMenuWindow).GetObject();
    Choose("assetsQuality", 1);
    // The other files are not fetched before the player agrees. After a refusal both the toggle
    // and the stored path must be as before.
    Press("CommonDialog.Cancel");
    Wait(1);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_EQ(window.FindDescendant("assetsQuality")->Get<UIOptionSettingToggleGroup>().Value(), 0);
    EXPECT_EQ(config.AssetBundelOptionalDownloadPath.value(), "normal");
}

struct KeysTest : OptionsTest {
    // The manager must be ready before the window opens and shows its keys. The listener for the
    // back key is there so that Escape has something that could close the window.
    KeysTest() {
        FieldKeyBindInfoManager::SetInstance(Shared<FieldKeyBindInfoManager>::Make());
        FieldKeyBindInfoManager::GetInstance()->InitializeManager();
        scene.Root().Add<UIAndroidBackEventListener>();
        OpenWindow(WindowIndex::FieldKeyBindWindow);
    }
    // Presses the row to make it listen, then puts the keys down one after another and lets them
    // go after a while, so they are held together when the choice is made.
    void Bind(const char* row, std::initializer_list<KeyCode> held) {
        Press(row);
        for (const KeyCode key : held)
            Input::KeyGoesDown(key);
        Wait(0.3f);
        for (const KeyCode key : held)
            Input::KeyGoesUp(key);
        Wait(0.3f);
    }
    // Reads the keys in use now, which may not have been saved yet.
    static KeyCode KeyOf(FieldActionType action) { return FieldKeyBindInfoManager::GetInstance()->GetKeyCode(action); }
};

TEST_F(KeysTest, TheLowestKeyThatIsHeldIsBound) {
    // LeftShift goes down first, and still R is bound: the order of pressing doesn't count.
    Bind("UIFieldKeyBind.uiKeyInfos2", {KeyCode::LeftShift, KeyCode::R});  // which nobody needs for a charge
    EXPECT_EQ(KeyOf(FieldActionType::ExpandMap), KeyCode::R);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    Press("UIFieldKeyBind.OnClick_Decision");
    EXPECT_EQ(Told(), TextOf("DIC_FIELDKEYBIND_KEYBIND_SAVED"));
    // A manager of its own that reads from the store, so the key can't come from the one that the
    // window has changed.
    FieldKeyBindInfoManager stored;
    ASSERT_TRUE(stored.Load());
    EXPECT_EQ(stored.GetKeyCode(FieldActionType::ExpandMap), KeyCode::R);
}

TEST_F(KeysTest, OnlyWhatHasChangedCanBeUndone) {
    const auto canPress = [](const char* name) {
        return WindowManager::GetWindow(WindowIndex::FieldKeyBindWindow)
            ->GetObject()
            .FindDescendant(name)
            ->Get<HitBox>()
            .IsEnabled();
    };
    EXPECT_FALSE(canPress("usualButton"));
    EXPECT_FALSE(canPress("undoButton"));
    Bind("UIFieldKeyBind.uiKeyInfos2", {KeyCode::R});
    EXPECT_TRUE(canPress("undoButton"));
    Press("UIFieldKeyBind.OnClick_Decision");
    Told();
    EXPECT_FALSE(canPress("undoButton"));
    // The usual keys are back, so there is nothing more to set to usual. This isn't saved, and
    // Reset below therefore leads to the saved R and not to the usual M.
    Press("UIFieldKeyBind.OnClick_Initialize");
    EXPECT_FALSE(canPress("usualButton"));
    Press("UIFieldKeyBind.OnClick_Reset");
    EXPECT_EQ(KeyOf(FieldActionType::ExpandMap), KeyCode::R);
}

// The back key closes nothing then.
TEST_F(KeysTest, EscapeIsAKeyToo) {
    Bind("UIFieldKeyBind.uiKeyInfos2", {KeyCode::Escape});
    EXPECT_EQ(KeyOf(FieldActionType::ExpandMap), KeyCode::Escape);
    EXPECT_TRUE(IsOpen(WindowIndex::FieldKeyBindWindow));
    // A doubled key is accepted at first, with a message that names both actions. Saving is
    // refused with the same message as long as they share it.
    EXPECT_EQ(Told(), TextOf("DIC_FIELDKEYBIND_DUPLICATE_KEYBINDING") + "\n- Menu\n- Map");
    Press("UIFieldKeyBind.OnClick_Decision");
    EXPECT_TRUE(Told().starts_with(TextOf("DIC_FIELDKEYBIND_DUPLICATE_KEYBINDING")));
    // Closed from outside, without the question about saving. The key that wasn't saved must be
    // dropped.
    WindowManager::Close(WindowIndex::FieldKeyBindWindow);  // a battle has begun
    Wait(0.5f);
    EXPECT_EQ(KeyOf(FieldActionType::ExpandMap), KeyCode::M);  // as before
}

TEST_F(KeysTest, WhoeverReadsAnotherMessageMeanwhileBindsNothing) {
    Press("UIFieldKeyBind.uiKeyInfos2");
    // The row is already listening when the message comes. The key pressed then belongs to the
    // message and must not be bound.
    CommonDialogManager::Open_Ok("Your friend has come.");
    Input::KeyGoesDown(KeyCode::R);
    Wait(0.1f);
    Input::KeyGoesUp(KeyCode::R);
    EXPECT_EQ(KeyOf(FieldActionType::ExpandMap), KeyCode::M);
    EXPECT_EQ(Told(), "Your friend has come.");
}

TEST_F(KeysTest, WhoeverForgetsToSaveCanStillDoSo) {
    Bind("UIFieldKeyBind.uiKeyInfos2", {KeyCode::R});
    Press("UIFieldKeyBind.OnClickClose");
    // The old key is back as soon as the question is asked. The new one must be kept until the
    // answer, as Yes still has to bind and save it.
    EXPECT_EQ(KeyOf(FieldActionType::ExpandMap), KeyCode::M);
    Press("CommonDialog.Yes");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::FieldKeyBindWindow));
    EXPECT_EQ(KeyOf(FieldActionType::ExpandMap), KeyCode::R);
}

TEST_F(OptionsTest, TheFeedHasThePlayersOrder) {
    auto& model = Norwend::Models::FeedModel::Get();
    // A copy, since the model changes its own list when the button is pressed.
    const auto before = model.DisplayOrderList;
    UIFeedOrderOptionWindow::OpenFeedOrderOptionWindow();
    Wait(0.5f);
    Press("UIFeedOrderOptionCell.OnClickDown");
    // Stops here if the size is wrong, because the lines below reach into the list by index.
    ASSERT_EQ(model.DisplayOrderList.size(), 3u);
    EXPECT_EQ(model.DisplayOrderList[0], before[1]);
    EXPECT_EQ(model.DisplayOrderList[1], before[0]);
}
