#include "Scene.h"

#include <algorithm>

#include "OverWorld.h"
#include "SceneGuard.h"

Scene* currentScene;

Clock& Time::GetClock() {
    return currentScene->GetClock();
}

Scene::Scene() {
    currentScene = this;
    root_ = new SceneObject(*this, "Root", nullptr);
}

Scene::~Scene() {
    root_->Remove();
    for (auto* object : deadObjects_)
        delete object;
    for (auto* component : deadComponents_)
        delete component;
    delete root_;
    for (std::size_t i = 0; i < routines_.size(); ++i)
        delete routines_[i];
    if (currentScene == this)
        currentScene = nullptr;
}

static SceneObject* FindActive(const SceneObject& above, std::string_view name) {
    for (auto* child : above.Children()) {
        if (!child->IsActive())
            continue;
        if (child->name == name)
            return child;
        if (auto* found = FindActive(*child, name))
            return found;
    }
    return nullptr;
}

SceneObject* Scene::FindObject(std::string_view name) const {
    return FindActive(*root_, name);
}

void Scene::Frame(float seconds) {
    ++clock_.frame;
    if (clock_.fixedRate > 0)
        seconds = 1 / static_cast<float>(clock_.fixedRate);
    clock_.unscaledDelta = seconds;
    clock_.unscaledNow += seconds;
    clock_.delta = seconds * clock_.scale;
    clock_.now += clock_.delta;
    clock_.smoothDelta = clock_.frame == 1 ? clock_.delta : clock_.smoothDelta * 0.8f + clock_.delta * 0.2f;

    onInput.Raise();
    RunPhysics();
    RunFirstFrames();
    StepComponents(frames_, &Component::frameIndex_, "OnFrame", &Component::OnFrame);
    RunRoutines(false);
    onAnimation.Raise();
    StepComponents(lates_, &Component::lateIndex_, "OnLateFrame", &Component::OnLateFrame);
    if (auto* marks = root_->Find<OverWorld>())
        marks->onPlace_.Raise();
    onScreen.Raise();
    RunRoutines(true);
    if (std::exchange(loadRequested_, false))
        LoadRequested();
    DestroyDoomed();
}

void Scene::StepComponents(ComponentList& list, int Component::*index, const char* callback,
                           void (Component::*call)()) {
    std::size_t kept = 0;  // closes the gaps that hidden components left
    for (auto* component : list)
        if (component) {
            component->*index = static_cast<int>(kept);
            list[kept++] = component;
        }
    list.resize(kept);
    for (std::size_t i = 0; i < kept; ++i)
        if (auto* component = list[i])
            Guard(callback, *component, [&] { (component->*call)(); });
}

void Scene::RunPhysics() {
    constexpr int kMostSteps = 10;  // a long frame slows the physics down instead of piling up steps
    for (int i = 0; i < kMostSteps && clock_.physicsNow + clock_.physicsStep <= clock_.now; ++i) {
        clock_.physicsNow += clock_.physicsStep;
        StepComponents(physics_, &Component::physicsIndex_, "OnPhysicsStep", &Component::OnPhysicsStep);
        onPhysics.Raise();
    }
    clock_.physicsNow = std::max(clock_.physicsNow, clock_.now - clock_.physicsStep);
}

void Scene::RunFirstFrames() {
    for (std::size_t i = 0; i < firsts_.size(); ++i)  // grows meanwhile
        if (auto* component = firsts_[i].Get()) {
            if (component->shown_)
                Guard("OnFirstFrame", *component, [&] { component->OnFirstFrame(); });
            else
                component->started_ = false;  // when it is shown again
        }
    firsts_.clear();
}

void Scene::RunRoutines(bool endOfFrame) {
    std::size_t kept = 0;
    for (auto* routine : routines_)
        if (routine) {
            routine->index_ = static_cast<int>(kept);
            routines_[kept++] = routine;
        }
    routines_.resize(kept);
    for (std::size_t i = 0; i < kept; ++i)
        if (auto* routine = routines_[i]; routine && !routine->held_ &&
                                          (routine->wait_.kind == RoutineWait::kEndOfFrame) == endOfFrame &&
                                          routine->IsDue())
            routine->Step();
}

void Scene::DestroyDoomed() {
    for (std::size_t i = 0; i < doomedObjects_.size(); ++i)  // both grow meanwhile
        if (auto* object = doomedObjects_[i].Get())
            object->DestroyNow();
    doomedObjects_.clear();
    for (std::size_t i = 0; i < doomedComponents_.size(); ++i)
        if (auto* component = doomedComponents_[i].Get()) {
            component->Remove();
            std::erase(component->GetObject().components_, component);
            deadComponents_.push_back(component);
        }
    doomedComponents_.clear();
    for (auto* component : std::exchange(deadComponents_, {}))
        delete component;
    for (auto* object : std::exchange(deadObjects_, {}))
        delete object;
}

void Scene::RegisterLoader(std::string name, std::function<void(SceneObject&)> build) {
    std::erase_if(loaders_, [&](const auto& loader) { return loader.first == name; });
    loaders_.emplace_back(std::move(name), std::move(build));
}

void Scene::Load(std::string name) {
    requestedName_ = std::move(name);
    loadRequested_ = true;
}

void Scene::LoadRequested() {
    const auto old = root_->Children();
    for (auto* object : old)
        if (!object->persistent_)
            object->DestroyNow();
    loadedName_ = requestedName_;
    for (const auto& [name, build] : loaders_)
        if (name == loadedName_) {
            try {
                build(*root_);
            } catch (...) {
                Log::Caught("scene " + name);
            }
            break;
        }
    onLoaded.Raise(loadedName_);
}

void Scene::PauseApp(bool paused) {
    for (auto* component : FindAll<Component>())
        if (component->IsAwake())
            Guard("OnAppPause", *component, [&] { component->OnAppPause(paused); });
}

void Scene::QuitApp() {
    if (std::exchange(quit_, true))
        return;
    for (auto* component : FindAll<Component>())
        if (component->IsAwake())
            Guard("OnAppQuit", *component, [&] { component->OnAppQuit(); });
}
