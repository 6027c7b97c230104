#pragma once

namespace LocalWorld {

struct Belongings;

// Leaves what somebody owns who has just come: two companions who carry old weapons, a furnished wagon without the
// benches that equipment is improved on, and in his bag what his first evening asks for. Whatever he finds is better.
void LeaveToNewcomer(Belongings& owned);

}  // namespace LocalWorld
