#pragma once
#include <memory>

#include "FacilityEditPart.h"
#include "UINorwendFacilityNpcInfo.h"
#include "WanderingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "world/effects/HeldEffect.h"

class UIModelLoader;

// The floor of the beasts: some of them stroll about there, with whoever looks after them. One that is stroked cheers,
// likes the player more, and may have a present for him.
class FacilityBeasts : public FacilityEditPart {
public:
    bool OnScreenTappedForBeast(const Collider* touched);  // true: it was meant for one of them
    void RemakeBeastAll() { chosenAt_ = 0; }               // others are there the next time
    void ShowButton(bool isShown);
    void OnClickBeastFloor();
    bool IsDisplayingBeastFloor() const;
    void LeaveFloor();  // for the one that was shown before

private:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Rewards = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    struct Beast : WanderingModel {
        using WanderingModel::WanderingModel;
        Shared<Character> info;
        HeldEffect effect;
        float nextEffectSpawnTime = 0;
    };

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnRemoved() override { Clear(); }
    void OnGround(SceneObject& ground);
    void OnBeastModelLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    bool IsOwner(const Character& character) const;
    Routine CreateBeasts();
    void Choose();
    void Clear();
    void CheckIsBeastDeleted(std::uint32_t serial);
    void PlayEffect(Beast& beast, int effect);
    bool HasPresent(const Beast& beast) const;
    static Routine GivePresent(Ref<FacilityBeasts> beasts, std::uint32_t serial);
    std::uint32_t PresentsToday() const;
    static void OnPresent(FacilityBeasts* beasts, std::uint32_t serial, std::uint32_t count, const Rewards& rewards);

    Bound<SceneObject> ObjectPartsUIRoot{"ObjectPartsUIRoot"}, beastFloorButton{"beastFloorButton"},
        beastFloorSprite{"beastFloorSprite"}, normalFloorSprite{"normalFloorSprite"};
    Template<UINorwendFacilityNpcInfo> ObjectNpcUITemplate{"ObjectNpcUITemplate"};
    std::vector<std::unique_ptr<Beast>> beasts_;
    Ref<UIModelLoader> loader_;
    Ref<SceneObject> ground_;
    std::uint64_t chosenAt_ = 0;  // milliseconds; 0: anew
    std::uint32_t floorBefore_ = 1;
    float touchInterval_ = 0;  // until the next one can be stroked
    HeldEffect rewardEffect_;
    RoutineHandle giving_, creating_, talking_;

    Handler onClickBeastFloor_{"OnClickBeastFloor", this, &FacilityBeasts::OnClickBeastFloor, Absent};
};
