/*
 * Brings characters into a scene, from table rows or from what the player owns. InitializeCommand
 * gathers the actions that the script will ask of this ObjectId; once the command starts,
 * TimeStopProcess hands them to the Make of its kind while the clock waits. The character comes
 * back through Take, which enters him for the other commands. OnDisable merely hides him, and
 * GiveBack has him destroyed.
 */
#include "CreationCommands.h"

#include "app/GameMainObject.h"
#include "direction/events/EventSceneSystem.h"
#include "engine/SceneObject.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/character/DummyCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "world/objects/EventCharacterData.h"

using namespace Norwend::Zoz;
using Norwend::Models::CharacterInventoryInfo;
using Norwend::Models::ItemInventoryModel;

namespace EventScene {

Routine CreationCommand::InitializeCommand() {
    // Looks through the whole CommandList, so the other commands must have been read by then.
    LoadMotionList = GetActionListForTarget(ObjectId);
    co_return;
}

Routine CreationCommand::TimeStopProcess() {
    EventActions actions;
    actions.LoadActionList = LoadMotionList;
    const OnEventCharacter onLoadEnd(this, &CreationCommand::Take);
    // A Make that ends without calling onLoadEnd enters nobody and leaves ObjectData empty.
    co_await Make(actions, onLoadEnd);
}
void CreationCommand::Take(EventCharacterData& data) {
    ObjectData = data;
    AddCharacterList(ObjectId, data, CreatePos, CreateRotY, IsGround);
}

// He isn't seen any more, but can still be told to do something.
void CreationCommand::OnDisable() {
    // A line without a length gets here before its TimeStopProcess has begun, so ObjectData is
    // still empty and he stays visible: 1.0 to 1.0 keeps him in sight, 1.0 to 5.0 hides him at
    // 5.0.
    if (ObjectData)
        ObjectData->GetObject().SetLocalScale({0, 0, 1});
}
void CreationCommand::GiveBack() {
    // Goes by number, not by ObjectData, so it is also asked for when nobody came. BreakOff and
    // FinalizeCommand both lead here.
    CurrentSystem().DestoryCharacter(ObjectId);
}

// ---- Each kind

static constexpr const char* kMoreActions = "Action/ACT_CHARA_PREVIEW_DRAMA";

static PlayerModelData LookOf(const NorwendData::CharacterData& row, bool isBattleModel,
                              const PlayerModelData::Codes& avatars) {
    PlayerModelData look;
    look.SetCharacterDataFromEditor(row, isBattleModel, avatars);
    return look;
}

static Shared<CharacterInventoryInfo> GetAvatar(std::int32_t species) {
    constexpr std::uint64_t kSomebody = 60'003'000'000;
    const auto avatar = ItemInventoryModel::Get().GetAvatar(species);
    // Only offline does a dummy stand in; otherwise a missing avatar stays null, and Make brings
    // nobody.
    if (avatar || !GameMainObject::IsOfflineMode())
        return avatar;
    return Shared<CharacterInventoryInfo>::Make(Norwend::Models::MakeDummyCharacter(kSomebody, 1));
}

Routine CreateAvatar::Make(EventActions actions, OnEventCharacter onLoadEnd) {
    const auto avatar = GetAvatar(Species);
    if (!avatar || !avatar->Data)
        co_return;
    actions.ActionPath = kMoreActions;
    const auto look = LookOf(*avatar->Data, IsBattleModel, avatar->Avatars);
    co_await EventPlayerCharacter::MakePlayerCharacter(avatar->Data, look, actions, onLoadEnd);
}

Routine CreateNorwend::Make(EventActions actions, OnEventCharacter onLoadEnd) {
    const Ptr<const NorwendData::NorwendTableData> row =
        &DatabaseAsset::GetInstance().GetNorwendTableData(NorwendTableCode);
    if (row->personData)
        co_await EventNorwendCharacter::MakeNorwendCharacter(row, actions, onLoadEnd);
}

// With None the row alone decides his look. ClothingCheck takes the look of the player's own one
// if there is one, else that of the row. NotCreateItUnlessHave brings nobody without an own one,
// and never uses the battle model.
Routine CreateCharacter::Make(EventActions actions, OnEventCharacter onLoadEnd) {
    using enum CreateCharacterCheckType;
    const auto row = CharacterTableHelper::GetCharacterData(CharacterTableCode);
    if (!row)
        co_return;
    Shared<CharacterInventoryInfo> owned;
    if (CheckType == ClothingCheck || CheckType == NotCreateItUnlessHave)
        owned = ItemInventoryModel::Get().GetCharacterFromBase(row->baseCharacterCode);
    const bool isOwned = owned && owned->Data;
    if (!isOwned && CheckType == NotCreateItUnlessHave)
        co_return;
    const bool isBattleModel = IsBattleModel && CheckType != NotCreateItUnlessHave;
    const auto look = isOwned ? LookOf(*owned->Data, isBattleModel, owned->Avatars) : LookOf(*row, isBattleModel, {});
    actions.ActionPath = kMoreActions;
    co_await EventPlayerCharacter::MakePlayerCharacter(row, look, actions, onLoadEnd);
}

Routine CreateMob::Make(EventActions actions, OnEventCharacter onLoadEnd) {
    if (const auto row = FieldNpcTableHelper::GetFieldNpcData(NpcTableCode))
        co_await EventMobCharacter::MakeNpcCharacter(row, actions, onLoadEnd);
}
Routine CreateNpc::Make(EventActions actions, OnEventCharacter onLoadEnd) {
    const auto row = FieldNpcTableHelper::GetFieldNpcData(NpcTableCode);
    if (!row)
        co_return;
    // Lives in the frame of this routine, and so outlasts the wait below.
    const BuildModelData look(*row);
    co_await EventNpcCharacter::MakeNpcCharacter(row, look, actions, onLoadEnd);
}

}  // namespace EventScene
