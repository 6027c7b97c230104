#pragma once
#include "engine/SceneObject.h"
#include "engine/Tween.h"
#include "ui/widgets/UIUtility.h"

class ActionController;
class Collider;
class UIModelView;
class UINorwendObjectPartsInfo;

// Something that stands in the view of an editor: an object of its own in the view, the loaded model below it, and
// perhaps a balloon over it. It stands where its owner puts it, or at an anchor of the ground.
class PlacedModel : public Tracked {
public:
    explicit PlacedModel(std::string name, std::string anchor = "")
        : name_(std::move(name)), anchor_(std::move(anchor)) {}
    PlacedModel(const PlacedModel&) = delete;
    virtual ~PlacedModel() { Delete(); }

    SceneObject& MakeRoot(UIModelView& view);                         // unless it is there
    virtual void OnLoadModel(UIModelView& view, SceneObject& model);  // in place of the one before
    void OnLoadGround(const SceneObject& ground);
    virtual void HangBalloon(UINorwendObjectPartsInfo& balloon, UIModelView& view);
    template <class Balloon>
    Balloon& MakeBalloon(ObjectOrNull parent, Template<Balloon>& original, UIModelView& view) {
        Balloon& balloon = *UIUtility::Instantiate(parent, original);
        balloon.GetObject().SetActive(true);
        HangBalloon(balloon, view);
        return balloon;
    }
    void Show(bool isShown);  // as soon as a ground has its anchor
    void DeleteModel();
    virtual void Delete();  // all of it

    bool HasModel() const { return static_cast<bool>(Model); }
    bool IsSameObject(const Collider* touched) const;
    void RequestAction(std::uint32_t action);  // nothing where it plays already
    void PlaySelectTween(const TweenScale& like);

    Ref<SceneObject> Root, Model;
    Ref<ActionController> ActionCtrl;

private:
    void StandAtAnchor();

    const std::string name_, anchor_;
    Ref<SceneObject> attachTransform_;
    Ref<UINorwendObjectPartsInfo> balloon_;
};
