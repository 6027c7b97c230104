#pragma once
#include <cstdint>
#include <string>

#include "engine/Callback.h"
#include "engine/Routine.h"

// What the player is asked and shown between the title and the field. The routines end when the player is through.
namespace LoginDialogs {

void ShowTerms(const Callback<bool>& onAnswer);  // whether the player agrees
Routine OfferBenchmark();                        // until it was done or left out once
bool IsBenchmarkRunning();                       // the login ends then, and begins anew after it
Routine ShowInheritAnnouncement();               // how to take the account to another device
Routine ShowNews();
Routine ShowUnreadNews();
Routine SetUpGraphics();  // once

// The world may let those who have just registered play as soon as they agree to the terms. They see the rest of this
// when they start the program again, and find the graphics in the settings.
bool LetNewcomersPlay();
void ChooseGraphics();  // what suits the device, unless the player has chosen; the test comes later, if play is slow
void CloseDownload();

}  // namespace LoginDialogs
