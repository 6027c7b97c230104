#pragma once
#include "engine/Component.h"
#include "engine/Ref.h"

class Texture;

// The pictures of the player's own hero show the face that he has chosen, and those of all his heroes the clothes that
// they wear. Other players have the same ones: whoever shows one of them says so before, and gets that one's face, or a
// plain one if nobody has told how he looks, and usual clothes:
//
//     MarkedPortrait::Mark(*icon, member.AccountId);
//     icon->Setup(*character);
class MarkedPortrait : public Component {
public:
    static void Mark(const Component& icon, std::uint32_t accountId);  // the player's own stays as it is
    static void Mark(const Component& icon, const std::string& name);  // where no more is told of him
    // The player's own, where he compares their looks: each in the clothes that come with it.
    static void MarkLooks(const Component& icons);
    static void MarkOwn(const Component& icons);  // the player's own, as they are now
    // What the picture shows, which may also be marked by what lies above it.
    static Shared<Texture> Of(const Component& picture, const Shared<Texture>& own);

private:
    bool isLook_ = false;
    std::uint32_t accountId_ = 0;
};
