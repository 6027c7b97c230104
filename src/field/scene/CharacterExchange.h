#pragma once
#include <vector>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "world/effects/HeldEffect.h"

namespace NorwendData {
struct CharacterExchangeData;
}

namespace Norwend::Zoz {

class FieldManager;
class SelfPlayerFieldData;

// Some characters change their costume by themselves: after a while, or on their way.
class CharacterExchange : public Tracked {
public:
    explicit CharacterExchange(FieldManager& field) : field_(field) {}
    void UpdateCharacterExchange();  // each frame
    void OnCharacterExchange();      // the player's own character has a new outfit
    bool HasForms() const { return !Forms().empty(); }
    void TakeAnyForm();  // at the player's wish

private:
    using Row = NorwendData::CharacterExchangeData;
    struct CharacterExchangeFloat {
        Ptr<const Row> data;
        float limit, time = 0;  // seconds
    };
    enum class Step { Waiting, BeforeMotion, Asked };

    std::vector<Ptr<const Row>> Forms() const;  // that it can take from the one which is shown
    bool IsAllowed() const;
    SelfPlayerFieldData& Self() const;
    void TakeForm(std::uint64_t code);
    void LeaveCharacter() const;
    void GoCharacterExchange(Ptr<const Row> origin);
    void ChangeMotionCharacterExchange(std::int32_t motionId) const;
    void EquipCostumeCharacterExchange();

    FieldManager& field_;
    std::uint64_t code_ = 0, baseCode_ = 0;  // of the form that is shown, and of whose form it is
    std::vector<CharacterExchangeFloat> candidates_;
    Ptr<const Row> origin_;  // what is under way
    Step step_ = Step::Waiting;
    std::uint32_t serial_ = 0;
    float beforeMotionWait_ = 0, coolTime_ = 0;
    HeldEffect effect_;
};

}  // namespace Norwend::Zoz
