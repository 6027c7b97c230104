#pragma once
#include <set>

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/Maths.h"
#include "masterdata/Forward.h"
#include "world/effects/HeldEffect.h"

namespace NorwendData {
struct EmotionTableData;
}

namespace Norwend::Zoz {

class ActiveBlockEventLocation;
class FieldManager;
class FieldObjectData;
class SelfPlayerFieldData;

// When the player's character meets somebody: who runs into a monster fights it, who comes near the one that he was
// sent to talks. The server hears of it, once for a while.
class FieldTouch : public Tracked {
public:
    explicit FieldTouch(FieldManager& field) : field_(field) {}
    void InitializeManager();  // with what the server has tuned
    void OnUpdate();
    void UpdateIdleTime();

    // ---- Whom the player is heading for; null for nobody
    Ref<FieldObjectData> FocusedCharacter() const { return focused_; }
    void SetFocusedCharacter(FieldObjectData* one);
    Event<Ref<FieldObjectData>> OnFocusedCharacterUpdate;
    Event<> OnFocusedNorwendPost;

    // ---- Distances
    bool IsInTouchDistance(const FieldObjectData& one) const;
    float GetTalkCharacterDistance(const FieldObjectData& one) const;  // 0 and below: they can talk

    // ---- What is sent
    void SendTouchTalkCharacter(FieldObjectData& one);  // it was tapped, and is near
    void SendFocusedTalkCharacter(FieldObjectData& one);
    void SendBlockObjectTouch(SelfPlayerFieldData& from, FieldObjectData& to);
    void SendBlockObjectTouchCore(SelfPlayerFieldData& from, FieldObjectData& to);
    static void SendRectTouch(std::uint32_t objectId, std::uint32_t eventId);
    void SendBlockRectTouch(SelfPlayerFieldData& from, const ActiveBlockEventLocation& to);
    void SetBlockObjectTouchThrough();  // nothing more for a moment
    bool IsSendBlockObjectTouch() const { return touchDelay_ > 0; }
    Ref<FieldObjectData> LastTouched() const { return touched_; }
    void SetTouchTouchInvincible();  // fresh in a place, nobody bothers the player
    void LeaveAlone();               // he won't fight whom he has met, until he has gone away and come back

    // ---- Left alone
    bool IsIdle() const { return idleTime_ > idleTimeThreshold_; }
    void ResetIdleTime() { idleTime_ = 0; }
    void RequestEmotion(const NorwendData::EmotionTableData& emotion);

private:
    bool CheckTouchCharacter(const FieldObjectData& one, const Bounds& self) const;
    bool Meet(SelfPlayerFieldData& self, FieldObjectData& one, const Bounds& bounds);
    bool CountDown(float& time, int color);
    float TalkRange(const FieldObjectData& one) const;

    FieldManager& field_;
    Ref<FieldObjectData> focused_, touched_;
    std::set<std::uint32_t> declined_;  // by object id
    HeldEffect focusEffect_;
    float chasingAddBounds_ = 0, addBounds_ = 0, addTalkRange_ = 0;
    float touchDelayReset_ = 0, touchDelay_ = 0, touchInvincibleReset_ = 0, touchInvincible_ = 0;
    float idleTime_ = 0, idleTimeThreshold_ = 60;
    Vector3 declinedAt_;
    DateTime emotionCoolTime_;
};

}  // namespace Norwend::Zoz
