#pragma once

// The models that hear the server. Nobody else attaches them: one that listens has its line in Listeners.cpp.
namespace Norwend::Models::Listeners {

void AttachAtStart();  // the account, which follows the player from server to server
void AttachField();    // all others, always in the same order, in which they hear what is told to several
void DetachField();
void DetachForNorwendBattle();  // those whose servers don't talk meanwhile
void AttachAfterNorwendBattle();

}  // namespace Norwend::Models::Listeners
