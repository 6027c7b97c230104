#pragma once
#include "engine/Component.h"

// The pictures of the player's own hero show the face that he has chosen. Other players have the same hero: whoever
// shows one of them says so before, and gets a plain face:
//
//     OthersPortrait::Mark(*icon, member.AccountId);
//     icon->Setup(*character);
class OthersPortrait : public Component {
public:
    static void Mark(const Component& icon, std::uint32_t accountId);  // the player's own stays as it is
    static bool Is(const Component& picture);                          // also of what lies above it
};
