#include "SelfPlayerFieldData.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "models/login/UserInfoModel.h"

COMPONENT(Norwend::Zoz::SelfPlayerFieldData);

namespace Norwend::Zoz {

std::uint32_t SelfPlayerFieldData::AccountID() const {
    return Models::UserInfoModel::Get().AccountId;
}

std::uint32_t SelfPlayerFieldData::Mana() const {
    const auto& mana = NorwendInfo.mana;
    const GameTime now = GameTime::Now(), start(mana.based_at), end(mana.recovery_time);
    if (now >= end || mana.mana >= mana.maxmana)
        return std::max(mana.mana, mana.maxmana);
    const double part = static_cast<double>(std::max<std::int64_t>(0, now - start)) / static_cast<double>(end - start);
    return mana.mana + static_cast<std::uint32_t>(part * (mana.maxmana - mana.mana));
}

}  // namespace Norwend::Zoz
