/*
 * Lets a developer choose one fighter and make him use skills, change state, take hits, turn or
 * change colour, and put new fighters into the battle. Open picks a Target and shows a page; most
 * buttons then act on that Target through its controllers, each checked before use. PlaySkills and
 * OnClickAllCharacterMove address everybody in CharacterList instead. Inputs are read at the
 * moment of the click, and text that gives no number either does nothing or opens a dialog.
 */
#include "UIBattleDebug.h"

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/Fighters.h"
#include "characters/actions/ActionController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Physics.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/battle_characterinformation_struct.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/RemoteObjectController.h"

COMPONENT(UIBattleDebug);

using namespace Norwend::ObjectState;
using namespace Norwend::Zoz;

void UIBattleDebug::Open() {
    WindowBase::Open();
    FindTarget(false);
    // The first opening shows DEFAULT; later ones return to the page shown last, because nowPage_
    // outlives the closing.
    UpdatePage(nowPage_.value_or(DEFAULT));
}
void UIBattleDebug::UpdatePage(Page page) {
    nowPage_ = page;
    for (std::size_t i = 0; i < pages.size(); ++i) {
        // Page values are indexes here: for COLOR, which is 1, pages[1] alone is active and
        // tabs[1] alone cannot be pressed.
        pages[i].SetActive(i == page);
        UIUtility::EnableButton(tabs[i], i != page);
    }
}

// ---- Whom the buttons drive

void UIBattleDebug::SetTarget(Ref<BattleObjectData> target) {
    Target = target;
    targetInfoLabel->text = target ? FormatText("{0}:{1}", target->ObjectID, target->Name) : "target not found.";
}
// Behind the last one comes nobody, then the first again.
void UIBattleDebug::FindTarget(bool reversed) {
    // Copied into a vector so that one search serves both directions: going back is going forward
    // through the reversed copy.
    std::vector<Ref<BattleObjectData>> all;
    if (const auto battle = BattleManager::GetInstance())
        for (const auto& [id, one] : battle->CharacterList)
            if (one)
                all.push_back(one);
    if (reversed)
        std::reverse(all.begin(), all.end());
    // With A, B and C in the list and B as Target, the next is C; after C comes the end, which
    // means nobody, and from nobody the search starts at A again. Reversed, it starts at C.
    auto next = all.begin();
    if (Target) {
        next = std::find(all.begin(), all.end(), Target);
        // Steps on only if Target was found. One who has left the list gives the end already, and
        // stepping past that would be undefined; the result is then nobody.
        next += next != all.end();
    }
    SetTarget(next == all.end() ? nullptr : *next);
}
void UIBattleDebug::OnClickSetFocusedCharacter() {
    const auto battle = BattleManager::GetInstance();
    // With no battle or nobody in focus the present Target stays.
    if (const auto focused = battle ? battle->Orders->FocusedCharacter() : nullptr)
        SetTarget(focused);
}

// ---- Skills

std::uint64_t UIBattleDebug::FindSkill(const BattleObjectData& one, std::size_t index) {
    // A mob's slots are counted from 0 without a special first one. 0 is the answer for a place
    // without a skill.
    if (const auto mob = one.IsMob() ? one.mobData() : nullptr)
        return index < mob->skilSlot.size() ? mob->skilSlot[index].id : 0;
    // Has one skill, taken from the row of its level, so each index gives the same code.
    if (one.IsNorwend())
        return OrEmpty(NorwendLevelTableHelper::GetNorwendLevelData(one.Level)).normalSkill1;
    const auto character = one.IsPlayer() ? one.charaData() : nullptr;
    if (!character || !character->skill)
        return 0;
    // For a player, place 0 is the default skill and the active ones follow, shifted by one: index
    // 2 reads others[1]. With three active skills, index 3 is the last that gives a code.
    const auto& others = character->skill->activeSkillCodeList;
    return !index ? character->skill->defaultSkillCode : index <= others.size() ? others[index - 1] : 0;
}
void UIBattleDebug::PlaySkill(BattleObjectData& one, std::size_t index) {
    const std::uint64_t code = FindSkill(one, index);
    // Code 0 stands for no skill and is not looked up; an unknown code ends in the same way, with
    // no request.
    const auto skill = code ? SkillTableHelper::GetSkillData(code) : nullptr;
    if (skill && one.StateCtrl)
        one.StateCtrl->RequestState(State::SP_ATK_REMOTE, SkillExtend{.skill = skill});
}
void UIBattleDebug::PlayOwnSkill(std::size_t index) {
    if (Target)
        PlaySkill(*Target, index);
}
void UIBattleDebug::PlaySkills(std::size_t index) {
    // The index is resolved for each fighter on his own, so the same button plays different
    // skills, and those with nothing at that place stay as they are.
    if (const auto battle = BattleManager::GetInstance())
        for (const auto& [id, one] : battle->CharacterList)
            if (one)
                PlaySkill(*one, index);
}

// ---- Actions and states

void UIBattleDebug::OnClickPlayAction() {
    const auto action = ParseNumber<std::uint32_t>(actionIdInput->Value());
    if (action && Target && Target->ActionCtrl)
        Target->ActionCtrl->StartAction(*action);
}
void UIBattleDebug::PlayState(State state, const ObjectStateExtend& extend) {
    if (Target && Target->StateCtrl)
        Target->StateCtrl->RequestState(state, extend);
}
void UIBattleDebug::Hit(State state, bool isBehind) {
    if (!Target)
        return;
    const DAMAGE_SIDE side = isBehind ? DAMAGE_SIDE::BACK : DAMAGE_SIDE::FRONT;
    // A blow from the front pushes against the way he faces, one from behind along it. Facing (0,
    // 0, 1), he gets (0, 0, -2) from the front and (0, 0, 2) from behind.
    const Vector3 way = Target->GetObject().Forward() * (isBehind ? 2.0f : -2.0f);
    // Each state gets the extend type that belongs to it. The last branch serves KNOCKBACK and
    // NO_MOTION_KNOCKBACK alike, so a new kind of hit with other data needs its own branch.
    if (state == State::DAMAGE)
        PlayState(state, DamageExtend{side});
    else if (state == State::BLOWOFF)
        PlayState(state, BlowOffExtend{.way = way, .moveTime = 0.5f, .rigidTime = 0.5f, .downTime = 2, .side = side});
    else
        PlayState(state, KnockbackExtend{.way = way, .moveTime = 1, .side = side});
}
void UIBattleDebug::OnClickStateReset() {
    // Forced, unlike the states in PlayState, which are only requested.
    if (Target && Target->StateCtrl)
        Target->StateCtrl->ForceChangeState(State::IDLE);
}
void UIBattleDebug::Turn(int degrees) {
    if (!Target || !Target->RemoteCtrl)
        return;
    const auto& object = Target->GetObject();
    // Uses the controller's entry for move cancel notices, with his own position and a new
    // direction. The sum loses its fraction in the cast: 30.7 plus 20 becomes 50.
    Target->RemoteCtrl->OnRecvMoveCancelNotify(NetworkManager::c3sVectorDirection(
        object.Position(), static_cast<int>(object.LocalAngles().y + static_cast<float>(degrees))));
}

// ---- Colours, new ones, and all at once

void UIBattleDebug::OnClickAddColor() {
    const auto code = ParseNumber<std::int32_t>(colorCodeInput->Value());
    if (code && Target && Target->ColorCtrl)
        Target->ColorCtrl->Add(*code);
}
void UIBattleDebug::OnClickDeleteColor() {
    const auto code = ParseNumber<std::int32_t>(colorCodeInput->Value());
    if (code && Target && Target->ColorCtrl)
        Target->ColorCtrl->Delete(*code);
}

// Beside whom the camera looks at, else where its middle meets the ground.
static Vector3 PlaceForNew(const BattleManager& battle) {
    if (const auto focused = battle.Orders->FocusedCharacter())
        return focused->GetObject().Position() + Vector3{1, 0, 0};
    // The ray goes through the middle of the display and meets only the map's collision layer.
    // Without a camera or a hit the place is the origin.
    const Camera* camera = Camera::Main();
    const auto ground = camera ? Physics::Raycast(camera->ScreenPointToRay(Display::Size() / 2), Physics::kEndless,
                                                  LayerUtility::MapCollision)
                               : std::nullopt;
    return ground ? ground->point : Vector3{};
}
void UIBattleDebug::OnClickCreateCharacter() {
    constexpr int kDirection = 135, kHealth = 100;
    const auto battle = BattleManager::GetInstance();
    const auto code = ParseNumber<std::uint64_t>(createCharacterCodeInput->Value());
    const auto row = code ? CharacterTableHelper::GetCharacterData(*code) : nullptr;
    // A row without skill data is refused as well, because the default skill is read from it
    // below.
    if (!row || !row->skill)
        return CommonDialogManager::Open_Ok("There is no such character.");
    if (!battle)
        return;
    Norwend::Network::mission_protocol::battle_characterinformation_struct hero;
    auto& base = hero.baseinformation;
    // The new id is one above the highest in use: with 3 and 7 taken it becomes 8. Reusing an id
    // would give two fighters the same key.
    for (const auto& [id, one] : battle->CharacterList)
        base.battleobjectid = std::max(base.battleobjectid, id + 1);
    // The new hero belongs to the player himself and stands on his team.
    base.ownerid = BattleManager::SelfPlayerID();
    base.teamid = battle->SelfTeamID;
    base.hp = base.maxhp = kHealth;
    base.scale = 1;
    base.position = NetworkManager::c3sVectorDirection(PlaceForNew(*battle), kDirection);
    hero.characterinfo.code = *code;
    hero.characterinfo.level.level = 1;
    hero.defaultskill.skillcode = row->skill->defaultSkillCode;
    hero.stamina = kHealth;
    battle->Objects->PopBattleCharacter({hero});
}
void UIBattleDebug::OnClickCreateMob() {
    const auto battle = BattleManager::GetInstance();
    const auto code = ParseNumber<std::uint32_t>(createMobCodeInput->Value());
    // The code is checked against the table first, so the dialog appears even when no battle is
    // running.
    if (!code || !Tables().MobTable.Find(*code))
        return CommonDialogManager::Open_Ok("There is no such monster.");
    if (battle)
        battle->Objects->DebugPopMonster(*code, PlaceForNew(*battle));
}
void UIBattleDebug::OnClickAllCharacterMove() {
    const auto battle = BattleManager::GetInstance();
    const auto distance = ParseNumber<float>(personal1MoveDistanceInput->Value());
    if (!battle || !distance)
        return;
    // Each goes along his own facing, not one common direction; a negative distance sends them
    // backwards.
    for (const auto& [id, one] : battle->CharacterList)
        if (one)
            battle->Orders->SendObjectMoveRequest(*one,
                                                  one->GetObject().Position() + one->GetObject().Forward() * *distance);
}
