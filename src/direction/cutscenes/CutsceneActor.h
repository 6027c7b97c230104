#pragma once
#include <optional>
#include <variant>

#include "characters/looks/CharacterModelData.h"
#include "core/NorwendBehaviour.h"
#include "direction/cutscenes/CutsceneData.h"
#include "engine/Routine.h"

class ClipData;
class EyeController;
class Track;
namespace Norwend::Models {
class CharacterInventoryInfo;
}

// Whoever or whatever a cutscene moves, with the tracks below it. A character gets its model when the cutscene begins:
// so the player sees his own people, as they look now.
class CutsceneActor : public NorwendBehaviour {
public:
    Setting<CutsceneData::eActorType> ActorType{"ActorType"};

    // ---- Who it is
    Setting<CutsceneData::eCharacterType> CharacterType{"CharacterType"};
    Setting<std::uint64_t> CharacterCode{"CharacterCode"};  // in the table of its kind
    Setting<std::string> DirectTemplate{"DirectTemplate"};  // of one without a kind
    // Its movements begin anywhere, so that a crowd doesn't march: one of so many clips, within so many frames.
    Setting<int> RandomStartAnimationIndex{"RandomStartAnimationIndex"},
        RandomStartAnimationFrame{"RandomStartAnimationFrame"};
    Setting<CutsceneData::eRace> AvatorRace{"AvatorRace"};  // None: as the cutscene is played
    Setting<CutsceneData::eGender> AvatorGender{"AvatorGender"};
    Setting<std::string> CostumeType{"CostumeType", "None"};
    Setting<std::uint64_t> CostumeCode{"CostumeCode"};
    Setting<bool> UseBattleModel{"UseBattleModel"};
    // It is there only if the player owns it or its clothes, or if another actor is there.
    Setting<int> CreationConditions{"CreationConditions"};  // PlayerModelData::eCreationConditions
    Setting<bool> IsShownWithout{"IsShownWithout", true};   // in its usual clothes then
    Bound<CutsceneActor> ReferenceToCreationCondition{"ReferenceToCreationCondition", Absent};

    // ---- Where it is
    Setting<bool> IsFitGround{"IsFitGround", true};
    Bound<SceneObject> AttachTarget{"AttachTarget", Absent};  // that it follows
    Setting<std::string> AttachTargetBone{"AttachTargetBone"};

    // Each eye looks at something, as far as it can turn (degrees).
    struct EyeAim {
        Bound<SceneObject> Target{"Target", Absent};
        Setting<float> LimitX{"LimitX", 20}, LimitY{"LimitY", 15}, ScaleX{"ScaleX", 0.003f}, ScaleY{"ScaleY", 0.002f};
        Ref<EyeController> EyeCtrl{};
        Ref<SceneObject> Eye{};
        void Update() const;
    };
    Group<EyeAim> Aim{"Aim"}, Aim2{"Aim2"};

    // ---- For the player of the cutscene
    Routine Preload();
    void ReloadCharacter();
    void Rebind();          // its clips, to what they act on now
    void OnClipsChanged();  // there are others
    void LeaveClips();      // at the end
    void OnUpdate(float currentFrame, float previousFrame);
    void OnLateUpdate();                             // on the ground
    void OnAttachUpdate();                           // once all others have moved
    void SetCurrentFrameCamera(float currentFrame);  // the one that is in force then
    std::vector<std::string> PreloadPaths();         // of files that it and its clips need; some are empty
    bool IsInactiveActor();
    bool IsSatisfyMakeCondition() const;

private:
    using Look = std::variant<std::monostate, Norwend::Zoz::PlayerModelData, Norwend::Zoz::BuildModelData,
                              Norwend::Zoz::NorwendModelData>;
    using Owned = Norwend::Models::CharacterInventoryInfo;

    void OnShown() override { Rebind(); }
    struct Row {
        const Track* track;
        std::vector<ClipData*> clips;  // in the order in which they begin
    };
    const std::vector<Row>& Rows();
    template <class F>
    void ForEachClip(F what);
    Look GetLook() const;
    std::optional<Norwend::Zoz::PlayerModelData> MakePlayerModelData() const;
    Shared<Owned> GetAvatar() const;
    SceneObject* MakeModel();
    void StartAnywhere(SceneObject& model) const;
    void Prepare(SceneObject& model);
    SceneObject* AttachPoint();

    std::vector<Row> rows_;  // once they have been asked for
    Ref<SceneObject> model_, attachPoint_;
    CutsceneData::eGender AvatorModelGender{};
    std::optional<bool> isInactive_;
};
