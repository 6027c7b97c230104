#include "FieldFishPlayerCharacter.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/PlayerModelLoader.h"
#include "characters/parts/FishingLine.h"
#include "engine/Scene.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FishCharacterData.h"
#include "masterdata/FishRodTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Fishing.h"
#include "world/objects/FieldFishCharcterData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

static PlayerModelData LookOf(const FieldFishPlayerCharacter::Record& info) {
    PlayerModelData look;
    const auto gender = static_cast<NorwendData::GENDER>(info.avatar.empty() ? 0 : info.avatar.front());
    if (const auto character = CharacterTableHelper::GetCharacterData(info.characterCode, gender))
        look.SetCharacterDataFromEditor(*character, false, info.avatar, info.costumeCode);
    look.SetHideWeapons(true, true);
    if (const auto rod = FishingTableHelper::GetFishRodTableData(info.rodCode))
        look.weaponRight = rod->modelId;
    return look;
}

FieldFishCharcterData& FieldFishPlayerCharacter::MakePlayerCharacter(const Record& info,
                                                                     const Callback<ObjectStateController&>& onLoaded) {
    const PlayerModelData look = LookOf(info);
    auto& object = currentScene->Root().AddChild(
        info.isSelf ? "Self_Fisher_Character" : "Other_Fisher_Character_" + std::to_string(info.objectId));
    auto& data = NorwendObjectData::SetupObjectComponent<FieldFishCharcterData>(object, ObjectKind::FieldFish);
    data.NorwendObjectData::Initialize();
    object.Add<FishingLine>();
    data.IsSelfPlayer = info.isSelf;
    data.characterBaseCode = OrEmpty(info.row).baseCode;
    data.costumeCode = info.costumeCode;
    data.avatar = info.avatar;
    if (const auto character = Tables().CharacterTable.Find(info.characterCode))
        data.BodyRadius = character->radiusPhysique;
    ActionFiles(ActionSet::Fishing, look).LoadAction(*data.ActionCtrl);
    const auto bind = [&data, look, onLoaded](MotionController& motion) {
        CharacterBase::BindModel(data, motion.GetObject(), look);
        data.ActionCtrl->StartAction(ACTION_ID::F_FISH_IDLE);
        onLoaded(*data.StateCtrl);
    };
    object.Require<PlayerModelLoader>().RequestMakeModelViaBlankModel(look, data.GetAllMotionIds(),
                                                                      PlayerModelLoader::MakeWholeModel, {&data, bind});
    return data;
}

}  // namespace Norwend::Zoz
