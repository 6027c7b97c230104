#pragma once
#include <string_view>

#include "engine/Assets.h"

// Banners and pictures of events, shops, lotteries and towers that nobody has drawn: whom and what they tell of, in a
// landscape with light. The same one always looks the same; each is drawn for the place where it is seen.
namespace Pictures {

// By the row that has the picture ("30_1.jpg") or the words in its name ("Banner_00012.png", "guild.png").
Shared<Asset> Make(std::string_view path);
Shared<Asset> MakeBanner(std::string_view path);  // the layout of one, "Banner_00012.prefab"

}  // namespace Pictures
