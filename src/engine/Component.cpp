#include "Component.h"

#include "Construction.h"
#include "Scene.h"
#include "SceneGuard.h"
#include "ShortAbsence.h"

Component::Component() {
    auto* construction = Construction::now;
    if (!construction || construction->made)
        throw std::logic_error("components are made by SceneObject::Add");
    object_ = construction->object;
    type_ = construction->type;
    construction->Began(*this);
}

Component::~Component() = default;

Scene& Component::GetScene() const {
    return object_->GetScene();
}

void Component::SetEnabled(bool on) {
    enabled_ = on;
    UpdateShown();
}

void Component::Wake() {
    if (awake_ || dead_)
        return;
    awake_ = true;
    Guard("OnWake", *this, [this] { OnWake(); });
}

void Component::UpdateShown() {
    if (object_->IsActiveInHierarchy())
        Wake();
    const bool active = !dead_ && object_->IsActiveInHierarchy();
    if (!active)
        StopRoutines();
    const bool show = active && enabled_ && awake_;
    if (!show && !ShortAbsence::IsOf(object_))
        following_.End();
    if (show == shown_)
        return;
    shown_ = show;
    if (show) {
        EnterFrameLoop();
        Guard("OnShown", *this, [this] { OnShown(); });
    } else {
        LeaveFrameLoop();
        Guard("OnHidden", *this, [this] { OnHidden(); });
    }
}

static void Enter(std::vector<Component*>& list, int& index, Component* component) {
    index = static_cast<int>(list.size());
    list.push_back(component);
}

static void Leave(std::vector<Component*>& list, int& index) {
    if (index >= 0)
        list[static_cast<std::size_t>(std::exchange(index, -1))] = nullptr;
}

void Component::EnterFrameLoop() {
    Scene& scene = GetScene();
    const unsigned callbacks = type_->callbacks;
    if (!std::exchange(started_, true) && callbacks & kFirstFrame)
        scene.firsts_.push_back(this);
    if (callbacks & kFrame)
        Enter(scene.frames_, frameIndex_, this);
    if (callbacks & kLateFrame)
        Enter(scene.lates_, lateIndex_, this);
    if (callbacks & kPhysicsStep)
        Enter(scene.physics_, physicsIndex_, this);
}

void Component::LeaveFrameLoop() {
    Scene& scene = GetScene();
    Leave(scene.frames_, frameIndex_);
    Leave(scene.lates_, lateIndex_);
    Leave(scene.physics_, physicsIndex_);
}

void Component::Remove() {
    if (std::exchange(dead_, true))
        return;
    UpdateShown();
    following_.End();
    if (awake_)
        Guard("OnRemoved", *this, [this] { OnRemoved(); });
    EndLife();
}

void Component::Destroy() {
    GetScene().doomedComponents_.push_back(this);
}

RoutineHandle Component::Start(Routine routine) {
    if (dead_ || !object_->IsActiveInHierarchy())
        return {};
    auto* root = new RoutineRoot(GetScene(), this, routine.Release());
    const auto handle = root->GetHandle();
    root->Step();
    return handle;
}

void Component::StopRoutines() {
    for (auto* routine = routines_; routine;)
        if (routine->stopped_) {
            routine = routine->next_;
        } else {
            routine->Stop();
            routine = routines_;
        }
}

// Layouts ask thousands of times: most members differ in their first letter.
static bool Bears(const Member& member, std::string_view fullName) {
    if (member.group)
        return member.FullName() == fullName;
    const char* letter = member.name;
    for (const char wanted : fullName)
        if (*letter++ != wanted)
            return false;
    return !*letter;
}
Member* Component::FindMember(std::string_view fullName) const {
    for (auto* member = members_; member; member = member->next)
        if (Bears(*member, fullName))
            return member;
    return nullptr;
}

const Handler* Component::FindHandler(std::string_view name) const {
    for (auto* member = members_; member; member = member->next)
        if (member->kind == Member::kHandler && Bears(*member, name))
            return static_cast<Handler*>(member);
    return nullptr;
}
