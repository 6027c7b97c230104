#pragma once
#include "ui/windows/CommonUIManager.h"
#include "ui/windows/DefaultTemplates.h"

// What developers see over the whole game, or not at all. Its layout is content/UI/Kit/NAME.prefab.
//
//     class DebugNames : public DebugOverlay<DebugNames> {
//     DebugNames::Show(true);
template <class T>
class DebugOverlay : public NorwendBehaviour {
public:
    static bool IsSeen() { return static_cast<bool>(overlay_); }
    static void Show(bool isWanted) {
        const auto common = CommonUIManager::GetInstance();
        if (overlay_ && !isWanted)
            std::exchange(overlay_, nullptr)->GetObject().Destroy();
        else if (!overlay_ && isWanted && common)
            overlay_ = MakeBuiltIn<T>(common->GetObject(), std::string("UI/Kit/") + TypeOf<T>().name + ".prefab");
    }

private:
    static inline Ref<T> overlay_;
};
