#pragma once

// Who follows the player in the field: a companion or the Norwend, for both would stand in the same place.
namespace Norwend::Zoz::FieldCompany {

void CompleteSettings();  // those of older versions, at each login
void RememberNorwend();   // a companion is about to take its place
void ForgetNorwend();     // the player has shown or hidden it himself
void BringBackNorwend();  // as it was, if a companion has hidden it

}  // namespace Norwend::Zoz::FieldCompany
