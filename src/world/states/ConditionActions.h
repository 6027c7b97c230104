#pragma once
#include <memory>
#include <vector>

#include "world/states/ConditionController.h"

// What some conditions make of a fighter's body, beside effects and states: another body, another gait, none at all.
class ConditionActionBase : public Tracked {
public:
    explicit ConditionActionBase(NorwendObjectData& objectData) : objectData(objectData) {}
    virtual ~ConditionActionBase() = default;
    static std::vector<std::unique_ptr<ConditionActionBase>> MakeAll(NorwendObjectData& objectData);

    virtual bool Belongs(std::uint32_t conditionType) const = 0;
    virtual bool CanActivate(const ConditionController::ConditionInfo& info) const;
    void Activate(const ConditionController::ConditionInfo& info);  // once for each
    void Deactivate();                                              // when the last one has gone
    bool IsActive() const { return record_.has_value(); }
    virtual void OnResetModel() {}  // while it is active

protected:
    NorwendObjectData& objectData;

private:
    virtual void Begin(const ConditionController::ConditionInfo& info) = 0;
    virtual void End() = 0;
    std::optional<ConditionController::battle_condition_struct> record_;  // that it shows
};
