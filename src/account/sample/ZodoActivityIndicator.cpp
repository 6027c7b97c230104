/*
 * Keeps a single turning disc on show while something runs. Start hangs it below the scene's
 * interface root, or below the scene's root when there is none; the disc enters itself in shown as
 * it wakes, and both calls go by that reference. Calls are not counted, so one Stop ends several
 * Starts.
 */
#include "ZodoActivityIndicator.h"

#include "core/NorwendBehaviour.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Panel.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Time.h"

namespace QuorveZodo {

// A disc that turns.
class ActivityDisc : public NorwendBehaviour {
public:
    static inline Ref<ActivityDisc> shown;

private:
    static constexpr float kDegreesPerSecond = 360;
    static constexpr int kSize = 120;

    void OnWake() override {
        shown = this;
        GetObject().Add<Panel>().depth = 31000;
        auto& disc = GetObject().AddChild("Disc").Add<Sprite>();
        disc.type = Sprite::Type::Filled;
        disc.fillAmount = 0.8f;
        disc.SetSize(kSize, kSize);
    }
    void OnFrame() override {
        // Unscaled time keeps it turning while the game's own time stands still; a frame of 1/60 s
        // adds 6 degrees.
        angle_ += kDegreesPerSecond * Time::UnscaledDelta();
        GetObject().SetLocalAngles({0, 0, -angle_});
    }
    float angle_ = 0;
};

void ZodoActivityIndicator::Start() {
    if (ActivityDisc::shown || !currentScene)
        return;
    auto* interface = currentScene->Find<InterfaceRoot>();
    auto& parent = interface ? interface->GetObject() : currentScene->Root();
    parent.AddChild("ActivityIndicator").Add<ActivityDisc>();
}

void ZodoActivityIndicator::Stop() {
    if (const auto disc = ActivityDisc::shown)
        disc->DeleteThisObject();
    ActivityDisc::shown = nullptr;
}

}  // namespace QuorveZodo

COMPONENT(QuorveZodo::ActivityDisc);
