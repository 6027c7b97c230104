#pragma once
#include <array>

#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/hud/FeedInfo.h"

namespace Norwend::Models {

// The player's feed: what runs at the moment, and in which order the player wants to see some of it.
class FeedModel : public Model<FeedModel> {
public:
    using Feeds = OrderedMap<std::uint32_t, Shared<FeedBaseInfo>>;  // by id
    using Record = FeedBaseInfo::Record;
    using Types = std::vector<std::uint32_t>;  // enum_feed_type
    enum class eFeedOpenState { Open, Middle, Close, Max };
    static constexpr const char *FeedOrderKey = "Feed.Order", *FeedSizeKey = "Feed.Size";

    FeedModel();
    static FeedModel& GetInstance() { return Get(); }

    Feeds FeedBaseInfos;                                  // only what runs
    std::uint32_t AutoFeedId = 0;                         // what the server picks by itself; 0: nothing
    Types DisplayOrderList;                               // of the kinds that can be sorted
    eFeedOpenState FeedOpenState = eFeedOpenState::Open;  // of the list beside the view
    bool IsRestShown = false;                             // there, too: not only what the player always needs
    std::array<float, 3> SecondsTold{};                   // of what has begun and won't last, while it does
    Event<const Feeds&, std::uint32_t> OnUpdateFeedInfo;
    Event<std::uint32_t> OnUpdateSelectedAutoFeed;

    void Refresh() override;  // forgets everything and asks anew
    void ForceUpdateFeedInfo() { OnUpdateFeedInfo.Raise(FeedBaseInfos, AutoFeedId); }
    void UpdateSelectedAutoFeed(std::uint32_t feedId) { OnUpdateSelectedAutoFeed.Raise(feedId); }
    static Record MakeDummyQuestFeedInfo(const QuestInfo& quest, std::int32_t category, std::int32_t activeFeed);

    void RequestFeedInfo();
    void SendSelectFeed(std::uint32_t feedId, std::uint32_t feedStatus);
    void RequestSupportFeed();  // asks others for help

    bool IsHaveSupportFeed() const;
    Shared<FeedBaseInfo> GetFeedInfo(std::uint32_t feed_type) const;  // the first one; null without any

    // ---- The player's order
    static bool IsFeedDisplayOrder(std::uint32_t feedType);        // can be sorted
    std::int32_t GetFeedOrderIndex(std::uint32_t feedType) const;  // from 1; 0 for all other kinds
    bool UpdateFeedDisplayOrderList(Types feedTypeList);           // true when it held a kind that can't be sorted
    void SaveFeedDisplayOrder();
    void SaveFeedOpenState();

private:
    void OnFeeds(const std::vector<Record>& feeds, std::uint32_t autoFeedId);
    void OnFeedsUpdated(const std::vector<Record>& updated, const std::vector<Record>& created);
    void AppendFeedBaseInfos(const std::vector<Record>& feeds);
    void AppendFeedBaseInfo(const Shared<FeedBaseInfo>& info);
    void RemoveFeedBaseInfos(const std::vector<Record>& feeds);
    void LoadFeedDisplayOrder();
    void UpdateFeedOrderNum();
};

}  // namespace Norwend::Models
