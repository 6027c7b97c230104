#pragma once
#include <cstdint>
#include <vector>

#include "engine/Event.h"
#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "engine/Ref.h"
#include "protocol/Forward.h"

namespace Norwend::Zoz {
class FieldObjectData;
class SelfPlayerFieldData;
}  // namespace Norwend::Zoz

// What models ask of the field, and everybody who looks for the player's own character. It stands above them and
// answers in field/scene/TheField.cpp; while there is none, nobody is in view and nothing happens.
namespace Norwend::Models::TheField {

// ---- Who is there
Ref<Zoz::SelfPlayerFieldData> Self();  // the player's own character; none before the area is built
std::vector<Ref<Zoz::FieldObjectData>> Characters();
Ref<Zoz::FieldObjectData> Find(std::uint32_t objectId);
bool IsFishing();
void KeepBoosts(const std::vector<Network::mission_protocol::boost_struct>& boosts);

// ---- Where the player's character goes
using Points = std::vector<Vector3>;
void StandStill(bool forgetsTouch = false);  // true: a finger that leads him has to be put down anew
void AbortAutopilot();
bool HasWays();
Points FindRoute(Vector3 from, Vector3 to, const Ref<Zoz::SelfPlayerFieldData>& walker, bool isDrawn);
void Walk(const Points& route, float speed);  // so many times as fast as usual
std::uint32_t BlockMap();

// ---- What goes on
Ptr<Event<>> OnFrame();
Ptr<Event<>> OnArrived();  // in another area
void BuildAreaOffline();
bool IsArea();  // the player is in one, or about to be, and nothing else goes on
void BeginBattle(const Network::mission_protocol::battle_initialize_base_struct& battle,
                 const Network::mission_protocol::battle_self_playerinformation_struct& self,
                 const Network::mission_protocol::battle_join_info_struct& joinInfo);

// ---- Battles
bool IsColosseumTeamFixed();  // the match begins with what there is
bool IsOwnNorwendTeam(std::uint32_t teamId);

// ---- The area's music
void EnableMusic(bool isEnabled);  // off: somebody else chooses it
void ChooseMusicAnew();

}  // namespace Norwend::Models::TheField
