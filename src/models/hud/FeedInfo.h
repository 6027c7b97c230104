#pragma once
#include "masterdata/lookups/Norwend.h"
#include "models/hud/FeedTimerInfo.h"
#include "models/quest/QuestInfo.h"
#include "protocol/feed_struct.h"
#include "protocol/norwend_facility_struct.h"

// What the field shows beside the view: everything that runs for the player at the moment.

namespace Norwend::Models {

class FeedBaseInfo {
public:
    using Record = Network::mission_protocol::feed_struct;
    using Lines = std::vector<std::string>;

    explicit FeedBaseInfo(const Record& feed);
    virtual ~FeedBaseInfo() = default;

    std::uint32_t FeedId;
    std::uint32_t FeedStatus;    // enum_feed_status
    std::uint32_t FeedType;      // enum_feed_type, a part of the id
    std::uint32_t FeedCategory;  // enum_feed_category, the same
    std::uint32_t Serial;
    std::uint64_t Code;
    std::int32_t OrderNum = 0;  // by which the player has sorted some kinds

    virtual Lines GetFeedLabel() const { return {}; }
    virtual Lines GetFeedFinishLabel() const { return {}; }
    virtual void Update(const Record& /*feed*/) {}
    virtual void End() {}  // it is listed no more
};

class FeedQuestInfo : public FeedBaseInfo {
public:
    explicit FeedQuestInfo(const Record& feed);
    Shared<QuestInfo> questInfo;  // null when the quest isn't listed
};

// News of a raid.
class FeedInformationInfo : public FeedBaseInfo {
public:
    explicit FeedInformationInfo(const Record& feed) : FeedBaseInfo(feed), AccountId(feed.option1) {}
    std::uint32_t AccountId;
    std::string TargetName;  // whoever shows it knows

    Lines GetFeedLabel() const override;
    Lines GetFeedFinishLabel() const override { return GetFeedLabel(); }
};

// Somebody asks for help.
class FeedSupportInfo : public FeedBaseInfo {
public:
    explicit FeedSupportInfo(const Record& feed);
    std::uint32_t AccountId;
    std::string TargetName;  // what is made or trained
    DateTime StartTime;      // local

    Lines GetFeedLabel() const override;
    Lines GetFeedFinishLabel() const override { return GetFeedLabel(); }
    std::string GetHelpMessage() const;
    std::string SupportSentTimeString() const;
};

// ---- What takes its time

class FeedTimeFacilityBaseInfo : public FeedBaseInfo {
public:
    FeedTimeFacilityBaseInfo(const Record& feed, std::uint64_t startedAt, std::uint64_t requiredAt)
        : FeedBaseInfo(feed), FeedTimerInfo(startedAt, feed.expired_at, requiredAt) {}
    Models::FeedTimerInfo FeedTimerInfo;

    void Update(const Record& feed) override;
    void End() override { FeedTimerInfo.IsCompleted = true; }

protected:
    virtual std::uint64_t StartOf(const Record& feed) const { return feed.started_at; }
};

// Something of the wagon's is upgraded. The server tells only when it will be done.
class FeedUpgradeInfo : public FeedTimeFacilityBaseInfo {
public:
    Lines GetFeedLabel() const override;
    Lines GetFeedFinishLabel() const override;

protected:
    template <class Row>
    FeedUpgradeInfo(const Record& feed, const Row& row, const Row& next)
        : FeedTimeFacilityBaseInfo(feed, StartFor(feed, row.evolutionTime), row.evolutionTime * 1000),
          name_(row.name),
          nextLevel_(next.level) {}
    std::uint64_t StartOf(const Record& feed) const override { return StartFor(feed, FeedTimerInfo.RequiredAt / 1000); }

private:
    static std::uint64_t StartFor(const Record& feed, std::uint64_t seconds) {
        return feed.expired_at - std::min(feed.expired_at, seconds * 1000);
    }
    std::string name_;
    std::uint32_t nextLevel_;
};

class FeedTimeFacilityInfo : public FeedUpgradeInfo {
public:
    explicit FeedTimeFacilityInfo(const Record& feed);
    Ptr<const NorwendData::NorwendFacilityData> data, nextData;
};

class FeedTimeExteriorInfo : public FeedUpgradeInfo {
public:
    explicit FeedTimeExteriorInfo(const Record& feed);
    Ptr<const NorwendData::NorwendPartsData> data, nextData;
};

class FeedTimeEquipmentProductInfo : public FeedTimeFacilityBaseInfo {
public:
    explicit FeedTimeEquipmentProductInfo(const Record& feed);
    std::uint32_t Slot;
    Ptr<const NorwendData::CharacterData> data;  // for whom it is made

    Lines GetFeedLabel() const override;
    Lines GetFeedFinishLabel() const override;
};

class FeedTimeTrainingInfo : public FeedTimeFacilityBaseInfo {
public:
    explicit FeedTimeTrainingInfo(const Record& feed);
    std::uint32_t Slot;
    Network::mission_protocol::norwend_facility_struct Data;  // where it is trained
    void SetData();                                           // as that is now

    Lines GetFeedLabel() const override;
    Lines GetFeedFinishLabel() const override;
};

}  // namespace Norwend::Models
