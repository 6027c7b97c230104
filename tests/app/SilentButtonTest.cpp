/*
 * Walks the interface breadth first. A Task is a way of presses that starts at the field, and a
 * target to press at its end; the test takes it from the front of the queue, WayTo replays the
 * way, and PressAndLook compares what is seen and what else is known of the game before and after
 * the tap. If something came of it, Note queues the buttons now in reach with a way one step
 * longer. What changes by itself is learned into restless when new buttons are noted, since it
 * would otherwise pass for the effect of a press.
 */
#include <regex>

#include "core/LayerUtility.h"
#include "core/NorwendBehaviour.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Panel.h"
#include "engine/PopupList.h"
#include "engine/Rendering.h"
#include "engine/ScreenOrder.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "models/map/AutoMoveModel.h"
#include "tests/app/RandomFinger.h"
#include "ui/windows/WhyGrey.h"

// Somebody presses every button that he can reach from the field, and lists those after which nothing has changed.
class SilentButtonTest : public RandomFinger {
protected:
    // ---- What the player sees

    struct Sight {
        // The name is the object's path, by which restless and Change know it. The looks are a
        // text, a sprite or the state of a switch, and for cameras and models the rounded pose.
        std::string name, looks;
        Vector2 place, size;
        Color color;
    };
    using View = std::map<const Component*, Sight>;

    // The topmost object is left out: for Ok in Menu in UI below the root this gives "UI/Menu/Ok",
    // as the recursion ends at the child of the root.
    static std::string PathOf(const SceneObject& object) {
        const auto* parent = object.GetParent();
        return parent && parent->GetParent() ? PathOf(*parent) + "/" + object.name : object.name;
    }
    static bool IsMark(const SceneObject& object) {  // over the world, or left by the finger
        for (const auto* above = &object; above; above = above->GetParent())
            if (above->tag == "InWorld" || above->name.find("TouchEffect") != std::string::npos)
                return true;
        return false;
    }
    // The fill counts in whole hundredths, so a sprite "bar" filled to 0.374 on a switched-on
    // toggle gives "bar@37 on", and creeping by less than a hundredth mostly goes unseen.
    static std::string LooksOf(const Widget& widget) {
        std::string looks;
        if (const auto* label = dynamic_cast<const Label*>(&widget))
            looks = label->text.Get();
        if (const auto* sprite = dynamic_cast<const Sprite*>(&widget))
            looks = sprite->spriteName.Get() + "@" + std::to_string(static_cast<int>(sprite->fillAmount * 100));
        if (const auto* toggle = widget.GetObject().Find<Toggle>())
            looks += toggle->IsOn() ? " on" : " off";
        if (const auto* slider = widget.GetObject().Find<Slider>())
            looks += " " + std::to_string(slider->Value());
        return looks;
    }
    // The view is keyed by the component's address, so something that is rebuilt counts as new
    // even if it looks the same. Views outlive what they show: their keys may be compared later,
    // but not followed.
    View Look() {
        View view;
        for (const auto& seen : SeenWidgets(scene.Root())) {
            const auto& object = seen.widget->GetObject();
            const auto* root = InterfaceRoot::Above(object);
            if (!root || IsMark(object))
                continue;
            const Rect rect = seen.widget->LocalRect();
            // Place and size are kept times 540, and Differs lets 4 of these pass, which is about
            // 0.0074 in the world's units.
            const auto place = Vector2(object.ToWorld({rect.x, rect.y})),
                       end = Vector2(object.ToWorld({rect.x + rect.width, rect.y + rect.height}));
            Color color = seen.widget->color;
            color.a = seen.alpha;
            view[seen.widget] = {PathOf(object), LooksOf(*seen.widget), place * 540, (end - place) * 540, color};
        }
        const auto lookAt = [&](const Component& body) {
            const auto& object = body.GetObject();
            if (PathOf(object).find("/Npc/") != std::string::npos)
                return;  // who lives there turns by himself
            // Nine rounded numbers serve as the looks, so trembling doesn't count: a position of
            // 1.26 or 1.27 gives 25, and only 1.28 gives 26. Place, size and colour stay at their
            // defaults and never differ.
            std::string pose;
            for (const Vector3 part : {object.Position() * 20, object.Up() * 50, object.Forward() * 50})
                for (const float value : {part.x, part.y, part.z})
                    pose += std::to_string(std::lround(value)) + " ";
            view[&body] = {PathOf(object), pose, {}, {}, {}};
        };
        for (const auto* camera : scene.FindAll<Camera>())
            lookAt(*camera);
        for (const auto* body : scene.FindAll<Renderer>())  // what a window shows
            if (body->GetObject().layer == LayerUtility::UiModel.Layer())
                lookAt(*body);
        return view;
    }
    // Names the first difference that applies, and empties how if there is none. Distances are
    // summed over both axes: 3 across and 2 down make 5 and count as moved, 2 and 2 make 4 and
    // don't.
    static bool Differs(const Sight& a, const Sight& b, std::string& how) {
        const auto far = [](Vector2 x, Vector2 y) { return std::abs(x.x - y.x) + std::abs(x.y - y.y) > 4; };
        const auto other = [](const Color& x, const Color& y) {
            return std::abs(x.r - y.r) + std::abs(x.g - y.g) + std::abs(x.b - y.b) + std::abs(x.a - y.a) > 0.06f;
        };
        how = a.looks != b.looks        ? "says '" + b.looks + "' for '" + a.looks + "'"
              : far(a.place, b.place)   ? "moves"
              : far(a.size, b.size)     ? "grows"
              : other(a.color, b.color) ? "changes its colour"
                                        : "";
        return !how.empty();
    }
    // What has changed, but for what does so by itself. Of the button only what lasts.
    std::string Change(const View& before, const View& now, const std::string& button, bool isLast) {
        std::string how;
        // Until the last look, whatever has a path beginning with the button's is passed over,
        // which covers its labels and frames: how it answers the finger isn't an effect yet.
        const auto counts = [&](const std::string& name) {
            return !restless.contains(name) && (isLast || !name.starts_with(button));
        };
        // What is there now is gone through first and what has vanished after it, and only the
        // first finding is returned. Empty means that nothing has changed.
        for (const auto& [widget, sight] : now) {
            const auto old = before.find(widget);
            if (!counts(sight.name))
                continue;
            if (old == before.end())
                return "new: " + sight.name + " '" + sight.looks + "'";
            if (Differs(old->second, sight, how))
                return sight.name + " " + how;
        }
        for (const auto& [widget, sight] : before)
            if (!now.contains(widget) && counts(sight.name))
                return "gone: " + sight.name;
        return "";
    }
    // What changes once has only come to rest.
    void LearnWhatIsRestless(double seconds) {
        View before = Look();
        std::string how;
        std::map<std::string, int> changes;
        // Each look is compared with the one before, not with the first, so something that moves
        // once and stays counts once. The count goes by path, so widgets that share one add up.
        // What lands in restless stays there for the whole walk.
        for (const double end = played + seconds; played < end;) {
            Live(0.2);
            View now = Look();
            for (const auto& [widget, sight] : now) {
                const auto old = before.find(widget);
                if (old == before.end() || Differs(old->second, sight, how))
                    ++changes[sight.name];
            }
            before = std::move(now);
        }
        for (const auto& [name, count] : changes)
            if (count > 1)
                restless.insert(name);
    }
    // Goes by the type's name, so two open windows of one type are one here. The balloon is left
    // out, and its coming and going therefore matters neither to Elsewhere nor to ComesBack.
    std::set<std::string> Windows() {
        std::set<std::string> names;
        for (const auto* window : scene.FindAll<WindowBase>())
            if (const std::string name = window->Type().name; window->IsOpen() && name != "UIRealTimeTalkBalloon")
                names.insert(name);
        return names;
    }
    std::string Elsewhere() {  // what else a button may do
        // The result is only ever compared as a whole with an earlier one, so a new kind of effect
        // needs just another word in it. Pages are counted, so that opening the same one again
        // still shows.
        const auto& wishes = Device::Wanted();
        std::ostringstream state;
        for (const std::string& name : Windows())
            state << name << " ";
        state << "pages " << wishes.openedUrls.size() << " copied " << wishes.copiedText << " field " << IsInField()
              << " typing " << (InputField::selection ? PathOf(InputField::selection->GetObject()) : "") << " quit "
              << scene.HasQuit() << " walks for " << Norwend::Models::AutoMoveModel::Get().autoQuestId().value_or(0);
        return state.str();
    }

    // ---- What he can press

    struct Target {
        // The path and what it does tell the kind, the words and the number tell one of that kind
        // from another. Window and tabs hold what was open when it was seen, so that ChooseTab can
        // restore it. An empty path marks a step that Go finds by its name alone.
        std::string path, does, words, window{}, tabs{};
        int number = 0;  // among those that are alike
        bool isChosen = false;
        // Compares the tabs and isChosen too, so a button seen on another page is another step.
        // The walk compares whole ways with this.
        bool operator==(const Target&) const = default;
        // The rows of a list share their kind, since the words are left out.
        std::string Kind() const { return path + " " + does; }
        std::string Text() const {
            return window + "." + does + " (" + path + ")" + (words.empty() ? "" : " '" + words + "'");
        }
    };
    static const WindowBase* WindowOf(const SceneObject& object) {
        for (const auto* above = &object; above; above = above->GetParent())
            if (const auto* found = above->Find<WindowBase>())
                return found;
        return nullptr;
    }
    // Holds all tabs that are on, as there may be tabs within the page of a tab.
    static std::string TabsOf(const WindowBase* window) {
        std::string tabs;
        if (window)
            for (const auto* toggle : window->GetObject().FindAllBelow<Toggle>())
                if (IsTab(*toggle) && toggle->IsOn())
                    tabs += TabName(*toggle);
        return tabs;
    }
    // "ab" fits both "Tab" and "tab". Without a group it would be a plain switch, which turns no
    // page.
    static bool IsTab(const Toggle& toggle) {
        return toggle.group != 0 && toggle.GetObject().name.find("ab") != std::string::npos;
    }
    // The space at the end keeps names apart when ChooseTab searches the joined string: "Tabs/Tab1
    // " isn't found in "Tabs/Tab10 ".
    static std::string TabName(const Toggle& toggle) {
        const auto* parent = toggle.GetObject().GetParent();
        return (parent ? parent->name + "/" : "") + toggle.GetObject().name + " ";
    }
    static Target TargetFor(const SceneObject& object) {
        Target target{PathOf(object), DoesOf(object), ""};
        const auto* toggle = object.Find<Toggle>();
        // Pressing the chosen one of a group again changes nothing, so Note doesn't queue such a
        // target. One that can be switched off again isn't meant.
        target.isChosen = toggle && toggle->group != 0 && toggle->IsOn() && !toggle->canBeNone;
        for (const auto* mark : object.FindAllBelow<Widget>())
            for (const char* name : {"selected", "toggleFrame", "cellFrame", "EquipmentFilter"})
                target.isChosen |= mark->GetObject().name.starts_with(name);
        // The length is checked before a label is added, so labels stay whole and the last may
        // lead beyond 40.
        for (const auto* label : object.FindAllBelow<Label>())
            if (target.words.size() < 40 && !label->text->empty())
                target.words += (target.words.empty() ? "" : " ") + label->text.Get();
        // The lists that the walk writes have one target on each line.
        std::ranges::replace(target.words, '\n', ' ');
        const auto* window = WindowOf(object);
        target.window = window ? window->Type().name : "";
        target.tabs = TabsOf(window);
        return target;
    }
    static bool IsButton(const SceneObject& object) {
        const auto* button = object.Find<Button>();
        const auto* toggle = object.Find<Toggle>();
        // What is disabled is passed over, but for a button with a WhyGrey, which is pressed like
        // the others. A disabled toggle still counts if it has a button as well.
        if (object.Find<InputField>() || (toggle && !toggle->IsEnabled() && !button) ||
            (button && !button->IsEnabled() && !object.Find<WhyGrey>()))
            return false;
        // A Button is taken even when DoesOf finds nothing: just such a one may turn out to be
        // silent.
        return object.Find<Button>() || object.Find<GameButton>() || object.Find<Toggle>() ||
               object.Find<PopupList>() || !DoesOf(object).empty();
    }
    // Gathered anew for each question, because windows come and go. The boxes are to be used
    // before the game lives on.
    std::vector<std::pair<Target, const HitBox*>> Targets() {
        std::vector<std::pair<Target, const HitBox*>> all;
        std::map<std::string, int> numbers;
        for (const auto* box : scene.Root().FindAllBelow<HitBox>()) {
            const auto& object = box->GetObject();
            if (!InterfaceRoot::Above(object) || !IsButton(object) || IsMark(object))
                continue;
            Target target = TargetFor(object);
            // Three rows that all say "Buy" get 0, 1 and 2, in the order of the tree.
            target.number = numbers[target.Kind() + target.words]++;
            all.emplace_back(target, box);
        }
        return all;
    }
    // The same one, or one in its place: that which says most of the same.
    std::optional<Vector2> PlaceOf(const Target& target, bool isExact) {
        // For a target "Iron Sword 12", "Iron Sword 13" with the same number is the same, as
        // digits don't count. Failing that, and unless isExact, the one with the most words in
        // common is taken: "Iron Shield" has one. As most begins at -1, even one with no word in
        // common will do, and the first wins a tie. What has no free place to tap is passed over.
        std::string hindrance;
        std::optional<Vector2> like;
        int most = -1;
        for (const auto& [one, box] : Targets()) {
            if (one.path != target.path || one.does != target.does)
                continue;
            const bool isSame =
                WithoutNumbers(one.words) == WithoutNumbers(target.words) && one.number == target.number;
            const int alike = SameWords(one.words, target.words);
            if (!isSame && (isExact || alike <= most))
                continue;
            const auto place = ButtonPress::FreePlace(*box, hindrance);
            if (isSame && place)
                return place;
            if (place) {
                like = place;
                most = alike;
            }
        }
        return like;
    }
    // The spaces around both sides let only whole words match: "Iron" is found in "Iron Sword",
    // but not in "Ironclad".
    static int SameWords(const std::string& one, const std::string& other) {
        std::istringstream words(one);
        int count = 0;
        for (std::string word; words >> word;)
            count += (" " + other + " ").find(" " + word + " ") != std::string::npos;
        return count;
    }
    // Asks for the present state: Note queues only what wasn't chosen then, but a press since may
    // have chosen it.
    bool IsChosen(const Target& target) {
        return std::ranges::any_of(Targets(), [&](const auto& one) {
            return one.first.path == target.path && one.first.words == target.words && one.first.isChosen;
        });
    }
    static std::string WithoutNumbers(std::string words) {
        // Labels may hold bytes beyond ASCII, which are negative where char is signed, and isdigit
        // is undefined for those without the cast.
        std::erase_if(words, [](char letter) { return std::isdigit(static_cast<unsigned char>(letter)); });
        return words;
    }

    // ---- The way there

    using Way = std::vector<Target>;
    using RandomFinger::NameOf;
    // Declaring this name hides the base's overloads, hence the using before it.
    static std::string NameOf(const Way& way) {
        std::string name;
        for (const Target& step : way)
            name += (step.words.empty() ? step.does : step.words) + " > ";
        return name;
    }
    struct Task {
        // An empty way means that the target is in reach from the field itself.
        Way way;
        Target target;
    };
    bool GoHome() {
        if (!ReachesDisplay())
            return false;
        const auto& here = Norwend::Models::UserInfoModel::Get();
        // A press may have taken him to another area. Until home is set, value_or makes both sides
        // equal and any area will do.
        if (const auto area = here.MasterAreaCode(); home.value_or(area) != area) {
            TellWorld("field visit " + std::to_string(*home) + " 1");
            for (const double end = played + 20; played < end && here.MasterAreaCode() != *home;)
                Live(0.2);
            return ComesToDisplay();
        }
        return true;
    }
    bool ReachesDisplay() {
        if (CanPlay()) {
            // Closing everything is the short way. Only if the game menu can't be reached after it
            // does ComesToDisplay have to bring him there.
            WindowManager::CloseOpenWindows();
            CommonDialogManager::ForceClose();
            CommunicationWaiting::ForceClose();
            Live(0.3);
            if (IsReachable("UIFieldMenu.OnClickAutoMoveOff"))
                Press("UIFieldMenu.OnClickAutoMoveOff", 2);  // he has been sent somewhere
            if (CanPlay() && !IsInWindow() && IsReachable("UIFieldMenu.OnClickGameMenu"))
                return true;
        }
        return ComesToDisplay();
    }
    void Rest() {  // until nothing waits or fades
        // Gives up after 8 seconds, so a cover that never goes can't hold up the walk.
        for (const double end = played + 8; played < end && (IsCovered() || CommunicationWaiting::IsWaiting());)
            Live(0.2);
        Live(0.5);
    }
    // Mostly the back key is enough.
    bool ComesBack(const std::set<std::string>& windows) {
        for (int i = 0; i < 3 && IsInField(); ++i) {
            // From {A, B} back to {A} the back key helps. If A itself is missing it can't bring it
            // back, so the answer is no at once and the next task walks its way from home.
            // std::ranges::includes needs sorted ranges, which sets are.
            const auto now = Windows();
            if (now == windows || !std::ranges::includes(now, windows))
                return now == windows;
            PressBack();
            Rest();
        }
        return Windows() == windows;
    }
    // What is missing may no longer be needed, such as a menu that doesn't come again.
    bool Follow(const Way& way) {
        if (!GoHome() || !Play(start))
            return false;
        lost.clear();
        // Counts missing steps in a row: with A, B, C and only B missing the way goes on, with B
        // and C missing it fails. A last step that is missing still gives true, so WayTo asks
        // IsThere afterwards.
        int missing = 0;
        for (const Target& step : way) {
            missing = Go(step) ? 0 : missing + 1;
            if (missing)
                lost = step.Text();
            if (missing > 1)
                return false;
        }
        return true;
    }
    // A window opens with the page that was seen last.
    void ChooseTabs(const Target& target) {
        // One tap may bring up the next row of tabs, so this goes on until nothing is left to tap,
        // four times at most.
        for (int page = 0; page < 4 && ChooseTab(target);)
            ++page;
    }
    bool ChooseTab(const Target& target) {
        std::string hindrance;
        for (const auto* window : scene.FindAll<WindowBase>()) {
            if (!window->IsOpen() || window->Type().name != target.window || TabsOf(window) == target.tabs)
                continue;
            // Taps one tab that was on when the target was seen and is off now. True means that a
            // page was turned and the tabs have to be read again; false, that nothing is left to
            // do or nothing can be tapped.
            for (const auto* toggle : window->GetObject().FindAllBelow<Toggle>()) {
                const auto* box = toggle->GetObject().Find<HitBox>();
                if (!box || !IsTab(*toggle) || toggle->IsOn() || !toggle->IsEnabled() ||
                    target.tabs.find(TabName(*toggle)) == std::string::npos)
                    continue;
                if (const auto place = ButtonPress::FreePlace(*box, hindrance)) {
                    Tap(*place);
                    Rest();
                    return true;
                }
            }
        }
        return false;
    }
    // More than a question, as it may turn pages first. One in the target's place is enough here;
    // PressAndLook then insists on the exact one.
    bool IsThere(const Target& target) {
        ChooseTabs(target);
        return PlaceOf(target, false).has_value();
    }
    bool Go(const Target& step) {
        if (step.does.starts_with("FeatureGallery.")) {  // a long list
            for (auto* cell : scene.FindAll<FeatureGalleryCell>())
                if (cell->GetObject().name == step.words) {
                    // Called on a copy, which lasts until the end of the statement even if the
                    // choice destroys the cell.
                    Callback<>(cell->onChosen)();
                    Rest();
                    return true;
                }
            return false;
        }
        if (step.path.empty()) {
            if (!Press(step.does, 4))
                return false;
        } else {
            ChooseTabs(step);
            std::optional<Vector2> place;
            // The window may still be opening, so it looks again every 0.3 seconds for up to 3.
            for (const double end = played + 3; !place && played < end;)
                if (!(place = PlaceOf(step, false)))
                    Live(0.3);
            if (!place)
                return false;
            Tap(*place);
        }
        Rest();
        return true;
    }
    static bool IsOff(const Target& target) {  // leaves the game, or belongs to developers
        // The text holds the window, what it does, the path and the words, so a button is also
        // caught by its label alone.
        static const std::regex kOff(
            "Quit|UIDebug|RealTimeTalkBalloon|UIDrama.OnTouch|Debug(Menu|Console)|DeveloperRow|UIPrepro");
        return std::regex_search(target.Text(), kOff);
    }
    // It goes by itself, or the ways lead elsewhere afterwards.
    static bool IsForLater(const Target& target) {
        static const std::regex kLater("FeedList|Notification|OnCheckNotDisplayForever|SwitchDisplayMode|Sort|Filter");
        return std::regex_search(target.Text(), kLater);
    }
    void Note(const Way& way) {
        std::string hindrance;
        bool isNew = false;
        for (const auto& [target, box] : Targets()) {
            if (IsOff(target) || !std::regex_search(target.window, within))
                continue;
            // Comes before the test for known ones, so that even a button already queued gains
            // other ways, up to four. One that begins with the same step as the way noted last is
            // left out, since it would probably fail at the same place.
            auto& all = ways[target.Kind()];
            if (all.size() < 4 &&
                (all.empty() || way.empty() || all.back().empty() || !(all.back().front() == way.front())))
                all.push_back(way);
            // Without digits, "Lv 12" and "Lv 13" are one button. The counts keep a long list from
            // filling the queue with its rows.
            const std::string state = target.Kind() + target.tabs, one = state + WithoutNumbers(target.words);
            if (target.isChosen || known.contains(one) || counts[state] >= 3 || counts[target.Kind()] >= 12 ||
                !ButtonPress::FreePlace(*box, hindrance))
                continue;
            // Only now, after the checks: a button that was covered this time may still be noted
            // when it is met in the open.
            known.insert(one);
            ++counts[state];
            ++counts[target.Kind()];
            (IsForLater(target) ? later : tasks).push_back({way, target});
            isNew = true;
        }
        // New buttons mean a new sight, whose own movements have to be known before one of these
        // buttons is judged.
        if (isNew)
            LearnWhatIsRestless(2.5);
    }

    // The lines of a play, without those that lead into the game.
    static std::vector<std::string> LinesOf(const std::string& play) {
        std::vector<std::string> lines;
        // An absolute name replaces the folders before it, which is how std::filesystem joins
        // paths, so a play may lie anywhere.
        std::ifstream file(AppFolders::Content() / "play" / (play + ".txt"));
        EXPECT_TRUE(file) << play;
        for (std::string line; std::getline(file, line);) {
            // Drops all lines gathered so far, as the walk has entered the game already. In a play
            // that is called by another it drops only the lines of its own.
            if (line == "play enter") {
                lines.clear();
            } else if (line.starts_with("play ")) {
                const auto others = LinesOf(line.substr(5));
                lines.insert(lines.end(), others.begin(), others.end());
            } else if (!line.empty() && line[0] != '#' && !line.starts_with("picture")) {
                lines.push_back(line);
            }
        }
        return lines;
    }
    bool Play(const std::vector<std::string>& lines) {
        auto& player = scene.Root().Require<PlayScript>();
        for (const std::string& line : lines) {
            // Such lines go straight to the world; the others run as routines of the PlayScript,
            // frame by frame until they end.
            if (line.starts_with("world ")) {
                world.Tell(line.substr(6));
                continue;
            }
            const auto running = player.Start(player.RunLine(line));
            while (running.IsRunning() && !scene.HasQuit())
                Live(frameSeconds);
            if (player.HasFailed()) {
                lost = line;
                return false;
            }
        }
        return true;
    }
    void BeginWith(const std::string& play) {
        const auto lines = LinesOf(play);
        ASSERT_TRUE(Play(lines)) << lost;
        // Searches from the back, and base() points behind what was found: of a, home, b, c the
        // start keeps b, c. Without a "home" it keeps all lines, which then run again before each
        // way.
        start.assign(std::find(lines.rbegin(), lines.rend(), "home").base(), lines.end());
    }
    void NoteFeatures() {
        const Way way{{"", "UIFieldMenu.OnClickGameMenu", "Menu"},
                      {"", "UIGameMenu.OnClickSettings", "Settings"},
                      {"", "UIPreproDebug.Button(09)", "Features"}};
        if (!Follow(way))
            return;
        // The names are copied first, because each Follow goes home and closes the gallery, and
        // the cells may go with it.
        std::vector<std::string> names;
        for (const auto* cell : ByName::AllShown(scene.Root(), "FeatureGalleryCell"))
            names.push_back(cell->GetObject().name);
        for (const std::string& name : names) {
            Way there = way;
            there.push_back({"", "FeatureGallery." + name, name});
            if (Follow(there))
                Note(there);
        }
    }

    View LookAtRest() {
        View view = Look();
        for (const double end = played + 2; played < end;) {
            Live(0.2);
            View next = Look();
            // With isLast set the button's name isn't looked at, so "-" is a mere filler. Two
            // looks 0.2 seconds apart that agree, but for what is restless, are enough.
            const bool rests = Change(view, next, "-", true).empty();
            view = std::move(next);
            if (rests)
                break;
        }
        return view;
    }
    // What has come of it; empty: nothing.
    std::string PressAndLook(const Target& target) {
        const View before = LookAtRest();
        const std::string elsewhere = Elsewhere();
        // Must be the very one: a press on its neighbour would be put down to the wrong button.
        const auto place = PlaceOf(target, true);
        if (!place || IsChosen(target))
            return kMissing;
        Tap(*place);
        // For 2 seconds changes of the button itself don't count, and the first other one ends the
        // wait. Only the look after that takes them in, so a switch that stays on has done
        // something.
        for (const double end = played + 2; played < end;) {
            Live(0.1);
            if (Elsewhere() != elsewhere)
                return "elsewhere: " + Elsewhere();
            if (const std::string change = Change(before, Look(), target.path, false); !change.empty())
                return change;
        }
        return Change(before, Look(), target.path, true);
    }

    std::optional<Way> WayTo(const Task& task) {
        // A copy, so that the task's own way can go first without being added to the kind's list.
        // The way returned may therefore be another than the task's.
        auto all = ways[task.target.Kind()];
        all.insert(all.begin(), task.way);
        for (const Way& way : all) {
            if (!Follow(way))
                continue;
            if (!way.empty() && !IsThere(task.target))
                Go(way.back());  // it was open, and the way has closed it
            if (IsThere(task.target))
                return way;
        }
        // Some of what he has changed lasts until the next login, such as the floor of the wagon that is shown.
        LeaveField();
        Live(5);
        return Follow(task.way) && IsThere(task.target) ? std::optional(task.way) : std::nullopt;
    }
    // What is so already can't become so: all kinds in a filter, a view that nobody has turned, the page that is open.
    static bool IsFair(const std::string& button) {
        // Such a button still stands as SILENT in the full list, but isn't reported as a failure.
        static const std::regex kFair(
            "Filter.*('All'|OnClickReset)|OnClickCamera(PositionRefresh|Reset)|OnClickBackToFieldButton|"
            "currentSlotInfo/changeButton|UIChatWindow.OnMessageLabel|"
            "OnSwitchBasicEquipmentListClicked");
        return std::regex_search(button, kFair);
    }

    // Not empty, because an empty result says that the press had no effect.
    static constexpr const char* kMissing = "it wasn't there";
    std::set<std::string> restless, known;
    std::map<std::string, int> counts;
    std::map<std::string, std::vector<Way>> ways;  // to each kind of button
    std::deque<Task> tasks, later;
    std::string lost;                // the last step that wasn't there
    std::vector<std::string> start;  // leads from the field to where all ways begin
    std::optional<std::uint32_t> home;
    std::regex within{""};
};

// A walk for developers: each change to the game leads it past other buttons, and it isn't that change's fault.
//     SILENT_SECONDS=1500 SILENT_FILE=/tmp/silent GTEST_FILTER='SilentButton*' ./test
// goes into all windows, and writes what came of each press beside the list. SILENT_SECONDS=0 presses what the field
// and its menu have. SILENT_POOR=1 begins as a newcomer, SILENT_FEATURES=1 with the gallery of features,
// SILENT_PLAY=guild behind content/play/guild.txt, SILENT_PLAY=/tmp/there behind /tmp/there.txt: what follows its last
// line "home" leads there again each time.
// SILENT_WITHIN='UIGuild|Dialog' stays in windows of such names, SILENT_SIZE=540x1170 takes another screen.
TEST_F(SilentButtonTest, EachButtonDoesSomething) {
    if (!std::getenv("SILENT_SECONDS"))
        GTEST_SKIP() << "for whoever sets SILENT_SECONDS";
    const char* file = std::getenv("SILENT_FILE");
    std::ofstream list(file ? file : ""), all(file ? file + std::string(".all") : "");
    const int seconds = Setting("SILENT_SECONDS", 0);
    // With 0 seconds only ways of one step are noted: the field's buttons are pressed, and what
    // each of them opens, but nothing beyond.
    const std::size_t deepest = seconds ? 6 : 1;
    world.game.players.newcomersArePoor = std::getenv("SILENT_POOR");
    frameSeconds = 0.05f;
    patience = 70;
    ExpectFreeHands();
    if (const char* size = std::getenv("SILENT_SIZE")) {
        Vector2 pixels;
        char by;
        std::istringstream(size) >> pixels.x >> by >> pixels.y;
        Display::SetSize(pixels);
    }
    GoHome();
    if (const char* names = std::getenv("SILENT_WITHIN"))
        within = names;
    if (const char* play = std::getenv("SILENT_PLAY"))
        BeginWith(play);
    // Read only now, since the play may have led him to another area. From here on GoHome brings
    // him back to this one.
    home = Norwend::Models::UserInfoModel::Get().MasterAreaCode();
    if (std::getenv("SILENT_FEATURES"))
        NoteFeatures();
    else
        Note({});
    // Real time and not the game's, begun after the preparations. With 0 seconds it isn't asked,
    // and the walk ends when both queues are empty.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    std::optional<Way> here;
    int pressed = 0;
    // A failed assertion in BeginWith only leaves that method, so it has to be noticed here.
    while (!(tasks.empty() && later.empty()) && !scene.HasQuit() && !HasFatalFailure() &&
           (!seconds || std::chrono::steady_clock::now() < end)) {
        auto& next = tasks.empty() ? later : tasks;
        // Copied before the pop destroys it.
        const Task task = next.front();
        next.pop_front();
        // If the last press was undone and this task has the same way, he is there already and
        // needn't walk it again. IsThere comes last because it may tap.
        const bool isBack = here && *here == task.way && IsThere(task.target);
        if (!isBack)
            here = WayTo(task);
        if (!here) {
            all << "LOST " << task.target.Text() << " on the way " << NameOf(task.way) << "; missing " << lost << "\n"
                << std::flush;
            continue;
        }
        const std::string name = NameOf(task.way) + task.target.Text();
        // Taken on arrival and before the press, so that ComesBack knows what to return to.
        const auto windows = Windows();
        std::string change = PressAndLook(task.target);
        // Only worth a second try if the way was skipped before; after a fresh walk it is truly
        // missing.
        if (change == kMissing && isBack && (here = WayTo(task)))  // something else is there now
            change = PressAndLook(task.target);
        ++pressed;
        all << (change.empty() ? "SILENT " : "ok ") << name << ": " << change << "\n" << std::flush;
        const bool isSame = !task.way.empty() && task.way.back() == task.target;  // he has just chosen it
        if (change.empty() && !isSame && !IsFair(name)) {
            list << name << "\n" << std::flush;
            ADD_FAILURE() << name << " does nothing, and isn't grey";
        }
        // Nothing has opened, so he still stands where he was and here stays valid for the next
        // task.
        if (change.empty() || change == kMissing)
            continue;
        Rest();
        Way further = task.way;
        further.push_back(task.target);
        if (further.size() <= deepest && CanPlay())
            Note(further);
        // Other windows are open than before, so the next task has to walk from home.
        if (!ComesBack(windows))
            here.reset();
    }
    std::cerr << pressed << " pressed, " << tasks.size() + later.size() << " left, " << played << " s of the game\n";
    // A walk that got lost at the start would find nothing silent and pass, hence the least number
    // of presses.
    EXPECT_GT(pressed, std::getenv("SILENT_WITHIN") ? 0 : 30);
}
