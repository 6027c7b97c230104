/*
 * Plays the game by chance: a random finger taps, drags and types, the local world is told to
 * cause trouble, and afterwards it is checked that the player can still get back to the field,
 * open the menu and walk. Tests build on this fixture and mix DoAnything(), FollowPlay() and
 * Trouble(), then call ExpectFreeHands(). All waiting goes through Live(), which runs frames and
 * counts the game's time in `played`, while Frame() gathers logged errors. The last steps are kept
 * so that a failure can tell what led to it. Before a judgement the servers should be put right
 * with Behave(), as a server that still refuses or keeps silent can hold the player too.
 */
#pragma once
#include <deque>
#include <fstream>
#include <iostream>
#include <random>
#include <set>

#include "core/input/InputControl.h"
#include "devtools/PlayScript.h"
#include "direction/events/EventSceneCommandBase.h"
#include "direction/events/EventSceneSystem.h"
#include "engine/AppFolders.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/KeyCode.h"
#include "engine/LogFollower.h"
#include "engine/Random.h"
#include "engine/Screen.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/SelfMovement.h"
#include "models/login/UserInfoModel.h"
#include "protocol/SenderClient.h"
#include "tests/app/RoadGame.h"
#include "ui/features/tutorial/TutorialTarget.h"
#include "ui/widgets/GameButton.h"
#include "ui/windows/CommonDialog.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

// Somebody who touches whatever he sees in the whole game, and finds his way back to the field from anywhere.
class RandomFinger : public RoadGame {
protected:
    RandomFinger() { world.Tell("review 5.5.0"); }  // few questions

    static int Setting(const char* name, int otherwise) {
        // An unset variable gives `otherwise`; a set one without a number at its start gives 0, as
        // atoi does.
        const char* text = std::getenv(name);
        return text ? std::atoi(text) : otherwise;
    }
    void Seed(int seed) {
        // The finger and the engine draw from separate generators, so both are seeded.
        random.seed(static_cast<unsigned>(seed));
        Random::Seed(static_cast<std::uint64_t>(seed));
    }
    // A number from 0 to limit - 1, so `limit` must be at least 1. As a condition it is true in
    // all but one of `limit` cases: `if (Below(10))` holds nine times in ten, `Below(10) == 0`
    // once.
    int Below(int limit) { return std::uniform_int_distribution(0, limit - 1)(random); }
    template <class List>
    const auto& AnyOf(const List& list) {
        // The list must not be empty, since Below(0) has no valid range.
        return list[static_cast<std::size_t>(Below(static_cast<int>(std::size(list))))];
    }

    void Say(const std::string& step) {
        Log::Info("finger: " + step);
        steps.push_back(step);
        // Keeps the last 40 steps, which Story() prints after a failure.
        if (steps.size() > 40)
            steps.pop_front();
    }
    std::string Story() const {
        std::string story;
        for (const auto& step : steps)
            story += "\n    " + step;
        return story;
    }

    void Frame() override {
        // The one place where the game's time advances for this class; every limit here is
        // measured by it and not by the clock.
        played += frameSeconds;
        RoadGame::Frame();
        for (const auto& error : errors.Take()) {
            if (error.starts_with("Failed downloading bundle"))
                continue;  // from a server that has been told to refuse
            Log::Info("finger: that was an error");
            // Each different error is counted, but its state and story are printed only the first
            // time, so one that returns in every frame doesn't flood the output.
            if (++mistakes[error] == 1)
                std::cerr << "ERROR " << error << "\n" << State() << "\n  after" << Story() << "\n" << std::flush;
        }
    }
    void Live(double seconds) {
        // The end is fixed at the start, and frames run until `played` reaches it. Live(0) runs no
        // frame, and a quit game ends the wait early, so callers with loops of their own have to
        // watch for HasQuit() as well.
        for (const double end = played + seconds; played < end && !scene.HasQuit();) {
            // Frames run faster than real time; this short pause leaves some of it to work that
            // doesn't follow the game's clock, such as connections.
            std::this_thread::sleep_for(std::chrono::microseconds(300));
            Frame();
        }
    }

    std::string Mistakes() const {  // that the game has logged
        std::string all;
        for (const auto& [error, count] : mistakes)
            all += std::to_string(count) + " times " + error + "\n";
        return all;
    }

    // ---- What he sees

    static std::string DoesOf(const SceneObject& object) {  // the handler that it calls
        // Each handler found replaces the one before, so the last one gives the name. Without any
        // it stays empty.
        std::string does;
        for (const auto* component : object.Components()) {
            if (const auto* game = dynamic_cast<const GameButton*>(component))
                does = game->m_functionName;
            for (const auto* member = component->Members(); member; member = member->next)
                if (member->kind == Member::kCalls)
                    for (const auto& call : static_cast<const class Calls*>(member)->list)
                        does = call.handler;
        }
        return does;
    }
    static std::string NameOf(const SceneObject& object) {
        // Builds names such as "UITowerMenu.OnClickClose (Parent/Object)". The window is the
        // nearest one at or above the object, and stays empty if there is none, so that the name
        // begins with a dot. For dialogs the text of the labels follows, which makes reports
        // readable but also lets a search for words match that text. The word lists below rely on
        // this form, such as "/Ok)" for an object called Ok.
        std::string window;
        for (const auto* above = &object; above && window.empty(); above = above->GetParent())
            if (const auto* found = above->Find<WindowBase>())
                window = found->Type().name;
        std::string text;
        if (window.ends_with("Dialog"))
            if (const auto* dialog = currentScene->Find<CommonDialog>())
                for (const auto* label : dialog->GetObject().FindAllBelow<Label>())
                    text += (text.empty() ? " '" : " ") + label->text.Get();
        const auto* parent = object.GetParent();
        return window + "." + DoesOf(object) + " (" + (parent ? parent->name + "/" : "") + object.name + ")" + text;
    }
    struct Choice {
        std::string name;
        Vector2 place{};
    };
    static bool IsDangerous(const std::string& name) {  // ends the program
        return name.find("Quit") != name.npos;
    }
    static bool IsPlain(const std::string& name) {  // it only keeps fingers from what lies below
        return name.find("/Cover)") != name.npos || name.find("/Frame)") != name.npos;
    }
    // Nothing can be done but wait.
    static bool IsCovered() {
        // Judged by what lies in the middle of the screen: a loading screen, the sign of waiting
        // or a fade there would catch the touches meant for anything else.
        const auto* top = PointerRouter::ObjectAt(Display::Size() * 0.5f);
        const std::string name = top ? NameOf(*top) : "";
        return name.starts_with("UISceneLoading.") || name.starts_with("UIKVBLoading.") ||
               name.starts_with("CommunicationWaiting.") || name.find("fadeTemplate") != name.npos;
    }
    // Of what a finger reaches: buttons, cells, lists. `words`: only what has one of them in its name.
    std::optional<Choice> AnyChoice(std::initializer_list<const char*> words = {}) {
        // Shuffled first, so the first box that passes is a fair choice among all that do. Plain
        // ones are passed over nine times in ten, dangerous ones always, and a box counts only if
        // some place on it is free to touch. `hindrance` is only there because FreePlace wants it.
        auto boxes = scene.Root().FindAllBelow<HitBox>();
        std::shuffle(boxes.begin(), boxes.end(), random);
        std::string hindrance;
        for (const auto* box : boxes) {
            const std::string name = NameOf(box->GetObject());
            if ((IsPlain(name) && Below(10)) || IsDangerous(name) ||
                (words.size() && std::none_of(words.begin(), words.end(),
                                              [&](const char* word) { return name.find(word) != name.npos; })))
                continue;
            if (const auto place = ButtonPress::FreePlace(*box, hindrance))
                return Choice{name, *place};
        }
        return {};
    }
    Vector2 AnyPlace() { return {static_cast<float>(Below(1920)), static_cast<float>(Below(1080))}; }
    bool IsAtLogin() { return !FieldScene::GetInstance(); }

    // ---- What he does

    void Tap(Vector2 place) {
        Input::TouchBegins(0, place);
        // Frames have to run between the touch and its end, or the game would never see the finger
        // down.
        Live(2 * frameSeconds);
        Input::TouchEnds(0);
        Live(2 * frameSeconds);
    }
    void Drag(Vector2 from, Vector2 to, double seconds = 0.2) {
        Input::TouchBegins(0, from);
        Live(frameSeconds);
        // Eight equal steps, so the game sees a movement and not a jump. Over 0.2 s each is meant
        // to take 0.025 s, but it lasts at least one frame: with frames of 0.05 s the whole way
        // takes 0.4 s.
        for (int i = 1; i <= 8; ++i) {
            Input::TouchMoves(0, from + (to - from) * (static_cast<float>(i) / 8));
            Live(seconds / 8);
        }
        Input::TouchEnds(0);
        Live(2 * frameSeconds);
    }
    void PressBack() {
        Input::KeyGoesDown(KeyCode::Escape);
        Live(2 * frameSeconds);
        Input::KeyGoesUp(KeyCode::Escape);
        Live(2 * frameSeconds);
    }
    void TapAny(std::initializer_list<const char*> words = {}) {
        if (const auto choice = AnyChoice(words)) {
            Say("tap " + choice->name);
            Tap(choice->place);
        }
    }
    bool Press(const std::string& target, double seconds = 4) {
        // Unlike a press that must succeed, this one gives up after `seconds` of the game and
        // returns false, as in a random game the button may well not be there.
        ButtonPress press(scene.Root(), target);
        for (const double end = played + seconds; !press.IsDone() && played < end && !scene.HasQuit();)
            Live(frameSeconds);
        return press.IsDone();
    }
    void TellWorld(const std::string& line) {
        const bool isInVillage = Norwend::Models::UserInfoModel::Get().MasterAreaCode() == 101;
        if (!isInVillage && (line == "field move" || line == "field jump"))
            return;  // other areas have one block
        // "next refuse" and "content refuse" still pass; a line such as "area refuse" is dropped.
        if (line.ends_with("refuse") && !line.starts_with("next") && !line.starts_with("content"))
            return;  // that would last for ever
        if (line.starts_with("login ") || line.starts_with("tutorial o") || line.starts_with("menu mode"))
            return;  // for new players
        Say("[" + line + "]");
        // The local world throws for a line it doesn't know. That is a mistake in the lists here,
        // so it is reported, and the run goes on.
        try {
            world.Tell(line);
        } catch (const std::invalid_argument&) {
            ADD_FAILURE() << "the local world doesn't know: " << line;
        }
    }

    void DoAnything() {
        // Under a loading screen he mostly waits, but one time in six he touches it all the same.
        if (IsCovered() && Below(6)) {
            Live(0.4);
            return;
        }
        // Of 100 rolls, 58 tap something, 4 tap it twice, 4 use two fingers, 6 tap any place, 8
        // drag, 2 pinch, 8 go back, 2 look away and 8 wait. When he can play, one call in four
        // goes to somebody in the field instead, whatever was rolled.
        const int choice = Below(100);
        if (CanPlay() && Below(4) == 0) {
            TapSomebody();
        } else if (choice < 58) {
            TapAny();
        } else if (choice < 62) {  // twice, as quickly as a finger can
            if (const auto one = AnyChoice()) {
                Say("tap twice " + one->name);
                // Down, up, down, up, with a single frame after each: faster than Tap(), which
                // leaves two frames' time.
                for (int i = 0; i < 4; ++i) {
                    i % 2 ? Input::TouchEnds(0) : Input::TouchBegins(0, one->place);
                    Frame();
                }
            }
        } else if (choice < 66) {  // with two fingers
            const auto one = AnyChoice(), other = AnyChoice();
            if (one && other) {
                Say("tap at once " + one->name + " and " + other->name);
                Input::TouchBegins(0, one->place);
                Input::TouchBegins(1, other->place);
                Live(0.1);
                Input::TouchEnds(0);
                Input::TouchEnds(1);
                Live(0.1);
            }
        } else if (choice < 72) {
            const Vector2 place = AnyPlace();
            Say("tap at " + std::to_string(place.x) + " " + std::to_string(place.y));
            Tap(place);
        } else if (choice < 80) {
            const auto start = AnyChoice();
            const Vector2 from = start && Below(2) ? start->place : AnyPlace(), to = AnyPlace();
            Say("drag " + (start ? start->name : "") + " from " + std::to_string(from.x) + " " +
                std::to_string(from.y) + " to " + std::to_string(to.x) + " " + std::to_string(to.y));
            Drag(from, to);
        } else if (choice < 82) {
            Say("pinch");
            const Vector2 place = AnyPlace();
            Input::TouchBegins(0, place);
            Input::TouchBegins(1, AnyPlace());
            Live(0.1);
            Input::TouchMoves(1, place);
            Live(0.1);
            // Lifts one of the two fingers by chance, so that the other is left alone for a moment
            // before all are released.
            Input::TouchEnds(Below(2));
            Live(frameSeconds);
            Input::ReleaseAll();
            Live(frameSeconds);
        } else if (choice < 90) {
            if (!IsAtLogin()) {
                Say("back");
                PressBack();
            }
        } else if (choice < 92) {
            Say("looks away");
            // No finger stays down over the pause, whose end would come while the app isn't
            // looking.
            Input::ReleaseAll();
            scene.PauseApp(true);
            // Half of the time this is Live(0): the app is paused and resumed without a frame in
            // between.
            Live(Below(2) * 0.2);
            scene.PauseApp(false);
        } else {
            Live(Below(10) ? 0.5 : 4);
        }
        // Input that text fields may stumble over: nothing at all, a negative number, one beyond
        // 64 bits (above about 1.8e19), markup, line breaks, letters outside ASCII and a chat
        // command.
        static constexpr const char* kWords[] = {"Moss",    "Moss",
                                                 "",        "7",
                                                 "-1",      "99999999999999999999",
                                                 "[b]",     "<",
                                                 "\\n\n",   "\u82d4\u77f3",
                                                 "a b  c ", "[url=1]x[/url]",
                                                 "/esc 1"};
        if (InputField::selection && Below(2))
            InputField::selection->Insert(AnyOf(kWords));
        if (Below(3))
            Live(0.3);
    }

    void TapSomebody() {
        const auto& people = FieldManager::GetInstance()->CharacterList;
        if (people.size() == 0 || !Camera::Main())
            return;
        auto one = people.begin();
        std::advance(one, Below(static_cast<int>(people.size())));
        if (const auto& data = one->second) {
            // One unit above the ground, to hit the body and not the feet. A `z` of zero or less
            // lies behind the camera, where the screen point means nothing.
            const Vector3 place = Camera::Main()->WorldToScreenPoint(data->GetObject().Position() + Vector3(0, 1, 0));
            if (place.z > 0 && place.x > 0 && place.x < 1920 && place.y > 0 && place.y < 1080) {
                Say("tap on " + data->GetObject().name);
                Tap({place.x, place.y});
                Live(Below(3));
            }
        }
    }

    // One line of a play; false when it leads nowhere.
    bool Do(const std::string& line) {
        // The first word is the command and the rest its argument. Only a press can return false;
        // an "expect" that runs out of time and an unknown command return true as well, since
        // after random steps a play needn't fit the state any more.
        std::istringstream rest(line);
        std::string command, argument;
        std::getline(rest >> command >> std::ws, argument);
        std::istringstream numbers(argument);
        // Reads the next two numbers as parts of the screen: "0.5 0.5" on 1920 by 1080 is 960,
        // 540. Every call goes on where the last one stopped.
        const auto place = [&] {
            Vector2 part;
            numbers >> part.x >> part.y;
            return Vector2{part.x * Display::Size().x, part.y * Display::Size().y};
        };
        if (command != "expect" && command != "gone" && command != "wait" && command != "world")
            Say(line);
        if (command == "press") {
            return Press(argument);
        } else if (command == "tap" || command == "drag" || command == "hold") {
            const Vector2 from = place(), to = place();
            // A line with one place has no numbers left for the second, which sets the stream to
            // failed: that makes it a tap. With two places it is a drag.
            if (!numbers)
                Tap(from);
            else
                Drag(from, to, command == "hold" ? 1.5 : 0.2);
        } else if (command == "world") {
            TellWorld(argument);
        } else if (command == "back") {
            PressBack();
        } else if (command == "type") {
            if (InputField::selection)
                InputField::selection->Insert(argument);
        } else if (command == "touch") {
            TapSomebody();
        } else if (command == "finger") {
            for (const double end = played + 8; played < end && !FollowFinger();)
                Live(0.1);
        } else if (command == "away") {
            Screen::onFocus.Raise(false);
            Live(frameSeconds);
            Screen::onFocus.Raise(true);
        } else if (command == "wait") {
            float seconds = 0;
            numbers >> seconds;
            Live(std::min(seconds, 3.0f));
        } else if (command == "expect" || command == "gone") {
            // Waits up to six seconds until the window is seen, or for "gone" until it isn't, and
            // goes on either way.
            for (const double end = played + 6;
                 played < end && ByName::IsSeen(scene.Root(), argument) != (command == "expect");)
                Live(0.1);
        }
        return true;
    }

    // Does what the finger of a lesson shows: a press, a way for his own finger, or a line on the ground.
    bool FollowFinger() {
        // The line on the ground comes first, then a target that only shows a way, and last a
        // target to press, which gets one second.
        if (WalksAlongLine())
            return true;
        const auto all = ByName::AllShown(scene.Root(), "TutorialTarget");
        for (const auto* component : all)
            if (const auto* target = dynamic_cast<const TutorialTarget*>(component); target && target->OnlyShows())
                if (const auto way = target->Way(); way.size() > 1) {
                    const Vector2 size = Display::Size();
                    Say("follows the finger");
                    // The way is given in parts of the screen; only its first two points are used.
                    Drag({way[0].x * size.x, way[0].y * size.y}, {way[1].x * size.x, way[1].y * size.y});
                    return true;
                }
        const bool presses = !all.empty() && Press("TutorialTarget.target", 1);
        if (presses)
            Say("presses what the finger shows");
        return presses;
    }
    bool WalksAlongLine() {
        if (!PlayScript::StickAlongLine())
            return false;
        Say("follows the line");
        const Vector2 start{0.22f * 1920, 0.3f * 1080};
        Input::TouchBegins(0, start);
        Live(frameSeconds);
        for (const double end = played + 12; played < end && !scene.HasQuit() && !IsSeen("UIDrama");) {
            // Asked anew in every frame, as the direction changes while he walks. Without a line
            // he has arrived or the lesson is over.
            const auto stick = PlayScript::StickAlongLine();
            if (!stick)
                break;
            // Out of every three seconds the last 0.7 go sideways. With 9.5 s left the remainder
            // is 0.5, so the stick is turned by a right angle; with 8 s left it is 2, and he
            // follows the line.
            const bool isAside = std::fmod(end - played, 3) < 0.7;  // something may stand in his way
            Input::TouchMoves(0, start + (isAside ? Vector2{stick->y, -stick->x} : *stick) * 130);
            Live(frameSeconds);
        }
        Input::TouchEnds(0);
        Live(2 * frameSeconds);
        return true;
    }

    // The beginning of one of the plays, which lead everywhere.
    void FollowPlay() {
        // Read once for the whole run.
        static const auto plays = [] {
            std::vector<std::pair<std::string, std::vector<std::string>>> all;
            // A set puts the files in order. A directory may list them in any order, and the same
            // seed should choose the same play.
            std::set<std::filesystem::path> files;
            for (const auto& entry : std::filesystem::directory_iterator(AppFolders::Content() / "play"))
                files.insert(entry.path());
            for (const auto& file : files) {
                std::ifstream text(file);
                std::vector<std::string> lines;
                std::string line;
                bool isInField = false;
                while (std::getline(text, line)) {
                    // Keeps what follows "play enter", without remarks and pictures. The flag is
                    // set after this check, so that line itself is left out, and a play that never
                    // enters the field is skipped as a whole.
                    if (isInField && !line.starts_with("#") && !line.starts_with("picture"))
                        lines.push_back(line);
                    isInField |= line == "play enter";
                }
                if (isInField)
                    all.emplace_back(file.stem().string(), lines);
            }
            return all;
        }();
        const auto& [name, lines] = AnyOf(plays);
        Say("play " + name);
        int misses = 0;
        // Follows a random part from the beginning, at least one line and at most all of them, and
        // gives up after the second press that missed.
        for (int left = 1 + Below(static_cast<int>(lines.size())), i = 0; i < left && misses < 2; ++i) {
            misses += !Do(lines[static_cast<std::size_t>(i)]);
            if (Below(40) == 0)
                Trouble();
            // Gives a loading screen some time, but seven times in eight at each turn only, so
            // that now and then the next line comes too early.
            for (const double end = played + 60; IsCovered() && played < end && Below(8);)
                Live(0.5);
        }
    }

    double AnyDelay() {
        static constexpr double kDelays[] = {0, 0, 0.1, 0.5, 1, 2};
        return AnyOf(kDelays);
    }
    void Trouble() {
        // A line that stands here several times is chosen more often: "next refuse" three times as
        // often as "area close". Each has to be known to the local world, or TellWorld() reports a
        // failure; some are dropped there outside the village.
        static constexpr const char* kLines[] = {
            "next refuse",
            "next refuse",
            "next refuse",
            "area close",
            "area break 3",
            "norwends close",
            "battle start 1001",
            "battle start 1002",
            "battle start 1005",
            "battle watch",
            "battle meet",
            "battle win",
            "battle lose",
            "battle join",
            "battle leave",
            "battle limit 20",
            "battle boss 90",
            "battle task Drive the crabs out",
            "norwendbattle fight 50100001",
            "norwendbattle fight 50100002",
            "norwendbattle fight 50200001",
            "norwendbattle fight 50300000",
            "norwendbattle watch",
            "norwendbattle win",
            "norwendbattle lose",
            "norwendbattle skill 9",
            "norwendbattle ask",
            "norwendbattle join",
            "norwendbattle leave",
            "field move",
            "field move",
            "field jump",
            "field again",
            "field limit 15",
            "field company",
            "field luck",
            "field alone",
            "field fight 5",
            "field weather 2",
            "field weather 0",
            "raid boss",
            "raid end",
            "raid tired",
            "quest raid",
            "quest war",
            "quest offer 15",
            "quest offer 15",
            "quest achieve 11",
            "quest achieve 5",
            "quest achieve 16",
            "war next",
            "war next",
            "war attack",
            "war help",
            "war interval",
            "party invite",
            "party come",
            "dungeon down",
            "dungeon end",
            "colosseum win",
            "colosseum lose",
            "colosseum tie",
            "colosseum season",
            "colosseum tire",
            "colosseum alone",
            "area slow 1500",
            "area slow 400",
            "battles slow 1000",
            "battles close",
            "content refuse",
            "content stall",
            "story scene 1001",
            "story scene 2000000100",
            "story drama 2",
            "story drama 1",
            "story drama 40",
            "story drama 90",
            "story drama 411",
            "story drama 55",
            "story talk 1 1",
            "characters tire 0",
            "chat say Hello",
            "chat whisper Hello",
            "chat news The bridge is closed",
            "chat many 60",
            "field message Hello",
            "field message",
            "field notice Hello",
            "field notice",
            "field boost 8000000502",
            "inventory give 10000000000",
            "inventory give 60000000205",
            "inventory take 60000000205",
            "field hour 21",
            "event tomorrow",
            "event tomorrow 3",
            "explorer points 500",
            "autosearch away 60",
            "achievement deed 57 0 4",
            "guild invite",
            "guild apply",
            "guild ask",
            "guild expel",
            "help ask",
            "help get",
            "friend ask Hello",
            "arena attack",
            "arena end",
            "enigma help",
            "enigma end",
            "tower release",
            "tower climb 1 10",
            "boss day",
            "kitchen tomorrow",
            "kitchen taste",
            "anniversary tomorrow",
            "mail send Hello",
            "lottery free",
            "shop special",
            "shop close",
            "trade end",
            "synthesis expire",
            "wagon experience 900",
            "wagon build",
            "wagon hours 12",
            "maps explore",
        };
        static constexpr int kLessons[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 26, 27};
        static constexpr const char* kSilence[] = {"next silent", "area silent", "battles silent", "norwends silent"};
        if (Below(12) == 0) {
            // Remembered for Behave(), which has to cut the connections of a silent server.
            isSilent = true;
            TellWorld(AnyOf(kSilence));
        }
        // One time in twelve a lesson begins instead of one of the lines.
        TellWorld(Below(12) ? std::string(AnyOf(kLines)) : "tutorial " + std::to_string(AnyOf(kLessons)));
        // One time in three a second trouble follows, at once or up to two seconds later, to meet
        // the game in the middle of the first.
        if (Below(3) == 0) {
            Live(AnyDelay());
            TellWorld(AnyOf(kLines));
        }
    }
    void Behave() {
        // A request that met silence would be waited for even after the servers answer again, so
        // their connections are closed first. The exchange also clears the flag.
        if (std::exchange(isSilent, false)) {  // what isn't answered ends with the connection
            TellWorld("area close");
            TellWorld("battles close");
            TellWorld("norwends close");
        }
        Say("[all is well]");
        // Told directly and not through TellWorld(), which would drop "login behave" as a line for
        // new players.
        for (const char* whom : {"gate", "content", "account", "login", "area", "battles", "norwends"})
            world.Tell(std::string(whom) + " behave");
        // A "next ..." that hasn't been used up yet would otherwise hit the first request after
        // this.
        world.game.next.reset();
        // Walks() and WalksAlongLine() move a stick by dragging, which needs this way of walking.
        Config::GetGameConfig().IsSwipeFieldMove.SetValue(true);  // he may have chosen to walk by taps
    }

    // ---- The way back

    bool CanPlay() {  // nothing dark, nothing that waits, nobody who can't move
        const auto field = FieldManager::GetInstance();
        return IsInField() && !CommunicationWaiting::IsWaiting() &&
               !NetworkManager::GetInstance()->IsChangingConnection() && Camera::Main() && field && field->Self &&
               field->Self->IsEnable && !field->IsFieldLoading;
    }
    std::string HindranceOf(const char* target) {
        std::string hindrance;
        ButtonPress press(scene.Root(), target);
        // Asked once so that the press looks for its button; only what it then says about the
        // hindrance matters.
        press.IsDone();
        return press.Hindrance();
    }
    static bool IsInWindow() {  // that lies over the middle of the field
        const auto* top = PointerRouter::ObjectAt(Display::Size() * 0.5f);
        const std::string name = top ? NameOf(*top) : ".";
        // A name that begins with a dot belongs to no window, and so does the "." for an empty
        // place. The field's own menu doesn't count either.
        return !name.starts_with(".") && !name.starts_with("UIFieldMenu.");
    }
    bool IsReachable(const std::string& button) {
        std::string hindrance;
        for (const auto* box : scene.Root().FindAllBelow<HitBox>())
            if (NameOf(box->GetObject()).starts_with(button) && ButtonPress::FreePlace(*box, hindrance))
                return true;
        return false;
    }
    // He wants to walk on, and closes, answers or skips whatever he sees. Battles end.
    bool ComesToDisplay() {
        const double start = played;
        // Loading has a limit of its own. `covered` gathers the 0.3 s of each covered turn and is
        // taken off the total, while `coveredSince` moves along as long as nothing covers the
        // screen, so it marks the start of the current stretch.
        double coveredSince = played, covered = 0;  // by a loading screen, which has a patience of its own
        const auto begin = std::chrono::steady_clock::now();
        for (int turn = 0; !scene.HasQuit(); ++turn) {
            Live(0.3);
            if (IsSeen("UIChatWindow") && CanPlay() && IsReachable("UIChatWindow.OnClickClose")) {
                Say("closes the chat");  // it stays by his own wish, and lies where he walks
                Press("UIChatWindow.OnClickClose", 2);
                continue;
            }
            // Back in the field for certain: he can move, no window lies over the middle, and the
            // menu's button can be touched.
            if (CanPlay() && !IsInWindow() && IsReachable("UIFieldMenu.OnClickGameMenu"))
                return true;
            const double lasts = played - start;
            if (!IsCovered())
                coveredSince = played;
            else
                covered += 0.3;
            // Gives up after `patience` seconds without the covered ones, or after 60 s under one
            // cover. 200 s with 90 of them covered count as 110 and still pass a patience of 120.
            // At least ten real seconds must have gone by too, because the game's time runs ahead
            // of what connections need.
            if ((lasts - covered > patience || played - coveredSince > 60) &&
                std::chrono::steady_clock::now() - begin > std::chrono::seconds(10))
                return false;
            // In every third turn the lesson's finger is ignored, so a lesson that can't be
            // followed doesn't keep him from trying the other ways out.
            if (IsCovered() || (turn % 3 != 2 && FollowFinger()))
                continue;
            if (IsAtLogin()) {
                // Words without their first letter match both spellings, as "lose" does for Close
                // and close. "No (" needs a handler that ends with No. Every third turn any button
                // will do.
                TapAny(turn % 3 ? std::initializer_list<const char*>{"BackGround", "ccept", "onfirm", "OnClickDownload",
                                                                     "lose", "Ok", "No (", "ancel"}
                                : std::initializer_list<const char*>{});
                continue;
            }
            const auto field = FieldScene::GetInstance();
            // Looked at once in twelve turns, and only after 25 s, or 40 s when `endsFights` is
            // off: then the local world ends whatever fight is on. If it is none of these, a
            // dungeon is ended after a minute.
            if (turn % 12 == 11 && lasts > (endsFights ? 25 : 40)) {  // a fight has its time, and some have no way out
                if (field->IsBattleScene())
                    TellWorld("battle win");
                else if (field->IsColosseumScene())
                    TellWorld("colosseum win");
                else if (field->IsNorwendBattleScene())
                    TellWorld("norwendbattle win");
                else if (lasts > 60)
                    TellWorld("dungeon end");
            }
            if (CommonDialogManager::IsCommonDialogOpened() && Below(4)) {
                TapAny({"/Ok)", "/Yes)"});  // he means it
            } else if (turn % 4 == 0) {
                // Turns go in fours: back, two taps on something that sounds like a way out, and a
                // fourth that, once twelve turns are over, takes any button at all, in case the
                // words don't fit.
                Say("back");
                PressBack();
            } else if (turn % 4 == 3 && turn > 12) {
                TapAny();
            } else {
                TapAny({"lose", "ancel", "No (", "Ok", "OK", "Yes", "kip", "Exit", "Escape", "Message", "Back", "Cross",
                        "onf", "ecide", "Next", "Tap", "End"});
            }
        }
        // Also reached when the game has quit, so callers have to ask HasQuit() before they take
        // this for the field.
        return true;
    }
    bool OpensMenu() {
        if (!Press("UIFieldMenu.OnClickGameMenu", 5))
            return false;
        for (const double end = played + 10; played < end && !IsSeen("UIGameMenu");)
            Live(0.1);
        const bool isOpen = IsSeen("UIGameMenu");
        // If its own button doesn't close the menu, the back key may. True is returned only if the
        // menu was seen and has gone again.
        if (isOpen && !Press("UIGameMenu.OnClickClose", 10))
            PressBack();
        for (const double end = played + 5; played < end && IsSeen("UIGameMenu");)
            Live(0.1);
        return isOpen && !IsSeen("UIGameMenu");
    }
    // What he asks the server for comes, in whatever place he is. Empty: it does, or there is nothing to press now.
    std::string WhatStaysShut() {
        static constexpr std::pair<const char*, const char*> kWindows[] = {
            {"UIGameMenu.OnClickInventory", "UIInventoryWindow"},
            {"UIGameMenu.OnClickColosseum", "UIColosseumPopupMenuWindow"},
            {"UIGameMenu.OnClickPresentBox", "UIPresentBoxWindow"},
            {"UIGameMenu.OnClickGuild", "UIGuildWindow"},
            {"UIGameMenu.OnClickRaid", "UIRaidBossListMenu"},
            {"UIGameMenu.OnClickOthers", "UIOthersPopupMenuWindow"}};
        const auto& [button, window] = AnyOf(kWindows);
        if (!Press("UIFieldMenu.OnClickGameMenu", 5) || !Press(button, 5))
            return "";
        // A dialog in place of the window counts as an answer, so only silence for 15 s makes it a
        // failure.
        for (const double end = played + 15; played < end && !IsSeen(window);) {
            Live(0.1);
            if (CommonDialogManager::IsCommonDialogOpened())
                return "";  // he is told why not
        }
        const std::string shut = IsSeen(window) ? "" : std::string(window) + " doesn't open";
        // Called in either case, as the next step needs the free field. If there is no way back,
        // that is the graver news and replaces the other.
        return ComesToDisplay() ? shut : "no way back from " + std::string(window);
    }
    Vector2 FreeGround() {  // where the stick can begin
        // Looks at up to 200 places with x from 250 to 849 and y from 250 to 749 for one with
        // nothing to touch; a drag that begins on a button wouldn't move him. If none is free, a
        // fixed place has to do.
        for (int i = 0; i < 200; ++i) {
            const Vector2 place{static_cast<float>(250 + Below(600)), static_cast<float>(250 + Below(500))};
            if (!PointerRouter::ObjectAt(place))
                return place;
        }
        return {500, 400};
    }
    bool Walks() {
        static constexpr Vector2 kWays[] = {{0, 200}, {0, -200}, {200, 0}, {-200, 0}, {150, 150}, {-150, 150}};
        // Several directions, since a wall or a neighbour may block one of them. A move of more
        // than 0.3 is enough.
        for (const Vector2 way : kWays) {
            if (!CanPlay())
                return false;
            const Vector3 before = FieldManager::GetInstance()->Self->GetObject().Position();
            const Vector2 start = FreeGround();
            Drag(start, start + way, 1);
            // Fetched anew after the drag: the walk may have led through a gate or into a fight,
            // and the field or its player may be gone.
            const auto field = FieldManager::GetInstance();
            if (field && field->Self && Distance(field->Self->GetObject().Position(), before) > 0.3f)
                return true;
        }
        return false;
    }
    std::string State() {
        std::string state = "seen: " + Shown();
        if (const auto field = FieldScene::GetInstance())
            state += "\nstate " + std::to_string(static_cast<int>(field->InternalState()));
        const auto input = InputControl::GetInstance();
        const auto* top = PointerRouter::ObjectAt(Display::Size() * 0.5f);
        state += std::string("\nwaits: ") + (CommunicationWaiting::IsWaiting() ? "yes" : "no") +
                 ", scene change: " + (NorwendSceneManager::IsSceneChangeFinished() ? "over" : "under way") +
                 ", touches: " + (input && input->Pause ? "paused" : "pass") +
                 ", camera: " + (Camera::Main() ? "yes" : "no") + ", time goes " + std::to_string(Time::Scale()) +
                 ", server: " +
                 (NetworkManager::GetInstance()->IsChangingConnection() ? "changes"
                  : NetworkManager::ExistSender()                       ? "there"
                                                                        : "none") +
                 "\nin the middle: " + (top ? NameOf(*top) : "nothing") +
                 "\nmenu: " + HindranceOf("UIFieldMenu.OnClickGameMenu");
        for (const auto* story : scene.FindAll<EventSceneSystem>()) {
            state += "\nscene " + std::to_string(story->PlayingEventCode.value_or(0)) + " at " +
                     std::to_string(story->CommandTime) + " s, under way:";
            for (const auto& command : story->CommandList)
                if (command->IsStarted && !command->IsFinished())
                    state += " " + std::string(command->GetCommand());
        }
        if (const auto field = FieldManager::GetInstance())
            state += std::string("\nself: ") +
                     (!field->Self            ? "none"
                      : field->Self->IsEnable ? "enabled"
                                              : "disabled") +
                     (field->IsFieldLoading ? ", loading" : "");
        return state + "\nover the field: " + Remains();
    }
    // What is left over the field although all is closed.
    std::string Remains() {
        std::string remains;
        const auto add = [&](bool isThere, const char* what) { remains += isThere ? std::string(what) + " " : ""; };
        // Each state that shouldn't outlast a closed window adds a word, so an empty text means
        // that nothing is left.
        const auto input = InputControl::GetInstance();
        add(input && input->Pause, "paused-touches");
        add(FadeManager::GetInstance() && FadeManager::GetInstance()->isPlayingFadeOut(), "fade");
        add(WindowManager::IsWanted(ScreenState::EffectBlur), "blur");
        add(WindowManager::IsActivedMenu(), "menu-state");
        add(WindowManager::InvalidTouchCharacter(), "nobody-can-be-touched");
        add(WindowManager::IsWanted(ScreenState::Hide3DUI), "hidden-marks");
        add(WindowManager::IsWanted(FieldMenuPart::HideFieldUIElements), "hidden-display");
        add(Time::Scale() != 1, "time");
        return remains;
    }
    // What keeps the player from going on; nothing when he is free.
    std::string WhatHolds() {
        std::string failure;
        // Runs the whole check up to four times and returns nothing as soon as one attempt passes,
        // so a passing disturbance isn't a failure. A missing way back ends it at once, because
        // ComesToDisplay() has used up its patience by then; other failures are tried again, and
        // the last one is returned.
        for (int attempt = 0; attempt < 4 && !scene.HasQuit(); ++attempt) {
            if (!ComesToDisplay()) {
                failure = "no way back to the field";
                break;
            }
            if (scene.HasQuit())
                return "";
            Say("opens the menu");
            if (!OpensMenu()) {
                failure = "the menu doesn't open";
                continue;
            }
            Say("walks");
            if (!Walks()) {
                failure = "he can't walk";
                continue;
            }
            std::string remains = Remains();
            // Fades and blurs need a moment to end, so they get eight seconds before they count as
            // left behind.
            for (const double end = played + 8; !remains.empty() && played < end; remains = Remains())
                Live(0.2);
            if (!remains.empty()) {
                failure = "still there over the field: " + remains;
                continue;
            }
            if (Below(3) == 0) {
                Say("opens a window");
                failure = WhatStaysShut();
                if (!failure.empty())
                    continue;
            }
            return "";
        }
        return scene.HasQuit() ? "" : failure;
    }
    // Whoever is held logs in anew; `what` led there.
    void ExpectFreeHands(const std::string& what = "") {
        // The story is taken first: the check adds steps of its own, which could push the ones
        // that led here out of the last 40.
        const std::string before = Story(), hold = WhatHolds();
        if (hold.empty())
            return;
        std::ostringstream told;
        told << "HELD: " << hold << " " << what << "\n" << State() << "\nsteps:" << before << "\nand then:" << Story();
        std::cerr << told.str() << "\n" << std::flush;
        ADD_FAILURE() << "HELD: " << hold << " " << what;
        ++holds;
        Say("logs in anew");
        // Before the new login, which servers that still refuse or keep silent would hinder.
        Behave();
        LeaveField();
        Live(5);
        const std::string still = WhatHolds();
        if (!still.empty()) {
            std::cerr << "HELD FOR EVER: " << still << "\n" << State() << "\n";
            // Leaves this function only; a caller that shouldn't go on has to ask for the failure
            // itself.
            FAIL() << "a new login doesn't free him: " << still << "\n" << State();
        }
    }
    void Count(const char* what, int number) const {
        std::cerr << "COUNT " << what << " " << number << ", " << static_cast<int>(played) << " s of the game, held "
                  << holds << "\n"
                  << std::flush;
    }

    std::mt19937 random;
    std::deque<std::string> steps;
    std::map<std::string, int> mistakes;
    Log::Follower errors;
    double played = 0, patience = 120;  // seconds of the game
    int holds = 0;
    bool isSilent = false, endsFights = true;
};
