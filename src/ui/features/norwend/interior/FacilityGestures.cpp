/*
 * Turns taps, drags, scrolls and pinches on the view of the room into selections, moves of a
 * facility and movements of the ground and camera. OnShown joins the handlers to the input, and
 * those that act on the view first ask IsFocusing. A tap or a press sends a ray through HitsAt,
 * and what it meets is traced back to a block of the grid or offered to the parts that look after
 * people and beasts. A press leaves dragStart_ behind, which tells the drags after it whether they
 * carry the selected facility or shift the ground.
 */
#include "FacilityGestures.h"

#include <algorithm>
#include <cmath>

#include "FacilityBeasts.h"
#include "FacilityCore.h"
#include "FacilityFloors.h"
#include "FacilityGuide.h"
#include "FacilityMoves.h"
#include "FacilitySalesman.h"
#include "FacilityScholar.h"
#include "FacilityStage.h"
#include "FacilityTalks.h"
#include "UINorwendFacilityEdit.h"
#include "core/LayerUtility.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "sound/SoundManager.h"
#include "ui/features/norwend/parts/NorwendGrowth.h"
#include "ui/widgets/UIModelView.h"

COMPONENT(FacilityGestures);

using namespace Norwend::Zoz;

void FacilityGestures::OnShown() {
    using Me = FacilityGestures;
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    Follow(input->ScreenTapped, &Me::OnScreenTapped);
    Follow(input->ScreenPressed, &Me::OnScreenPressed);
    Follow(input->ScreenDragged, &Me::OnScreenDragged);
    Follow(input->ScreenDraggedMouseRightButton, &Me::OnDraggedMouseRightButton);
    Follow(input->ScreenDragEnd, &Me::OnScreenDragEnd);
    Follow(input->ScreenScrolled, &Me::OnScreenScrolled);
    Follow(input->ScreenPinched, &Me::OnPinched);
}
void FacilityGestures::OnHidden() {
    lastPinchedDistance_ = lastPinchedAngle_ = 0;
    dragStart_ = 0;
}
void FacilityGestures::OnFrame() {
    swipeHint->SetActive(Editor().guide->IsInFront());
}

// Guards the handlers: the touch must be on the collider of this view, the ground must be there,
// and the stage must not be showing something.
bool FacilityGestures::IsFocusing(const SceneObject* touched) const {
    return touched && touched == interactiveColliderObject.Get() && Editor().stage->HasGround() &&
           !Editor().stage->IsShowingSomething();
}

// ---- What lies there

FacilityBlockData* FacilityGestures::GetBlockDataFromPositionOnScreen(Vector2 position,
                                                                      std::optional<RaycastHit>& hit) const {
    // The result and `hit` are read together. No hit means that the ray met nothing; a hit without
    // a block means ground off the grid or something that is no facility, such as the core. A
    // facility met by its collider gives its first block, while one met through the ground gives
    // the block under the finger.
    const auto& editor = Editor();
    const auto& floors = *editor.floors;
    const auto hits = HitsAt(position);
    hit = hits.empty() ? std::nullopt : std::optional(hits.front());
    if (!hit)
        return nullptr;
    if (editor.stage->IsGround(hit->collider.Get())) {
        auto* block = floors.Grid.FindAt(hit->point);
        // With hits on the ground and then on facility F, a free block gives way to F. If the
        // ground is the sole hit, the free block itself is returned.
        const bool isTaken = block && block->Serial;
        if (isTaken || hits.size() == 1)
            return block;
        hit = hits[1];  // a finger that has just missed it, or is in a gap of it
    }
    const auto* facility = floors.FindByCollider(hit->collider.Get());
    return facility ? floors.Grid.Find(facility->BlockX, facility->BlockY) : nullptr;
}

// What is seen there, the nearest first, and then whatever the finger is only beside.
std::vector<RaycastHit> FacilityGestures::HitsAt(Vector2 position) const {
    const UIModelView* view = Editor().stage->View();
    if (!view)
        return {};
    auto hits = Physics::RaycastAll(view->GetCamera()->ScreenPointToRay(position), Physics::kEndless,
                                    LayerUtility::UiModel.Mask());
    // Silent colliders go before the sorting, so that they neither become the nearest hit nor
    // count in hits.size().
    std::erase_if(hits, [this](const RaycastHit& hit) { return Editor().talks->IsSilent(hit.collider.Get()); });
    // The partition has to be stable, so that both halves keep their order by distance. Hits on A
    // at 3 (only beside it), the ground at 4 and B at 6 come out as ground, B, A.
    std::stable_partition(hits.begin(), hits.end(), [this](const RaycastHit& hit) {
        const auto* facility = Editor().floors->FindByCollider(hit.collider.Get());
        return !facility || !facility->IsBeside(*hit.collider);
    });
    return hits;
}

// They stand up: a finger on their tops means them, not the floor behind.
const FacilityBlockData* FacilityGestures::BoardsAt(Vector2 position, Vector3 ground) const {
    const Vector3 way = Editor().stage->View()->GetCamera()->ScreenPointToRay(position).direction;
    // The ray points down, so way.y is negative and height / way.y steps back along it to the
    // point at that height; taking the height off again drops this point onto the floor. With
    // way.y at -0.5 and a height of 0.25 the step is -0.5. Height 0 comes first, so boards right
    // under the finger win.
    for (const float height : {0.0f, 0.25f, 0.5f}) {
        const Vector3 below = ground + way * (height / way.y) - Vector3(0, height, 0);
        if (const auto* block = Editor().floors->Grid.FindAt(below); block && block->HasBoards())
            return block;
    }
    return nullptr;
}

// Neither its own body nor people hide what lies behind them.
FacilityBlockData* FacilityGestures::BlockForMoved(Vector2 position) const {
    const auto& editor = Editor();
    // The first ground ends the search, even where it lies off the grid and gives null. Another
    // facility stands for its first block.
    for (const RaycastHit& hit : HitsAt(position)) {
        if (editor.stage->IsGround(hit.collider.Get()))
            return editor.floors->Grid.FindAt(hit.point);
        const auto* facility = editor.floors->FindByCollider(hit.collider.Get());
        if (facility && facility != editor.SelectedFacilityObject().Get())
            return editor.floors->Grid.Find(facility->BlockX, facility->BlockY);
    }
    return nullptr;
}

void FacilityGestures::OnScreenTapped(SceneObject* touched, Vector2 position) {
    if (!IsFocusing(touched))
        return;
    auto& editor = Editor();
    auto& floors = *editor.floors;
    const auto& bounce = *floors.facilityObjectSelectTweenScale;
    // While something is moved a tap means its new place, so no selection or talk comes of it.
    // MoveTo gets null when no block was found.
    if (editor.moves->IsMoving())
        return editor.moves->MoveTo(BlockForMoved(position));
    FacilityObjectData* selected = editor.SelectedFacilityObject().Get();
    // Names are looked up by screen position before a ray is cast, so a name wins over whatever
    // model lies behind it.
    if (auto* named = floors.FindByName(position))
        return named == selected ? selected->PlaySelectTween(bounce) : editor.Select(named);
    std::optional<RaycastHit> hit;
    const auto* block = GetBlockDataFromPositionOnScreen(position, hit);
    if (!hit)
        return;
    // The core is known by its collider and has a tween of its own, so the selected facility is
    // let go first.
    if (editor.core->CoreObjectInfo.IsSameObject(hit->collider.Get())) {
        editor.Select(nullptr);
        editor.core->CoreObjectInfo.PlaySelectTween(bounce);
        SoundManager::OneShotSE(Sound::SEID::FacilityCore);
        if (const std::string text = TellHowToGrow(); !text.empty())
            editor.guide->Say(text);
    } else if (block && selected && block->Serial == selected->SerialCode) {
        selected->PlaySelectTween(bounce);
    } else if (editor.talks->OnScreenTappedForNpc(hit->collider.Get()) ||
               editor.beasts->OnScreenTappedForBeast(hit->collider.Get()) ||
               editor.scholar->OnScreenTappedForScholarDuvar(hit->collider.Get()) ||
               editor.guide->OnSelected(hit->collider.Get()) || editor.salesman->OnScreenTapped(hit->collider.Get())) {
        // The parts above are asked in order until one takes the tap; those after it don't hear of
        // it.
        editor.Select(nullptr);
    } else {
        // With nothing selected, a tap that finds no facility also ends the recommendation. If
        // something was selected, that tap just clears the selection.
        auto* facility = block ? floors.Find(block->Serial) : nullptr;
        if (!facility && !selected)
            editor.guide->SetRecommendation(false);
        editor.Select(facility);
        const auto* boards = facility ? nullptr : BoardsAt(position, hit->point);
        if (const auto level = boards ? floors.LevelThatOpens(*boards) : std::nullopt)
            editor.guide->Say(FormatText("There will be room for another facility here at wagon level {0}.", *level));
    }
}

// ---- Moving it

void FacilityGestures::OnScreenPressed(SceneObject* touched, bool pressed, Vector2 position) {
    // Cleared before the checks, so that a release or a press elsewhere leaves 0 and no old
    // facility is taken for the start of the next drag.
    dragStart_ = 0;
    if (!pressed || !IsFocusing(touched))
        return;
    std::optional<RaycastHit> hit;
    const auto* block = GetBlockDataFromPositionOnScreen(position, hit);
    const auto selected = Editor().SelectedFacilityObject();
    if (!block)
        return;
    // Goes by the place and side of the selected facility, not by block->Serial, so its square
    // counts as its own whatever the grid has there. At BlockX 2 with a side of 2, columns 2 and 3
    // belong to it and 4 doesn't.
    const bool isOnSelected = selected && block->X >= selected->BlockX &&
                              block->X < selected->BlockX + selected->Side() && block->Y >= selected->BlockY &&
                              block->Y < selected->BlockY + selected->Side();
    dragStart_ = isOnSelected ? selected->SerialCode : block->Serial;
}

void FacilityGestures::OnScreenDragged(SceneObject* start, SceneObject*, Vector2 delta, Vector2 position) {
    constexpr float kDragMoveCorrection = 0.015f;
    if (!IsFocusing(start))
        return;
    auto& editor = Editor();
    const auto selected = editor.SelectedFacilityObject();
    // A drag that didn't begin on the selected facility shifts the ground. One that did has no
    // effect until a move is under way.
    if (!selected || dragStart_ != selected->SerialCode) {
        auto& way = editor.stage->GroundTargetPositionLerp;
        // Half a side each way from the middle: on a grid of 8 the target stays between -4 and 4.
        // A delta of 100 shifts it by 1.5.
        const float limit = static_cast<float>(editor.floors->Grid.Size()) / 2;
        way.Set({std::clamp(way.End.x + delta.x * kDragMoveCorrection, -limit, limit), way.End.y,
                 std::clamp(way.End.z + delta.y * kDragMoveCorrection, -limit, limit)},
                InteractiveLerp::kAtOnce);
    } else if (editor.moves->IsMoving()) {
        // Unlike a tap, a drag over no block is ignored, and the facility stays at its last place.
        if (const auto* block = BlockForMoved(position))
            editor.moves->MoveTo(block);
    }
}

void FacilityGestures::OnScreenDragEnd() {
    // Without this the next pinch would be measured against the fingers of the last one, and the
    // view would jump.
    lastPinchedDistance_ = lastPinchedAngle_ = 0;
}

// ---- Looking at it

void FacilityGestures::TurnBy(float degrees) {
    auto& way = Editor().stage->GroundTargetRotationLerp;
    // Adds to the target, not to the angle of the moment, so that steps in quick succession add
    // up.
    way.Set(way.End + Vector3(0, degrees, 0), InteractiveLerp::kAtOnce);
}
void FacilityGestures::RaiseBy(float height) {
    auto& way = Editor().stage->CameraTargetPositionLerp;
    way.Set(
        {way.End.x, std::clamp(way.End.y + height, FacilityStage::YCameraUnderLimit, FacilityStage::YCameraUpperLimit),
         way.End.z},
        InteractiveLerp::kAtOnce);
}

void FacilityGestures::OnDraggedMouseRightButton(SceneObject* start, SceneObject*, Vector2 delta) {
    constexpr float kDragRotationYCorrection = 0.5f, kDragZoomCorrection = 0.05f;  // a pixel
    if (!IsFocusing(start))
        return;
    auto& config = Config::GetGameConfig();
    // The settings are read at each drag, so a change of them counts from the next one.
    // Unreversed, a delta of 10 in x turns by -5 degrees, and 10 in y changes the height by -0.5.
    TurnBy(delta.x * (config.IsReverseCameraOperationLR.value() ? 1.0f : -1.0f) * kDragRotationYCorrection);
    RaiseBy(delta.y * (config.IsReverseCameraOperationUD.value() ? 1.0f : -1.0f) * kDragZoomCorrection);
}
void FacilityGestures::OnScreenScrolled(SceneObject* touched, float amount) {
    constexpr float kScrollFovCorrection = 4;
    if (!IsFocusing(touched))
        return;
    auto& way = Editor().stage->CameraTargetFovLerp;
    // The lerp works on vectors, and the field of view sits in x. Scrolling by 1 narrows it by 4,
    // within the limits.
    way.Set({std::clamp(way.End.x - amount * kScrollFovCorrection, FacilityStage::FovUnderLimit,
                        FacilityStage::FovUpperLimit),
             0, 0},
            InteractiveLerp::kAtOnce);
}
// The first moment of a pinch is what the next one is measured by.
void FacilityGestures::OnPinched(SceneObject* start, Vector2 first, Vector2 second) {
    constexpr float kPinchedMoveCorrection = 0.05f;  // a pixel
    if (!IsFocusing(start))
        return;
    const Vector2 apart = first - second;
    const float angle = -std::atan2(apart.y, apart.x) * Maths::kRadiansToDegrees, distance = apart.Length();
    // The angle jumps at half a turn, so the difference is brought back between -180 and 180: from
    // 179 to -179 it is -358, which becomes a turn of 2 degrees.
    if (const float before = std::exchange(lastPinchedAngle_, angle); before != 0)
        TurnBy(std::remainder(angle - before, 360.0f));
    // Fingers that go from 200 to 220 pixels apart raise the camera by 1.
    if (const float before = std::exchange(lastPinchedDistance_, distance); before != 0)
        RaiseBy((distance - before) * kPinchedMoveCorrection);
}
