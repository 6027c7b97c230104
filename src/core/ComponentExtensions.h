#pragma once
#include "engine/Callback.h"
#include "engine/Component.h"

// Work that a component does later. It never comes when the component is destroyed or its object hidden before.
//
//     ComponentExtensions::DelayNextFrame(*this, {this, &UIShopWindow::ResetScroll});
namespace ComponentExtensions {

void Delay(Component& owner, float delaySec, Callback<> action);  // game time; inside the call when there is none
void DelayFrame(Component& owner, int delayFrame, Callback<> action);
void DelayNextFrame(Component& owner, Callback<> action);
void Wait(Component& owner, Func<bool> waitFunc, Callback<> action);  // as long as the function says so

}  // namespace ComponentExtensions
