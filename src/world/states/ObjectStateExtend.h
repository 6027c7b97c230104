#pragma once
#include <cstdint>
#include <optional>
#include <variant>
#include <vector>

#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class NorwendObjectData;
namespace NorwendData {
struct SkillData;
}

// What comes with the request of a state. Most states do without.
namespace Norwend::ObjectState {

enum class DAMAGE_SIDE { FRONT, BACK };

struct DamageExtend {
    DAMAGE_SIDE side{};
};
struct KnockbackExtend {
    Vector3 way;  // from where it stands to where it ends
    float moveTime = 0;
    DAMAGE_SIDE side{};
};
struct BlowOffExtend {
    Vector3 way;
    float moveTime = 0, rigidTime = 0, downTime = 0;  // until it arrives, until it falls, and how long it lies then
    DAMAGE_SIDE side{};
};
struct DeadExtend {
    Vector3 position;
    std::uint32_t effectID = 0;
    bool isInitializeDead = false;  // it was dead before it came
};
struct SkillExtend {
    Ptr<const NorwendData::SkillData> skill;
    Ref<NorwendObjectData> targetObject;
    std::optional<Vector3> targetPosition;
};
struct ReactionExtend {
    std::uint32_t startActionId = 0;
    std::optional<std::uint32_t> loopActionId{};
    bool KeepActionEndStatusFlg = false;  // it stays as the action has left it
};
struct ConditionExtend {
    std::uint32_t targetObjectId = 0;  // who has caused it
};
struct DramaEmotionExtend {
    std::vector<std::uint32_t> actionIdList;
};

using ObjectStateExtend = std::variant<std::monostate, DamageExtend, KnockbackExtend, BlowOffExtend, DeadExtend,
                                       SkillExtend, ReactionExtend, ConditionExtend, DramaEmotionExtend>;

}  // namespace Norwend::ObjectState
