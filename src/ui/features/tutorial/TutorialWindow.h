#pragma once
#include <concepts>
#include <functional>
#include <optional>

#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowManager.h"

class Panel;
class TutorialTarget;
class UITutorialMenuExplain;

// A tutorial is one routine over steps that can be awaited:
//
//     class UITutorialGuild : public UITutorialMenuBase {
//     public:
//         UITutorialGuild() : UITutorialMenuBase(UserFlagKey::IndexTutorialGuild, Seen::OnceClosed) {}
//
//     private:
//         Routine Teach() override;
//     };
//     COMPONENT(UITutorialGuild);
//
//     Routine UITutorialGuild::Teach() {
//         co_await Press("UIFieldMenu.OnClickGameMenu", "DIC_TUTORIAL_GUILD_10", -400);
//         co_await Press("UIGameMenu.OnClickGuild", "DIC_TUTORIAL_GUILD_20", -400);
//     }
//
// The window closes with the routine. Whatever a step changes outside of it belongs to something local that gives it
// back at its end: a ScreenHold, a FlagHold and the like. So it comes back however the window goes, in the middle of a
// step too. A step that can't end gives the tutorial up, as if somebody had closed it.
class TutorialWindow : public WindowBase {
public:
    void Open() override;
    void Close() override;
    // Whoever the player runs into waits until it is over.
    virtual bool HoldsWorld() const { return true; }
    bool IsPutOff() const { return isPutOff_; }  // he wants to hear it another time

protected:
    // When the player counts as having seen it. By itself: the routine says so, or whoever has asked for it.
    enum class Seen { OnceOpened, OnceClosed, ByItself };
    explicit TutorialWindow(std::string_view key = {}, Seen seen = Seen::ByItself) : key_(key), seen_(seen) {}

    virtual void Begin() {}  // it is open, and nothing is taught yet
    virtual Routine Teach() = 0;
    void CloseWithField();    // for Begin: a battle or another place ends it
    static void CloseChat();  // for Begin: nobody reads both
    virtual bool CanBePutOff() const { return false; }
    // Whoever puts it off is asked the next time that he plays. Else it is over for him.
    virtual bool ComesAgain() const { return seen_ != Seen::OnceOpened; }

    // ---- Steps. What they say is the key of a text, or finished words.
    // Lights a control, points at it and waits until the player has tapped it. Then it does what it always does. It may
    // be what calls a handler, as soon as that is shown: "UIGameMenu.OnClickGuild" (ui/widgets/FindButton.h).
    Routine Press(std::string_view button, std::string_view text = {}, float positionY = 0);
    Routine Press(Ref<SceneObject> control, std::string_view text = {}, float positionY = 0);
    // What has yet to come, or changes its place, such as an entry of a list that is drawn anew. Null: not there.
    template <std::invocable F>
    Routine Press(F find, std::string_view text = {}, float positionY = 0) {
        return PressFound(find, text, positionY);
    }
    Routine PressIn(Ref<SceneObject> lit, Ref<SceneObject> control, std::string_view text = {},
                    float positionY = 0);  // a part of what is lit
    // The same for a place without a control, such as one in the world. It isn't waited for when it stays out of sight.
    Routine PressPlace(std::function<std::optional<Rect>()> place, std::string_view text = {}, float positionY = 0);
    // The player may do everything, for as long as he likes. The finger and the words are there while he sees the
    // place.
    using Place = std::function<std::optional<Rect>()>;
    Routine Invite(Place place, std::string_view text, float positionY, std::function<bool()> isDone);
    Place PlaceOf(std::string_view button);
    Routine LookAt(Ref<SceneObject> control, float seconds);  // lights it, and there is nothing to press
    // The same until he taps it, which does nothing else.
    Routine TapAt(Ref<SceneObject> control, std::string_view text, float positionY = 0);
    // A scene of the tutorial's own drama, or of another one.
    Routine PlayDrama(int index, ScreenWishes hidden = {});
    Routine PlayDrama(int code, int index, ScreenWishes hidden = {});
    // For what the step before brings. It doesn't come when nothing happens for long, or when the player has been told
    // something else meanwhile, such as a refusal.
    template <std::predicate F>
    Routine Await(F condition) {
        static_assert(std::is_trivially_destructible_v<F>, "capture [&] or [this]");
        return AwaitThat(condition);
    }
    Routine AwaitWindow(WindowIndex index);                           // until it has opened
    Routine UntilPlayerCloses(WindowIndex index, float seconds = 0);  // above 0: it closes by itself after these
    [[noreturn]] static void GiveUp(const std::string& reason);
    [[noreturn]] void PutOff();  // as if he had said so
    template <class T>
    static T& GetWindow(WindowIndex index) {  // without it the tutorial gives up; a Ref outlasts an await
        return dynamic_cast<T&>(FindWindow(index));
    }
    template <class T>
    static T& GetWindow() {
        return GetWindow<T>(WindowManager::ClassToWindowIndex<T>().value());
    }

    // ---- What they are made of
    void ShowMenuExplain(std::string_view text, float positionY);  // it steps aside for what the player is to press
    void HideMenuExplain();
    void Dim(float alpha);  // 0: the player may touch everything

    float BackgroundAlpha = 0.6f;                       // while something is lit
    static constexpr float BackgroundTempAlpha = 0.1f;  // in between
    static constexpr float WaitSecond = 0.5f;           // between steps

    Bound<Panel> guiFrontFilter{"guiFrontFilter"};  // dark, and takes every touch
    Bound<Panel> frontObjectsPanel{"frontObjectsPanel"};
    Bound<UITutorialMenuExplain> menuExplain{"menuExplain"};
    Bound<TutorialTarget> target{"target"};
    const std::string_view key_;  // a UserFlagKey; empty: it is taught whenever somebody asks

private:
    void OnDefaultBuild() override;
    void Opened() override;
    Routine Run();
    Routine WatchField();
    static WindowBase& FindWindow(WindowIndex index);
    Routine AwaitThat(std::function<bool()> condition);
    Routine PressFound(std::function<Ref<SceneObject>()> find, std::string_view text, float positionY);
    Routine Light(Ref<SceneObject> lit, Ref<SceneObject> control, std::string_view text, float positionY,
                  std::function<bool()> isStillIt = {});
    void LieOver(const SceneObject& control);
    void StayAbove(const SceneObject& control);
    void Leave();
    void OnBackButtonEvent();
    void OnClickLater();
    void RememberPutOff();

    const Seen seen_;
    bool isPutOff_ = false;
    Bound<SceneObject> laterButton{"laterButton", Absent}, skipButton{"skipButton", Absent};
    Handler onLater_{"OnClickLater", this, &TutorialWindow::OnClickLater, Absent};
    BackHandler onBack_{"OnBackButtonEvent", this, &TutorialWindow::OnBackButtonEvent, Absent};
};
