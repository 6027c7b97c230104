#pragma once
#include <array>
#include <unordered_map>

#include "models/Model.h"

namespace Norwend::Models {

// The player's achievements by tab, with their progress, and how many rewards wait.
class AchievementModel : public Model<AchievementModel> {
public:
    enum class AchievementItemStatus {
        None,       // an earlier step of its chain comes first
        UnReceipt,  // its reward can be claimed
        Running,    // the step of its chain that the player is at
        Receipt     // claimed
    };
    enum class TabCategory : std::uint32_t {
        BattleTab,
        CollectionTab,
        GrowthTab,
        OtherTab,
        BeatGuide,
        HighLevelTab,
        AllTab = 10,
        None = 100
    };
    struct AchievementEntity {
        std::uint32_t Code = 0;
        std::int64_t Progress = 0;
        AchievementItemStatus Status = AchievementItemStatus::None;
    };
    using Entities = std::vector<Shared<AchievementEntity>>;  // in the order of the table

    AchievementModel();

    Event<> FinishCountupUnReceipt, OnRcvReward, OnRcvParam;
    Event<> OnRcvOverflowReward;                          // there is no room for a reward
    Event<std::uint32_t, std::uint32_t> OnRefusedReward;  // its code, and why: it can still be claimed
    Event<std::string, TabCategory> OnUnlockNotify;

    void InitializeData();
    const Entities& GetEntity(TabCategory tab) const;  // all but the beat guide, or those of one tab
    std::uint32_t GetBadgePoint() const { return unReceiptBadgeCount_; }
    AchievementItemStatus ActiveStatus(std::uint32_t code) const;
    bool IsCompletedAchievement(std::uint64_t index, std::uint32_t value) const;  // the one with that goal

    bool RequestReward(std::uint32_t code);  // false, and nothing changes, while there is no connection
    void RequestUnReceipt();
    void RequestUnlockCategory();
    void RequestParam();

    // Tells the device's games service of what it counts, too. Nothing before there is a model.
    static void UnlockPlayServiceAchievement();

private:
    static constexpr double RequestPerSecound = 300;
    using Records = std::vector<Network::mission_protocol::achievement_struct>;

    void FollowField();  // there is another one after each login, and it may come later
    void OnFieldFrame();
    void RequestAll();
    AchievementEntity* Find(std::uint32_t code);
    void MarkRunning();  // the first open step of each chain
    void OnAreaInitialize() {
        FollowField();
        RequestAll();
    }
    void OnList(const Records& achievements);
    void OnParam(const std::vector<Network::mission_protocol::achievement_param_struct>& data);
    void OnReward(std::uint32_t result, std::uint32_t code);
    void OnUnlocked(const Records& achievements);
    void OnCount(const std::vector<Network::mission_protocol::achievement_category_detail_struct>& categories);

    Entities all_;
    std::array<Entities, 6> tabs_;
    std::unordered_map<std::uint32_t, Shared<AchievementEntity>> byCode_;
    std::uint32_t unReceiptBadgeCount_ = 0;
    double nextRequest_ = 0;
};

}  // namespace Norwend::Models
