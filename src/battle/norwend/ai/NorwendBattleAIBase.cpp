#include "NorwendBattleAIBase.h"

#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "engine/ComponentType.h"
#include "engine/NavAgent.h"
#include "engine/NotBuilt.h"

COMPONENT(NorwendBattleAIBase);

// What he is doing, until he does something else.
class NorwendBattleAIActionBase : public Tracked {};
// How he uses his weapons.
class NorwendBattleAIFireControllerBase : public Tracked {};

NorwendBattleAIBase::NorwendBattleAIBase() = default;
NorwendBattleAIBase::~NorwendBattleAIBase() = default;

void NorwendBattleAIBase::AttachCharacter(Character& character, NavAgent& agent, bool isLocalCharacter) {
    character_ = character;
    characterController_ = character.BattleCharacterController;
    agent_ = agent;
    agent.onlyPlans = true;
    isLocal_ = isLocalCharacter;
}
void NorwendBattleAIBase::RequestInitializeFireControl() {}
void NorwendBattleAIBase::UpdateAILocal(bool isLocalCharacter) {
    isLocal_ = isLocalCharacter;
}
void NorwendBattleAIBase::StopAI() {
    isLocal_ = false;
}
void NorwendBattleAIBase::ReceiveFireTargetCommand(std::uint64_t, std::uint32_t) {
    NOT_BUILT("NorwendBattleAIBase::ReceiveFireTargetCommand");
}
void NorwendBattleAIBase::AnalyseTargetHate() {
    NOT_BUILT("NorwendBattleAIBase::AnalyseTargetHate");
}
void NorwendBattleAIBase::ClearHateMap() {
    hateMap_.clear();
}
void NorwendBattleAIBase::OnFrame() {}
