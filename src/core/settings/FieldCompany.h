#pragma once

// Who follows the player in the field: a companion or the Norwend, for both would stand in the same place.
namespace Norwend::Zoz::FieldCompany {

void CompleteSettings();  // those of older versions, at each login
void RememberNorwend();   // a companion is about to take its place
void RememberParts();     // the player hides it himself, or a quality that he chooses: only its parts come back with it
void ForgetNorwend();     // he shows it again
bool IsNorwendHidden();   // by a companion
bool HadParts();          // when it was last seen
void BringBackNorwend();  // as it was, if a companion has hidden it

}  // namespace Norwend::Zoz::FieldCompany
