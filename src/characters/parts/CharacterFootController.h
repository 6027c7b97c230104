#pragma once
#include <memory>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "world/objects/HitGroundInfo.h"

class NorwendObjectData;

// The sounds and the dust of feet.
class CharacterFootController : public NorwendBehaviour {
public:
    Setting<bool> UseRootGroundInfo{"UseRootGroundInfo", true};  // all feet stand on what the object stands on

    void OnModelSwitch() { OnResetModel(); }
    void OnResetModel();
    // Four feet, with rules of their own.
    template <class Character>
    void SetupInNorwendBattle(Character& character) {
        gait_ = {&character, [&character] {
                     return Gait{character.IsMoving() && !character.IsFlowing(), character.IsGroundActionLevel(),
                                 character.IsDead()};
                 }};
        OnResetModel();
    }
    void SetAsSelfNorwend() { isSelfNorwend_ = true; }

private:
    struct Gait {
        bool isMoving = false, isOnGround = false, isDead = true;
    };
    struct FootControl : Tracked {  // its dust may come when it is gone
        Ref<SceneObject> legTransform;
        HitGroundInfo groundInfo;  // of its own
        bool isGrounded = false;
        float maxGroundDistance = 0, lowestFootHeight = 0;  // above the object; the first since it landed
        float effectWaitTime = 0, seWaitTime = 0;
        Vector3 prevPos;
        bool isWalking = false, isFirstInterval = true;
        std::uint32_t intervalCount = 0;  // frames since the last step
    };
    using Sounds = std::vector<std::uint32_t>;

    void OnShown() override { OnResetModel(); }
    void OnHidden() override { feet_.clear(); }
    void OnFrame() override;
    void RegisterSockets(SceneObject& object);
    HitGroundInfo& GroundOf(FootControl& foot);

    void UpdateFootPhysicalSE(FootControl& foot);
    void UpdateFootPositionSE(FootControl& foot);
    void UpdateNorwendFootPositionSE(FootControl& foot, const Gait& gait);
    void UpdateNorwendFootPhysicalSE(FootControl& foot, const Gait& gait);
    bool HasLanded(FootControl& foot, bool isGrounded);
    bool CountStep(FootControl& foot) const;  // true with each further step
    Sounds FootSteps(FootControl& foot);
    void PlaySE(FootControl& foot, const Sounds& sounds);
    void CreateEffect(FootControl& foot);

    Ref<NorwendObjectData> objectData_;
    std::vector<std::unique_ptr<FootControl>> feet_;
    Func<Gait> gait_;  // none in the field
    bool isSelfNorwend_ = false;
};
