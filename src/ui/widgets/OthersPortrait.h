#pragma once
#include <optional>

#include "engine/Component.h"

// The pictures of the player's own hero show the face that he has chosen. Other players have the same hero: whoever
// shows one of them says so before, and gets that one's face, or a plain one if nobody has told how he looks:
//
//     OthersPortrait::Mark(*icon, member.AccountId);
//     icon->Setup(*character);
class OthersPortrait : public Component {
public:
    static void Mark(const Component& icon, std::uint32_t accountId);  // the player's own stays as it is
    static void Mark(const Component& icon, const std::string& name);  // where no more is told of him
    // Whose picture it is; none: the player's own. Also of what lies above it.
    static std::optional<std::uint32_t> AccountOf(const Component& picture);

private:
    std::uint32_t accountId_ = 0;
};
