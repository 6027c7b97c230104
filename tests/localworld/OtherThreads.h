#pragma once

// Waits until all other threads of this program sleep: what they have to do for the game, such as downloads and
// messages, is done then. Not for ever, since one may never sleep.
void AwaitOtherThreads();
