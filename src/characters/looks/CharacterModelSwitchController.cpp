/*
 * Swaps the visible body of a fighter between its own model and one built after another fighter,
 * and moves the action controller over to the body on show. Requests end in Show, at once for the
 * own body or through WaitSwitchModel, which waits for both fighters, builds or reuses the
 * borrowed model and then lends the skills. The caches own_ and borrowed_ keep model, action list
 * and worn data side by side, and isBorrowed_ tells which is shown. A waiting switch goes on only
 * after Initialize has supplied the own model.
 */
#include "CharacterModelSwitchController.h"

#include "battle/colosseum/ColosseumObjectData.h"
#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/PreloadLook.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/SceneObjectExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "protocol/enum_battle_condition_type.h"
#include "world/states/ConditionController.h"

COMPONENT(CharacterModelSwitchController);

using namespace Norwend::Zoz;
using Norwend::ActionCategory;
using Condition = Norwend::Network::mission_protocol::enum_battle_condition_type;

void CharacterModelSwitchController::Initialize(NorwendObjectData& objectData, Ref<MotionController> motionCtrl,
                                                const WornModels& worn) {
    objectData_ = objectData;
    // While a borrowed body is shown, Show has attached the borrowed list to the action
    // controller; taking it here would overwrite the own list with that of the lender.
    if (!isBorrowed_)
        own_.ActionDataList = objectData.ActionCtrl ? objectData.ActionCtrl->GetActionList() : nullptr;
    own_.Model = motionCtrl ? &motionCtrl->GetObject() : nullptr;
    own_.worn = worn;
    // The own model may have been exchanged under a borrowed body. Showing the borrowed one again
    // hides the new own model and attaches motion and actions anew.
    if (isBorrowed_)
        Show(true);
}

// ---- Requests

void CharacterModelSwitchController::SwitchModel(std::uint32_t targetObjectID, bool isStartMetamorphose,
                                                 bool isFinishMetamorphose, bool isForceCreateModel) {
    if (isFinishMetamorphose)
        ReturnToDefaultSkill();
    // A request that still waits is dropped, so its body can't appear over the one asked for last.
    switching_.Stop();
    if (objectData_ && own_.Model && targetObjectID == objectData_->ObjectID)
        Show(false);  // at once: its object may be about to be put away
    else
        switching_ = Start(WaitSwitchModel(targetObjectID, isStartMetamorphose, isForceCreateModel));
}
void CharacterModelSwitchController::SwitchModelByFinishMetamorphose() {
    SwitchModel(objectData_ ? objectData_->ObjectID : 0, false, true, false);
}
void CharacterModelSwitchController::SwitchDefaultModel() {
    if (objectData_)
        SwitchModel(objectData_->ObjectID, false, false, false);
}
void CharacterModelSwitchController::ReturnToDefaultSkill() {
    if (auto* battleData = dynamic_cast<BattleObjectData*>(objectData_.Get()))
        battleData->ReturnToDefaultSkill();
}

// ---- Another body

Routine CharacterModelSwitchController::WaitSwitchModel(std::uint32_t targetObjectID, bool isStart, bool isForced) {
    co_await Until([this] { return objectData_ && own_.Model; });  // that is being loaded
    // The id is compared again because SwitchModel sends even the own id here when objectData_ or
    // the own model was not there yet.
    if (targetObjectID == objectData_->ObjectID) {
        Show(false);
        co_return;
    }
    // That one has to come first.
    co_await Until([&] { return !BattleManager::GetInstance() || BattleManager::FindFighter(targetObjectID); });
    // The wait above also ends once there is no BattleManager, so the search is repeated and may
    // give null.
    const Ref<BattleObjectData> target = BattleManager::FindFighter(targetObjectID);
    if (!target || !target->PersonData())
        co_return;
    // A body built for the same lender is used again. After a switch to 7, another one to 7 only
    // calls Show, while one to 9, or a forced one, builds a new model.
    if (isForced || lenderId_ != targetObjectID || !borrowed_.Model)
        co_await CreateModel(target);
    else
        Show(true);
    // Loading takes time, and the lender may be gone by now.
    if (!target)
        co_return;
    // The scale goes on this object and not on the model; Show sets the own scale again when the
    // own body returns.
    GetObject().SetLocalScale(Vector3::One() * target->ModelScale);
    if (isStart)
        LendSkills(*target);
}

// Mobs and players share these steps once their look is known. The parameters are taken by value,
// so they live in the coroutine across the wait for the assets.
template <class Look>
Routine CharacterModelSwitchController::CreateModel(std::uint32_t lenderId, Look look, ActionSet set) {
    co_await PreloadLook(look, set);
    SceneObject* model = CharacterModels::Make(look);
    if (!model)
        co_return;  // it keeps the one that it shows
    CharacterBase::ZodoCharacter(*model, GetObject());
    model->Require<Animation>().cullingType = Animation::Culling::BasedOnRenderers;
    model->Require<MotionController>().motionLoader = MotionLoader(look);
    // The new action list is empty; files stays beside it until Show reads them into the list.
    const Ref<SceneObject> before = std::exchange(borrowed_, {.Model = *model,
                                                              .ActionDataList = Shared<ActionList>::Make(),
                                                              .files = ActionFiles(set, look),
                                                              .worn = CharacterBase::WornOf(look)})
                                        .Model;
    // Set only after the model exists, so a failed build for a new lender is tried again at the
    // next request.
    lenderId_ = lenderId;
    Show(true);
    // Show(true) hides only the own model. The former borrowed one is in no cache any more and has
    // to go here, after the actions have moved to its successor.
    if (before)
        before->DestroyNow();
}

Routine CharacterModelSwitchController::CreateModel(Ref<BattleObjectData> target) {
    const std::uint32_t id = target->ObjectID;
    if (const auto mob = target->mobData()) {
        const BuildModelData look(*mob);
        co_await CreateModel(id, look, ActionSet::BattleMob);
        co_return;
    }
    PlayerModelData look;
    if (const auto* player = dynamic_cast<const PlayerBattleData*>(target.Get())) {
        look.SetPlayerInfo(player->PlayerInformation);
    } else if (const auto* unit = dynamic_cast<const ColosseumObjectData*>(target.Get())) {
        const auto& info = unit->ColosseumCharacterData;
        look.SetPlayerInfo(info.code, true, info.avatar, info.equipment);
    } else {
        co_return;
    }
    co_await CreateModel(id, look, ActionSet::BattlePlayer);
}

// Returns before touching anything if the wanted cache has no model, so the body on show is not
// hidden without a replacement.
void CharacterModelSwitchController::Show(bool isBorrowed) {
    auto &next = isBorrowed ? borrowed_ : own_, &other = isBorrowed ? own_ : borrowed_;
    if (!next.Model)
        return;
    if (other.Model)
        other.Model->SetActive(false);
    isBorrowed_ = isBorrowed;
    next.Model->SetActive(true);
    auto& data = *objectData_;
    auto& motion = next.Model->Require<MotionController>();
    data.MotionCtrl = motion;
    if (data.ActionCtrl) {
        auto& actions = *data.ActionCtrl;
        // Actions stay paused while list, files and motions are exchanged, so none runs with the
        // list of one body and the motion of the other.
        actions.PauseAction();
        actions.AttachActionList(next.ActionDataList);
        actions.SetVariationCode(next.worn.personCode);
        // The exchange empties files, so each list is filled once and later calls for the same
        // body use it as it is.
        if (const auto files = std::exchange(next.files, std::nullopt))
            files->LoadAction(actions);
        actions.AttachAnimationController(motion);
        actions.LoadMotionFromActionList(ActionCategory::LOAD_TYPE::BATTLE);
        actions.ForceReflectNowMotion();
        actions.RestartAction();
        actions.PlayAction();
    }
    if (!isBorrowed)
        GetObject().SetLocalScale(Vector3::One() * data.ModelScale);
    CharacterBase::OnModelSwitch(data, motion, next.worn);
    MobPartObjectController::OnCreateRangeSwitchMobModel(data);
}

// The other one's second skill becomes the first one that it may choose.
void CharacterModelSwitchController::LendSkills(const BattleObjectData& target) {
    constexpr std::uint32_t enemyActiveSkillIndex = 1, selfActiveSkillIndex = 10;
    auto* own = dynamic_cast<BattleObjectData*>(objectData_.Get());
    // The condition may have ended while the switch was waiting, and then no skills are lent.
    if (!own || !own->ConditionCtrl || !own->ConditionCtrl->IsCondition(Condition::metamorphose))
        return;
    auto skills = target.m_useSkillList;
    if (const auto* active = skills.Find(enemyActiveSkillIndex)) {
        // Copied before the write, since adding an entry under 10 could move the storage that
        // active points into.
        const BattleSkillParam skill = *active;
        skills[selfActiveSkillIndex] = skill;
    }
    own->UpdateUseSkillsMetamorphose(skills);
}

// ---- What others ask

void CharacterModelSwitchController::OnRecycleState() {
    switching_.Stop();
    if (!objectData_ || !isBorrowed_)
        return;
    Show(false);
    // Show leaves the flag alone when the own model is gone, so it is cleared here in that case
    // too.
    isBorrowed_ = false;
    if (borrowed_.Model)
        borrowed_.Model->DestroyNow();
    borrowed_ = {};
    lenderId_ = 0;
}
void CharacterModelSwitchController::OnHideStateCharacter(bool isHide) {
    // Only the children are switched. The active state of the two roots stays as Show left it, so
    // unhiding doesn't bring both bodies up.
    for (const auto& model : {own_.Model, borrowed_.Model})
        SceneObjectExtensions::SetActiveForChildren(model, !isHide);
}
SceneObject* CharacterModelSwitchController::ActiveRootObject() const {
    return (isBorrowed_ ? borrowed_ : own_).Model.Get();
}
