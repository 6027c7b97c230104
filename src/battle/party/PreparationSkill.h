#pragma once
#include <optional>

#include "world/effects/HeldEffect.h"
#include "world/objects/BattleObjectData.h"

class BattleManager;
class CircularSectorMeshRenderer;

// A skill that the player aims. Its button was pressed: its user waits, and the ground that it would reach is shown
// under the finger. It is used when he lets go; a tap on the button leaves the choice to the skill.
class PreparationSkill : public Tracked {
public:
    explicit PreparationSkill(BattleManager& battle) : battle_(battle) {}
    void OnUpdate();  // late in each frame

    Ref<BattleObjectData> Owner() const { return owner_; }  // null: none is aimed
    bool IsPreparing(const BattleObjectData& owner, const BattleSkillParam& skill) const;
    BattleObjectData::TargetType PreparationSkillTargetType() const;
    bool IsAimedAtSomebody() const;

    // ---- The player's finger. Places are pixels of the screen.
    void OnSkillButtonPressedDown(BattleObjectData& owner, BattleSkillParam& skill);  // once more: no skill
    void Aim(Vector2 position);
    void OnScreenDragged(SceneObject* hoverUi, bool hasLeftButton, Vector2 position);
    void OnScreenPressedUp(SceneObject* ui, Vector2 position);

    // Nothing is aimed any more. What it has shown stays dimly for some seconds.
    void CancelPreparationSkill(float preparationSkillArcPointHideTime);
    Event<std::uint32_t> PreparationSkillAction;  // a skill was asked for, by the object id of its user

private:
    struct Shot {
        std::uint32_t target = 0;
        Vector3 position{};
        bool isAutomatic = false;
    };
    float Scale() const;  // of all lengths
    void SendUseSkillNotifyFromPreparation(bool isClickSkillButton);
    std::optional<Shot> Choose(bool isClickSkillButton);
    Shot ChooseDirection(bool isClickSkillButton);
    std::optional<Shot> ChoosePosition(bool isClickSkillButton);
    Ref<BattleObjectData> SelectSkillTarget() const;

    void SetupBattleCircularSectorMesh();
    void UpdatePreparationSkillArcPoint(Vector3 position, std::optional<Vector3> lookAt);
    void HideArc();
    void HoldCamera();
    void ReleaseCamera();
    void ShowCursor(bool isShown);

    BattleManager& battle_;
    Ref<BattleObjectData> owner_;
    std::uint64_t skillId_ = 0;
    Ptr<const NorwendData::SkillData> row_;
    std::optional<Vector3> draggingPoint_;
    Vector3 directionOrderPosition_;
    float arcRange_ = 0;
    bool isDragged_ = false;         // the finger has left the button
    std::optional<Vector2> finger_;  // over the world

    std::optional<bool> wasAutoPositioning_;  // the camera, before it was held
    Ref<SceneObject> arcPoint_, cursorPoint_;
    Ref<CircularSectorMeshRenderer> arc_;
    std::optional<float> hideTime_;
    HeldEffect cursor_;
};
