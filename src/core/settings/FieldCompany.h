#pragma once

// Who follows the player in the field: a companion or the Norwend, for both would stand in the same place.
namespace Norwend::Zoz::FieldCompany {

void RememberNorwend();   // a companion is about to take its place
void BringBackNorwend();  // as it was, where a companion has its place now

}  // namespace Norwend::Zoz::FieldCompany
