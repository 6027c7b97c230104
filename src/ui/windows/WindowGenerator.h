#pragma once
#include <optional>

#include "WaitUIControl.h"
#include "core/assets/ResourcesManager.h"

class WindowBase;

// Makes one window, or one part of the interface, out of its template and hands it over, closed.
class WindowGenerator : public WaitUIControl {
public:
    using WindowIndex = Game::NewResources::WindowIndex;
    using PartID = Game::NewResources::ResourceID;

    WindowGenerator();

    std::optional<WindowIndex> CreateWindowIndex;
    std::optional<PartID> ResourceID;
    Callback<WindowBase&> CreateAction;  // whoever waits for it adds to this
    Callback<SceneObject&> CreateActionResource;
    Ref<SceneObject> CreateUIParent;

    // Those that are still at work.
    static Ref<WindowGenerator> FindGenerator(WindowIndex index);
    static Ref<WindowGenerator> FindGenerator(PartID resource_id);
    static void DeleteGenerator(WindowIndex index);

    // A part of the interface under its parent. Asked again while the first one loads, it does nothing.
    template <class T>
    static void CreateWindowResource(const Callback<T&>& action, PartID resouce_id, SceneObject& component_parent,
                                     SceneObject& create_ui_parent) {
        CreatePart(resouce_id, component_parent, create_ui_parent,
                   Callback<SceneObject&>(&component_parent, [action](SceneObject& part) {
                       if (auto* component = part.Find<T>())
                           action(*component);
                   }));
    }
    // `get_action` with the instance, which is made first, and given to `create_action`, when there is none.
    template <class T>
    static void WindowResourceAction(const Callback<T&>& create_action, const Callback<T&>& get_action, Ref<T> instance,
                                     PartID id, SceneObject& component_parent, SceneObject& create_ui_parent) {
        if (instance) {
            get_action(*instance);
            return;
        }
        Callback<T&> both = create_action;
        CreateWindowResource<T>(both += get_action, id, component_parent, create_ui_parent);
    }
    template <class T>
    static void WindowResourceAction(const Callback<T&>& create_action, const Callback<T&>& get_action, Ref<T> instance,
                                     PartID id, SceneObject& parent) {
        WindowResourceAction<T>(create_action, get_action, instance, id, parent, parent);
    }

private:
    static void CreatePart(PartID id, SceneObject& host, SceneObject& parent, const Callback<SceneObject&>& action);
    Routine Load() override;
    bool IsAwaited() const override;
    SceneObject* Create();
    void OnLoaded(Shared<Prefab> loaded);

    Shared<Prefab> template_;
    Ref<SceneObject> made_;  // not yet handed over
    Game::NewResources::LoadHandle<Prefab> loadNotification_;
};
