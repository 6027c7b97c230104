#pragma once
#include "models/hud/FeedModel.h"

namespace Norwend::Models {

// One place in the list beside the field: something that runs, or a kind of quest of which the player follows none.
struct ListedFeed {
    Shared<FeedBaseInfo> Record;
    std::uint32_t EmptyType = 0;  // enum_feed_type, without a record
};

// What that list shows, from top to bottom. The raids have banners of their own.
std::vector<ListedFeed> ListFeeds(const FeedModel::Feeds& feeds);

}  // namespace Norwend::Models
