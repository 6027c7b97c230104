#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/scene/FieldManager.h"
#include "ui/features/tutorial/UITutorialContentsBase.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using LineUse = MoveLineEffectController::UseType;

// A way to a place, which a line on the ground shows. Villagers and monsters wait behind theirs.
class UIFieldMoveTutorial : public UITutorialContentsBase {
private:
    using Location = ActiveBlockEventLocation;
    Routine Teach() override;
    void OnBlockRectTouch(Location& location);
    Ref<Location> FindTarget() const;

    Setting<unsigned> targetLocationID{"targetLocationID"};
    Setting<bool> showLine{"showLine", true};
    Setting<bool> explains{"explains"};  // how one walks
    bool hasArrived_ = false;
};
COMPONENT(UIFieldMoveTutorial);

namespace {

struct Line {  // on the ground
    explicit Line(const Vector3& goal) {
        if (auto* line = Find())
            line->Set(LineUse::TutorialMove, {goal}, true);
    }
    ~Line() {
        if (auto* line = Find())
            line->Clear(LineUse::TutorialMove);
    }
    static MoveLineEffectController* Find() {
        const auto field = FieldManager::GetInstance();
        return field && field->Self ? &field->Self->GetObject().Require<MoveLineEffectController>() : nullptr;
    }
};

}  // namespace

Ref<ActiveBlockEventLocation> UIFieldMoveTutorial::FindTarget() const {
    if (const auto blocks = BlockManager::GetInstance())
        for (const auto& location : blocks->ActiveEventLocationList)
            if (location->rectInfo.eventID == targetLocationID)
                return location.get();
    return nullptr;
}

// Who stands there already has found it. Elsewhere there is nothing to find.
Routine UIFieldMoveTutorial::Teach() {
    const auto blocks = BlockManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    if (!blocks || !field)
        co_return;
    CloseWithField();
    hasArrived_ = false;
    Follow(blocks->Locations->OnBlockRectTouch, &UIFieldMoveTutorial::OnBlockRectTouch);
    Ref<ActiveBlockEventLocation> goal;
    constexpr float kUntilPlaces = 5;
    co_await Until([&] { return static_cast<bool>(goal = FindTarget()); }, kUntilPlaces);
    if (!goal)
        GiveUp("there is no such place");
    if (field->SelfObjectID && goal->rectInfo.contains.contains(field->SelfObjectID))
        co_return;
    std::optional<Line> line;
    if (showLine)
        line.emplace(goal->rectInfo.gameObj->Position());
    const bool isSwipe = Config::GetGameConfig().IsSwipeFieldMove.value();
    if (explains) {
        if (!isSwipe)
            target->Show(PlaceInWorld(goal->rectInfo.gameObj, 1));
        ShowMenuExplain(isSwipe ? "DIC_TUTORIAL_SWIPE_FIELD_MOVE" : "DIC_TUTORIAL_TAP_FIELD_MOVE", -300);
    }
    co_await Until([&] { return hasArrived_ || !goal; });
}
void UIFieldMoveTutorial::OnBlockRectTouch(Location& location) {
    hasArrived_ |= location.rectInfo.eventID == targetLocationID;
}
