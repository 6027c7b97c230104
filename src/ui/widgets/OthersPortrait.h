#pragma once
#include "engine/Component.h"

// The pictures of whom a player could be look as this one does. Whoever shows somebody else's says so before, and gets
// a plain one:
//
//     OthersPortrait::Mark(*icon, member.AccountId);
//     icon->Setup(*character);
class OthersPortrait : public Component {
public:
    static void Mark(const Component& icon, std::uint32_t accountId);  // the player's own stays as it is
    static bool Is(const Component& picture);                          // also of what lies above it
};
