#include "WindowGenerator.h"

#include "PlainWindow.h"
#include "WindowBase.h"
#include "core/constants/WindowTag.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "engine/Until.h"

using Game::NewResources::EntryOf;
using Game::NewResources::LoadNotification;
using Game::NewResources::ResourcesManager;

COMPONENT(WindowGenerator);

static std::vector<Ref<WindowGenerator>> all;

template <class F>
static Ref<WindowGenerator> Find(F matches) {
    for (const auto& generator : all)
        if (generator && generator->IsEnabled() && matches(*generator))
            return generator;
    return nullptr;
}

WindowGenerator::WindowGenerator() {
    std::erase(all, nullptr);
    all.emplace_back(this);
}

Ref<WindowGenerator> WindowGenerator::FindGenerator(WindowIndex index) {
    return Find([index](const WindowGenerator& generator) { return generator.CreateWindowIndex == index; });
}

Ref<WindowGenerator> WindowGenerator::FindGenerator(PartID resource_id) {
    return Find([resource_id](const WindowGenerator& generator) { return generator.ResourceID == resource_id; });
}

void WindowGenerator::DeleteGenerator(WindowIndex index) {
    if (const auto generator = FindGenerator(index)) {
        if (generator->made_)
            generator->made_->Destroy();
        generator->DestroyThis();
    }
}

void WindowGenerator::CreatePart(PartID id, SceneObject& host, SceneObject& parent,
                                 const Callback<SceneObject&>& action) {
    if (FindGenerator(id))
        return;
    auto& generator = host.Add<WindowGenerator>();
    generator.ResourceID = id;
    generator.CreateUIParent = parent;
    generator.CreateActionResource = action;
    generator.LoadStart();
}

void WindowGenerator::OnLoaded(Shared<Prefab> loaded) {
    template_ = std::move(loaded);
}

bool WindowGenerator::IsAwaited() const {
    return !CreateWindowIndex || !(EntryOf(*CreateWindowIndex).tags & WindowTag::Notification);
}

Routine WindowGenerator::Load() {
    loadNotification_ = Shared<LoadNotification<Prefab>>::Make();
    loadNotification_->OnResult = {this, &WindowGenerator::OnLoaded};
    if (CreateWindowIndex)
        ResourcesManager::GetInstance().DataLoad(*CreateWindowIndex, loadNotification_);
    else if (ResourceID)
        ResourcesManager::GetInstance().DataLoad(*ResourceID, loadNotification_);
    co_await Until([&] { return !loadNotification_->IsLoading(); });
    made_ = Create();
    if (!made_)
        co_return;
    co_await NextFrame();
    const auto made = std::exchange(made_, nullptr);
    if (!made)
        co_return;
    if (CreateWindowIndex)
        CreateAction(made->Get<WindowBase>());
    else
        CreateActionResource(*made);
}

SceneObject* WindowGenerator::Create() {
    auto& parent = CreateUIParent ? *CreateUIParent : GetScene().Root();
    if (!CreateWindowIndex)
        return template_ ? &template_->Make(parent, false) : nullptr;
    const auto& entry = EntryOf(*CreateWindowIndex);
    if (!template_ && *entry.path)
        return nullptr;
    // A few windows have no template at all; whoever asks for them gets an answer, too.
    auto& object =
        template_ ? template_->Make(parent, false) : Build<PlainWindow>(parent, entry.name, false).GetObject();
    object.Require<WindowBase>().ThisWindowIndex = CreateWindowIndex;
    return &object;
}
