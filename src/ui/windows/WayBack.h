#pragma once
#include "WindowBase.h"

// Where the player comes to once he has closed a window:
//
//     window.ActionOnClose = WayBack::To({this, &UITowerMenu::SetUpAgain});
//
// Whatever takes the screen, such as a battle, closes windows, too. Those lead nowhere, nor to their previous window.
// Whoever goes on from a window, to the shop or off into the field, isn't led back, either: `WayBack::GoOn` closes it
// so. What is done however the window closes, such as sending what was edited, is an ActionOnClose of its own beside
// it.
namespace WayBack {

WindowChangeAction To(const Callback<>& way);  // once
void Return(WindowBase& window);               // opens it anew
void GoOn(WindowIndex page);                   // closes it; its player is on his way elsewhere
void Bar(WindowBase& window);                  // it is about to be closed so
bool IsBarred(const WindowBase& window);
void Open(const WindowBase& window);  // the window opens anew

// A menu that makes room for a page, which may have to ask the server first. Whoever closes that page himself, then or
// after a way from there and back, comes back to the menu; whatever else closes it doesn't lead there. Where a dialog
// tells in place of the page why there is none, the menu opens anew behind it.
void LeadOn(WindowIndex menu, WindowIndex page);
void Resume(WindowIndex page, const Callback<>& way);  // which opens it after a battle: its menu is the one before
void TurnAway(WindowBase& page);       // closes a page that has nothing for its player: he is back in the menu, too
void Close(const WindowBase& window);  // the window begins to close

}  // namespace WayBack
