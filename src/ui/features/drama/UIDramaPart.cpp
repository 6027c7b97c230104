/*
 * Shows one speaker of a drama through a camera of his own and keeps his gesture, face and mouth
 * in step with the rows. Setup has to come first, since the side and the loader are used
 * throughout. Request stores the gesture and face of a row, then Speak asks DramaSpeakers for a
 * model if another one is needed. OnModel receives it and applies what was stored before it came.
 * Stand and Frame choose between a figure and a small picture of the face, and Look sets the
 * camera for either.
 */
#include "UIDramaPart.h"

#include <cmath>

#include "characters/actions/ActionController.h"
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/CharacterFaceController.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"
#include "engine/Viewport.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaTarget.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/story/DramaDataExtensions.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIModelViewManager.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::DramaTarget;

COMPONENT(UIDramaPart);

void UIDramaPart::Setup(DramaSpeakers& speakers, DramaSpeakers::CharacterLoadIndex side) {
    speakers_ = &speakers;
    side_ = side;
}

// Of his picture: its lower end is behind the balloons, also when he steps aside. Who has come nearer has both arms on
// the screen.
static constexpr float kLift = 60, kInwards = 25;

// The sign makes the same way lead outwards on both sides. Near on the left with way 0, outwards
// is -25 and x becomes 25, towards the middle. A framed picture has no offset, so stepping aside
// doesn't move it.
Vector3 UIDramaPart::PlaceAside(float way) const {
    if (isFramed_)
        return {};
    const float outwards = isNear_ ? way - kInwards : way;
    return {side_ == DramaSpeakers::LeftCharacter ? -outwards : outwards, kLift, 0};
}
// He is there at once where nobody sees him go.
void UIDramaPart::StepAside(float way) {
    constexpr float kSeconds = 0.25f;
    TweenPosition::Begin(viewport->GetObject(), isFramed_ || !IsOpen() ? 0 : kSeconds, PlaceAside(way));
}

static constexpr int kHeight = 1080;  // of what is seen of him

void UIDramaPart::Stand(bool isNear) {
    constexpr float kAside = 400, kName = -313;
    constexpr int kNameWidth = 360, kWidth = 1000, kWider = 1500;  // for beaks and wings
    isFramed_ = false;
    isNear_ = isNear;
    viewport->SetSize(isNear ? kWider : kWidth, kHeight);
    SetNamePlate(kName, kNameWidth);
    SetPlace({side_ == DramaSpeakers::LeftCharacter ? -kAside : kAside, 0, 0});
}
void UIDramaPart::Frame(Vector3 place) {
    constexpr float kName = 140;
    constexpr int kNameWidth = 300, kPicture = 220;
    isFramed_ = true;
    viewport->SetSize(kPicture, kPicture);
    SetNamePlate(kName, kNameWidth);
    SetPlace(place);
}

void UIDramaPart::SetNamePlate(float height, int width) {
    nameObject->SetLocalPosition({0, height, 0});
    auto& plate = nameObject->Get<Sprite>();
    plate.SetSize(width, plate.Height());
}
// Stand and Frame set isFramed_ and isNear_ before they come here, because StepAside and Look both
// read them.
void UIDramaPart::SetPlace(Vector3 place) {
    frameObject->SetActive(isFramed_);
    GetObject().SetLocalPosition(place);
    StepAside(0);
    Look();
}

void UIDramaPart::Look() {
    constexpr float kLarger = 1.7f, kLower = 34;
    if (!view_)
        return;
    auto& camera = *view_->GetCamera();
    if (isFramed_)
        return LookAtFace(camera);
    camera.GetObject().SetLocalPosition({});
    // Dividing the tangent of the half angle, not the angle itself, makes him exactly 1.7 times as
    // large. For a usual view of 30 degrees, 0.268 / 1.7 is 0.158, which gives about 17.9 degrees.
    // It starts from usualView_, so repeated calls don't narrow it further.
    const float half = std::tan(usualView_ / 2 * Maths::kDegreesToRadians) / (isNear_ ? kLarger : 1);
    camera.fieldOfView = 2 * std::atan(half) * Maths::kRadiansToDegrees;
    // The lift is taken as a part of the picture's height: 60 / 1080 is 0.056 from afar, and 94 /
    // 1080 is 0.087 when near.
    camera.lensShift =
        cameraShift.Get() / 2 + Vector2{0, (isNear_ ? kLower + kLift : kLift) / static_cast<float>(kHeight)};
}

// At a depth of 2, the 0.7 metres fill the view at about 19.9 degrees. Somebody 1.6 tall is looked
// at 1.44 + 0.04 = 1.48 above his feet.
void UIDramaPart::LookAtFace(Camera& camera) const {
    constexpr float kFace = 0.9f;                 // how high it is in parts of him
    constexpr float kSeen = 0.7f, kHats = 0.04f;  // metres that are seen, and how much more of them above than below
    if (!model_ || !speaker_ || !speaker_->personData)
        return;
    const Vector3 feet = model_->LocalPosition();
    camera.fieldOfView = 2 * std::atan(kSeen / 2 / feet.z) * Maths::kRadiansToDegrees;
    camera.lensShift = Vector2();
    camera.GetObject().SetLocalPosition({feet.x, feet.y + speaker_->personData->height * kFace + kHats, 0});
}

void UIDramaPart::Close() {
    ResetCharacter();
    WindowBase::Close();
}

void UIDramaPart::OnRemoved() {
    if (const auto manager = UIModelViewManager::GetInstance(); manager && view_)
        manager->ModelViewRoot().RemoveUIModelView(*view_);
}

// ---- Who speaks

void UIDramaPart::Request(const Row& row) {
    const bool isLeft = side_ == DramaSpeakers::LeftCharacter;
    mouthSize_ = row.talkMouthSize;
    // A negative gesture clears this side, so it is taken before Speak, which may bring somebody
    // in with the same row.
    TakeAction(row, isLeft ? row.actionLeft : row.actionRight);
    TakeFace(row, isLeft ? row.faceLeft : row.faceRight);
    // Words for both move both mouths, but bring in nobody new. Another target stops this mouth,
    // and a row without a target leaves it as it was.
    if (row.target == (isLeft ? DramaTarget::LeftChara : DramaTarget::RightChara))
        Speak(row);
    else if (row.target)
        Talk(row.target == DramaTarget::BothChara && !row.text.IsEmpty());
    isNarrated_ = row.target == DramaTarget::Narration;
    if (model_ || isNarrated_)
        nameObject->SetActive(!isNarrated_);
    PlayCurrentAction();
}

// Some are the same whole model and differ in their names alone.
bool UIDramaPart::IsShown(const NorwendData::FieldNpcData& speaker) const {
    // The same speaker isn't enough: his model must be here or on its way, or Speak would not load
    // it.
    if (!speaker_ || (!model_ && !speakers_->IsLoading(side_)))
        return false;
    const auto &before = speaker_->personData, &now = speaker.personData;
    return speaker_->code == speaker.code ||
           (before && now && now->defaultAllModel && before->defaultAllModel == now->defaultAllModel &&
            !PersonTableHelper::IsDifferentPartCategoryDisplaySetting(before->code, now->code) &&
            !PersonTableHelper::IsDifferentCheckForInventory(before->code, now->code));
}

void UIDramaPart::Speak(const Row& row) {
    const auto speaker = FieldNpcTableHelper::GetFieldNpcData(row.dramaCharacterCode);
    if (!speaker)
        return;
    if (!IsOpen() || isDuringCloseAnimation())
        Open();
    nameLabel->text = DramaDataExtensions::SpeakerName(speaker->code);
    // Asked before speaker_ changes, since it compares the new speaker with the old one.
    // ReturnCharacter also still needs the old one.
    const bool isShown = IsShown(*speaker);
    if (!isShown) {
        const auto person = speaker->personData;
        if (!person || (!person->defaultAllModel && !person->defaultBodyModel))
            return ResetCharacter();
        ReturnCharacter();
    }
    speaker_ = speaker;
    Talk(!row.text.IsEmpty());
    if (!isShown)
        speakers_->Load(side_, speaker, {this, &UIDramaPart::OnModel});
    loadingObject->SetActive(speakers_->IsLoading(side_));
}

void UIDramaPart::OnModel(Speaker speaker, SceneObject& model) {
    loadingObject->SetActive(false);
    const auto manager = UIModelViewManager::GetInstance();
    if (!speaker_ || !manager)
        return speakers_->Return(speaker, model);  // he has left before he came
    // One view serves all models of this side until OnRemoved. Its angle is noted before Look
    // changes it for the first time.
    if (!view_) {
        view_ = manager->ModelViewRoot().AddUIModelView();
        auto& camera = *view_->GetCamera();
        camera.GetObject().SetLocalRotation({});
        usualView_ = camera.fieldOfView;
        viewport->sourceCamera.Set(&camera.GetObject());
        view_->AddCharacterRootController();
    }
    view_->GetObject().SetActive(true);
    viewport->SetEnabled(true);
    view_->AddModel(model);
    Place(*speaker, model);
    model.SetActive(true);
    model_ = model;
    Look();
    actions_ = model.FindBelow<ActionController>(true);
    faces_ = model.FindBelow<CharacterFaceController>(true);
    if (auto* data = model.FindBelow<NorwendObjectData>(true))
        data->IsDramaCharacter = true;
    if (auto* material = model.FindBelow<CharaMaterialControl>(true))
        material->charaMaterialControlType = CharaMaterialControlType::UI;
    nameObject->SetActive(!isNarrated_);
    PlayCurrentAction();
    // The face and the talking that were asked for while he was loading reach him only now, as
    // faces_ was still empty then.
    SetFace(face_, speaker->code, true);
    Talk(isTalking_);
}

// Before the camera, as the table has it for his build; a hero's own clothes may have another.
void UIDramaPart::Place(const NorwendData::FieldNpcData& speaker, SceneObject& model) const {
    auto person = speaker.personData;
    if (person->ShouldCheckForInventory()) {
        std::uint32_t modelId = 0;
        const auto group = person->checkForInventoryType;
        const bool converts = person->ShouldConvertPersonData();
        ItemInventoryModel::Get().ReplaceWithInventoryPerson(person->series, person, modelId);
        if (const auto other = converts ? PersonTableHelper::GetConvertedPersonTableData(group, person->code) : nullptr)
            person = other;
    }
    const bool isLeft = side_ == DramaSpeakers::LeftCharacter;
    model.SetLocalPosition(isLeft ? Vector3{person->camLeftX, person->camLeftY, person->camLeftZ}
                                  : Vector3{person->camRightX, person->camRightY, person->camRightZ});
    model.SetLocalAngles({0, isLeft ? person->camLeftRot : person->camRightRot, 0});
}

void UIDramaPart::ReturnCharacter() {
    if (faces_)
        faces_->RemoveAll();
    if (model_)
        speakers_->Return(speaker_, *model_);
    model_ = nullptr;
    actions_ = nullptr;
    faces_ = nullptr;
}

void UIDramaPart::ResetCharacter() {
    ReturnCharacter();
    loadingObject->SetActive(false);
    nameObject->SetActive(false);
    viewport->SetEnabled(false);
    if (view_)
        view_->GetObject().SetActive(false);
    // Tells OnModel that nobody is expected any more, so a model that comes late is returned.
    // ReturnCharacter has to run first, as it passes speaker_ on.
    speaker_ = nullptr;
    face_.reset();
    faceOf_ = 0;
    action_ = 0;
    isTalking_ = false;
}

// ---- Gestures

void UIDramaPart::TakeAction(const Row& row, std::optional<std::int32_t> action) {
    // Without a value the gesture stays, unless the row names somebody else, which includes the
    // speaker of the other side. A negative one, such as -1, clears this side; 0 lets him stand.
    if (!action) {
        if (speaker_ && speaker_->code != row.dramaCharacterCode)
            action_ = 0;
    } else if (*action < 0) {
        ResetCharacter();
    } else {
        action_ = static_cast<std::uint32_t>(*action);
    }
}

bool UIDramaPart::PlayAction(std::uint32_t action) {
    if (!actions_ || !actions_->ExistAction(action))
        return false;
    if (actions_->IsNowPlayingAction(action))
        return true;
    if (action)
        actions_->LoadMotionFromID(action);
    actions_->StartAction(action);
    return true;
}

void UIDramaPart::PlayCurrentAction() {
    // A gesture that this model doesn't have is replaced by standing.
    if (model_ && !PlayAction(action_))
        PlayAction(0);
}

// A gesture isn't repeated: once it no longer plays, action_ falls back to 0, and then there is
// nothing to watch until a row asks for another.
void UIDramaPart::OnFrame() {
    if (!action_ || !actions_ || actions_->IsNowPlayingAction(action_))
        return;
    action_ = 0;
    PlayCurrentAction();
}

// ---- Faces

void UIDramaPart::TakeFace(const Row& row, std::optional<std::int32_t> face) {
    // The new face is added before the old one is removed: from 3 to 5, 5 is added and then 3
    // removed. If the number stays the same nothing is removed, because Remove goes by the number
    // alone and would take the new one away, too.
    const auto before = std::exchange(face_, face);
    const auto beforeOf = faceOf_;
    const bool isLeft = side_ == DramaSpeakers::LeftCharacter;
    if (row.target == (isLeft ? DramaTarget::LeftChara : DramaTarget::RightChara))
        faceOf_ = row.dramaCharacterCode;
    SetFace(face_, faceOf_, true);
    if (face_ != before)
        SetFace(before, beforeOf, false);
}

void UIDramaPart::SetFace(std::optional<std::int32_t> face, std::uint64_t speakerCode, bool on) {
    if (!face || !faces_)
        return;
    if (on)
        faces_->Add(*face, 0, speakerCode ? FieldNpcTableHelper::GetBaseCharacterCode(speakerCode) : 0,
                    speakerCode ? FieldNpcTableHelper::GetPersonCode(speakerCode) : 0);
    else
        faces_->Remove(*face);
}

// isTalking_ is kept even without a model, so that OnModel can start the mouth.
void UIDramaPart::Talk(bool isTalking) {
    isTalking_ = isTalking;
    nameObject->Get<Sprite>().color = isTalking ? speakerColor : silentColor;
    if (faces_)
        faces_->SetTalkMouth(isTalking, mouthSize_);
}
