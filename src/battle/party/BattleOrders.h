#pragma once
#include <map>
#include <set>

#include "core/input/InputControl.h"
#include "world/effects/HeldEffect.h"
#include "world/objects/BattleObjectData.h"

class BattleManager;

// The player's hand in a battle: he chooses some of his people and sends them to somebody or to a place, aims a skill,
// or looks at somebody. Everything is a request: they go when the server says so.
class BattleOrders : public Tracked {
public:
    enum class TargetState { None, Select, Targeting, Death };
    using Characters = std::vector<Ref<BattleObjectData>>;

    explicit BattleOrders(BattleManager& battle) : battle_(battle) {}
    void InitializeInteractive();
    void FinalizeInteractive();
    void OnUpdate();  // late in each frame

    // ---- Who is chosen
    Characters OwnCharacters() const;  // those that take orders
    Characters SelectedCharacters() const;
    bool CanTargeting() const { return !SelectedCharacters().empty(); }
    TargetState StateOf(const BattleObjectData& hero) const;
    void Select(BattleObjectData& hero);
    void Cancel(BattleObjectData& hero);  // also an order that he follows
    void RequestSelectAllCharacter();
    void RequestDeselectAllCharacter();
    void ResetTarget(bool forceDeleteLine);  // what is being ordered isn't any more

    // ---- Who is looked at
    void FocusCharacter(Ref<BattleObjectData> character);
    void UnfocusCharacter();
    void LookAtFocused() const;  // the camera follows him again
    Ref<BattleObjectData> FocusedCharacter() const { return focused_; }

    void SendObjectMoveRequest(BattleObjectData& hero, Vector3 point, OrNull<const BattleObjectData> target = nullptr);
    // The view follows a finger at the screen's edge, once it has come from elsewhere: the buttons lie there, too.
    void MoveTargetWithViewportPointEdge(Vector2 position);

private:
    void ForgetTheFallen();
    void ReleaseFinger();
    void OnScreenPressed(SceneObject* ui, bool pressed, Vector2 position);
    void OnScreenDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position);
    void OffScreenDragEnd();
    void OnScreenPressedDown(SceneObject* ui, Vector2 position);
    void OnScreenPressedUp(SceneObject* ui, Vector2 position);
    void Tap(SceneObject* ui, Vector2 position);
    void TapButton(BattleObjectData& hero);
    void OnMoveTeamOrder(BattleObjectData& target);
    void OnDragTargetBtn(Vector2 position);
    void DrawGuides();
    void SetTargetting(Vector2 position);
    void Send(BattleObjectData& hero, OrNull<BattleObjectData> target, Vector3 point);
    int TargetLayers() const;

    BattleManager& battle_;
    std::set<std::uint32_t> selected_;
    std::uint32_t selectedBefore_ = 0;  // was chosen when its button was pressed
    Following screen_;
    bool isInteractive_ = false, isDragging_ = false, isOrdering_ = false;
    int finger_ = 0;                                           // the last one that came; no other is heard
    Ref<SceneObject> hoverUi_;                                 // of the interface, under the finger that drags
    bool wasAwayFromSides_ = false, wasAwayFromEnds_ = false;  // the finger, since it was pressed
    std::optional<Vector2> dragPosition_;                      // of an order that is being dragged
    std::optional<bool> wasAutoPositioning_;                   // the camera, before an order was dragged
    std::map<std::uint32_t, HeldEffect> guides_, lines_;
    float drawLineDeleteTime_ = 0;
    Ref<BattleObjectData> focused_;
    HeldEffect focusRing_;
};
