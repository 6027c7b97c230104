/*
 * Stages the scene in which a character grows: it builds the model away from everything else and
 * directs the camera, effects, actions, speech and closing label around it. Begin picks the
 * staging and the person by what is worn and starts a single routine, which Restart can replace.
 * Finish darkens the screen, tells the caller and destroys the scene. isDark_ notes that a fade in
 * is still owed, and CleanUp pays it however the scene ends. Waits for the model and the actions
 * have a time limit, and steps that need the model's root or actions test for them first.
 */
#include "GrowthScene.h"

#include "CharacterFraming.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/looks/CharacterModelData.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/enum_item_code_token.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FadeManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;
using RendererDisableFlag = CameraUtil::RendererDisableFlag;

// How many times further away the model is on an upright screen, which has room then on both sides of a beast.
static float Further() {
    // Scales both the model's position and the camera's way: a model placed 5.5 away ends up at
    // 8.8 on an upright screen and stays at 5.5 on others.
    return Display::IsUpright() ? 1.6f : 1;
}

SceneObject& GrowthScene::Place(SceneObject& scene) {
    // Reads the parent's layer, so the scene must already hang under its parent.
    UIUtility::SetLayer(scene, scene.GetParent()->layer);
    return scene;
}

// ---- Its life

void GrowthScene::OnShown() {
    Follow(Interface::onTap, &GrowthScene::OnClickScreen);
}
// What somebody wears may be another person, with a scene of its own.
void GrowthScene::Begin(const Shared<Character>& character, const Callback<>& onFinish) {
    character_ = character;
    onFinishAction_ = onFinish;
    const auto& data = OrEmpty(character->Data);
    personData = data.personData;
    // Starts from the character's own staging and person. A costume may replace either of them, a
    // worn character or monster replaces both.
    std::uint32_t code = data.buildupEffectCode;
    const std::uint64_t costume = character->CostumeCode();
    const auto token = DataUtility::ToCodeToken(costume);
    if (token == Token::costume) {
        // An override of 0 means that the costume has no staging of its own. The person is looked
        // up separately, as a costume may bring one without the other.
        if (const auto row = CostumeTableHelper::GetData(costume); row && row->overrideBuildupEffectCode)
            code = row->overrideBuildupEffectCode;
        if (const auto person = PersonTableHelper::GetPersonDataByCostumeCode(costume))
            personData = person;
    } else if (token == Token::character || token == Token::monster) {
        if (const auto worn = CharacterTableHelper::GetCharacterData(costume)) {
            code = worn->buildupEffectCode;
            personData = worn->personData;
        }
    }
    const auto row = Tables().BuildupEffectTable.Find(code);
    if (row)
        staging_ = StagingOf(*row);
    // Without a row there is nothing to play, and going straight to Finish still gives the caller
    // its callback.
    Restart(row ? Play() : Finish());
}

void GrowthScene::Restart(Routine routine) {
    // Stops the running routine first, or two of them would direct the same model and camera.
    routine_.Stop();
    routine_ = Start(std::move(routine));
}

Routine GrowthScene::Finish() {
    currentPhase = Phase::Phase_Finish;
    // Set before the wait, so that CleanUp brings the light back even if the scene is ended
    // halfway through the fade.
    isDark_ = true;
    co_await FadeManager::FadeOutAndWait();
    // Called while the screen is dark and before End fades it in, so the player doesn't see what
    // the caller changes.
    CallOnce(onFinishAction_);
    End();
}

void GrowthScene::End() {
    CleanUp();
    GetObject().Destroy();
}
void GrowthScene::CleanUp() {
    effect_.End();
    finishEffect_.End();
    interfaceEffect_.End();
    // Undoes the switch made in Appear, or that rendering would stay off after the scene.
    CameraUtil::RenderingEnabled(RendererDisableFlag::Movie, true);
    // The flag is cleared as it is read, so a second clean-up doesn't fade in again.
    if (std::exchange(isDark_, false))
        FadeManager::FadeIn();
}

// ---- The model

SceneObject* GrowthScene::ModelRoot() const {
    // Null as long as there is no view; Appear and PlayFinishEffect leave out what needs the model
    // then.
    return avatarComponent->View ? avatarComponent->View->ModelRoot.Get() : nullptr;
}
ActionController* GrowthScene::Actions() const {
    // Looked up anew at each call, since the model arrives some time after the build begins and a
    // later build may bring another.
    const auto& built = avatarComponent->BuildedAvatarModel;
    return built && built->Model ? built->Model->Find<ActionController>() : nullptr;
}

// The character is taken by value because the routine outlives the call, and because Appear passes
// the very member that is assigned here.
Routine GrowthScene::BuildModel(Shared<Character> character) {
    character_ = character;
    // Cleared before the build, or the wait below would end at once on the flag of an earlier
    // model.
    isModelReady_ = false;
    const HiddenWeapons hidden(character->Avatars, character->EquipmentIds);
    avatarComponent->GetObject().SetActive(true);
    // Set before the build starts, so a model that is ready at once isn't missed.
    avatarComponent->OnAvatarLoaded = {this, [this] { isModelReady_ = true; }};
    avatarComponent->BuildAvatar({.Index = 1,
                                  .CharacterCode = character->ItemCode,
                                  .AddActionPath = staging_.actionFile,
                                  .Avatar = character->Avatars,
                                  .Weapons = character->EquipmentIds},
                                 {.isHideWeponLeft = hidden.left, .isHideWeponRight = hidden.right}, true);
    // The wait is limited, so the scene goes on without a model that doesn't come; later steps
    // must not count on one.
    co_await Until([&] { return isModelReady_; }, kPatience);
    if (!avatarComponent->View)
        co_return;
    constexpr Vector3 kAwayFromAllOthers{0, -1000, 0};
    auto& view = avatarComponent->View->GetObject();
    view.SetPosition(view.Position() + kAwayFromAllOthers);
    auto& camera = *avatarComponent->View->GetCamera();
    // Adds the effects' layer to those the camera draws already, or effects on it would be missing
    // from the picture.
    camera.layers = camera.layers | LayerUtility::TransparentFX.Mask();
    Frame(*character);
    if (SceneObject* root = ModelRoot())
        root->SetLocalPosition(root->LocalPosition() * Further());
}
void GrowthScene::Frame(const Character& character) {
    FrameCharacter(*avatarComponent, OrEmpty(character.Data), personData);
}
// Puts persons at one distance and scales them to look as large as from their own: a
// modelViewDistance of 11 gives a scale of 0.5 at 5.5, and a view height of -2 becomes -1. Without
// a distance the scale is 1.
void GrowthScene::FrameAlike() {
    constexpr float kDistance = 5.5f;
    const auto& person = OrEmpty(personData);
    const float scale = person.modelViewDistance > 0 ? kDistance / person.modelViewDistance : 1;
    // Without a view height the model is lowered by half its scaled height: a height of 2 at
    // modelScale 1 gives -1.
    const float height =
        person.modelViewHeight != 0 ? person.modelViewHeight : person.height * person.modelScale * -0.5f;
    avatarComponent->View->ModelRoot->SetLocalPose(
        {{0, scale * height, kDistance}, Quaternion(), Vector3::One() * scale});
}

Routine GrowthScene::Appear(int effect) {
    currentPhase = Phase::Phase_Initialize;
    isDark_ = true;
    co_await FadeManager::FadeOutAndWait();
    CameraUtil::RenderingEnabled(RendererDisableFlag::Movie, false);
    SoundManager::OneShotSE(Sound::SEID::CharacterEvolution, {}, "CharacterEvolution");
    // Set before the build, so the time spent building counts towards it and the wait at the end
    // takes just what is left.
    SetTimeout(1);
    co_await BuildModel(character_);
    // Cleared together with the fade in, or CleanUp would fade in a second time.
    isDark_ = false;
    FadeManager::FadeIn();
    if (SceneObject* root = ModelRoot()) {
        constexpr std::int32_t EvolutionCharacter = 201;
        root->Require<CharacterMaterialColorController>().Add(EvolutionCharacter);
        auto& view = avatarComponent->View->GetObject();
        // An extra parent for the animated object: its scale stretches the camera's path without a
        // change to the animation itself.
        SceneObject& way = view.AddChild("CameraWay");
        way.SetLocalScale(Vector3::One() * Further());  // or it would look past the model
        cameraAnimation_ = cameraRootTemplate.Copy(way);
        cameraAnimation_->GetObject().SetActive(true);
        // From here the animation carries the camera, until ReleaseCamera hands it back to the
        // view.
        avatarComponent->View->GetCamera()->GetObject().SetParent(cameraAnimation_->GetObject());
        cameraAnimation_->Play(staging_.cameraAnim);
        effect_.Play({.id = effect, .loop = true, .position = root->Position()}, {this, &GrowthScene::TakeIntoView});
    }
    Act(staging_.actionID1);
    co_await Until([&] { return IsTimeout(); }, kPatience);
}

// Returns false and starts nothing for action 0, without a model, or if the model lacks the
// action; ActFinish waits for an action just when this is true.
bool GrowthScene::Act(std::int32_t action) {
    const auto id = static_cast<std::uint32_t>(action);
    auto* actions = Actions();
    if (!id || !actions || !actions->ExistAction(id))
        return false;
    actions->LoadMotionFromID(id);
    return actions->StartAction(id);
}

// Whoever has done what he was to do stands idle.
void GrowthScene::OnFrame() {
    if (auto* actions = Actions(); actions && actions->IsActionDone())
        actions->StartAction(ACTION_ID::F_IDLE);
}

Routine GrowthScene::ActFinish(std::uint32_t talk) {
    currentPhase = Phase::Phase_500;
    constexpr float kLongestAction = 4;
    // Keeps this step from ending too early when the action is short or missing; the last wait
    // uses up what is left.
    SetTimeout(2);
    // The speech goes by the character's own person, while personData may be that of a costume.
    if (const auto person = OrEmpty(character_->Data).personData)
        RealTimeTalkManager::Request(talk, person->series, false);
    const auto id = static_cast<std::uint32_t>(staging_.actionID2);
    // Ends when another action takes over, such as the idle one from OnFrame, when the model goes,
    // or after 4 seconds.
    if (Act(staging_.actionID2))
        co_await Until([&] { return !Actions() || !Actions()->IsNowPlayingAction(id); }, kLongestAction);
    Act(staging_.actionID3);
    co_await Until([&] { return IsTimeout(); }, kPatience);
}
Routine GrowthScene::ActAndFinish(int labelEffect) {
    constexpr float kReading = 5;
    currentPhase = Phase::Phase_400;
    ReleaseCamera();
    KickEffect(2);
    co_await Seconds(0.5f);
    co_await ActFinish(RealTimeTalkManager::LimitBreak);
    ShowLabel(labelEffect);
    // Forgets taps made during the acting, or one of them would close the label at once. A new tap
    // or 5 seconds ends the reading.
    isTap = false;
    co_await Until([&] { return isTap; }, kReading);
    co_await Finish();
}

// ---- Effects

void GrowthScene::TakeIntoView(EffectController& effect) {
    UIUtility::SetLayer(effect, LayerUtility::UiModel.Layer());
}

void GrowthScene::PlayFinishEffect(int effect) {
    currentPhase = Phase::Phase_300;
    // Without a model there is no place to play it, and the phase changes all the same.
    if (const auto* root = ModelRoot())
        finishEffect_.Play({.id = effect, .position = root->Position()},
                           {this, [this](EffectController& made) {
                                constexpr float kLarge = 3;
                                TakeIntoView(made);
                                // Multiplies the effect's own scale: one made at 2 ends up at 6.
                                made.GetObject().SetLocalScale(made.GetObject().LocalScale() * kLarge);
                            }});
}
void GrowthScene::KickEffect(int trigger) {
    // If the effect isn't there, the trigger is dropped and not kept for later.
    if (auto* effect = effect_.Get())
        effect->KickTrigger(trigger);
}
void GrowthScene::ShowLabel(int effect) {
    currentPhase = Phase::Phase_600;
    UIUtility::SetActive(finishLabel, true);
    ShowInterfaceEffect(effect);
}
void GrowthScene::ShowInterfaceEffect(int effect) {
    interfaceEffect_.PlayOnScreen({.id = effect, .loop = true, .target = GetObject()});
}

// ---- The camera

bool GrowthScene::IsCameraMoving() const {
    return cameraAnimation_ && cameraAnimation_->IsPlaying();
}
// Jumps to a moment of the camera's animation and runs on from there, or holds still at speed 0.
// Sampling at the end puts the camera in place at once and not on a later frame.
void GrowthScene::MoveCameraTo(float seconds, bool goesOn) {
    const auto state = cameraAnimation_ ? cameraAnimation_->GetState(staging_.cameraAnim) : nullptr;
    if (!state)
        return;
    cameraAnimation_->Play(staging_.cameraAnim);
    // A time past the end lands on the end: 10 seconds in an animation of 8 gives 8.
    state->time = std::min(seconds, state->Length());
    state->speed = goesOn ? 1.0f : 0.0f;
    cameraAnimation_->Sample();
}
void GrowthScene::ReleaseCamera() {
    if (!avatarComponent->View)
        return;
    auto& camera = avatarComponent->View->GetCamera()->GetObject();
    // The parent comes first because the pose below is local to it: the camera ends up at the
    // view's own origin, unturned and unscaled.
    camera.SetParent(avatarComponent->View->GetObject());
    camera.SetLocalPose({{}, {}, Vector3::One()});
}
