#pragma once
#include "localworld/Players.h"
#include "masterdata/Forward.h"

namespace LocalWorld {

// The client shows the way to one quest of each kind, which the player follows: it is the first of its kind among his.
namespace QuestKinds {
std::int32_t Of(const NorwendData::QuestData& row);               // the enum_feed_type of its kind
std::uint32_t Followed(const Player& player, std::int32_t kind);  // 0: he has none
bool IsFollowed(const Player& player, const NorwendData::QuestData& row);
}  // namespace QuestKinds

}  // namespace LocalWorld
