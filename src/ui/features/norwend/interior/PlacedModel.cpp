/*
 * Keeps a root object in a view, with a replaceable model below it, and puts the root at an anchor
 * of the ground if one is named. Model and ground may arrive in either order: both loading methods
 * end in StandAtAnchor, which does nothing until there is a root and an anchor. The root outlives
 * a change of model, so the balloon and the test for taps, which go by the root, needn't be
 * renewed.
 */
#include "PlacedModel.h"

#include "UINorwendObjectPartsInfo.h"
#include "characters/actions/ActionController.h"
#include "core/SceneObjectExtensions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "ui/widgets/UIModelView.h"

SceneObject& PlacedModel::MakeRoot(UIModelView& view) {
    if (!Root) {
        Root = view.ModelRoot->AddChild(name_);
        view.AddModel(*Root);
    }
    return *Root;
}

void PlacedModel::OnLoadModel(UIModelView& view, SceneObject& model) {
    DeleteModel();
    SceneObject& root = MakeRoot(view);
    Model = model;
    model.SetParent(root, false);
    model.SetLocalPosition({});
    model.SetLocalAngles({});
    SceneObjectExtensions::SetCharacterLayerRecursively(model, root.layer);
    ActionCtrl = model.Find<ActionController>();
    StandAtAnchor();
}

void PlacedModel::OnLoadGround(const SceneObject& ground) {
    // A ground without this anchor leaves the former reference as it is.
    if (SceneObject* anchor = anchor_.empty() ? nullptr : ground.FindChild(anchor_))
        attachTransform_ = anchor;
    StandAtAnchor();
}
void PlacedModel::Show(bool isShown) {
    UIUtility::SetActive(Root, isShown && (anchor_.empty() || !attachTransform_.WasNeverSet()));
}
// Until a ground has one it isn't seen.
void PlacedModel::StandAtAnchor() {
    if (anchor_.empty() || !Root)
        return;
    Root->SetActive(!attachTransform_.WasNeverSet());
    // There was an anchor, but it went with its ground. The root stays visible where it last stood
    // until the next ground is loaded.
    if (!attachTransform_)
        return;
    Root->SetPosition(attachTransform_->Position());
    Root->SetRotation(attachTransform_->Rotation());
}

void PlacedModel::HangBalloon(UINorwendObjectPartsInfo& balloon, UIModelView& view) {
    UIUtility::DeleteObject(balloon_);
    balloon_ = balloon;
    // The root is taken as it is now, so MakeRoot has to come first.
    balloon.TargetObject = Root;
    balloon.TargetCamera = view.GetCamera();
}

void PlacedModel::DeleteModel() {
    UIUtility::DeleteObject(std::exchange(Model, nullptr));
    ActionCtrl = nullptr;
}
void PlacedModel::Delete() {
    DeleteModel();
    UIUtility::DeleteObject(std::exchange(balloon_, nullptr));
    UIUtility::DeleteObject(std::exchange(Root, nullptr));
}

bool PlacedModel::IsSameObject(const Collider* touched) const {
    return touched && Root && touched->GetObject().IsBelow(*Root);
}

void PlacedModel::RequestAction(std::uint32_t action) {
    if (ActionCtrl && !ActionCtrl->IsNowPlayingAction(action))
        ActionCtrl->StartAction(action);
}

void PlacedModel::PlaySelectTween(const TweenScale& like) {
    if (!Model)
        return;
    auto& tween = Model->Require<TweenScale>();
    tween.CopySettings(like);
    tween.from = like.from.Get();
    tween.to = like.to.Get();
    tween.PlayForward();
    // A second tap during the movement starts it from the beginning again.
    tween.ResetToBeginning();
}
