#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/scene/FieldManager.h"
#include "models/TheField.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/features/tutorial/UITutorialContentsBase.h"
#include "ui/features/tutorial/UITutorialMenuExplain.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
namespace TheField = Norwend::Models::TheField;
using LineUse = MoveLineEffectController::UseType;

// A way to a place, which a line on the ground shows. Villagers and monsters wait behind theirs. The player may talk
// and fight on the way: the line is still there afterwards.
class UIFieldMoveTutorial : public UITutorialContentsBase {
private:
    using Location = ActiveBlockEventLocation;
    bool HoldsWorld() const override { return false; }
    Routine Teach() override;
    Routine CloseWithPlace();
    Routine Show();
    void OnBlockRectTouch(Location& location);
    Ref<Location> FindTarget() const;
    void LeadToFight() const;
    static Routine LeadTo(Ref<FieldObjectData> opponent);

    Setting<unsigned> targetLocationID{"targetLocationID"};
    Setting<bool> showLine{"showLine", true};
    Setting<bool> explains{"explains"};        // how one walks
    Setting<bool> endsInFight{"endsInFight"};  // with whoever waits there
    bool hasArrived_ = false;
    Ref<Location> goal_;
};
COMPONENT(UIFieldMoveTutorial);

namespace {

// Tells where the goal is while that is out of sight.
class Arrow {
public:
    explicit Arrow(SceneObject& goal) {
        if (const auto marks = UIFieldMarks::Find())
            marks->LeadTo(goal);
    }
    ~Arrow() {
        if (const auto marks = UIFieldMarks::GetInstance())
            marks->LeadTo(nullptr);
    }
    Arrow(const Arrow&) = delete;
    Arrow& operator=(const Arrow&) = delete;
};

// On the ground, around whatever stands in the way.
class Line {
public:
    explicit Line(SceneObject& goal) : goal_(goal.Position()), arrow_(goal) { Draw(); }
    ~Line() {
        if (auto* line = Find())
            line->Clear(LineUse::TutorialMove);
    }
    void Draw() const {
        auto* line = Find();
        if (!line)
            return;
        const auto way = TheField::FindRoute(line->GetObject().Position(), goal_, nullptr, false);
        line->Set(LineUse::TutorialMove, way.empty() ? TheField::Points{goal_} : way, true);
    }

private:
    static MoveLineEffectController* Find() {
        const auto self = TheField::Self();
        return self ? &self->GetObject().Require<MoveLineEffectController>() : nullptr;
    }
    const Vector3 goal_;
    const Arrow arrow_;
};

}  // namespace

Ref<ActiveBlockEventLocation> UIFieldMoveTutorial::FindTarget() const {
    if (const auto blocks = BlockManager::GetInstance())
        for (const auto& location : blocks->ActiveEventLocationList)
            if (location->rectInfo.eventID == targetLocationID)
                return location.get();
    return nullptr;
}

// Another place ends it, but no battle on the way.
Routine UIFieldMoveTutorial::CloseWithPlace() {
    co_await Until([] { return !IsElsewhere(); });  // it may begin while the player arrives
    const auto& user = Norwend::Models::UserInfoModel::Get();
    const auto place = [&] { return std::pair(user.MasterAreaCode(), user.MasterAreaBlock); };
    const auto here = place();
    co_await Until([&] { return place() != here; });
    Close();
}

// Who stands there already has found it. Elsewhere there is nothing to find.
Routine UIFieldMoveTutorial::Teach() {
    const auto blocks = BlockManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    if (!blocks || !field)
        co_return;
    Start(CloseWithPlace());
    hasArrived_ = false;
    Follow(blocks->Locations->OnBlockRectTouch, &UIFieldMoveTutorial::OnBlockRectTouch);
    while (!hasArrived_) {
        co_await Until([] { return !IsElsewhere(); });
        constexpr float kUntilPlaces = 5;
        co_await Until([&] { return static_cast<bool>(goal_ = FindTarget()) || IsElsewhere(); }, kUntilPlaces);
        if (goal_)
            co_await Show();
        else if (!IsElsewhere())
            GiveUp("there is no such place");
    }
    if (endsInFight)
        LeadToFight();
}

// The lesson has ended by then: the opponent himself leads there, as long as he waits.
void UIFieldMoveTutorial::LeadToFight() const {
    const auto self = TheField::Self();
    Ref<FieldObjectData> nearest;
    const auto distance = [&](const FieldObjectData& one) {
        return Distance(one.GetObject().Position(), self->GetObject().Position());
    };
    if (self)
        for (const auto& one : TheField::Characters())
            if (one && one->IsEnemy() && one->IsShown() && (!nearest || distance(*one) < distance(*nearest)))
                nearest = one;
    if (nearest)
        nearest->Start(LeadTo(nearest));
}
Routine UIFieldMoveTutorial::LeadTo(Ref<FieldObjectData> opponent) {
    constexpr double kUntilWords = 3;
    const Arrow arrow(opponent->GetObject());
    co_await Until([] { return IsElsewhere(); }, kUntilWords);  // somebody speaks of him
    co_await Until([] { return !IsElsewhere() || !TheField::IsArea(); });
    if (auto* camera = CameraUtil::Control<FieldCameraControl>(); camera && TheField::IsArea())
        camera->MoveCameraBesideTarget(opponent->GetObject().Position());
    co_await Until([] { return !TheField::IsArea(); });
}

static bool IsStanding() {
    const auto self = TheField::Self();
    return self && self->RemoteCtrl && self->RemoteCtrl->isArrived();
}
// Until he is there, or looks at something else.
Routine UIFieldMoveTutorial::Show() {
    const auto field = FieldManager::GetInstance();
    hasArrived_ |= field && field->SelfObjectID && goal_->rectInfo.contains.contains(field->SelfObjectID);
    if (hasArrived_)
        co_return;
    const Vector3 goal = goal_->rectInfo.gameObj->Position();
    std::optional<Line> line;
    if (showLine)
        line.emplace(*goal_->rectInfo.gameObj);
    const bool isSwipe = Config::GetGameConfig().IsSwipeFieldMove.value();
    if (explains) {
        if (!isSwipe)
            target->Show(PlaceInWorld(goal_->rectInfo.gameObj, 1));
        menuExplain->leavesFree = PlaceInWorld(goal_->rectInfo.gameObj, 0);
        const char* swipe =
            Display::IsUpright() ? "DIC_TUTORIAL_SWIPE_FIELD_MOVE_PHONE" : "DIC_TUTORIAL_SWIPE_FIELD_MOVE";
        ShowMenuExplain(isSwipe ? swipe : "DIC_TUTORIAL_TAP_FIELD_MOVE", -300);
    }
    constexpr double kPause = 0.5;
    bool isInView = false;
    do {
        auto* camera = CameraUtil::Control<FieldCameraControl>();
        if (!isInView && camera && !camera->IsTurnedByPlayer() && IsStanding()) {  // he may hide the line himself
            camera->MoveCameraBesideTarget(goal);
            isInView = true;
        }
        if (line)
            line->Draw();  // from where he has strayed to
        if (explains)      // not while the game leads him elsewhere
            menuExplain->GetObject().SetActive(!Norwend::Models::AutoMoveModel::Get().IsAutoMoving());
    } while (!co_await Until([this] { return hasArrived_ || !goal_ || IsElsewhere(); }, kPause));
    target->Leave();
    HideMenuExplain();
}
void UIFieldMoveTutorial::OnBlockRectTouch(Location& location) {
    hasArrived_ |= location.rectInfo.eventID == targetLocationID;
}
