#pragma once
#include <array>
#include <memory>

#include "core/Instances.h"
#include "engine/Maths.h"
#include "field/scene/AttachFieldManagerInfo.h"
#include "world/objects/FieldObjectData.h"
#include "world/objects/ObjectRegistry.h"

namespace Norwend::Models {
class ServerListener;
}

namespace Norwend::Zoz {

class ActiveBlockEventLocation;
class AutoMoveWatch;
class CharacterObjectRootController;
class FieldBattles;
class FieldDramas;
class FieldFishing;
class FieldNorwends;
class FieldNotices;
class FieldPeople;
class FieldQuests;
class FieldSelf;
class FieldServants;
class FieldTouch;
class NorwendFieldData;
class ObjectsInView;
class SelfMovement;
class SelfPlayerFieldData;

// Everything that lives in the field. Each of its subjects has a class of its own.
class FieldManager : public Game::Manager::ManagerBase<FieldManager>, public ObjectRegistry<FieldObjectData> {
public:
    FieldManager();
    ~FieldManager();
    void InitializeManager();
    void FinalizeManager();
    void SetupReceiver();  // hears the server from now on; a battle has its own ears
    void RemoveReceiver();
    void OnUpdate();                        // each frame
    void OnBlockMove(std::uint32_t block);  // the player has entered it
    void SetFieldLoading(bool isLoading);   // whoever was to come into the place before doesn't
    void OnAppFocus(bool hasFocus);

    // ---- What becomes of a place, told by the scene: an area is built, shown and left, or another block of it
    void OnInitializeAreaImmediatelyFollowing();
    void OnInitializeArea();
    void OnInitializeAreaLoadEnd();
    void OnFinishInitializeArea();
    void OnAreaBlockChange();
    void OnAreaBlockChangeLoadEnd() { OnInitializeAreaLoadEnd(); }
    void OnFinishAreaBlockChange();
    void OnFinalizeArea();

    // ---- For scenes and windows that want the field to keep still, or out of sight
    void OnUnableInteractiveFromEventSceneCommand(bool unable);
    void SetCharacterRootScale(Vector3 scale);  // at height 0 nobody is seen
    void SetCharacterRootLocalPosition(Vector3 position);

    // The player's own character stands still; what the finger has swiped so far may be forgotten with it.
    static void ForceSelfMoveStop(bool clearSwipeInfo);
    void OnClearGameCaches();
    static void AbortAutopilot();  // if it runs
    // The object walks along the points, `speed` times as fast as it usually does.
    void SendObjectMoveRequest(FieldObjectData& object, const std::vector<Vector3>& points, float speed);

    static Ref<FieldObjectData> GetFieldData(std::uint32_t objectId);  // null when it isn't in view
    static bool IsSelfObjectID(std::uint32_t objectId);
    static void SwitchBattleMotion(FieldObjectData& object, bool start);  // it is seen fighting, or idle again

    // Models without an owner, by a number of their kind.
    SceneObject* GetPoolObject(std::uint64_t id);
    bool StackPoolObject(std::uint64_t id, SceneObject& model);  // false: the caller keeps it

    Event<> OnFinishInAreaChange;  // the player has arrived in another area
    Event<SelfPlayerFieldData&> NotifyUpdateNorwendExp;
    Ref<SelfPlayerFieldData> Self;  // none until the area is there
    std::uint32_t SelfObjectID = 0;
    bool IsFieldLoading = false;
    AttachFieldManagerInfo ManagerInfo;
    Ref<CharacterObjectRootController> characterRoot;
    std::map<std::uint32_t, std::uint32_t> UnusedNewStateList;  // of objects that aren't there yet, by their id
    bool IsInFishingMode = false;

    // ---- What it is made of
    std::unique_ptr<FieldNorwends> Norwends;
    std::unique_ptr<FieldServants> Servants;
    std::unique_ptr<ObjectsInView> Objects;
    std::unique_ptr<FieldSelf> SelfPlayer;
    std::unique_ptr<SelfMovement> Movement;
    std::unique_ptr<FieldTouch> Touches;
    std::unique_ptr<AutoMoveWatch> AutoMoves;
    std::unique_ptr<FieldNotices> Notices;
    std::unique_ptr<FieldDramas> Dramas;
    std::unique_ptr<FieldPeople> People;
    std::unique_ptr<FieldQuests> Quests;
    std::unique_ptr<FieldFishing> Fishing;
    std::unique_ptr<FieldBattles> Battles;

    // ---- Names and marks over those who are there
    void MakeFieldCharacterUI(FieldObjectData& one);
    void MakeCharacterIndicator(FieldObjectData& one);
    void MakeFieldNhorwendUI(NorwendFieldData& norwend);
    static void MakeFieldMaterialUI(ActiveBlockEventLocation& location);
    static void UpdateFieldMaterialUI(ActiveBlockEventLocation& location);

private:
    std::array<Models::ServerListener*, 11> Listeners() const;
    void SetSelfEnable(bool isEnabled);
    void Arrive();
    Ref<SceneObject> root_;
};

}  // namespace Norwend::Zoz
