#include "EventCharacters.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/CharacterAttentionController.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharacterFaceController.h"
#include "engine/Contains.h"
#include "engine/Scene.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "world/objects/EventCharacterData.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using LOAD_TYPE = ActionCategory::LOAD_TYPE;
using NorwendData::OBJECT_APPEARANCE_TYPE;

template <class Look>
static ActionFiles FilesOf(ActionSet set, const Look& look, const EventActions& actions) {
    ActionFiles files(set, look);
    files.Add("Action/ACT_CHARA_EVENT");
    files.Add(actions.ActionPath);
    return files;
}

template <class Look>
static Routine Preload(Look look, MotionLoader loader, ActionFiles files, EventActions actions) {
    const auto motions = ActionController::GetMotionIds(files.paths, LOAD_TYPE::FIELD, actions.LoadActionList);
    co_await CharacterModels::Preload(look);
    co_await loader.PreloadMotionAsync(motions);
}

static EventCharacterData& Equip(SceneObject& object, bool isNorwend) {
    object.Require<RemoteObjectController>();
    if (!isNorwend) {
        object.Require<CharacterFaceController>();
        object.Require<EventCharacterAttentionController>();
        object.Require<EquipmentEffectController>();
    }
    return NorwendObjectData::SetupObjectComponent<EventCharacterData>(object, ObjectKind::Event);
}

// Gives it the model, and what it can do with it. It stands idle.
static void Bind(EventCharacterData& data, SceneObject& model, const MotionLoader& loader, const WornModels& worn,
                 const ActionFiles& files, const EventActions& actions) {
    files.LoadAction(*data.ActionCtrl);
    CharacterBase::BindModel(data, model, loader, worn);
    data.ActionCtrl->LoadMotionFromActionList({}, [&](const ActionData& action) {
        const auto& wanted = actions.LoadActionList;
        return ActionCategory::IsCommonAction(action.actionID) || Contains(wanted, action.actionID);
    });
    data.MotionCtrl->InstantPlayMotion(MOTION_ID::F_IDLE);
}

Routine EventPlayerCharacter::MakePlayerCharacter(Ptr<const NorwendData::CharacterData> row, PlayerModelData look,
                                                  EventActions actions, OnEventCharacter onLoadEnd) {
    const ActionFiles files = FilesOf(ActionSet::Player, look, actions);
    const MotionLoader loader(look);
    co_await Preload(look, loader, files, actions);
    auto& object = currentScene->Root().AddChild("PlayerObject");
    auto& data = Equip(object, false);
    data.InitializePlayer(*row);
    if (auto* model = CharacterModels::Make(look))
        Bind(data, *model, loader, CharacterBase::WornOf(look), files, actions);
    onLoadEnd(data);
}

// ---- Those whose object is the model itself

static SceneObject& ObjectOf(SceneObject* model, const char* name) {
    auto& object = model ? *model : currentScene->Root().AddChild(name);
    object.SetActive(true);
    return object;
}

Routine EventNpcCharacter::MakeNpcCharacter(Ptr<const NorwendData::FieldNpcData> row, BuildModelData look,
                                            EventActions actions, OnEventCharacter onLoadEnd) {
    const ActionFiles files = FilesOf(ActionSet::Mob, look, actions);
    const MotionLoader loader(look);
    co_await Preload(look, loader, files, actions);
    auto& object = ObjectOf(CharacterModels::Make(look), "Npc");
    auto& data = Equip(object, false);
    data.InitializeNpc(*row);
    Bind(data, object, loader, CharacterBase::WornOf(look), files, actions);
    onLoadEnd(data);
}

Routine EventMobCharacter::MakeNpcCharacter(Ptr<const NorwendData::FieldNpcData> row, EventActions actions,
                                            OnEventCharacter onLoadEnd) {
    const BuildModelData look(*row, OBJECT_APPEARANCE_TYPE::NEAR);
    return EventNpcCharacter::MakeNpcCharacter(row, look, std::move(actions), std::move(onLoadEnd));
}

Routine EventNorwendCharacter::MakeNorwendCharacter(Ptr<const NorwendData::NorwendTableData> row, EventActions actions,
                                                    OnEventCharacter onLoadEnd) {
    constexpr std::uint32_t kFirstLevel = 1;
    const NorwendModelData look(row);
    const ActionFiles files = FilesOf(ActionSet::BattleNorwend, look, actions);
    const MotionLoader loader(look.base);
    co_await Preload(look, loader, files, actions);
    auto& object = ObjectOf(CharacterModels::Make(look), "Norwend");
    auto& data = Equip(object, true);
    data.InitializeNorwend(*row, kFirstLevel);
    Bind(data, object, loader, {}, files, actions);
    onLoadEnd(data);
}

}  // namespace Norwend::Zoz
