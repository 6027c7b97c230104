/*
 * Changes a fighter's body for certain conditions. ConditionController makes one set per fighter
 * with MakeAll and, at each update, hands every look the newest condition that belongs to it, or
 * deactivates it. The base class remembers the record on show, so repeated updates cost nothing
 * and End runs only after a Begin.
 */
#include "ConditionActions.h"

#include "characters/looks/CharaMaterialChanger.h"
#include "characters/looks/CharacterModelSwitchController.h"
#include "core/constants/ConditionOverlap.h"
#include "masterdata/ConditionEffectData.h"
#include "protocol/enum_battle_condition_type.h"
#include "world/objects/NorwendObjectData.h"

using Type = Norwend::Network::mission_protocol::enum_battle_condition_type;
using Info = ConditionController::ConditionInfo;
using Norwend::Zoz::CharaMaterialChanger;

// A condition without an effect row, or one of the Keep kind, changes no body unless a look says
// otherwise.
bool ConditionActionBase::CanActivate(const Info& info) const {
    return info.MasterConditionEffect && info.MasterConditionEffect->overlapType != Norwend::ConditionOverlap::Keep;
}
// A different record begins at once, with no End between the two, so Begin must be able to follow
// another Begin.
void ConditionActionBase::Activate(const Info& info) {
    if (record_ == info.ConditionStruct)
        return;
    record_ = info.ConditionStruct;
    Begin(info);
}
void ConditionActionBase::Deactivate() {
    // The record is cleared before End runs, so IsActive is already false there.
    if (std::exchange(record_, std::nullopt))
        End();
}

namespace {

// The body, gait and skills of somebody else, whose id comes as a number with a point.
class ConditionMetamorphose : public ConditionActionBase {
public:
    using ConditionActionBase::ConditionActionBase;
    bool Belongs(std::uint32_t type) const override { return Type::metamorphose == type; }
    // Takes effect whatever the effect row says, even if there is none.
    bool CanActivate(const Info&) const override { return true; }

private:
    void Begin(const Info& info) override {
        const auto& param = info.ConditionStruct.param;
        // This is 2 to the power of 32. Converting a negative or larger float to the id type would
        // be undefined, so such values are passed over, and so is an empty list. 1203.0 becomes
        // 1203.
        constexpr float kEndOfIds = 4294967296.0f;
        if (objectData.ModelSwitchCtrl && !param.empty() && param[0] >= 0 && param[0] < kEndOfIds)
            objectData.ModelSwitchCtrl->SwitchModel(static_cast<std::uint32_t>(param[0]), true, false, true);
    }
    void End() override {
        if (!objectData.ModelSwitchCtrl)
            return;
        objectData.ModelSwitchCtrl->ReturnToDefaultSkill();
        objectData.ModelSwitchCtrl->SwitchModelByFinishMetamorphose();
    }
};

// Puts the Stealth material on the present body and takes it off again; the model itself stays.
class ConditionMimicry : public ConditionActionBase {
public:
    using ConditionActionBase::ConditionActionBase;
    bool Belongs(std::uint32_t type) const override { return Type::mimicry == type; }

private:
    void Begin(const Info&) override {
        if (objectData.MaterialChanger)
            objectData.MaterialChanger->ChangeMaterial(CharaMaterialChanger::MaterialType::Stealth);
    }
    void End() override {
        if (objectData.MaterialChanger)
            objectData.MaterialChanger->Reset(CharaMaterialChanger::MaterialType::Stealth);
    }
};

class ConditionInvisible : public ConditionActionBase {
public:
    using ConditionActionBase::ConditionActionBase;
    bool Belongs(std::uint32_t type) const override { return Type::invisible == type; }
    // A new model has to be hidden again while the condition lasts, which is why Begin uses the
    // same path.
    void OnResetModel() override { objectData.SetVisible(false); }

private:
    void Begin(const Info&) override { OnResetModel(); }
    void End() override { objectData.SetVisible(true); }
};

// Two types share one switch. As one look serves both, the special actions stay on while either
// condition is left.
class ConditionChangeAction : public ConditionActionBase {
public:
    using ConditionActionBase::ConditionActionBase;
    bool Belongs(std::uint32_t type) const override {
        return Type::flying == type || Type::change_action_lottery == type;
    }

private:
    void Begin(const Info&) override { objectData.SwitchSpecialActionId(true); }
    void End() override { objectData.SwitchSpecialActionId(false); }
};

}  // namespace

// The looks keep a reference to the object, which must outlive them. UpdateLooks goes through them
// in this order, so the model is switched before material and visibility are touched.
std::vector<std::unique_ptr<ConditionActionBase>> ConditionActionBase::MakeAll(NorwendObjectData& objectData) {
    std::vector<std::unique_ptr<ConditionActionBase>> all;
    all.push_back(std::make_unique<ConditionMetamorphose>(objectData));
    all.push_back(std::make_unique<ConditionMimicry>(objectData));
    all.push_back(std::make_unique<ConditionInvisible>(objectData));
    all.push_back(std::make_unique<ConditionChangeAction>(objectData));
    return all;
}
