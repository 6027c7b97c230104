#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <optional>

#include "engine/Component.h"

// Plays the game as a script tells, one line each, so that anyone sees the same as the player:
//
//     press Window.OnClickBuy    the button that calls this handler, or bears the name; waits until a finger reaches it
//     press Cell[Honey].OnBuy    the one of several that has this word on it
//     finger                     does what the finger of a tutorial shows, or follows its line until somebody speaks
//     call Window.OnClickBuy     a handler that has no button
//     touch NAME                 the nearest one of that name in the world; the camera turns until he is seen.
//                                Aboard: the facility or the companion of that name; outside: "Norwend" or its part
//     tap X Y                    in parts of the screen from its bottom left corner; the log tells how "press" names it
//     drag X Y X2 Y2
//     drag Window.NAME X2 Y2     from what bears the name
//     hold X Y X2 Y2             the same, but the finger stays there until the line "drop"
//     hold Window.NAME           the finger stays on what bears the name
//     pinch X Y FROM TO          two fingers beside that point, by their distance
//     wheel X Y STEPS            upwards above 0
//     seek Cell[Honey].OnBuy     scrolls its list downwards until it can press it
//     seek X Y Window.NAME       the same with the list at that place
//     back                       the phone's back key
//     home                       closes all windows, back to the field
//     key NAME SECONDS           any key, by its name in engine/KeyCode.h; without a time it is only touched
//     type TEXT                  into the selected input field; {number} in it is one from 1 to 999, new in each run
//     expect NAME                waits until a component or object of that name is shown
//     gone NAME                  waits until none is
//     place LATITUDE LONGITUDE   where the device says that it is
//     world LINE                 tells the local world, such as world next refuse
//     console TEXT               tells the developers' console, also while it is closed
//     away                       the player looks at another window, and comes back
//     play NAME                  all lines of NAME.txt, which lies beside the script
//     tell WORD                  to the other game of tools/together
//     hear WORD                  waits until the other one has told it, five minutes at most
//     wait SECONDS
//     picture NAME               writes NAME.png, beside those of all scripts: no two share a name
//
// Whatever doesn't come true within a minute, and some hundred frames, ends the game with an error, and with a picture
// named SCRIPT-failed.
class PlayScript : public Component {
public:
    void Play(const std::filesystem::path& script, std::function<void(const std::string& name)> takePicture);
    Routine RunLine(std::string line);  // one alone
    bool HasFailed() const { return failed_; }

    // How the stick is pushed so that the player follows a tutorial's line on the ground. None: there is no line.
    static std::optional<Vector2> StickAlongLine();

private:
    Routine Run();
    Routine RunLines(std::filesystem::path file);

    using Word = Routine (PlayScript::*)(std::string argument);  // fails by failed_
    static const std::map<std::string, Word> kWords;
    Routine Wait(std::string argument);
    Routine PlayOther(std::string name);
    Routine TakePicture(std::string name);
    Routine Expect(std::string name);
    Routine ExpectGone(std::string name);
    Routine Call(std::string name);
    Routine Press(std::string target);
    Routine Seek(std::string argument);
    Routine Type(std::string text);
    Routine PressKey(std::string argument);
    Routine GoBack(std::string);
    Routine GoHome(std::string);
    Routine LookAway(std::string);
    Routine PretendPlace(std::string argument);
    Routine TellConsole(std::string text);
    Routine TellWorld(std::string line);
    Routine Tell(std::string word);
    Routine Hear(std::string word);
    Routine Hold(std::string argument);
    Routine Tap(std::string argument);
    Routine Drop(std::string);
    Routine Touch(std::string name);
    Routine Pinch(std::string argument);
    Routine TurnWheel(std::string argument);
    Routine FollowFinger(std::string);

    Routine Try(std::function<bool()> isDone);
    Routine DragFrom(std::string target, std::optional<Vector2> to);  // none: it stays there
    Routine Drag(Vector2 from, Vector2 to);
    Routine Lift();
    void TellTarget(Vector2 place) const;
    Routine WalkAlongLine();
    bool IsInTime(double seconds = 60) const;

    std::function<void(const std::string&)> takePicture_;
    std::filesystem::path script_;
    int number_ = 0;
    double begin_ = 0;  // of the line
    std::int64_t firstFrame_ = 0;
    bool failed_ = false;
};
