/*
 * Drives the battle display by buttons, touches, keys, mouse and server notices, and checks what
 * is shown, how many shots are left and what is asked of the server. The fixture sets up the input
 * singleton, a camera and the field menu; except for the test of the plates, each test then calls
 * Play to begin the battle and open the menu again. Notices go out through server.sender and are
 * mostly followed by a Step or Frames before their effect is checked. Settings and key bindings
 * are reached through global accessors, so they aren't part of the fixture's own state.
 */
#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleInputController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/ServerTime.h"
#include "core/WindowIndex.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Sprite.h"
#include "masterdata/NorwendBattleAssistantData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_event_type.h"
#include "protocol/eventlocation_struct.h"
#include "protocol/norwendbattle_conquest_conquestarea_information.h"
#include "protocol/norwendbattle_object_destruction_struct.h"
#include "protocol/norwendbattle_update_object_condition_struct.h"
#include "tests/battle/norwend/NorwendBattleGame.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/features/norwendbattle/battle/NorwendBattleHUDAim.h"
#include "ui/features/norwendbattle/battle/NorwendBattleHUDAutoAim.h"
#include "ui/features/norwendbattle/battle/NorwendBattleHUDFire.h"
#include "ui/features/norwendbattle/battle/NorwendBattleHUDTalk.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleConquestAreaInfo.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldObjInfo.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleHUDController.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleRealTimeHelpMsgController.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "world/effects/MoveLineEffectController.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::InputControl;
using AimState = NorwendBattleHUDAutoAim::AutoAimState;

// What the player sees and does in a battle on the plain, with a camera behind his Norwend. It has a cannon with 12
// shots, and a harpoon with 4.
class BattleDisplayTest : public NorwendBattleGame {
public:
    // Keeps each place asked for in order, so that a repeated request can be told from a single
    // one.
    void OnReturn(std::uint32_t place) { returns.push_back(place); }

protected:
    BattleDisplayTest() {
        InputControl::makeInstance();
        scene.Root().Add<UIAndroidBackEventListener>();
        server.receiver.C2T_request_update_respawn_position.Add(this, &BattleDisplayTest::OnReturn);
        auto& eye = scene.Root().AddChild("Camera");
        eye.Add<Camera>();
        // The camera looks along growing z from 32 behind the middle, so a greater z is ahead and
        // x goes to the side. The test of the arrow counts on this.
        eye.SetPosition({0, 6, -32});
        eye.LookAt({0, 1, 0});
        menu = OpenWindow<NorwendBattleFieldMenu>();
    }
    // Pairs with makeInstance in the constructor. A derived destructor runs first, so the
    // singleton is gone before the base class takes the game down.
    ~BattleDisplayTest() override { InputControl::deleteInstance(); }
    // Raises the press at the signal itself instead of sending a touch through Input, so no
    // position is needed. The finger is set first, for listeners that ask the pointer for it.
    void Touch(SceneObject& on, bool isDown) {
        Interface::pointer.finger = 0;
        InputControl::GetInstance()->ScreenPressed.Raise(&on, isDown, {});
    }
    // The member menu is not assigned again here, so closing has to keep the window's object.
    // After WindowManager::Delete that no longer holds, and tests then fetch the menu anew.
    void Play() {  // the battle closes what was open before
        Begin();
        OpenWindow(WindowIndex::NorwendBattleFieldMenu);
        Step(0.6f);
    }
    // The last Step lets the release be seen before the next key goes down; without it two calls
    // could run into each other.
    void Hold(KeyCode key, float seconds = 0.1f) {
        Input::KeyGoesDown(key);
        Step(seconds);
        Input::KeyGoesUp(key);
        Step();
    }
    using Buttons = std::array<Ref<UINorwendBattleHUDSkillButton>, 3>;
    // Index 0 is the cannon and index 1 the harpoon, in the order in which Shots gives their
    // numbers.
    Buttons Weapons() const { return menu->fire->AttackButtons(); }
    std::array<std::uint32_t, 2> Shots() const { return {Weapons()[0]->BulletLeft(), Weapons()[1]->BulletLeft()}; }
    // Sends the whole list of conditions, not a change to it: an empty list lifts what an earlier
    // call has set.
    void Suffer(std::vector<std::uint64_t> conditions) {
        norwendbattle_update_object_condition_struct info;
        info.objectid = kSelf;
        for (const auto code : conditions)
            info.condition.normal.push_back({.code = code});
        server.sender.T2C_norwendbattle_update_object_condition({info});
        Step();
    }

    Ref<NorwendBattleFieldMenu> menu;
    std::vector<std::uint32_t> returns;
};

TEST_F(BattleDisplayTest, TheFireButtonFiresAllWeaponsInTurn) {
    using Shots = std::array<std::uint32_t, 2>;
    Play();
    // The local alias hides the method of the same name, hence this-> in front of each call.
    ASSERT_EQ(this->Shots(), (Shots{12, 4}));
    Press("NorwendBattleHUDFire.OnClickFireButton");
    Step();
    EXPECT_EQ(this->Shots(), (Shots{11, 4}));
    Press("NorwendBattleHUDFire.OnClickFireButton");
    Step();
    EXPECT_EQ(this->Shots(), (Shots{11, 3}));
    Step(6);  // after a while it begins anew with the chosen one
    Press("NorwendBattleHUDFire.OnClickFireButton");
    Step();
    EXPECT_EQ(this->Shots(), (Shots{10, 3}));

    Step(6);
    Touch(menu->fire->FireButton(), true);  // held: after half a second, and then every two
    Step(0.4f);
    EXPECT_EQ(this->Shots(), (Shots{10, 3}));
    // The button has now been held for 3.4 seconds. It fired at 0.5 and at 2.5, and would next
    // fire at 4.5, so the cannon and the harpoon have each lost one shot.
    Step(3);
    EXPECT_EQ(this->Shots(), (Shots{9, 2}));
    Touch(menu->fire->FireButton(), false);
    // Longer than the two seconds between shots, so a button that was still taken as held would
    // show.
    Step(3);
    EXPECT_EQ(this->Shots(), (Shots{9, 2}));
}

TEST_F(BattleDisplayTest, AWeaponReloadsWhenItIsEmpty) {
    Play();
    auto& harpoon = *Weapons()[1];
    // OnUsedSkill takes a shot and starts the cooling, which 2.1 seconds outlast; the ASSERT at
    // the start of the next round proves it. Four rounds empty the harpoon, and that starts the
    // reload without any further call.
    for (std::uint32_t left = 4; left > 0; --left) {
        ASSERT_TRUE(harpoon.IsSkillCanFire()) << left;
        harpoon.OnUsedSkill();
        EXPECT_FALSE(harpoon.IsSkillCanFire());
        Step(2.1f);  // it cools down
    }
    EXPECT_TRUE(harpoon.IsReloading());
    // The harpoon was still reloading 2.1 seconds after its last shot. Only 0.1 second passes once
    // the menu is back, so the second spent hidden has to count for the reload to be finished.
    menu->GetObject().SetActive(false);  // time goes on behind the options
    Step(1);
    menu->GetObject().SetActive(true);
    Step(0.1f);
    EXPECT_EQ(harpoon.BulletLeft(), 4u);
    // OnUsedSkill doesn't ask whether the weapon has cooled down, so three calls in a row bring it
    // from 4 shots to 1.
    harpoon.OnUsedSkill();
    harpoon.OnUsedSkill();
    harpoon.OnUsedSkill();
    EXPECT_TRUE(menu->IsConsumedBullet());
    // 30 percent of 4 is 1.2, which becomes 2 shots, and 1 + 2 = 3. Rounding down would leave 2.
    menu->ReloadMagazineAttackSkills(30);  // rounded up
    EXPECT_EQ(harpoon.BulletLeft(), 3u);
}

TEST_F(BattleDisplayTest, NobodyFiresWhoIsStunned) {
    constexpr std::uint64_t kStuck = 5;
    Play();
    Suffer({kStuck});
    EXPECT_FALSE(Weapons()[0]->IsSkillCanFire());
    // Not only firing is refused: the choice of another weapon is, too, so the first one stays
    // selected.
    menu->fire->OnClickSkill(*Weapons()[1]);
    EXPECT_EQ(menu->fire->SelectedSkillButton(), Weapons()[0].Get());
    const auto* told = menu->GetObject().FindDescendant("stunned");
    EXPECT_TRUE(told->IsActive());
    // The empty list ends the stun, and both the weapon and the notice have to follow without
    // another call.
    Suffer({});
    EXPECT_TRUE(Weapons()[0]->IsSkillCanFire());
    EXPECT_FALSE(told->IsActive());
}

TEST_F(BattleDisplayTest, AutoAimGoesFromOneEnemyToTheNext) {
    constexpr std::uint32_t kFox = 10;
    // Must come before Play, since the battle begins with what the field holds by then.
    AddMonster(kMonster, kFox, {-16, 1, 20, 0});  // the wall hides one of the others
    Play();
    auto& autoAim = *menu->autoAim;
    EXPECT_EQ(autoAim.State(), AimState::AutoAimOff);
    Step(3);  // until it is known who hides
    Press("NorwendBattleHUDAutoAim.OnClickAutoAimOnOff");
    Step(0.6f);
    ASSERT_TRUE(autoAim.Target());
    const std::uint32_t first = autoAim.Target()->ObjectID;
    Press("NorwendBattleHUDAutoAim.OnClickAutoAimNextTarget");
    ASSERT_TRUE(autoAim.Target());
    const std::uint32_t second = autoAim.Target()->ObjectID;
    // Which of the two is aimed at first is left open, so the sum is compared, which is the same
    // in either order. The enemy behind the wall has no part in it.
    EXPECT_EQ(first + second, kMonster + kOtherEnemy);
    EXPECT_FALSE(Find(first)->BattleCharacterController->IsLockedOn);
    // The first id is who destroys, the second who is destroyed. With the present target gone, the
    // aim has to go back to the first enemy by itself.
    server.sender.T2C_norwendbattle_object_destruction({{kSelf, second, 0}});
    Step(0.6f);
    ASSERT_TRUE(autoAim.Target());
    EXPECT_EQ(autoAim.Target()->ObjectID, first);
    Press("NorwendBattleHUDAutoAim.OnClickAutoAimOnOff");
    EXPECT_FALSE(autoAim.Target());
}

TEST_F(BattleDisplayTest, WhoWasDestroyedChoosesWhereToReturn) {
    eventlocation_struct place;
    place.eventlocid = 7;
    place.locationtype = enum_event_type::select_respawn;
    place.active = true;
    place.position = {-10, 1, -40};
    Play();
    Run(battle->Areas->InitializeEventLocation({place}));
    // One shot is spent beforehand, 12 to 11, so that the refill on his return can be seen.
    Weapons()[0]->OnUsedSkill();
    const auto die = [&] {
        const auto now = Norwend::Zoz::NetworkManager::GetInstance()->ServerTime()->Now();
        // The third value is the time of his return, set far enough ahead that the countdown is
        // still running when die() has ended.
        server.sender.T2C_norwendbattle_object_destruction({{kEnemy, kSelf, now + 10'000}});
        Step(3.5f);
    };
    die();
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleCountDownWindow));
    Press("UINorwendBattleFieldMapRepopPoint.OnClickMe");
    EXPECT_FALSE(menu->IsExpandMapShown());
    EXPECT_EQ(returns, std::vector<std::uint32_t>{7});
    // Nobody fires while he is destroyed: the number must stay at 11.
    Press("NorwendBattleHUDFire.OnClickFireButton");
    EXPECT_EQ(Weapons()[0]->BulletLeft(), 11u);
    // An update with his own base information is what brings him back. It closes the countdown and
    // fills the weapons up to 12 again.
    server.sender.T2C_norwendbattle_update_object({field.norwends[0].baseinformation});
    Step(1);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleCountDownWindow));
    EXPECT_EQ(Weapons()[0]->BulletLeft(), 12u);
    // No button is pressed this time. The choice of place 7 is remembered from the first fall and
    // sent again, so exactly one more 7 may follow.
    die();  // the same place is asked for once more, and once only
    EXPECT_EQ(returns, (std::vector<std::uint32_t>{7, 7}));
}

TEST_F(BattleDisplayTest, LinesTellWhoSpeaksAndWhoFalls) {
    Play();
    const auto line = [&](int index) {  // what is seen of it
        std::string all;
        // Lines are searched with true and labels without it, so a hidden line keeps its index but
        // gives an empty text.
        const auto& lines = menu->GetObject().FindAllBelow<UINorwendBattleChatLine>(true);
        for (const auto* label : lines[static_cast<std::size_t>(index)]->GetObject().FindAllBelow<Label>())
            all += label->text.Get() + "|";
        return all;
    };
    // Six lines for five places: the newest is at index 0 and pushes the others on, so Two is at 4
    // and One has gone. The tag in the last one has to stay in the text as it was sent.
    for (const char* text : {"One", "Two", "Three", "Four", "Five", "[b]Six"})
        server.sender.T2C_norwendbattle_chat_notify(0, 8, text);
    Frames();
    EXPECT_EQ(line(0), "Player 8|[b]Six|");
    EXPECT_EQ(line(4), "Player 8|Two|");
    // The one who destroys comes first in the notice and also in the line, so he is Player 7 and
    // the fallen enemy Player 9.
    server.sender.T2C_norwendbattle_object_destruction({{kSelf, kEnemy, 0}});
    Step();
    EXPECT_EQ(line(0), "Player 7|defeated|Player 9|");
    Wait(26);
    EXPECT_EQ(line(0), "");
    // Checked without a Step in between, so even in the frame of its arrival the new line has to
    // stand alone.
    server.sender.T2C_norwendbattle_chat_notify(0, 8, "Seven");  // and no old one flashes up
    EXPECT_EQ(line(0), "Player 8|Seven|");
    EXPECT_EQ(line(1), "");
}

// Whose stamp it is, he has one; a marker stands on the ground.
TEST_F(BattleDisplayTest, StampsAndMarkersAreOnTheMap) {
    Play();
    // All three come from player 8. The second stamp replaces the first and the unknown one
    // changes nothing, so he has one sign, and the marker makes it two.
    server.sender.T2C_norwendbattle_stamp_notify(0, 8, 0);
    server.sender.T2C_norwendbattle_stamp_notify(0, 8, 1);
    server.sender.T2C_norwendbattle_stamp_notify(0, 8, 99);  // nobody knows it
    server.sender.T2C_norwendbattle_marker_notify(9, 2, {3, 1, 4});
    Frames();
    const auto signs = menu->talk->Signs();
    ASSERT_EQ(signs.size(), 2u);
    EXPECT_EQ(signs[0].place, PlaceOf(kFriend));
    EXPECT_EQ(signs[1].place, Vector3(3, 1, 4));
    // The stamp goes first: after 4 seconds only the marker is left, and after 11 that has gone as
    // well.
    Wait(4);
    EXPECT_EQ(menu->talk->Signs().size(), 1u);
    Wait(7);
    EXPECT_TRUE(menu->talk->Signs().empty());
}

// A plate serves the next one when its owner has gone.
TEST_F(BattleDisplayTest, PlatesServeAgain) {
    // Begin without Play, since only the panel that holds the plates is needed here and not the
    // field menu.
    Begin();
    const auto& panel = OpenWindow(WindowIndex::UINorwendBattleFieldUIControllPanel).GetObject();
    std::vector<const UINorwendBattleFieldObjInfo*> plates;
    for (std::uint32_t object = kMonster; object < kMonster + 3; ++object) {
        // Emptied in each round, so that the notice below brings only the new monster and not
        // those already destroyed.
        field.npcs.clear();
        AddMonster(object, 10, {-16, 1, 20, 0});
        server.sender.T2C_norwendbattle_pop_norwendobject({}, field.npcs);
        Step(1);
        ASSERT_TRUE(Find(object) && Find(object)->UIFieldInfo) << object;
        plates.push_back(Find(object)->UIFieldInfo.Get());
        EXPECT_FALSE(plates.back()->IsEmpty());
        server.sender.T2C_norwendbattle_object_destruction({{kSelf, object, 0}});
        // Long enough for the plate to be given back after the destruction; the next monster can
        // only get a used one if that has happened.
        Step(5);
        EXPECT_TRUE(plates.back()->IsEmpty());
    }
    // The addresses are compared: the third monster has to get the very plate that the first one
    // had.
    EXPECT_EQ(plates[0], plates[2]);
    EXPECT_EQ(panel.FindAllBelow<UINorwendBattleFieldObjInfo>().size(), 0u);
}

TEST_F(BattleDisplayTest, ABattleTellsNothingOfTheLastOne) {
    Play();
    // Two messages, so that closing the menu has to drop the one that follows as well as the
    // banner on show.
    for (const char* message : {"The east gate is theirs", "The west gate is theirs"})
        menu->ShowSystemMessage(message);
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("banner"));
    WindowManager::Close(WindowIndex::NorwendBattleFieldMenu);
    Wait(1);
    OpenWindow(WindowIndex::NorwendBattleFieldMenu);
    Wait(0.5f);
    EXPECT_FALSE(IsSeen("banner"));
}

// What is moved and saved is so in the next battle, too; what isn't saved is as before.
TEST_F(BattleDisplayTest, ThePlayerMovesTheDisplay) {
    Play();
    // A real touch, from the middle of the button and in two moves with frames between them, so
    // that the display sees a finger on its way and not a jump. The start is worked out anew on
    // each call, because the button may have moved.
    const auto drag = [&](Vector2 way) {
        const Rect place = GameTest::PlaceOf(menu->fire->FireButton());
        const Vector2 from{place.x + place.width / 2, place.y + place.height / 2};
        Input::TouchBegins(0, from);
        Frames();
        for (const float part : {0.5f, 1.0f}) {
            Input::TouchMoves(0, from + way * part);
            Frames();
        }
        Input::TouchEnds(0);
        Frames();
    };
    const auto place = [&] { return menu->fire->FireButton().LocalPosition(); };
    const Vector3 before = place();
    menu->HUDController->ActiveEditorMode(true);
    drag({-300, 200});
    // The finger goes about 360 (300 to the side and 200 up or down). Local units needn't be those
    // of the screen, so only 200 is asked for.
    EXPECT_GT(Distance(place(), before), 200);
    menu->HUDController->AbortAllParameterEdit();
    EXPECT_EQ(place(), before);
    // Each drag begins with a press on the fire button, which must not count as one while the
    // display is being edited.
    EXPECT_EQ(Weapons()[0]->BulletLeft(), 12u);  // nothing was fired

    menu->HUDController->ActiveEditorMode(true);
    drag({-300, 200});
    const Vector3 moved = place();
    Press("UINorwendBattleHUDController.OnClickSaveCurrentHUD");
    Press("UINorwendBattleHUDController.OnClickCloseEditMode");
    EXPECT_FALSE(menu->HUDController->IsEditMode());
    // Deleted and not just closed, so that the new menu can only know the place from what was
    // saved. The old reference is of no more use and is replaced below.
    WindowManager::Delete(WindowIndex::NorwendBattleFieldMenu);
    Wait(0.2f);
    menu = OpenWindow<NorwendBattleFieldMenu>();
    EXPECT_LT(Distance(place(), moved), 1);

    const Vector2 screen = Display::Size(), upright{540, 1170};  // it would be beside that one
    Display::SetSize(upright);
    Wait(0.2f);
    // The button was moved to the left, so on a narrow screen it could end up past the left edge.
    // Its middle has to stay on the screen.
    const Rect fire = GameTest::PlaceOf(menu->fire->FireButton());
    EXPECT_GT(fire.x + fire.width / 2, -1);
    Display::SetSize(screen);
    Wait(0.2f);
    // Fitting the button to the narrow screen must not change what was saved: with the old size,
    // the old place is back.
    EXPECT_LT(Distance(place(), moved), 1);
}

// Wherever the screen has room for its parts, and for each control that is explained.
TEST_F(BattleDisplayTest, HintsCoverNothingThatThePlayerPresses) {
    for (const Vector2 screen : {Vector2{1280, 720}, Vector2{540, 1170}, Vector2{810, 1080}}) {
        Display::SetSize(screen);
        Play();
        auto& object = menu->GetObject();
        // Turns a widget's corners into the space of the menu, so that parts with different
        // parents can be compared. It counts half the size to each side, so a widget's origin has
        // to be in its middle.
        const auto rectOf = [&](const SceneObject& one) {
            const auto& widget = one.Get<Widget>();
            const Vector3 half(static_cast<float>(widget.Width()) / 2, static_cast<float>(widget.Height()) / 2);
            const Vector3 low = object.ToLocal(one.ToWorld(-half)), high = object.ToLocal(one.ToWorld(half));
            return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
        };
        const auto parts = object.FindAllBelow<UINorwendBattleHUDParameter>();
        // With no parts found the loops below would pass without checking anything.
        ASSERT_GT(parts.size(), 8u);
        for (auto* const control : parts) {
            menu->realTimeHelpMsgController->OpenMsgUI(control->GetObject(), "Tap here.", 5);
            const Rect hint = rectOf(*object.FindDescendant("msg")), meant = rectOf(control->GetObject());
            const Vector2 tip(object.ToLocal(object.FindDescendant("msgTip")->Position()));
            // The tip lies on a circle around the control whose radius is half its longer side.
            // For one of 100 by 60 that is 50 from the middle, give or take 2.
            EXPECT_NEAR(Distance(tip, {meant.x + meant.width / 2, meant.y + meant.height / 2}),
                        std::max(meant.width, meant.height) / 2, 2);
            for (const auto* const part : parts) {
                const Rect other = rectOf(part->GetObject());
                // Two rectangles are apart if one ends before the other begins on either axis;
                // touching edges are allowed. The explained control is among the parts, so its own
                // hint may not cover it either.
                const bool isApart = hint.x >= other.x + other.width || other.x >= hint.x + hint.width ||
                                     hint.y >= other.y + other.height || other.y >= hint.y + hint.height;
                EXPECT_TRUE(isApart) << "of " << control->GetObject().name << " over " << part->GetObject().name
                                     << " at " << screen.x;
            }
        }
    }
}

TEST_F(BattleDisplayTest, AnArrowPointsToWhereTheLineEnds) {
    Play();
    auto& line = battle->SelfBattleData()->GetObject().Require<Norwend::Zoz::MoveLineEffectController>();
    auto& mark = *menu->GetObject().FindDescendant("guideMark");
    // Draws a line that ends at one place and gives the position of the mark, whose x is 0 in the
    // middle of the display.
    const auto markFor = [&](Vector3 place) {
        line.Set(Norwend::Zoz::MoveLineEffectController::UseType::TutorialMove, {place}, true);
        Step(0.1f);
        EXPECT_TRUE(mark.IsActiveInHierarchy());
        return Vector2(mark.LocalPosition());
    };
    const Vector3 here = PlaceOf(kSelf);
    EXPECT_NEAR(markFor(here + Vector3(0, 0, 30)).x, 0, 20);
    for (const float side : {-1.0f, 1.0f})  // beside him, and behind the camera
        for (const float ahead : {0.0f, -40.0f}) {
            const Vector2 place = markFor(here + Vector3(60 * side, 0, ahead));
            // Multiplied by side, left and right have the same bounds. The mark has to be far out
            // on the side where the place lies, even for one behind the camera, which a plain
            // projection would mirror to the other side.
            EXPECT_GT(place.x * side, 500) << ahead;
            EXPECT_LT(place.x * side, 960);
        }
    // Straight behind him neither side is the right one, so only the distance from the middle
    // counts.
    EXPECT_GT(std::abs(markFor(here - Vector3(0, 0, 60)).x), 500);  // and not in the middle, as if he were there
    line.Clear(Norwend::Zoz::MoveLineEffectController::UseType::TutorialMove);
    Step();
    EXPECT_FALSE(mark.IsActive());
}

// The line leads him to an area, whose own sign tells then how far he is; others have one more in the display.
TEST_F(BattleDisplayTest, ABeginnerHasOneSignOfHisFlag) {
    constexpr std::uint32_t kLesson = 50300000;
    Play();
    OpenWindow(WindowIndex::UINorwendBattleFieldUIControllPanel);
    // The flag is 7 ahead of him and its area reaches 9, so he stands in it without having to
    // move.
    const Vector3 flag = PlaceOf(kSelf) + Vector3(0, 0, 7);
    const auto isSeen = [&] {
        return menu->GetObject().FindDescendant("currentUIConquestInfo")->FindChild("objectRoot")->IsActive();
    };
    // Sets the area up anew each time, so that his entry is handled once under the usual game data
    // and once under the lesson's. That he is in the area is checked here, as otherwise a hidden
    // sign would prove nothing.
    const auto enter = [&] {
        Run(battle->Areas->InitializeEventLocation(
            {{10, 1, {flag.x, flag.y, flag.z, 0}, {9, 1, 9}, true, enum_event_type::conquestarea, {1}}}));
        Step(0.1f);
        EXPECT_TRUE(battle->Areas->conquestAreas.front()->ObjListInArea.contains(kSelf));
    };
    enter();
    EXPECT_TRUE(isSeen());
    // Both the lesson and the line have to be there before enter() is called again, since the
    // display decides on the entry what it shows.
    battle->CurrentGameData = Norwend::Zoz::NorwendBattleTableHelper::GetNorwendBattleGameData(kLesson);
    battle->SelfBattleData()->GetObject().Require<Norwend::Zoz::MoveLineEffectController>().Set(
        Norwend::Zoz::MoveLineEffectController::UseType::TutorialMove, {flag}, true);
    enter();
    EXPECT_FALSE(isSeen());
    EXPECT_FALSE(menu->GetObject().FindDescendant("guideMark")->IsActive());
    const auto& sign = battle->Areas->conquestAreas.front()->FieldUI->GetObject();
    // The sign in the field has to be fully visible, since the one in the display and the arrow
    // are both hidden now.
    EXPECT_EQ(sign.FindDescendant("objectRootWidget")->Get<Widget>().Alpha(), 1);
}

// Both may be told in one frame: who has taken the area, and who is about to take it back.
TEST_F(BattleDisplayTest, AnAreaShowsWhoHasJustTakenIt) {
    constexpr std::uint32_t kArea = 10;
    Play();
    OpenWindow(WindowIndex::UINorwendBattleFieldUIControllPanel);
    Run(battle->Areas->InitializeEventLocation(
        {{kArea, 1, {-60, 0, -60, 0}, {9, 1, 9}, true, enum_event_type::conquestarea, {1}}}));
    Step(0.1f);
    const auto& sign = battle->Areas->conquestAreas.front()->FieldUI->GetObject();
    // Leaves out alpha and compares only red, green and blue.
    const auto color = [&] {  // which also beats while somebody takes it
        const Color now = sign.FindDescendant("ownerSprite")->Get<Sprite>().color;
        return Vector3(now.r, now.g, now.b);
    };
    const Vector3 nobodys = color();
    norwendbattle_conquest_conquestarea_information info{.areaid = kArea, .ownerteamid = 1};
    // No Step between the two notices, so both are handled before the display is next updated. The
    // second must not bring back the color of an area without owner.
    server.sender.T2C_norwendbattle_conquest_conquestarea_notify(0, info);
    info.advantageteamid = 2;
    info.teams = {{2, {kEnemy}}};
    server.sender.T2C_norwendbattle_conquest_joinarea_notify(info);
    Step(0.1f);
    EXPECT_NE(color(), nobodys);
}

TEST_F(BattleDisplayTest, TheEndOfABattleLeavesNoActionWithoutKey) {
    auto& keys = NorwendBattleInputController::GetInstance();
    Play();
    Press("NorwendBattleFieldMenu.OnClickOptionButton");
    Wait(0.5f);
    Press("NorwendBattleOptionMenu.tabs1");
    Wait(0.5f);
    // Leaves an action without key while the tab of the keys is open. The tab would hold the
    // player there, but the end of the battle has to close it all the same and see to it that each
    // action has a key.
    keys.AddKeyInfo(NorwendBattleActionType::GoForward, KeyCode::NoKey);
    battle->CloseWindowsForBattleEnd();
    Wait(0.5f);
    EXPECT_TRUE(keys.IsAllValid());
}

// A level of help without fire button hides it.
TEST_F(BattleDisplayTest, WhatIsHiddenKeepsItsPlaceInTheEditor) {
    Play();
    const Vector3 drawn = menu->fire->FireButton().LocalPosition();
    // The menu is built anew so that the setting is already in place when it opens.
    WindowManager::Delete(WindowIndex::NorwendBattleFieldMenu);
    Wait(0.2f);
    Norwend::Zoz::Config::GetGameConfig().NorwendBattleNoneFireButtonMode.SetValue(true);
    menu = OpenWindow<NorwendBattleFieldMenu>();
    EXPECT_FALSE(menu->fire->FireButton().IsActive());
    menu->HUDController->ActiveEditorMode(true);
    // Reset and save also take in the hidden button. It has to keep the place it was drawn at, or
    // it would be elsewhere once it is shown again.
    Press("UINorwendBattleHUDController.OnClickResetHUD");
    Press("UINorwendBattleHUDController.OnClickSaveCurrentHUD");
    EXPECT_EQ(menu->fire->FireButton().LocalPosition(), drawn);
}

TEST_F(BattleDisplayTest, TheFirstWeaponStaysChosenWhenTheRoundIsReady) {
    Play();
    const auto chosen = battle->Input->CurrentSelectingSkill;
    // Without this, two empty choices would be equal as well and the last check would pass.
    EXPECT_TRUE(chosen);
    battle->Input->InitializeInteractive();
    EXPECT_EQ(battle->Input->CurrentSelectingSkill, chosen);
}

TEST_F(BattleDisplayTest, OptionsCountOnceTheyAreSaved) {
    auto& config = Norwend::Zoz::Config::GetGameConfig();
    Play();
    // Has to start with the options closed, and ends with the question whether to save still open,
    // so that each caller gives his own answer.
    const auto choose = [&] {
        Press("NorwendBattleFieldMenu.OnClickOptionButton");
        Wait(0.5f);
        Press("NorwendBattleOptionMenu.cameraVerticalReverseToggle/toggles1");
        Press("NorwendBattleOptionMenu.OnClickClose");
    };
    choose();
    Press("CommonDialog.Cancel");  // he stays, with what he has chosen
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleOptionMenu));
    // Cancel has kept the change, so closing asks again. No then leaves the options and the
    // setting stays as it was.
    Press("NorwendBattleOptionMenu.OnClickClose");
    Press("CommonDialog.No");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleOptionMenu));
    EXPECT_FALSE(config.NorwendBattleCameraVerticalReverse.value());
    choose();
    Press("CommonDialog.Yes");
    Wait(0.5f);
    EXPECT_TRUE(config.NorwendBattleCameraVerticalReverse.value());
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleOptionMenu));
}

TEST_F(BattleDisplayTest, WhateverLeadsOnFromTheOptionsAsksWhetherToSave) {
    Play();
    Press("NorwendBattleFieldMenu.OnClickOptionButton");
    Wait(0.5f);
    Press("NorwendBattleOptionMenu.cameraVerticalReverseToggle/toggles1");
    // The question comes before the editor opens. Yes has to do both: save the change and then go
    // on to the editor, not just back to the battle.
    Press("NorwendBattleOptionMenu.OnClickStartHudEdit");
    Press("CommonDialog.Yes");
    Wait(0.5f);
    EXPECT_TRUE(Norwend::Zoz::Config::GetGameConfig().NorwendBattleCameraVerticalReverse.value());
    EXPECT_TRUE(menu->HUDController->IsEditMode());
}

TEST_F(BattleDisplayTest, ALevelOfHelpLeavesOwnChoicesAlone) {
    auto& config = Norwend::Zoz::Config::GetGameConfig();
    Play();
    const auto help = [&] {
        Press("NorwendBattleFieldMenu.OnClickOptionButton");
        Wait(0.5f);
        Press("NorwendBattleOptionMenu.tabs2");
        Wait(0.5f);
    };
    const auto level = Norwend::Zoz::NorwendBattleAssistantTableHelper::GetNorwendBattleAssistantData(1);
    config.NorwendBattleAssistant.SetValue(1);
    // Turns the level's own value round, 1 to 0 or 0 to 1, so that the player's choice surely
    // differs from what level 1 brings with it.
    config.NorwendBattleFullAutoFireMode.SetValue(1 - static_cast<int>(level->fullAutoFireMode));
    help();
    // The difference was there before the options were opened, so it is no change and closing must
    // not ask. A question would keep the window open.
    Press("NorwendBattleOptionMenu.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleOptionMenu));  // nothing to save
    help();
    // Toggles count from 0 and levels from 1, so toggles1 is level 2.
    Press("NorwendBattleOptionMenu.assistantSetToggle/toggles1");
    Press("NorwendBattleOptionMenu.OnClickClose");
    Press("CommonDialog.Yes");
    Wait(0.5f);
    EXPECT_EQ(config.NorwendBattleAssistant.value(), 2);
}

TEST_F(BattleDisplayTest, KeysDriveTurnAndFire) {
    Play();
    const Vector3 start = PlaceOf(kSelf);
    Hold(KeyCode::W, 1);
    EXPECT_GT(PlaceOf(kSelf).z, start.z + 1);
    // Taken after the drive and not before, so that only the turn is measured.
    const Vector3 ahead = Find(kSelf)->BattleData->GetObject().Forward();
    Hold(KeyCode::RightArrow, 0.5f);
    EXPECT_GT(Find(kSelf)->BattleData->GetObject().Forward().x, ahead.x + 0.05f);
    Hold(KeyCode::Return);
    EXPECT_EQ(Shots()[0], 11u);
    // The key only chooses the harpoon; Return then fires it, 4 to 3.
    Hold(KeyCode::Alpha2);
    EXPECT_EQ(menu->fire->SelectedSkillButton(), Weapons()[1].Get());
    Hold(KeyCode::Return);
    EXPECT_EQ(Shots()[1], 3u);
}

TEST_F(BattleDisplayTest, TheMouseTurnsAndFiresWhileItIsHeldFast) {
    Play();
    const auto ahead = [&] { return Find(kSelf)->BattleData->GetObject().Forward().x; };
    // Keeps x from one call to the next: six moves of 20 go from 300 to 420, and the second call
    // goes on to 540. Starting over at 300 would be a jump back to the left.
    auto move = [&, x = 300.0f]() mutable {
        for (int i = 0; i < 6; ++i) {
            Input::MouseMoves({x += 20, 300});
            Step();
        }
        Step(0.3f);
    };
    move();
    // While the cursor is free, the mouse neither turns him nor fires: he looks ahead and has all
    // 12 shots.
    Hold(KeyCode::Mouse0);
    EXPECT_LT(ahead(), 0.01f);
    EXPECT_EQ(Shots()[0], 12u);
    Hold(KeyCode::L);
    EXPECT_TRUE(Cursor::IsLocked());
    move();
    Hold(KeyCode::Mouse0);
    EXPECT_GT(ahead(), 0.05f);
    EXPECT_EQ(Shots()[0], 11u);
    Hold(KeyCode::Escape);  // the options need it
    EXPECT_FALSE(Cursor::IsLocked());
}

TEST_F(BattleDisplayTest, KeysOpenWhatIsOnTheDisplay) {
    Play();
    // Q shows the map only while it is held, whereas M, further down, switches it on and off with
    // each press.
    Input::KeyGoesDown(KeyCode::Q);
    Step(0.1f);
    EXPECT_TRUE(menu->IsExpandMapShown());
    Input::KeyGoesUp(KeyCode::Q);
    Step(0.1f);
    EXPECT_FALSE(menu->IsExpandMapShown());
    Hold(KeyCode::M);
    EXPECT_TRUE(menu->IsExpandMapShown());
    Hold(KeyCode::M);
    EXPECT_FALSE(menu->IsExpandMapShown());
    Input::KeyGoesDown(KeyCode::Tab);
    Step(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleTeamResultWindow));
    // Tab stays down all this time. The results have to go with the menu and come back with it,
    // without a new press.
    menu->GetObject().SetActive(false);  // a scene begins
    Step(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleTeamResultWindow));
    menu->GetObject().SetActive(true);
    Step(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleTeamResultWindow));
    Input::KeyGoesUp(KeyCode::Tab);
    Step(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleTeamResultWindow));
    for (const KeyCode key : {KeyCode::C, KeyCode::V}) {
        Input::KeyGoesDown(key);
        Step(0.3f);
        EXPECT_TRUE(IsSeen("SelectStampInput"));
        Input::KeyGoesUp(key);
        Step(0.1f);
        EXPECT_FALSE(IsSeen("SelectStampInput"));
    }
    Hold(KeyCode::Escape);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleOptionMenu));
}

TEST_F(BattleDisplayTest, EscapeClosesWhatIsOpenBeforeItOpensTheOptions) {
    Play();
    const auto &chat = *menu->GetObject().FindDescendant("chatMenu"),
               &wheel = *menu->GetObject().FindDescendant("stampMenu");
    Hold(KeyCode::M);
    Press("NorwendBattleHUDTalk.OnClickOpenChatButton");
    Tap(*menu->GetObject().FindDescendant("stampButton"));
    ASSERT_TRUE(menu->IsExpandMapShown() && chat.IsActive() && wheel.IsActive());
    // One Escape for each of the three things that are open. Which of them goes first is left
    // open, but none of the three may bring up the options; only the fourth does.
    for (int i = 0; i < 3; ++i) {
        Hold(KeyCode::Escape, 0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleOptionMenu));
    }
    EXPECT_FALSE(menu->IsExpandMapShown() || chat.IsActive() || wheel.IsActive());
    Hold(KeyCode::Escape, 0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleOptionMenu));
}

// Nobody tells buttons that are hidden when a finger leaves.
TEST_F(BattleDisplayTest, WhatWasHeldWhenASceneBeganIsFreeBehindIt) {
    Play();
    auto& jump = *menu->fire->ActionSkillButton().GetObject().FindDescendant("skillButton");
    for (const auto* button : {menu->GetObject().FindDescendant("stampButton"), &jump}) {
        const Rect place = GameTest::PlaceOf(*button);
        Input::TouchBegins(0, {place.x + place.width / 2, place.y + place.height / 2});
        Step(0.1f);
        // The display is hidden before the finger leaves, so the buttons never get the release.
        // They have to let go by themselves, or the wheel would be open or the input still paused
        // when the display returns.
        menu->TemporirityDisplay(false);
        Step(0.1f);
        Input::TouchEnds(0);
        Step(0.6f);
        menu->TemporirityDisplay(true);
        Step(0.1f);
        EXPECT_FALSE(IsSeen("SelectStampInput"));
        EXPECT_FALSE(battle->Input->IsInteracitvePaused());
    }
    Step(10);  // it has cooled down
    ASSERT_TRUE(menu->fire->ActionSkillButton().IsSkillCanFire());
    // The jump button was held in the loop above and may have been used then, hence the long wait.
    // That it has to cool down again shows that this tap got through.
    Tap(jump);
    EXPECT_FALSE(menu->fire->ActionSkillButton().IsSkillCanFire());
}

// The tab stays until each action has a key again.
TEST_F(BattleDisplayTest, ThePlayerChoosesTheKeys) {
    auto& keys = NorwendBattleInputController::GetInstance();
    using enum NorwendBattleActionType;
    // Pressing a row makes it wait for a key, and the next key that goes down is taken for it.
    const auto bind = [&](const char* row, KeyCode key) {
        Press(row);
        Hold(key, 0.3f);
        Wait(0.3f);
    };
    Play();
    Press("NorwendBattleFieldMenu.OnClickOptionButton");
    Wait(0.5f);
    Press("NorwendBattleOptionMenu.tabs1");
    Wait(0.3f);
    // W was the key for driving forward, so giving it to GoBack leaves GoForward without one.
    bind("NorwendBattleActionKeyBind.keys1", KeyCode::W);
    EXPECT_EQ(keys.GetTextForLabel(GoBack), "W");
    EXPECT_FALSE(keys.IsAllValid());
    Press("CommonDialog.Ok");  // who has none now is told
    Wait(0.5f);
    // With a key missing, the change of tab is refused with a message and the list of keys stays.
    Press("NorwendBattleOptionMenu.tabs0");
    Press("CommonDialog.Ok");
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("NorwendBattleKeyInfo"));
    bind("NorwendBattleActionKeyBind.keys0", KeyCode::Return);
    EXPECT_FALSE(keys.IsAllValid());
    Press("CommonDialog.Ok");  // it fires, and nothing else
    Wait(0.5f);
    // The row isn't pressed again: after Return was refused it still waits for a key and takes U.
    Hold(KeyCode::U, 0.3f);
    EXPECT_TRUE(keys.IsAllValid());
    Press("NorwendBattleOptionMenu.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleOptionMenu));
    const Vector3 start = PlaceOf(kSelf);
    Hold(KeyCode::U, 1);
    EXPECT_GT(PlaceOf(kSelf).z, start.z + 1);
    // The keys belong to a singleton that outlasts the fixture, so they are cleared for the tests
    // that follow.
    keys.Clear();
}
