#include "AnimationButton.h"

#include "engine/ComponentType.h"

COMPONENT(AnimationButton);

void AnimationButton::OnButtonDown() {
    VirtualButton::OnButtonDown();
    if (UseDownAnim)
        Down.Play(GetObject());
    if (UseDownAnim && ButtonDownDie)
        GetObject().Destroy();
}

void AnimationButton::OnButtonUp() {
    VirtualButton::OnButtonUp();
    if (UseUpAnim)
        Up.Play(GetObject());
    if (UseUpAnim && ButtonUpDie)
        GetObject().Destroy();
}
