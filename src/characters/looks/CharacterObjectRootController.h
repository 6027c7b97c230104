#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

// The top of all characters that stand together: in the field, in a battle, in a view of the interface. Each kind has a
// place of its own below it, and is shown or hidden as one.
class CharacterObjectRootController : public NorwendBehaviour {
public:
    // Adds it, and the light of its characters, where they are missing.
    static CharacterObjectRootController& AddCharacterObjectRootController(SceneObject& object);

    void AddSelfCharacter(SceneObject& one) { AddObject(one, SelfRoot); }
    void AddPlayerCharacter(SceneObject& one) { AddObject(one, PlayerRoot); }
    void AddMobCharacter(SceneObject& one) { AddObject(one, MobRoot); }
    void AddTalkNpcCharacter(SceneObject& one) { AddObject(one, TalkNpcRoot); }
    void AddNorwendCharacter(SceneObject& one) { AddObject(one, NorwendRoot); }
    void AddServantCharacter(SceneObject& one) { AddObject(one, ServantRoot); }
    void AddGimmickCharacter(SceneObject& one) { AddObject(one, GimmickRoot); }
    void AddItemCharacter(SceneObject& one) { AddObject(one, ItemRoot); }
    void AddRaidCharacter(SceneObject& one) { AddObject(one, RaidRoot); }

    void VisibleSelf(bool visible) { VisibleObjects(SelfRoot, visible); }
    void VisiblePlayers(bool visible) { VisibleObjects(PlayerRoot, visible); }
    void VisibleMobs(bool visible) { VisibleObjects(MobRoot, visible); }
    void VisibleTalkNpcs(bool visible) { VisibleObjects(TalkNpcRoot, visible); }
    void VisibleNorwends(bool visible) { VisibleObjects(NorwendRoot, visible); }
    void VisibleAddServants(bool visible) { VisibleObjects(ServantRoot, visible); }
    void VisibleGimmicks(bool visible) { VisibleObjects(GimmickRoot, visible); }
    void VisibleItems(bool visible) { VisibleObjects(ItemRoot, visible); }
    void VisibleRaidObjects(bool visible) { VisibleObjects(RaidRoot, visible); }

    Ref<SceneObject> SelfRoot, PlayerRoot, MobRoot, TalkNpcRoot, NorwendRoot, ServantRoot, GimmickRoot, ItemRoot,
        RaidRoot;

private:
    static void AddObject(SceneObject& one, const Ref<SceneObject>& parent);  // it keeps its place and size
    static void VisibleObjects(const Ref<SceneObject>& parent, bool visible) { parent->SetActive(visible); }
    void OnWake() override;
};

}  // namespace Norwend::Zoz
