/*
 * Builds one participant of a cutscene and plays its clips on it. GetLook works out from the
 * settings who it is, Preload fetches what that needs, and ReloadCharacter makes the model. Rebind
 * has to come after that, as it hands the model to the clips and looks for the eyes in it. Then
 * OnUpdate drives the clips, while OnLateUpdate and OnAttachUpdate put the model or the whole
 * actor in its place. IsInactiveActor is asked before building, binding, playing and placing.
 */
#include "CutsceneActor.h"

#include <algorithm>
#include <cmath>

#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/looks/ModelLightComponent.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/parts/CharacterFaceController.h"
#include "characters/parts/EyeController.h"
#include "characters/parts/NorwendPoseController.h"
#include "core/LayerUtility.h"
#include "core/SceneObjectExtensions.h"
#include "core/assets/ResourceStore.h"
#include "direction/cutscenes/CameraClips.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GENDER.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/TheField.h"
#include "models/character/DummyCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Zoz;
using namespace CutsceneData;

COMPONENT(CutsceneActor);

// ---- Who is there

bool CutsceneActor::IsSatisfyMakeCondition() const {
    // Only Avator and Chara can get such a look. For the others there is nothing to ask, and the
    // condition holds.
    const auto look = MakePlayerModelData();
    return !look || look->satisfyMakeCondition;
}

// The first of these that exists decides: the actor in ReferenceToCreationCondition, the one on
// AttachTarget, the one above, or the actor itself. The first two are asked for their own
// condition, the one above for its whole answer, so its absence is handed down. The result is
// kept, and a later change of the inventory doesn't alter it.
bool CutsceneActor::IsInactiveActor() {
    if (!isInactive_) {
        isInactive_ = false;  // also for whoever refers to himself
        // From the parent on, so the actor can't come upon itself.
        auto* above = GetObject().GetParent()->FindAbove<CutsceneActor>();
        const auto* other = ReferenceToCreationCondition ? ReferenceToCreationCondition.Get()
                            : AttachTarget               ? AttachTarget->Find<CutsceneActor>()
                                                         : nullptr;
        isInactive_ = other   ? !other->IsSatisfyMakeCondition()
                      : above ? above->IsInactiveActor()
                              : !IsSatisfyMakeCondition();
    }
    return *isInactive_;
}

// The player's own one of that people, or somebody like it.
Shared<CutsceneActor::Owned> CutsceneActor::GetAvatar() const {
    const auto& inventory = Models::ItemInventoryModel::Get();
    // Without a race of its own it takes the avatar of the player's Race, if that is above 0 and
    // there is one, and otherwise the one that the inventory gives without a species.
    if (AvatorRace == eRace::None) {
        const auto* player = GetObject().FindAbove<CutscenePlayer>();
        const int race = player ? player->Race : 0;
        const auto own = race > 0 ? inventory.GetAvatar(CutscenePlayer::ConvRaceToSpecies(race)) : nullptr;
        return own ? own : inventory.GetAvatar();
    }
    if (const auto own = inventory.GetAvatar(CutscenePlayer::ConvCutsceneRaceToSpecies(AvatorRace)))
        return own;
    // An entry is found by the value of eRace, so the order here must follow that enum. None has
    // returned above and doesn't get here.
    constexpr std::uint64_t kSomebody[] = {60003000000, 60003000000, 60013000000, 60023000000,
                                           60033000000, 60053000000, 60043000000};  // by eRace
    const auto gender = AvatorGender == eGender::Male ? NorwendData::GENDER::MALE : NorwendData::GENDER::FEMALE;
    return Shared<Owned>::Make(Models::MakeDummyCharacter(kSomebody[static_cast<std::size_t>(AvatorRace.Get())],
                                                          static_cast<std::uint32_t>(gender)));
}

std::optional<PlayerModelData> CutsceneActor::MakePlayerModelData() const {
    if (ActorType != eActorType::Character)
        return {};
    Ptr<const NorwendData::CharacterData> row;
    Shared<Owned> own;
    if (CharacterType == eCharacterType::Avator) {
        own = GetAvatar();
    } else if (CharacterType == eCharacterType::Chara) {
        row = CharacterTableHelper::GetCharacterData(CharacterCode);
        // The player's own version is looked for by the base code. If it has Data, that takes the
        // place of the row below, so the character appears as the player has it.
        own = row ? Models::ItemInventoryModel::Get().GetCharacterFromBase(row->baseCharacterCode) : nullptr;
    }
    if (own && own->Data)
        row = own->Data;
    // Without a row there is no look. IsSatisfyMakeCondition then says yes, and MakeModel logs
    // that somebody is unknown.
    if (!row)
        return {};
    // For somebody whom the player doesn't own, just the gender and two default items are filled
    // in, and there are no weapons. An own one replaces both lists as a whole.
    PlayerModelData::Codes avatar(11), weapons;
    avatar[0] = static_cast<std::uint64_t>(row->gender);
    avatar[6] = row->defaultSlot1EquipItem;
    avatar[7] = row->defaultSlot2EquipItem;
    if (own) {
        avatar = own->Avatars;
        weapons = own->EquipmentIds;
    }
    PlayerModelData look;
    look.SetCharacterDataFromCutscene(
        *row, UseBattleModel, avatar,
        {CostumeType.Get(), CostumeCode, static_cast<PlayerModelData::eCreationConditions>(CreationConditions.Get()),
         IsShownWithout},
        weapons);
    return look;
}

// The player's own Norwend as it stands in the field, or the first one that everybody has.
static SelfFieldNorwend::Record OwnNorwend() {
    const auto self = Norwend::Models::TheField::Self();
    return self ? self->NorwendInfo : SelfFieldNorwend::Record();
}

// An empty look stands for whatever can't be found: a case without a row breaks out to the end.
// Preload and MakeModel both ask here, so what is fetched is what gets built, as long as the data
// stays the same.
CutsceneActor::Look CutsceneActor::GetLook() const {
    if (ActorType != eActorType::Character || !DatabaseAsset::Initialized())
        return {};
    const auto code = static_cast<std::uint32_t>(CharacterCode);
    switch (CharacterType.Get()) {
        case eCharacterType::Avator:
        case eCharacterType::Chara:
            if (const auto look = MakePlayerModelData())
                return *look;
            break;
        case eCharacterType::Norwend:
            if (const auto row = Tables().NorwendTable.Find(CharacterCode))
                return NorwendModelData(row);
            break;
        case eCharacterType::Mob:
            if (const auto row = Tables().MobTable.Find(code))
                return BuildModelData(*row);
            break;
        case eCharacterType::Npc:
            if (const auto row = FieldNpcTableHelper::GetFieldNpcData(code))
                return BuildModelData(*row, true);
            break;
        case eCharacterType::MyNorwend: {
            // Without a body the look holds a null row but isn't empty, so MakeModel takes its
            // Norwend branch instead of logging.
            const auto body = Models::ItemInventoryModel::Get().FindNorwendBody(OwnNorwend().main_body_serial);
            return NorwendModelData(body ? body->Data : nullptr);
        }
        default:
            break;
    }
    return {};
}

// ---- Its model

Routine CutsceneActor::Preload() {
    // A local of the routine, so the pointers into it last through co_await. It holds one kind at
    // a time, so at most one of the three branches runs.
    const Look look = GetLook();
    if (const auto* player = std::get_if<PlayerModelData>(&look))
        co_await CharacterModels::Preload(*player);
    if (const auto* built = std::get_if<BuildModelData>(&look))
        co_await CharacterModels::Preload(*built);
    if (const auto* norwend = std::get_if<NorwendModelData>(&look))
        co_await CharacterModels::Preload(*norwend);
    // The look has only the body. The worn parts come from the same record from which MakeModel
    // puts them on.
    if (CharacterType == eCharacterType::MyNorwend)
        co_await FieldNorwendParts::PreloadNorwendPartsAsync(OwnNorwend().equipparts);
}

SceneObject* CutsceneActor::MakeModel() {
    // No row of a table but a prefab, made directly below this actor. Without the store or the
    // prefab the result is null, and no warning is logged.
    if (CharacterType == eCharacterType::None) {
        const auto store = ResourceStore::Instance();
        const auto prefab = store ? store->LoadResource<Prefab>(DirectTemplate) : nullptr;
        auto* made = prefab ? &prefab->Make(GetObject(), false) : nullptr;
        if (made && (RandomStartAnimationIndex > 0 || RandomStartAnimationFrame > 0))
            StartAnywhere(*made);
        return made;
    }
    const Look look = GetLook();
    SceneObject* model = nullptr;
    if (const auto* norwend = std::get_if<NorwendModelData>(&look)) {
        model = CharacterModels::Make(*norwend);
    } else if (const auto* built = std::get_if<BuildModelData>(&look)) {
        // Assigns and tests at once: without a model there are no effects to set up.
        if ((model = CharacterModels::Make(*built)))
            model->Require<EquipmentEffectController>().SetupEffects(CharacterBase::WornOf(*built));
    } else if (const auto* player = std::get_if<PlayerModelData>(&look)) {
        // OnUpdate chooses the tracks by this, so the model has to be made before the first frame.
        // Only an avatar can turn it to Female; a Chara sets it to Male whatever her row says.
        AvatorModelGender = player->gender == NorwendData::GENDER::FEMALE && CharacterType == eCharacterType::Avator
                                ? eGender::Female
                                : eGender::Male;
        if ((model = CharacterModels::Make(*player)))
            model->Require<EquipmentEffectController>().SetupEffects(CharacterBase::WornOf(*player));
    } else {
        Log::Warning("A cutscene asks for somebody unknown: " + GetObject().name);
    }
    if (model && CharacterType == eCharacterType::MyNorwend) {
        const auto info = OwnNorwend();
        NorwendCharacter::CreateCoverMaterial(*model, 0, info.main_cover_code);
        FieldNorwendParts::MakeCutsceneNorwendParts(model->Require<NorwendFieldData>(), info.equipparts);
    }
    return model;
}

void CutsceneActor::StartAnywhere(SceneObject& model) const {
    for (auto* animation : model.FindAllBelow<Animation>(true)) {
        animation->GetObject().Wake();
        const auto clips = animation->ClipNames();
        if (clips.empty())
            continue;
        // As many of the first clips as the setting says, but at least one and no more than there
        // are: with 3 clips, 0 becomes 1 and 5 becomes 3.
        const int count = std::clamp(RandomStartAnimationIndex.Get(), 1, static_cast<int>(clips.size()));
        const std::string& clip = clips[static_cast<std::size_t>(Random::Range(0, count))];
        animation->Play(clip);
        // Frames to seconds: a setting of 120 starts it somewhere in the first two seconds, so
        // copies of one prefab needn't move in step.
        animation->GetState(clip)->time = static_cast<float>(Random::Range(0, RandomStartAnimationFrame)) / 60;
    }
}

void CutsceneActor::Prepare(SceneObject& model) {
    if (auto* pose = model.Find<NorwendPoseController>(); pose && !IsFitGround)
        pose->Destroy();
    model.Require<Animation>();
    model.SetParent(GetObject());
    // After SetParent, because a local pose is relative to the parent: the model stands at the
    // actor's origin and keeps only its scale.
    model.SetLocalPose({{}, {}, model.LocalScale()});
    SceneObjectExtensions::SetLayerRecursively(model, LayerUtility::Default.Layer());
    auto& colors = model.Require<CharaMaterialControl>();
    colors.SetupRenderers();
    colors.UpdateParameter();
    model.Require<ModelLightComponent>();
    model.Require<CharacterFaceController>().SetSettingFromSceneObject(model);
    // Last, when layer, colours, light and face are set up.
    model.SetActive(true);
}

// What can't be built is left out, and the others play without it.
void CutsceneActor::ReloadCharacter() {
    // While the old model still lives, so the clips can give back what they changed on it. Nothing
    // here binds them to the new one; that is left to Rebind.
    LeaveClips();
    if (model_)
        model_->Destroy();
    model_ = nullptr;
    if (ActorType != eActorType::Character || IsInactiveActor())
        return;
    try {
        // Kept before Prepare runs, so the next reload destroys it even if Prepare throws.
        model_ = MakeModel();
        if (model_)
            Prepare(*model_);
    } catch (...) {
        Log::Caught("the cutscene's " + GetObject().name);
    }
}

// ---- Its clips

const std::vector<CutsceneActor::Row>& CutsceneActor::Rows() {
    // Read once, from the direct children that have a Track. Clips added later are seen only after
    // OnClipsChanged has emptied the list. An actor without tracks looks again at each call.
    if (rows_.empty())
        for (const auto* child : GetObject().Children())
            if (const auto* track = child->Find<Track>())
                rows_.push_back({track, track->Clips()});
    return rows_;
}

template <class F>
void CutsceneActor::ForEachClip(F what) {
    for (const Row& row : Rows())
        for (auto* clip : row.clips)
            what(*clip);
}

std::vector<std::string> CutsceneActor::PreloadPaths() {
    std::vector<std::string> paths;
    if (CharacterType == eCharacterType::None)
        paths.push_back(DirectTemplate);
    // A clip that needs no file adds an empty path, and a file used twice is in the list twice.
    ForEachClip([&](const ClipData& clip) { paths.push_back(clip.PreloadPath()); });
    return paths;
}

void CutsceneActor::OnClipsChanged() {
    // Works on the rows as they were; after that they are dropped, and Rebind reads them anew.
    LeaveClips();
    rows_.clear();
    Rebind();
}
void CutsceneActor::LeaveClips() {
    ForEachClip([](ClipData& clip) { clip.Leave(); });
}

void CutsceneActor::Rebind() {
    // All of them before the first Bind: a clip that remembers a value in OnAwake must not find
    // one that another clip has changed for a while.
    LeaveClips();
    if (IsInactiveActor())
        return;
    // With a single controller both aims share it. With more, the first aim takes the first and
    // the second the last.
    const auto eyes = GetObject().FindAllBelow<EyeController>();
    const auto take = [&](EyeAim& aim, SceneObject* eye, EyeController* controller) {
        // An aim without a Target gets no eye, and its Update returns at once.
        aim.Eye = aim.Target ? eye : nullptr;
        aim.EyeCtrl = controller;
    };
    auto* eye = GetObject().FindDescendant("Eye_A1");
    take(Aim, eye ? eye : GetObject().FindDescendant("K_Eye_A1"), eyes.empty() ? nullptr : eyes.front());
    take(Aim2, GetObject().FindDescendant("S_Eye_A1"), eyes.empty() ? nullptr : eyes.back());
    // An actor without a model, such as a CameraRoot, gives its clips its own object.
    ForEachClip([this](ClipData& clip) { clip.Bind(model_ ? *model_ : GetObject()); });
}

void CutsceneActor::EyeAim::Update() const {
    if (!Target || !Eye || !EyeCtrl)
        return;
    const Vector3 seen = Eye->ToLocal(Target->Position());
    const auto angle = [&](float across, float limit) {
        // Straight ahead, with z 1 and across 0, atan2 gives 90 degrees and the result is 0. With
        // z 1 and across 1 it is 45 - 90 = -45, which a limit of 30 cuts to -30.
        return Maths::Clamp(std::atan2(seen.z, across) * Maths::kRadiansToDegrees - 90, -limit, limit);
    };
    // The sign is turned for x but not for y. The limits are degrees and apply before the scale,
    // so a greater scale also widens how far the eyes can go.
    EyeCtrl->SetOffset({-angle(seen.x, LimitX) * ScaleX, angle(seen.y, LimitY) * ScaleY});
}

void CutsceneActor::OnUpdate(float currentFrame, float previousFrame) {
    if (IsInactiveActor())
        return;
    // Before the clips, so a clip that sets the offset of the same eyes in this frame has the last
    // word.
    Aim.Update();
    Aim2.Update();
    for (const Row& row : Rows())
        if (row.track->IsFor(AvatorModelGender))
            for (auto* clip : row.clips)
                clip->Follow(currentFrame, previousFrame);
}

// Finds the camera that should be on at a frame without playing up to it. With switches at 0, 120
// and 300 in one row, frame 200 takes the one of 120 and enters it with 80. Enter goes round
// Follow, so the clip doesn't count as running afterwards.
void CutsceneActor::SetCurrentFrameCamera(float currentFrame) {
    ClipData* last = nullptr;
    ForEachClip([&](ClipData& clip) {
        if (dynamic_cast<ClipData_SwitchCamera*>(&clip) && static_cast<float>(clip.BeginFrame) <= currentFrame)
            last = &clip;
    });
    if (last && !IsInactiveActor())
        last->Enter(currentFrame);
}

// ---- Where it is

SceneObject* CutsceneActor::AttachPoint() {
    // Searched again until something is found, since a bone may come only with the target's model.
    // With no bone named, the target itself is the point.
    if (!attachPoint_ && AttachTarget)
        attachPoint_ =
            AttachTargetBone->empty() ? AttachTarget.Get() : AttachTarget->FindDescendant(AttachTargetBone.Get());
    return attachPoint_.Get();
}

void CutsceneActor::OnLateUpdate() {
    constexpr float kDeepest = 10;
    // Whoever is attached gets his place from OnAttachUpdate instead.
    if (!model_ || IsInactiveActor() || AttachPoint())
        return;
    // Taken from the actor's object each time, so the model can't wander away from it.
    Vector3 place = GetObject().Position();
    if (IsFitGround) {
        // Looks down from the actor by at most 10. From a height of 5, ground at 2 puts the model
        // at 2; ground at -6 is out of reach, and the model keeps the height it has.
        const auto ground = Physics::Raycast({place, {0, -1, 0}}, kDeepest, LayerUtility::MapCollision);
        place.y = ground ? ground->point.y : model_->Position().y;
    }
    model_->SetPosition(place);
}

void CutsceneActor::OnAttachUpdate() {
    if (const auto* point = AttachPoint(); point && !IsInactiveActor()) {
        // Moves the actor's own object; the model hangs below it and comes along. The scale of the
        // point isn't taken over.
        GetObject().SetPosition(point->Position());
        GetObject().SetRotation(point->Rotation());
    }
}
