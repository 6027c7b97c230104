#pragma once
#include <vector>

#include "core/Instances.h"
#include "core/input/FieldActionType.h"

namespace Norwend::Zoz {

// Takes keys before the field does.
class IKeyInputPriorityInfo {
public:
    virtual std::vector<FieldActionType> UsingKeyCodes() const = 0;  // the actions that it claims
    virtual void ClearKeys() = 0;
    virtual void AddPressedKey(FieldActionType code) = 0;

protected:
    ~IKeyInputPriorityInfo() = default;
};

// Who takes the keys: the last one added that is still there.
class KeyInputUIPriorityManager : public SingletonClass<KeyInputUIPriorityManager> {
public:
    template <class T>
    void Add(T* target) {
        targets_.push_back({target, target->GetLife()});
    }
    void Remove(const IKeyInputPriorityInfo* target);  // its first place
    void RemoveAll(const IKeyInputPriorityInfo* target);
    void ClearKeys();
    IKeyInputPriorityInfo* GetCurrentHighPriorityTarget() const;  // null when there is none

private:
    struct Target {
        IKeyInputPriorityInfo* info;
        Life life;
    };
    std::vector<Target> targets_;
};

}  // namespace Norwend::Zoz
