/*
 * Plays a text file in which each line is a word with an argument, and steers the running game by
 * it. Run awaits RunLines, which hands each line to RunLine, which looks the word up in kWords and
 * awaits its method before the next line begins. Words tell their outcome through failed_, and a
 * failure ends all files that are being played. begin_ and firstFrame_ are set anew for each line
 * and limit how long a word may wait. Several words share one finger, which stays down until Lift.
 */
#include "PlayScript.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "core/LayerUtility.h"
#include "devtools/ButtonPress.h"
#include "devtools/ByName.h"
#include "devtools/DebugConsole.h"
#include "devtools/TargetOf.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Location.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/ParseText.h"
#include "engine/Physics.h"
#include "engine/PointerRouter.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "ui/features/norwend/exterior/UINorwend.h"
#include "ui/features/norwend/exterior/UINorwendExteriorEdit.h"
#include "ui/features/norwend/interior/FacilityCrew.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilityGestures.h"
#include "ui/features/norwend/interior/FacilityObjectData.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/norwend/interior/UINorwendFacilityObjectPartsInfo.h"
#include "ui/features/tutorial/TutorialTarget.h"
#include "ui/widgets/FindButton.h"
#include "ui/widgets/UIModelView.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(PlayScript);

void PlayScript::Play(const std::filesystem::path& script, std::function<void(const std::string&)> takePicture) {
    // A missing first file is told to the caller at once, before any routine runs. A missing file
    // of the word "play" only sets failed_.
    if (!std::filesystem::is_regular_file(script))
        throw std::runtime_error("can't read " + script.string());
    script_ = script;
    // Drawn once for each script, so that every {number} in it becomes the same number.
    number_ = Random::Range(1, 1000);
    takePicture_ = std::move(takePicture);
    Start(Run());
}

Routine PlayScript::Run() {
    co_await RunLines(script_);
    // The picture shows the screen on which the script got stuck: shop.txt leaves "shop-failed".
    // The game quits in either case, even if taking the picture throws.
    if (failed_) {
        co_await EndOfFrame();
        try {
            takePicture_(script_.stem().string() + "-failed");
        } catch (...) {
            Log::Caught("picture");
        }
    }
    GetScene().QuitApp();
}

Routine PlayScript::RunLines(std::filesystem::path file) {
    std::ifstream lines(file);
    // Clears the flag as well as setting it: a file that opens begins without a failure.
    failed_ = !lines;
    int number = 0;
    for (std::string text; !failed_ && std::getline(lines, text);) {
        // Counted before blank lines and remarks are skipped, so that the log names the line as an
        // editor does.
        ++number;
        const std::string line(TrimText(text));
        if (line.empty() || line[0] == '#')
            continue;
        try {
            co_await RunLine(line);
        } catch (...) {  // else the game would go on without its script
            Log::Caught("script");
            failed_ = true;
        }
        // The word "play" runs this routine within itself and shares failed_. So the line of the
        // inner file is logged first, then the line that played it.
        if (failed_)
            Log::Error(file.string() + ":" + std::to_string(number) + ": '" + line + "' didn't come true");
    }
}

static constexpr int kSteps = 10;  // of a finger, one a frame
static constexpr int kFinger = 99;

// Scripts give places as parts of the screen, so that they fit any size: 0.5, 0.5 is 640, 360 on a
// screen of 1280 by 720.
static Vector2 Pixels(Vector2 part) {
    const Vector2 screen = Display::Size();
    return {part.x * screen.x, part.y * screen.y};
}

// Whether a finger meets him there. Places that people enter, such as a goal around him, are in nobody's way.
static bool IsMet(const SceneObject& one, const Camera& camera, Vector2 pixels) {
    const auto* top = PointerRouter::ObjectAt(pixels);
    // A widget with a HitBox takes the finger before anything in the world does. With nothing
    // under the finger he isn't met either.
    if (!top || top == &one || top->Find<HitBox>())
        return top == &one;
    const auto hits =
        Physics::RaycastAll(camera.ScreenPointToRay(pixels), camera.farPlane, camera.layers & Physics::kDefaultLayers);
    // The first hit that is solid or is himself decides, which needs the hits in order of their
    // distance. Triggers of others are passed over.
    const auto met = std::find_if(hits.begin(), hits.end(), [&](const RaycastHit& hit) {
        return &hit.GetObject() == &one || !hit.collider->isTrigger;
    });
    return met != hits.end() && &met->GetObject() == &one;
}
// Where the nearest one of that name is seen, and no button or sign lies over him: rather in his middle.
static std::optional<Vector2> PlaceOf(const Scene& scene, const std::string& name) {
    const auto* camera = Camera::Main();
    std::optional<Vector2> place;
    float nearest = 0;
    for (const auto* data : scene.FindAll<NorwendObjectData>()) {
        if (!camera || data->Name != name)
            continue;
        // Tried in this order until one is free: for a height of 1.8 these are 0.9, 1.26, 0.54 and
        // 1.53 above his feet. So he is found even when his middle is hidden.
        for (const float height : {0.5f, 0.7f, 0.3f, 0.85f}) {
            const Vector3 body = data->GetObject().Position() + Vector3::Up() * (data->Height * height);
            const Vector3 seen = camera->WorldToViewportPoint(body);
            // A depth above 0 means in front of the camera; without that check someone behind it
            // could seem to be on the screen.
            const bool isSeen = seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1 &&
                                IsMet(data->GetObject(), *camera, Pixels({seen.x, seen.y}));
            if (!isSeen)
                continue;
            // Of several with the same name the one with the smallest depth wins, and of two at
            // the same depth the later one.
            if (!place || seen.z <= nearest) {
                nearest = seen.z;
                place = Vector2{seen.x, seen.y};
            }
            break;
        }
    }
    return place;
}

// The middle of all places where a finger hits what is meant.
static std::optional<Vector2> MiddleWhere(const std::function<bool(Vector2 pixels)>& isHit) {
    constexpr int kRays = 60;  // in both directions
    std::vector<Vector2> places;
    Vector2 sum;
    // Tries 3600 places, each in the middle of its cell: i = 61 is column 1 and row 1, thus 0.025,
    // 0.025.
    for (int i = 0; i < kRays * kRays; ++i) {
        const Vector2 place{(static_cast<float>(i % kRays) + 0.5f) / kRays,
                            (static_cast<float>(i / kRays) + 0.5f) / kRays};
        if (!isHit(Pixels(place)))
            continue;
        places.push_back(place);
        sum += place;
    }
    if (places.empty())
        return std::nullopt;
    // The mean itself may lie in a gap where nothing is hit, so the hit place nearest to it is
    // taken. Hits at 0.2, 0.3 and 0.7 have the mean 0.4 and give 0.3.
    const Vector2 middle = sum / static_cast<float>(places.size());
    return *std::min_element(places.begin(), places.end(),
                             [middle](Vector2 a, Vector2 b) { return (a - middle).Length() < (b - middle).Length(); });
}
static std::optional<RaycastHit> HitInView(const Camera* camera, Vector2 pixels) {
    // Only the layer of the models shown in windows counts, so the world behind a window is never
    // hit.
    return camera ? Physics::Raycast(camera->ScreenPointToRay(pixels), Physics::kEndless,
                                     Norwend::Zoz::LayerUtility::UiModel.Mask())
                  : std::nullopt;
}

// A facility or somebody aboard, with their balloons.
static std::optional<Vector2> PlaceOf(const UINorwendFacilityEdit& aboard, const std::string& name) {
    const auto* view = aboard.stage->View();
    return MiddleWhere([&](Vector2 pixels) {
        const auto hit = HitInView(view ? view->GetCamera() : nullptr, pixels);
        const auto* facility = hit ? aboard.floors->FindByCollider(hit->collider.Get()) : nullptr;
        const auto* person = hit ? aboard.crew->FindByCollider(hit->collider.Get()) : nullptr;
        // The ray gives a collider, which belongs to a facility or to one of the crew. Either is
        // compared by its name in the master data.
        const bool isIt = (facility && OrEmpty(facility->MasterData).name.Str() == name) ||
                          (person && person->character->name.Str() == name);
        const auto* named = aboard.floors->FindByName(pixels);  // what bears it is meant, whatever lies behind
        if (!isIt || (named && named != facility))
            return false;
        const auto* top = PointerRouter::ObjectAt(pixels);
        // The finger must also reach the window's own area for gestures or the balloon of this
        // very facility. Under any other widget the place is no use.
        return top && (aboard.gestures->IsFocusing(top) ||
                       (facility && facility->PartsUI && top->IsBelow(facility->PartsUI->GetObject())));
    });
}
// The Norwend's body or a part of it, from outside.
static std::optional<Vector2> PlaceOf(const UINorwendExteriorEdit& outside, const std::string& name) {
    return MiddleWhere([&](Vector2 pixels) {
        const auto hit = HitInView(outside.uiNorwend->GetCamera(), pixels);
        if (!hit)
            return false;
        const auto* part = hit->GetObject().Find<Norwend::Zoz::NorwendPartsFieldData>();
        // The body answers to the fixed name "Norwend", its parts to the names in their master
        // data.
        const bool isBody = name == "Norwend" && hit->GetObject().Find<Norwend::Zoz::NorwendFieldData>();
        return (isBody || (part && OrEmpty(part->NorwendPartsData).name.Str() == name)) &&
               PointerRouter::ObjectAt(pixels) == outside.Background();
    });
}

static KeyCode KeyNamed(std::string_view name) {
#define KEY(key, number) \
    if (name == #key)    \
        return KeyCode::key;
    // The list of key codes is unrolled into one comparison for each key, so a script writes a key
    // just as the enum does. Unknown names end as NoKey, which PressKey reports.
    KEY_CODES(KEY)
#undef KEY
    return KeyCode::NoKey;
}

// On a busy machine a minute may be few frames.
bool PlayScript::IsInTime(double seconds) const {
    constexpr int kFrames = 300;
    const auto& clock = GetScene().GetClock();
    // Time is over only when both limits are passed. At 2 frames a second, 60 seconds bring just
    // 120 frames, so the wait goes on until frame 300, after 150 seconds.
    return clock.unscaledNow < begin_ + seconds || clock.frame < firstFrame_ + kFrames;
}

// ---- The words

const std::map<std::string, PlayScript::Word> PlayScript::kWords = {
    {"away", &PlayScript::LookAway},   {"back", &PlayScript::GoBack},
    {"call", &PlayScript::Call},       {"console", &PlayScript::TellConsole},
    {"drag", &PlayScript::Tap},        {"drop", &PlayScript::Drop},
    {"expect", &PlayScript::Expect},   {"finger", &PlayScript::FollowFinger},
    {"gone", &PlayScript::ExpectGone}, {"hear", &PlayScript::Hear},
    {"hold", &PlayScript::Hold},       {"home", &PlayScript::GoHome},
    {"key", &PlayScript::PressKey},    {"picture", &PlayScript::TakePicture},
    {"pinch", &PlayScript::Pinch},     {"place", &PlayScript::PretendPlace},
    {"play", &PlayScript::PlayOther},  {"press", &PlayScript::Press},
    {"seek", &PlayScript::Seek},       {"tap", &PlayScript::Tap},
    {"tell", &PlayScript::Tell},       {"touch", &PlayScript::Touch},
    {"type", &PlayScript::Type},       {"wait", &PlayScript::Wait},
    {"wheel", &PlayScript::TurnWheel}, {"world", &PlayScript::TellWorld},
};

Routine PlayScript::RunLine(std::string line) {
    // "tap 0.5 0.4" becomes the word "tap" and the argument "0.5 0.4". RunLines has trimmed the
    // line, so something always follows a blank.
    const auto blank = line.find(' ');
    const std::string word = line.substr(0, blank);
    const std::string argument = blank == line.npos ? "" : line.substr(line.find_first_not_of(' ', blank));
    // Each line gets its full time, also those of a file that another line plays.
    begin_ = GetScene().GetClock().unscaledNow;
    firstFrame_ = GetScene().GetClock().frame;
    const auto found = kWords.find(word);
    // This also clears the flag for a known word, so words that never touch it, such as "wait",
    // succeed.
    failed_ = found == kWords.end();
    if (failed_)
        Log::Error("no script knows the word '" + word + "'");
    else
        co_await (this->*found->second)(argument);
}

Routine PlayScript::Wait(std::string argument) {
    float seconds = 0;
    // Without a readable number this stays 0.
    std::istringstream(argument) >> seconds;
    co_await RealSeconds(seconds);
}
Routine PlayScript::PlayOther(std::string name) {
    // Looked for beside the first script, also when a played file plays another.
    co_await RunLines(script_.parent_path() / (name + ".txt"));
}
Routine PlayScript::TakePicture(std::string name) {
    co_await EndOfFrame();
    takePicture_(name);
}

// ---- What is seen and pressed

// Once a frame.
Routine PlayScript::Try(std::function<bool()> isDone) {
    bool done = false;
    // A success still lets one frame pass, so that the next word meets a game that has reacted.
    while (!done && IsInTime()) {
        done = isDone();
        co_await NextFrame();
    }
    failed_ = !done;
}
Routine PlayScript::Expect(std::string name) {
    // The lambda refers to the name by reference. That holds because this routine, which owns it,
    // lives until Try has ended.
    const std::function<bool()> isSeen = [&] { return ByName::IsSeen(GetScene().Root(), name); };
    co_await Try(isSeen);
}
Routine PlayScript::ExpectGone(std::string name) {
    // Fulfilled at once if the thing was never there, so a script should first expect what it
    // wants to see vanish.
    const std::function<bool()> isGone = [&] { return !ByName::IsSeen(GetScene().Root(), name); };
    co_await Try(isGone);
}
Routine PlayScript::Call(std::string name) {
    // Repeated until a call is accepted, and not again after that.
    const std::function<bool()> call = [&] { return ByName::Call(GetScene().Root(), name); };
    co_await Try(call);
}

Routine PlayScript::Press(std::string target) {
    // The press goes on by itself while frames pass. Here its end is awaited, and if it never
    // comes, its reason is logged.
    ButtonPress press(GetScene().Root(), target);
    while (!press.IsDone() && IsInTime())
        co_await NextFrame();
    failed_ = !press.IsDone();
    if (failed_)
        Log::Error(press.Hindrance());
}

// The middle of the list that has the button. One that isn't made yet will lie beside others of its class.
static std::optional<Vector2> PlaceOfList(const SceneObject& top, const std::string& target) {
    const auto buttons = FindButtons(top, target);
    // The class is what stands before the first bracket or dot: "Cell[3].button" gives "Cell". Any
    // cell of that class that is shown leads to the same list.
    const auto cells = ShownOfClass(top, target.substr(0, target.find_first_of("[.")));
    const auto* object = !buttons.empty() ? &buttons.front()->GetObject()
                         : !cells.empty() ? &cells.front()->GetObject()
                                          : nullptr;
    const auto* list = object ? object->FindAbove<ScrollView>() : nullptr;
    if (!list)
        return {};
    // The visible part of the list, not its content, which may reach far beyond the screen.
    const Rect rect = list->GetPanel().ClipRegion();
    const Vector3 middle{rect.x + rect.width / 2, rect.y + rect.height / 2};
    const auto* root = InterfaceRoot::Above(list->GetObject());
    const Vector2 pixels = root->ToScreen(Vector2(root->GetObject().ToLocal(list->GetObject().ToWorld(middle))));
    // Back to parts of the screen, since Drag multiplies by its size again.
    return Vector2{pixels.x / Display::Size().x, pixels.y / Display::Size().y};
}

// The finger rests before it lifts, so that the list stands still at once.
Routine PlayScript::Seek(std::string argument) {
    constexpr float kScroll = 0.15f;  // of the screen: less than any list is high
    constexpr int kFrames = 40;       // in which the list comes back from its end, and a press begins and ends
    std::optional<Vector2> place;
    std::string target = argument;
    std::istringstream words(argument);
    // Two numbers in front tell where to drag, as in "0.5 0.4 Cell[3].button". If they can't be
    // read, the whole argument is the target and PlaceOfList finds the place.
    if (Vector2 told; words >> told.x >> told.y) {
        place = told;
        std::getline(words >> std::ws, target);
    }
    ButtonPress press(GetScene().Root(), target);
    while (!press.IsDone() && IsInTime()) {
        // The press gets its chance before each drag. A drag while it is under way would move the
        // button from under it.
        for (int i = 0; i < kFrames && !press.IsDone(); ++i)
            co_await NextFrame();
        if (press.IsDone())
            break;
        // With no list in sight yet, this round only waits.
        if (const auto from = place ? place : PlaceOfList(GetScene().Root(), target)) {
            const Vector2 to = *from + Vector2{0, kScroll};
            co_await Drag(*from, to);
            co_await RealSeconds(0.3f);
            co_await Lift();
        }
    }
    failed_ = !press.IsDone();
    if (failed_)
        Log::Error(press.Hindrance());
}

// ---- What the device and others do

Routine PlayScript::Type(std::string text) {
    constexpr std::string_view kNumber = "{number}";
    // Only the first one is replaced: with 42 drawn, "Guest{number}" becomes "Guest42".
    if (const auto at = text.find(kNumber); at != text.npos)
        text.replace(at, kNumber.size(), std::to_string(number_));
    if (InputField::selection)
        InputField::selection->Insert(text);
    // Text needs a selected input field, so a tap on one has to come before this word.
    failed_ = !InputField::selection;
    co_return;
}
Routine PlayScript::PressKey(std::string argument) {
    std::string name;
    float seconds = 0;
    std::istringstream(argument) >> name >> seconds;
    const KeyCode key = KeyNamed(name);
    Input::KeyGoesDown(key);
    if (key == KeyCode::Return)
        Input::Types(Input::kReturn);  // as the screen does
    // The key stays down for at least one frame, or code that asks once a frame whether it is held
    // would miss it.
    co_await NextFrame();
    if (seconds > 0)
        co_await RealSeconds(seconds);
    Input::KeyGoesUp(key);
    co_await NextFrame();
    failed_ = key == KeyCode::NoKey;
}
Routine PlayScript::GoBack(std::string) {
    co_await PressKey("Escape");
}
Routine PlayScript::GoHome(std::string) {
    WindowManager::CloseOpenWindows();
    // Gives the windows time to close before the next word.
    co_await RealSeconds(0.3f);
}
Routine PlayScript::LookAway(std::string) {
    Screen::onFocus.Raise(false);
    // The game gets one frame without focus before it comes back.
    co_await NextFrame();
    Screen::onFocus.Raise(true);
}
Routine PlayScript::PretendPlace(std::string argument) {
    Location::Place place;
    failed_ = !(std::istringstream(argument) >> place.latitude >> place.longitude);
    Location::Pretend(place);
    co_return;
}
Routine PlayScript::TellConsole(std::string text) {
    DebugConsole::Execute(text);
    co_return;
}
Routine PlayScript::TellWorld(std::string line) {
    const char* world = std::getenv("WORLD_LINES");  // where ./run has its program listen
    // Without the variable the empty path can't be opened and the word fails. The endl writes the
    // line out at once, so a failed write is noticed here.
    failed_ = !(std::ofstream(world ? world : "") << line << std::endl);
    co_return;
}

// Both games know a folder, with a file for each word that was told.
Routine PlayScript::Tell(std::string word) {
    // The file stays empty, as its being there is the whole message. Hear then finds it at once,
    // and fails where no folder is set.
    if (const char* folder = std::getenv("TOGETHER"))
        std::ofstream{std::filesystem::path(folder) / word};
    co_await Hear(word);
}
Routine PlayScript::Hear(std::string word) {
    const char* folder = std::getenv("TOGETHER");
    const auto file = std::filesystem::path(folder ? folder : "") / word;
    // Longer than for other words, because the other game may have to play many lines first.
    // Without a folder there is nothing to wait for.
    while (folder && !std::filesystem::exists(file) && IsInTime(300))
        co_await NextFrame();
    failed_ = !folder || !std::filesystem::exists(file);
}

// ---- Fingers

// What is pressed by name is found after a change of its layout, too.
void PlayScript::TellTarget(Vector2 place) const {
    const auto* touched = PointerRouter::ObjectAt(Pixels(place));
    // The log offers the name for a place that was tapped by numbers, so that the script's line
    // can be rewritten as a press.
    if (const std::string target = touched ? TargetOf(GetScene().Root(), *touched) : ""; !target.empty())
        Log::Info(FormatText("tap {0} {1} is press {2}", place.x, place.y, target));
}

Routine PlayScript::DragFrom(std::string target, std::optional<Vector2> to) {
    // Kept if no such button is found at all; otherwise FreePlace may put a better reason here.
    // The error joins it to the target's name.
    std::string hindrance = "isn't on the screen";
    std::optional<Vector2> place;
    while (!place && IsInTime()) {
        for (const auto* box : FindButtons(GetScene().Root(), target))
            if (!place)
                place = ButtonPress::FreePlace(*box, hindrance);
        co_await NextFrame();
    }
    failed_ = !place;
    if (!place) {
        Log::Error("'" + target + "' " + hindrance);
        co_return;
    }
    // FreePlace tells pixels, while Drag wants parts of the screen. With no goal the finger goes
    // down and stays where it is.
    const Vector2 from{place->x / Display::Size().x, place->y / Display::Size().y};
    co_await Drag(from, to.value_or(from));
}

// A finger waits for what only covers the screen for a moment.
Routine PlayScript::Drag(Vector2 from, Vector2 to) {
    // The wait also ends when the time is over, so a cover that never goes can't hold up the
    // script for good.
    co_await Until([this] { return !(FadeManager::isFade() || CommunicationWaiting::IsWaiting()) || !IsInTime(); });
    if (from == to)
        TellTarget(from);
    Input::TouchBegins(kFinger, Pixels(from));
    co_await NextFrame();
    // Moves in ten even steps, so that the game sees a drag and not a jump: from 0.2 to 0.7 each
    // step is 0.05. Where both places are the same no move is sent. The finger is still down at
    // the end, and whoever calls this has to lift it.
    for (int i = 1; i <= kSteps && !(from == to); ++i) {
        const float part = static_cast<float>(i) / kSteps;
        Input::TouchMoves(kFinger, Pixels(from + (to - from) * part));
        co_await NextFrame();
    }
}
Routine PlayScript::Lift() {
    Input::TouchEnds(kFinger);
    co_await NextFrame();
}

// From a place or from what bears a name.
Routine PlayScript::Hold(std::string argument) {
    Vector2 from, to;
    // Anything but digits, dots and blanks means that the argument begins with a name.
    if (argument.find_first_not_of("0123456789. ") != argument.npos) {
        // Finds the blank before the last two words: "Cell[3].button 0.5 0.6" is cut after
        // "button". With fewer blanks there is no such place, nothing is left to read as numbers,
        // and the whole argument is the name.
        const auto end = argument.rfind(' ', argument.rfind(' ') - 1);
        std::istringstream numbers(argument.substr(std::min(end, argument.size())));
        if (numbers >> to.x >> to.y)
            co_await DragFrom(argument.substr(0, end), to);
        else
            co_await DragFrom(argument, std::nullopt);
    } else {
        std::istringstream numbers(argument);
        numbers >> from.x >> from.y;
        // Two numbers are a place to hold, four a way from one place to another.
        if (!(numbers >> to.x >> to.y))
            to = from;
        co_await Drag(from, to);
    }
}
Routine PlayScript::Tap(std::string argument) {
    co_await Hold(argument);
    co_await Lift();
}
Routine PlayScript::Drop(std::string) {
    co_await Lift();
}

Routine PlayScript::Touch(std::string name) {
    const Vector2 right{0.62f, 0.55f}, middle{0.56f, 0.55f};
    std::optional<Vector2> place;
    while (!place && IsInTime()) {
        co_await EndOfFrame();  // as he is seen, also while the camera turns
        const auto aboard = WindowManager::GetWindow<UINorwendFacilityEdit>();
        const auto outside = WindowManager::GetWindow<UINorwendExteriorEdit>();
        const bool isAboard = aboard && aboard->IsOpen(), isOutside = outside && outside->IsOpen();
        // The open window decides where the name is looked for: aboard first, then outside, else
        // in the world.
        place = isAboard ? PlaceOf(*aboard, name) : isOutside ? PlaceOf(*outside, name) : PlaceOf(GetScene(), name);
        if (!place && (isAboard || isOutside)) {
            // The camera is turned only in the world. In those windows the finger would turn or
            // move what is shown, so there it just waits.
            co_await NextFrame();
        } else if (!place) {
            co_await Drag(right, middle);  // which turns the camera
            co_await Lift();
        }
    }
    failed_ = !place;
    // Goes down without a move, so that it counts as a touch and not as a drag.
    if (place)
        co_await Drag(*place, *place);
    co_await Lift();
}

Routine PlayScript::Pinch(std::string argument) {
    Vector2 middle;
    float from = 0, to = 0;
    std::istringstream(argument) >> middle.x >> middle.y >> from >> to;
    constexpr int kFingers[] = {98, 99};
    const auto place = [&](int finger, float distance) {
        // The distance is a part of the screen's width: "0.5 0.5 0.1 0.3" starts the fingers at
        // 0.45 and 0.55 and ends with them at 0.35 and 0.65.
        return Pixels(middle + Vector2{finger == kFingers[0] ? -distance / 2 : distance / 2, 0});
    };
    for (const int finger : kFingers)
        Input::TouchBegins(finger, place(finger, from));
    co_await NextFrame();
    for (int i = 1; i <= kSteps; ++i) {
        // Both fingers move within the same frame, which keeps their middle in place.
        for (const int finger : kFingers)
            Input::TouchMoves(finger, place(finger, from + (to - from) * static_cast<float>(i) / kSteps));
        co_await NextFrame();
    }
    for (const int finger : kFingers)
        Input::TouchEnds(finger);
    co_await NextFrame();
}

Routine PlayScript::TurnWheel(std::string argument) {
    Vector2 place;
    float steps = 0;
    std::istringstream(argument) >> place.x >> place.y >> steps;
    // The mouse arrives a frame before the wheel turns, so that the turn goes to what lies under
    // it.
    Input::MouseMoves(Pixels(place));
    co_await NextFrame();
    Input::WheelTurns(steps);
    co_await NextFrame();
}

// ---- As a tutorial shows it

// The player in the field, or his wagon in a battle.
static SceneObject* Self() {
    const auto battle = NorwendBattleManager::GetInstance();
    // A battle with a wagon of his own comes before the field. With neither the result is null,
    // which StickAlongLine takes for "no line".
    if (const auto wagon = battle ? battle->SelfBattleData() : nullptr)
        return &wagon->GetObject();
    const auto field = Norwend::Zoz::FieldManager::GetInstance();
    return field && field->Self ? &field->Self->GetObject() : nullptr;
}

std::optional<Vector2> PlayScript::StickAlongLine() {
    using Line = Norwend::Zoz::MoveLineEffectController;
    const auto* self = Self();
    const auto camera = CameraUtil::FindMainCameraObject();
    if (!camera || !self)
        return std::nullopt;
    const auto* line = self->Find<Line>();
    const auto* points = line ? line->GetPoints(Line::UseType::TutorialMove) : nullptr;
    const Vector3 here = self->Position();
    const auto ahead = Places::Yaw(camera->Position(), here);
    // Aims straight at the line's last point, not along its bends.
    const auto way = points ? Places::Yaw(here, points->back()) : std::nullopt;
    if (!ahead || !way)
        return std::nullopt;
    // The stick is relative to the view: a goal straight ahead gives 0, 1, and one at 90 degrees
    // gives 1, 0. A difference beyond a full turn does no harm to sine and cosine.
    const float angle = (*way - *ahead) / Maths::kRadiansToDegrees;
    return Vector2{std::sin(angle), std::cos(angle)};
}

// What lies over a control is pressed; what only shows a place has it touched, or a way followed. So is a line on the
// ground.
Routine PlayScript::FollowFinger(std::string) {
    // Begun before it is known what the finger shows, so a control gets pressed while the loop
    // looks for the other two cases.
    ButtonPress press(GetScene().Root(), "TutorialTarget.target");
    const auto way = [this] {
        for (const auto* component : ByName::AllShown(GetScene().Root(), "TutorialTarget"))
            if (const auto* target = dynamic_cast<const TutorialTarget*>(component); target && target->OnlyShows())
                return target->Way();
        return std::vector<Vector2>();
    };
    std::vector<Vector2> places;
    bool isDone = false;
    while (!isDone && IsInTime()) {
        // A line on the ground goes first, and the rest of the word is then left to the walk.
        if (StickAlongLine())
            co_return co_await WalkAlongLine();
        places = way();
        isDone = !places.empty() || press.IsDone();
        co_await NextFrame();
    }
    failed_ = !isDone;
    if (failed_)
        Log::Error(press.Hindrance());
    // Empty means that the press has done it all.
    if (places.empty())
        co_return;
    // Two entries are read, so a way that isn't empty needs both. If they are equal, Drag only
    // touches the place.
    co_await Drag(places[0], places[1]);
    co_await Lift();
}

Routine PlayScript::WalkAlongLine() {
    const auto battle = NorwendBattleManager::GetInstance();
    const bool drives = battle && battle->SelfBattleData();
    Vector2 start = Pixels({0.22f, 0.3f});  // in the field the stick is wherever a finger begins
    std::string hindrance;
    if (drives)
        for (const auto* pad : FindButtons(GetScene().Root(), "NorwendBattleFieldMenu.movePadRootWidget"))
            start = ButtonPress::FreePlace(*pad, hindrance).value_or(start);
    // How far the finger is pushed from its start, in pixels: in a battle 0.12 of the height, thus
    // about 130 of 1080, and in the field what its manager gives as the greatest input.
    const float push = drives ? Display::Size().y * 0.12f
                              : Norwend::Zoz::FieldManager::GetInstance()->ManagerInfo.DirectMoveInputAreaMax;
    Input::TouchBegins(kFinger, start);
    co_await NextFrame();
    constexpr int kPause = 20;  // frames after which he looks whether something stands in his way
    Vector3 before;
    bool isBlocked = false;
    for (int frame = 1; !failed_; ++frame) {
        const auto stick = StickAlongLine();
        // Having no direction any more means that the line is gone and the walk is done. A drama
        // that opens ends it too.
        if (!stick || !ByName::AllShown(GetScene().Root(), "UIDrama").empty())
            break;
        if (frame % kPause == 0) {
            const Vector3 here = Self()->Position();
            // Less than 0.2 since the last look means that something is in the way, and the next
            // 20 frames go aside. After those he always tries straight on again, even if he hasn't
            // moved.
            isBlocked = !isBlocked && (here - before).Length() < 0.2f;
            before = here;
        }
        // A quarter turn to the right of the goal: 0, 1 becomes 1, 0.
        const Vector2 aside{stick->y, -stick->x};
        Input::TouchMoves(kFinger, start + (isBlocked ? aside : *stick) * push);
        co_await NextFrame();
        // The whole way has to fit into the time of this one line.
        failed_ = !IsInTime();
    }
    co_await Lift();
}
