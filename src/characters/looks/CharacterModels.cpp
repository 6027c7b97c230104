/*
 * Builds character models by choosing prefabs for a look and fitting them into a base model. Data
 * that describes a full body is first brought into the common form FullBody; the model kind then
 * decides between one whole prefab and assembly from parts in MakeAlly, while avatars, things and
 * Norwend models have builders of their own. Assembly does the fitting, for new models as well as
 * for parts replaced later. The preloading functions have to ask for the same numbers as the
 * matching builders, because the builders look prefabs up without waiting.
 */
#include "CharacterModels.h"

#include "characters/looks/ResourcesLoadHelper.h"
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/FootPlacement.h"
#include "characters/parts/SpringManager.h"
#include "characters/parts/WeaponController.h"
#include "core/Utility.h"
#include "core/assets/ResourcesManager.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Scene.h"
#include "masterdata/CHARA_MODEL_PART_CATEGORY.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Zoz {

using Category = NorwendData::CHARA_MODEL_PART_CATEGORY;
using Part = CharacterBaseModelSetting::Part;
static constexpr Category kHair{11};  // no row can hide it

namespace {

// A model with a full body, whoever it belongs to.
struct FullBody {
    CharacterModelCode code;
    std::uint32_t bodyVariation;
    ModelLook look;
    // The left weapon comes first in weapons, as both BodyOf functions fill it.
    std::uint32_t WeaponLeft() const { return look.weapons[0]; }
    std::uint32_t WeaponRight() const { return look.weapons[1]; }
};

// A player's full body is a single number, which CharacterModelCode splits into type, category and
// variation. partIndex is not given and keeps its default.
FullBody BodyOf(const PlayerModelData& data) {
    const CharacterModelCode code{data.fullBody};
    return {code,
            data.bodyvariation,
            {.modelType = code.Type(),
             .modelCategory = code.Category(),
             .variation = code.Variation(),
             .faceIndex = static_cast<std::uint32_t>(data.face),
             .hairIndex = static_cast<std::uint32_t>(data.hairstyle),
             .cap = static_cast<std::uint32_t>(data.cap),
             .accessory = static_cast<std::uint32_t>(data.commonAccessory),
             .partCategoryDisplaySetting = data.partCategoryDisplaySetting,
             .weapons = {data.weaponLeft, data.weaponRight}}};
}
FullBody BodyOf(const BuildModelData& data) {
    return {data.body,
            data.bodyVariation,
            {.modelType = data.body.Type(),
             .modelCategory = data.body.Category(),
             .variation = data.body.Variation(),
             .faceIndex = data.faceIndex,
             .hairIndex = data.hairIndex,
             .cap = data.cap,
             .accessory = data.accessory,
             .partIndex = data.partIndex,
             .partCategoryDisplaySetting = data.partCategoryDisplaySetting,
             .weapons = {data.weaponLeft, data.weaponRight}}};
}

// A null prefab gives null, so callers can pass on the result of a load without testing it. The
// material control is put on the base before it gets any parts.
SceneObject* MakeObject(const Shared<Prefab>& prefab) {
    if (!prefab)
        return nullptr;
    auto& model = prefab->Make(currentScene->Root(), false);
    model.Require<CharaMaterialControl>();
    return &model;
}

// A base model that is given its parts.
class Assembly {
public:
    // Type and category are kept because parts are looked up under the same pair as their base.
    Assembly(SceneObject& base, std::uint32_t type, std::uint32_t category)
        : settings(CharacterBaseModelSetting::Of(base)), type_(type), category_(category) {}

    // With a null prefab the place stays as it is: empty on a new model, and still holding the old
    // part on one that is being changed.
    void Add(Part place, const Shared<Prefab>& prefab) {
        if (prefab)
            settings.SetPart(place, prefab->Make(settings.GetObject()));
    }
    void AddAllyPart(Part place, Category category, std::uint32_t index, std::uint32_t variation) {
        Add(place, ResourcesManager::GetInstance().LoadAllyModel(type_, category_, static_cast<std::uint32_t>(category),
                                                                 index, variation));
    }
    // A small id is a part of the body, any other is held in a socket.
    void AddWeapon(Part place, std::uint32_t id) {
        auto& resources = ResourcesManager::GetInstance();
        // The millions of a held weapon's id give its socket: 3,000,012 / 1,000,000 is 3, so it
        // goes into socket 3. Without that socket the weapon is left out. Part weapons need no
        // socket and are asked for by type and category of the body instead.
        constexpr std::uint32_t kSocketUnit = 1'000'000;
        if (id == 0)
            return;
        if (ResourcesPath::IsPartWeapon(id)) {
            Add(place, resources.LoadPartWeapon(id, type_, category_));
        } else if (auto* socket = settings.GetSocket(id / kSocketUnit)) {
            if (const auto weapon = resources.LoadWeapon(id))
                settings.SetWeapon(place, weapon->Make(*socket), *socket);
        }
        // Asked for here rather than in the branches, so both sorts of weapon get the same
        // controller settings, and a place that stayed empty is passed over.
        if (auto* weapon = settings.GetPart(place)) {
            auto& controller = weapon->Require<WeaponController>();
            controller.SwitchType = place == Part::MainWeapon ? SlotSwitchType::Main : SlotSwitchType::Sub;
            controller.ModelId = id;
        }
    }

    CharacterBaseModelSetting& settings;

private:
    const std::uint32_t type_, category_;
};

// Parts that ask isShown follow the display setting of the look; hair, cap and accessory are added
// without asking it.
SceneObject* MakeAlly(const FullBody& body) {
    const ModelLook& look = body.look;
    auto& resources = ResourcesManager::GetInstance();
    const auto isShown = [&](Category part) {
        return PersonTableHelper::IsShowPartCategory(look.partCategoryDisplaySetting, part);
    };
    const auto skin =
        resources.LoadAllyModel(look.modelType, look.modelCategory, static_cast<std::uint32_t>(Category::BODY),
                                body.bodyVariation, look.variation);
    // Tested before the base is made, so that a look without its skin leaves no bare object in the
    // scene. Looks that show equipment without a body may go on.
    if (!skin && !PersonTableHelper::IsNoBodyAndShowEquipment(look.partCategoryDisplaySetting))
        return nullptr;
    auto* base = MakeObject(resources.LoadAllyBaseModel(look.modelType, look.modelCategory));
    if (!base)
        return nullptr;
    Assembly model(*base, look.modelType, look.modelCategory);
    if (isShown(Category::BODY))
        model.Add(Part::Body, skin);
    // The base prefab decides through its settings whether face and hair are separate parts. Both
    // are chosen by index with variation 0.
    if (model.settings.useFaceModelForHero && isShown(Category::FACE_1))
        model.AddAllyPart(Part::Face, Category::FACE_1, look.faceIndex, 0);
    if (model.settings.useHairModelForHero)
        model.AddAllyPart(Part::Hair, kHair, look.hairIndex, 0);
    model.settings.HairColorRefrect(0);
    if (isShown(Category::FACE_2))
        model.AddAllyPart(Part::SecondFace, Category::FACE_2, look.faceIndex, 0);
    // An id of 0 means that there is none. Caps and accessories are found by their id alone,
    // without part category or variation.
    for (const auto& [place, id] : {std::pair(Part::Cap, look.cap), {Part::Accessory, look.accessory}})
        if (id)
            model.Add(place, resources.LoadAllyModel(look.modelType, look.modelCategory, id));
    // Here the index is fixed at 1 and the variation makes the difference: a look with variation 2
    // asks for index 1, variation 2 in both categories.
    for (const auto& [place, category] :
         {std::pair(Part::Additional1, Category::ADDITIONAl_1), {Part::Additional2, Category::ADDITIONAl_2}})
        if (isShown(category))
            model.AddAllyPart(place, category, 1, look.variation);
    // The right weapon is the main one and belongs to EQUIPMENT_1, the left is the sub weapon and
    // belongs to EQUIPMENT_2. Either can be hidden without the other.
    if (isShown(Category::EQUIPMENT_1))
        model.AddWeapon(Part::MainWeapon, body.WeaponRight());
    if (isShown(Category::EQUIPMENT_2))
        model.AddWeapon(Part::SubWeapon, body.WeaponLeft());
    return base;
}

// Eyes are a texture and not a part. It is chosen by eye colour, face and model type together, so
// a new face needs its eyes set again, which AddFace does.
void AddEyes(Assembly& model, const PlayerModelData& data) {
    if (data.face < 0 || !data.eyeColor)
        return;
    if (const auto texture = ResourcesManager::GetInstance().LoadEye(*data.eyeColor, data.face, data.ModelType()))
        model.settings.SetEye(texture, 1);
}
// Also sets eyes and eyebrow colour, so that exchanging the face brings these up to date as well.
// A negative face number means none.
void AddFace(Assembly& model, const PlayerModelData& data) {
    if (data.face < 0)
        return;
    model.Add(Part::Face, ResourcesManager::GetInstance().LoadFace(data.face, data.ModelType()));
    AddEyes(model, data);
    model.settings.EyebrowColorRefrect(data.haircolor, 1);
}
// Only a negative number means no hair, so hairstyle 0 is loaded like the others. Caps and
// accessories differ: for them 0 already means none.
void AddHair(Assembly& model, const PlayerModelData& data) {
    if (data.hairstyle < 0)
        return;
    model.Add(Part::Hair, ResourcesManager::GetInstance().LoadHairstyle(data.hairstyle, data.ModelType()));
    model.settings.HairColorRefrect(data.haircolor);
}

// FaceOnly gives the base with just the face. BodyOnly leaves out nothing but the face, so hair,
// cap, accessory and weapons are still there.
SceneObject* MakeAvatar(const PlayerModelData& data, CharacterModels::CreationType creation) {
    using enum CharacterModels::CreationType;
    auto& resources = ResourcesManager::GetInstance();
    const std::uint32_t type = data.ModelType();
    auto* base = MakeObject(resources.LoadAvatarBaseModel(type));
    if (!base)
        return nullptr;
    // Avatars are kept under category 0, in their preloading as well.
    Assembly model(*base, type, 0);
    if (data.body && creation != FaceOnly)
        model.Add(Part::Body, resources.LoadAvatarModelParts(data.body, type));
    if (creation != BodyOnly)
        AddFace(model, data);
    if (creation == FaceOnly)
        return base;
    AddHair(model, data);
    if (data.cap > 0)
        model.Add(Part::Cap, resources.LoadCap(data.cap, type));
    if (data.commonAccessory > 0)
        model.Add(Part::Accessory, resources.LoadAccessory(data.commonAccessory, type));
    model.AddWeapon(Part::MainWeapon, data.weaponRight);
    model.AddWeapon(Part::SubWeapon, data.weaponLeft);
    return base;
}

// look refers into body, which is taken by value and so lives in the coroutine through both waits.
Routine PreloadBody(FullBody body) {
    const ModelLook& look = body.look;
    co_await ResourcesLoadHelper::PreloadModel(look);
    // Other kinds are complete after the first step. An ALLY model also needs its body part, asked
    // for with the same five values that MakeAlly uses for the skin.
    if (ResourcesPath::ModelTypeToKind(look.modelType) != MODEL_KIND::ALLY)
        co_return;
    co_await ResourcesLoadHelper::PreloadAllyModelBodyParts(look.modelType, look.modelCategory,
                                                            static_cast<std::uint32_t>(Category::BODY),
                                                            body.bodyVariation, look.variation);
}

}  // namespace

// ---- People and mobs

Routine CharacterModels::Preload(PlayerModelData data) {
    // Make applies the same test, so the assets loaded are those of the builder that will run.
    if (data.IsFullBodyModel())
        return PreloadBody(BodyOf(data));
    return ResourcesLoadHelper::PreloadAvatarModel({.modelType = data.ModelType(),
                                                    .modelCategory = 0,
                                                    .body = data.body,
                                                    .face = data.face,
                                                    .eyeColor = data.eyeColor,
                                                    .hairstyle = data.hairstyle,
                                                    .cap = data.cap,
                                                    .accessory = data.commonAccessory,
                                                    .weapons = {data.weaponLeft, data.weaponRight}});
}
// Index 1 has to agree with MakeThing; with another one the part would not be in the store when it
// is wanted.
static Routine PreloadThing(CharacterModelCode code) {
    co_await ResourcesLoadHelper::PreloadAllyBaseModel(code.Type(), code.Category());
    co_await ResourcesLoadHelper::PreloadAllyModelBodyParts(
        code.Type(), code.Category(), static_cast<std::uint32_t>(Category::BODY), 1, code.Variation());
}
Routine CharacterModels::Preload(BuildModelData data) {
    return data.isThing ? PreloadThing(data.body) : PreloadBody(BodyOf(data));
}

// Called once the builder is done, so springs and feet are set up on a model that has its parts.
// Null passes through, since a builder may give none.
static void AddMovedParts(SceneObject* model) {
    if (!model)
        return;
    SpringManager::AddTo(*model);
    FootPlacement::AddTo(*model);
}

SceneObject* CharacterModels::Make(const PlayerModelData& data, CreationType type) {
    if (!data.satisfyMakeCondition)
        return nullptr;
    // The creation type matters for avatars only; a full body is made whole whatever it says.
    auto* model = data.IsFullBodyModel() ? MakeAlly(BodyOf(data)) : MakeAvatar(data, type);
    AddMovedParts(model);
    return model;
}

// A copy can stand in for another model only if the body code settles the look. partIndex picks a
// different prefab, weapons are added one by one, and ALLY models also vary in face, hair and cap.
bool CharacterModels::IsShared(const BuildModelData& data) {
    return !data.isThing && !data.partIndex && !data.weaponLeft && !data.weaponRight &&
           ResourcesPath::ModelTypeToKind(data.body.Type()) != MODEL_KIND::ALLY;
}

// A base with one part, whatever its number.
static SceneObject* MakeThing(const ModelLook& look) {
    auto& resources = ResourcesManager::GetInstance();
    const auto part = resources.LoadAllyModel(look.modelType, look.modelCategory,
                                              static_cast<std::uint32_t>(Category::BODY), 1, look.variation);
    // The part is loaded first, so a thing without it gives null and no bare base stays behind.
    auto* base = part ? MakeObject(resources.LoadAllyBaseModel(look.modelType, look.modelCategory)) : nullptr;
    if (base)
        Assembly(*base, look.modelType, look.modelCategory).Add(Part::Body, part);
    return base;
}

static SceneObject* MakeBuilt(const BuildModelData& data) {
    const FullBody body = BodyOf(data);
    const ModelLook& look = body.look;
    // Comes before the choice by kind, because a thing is built from its one part even if its type
    // would count as ALLY; weapons, face and display setting are ignored.
    if (data.isThing)
        return MakeThing(look);
    auto& resources = ResourcesManager::GetInstance();
    // Only ALLY is put together from parts. For the rest one prefab is the whole model, and
    // PARTS_MOB needs partIndex as a fourth number to find it.
    switch (ResourcesPath::ModelTypeToKind(look.modelType)) {
        case MODEL_KIND::PARTS_MOB:
            return MakeObject(
                resources.LoadPartMobTypeModel(look.modelType, look.modelCategory, look.variation, look.partIndex));
        case MODEL_KIND::ALLY:
            return MakeAlly(body);
        default:
            return MakeObject(resources.LoadAllInOneTypeModel(look.modelType, look.modelCategory, look.variation));
    }
}
SceneObject* CharacterModels::Make(const BuildModelData& data) {
    auto* model = MakeBuilt(data);
    AddMovedParts(model);
    return model;
}

// What is new takes part in the colours of its model.
static void Replace(SceneObject& model, const PlayerModelData& data, void (*add)(Assembly&, const PlayerModelData&)) {
    // The function passed in is the one that MakeAvatar uses, so the same limits hold: ReplaceHair
    // with hairstyle -1 changes no part and the old hair stays.
    Assembly assembly(model, data.ModelType(), data.ModelCategory());
    add(assembly, data);
    // The material control has to take in the renderers of the new part, which was not there when
    // it was put on the model.
    model.Require<CharaMaterialControl>().SetupRenderers();
}
void CharacterModels::ReplaceHair(SceneObject& model, const PlayerModelData& data) {
    Replace(model, data, AddHair);
}
void CharacterModels::ReplaceFace(SceneObject& model, const PlayerModelData& data) {
    Replace(model, data, AddFace);
}
void CharacterModels::ReplaceEyes(SceneObject& model, const PlayerModelData& data) {
    Replace(model, data, AddEyes);
}

// ---- The Norwend

Routine CharacterModels::Preload(NorwendModelCode code) {
    return ResourcesLoadHelper::PreloadNorwendModel(code.Type(), code.Category(), code.Id(), code.Variation());
}
Routine CharacterModels::Preload(NorwendModelData data) {
    co_await Preload(data.base);
    co_await Preload(data.body);
    co_await Preload(data.eye);
}

static Shared<Prefab> Load(NorwendModelCode code) {
    return ResourcesManager::GetInstance().LoadNorwendModel(code.Type(), code.Category(), code.Id(), code.Variation());
}

SceneObject* CharacterModels::Make(NorwendModelCode code) {
    return MakeObject(Load(code));
}

SceneObject* CharacterModels::Make(const NorwendModelData& data) {
    const auto body = Load(data.body), eye = Load(data.eye);
    // Body and eye must both be there before the base is made, so a Norwend is never given out
    // with one of them missing.
    auto* base = body && eye ? Make(data.base) : nullptr;
    if (!base)
        return nullptr;
    Assembly model(*base, data.base.Type(), data.base.Category());
    model.Add(Part::Body, body);
    // The eye takes the place that the face has in other models.
    model.Add(Part::Face, eye);
    return base;
}

SceneObject* CharacterModels::RecreateBodyModel(SceneObject& norwend, const NorwendModelData& data) {
    const auto body = Load(data.body);
    if (!body)
        return nullptr;
    Assembly model(norwend, data.base.Type(), data.base.Category());
    model.Add(Part::Body, body);
    norwend.Require<CharaMaterialControl>().SetupRenderers();
    // Add doesn't return what it made, so the new body is read back from its place.
    return model.settings.GetPart(Part::Body);
}
SceneObject* CharacterModels::CreateBodyModelCustomer(SceneObject& norwend, const NorwendModelData& data) {
    const auto prefab = Load(data.body);
    if (!prefab)
        return nullptr;
    auto& body = prefab->Make(norwend);
    // The further body is fitted without SetPart, unlike in RecreateBodyModel, because it is not
    // meant to replace the one in Part::Body.
    CharacterBaseModelSetting::Of(norwend).PartReflect(body);
    // Done last, so a pose from the prefab or the fitting doesn't shift or scale it against its
    // parent.
    body.SetLocalPose({{}, {}, Vector3::One()});
    return &body;
}

}  // namespace Norwend::Zoz
