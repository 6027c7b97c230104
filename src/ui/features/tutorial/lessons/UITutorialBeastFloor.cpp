/*
 * Shows the player a new floor being built: the view goes to floor 1, a scene plays, the floor is
 * ordered while an effect runs, and scene 100 ends it. Teach holds an EmptyFloor for the whole
 * lesson, while BuildFloor keeps Dust for the building alone, so the effect is gone before the
 * last scene.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "ui/features/norwend/interior/FacilityBeasts.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/tutorial/FacilityTutorial.h"

// Somebody who looks after beasts has come aboard: they get a floor of their own.
class UITutorialBeastFloor : public FacilityTutorial {
public:
    UITutorialBeastFloor()
        : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialBeastFloor, Seen::OnceClosed) {}

private:
    Routine Teach() override;
    Routine BuildFloor();
};
COMPONENT(UITutorialBeastFloor);

Routine UITutorialBeastFloor::Teach() {
    constexpr int kAfterBuilding = 100;
    const EmptyFloor floor(Editor());
    Editor().Select(nullptr);
    Editor().floors->ChangeFloor(1);
    co_await PlayDrama(0);
    co_await BuildFloor();
    co_await PlayDrama(kAfterBuilding);
}

namespace {

struct Dust {
    const Ref<FacilityStage> stage;
    explicit Dust(FacilityStage& stage) : stage(stage) { stage.OpenFloorModelUpdateEffect(); }
    // The stage may be gone before the routine is, hence the test of the reference.
    ~Dust() {
        if (stage)
            stage->DeleteFloorModelUpdateEffect();
    }
};

}  // namespace

Routine UITutorialBeastFloor::BuildFloor() {
    constexpr float kBuild = 3, kSettle = 0.5f;
    Editor().beasts->OnClickBeastFloor();
    const Dust dust(*Editor().stage);
    // The trigger comes after 3 seconds, and Dust removes the effect half a second later, 3.5 in
    // all.
    co_await Seconds(kBuild);
    Editor().stage->KickFloorModelUpdateEffectTrigger();
    co_await Seconds(kSettle);
}
