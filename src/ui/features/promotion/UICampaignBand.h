#pragma once
#include "models/promotion/CampaignModel.h"

class Label;
class UIIcon;

// Tells of a sale, and how long it still runs.
class UICampaignBand : public Component {
public:
    using Data = NorwendData::CampaignData;
    Bound<Label> saleTextLabel{"saleTextLabel"};
    Bound<Label> saleAfterLabel{"saleAfterLabel", Absent};
    Bound<Label> saleTimeLimitLabel{"saleTimeLimitLabel", Absent};

    void ActivateAndSetUp(NorwendData::CampaignType type, std::uint64_t checkValue);  // seen while there is one
    void SetUp(Ptr<const Data> data);
    bool IsTimeLimitOver() const { return isTimeLimitOver_; }

private:
    void OnHidden() override { textUpdateRoutine_.Stop(); }
    Routine CountDown(double remaining);
    void EndSale();

    RoutineHandle textUpdateRoutine_;
    bool isTimeLimitOver_ = false;
};

// The guild of another player.
class UISimplePlayerGuildInfo : public Component {
public:
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Bound<Label> guildName{"guildName"};
    void Setup(const std::string& name, Ptr<const NorwendData::GuildFlagData> flagData);
};
