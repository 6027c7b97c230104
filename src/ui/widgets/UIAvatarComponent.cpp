/*
 * Loads a character into a view of its own and shows it through a Viewport. The Build methods hand
 * Load a callback; Prepare removes the former avatar, takes a new view with its camera off and
 * readies the loader, and then the callback starts the loading. The loader answers through
 * OnLoaded, which leads to ShowModel, for a boss only after LoadBossParts has waited for the
 * parts. load_ keeps the callback until the model is shown, so that OnShown can start it again. A
 * model that arrives when View or BuildedAvatarModel is gone is destroyed.
 */
#include "UIAvatarComponent.h"

#include "characters/parts/CharaMaterialControl.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/ShortAbsence.h"
#include "engine/Until.h"
#include "engine/Viewport.h"
#include "masterdata/FieldNpcPartsData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIModelTransformComponent.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/widgets/UIScreenInputWidget.h"
#include "ui/windows/WindowBase.h"

using namespace Norwend::Zoz;

COMPONENT(UIAvatarComponent);

void UIAvatarComponent::OnDefaultBuild() {
    auto& touched = GetObject().Require<UIScreenInputWidget>();
    touched.SetSize(400, 400);
    GetObject().Require<HitBox>();
    GetObject().AddChild("Viewport").Add<Viewport>().SetSize(400, 400);
}

void UIAvatarComponent::OnShown() {
    if (View)
        View->GetObject().SetActive(true);
    // A copy is run because ShowModel empties load_, which would otherwise happen to a callback
    // still at work if the model came at once.
    const Callback<> load = load_;
    load();
}

// Nothing arrives while it is hidden. Where that is only for a moment, the model is loaded again afterwards.
void UIAvatarComponent::OnHidden() {
    if (!ShortAbsence::IsOf(&GetObject()))
        load_ = {};
    // With no load left to repeat, a description without a model would wait for ever; dropping it
    // also makes OnLoaded destroy a latecomer.
    if (!load_ && BuildedAvatarModel && !BuildedAvatarModel->Model)
        BuildedAvatarModel.reset();
    // bossBody_ is emptied before the body goes, so LoadBossParts finds that its boss is no longer
    // wanted and ends.
    if (const auto body = std::exchange(bossBody_, nullptr))
        body->Destroy();  // with the parts that it has got
    if (View)
        View->GetObject().SetActive(false);
}

// ---- Building

bool UIAvatarComponent::Prepare(const UIAvatarModel& model, bool resetCam) {
    constexpr std::uint32_t kFirstObjectId = 0x80000010;
    const auto manager = UIModelViewManager::GetInstance();
    if (!manager)
        return false;
    if (!loader)
        loader.Set(&GetObject().Require<UIModelLoader>().GetObject());
    resetCam_ = resetCam;
    // A description may still hold the model of an earlier build; that one goes before its
    // successor is loaded.
    if (model.Model)
        model.Model->Destroy();
    UnloadAvatar();
    View = manager->ModelViewRoot().AddUIModelView();
    if (!View)
        return false;
    auto& camera = *View->GetCamera();
    // The camera stays off until ShowModel has a whole model to show.
    camera.SetEnabled(false);
    camera.GetObject().SetRotation({});
    if (auto* viewport = GetObject().FindBelow<Viewport>(true))
        viewport->sourceCamera.Set(&camera.GetObject());
    Refresh();
    View->AddCharacterRootController();
    BuildedAvatarModel = model;
    // An empty Model marks the avatar as still on its way, which OnHidden relies on.
    BuildedAvatarModel->Model = nullptr;
    loader->Initialize(kFirstObjectId, {this, &UIAvatarComponent::OnLoaded});
    return true;
}

void UIAvatarComponent::Load(const UIAvatarModel& model, bool resetCam, const Callback<>& load) {
    if (!Prepare(model, resetCam))
        return;
    // Set only after Prepare, whose UnloadAvatar empties load_.
    load_ = load;
    load();
}

void UIAvatarComponent::BuildPlayer(const UIAvatarModel& model, const Clothes& clothes, bool resetCam,
                                    UIModelLoader::Look look) {
    // The callback below captures model and look by value, because OnShown may run it again long
    // after the caller's arguments are gone.
    look.avatar = model.Avatar;
    look.costumeCode = clothes.costumeCode;
    look.isHideWeponLeft = clothes.isHideWeponLeft;
    look.isHideWeponRight = clothes.isHideWeponRight;
    look.options.addActionPath = model.AddActionPath;
    look.options.isSilhouette = model.IsSilhouette;
    Load(model, resetCam, {this, [=, this] {
                               const auto gender = static_cast<std::uint32_t>(model.Gender());
                               loader->LoadAvatar(model.Index, model.CharacterCode, gender, look);
                           }});
}

void UIAvatarComponent::BuildAvatar(const UIAvatarModel& model, const Clothes& clothes, bool resetCam) {
    BuildPlayer(model, clothes, resetCam, {.weapons = model.Weapons});
}
void UIAvatarComponent::BuildLibraryAvatar(const UIAvatarModel& model, Ref<WindowBase> detailWindow,
                                           const Clothes& clothes, bool resetCam) {
    BuildPlayer(model, clothes, resetCam, {.weapons = model.Weapons, .options = {.detailWindow = detailWindow}});
}
// Passes an empty look, so the weapons listed in the model are not handed to the loader.
void UIAvatarComponent::BuildEventBonusCharacter(const UIAvatarModel& model, const Clothes& clothes, bool resetCam) {
    BuildPlayer(model, clothes, resetCam, {});
}
void UIAvatarComponent::BuildFittingCoatumeAvatar(const UIAvatarModel& model, const Clothes& clothes, bool resetCam) {
    // A costume that belongs to no known person gives the variation code 0.
    const auto person = PersonTableHelper::GetPersonDataByCostumeCode(clothes.costumeCode);
    BuildPlayer(model, clothes, resetCam,
                {.weapons = model.Weapons, .options = {.variationPersonCode = person ? person->code : 0}});
}

void UIAvatarComponent::BuildNpcCharacter(const UIAvatarModel& model) {
    Load(model, true, {this, [=, this] {
                           const auto code = static_cast<std::uint32_t>(model.CharacterCode);
                           loader->LoadFieldNpc(model.Index, code, model.AddActionPath, false);
                       }});
}
void UIAvatarComponent::BuildLibraryBossCharacter(const UIAvatarModel& model, Ref<WindowBase> detailWindow) {
    Load(model, true, {this, [=, this] {
                           const auto code = static_cast<std::uint32_t>(model.CharacterCode);
                           // OnBossRoot must have run before OnLoaded gets the same object, since
                           // OnLoaded knows a boss's body only by bossBody_.
                           loader->LoadBossRootObjectCallback(model.Index, code, model.AddActionPath,
                                                              {this, &UIAvatarComponent::OnBossRoot}, detailWindow);
                       }});
}

void UIAvatarComponent::UnloadAvatar() {
    // Emptied before the early return below, so that a later OnShown does not bring this avatar
    // back even when there is no view to remove.
    load_ = {};
    if (loader)
        loader->Clear();
    const auto manager = UIModelViewManager::GetInstance();
    if (!View || !manager)
        return;
    bossBody_ = nullptr;
    manager->ModelViewRoot().RemoveUIModelView(*View);
    View = nullptr;
    BuildedAvatarModel.reset();
}

// ---- The model is there

void UIAvatarComponent::OnLoaded(std::uint32_t index, SceneObject* model, Component* motionController) {
    // Parts carry an index after the boss's own: with a boss at 0, the model that arrives as 1 is
    // a part. Without a waiting body it has nothing to hang on and is destroyed.
    const bool isPart = BuildedAvatarModel && index != BuildedAvatarModel->Index;
    if (!View || !BuildedAvatarModel || (isPart && !bossBody_))
        return model->Destroy();
    View->AddModel(*model);
    if (auto* material = model->FindBelow<CharaMaterialControl>(true))
        material->charaMaterialControlType = CharaMaterialControlType::UI;
    // A part joins the body, the body sends for its parts, and a plain character is shown at once.
    if (isPart)
        model->SetParent(*bossBody_);
    else if (bossBody_ == model)
        Start(LoadBossParts(motionController));
    else
        ShowModel(*model, motionController);
}

void UIAvatarComponent::ShowModel(SceneObject& model, Ref<Component> motionController) {
    load_ = {};
    View->GetCamera()->SetEnabled(true);
    BuildedAvatarModel->Model = model;
    BuildedAvatarModel->MotionController = motionController;
    // Either callback may unload this avatar or build another. After each, the model must
    // therefore still exist and still be the recorded one, or the next steps would use a view that
    // is gone.
    const Ref<SceneObject> loaded = model;
    const auto isShown = [&] { return loaded && BuildedAvatarModel && BuildedAvatarModel->Model == loaded; };
    CallOnce(OnAvatarLoaded);
    if (!isShown())
        return;  // somebody has thought better of it
    InputWidgetSetting(model);
    CallOnce(OnAvatarSetup);
    if (!isShown())
        return;
    model.SetActive(true);
}

// Nobody sees it before it is whole.
Routine UIAvatarComponent::LoadBossParts(Ref<Component> motionController) {
    // The body and the description are copied because the members may change while this routine
    // waits.
    const auto body = bossBody_;
    const auto boss = *BuildedAvatarModel;
    const auto parts = Tables().PartialData->FieldNpcPartsTable.Find(static_cast<std::uint32_t>(boss.CharacterCode));
    // Parts are numbered on from the boss: index 0 with three parts gives 1, 2 and 3, and the loop
    // below waits for each of them. Without parts it does not wait at all.
    std::uint32_t last = boss.Index;
    for (const auto& part : parts)
        loader->LoadLibraryBossParts(++last, part.npctable_code, boss.AddActionPath, *body);
    for (std::uint32_t index = boss.Index + 1; index <= last; ++index)
        co_await Until([&] { return !loader->IsLoading(index); });
    // While it waited, the body may have been destroyed or another boss may have taken its place.
    if (!body || body != bossBody_)
        co_return;
    // From here the body belongs to the shown avatar, so OnHidden no longer destroys it.
    bossBody_ = nullptr;
    ShowModel(*body, motionController);
}

// ---- The camera

void UIAvatarComponent::OnLateFrame() {
    if (Display::IsUpright() != isUpright_)  // the screen has been turned
        Refresh();
}
void UIAvatarComponent::Refresh() {
    // Noted even without a view, or OnLateFrame would call this each frame; Prepare calls it again
    // once there is a camera.
    isUpright_ = Display::IsUpright();
    if (!View)
        return;
    auto& camera = *View->GetCamera();
    camera.part = isUpright_ && uprightViewportRect->width > 0 ? uprightViewportRect : cameraViewportRect;
    // A shift of (1, 0) gives a lens shift of (0.5, 0).
    if (cameraShift.Get() != Vector2())
        camera.lensShift = cameraShift.Get() / 2;
}
void UIAvatarComponent::UpdateViewportRect(const Rect& rect) {
    cameraViewportRect = rect;
    Refresh();
}
void UIAvatarComponent::UpdateCameraShift(Vector2 shift) {
    cameraShift = shift;
    Refresh();
}

// ---- The player's fingers

// The touched widget tells the components beside it by itself.
void UIAvatarComponent::InputWidgetSetting(SceneObject& model) {
    // Without a widget to touch, the model is shown but cannot be turned.
    if (!GetObject().Find<UIScreenInputWidget>())
        return;
    transform_ = GetObject().Require<UIModelTransformComponent>();
    transform_->SetUp(model, *View->GetCamera(), resetCam_);
    transform_->FreezeRotationY = true;
    if (BuildedAvatarModel->PersonData)
        transform_->SetVerticalMovableRange(*BuildedAvatarModel->PersonData);
    // ActiveInput may have been called before the model came; its wish is kept in isInputWanted_
    // and takes effect here.
    transform_->SetInputActive(isInputWanted_);
}
void UIAvatarComponent::SetFovToDefault() {
    if (transform_)
        transform_->SetFovToDefault();
}
void UIAvatarComponent::ActiveInput(bool active) {
    isInputWanted_ = active;
    if (transform_)
        transform_->SetInputActive(active);
}
