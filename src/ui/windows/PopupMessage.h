#pragma once
#include "core/assets/ResourcesManager.h"
#include "engine/Animation.h"

class Label;
class RectWidget;

// Comes, says something, and goes by itself.
class PopupMessage : public NorwendBehaviour {
public:
    Bound<Animation> anim{"anim"};
    Bound<Label> label{"label"};
    Bound<RectWidget> band{"band"};

protected:
    void Play(const std::string& text);
    // Makes one under the parent as soon as its template is loaded, and hands it over.
    template <class T, class F>
    static void Create(SceneObject& parent, Game::NewResources::ResourceID id, F setup) {
        Game::NewResources::ResourcesManager::GetInstance().DataLoad(
            id, Callback<Shared<Prefab>>(&parent, [&parent, setup](Shared<Prefab> popup) {
                if (auto* made = popup ? popup->Make(parent).template Find<T>() : nullptr)
                    setup(*made);
            }));
    }

private:
    void OnWake() override;
    void OnFrame() override;
    void OnHidden() override;
    void FindRoom();
    bool hasPlayed_ = false;
};
