/*
 * Fills the hands of cards of both sides, keeps the list of what stands on the map and counts the
 * elixir. A newcomer has his models loaded first, is then made, and passes through Enter, which
 * puts him on the list and in his place. The models take time, so notices about somebody may come
 * before he does; they wait under his object id, and Enter and ShowArrival use them up. Somebody
 * whom the player puts down himself takes another way: CreateCharacter makes him hidden, and
 * Confirm gives him his id and hit points once the server's record is there.
 */
#include "ColosseumInventoryController.h"

#include <algorithm>

#include "battle/colosseum/ColosseumCharacters.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/NorwendPartsBattleData.h"
#include "battle/party/SideRing.h"
#include "characters/looks/BattleCharacters.h"
#include "characters/looks/BattleNorwendCharacter.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "core/constants/EffectTransformID.h"
#include "engine/Tween.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettings.h"
#include "masterdata/GimmickData.h"
#include "masterdata/lookups/Battles.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "protocol/battle_baseinformation_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/colosseum_create_character_struct.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/features/colosseum/battle/UIColosseumMarks.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using ObjectState::OBJECT_STATE;
using Objects = ColosseumInventoryController::Objects;

void ColosseumInventoryController::OnUpdate() {
    coming_.Step();
    news_.OnUpdate();
}

// ---- Cards

static Ref<ColosseumObjectData> CardOf(const Objects& cards, std::uint32_t slotId) {
    // An entry may have become null, so it is tested before its slot is read. If two cards had the
    // same slot, the first would be found.
    const auto found = std::find_if(cards.begin(), cards.end(), [=](const auto& card) {
        return card && card->ColosseumTeamSlotData.slot_id == slotId;
    });
    return found == cards.end() ? nullptr : *found;
}
Ref<ColosseumObjectData> ColosseumInventoryController::GetCharacterInfo(std::uint32_t slotId) const {
    return CardOf(CharacterDataInventory, slotId);
}
Ref<ColosseumObjectData> ColosseumInventoryController::GetEnemeyCharacterInfo(std::uint32_t slotId) const {
    return CardOf(EnemyCharacterDataInventory, slotId);
}

static void AddCard(Objects& cards, const ColosseumCharacter::Record& info, const ColosseumCharacter::Slot& slot) {
    if (auto* card = ColosseumCharacter::Make(info, slot)) {
        // Under the root of the battle the card goes when that root is destroyed. Setup must
        // therefore have run before any card is added.
        card->GetObject().SetParent(*ColosseumManager::GetInstance()->RootColosseumObject);
        cards.emplace_back(card);
    }
}

// Those who are lent have no serial of their own: each record serves once.
Routine ColosseumInventoryController::CreateAll(std::vector<Character> characters, std::vector<Slot> team) {
    for (const Slot& slot : team) {
        // With two slots of serial 0 and two records of serial 0, the first slot takes the first
        // record, and the second slot gets the other because the first has been erased. A slot
        // without a record is left out, and GetCharacterInfo then gives null for it.
        const auto found = std::find_if(characters.begin(), characters.end(),
                                        [&](const Character& one) { return one.serial == slot.serial; });
        if (found == characters.end())
            continue;
        // A copy, because the erase makes the iterator invalid while the record is still needed
        // after the wait.
        const Character character = *found;
        characters.erase(found);
        co_await ColosseumCharacter::Preload(ColosseumCharacter::LookOf(character));
        AddCard(CharacterDataInventory, character, slot);
    }
}

Routine ColosseumInventoryController::CreateAllEnemy(std::vector<Character> characters) {
    using Rules = ColosseumRegulationUtility;
    // Built from all characters before the loop, since the additional cost of one depends on the
    // whole team. Its slots run parallel to `characters`.
    const Models::ColosseumFormationTeam team(characters);
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const auto& known = team.FormationSlots[i].InventoryInfo;
        // Slots count from 1: the character at index 0 gets slot 1, the one at index 7 slot 8. The
        // cost keeps its default where the character has no data.
        Slot slot{.slot_id = static_cast<std::uint32_t>(i) + 1, .serial = characters[i].serial};
        if (known && known->Data)
            slot.cost =
                static_cast<std::int32_t>(Rules::CostOf(*known->Data, Rules::AdditionalCost(known.get(), team)));
        co_await ColosseumCharacter::Preload(ColosseumCharacter::LookOf(characters[i]));
        AddCard(EnemyCharacterDataInventory, characters[i], slot);
    }
}

ColosseumObjectData* ColosseumInventoryController::CreateCharacter(std::uint32_t slotId) {
    const auto manager = ColosseumManager::GetInstance();
    const auto card = GetCharacterInfo(slotId);
    // A second character out of the card's records; the card itself stays in the hand. The new one
    // has no object id yet and isn't put on the list of the map here, so Find doesn't know him by
    // this call.
    auto* one = card ? ColosseumCharacter::Make(card->ColosseumCharacterData, card->ColosseumTeamSlotData) : nullptr;
    if (!one)
        return nullptr;
    one->TeamId = manager->IDAndFlag->TeamID;
    manager->RootCharacterObjectController->AddSelfCharacter(one->GetObject());
    one->GetObject().SetActive(false);
    if (const auto marks = UIColosseumMarks::GetInstance())
        marks->ShowName(*one, UIColosseumCharacterName::PlayType::FadeInAndStop);
    return one;
}

// ---- What stands on the map

void ColosseumInventoryController::AddCreatedCharacter(ColosseumObjectData& one) {
    auto& root = *ColosseumManager::GetInstance()->RootCharacterObjectController;
    if (one.IsNorwend())
        root.AddNorwendCharacter(one.GetObject());
    else if (one.IsGimmick())
        root.AddGimmickCharacter(one.GetObject());
    else
        root.AddPlayerCharacter(one.GetObject());
    CreatedCharacterInventory.emplace_back(one);
}
void ColosseumInventoryController::RemoveCreatedCharacter(std::uint32_t objectId) {
    // Looks only at whole objects: the id of a Norwend's part, which Find would accept, removes
    // nothing here. An unknown id is ignored.
    const auto found = std::find_if(CreatedCharacterInventory.begin(), CreatedCharacterInventory.end(),
                                    [=](const auto& one) { return one && one->ObjectID == objectId; });
    if (found == CreatedCharacterInventory.end())
        return;
    (*found)->GetObject().Destroy();
    // Last, because the object is reached through the entry; taking the entry off the list alone
    // would leave the object in the scene.
    CreatedCharacterInventory.erase(found);
}

Ref<BattleObjectData> ColosseumInventoryController::Find(std::uint32_t objectId) const {
    for (const auto& one : CreatedCharacterInventory) {
        // Id 0 stands for nobody, so the answer to it is null even if an object on the list has no
        // id.
        if (!objectId || !one)
            continue;
        if (one->ObjectID == objectId)
            return one;
        for (const auto& part : one->NorwendPartsData)
            if (part && part->ObjectID == objectId)
                return part;
    }
    return nullptr;
}
Objects ColosseumInventoryController::GetAllNorwendData() const {
    Objects norwends;
    std::copy_if(CreatedCharacterInventory.begin(), CreatedCharacterInventory.end(), std::back_inserter(norwends),
                 [](const auto& one) { return one && one->IsNorwend(); });
    return norwends;
}

Routine ColosseumInventoryController::CreateNorvend(std::vector<NorwendRecord> norwends) {
    for (const auto& norwend : norwends) {
        // One Norwend after another, with a frame between them, so that their creation doesn't
        // fall into a single frame. The list is taken by value because it must outlast these
        // waits.
        co_await BattleNorwendCharacter::Preload(norwend);
        if (auto* one = ColosseumNorwendCharacter::Make(norwend))
            Enter(*one, norwend.baseinformation);
        co_await NextFrame();
    }
}

// ---- Who comes

void ColosseumInventoryController::Enter(ColosseumObjectData& one, const Base& base) {
    // His death was told while he was still loading. He must not get onto the list, so this comes
    // before everything else; the mark is used up, and his waiting news is dropped with him.
    if (dead_.erase(base.battleobjectid)) {
        news_.Forget(base.battleobjectid);
        return one.GetObject().Destroy();
    }
    AddCreatedCharacter(one);
    auto place = base.position;
    // A Norwend is never placed below height 0: a y of -1.5 becomes 0, a y of 2 stays.
    if (one.IsNorwend())
        place.y = std::max(place.y, 0.0f);
    FieldScene::SetUpStartPosition(one, place);
    one.IsEnable = true;
    one.SetConfirm(true);
    // Whoever is summoned, and every gimmick, starts out hidden with ADVENT as the first state;
    // the others are visible at once.
    if (base.summons || one.IsGimmick()) {
        one.StateCtrl->HideStateCharacter(true);
        one.StateCtrl->FirstState = OBJECT_STATE::ADVENT;
    }
    if (const auto marks = UIBattleMarks::GetInstance())
        marks->Follow(one);
    // Both are taken out whichever is used, so neither is left for later. A stop outweighs a move:
    // he is put straight where he stopped. With neither he stays at the place from `base`.
    const auto move = moveDictionary_.extract(base.battleobjectid);
    const auto stop = cancelDictionary_.extract(base.battleobjectid);
    if (stop)
        FieldScene::SetUpStartPosition(one, stop.mapped().position);
    else if (move)
        one.RemoteCtrl->OnRecvMoveNotify(move.mapped().time, move.mapped().states, move.mapped().positions, true,
                                         false);
}

void ColosseumInventoryController::ShowArrival(ColosseumObjectData& one) {
    SideRing::Lay(one);
    // If his start was told before he arrived, the mark in started_ is used up here and no timer
    // is shown.
    if (const auto marks = UIColosseumMarks::GetInstance(); marks && !started_.erase(one.ObjectID))
        marks->ShowTimer(one);
    if (one.IsEnemy())
        return BattleMarkers::CreatePopEnemyEffect(one);
    if (const auto root = EffectRootController::FindEffectRoot())
        root->CreateTransformEffectToController({.id = EffectTransformID::ColosseumPopPlayer, .targetObjectData = one},
                                                {});
}

// The turn may have ended before he has landed.
void ColosseumInventoryController::Confirm(ColosseumObjectData& one, const Created& record) {
    // The tween goes first, as it would otherwise keep moving him away from the position set next.
    if (auto* landing = one.GetObject().Find<TweenPosition>())
        landing->SetEnabled(false);
    one.GetObject().SetPosition(one.OldPosition);
    one.ObjectID = record.objectid;
    one.TeamId = record.teamid;
    // He is new, so he begins with all his hit points. BringCharacter instead takes both numbers
    // from the server, since somebody who has been there before may be hurt.
    one.MaxHp = static_cast<std::int32_t>(record.character.hp);
    one.SetNowHp(one.MaxHp);
    one.IsEnable = true;
    one.SetConfirm(true);
    if (const auto marks = UIBattleMarks::GetInstance())
        marks->Follow(one);
    ShowArrival(one);
}

Routine ColosseumInventoryController::BringCharacter(Character character, PlayerModelData look, Base base,
                                                     std::optional<std::uint32_t> card) {
    co_await ColosseumCharacter::Preload(look);
    // Looked up only after the wait: the same id may have come onto the map while the models
    // loaded, and nobody may stand there twice.
    auto* one =
        Find(base.battleobjectid) ? nullptr : ColosseumCharacter::Make(character, {.slot_id = card.value_or(0)}, look);
    if (!one)
        co_return;
    // Id, team and hit points are set before Enter, which already hands him to the marks.
    one->ObjectID = base.battleobjectid;
    one->TeamId = base.teamid;
    one->MaxHp = static_cast<std::int32_t>(base.maxhp);
    one->SetNowHp(static_cast<std::int32_t>(base.hp));
    Enter(*one, base);
    // Three cases: without a value in `card` he just stands there; with 0 he arrives without a
    // name; with slot 3, say, his name is shown as well.
    if (!card || !one->IsEnable)  // he has fallen before he came
        co_return;
    if (const auto marks = UIColosseumMarks::GetInstance(); marks && *card)
        marks->ShowName(*one, UIColosseumCharacterName::PlayType::FadeInAndFadeOut);
    ShowArrival(*one);
}
Routine ColosseumInventoryController::BringGimmick(std::uint64_t code, Base base, bool isSpecial) {
    const auto row = GimmickTableHelper::GetGimmickData(code);
    if (!row)
        co_return;
    co_await BattleGimmickCharacter::Preload(row);
    // Asked after the wait for the same reason as in BringCharacter.
    if (Find(base.battleobjectid))
        co_return;
    auto& one = ColosseumNorwendGimmick::Make(*row, base);
    if (isSpecial)
        one.ObjectType = ::ObjectType::SpecialGimmick;
    Enter(one, base);
    if (isSpecial && row->opacityType)
        ColosseumNorwendGimmick::LetLookThrough(one);
}

// ---- Elixir

void ColosseumInventoryController::InitializeElixir() {
    using Kind = ColosseumIDAndFlag::Kind;
    const std::uint32_t kind = ColosseumManager::GetInstance()->IDAndFlag->ColosseumType;
    const auto most = GameSettings::Get<std::uint32_t>("COLOSSEUM_ELIXIR_MAX", 0, "0");
    // The comparison serves as a column: 1 for the two event duels, 0 for all others.
    const std::size_t column = kind == Kind::duel_event || kind == Kind::duel_event2;
    MaxElixir = static_cast<float>(most);
    // Both sides begin with the same amount; in the tutorial that is the full one.
    Team1Elixir = Team2Elixir =
        kind == Kind::tutorial ? most : GameSettings::Get<std::uint32_t>("COLOSSEUM_ELIXIR_DEFAULT", column, "0");
}
float ColosseumInventoryController::ElixirRange(std::uint32_t team) {
    // The test keeps from dividing by 0 while no maximum is set. With 4 of 10 the result is 0.4.
    return MaxElixir > 0 ? static_cast<float>(Elixir(team)) / MaxElixir : 0;
}
void ColosseumInventoryController::UseElixir(std::uint32_t team, std::uint32_t cost) {
    // The numbers are unsigned, so no more is taken than is there: a cost of 5 with 3 left takes 3
    // and leaves 0, where a plain subtraction would wrap round to a huge amount.
    Elixir(team) -= std::min(Elixir(team), cost);
}

}  // namespace Norwend::Zoz
