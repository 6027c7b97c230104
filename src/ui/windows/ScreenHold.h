#pragma once
#include <tuple>
#include <vector>

#include "core/assets/TemplateTable.h"
#include "engine/Ref.h"

class WindowBase;

// Parts that others may want hidden or otherwise than usual, by window. They stand here, so that a hundred windows need
// not know these four.
enum class FieldMenuPart { OpenFieldMenuBar = 1, ForceCloseFieldMenuBar, SwitchHomeButton, HideFieldUIElements };
enum class GameMenuPart { CloseState = 1, CloseCurrencyMenuDisplayStatus, DisableCloseButton };
enum class GuildWindowPart { HideGuildCurrency = 1 };
enum class CharacterWindowPart { HideFilterButton = 1, HideSortButton };
enum class BattlePart { HideDisplay = 1 };

enum class ScreenState {
    Hide3DUI = 1,           // the marks over the objects of the world
    EffectBlur,             // the world is blurred, and its marks are hidden
    EffectBlurForceOpen,    // it stays sharp, whoever wants a blur
    ActivedMenu,            // a menu is open
    InvalidTouchCharacter,  // nobody in the world can be touched
};

// What a window with such parts is, too.
class WindowWithParts {
public:
    // One of its parts, or all of it (0). `on`: nobody wants anything of it any more.
    virtual void ShowPart(int part, bool on) = 0;

protected:
    ~WindowWithParts() = default;
};

// What somebody may want of the screen for a while: a window or a part of one out of the way, or a state.
struct ScreenWish {
    using WindowIndex = Game::NewResources::WindowIndex;
    ScreenWish(WindowIndex window) : window(window) {}
    ScreenWish(FieldMenuPart part);
    ScreenWish(GameMenuPart part);
    ScreenWish(GuildWindowPart part);
    ScreenWish(CharacterWindowPart part);
    ScreenWish(BattlePart part);
    ScreenWish(ScreenState state) : ScreenWish(kNoWindow, state) {}

    bool IsState() const { return window == kNoWindow; }
    bool operator<(const ScreenWish& other) const {
        return std::tie(window, part) < std::tie(other.window, other.part);
    }

    WindowIndex window;
    int part = 0;  // 0: all of the window

private:
    static constexpr WindowIndex kNoWindow{-1};
    template <class E>
    ScreenWish(WindowIndex window, E part) : window(window), part(static_cast<int>(part)) {}
};
using ScreenWishes = std::vector<ScreenWish>;

// One who wants something of the screen, as a member of whoever it is:
//
//     ScreenHold screen_;
//     screen_.Want({WindowIndex::GameMenu, FieldMenuPart::HideFieldUIElements, ScreenState::EffectBlur});
//     screen_.End();
//
// All of it is given back at its end, at the latest with its owner, unless others want it, too. Changes show at the
// next frame, so that nothing blinks when one takes another's place.
class ScreenHold : public Tracked {
public:
    ScreenHold() = default;
    ScreenHold(const ScreenHold&) = delete;
    ~ScreenHold() { End(); }
    void Want(const ScreenWishes& wishes);  // besides what it wants already
    void End();

private:
    ScreenWishes wishes_;
};

// The same for as long as a window is shown, as a member of that window:
//
//     WhileShown screen_{this, {WindowIndex::GameMenu, ScreenState::EffectBlur}};
class WhileShown {
public:
    WhileShown(const WindowBase* window, ScreenWishes wishes);
    WhileShown(const WhileShown&) = delete;
    ~WhileShown();
    static void Tell(const WindowBase& window, bool isShown);

private:
    const WindowBase* const window_;
    const ScreenWishes wishes_;
    ScreenHold hold_;
};
