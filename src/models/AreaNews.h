#pragma once
#include <cstdint>

// What models do when the player comes to another place, in the order in which they do it. AreaEntry tells them.
namespace Norwend::Models::AreaNews {

void Tell();                                           // the server has told of an area
void Enter(std::uint32_t areaCode, bool isNewPlace);   // it is about to be built; false: it was there already
void AskServer();                                      // behind the loading screen
void Arrive(std::uint32_t areaCode, bool isNewPlace);  // the player sees it
void ChangeBlock();                                    // he sees another block of the same area

}  // namespace Norwend::Models::AreaNews
