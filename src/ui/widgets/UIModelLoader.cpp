/*
 * Builds models for windows, each in a numbered slot that holds the running routine until the
 * model arrives. Most loading methods look up a row, turn it into model data and go through Load,
 * which makes the slot, starts the routine and gives it an answer tied to that slot. OnLoad then
 * frees the slot and passes the model to the callback from Initialize, which has to run before the
 * first load. The methods that replace parts of an avatar work on a finished model and need no
 * slot.
 */
#include "UIModelLoader.h"

#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharacterFaceController.h"
#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/windows/WindowBase.h"

using namespace Norwend::Zoz;

COMPONENT(UIModelLoader);

void UIModelLoader::Initialize(std::uint32_t baseObjectID,
                               const Callback<std::uint32_t, SceneObject*, Component*>& onLoadEnd) {
    baseObjectID_ = baseObjectID;
    onLoadEnd_ = onLoadEnd;
}

// ---- Slots

Ref<UIModelLoader::LoadInfo> UIModelLoader::GetInfo(std::uint32_t index) const {
    const auto found = loadList_.find(index);
    return found == loadList_.end() ? nullptr : found->second.get();
}

bool UIModelLoader::IsLoading(std::uint32_t index) const {
    // A model that has arrived has left the list, so a missing slot counts as not loading.
    const auto info = GetInfo(index);
    return info && info->IsLoading();
}

Shared<UIModelLoader::LoadInfo> UIModelLoader::MakeInfo(std::uint32_t index) {
    auto& slot = loadList_[index];
    // A load still under way is stopped, and its replacement isn't counted. A finished one has
    // left the list, so using its index again counts as a new slot.
    if (slot)
        slot->ModelLoadRoutine.Stop();
    else
        CountSlot();
    slot = Shared<LoadInfo>::Make();  // what the earlier one still brings has nobody to go to
    // With base 100, slot 2 builds object 102.
    slot->ObjectID = baseObjectID_ + index;
    slot->Index = index;
    return slot;
}

void UIModelLoader::CountSlot() {
    if (!stopCountToReleaseResources_)
        ++sCountToReleaseResources;
    // With a limit of 10 the eleventh counted slot releases the resources and the count starts
    // again from 0. This comes before the routine of the new slot is started.
    if (sCountToReleaseResources <= GameSettingsHelper::UIModelLoadCountToReleaseResources())
        return;
    ResourcesManager::ReleaseAllResources(false);
    sCountToReleaseResources = 0;
}

UIModelLoader::OnBuilt UIModelLoader::AnswerOf(LoadInfo& info) {
    // The info owns the callback, so the answer falls away with a replaced slot. The index is
    // copied, since OnLoad needs it to take the info out of the list.
    return OnBuilt(&info, [this, index = info.Index](SceneObject* model, Component* motionController) {
        OnLoad(index, model, motionController);
    });
}

void UIModelLoader::Clear() {
    // The list is emptied before the routines are stopped, so the loop walks a list of its own
    // that no change to the slots can disturb.
    for (const auto& [index, info] : std::exchange(loadList_, {}))
        info->ModelLoadRoutine.Stop();
}

// The model may be there before the routine waits for the first time.
template <class Make>
void UIModelLoader::Load(std::uint32_t index, Make make) {
    // Held here as well as in the list: if the model comes at once, OnLoad has already removed the
    // slot when the routine is assigned, and the info must still be alive.
    const auto info = MakeInfo(index);
    info->ModelLoadRoutine = Start(make(*info, AnswerOf(*info)));
}

// The slot is free before the window hears of the model, which may load the next one into it.
void UIModelLoader::OnLoad(std::uint32_t index, SceneObject* model, Component* motionController) {
    // Taken out but kept until the end of this method, so the info outlives the window's callback,
    // even when that loads into the same index.
    const auto info = loadList_.extract(index);
    onLoadEnd_(index, model, motionController);
}

// ---- Characters

static PlayerModelData BattleLook(std::uint64_t characterCode, std::uint64_t gender,
                                  const std::vector<std::uint64_t>& avatar) {
    PlayerModelData model;
    // With no row for this character and gender the model is returned as it was constructed.
    if (const auto character =
            CharacterTableHelper::GetCharacterData(characterCode, static_cast<NorwendData::GENDER>(gender)))
        model.SetCharacterDataFromEditor(*character, true, avatar);
    return model;
}

void UIModelLoader::LoadAvatar(std::uint32_t index, std::uint64_t characterCode, std::uint32_t gender,
                               const Look& look) {
    LoadAvatar(index, CharacterTableHelper::GetCharacterData(characterCode, static_cast<NorwendData::GENDER>(gender)),
               look);
}

void UIModelLoader::LoadAvatar(std::uint32_t index, Ptr<const NorwendData::CharacterData> character, const Look& look) {
    // Returns before a slot is made: a load already under way at this index goes on, and the
    // window gets no callback for this request.
    if (!character)
        return;
    PlayerModelData model;
    model.SetCharacterDataFromEditor(*character, false, look.avatar, look.costumeCode, look.convertGroupCode,
                                     look.weapons);
    if (look.isHideWeapons)
        model.SetHideWeapons();
    model.SetHideWeapons(look.isHideWeponLeft, look.isHideWeponRight);
    LoadPlayer(index, model, look.options);
}

void UIModelLoader::LoadPlayer(std::uint32_t index, const PlayerModelData& model,
                               const ModelPreviews::PlayerOptions& options) {
    // Load calls the lambda before it returns, so capturing the parameters by reference holds here
    // and in the methods below.
    Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
        return ModelPreviews::MakePlayerCharacter(model, info.ObjectID, onBuilt, options);
    });
}

void UIModelLoader::LoadBattleAvatar(std::uint32_t index, std::uint64_t characterCode, const Codes& avatar) {
    Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
        // The first entry of the avatar list is passed as the gender. The list must not be empty,
        // or at() throws.
        return ModelPreviews::MakeBattlePlayerCharacter(BattleLook(characterCode, avatar.at(0), avatar), info.ObjectID,
                                                        onBuilt);
    });
}

void UIModelLoader::LoadFieldNpc(std::uint32_t index, std::uint64_t npcCode, const std::string& addActionPath,
                                 bool isFromDrama) {
    const auto row = FieldNpcTableHelper::GetFieldNpcData(npcCode);
    // An unknown code ends here without a slot or a callback.
    if (!row)
        return;
    BuildModelData model(*row);
    // The flag is used twice for an NPC: it prepares the model data here and is also handed on to
    // MakeNpcCharacter.
    if (isFromDrama)
        model.DramaSetup();
    LoadFieldNpc(index, model, addActionPath, isFromDrama);
}

void UIModelLoader::LoadFieldNpc(std::uint32_t index, const BuildModelData& model, const std::string& addActionPath,
                                 bool isFromDrama) {
    Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
        return ModelPreviews::MakeNpcCharacter(model, addActionPath, info.ObjectID, onBuilt, isFromDrama);
    });
}

void UIModelLoader::LoadMob(std::uint32_t index, std::uint32_t id, const std::string& addActionPath, bool isFromDrama) {
    const auto row = MobTableHelper::GetMobData(id);
    if (!row)
        return;
    BuildModelData model(*row);
    // For a mob the flag only changes the model data; the overload below doesn't take it.
    if (isFromDrama)
        model.DramaSetup();
    LoadMob(index, model, addActionPath);
}

void UIModelLoader::LoadMob(std::uint32_t index, const BuildModelData& model, const std::string& addActionPath) {
    Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
        return ModelPreviews::MakeMobCharacter(model, addActionPath, info.ObjectID, onBuilt);
    });
}

// ---- Bosses of the library

SceneObject* UIModelLoader::LoadLibraryBoss(std::uint32_t index, std::uint64_t fieldNpcCode,
                                            const std::string& addActionPath, Ref<WindowBase> detailWindow) {
    // The object is returned only if MakeBoss reports it during this call; an unknown code leaves
    // the holder empty. The holder is shared because the callback may come after this method has
    // returned.
    const auto root = std::make_shared<Ref<SceneObject>>();
    LoadBossRootObjectCallback(index, fieldNpcCode, addActionPath,
                               OnRootObject(this, [root](SceneObject* object) { *root = object; }), detailWindow);
    return root->Get();
}

void UIModelLoader::LoadBossRootObjectCallback(std::uint32_t index, std::uint64_t fieldNpcCode,
                                               const std::string& addActionPath, const OnRootObject& onRootObject,
                                               Ref<WindowBase> detailWindow) {
    if (const auto row = FieldNpcTableHelper::GetFieldNpcData(fieldNpcCode))
        Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
            return ModelPreviews::MakeBoss(BuildModelData(*row), addActionPath, info.ObjectID, onBuilt, onRootObject,
                                           detailWindow);
        });
}

void UIModelLoader::LoadLibraryBossParts(std::uint32_t index, std::uint64_t fieldNpcCode,
                                         const std::string& addActionPath, SceneObject& rootObject) {
    // Makes a slot like any other load: with the index of a boss that is still loading, it would
    // stop that one.
    if (const auto row = FieldNpcTableHelper::GetFieldNpcData(fieldNpcCode))
        Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
            return ModelPreviews::MakeBossParts(BuildModelData(*row), addActionPath, info.ObjectID, onBuilt,
                                                rootObject);
        });
}

// ---- The Norwend

void UIModelLoader::LoadNorwend(std::uint32_t index, std::uint64_t norwendCode, std::uint64_t coverCode,
                                const Parts& parts, const std::string& addActionPath) {
    Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
        const NorwendModelData model(NorwendTableHelper::GetNorwendTableData(norwendCode));
        return ModelPreviews::MakeNorwendCharacter(model, addActionPath, info.ObjectID, coverCode, parts, onBuilt);
    });
}

void UIModelLoader::RepairNorwend(SceneObject& view, std::uint32_t index, const Parts& parts) {
    // Works on a model that exists already and starts no routine; the slot only lends an object ID
    // and an answer. That answer has to come during the call, because the slot is erased right
    // after it. If it did, OnLoad has removed the slot and the erase finds nothing.
    const auto info = MakeInfo(index);
    ModelPreviews::RepairNorwendCharacter(view, info->ObjectID, parts, AnswerOf(*info));
    loadList_.erase(index);  // nothing is on its way
}

void UIModelLoader::LoadNorwendFacility(std::uint32_t index, std::uint32_t modelId) {
    // Set before Load, which counts the slot at once. It stays set, so later loads of other kinds
    // by this loader aren't counted either.
    stopCountToReleaseResources_ = true;  // an editor loads many small ones
    Load(index, [&](const LoadInfo& info, const OnBuilt& onBuilt) {
        return ModelPreviews::MakeNorwendFacilityCharacter(NorwendModelCode{modelId}, info.ObjectID, onBuilt);
    });
}

// ---- Parts of an avatar

void UIModelLoader::ReplaceAvatarHairModel(SceneObject& model, std::uint64_t characterCode, std::uint32_t gender,
                                           const Codes& avatar) {
    // Changes the given model directly: nothing is loaded into a slot, and onLoadEnd_ isn't
    // called.
    CharacterModels::ReplaceHair(model, BattleLook(characterCode, gender, avatar));
}
void UIModelLoader::ReplaceAvatarFaceModel(SceneObject& model, std::uint64_t characterCode, std::uint32_t gender,
                                           const Codes& avatar) {
    CharacterModels::ReplaceFace(model, BattleLook(characterCode, gender, avatar));
    // Comes after the exchange, so that the controller is reset with the new face in place. A
    // model without a face controller needs no more than the exchange.
    if (auto* faces = model.FindBelow<CharacterFaceController>(true))
        faces->OnResetModel(model.FindBelow<MotionController>(true));
}
void UIModelLoader::ReplaceAvatarFaceEyeTexture(SceneObject& model, std::uint64_t characterCode, std::uint32_t gender,
                                                const Codes& avatar) {
    // No reset of the face controller follows here, unlike after a change of the face model.
    CharacterModels::ReplaceEyes(model, BattleLook(characterCode, gender, avatar));
}
