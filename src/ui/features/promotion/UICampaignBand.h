#pragma once
#include "engine/OrNull.h"
#include "models/promotion/CampaignModel.h"

class Label;
class UIIcon;

// Tells of a sale, and how long it still runs. Before anything is asked at its price:
//
//     if (UICampaignBand::TellEnd(campaignBand, {this, &UIRuneBoard::SetUp}))
//         return;
class UICampaignBand : public Component {
public:
    using Data = NorwendData::CampaignData;
    Bound<Label> saleTextLabel{"saleTextLabel"};
    Bound<Label> saleAfterLabel{"saleAfterLabel", Absent};
    Bound<Label> saleTimeLimitLabel{"saleTimeLimitLabel", Absent};

    void ActivateAndSetUp(NorwendData::CampaignType type, std::uint64_t checkValue);
    void SetUp(Ptr<const Data> data);  // null: there is none, and nothing is seen
    bool IsTimeLimitOver() const { return isTimeLimitOver_; }
    // When the sale has ended since it was set up the player is told so, once, and `next` follows.
    static bool TellEnd(OrNull<UICampaignBand> band, const Callback<>& next = {});

private:
    void OnShown() override;
    void OnHidden() override { textUpdateRoutine_.Stop(); }
    Routine CountDown(double remaining);
    void EndSale();

    RoutineHandle textUpdateRoutine_;
    std::optional<DateTime> end_;
    bool isTimeLimitOver_ = false;
};

// The guild of another player.
class UISimplePlayerGuildInfo : public Component {
public:
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Bound<Label> guildName{"guildName"};
    void Setup(const std::string& name, Ptr<const NorwendData::GuildFlagData> flagData);
};
