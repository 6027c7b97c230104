#pragma once
#include "core/Instances.h"
#include "engine/Maths.h"
#include "field/scene/AttachFieldManagerInfo.h"
#include "world/objects/FieldObjectData.h"
#include "world/objects/ObjectRegistry.h"

namespace Norwend::Zoz {

class CharacterObjectRootController;
class FieldNorwends;
class FieldSelf;
class FieldServants;
class NorwendFieldData;
class ObjectsInView;
class SelfPlayerFieldData;

// Everything that lives in the field.
class FieldManager : public Game::Manager::ManagerBase<FieldManager>, public ObjectRegistry<FieldObjectData> {
public:
    FieldManager();
    ~FieldManager();
    void InitializeManager();
    void SetupReceiver();  // hears the server from now on
    void RemoveReceiver();
    void OnUpdate();                        // each frame
    void OnBlockMove(std::uint32_t block);  // the player has entered it
    void SetFieldLoading(bool isLoading);   // whoever was to come into the place before doesn't

    // The player's own character stands still; what the finger has swiped so far may be forgotten with it.
    static void ForceSelfMoveStop(bool clearSwipeInfo);
    void OnClearGameCaches();
    static void AbortAutopilot();  // if it runs
    // The object walks along the points, `speed` times as fast as it usually does.
    void SendObjectMoveRequest(FieldObjectData& object, const std::vector<Vector3>& points, float speed);

    static void VisitBattle(std::uint32_t mode);                       // enum_response_battle_visit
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
    bool isDirectMove = false;  // the player steers by the stick

    // ---- What it is made of
    std::unique_ptr<FieldNorwends> Norwends;
    std::unique_ptr<FieldServants> Servants;
    std::unique_ptr<ObjectsInView> Objects;
    std::unique_ptr<FieldSelf> SelfPlayer;

    // ---- Names and marks over those who are there
    void MakeFieldCharacterUI(FieldObjectData& one);
    void MakeCharacterIndicator(FieldObjectData& one);
    void MakeFieldNhorwendUI(NorwendFieldData& norwend);
};

}  // namespace Norwend::Zoz
