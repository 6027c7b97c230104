#include "UIPlatformContolActive.h"

#include "engine/ComponentType.h"

COMPONENT(UIPlatformContolActive);

// The client presents itself as the one for Android phones, and so do its layouts.
void UIPlatformContolActive::OnWake() {
    if (IsDisablePhone || IsDisableAndroid)
        GetObject().SetActive(false);
}
