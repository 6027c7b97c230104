/*
 * Tunes AttentionToAll for the fighters of the party battle, setting distance limit and move rate
 * once the base has woken.
 */
#include "battle/party/BattleManager.h"
#include "characters/actions/AttentionToAll.h"
#include "engine/ComponentType.h"

class BattleCharacterAttentionController : public AttentionToAll<BattleManager, BattleObjectData> {
    void OnWake() override {
        AttentionToAll::OnWake();
        distanceLimit_ = 20;
        moveRate_ = 1.2f;
    }
};
COMPONENT(BattleCharacterAttentionController);
