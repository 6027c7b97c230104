#pragma once
#include "core/Instances.h"
#include "core/input/KeyInputUIPriorityManager.h"

namespace Norwend::Zoz {

// Gives the keys that are held to whoever is entitled to them: what the top target claims is its, the rest the field's.
// While the player writes, nobody has any, and what covers the field leaves it none but that for pictures.
class KeyInputTransfer : public SingletonClass<KeyInputTransfer> {
public:
    static constexpr float HEAT_TIME = 0.5f;

    static void Update();  // once a frame
    bool GetKey(FieldActionType action) const;
    float GetAxis(FieldActionType forth, FieldActionType back) const {  // -1, 0 or 1
        return static_cast<float>(GetKey(forth)) - static_cast<float>(GetKey(back));
    }
    bool GetKeyOnHeatTime(FieldActionType action) const { return GetKey(action) && HeatTime() <= 0; }
    float HeatTime() const;  // seconds for which a key that is held doesn't count again
    void ResetHeatTime();

    // Claims all keys but a few, without using them.
    class BlockKeyInputPriorityInfo : public IKeyInputPriorityInfo, public Tracked {
    public:
        explicit BlockKeyInputPriorityInfo(std::vector<FieldActionType> free) : free_(std::move(free)) {}
        std::vector<FieldActionType> UsingKeyCodes() const override;
        void ClearKeys() override {}
        void AddPressedKey(FieldActionType) override {}

    private:
        const std::vector<FieldActionType> free_;
    };

private:
    std::vector<FieldActionType> actionTypeList_;
    double coolAt_ = 0;
    bool isWriting_ = false;
};

}  // namespace Norwend::Zoz
