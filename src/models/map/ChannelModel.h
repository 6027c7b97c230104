#pragma once
#include <optional>

#include "core/GameTime.h"
#include "models/Model.h"
#include "models/map/ChannelInfo.h"

namespace Norwend::Models {

// The channels of the player's area, and which of them the player is in or on the way to.
class ChannelModel : public Model<ChannelModel> {
public:
    using Channels = std::vector<Zoz::ChannelInfo>;
    static constexpr std::uint32_t begin = 0, channelCount = 100;  // what is asked for

    // How long the last list is good enough, unless the player is elsewhere by now.
    class Pause {
    public:
        bool TryEnd();  // false while it lasts; else the next one begins

    private:
        GameTime nextUpdateRequestTime_ = nullptr;
        std::uint32_t areaCode_ = 0;
    };

    ChannelModel();

    Channels ChannelList;
    int CurrentChannel = 1;
    Event<const Channels&> OnUpdateChannel;

    void Refresh() override;
    void InitializeData();
    void RequestChannelList();
    void RequestChannelMove(std::uint32_t instanceId);
    bool CanChannnelMove() const { return !ChannelList.empty(); }

private:
    void OnUpdateChannelList(const std::vector<Network::mission_protocol::channel_detail_struct>& channels);
    void OnMoveRefused();

    std::optional<std::uint32_t> requestInstanceId_, oldRequestInstanceId_;  // where the player wants to go
    std::uint32_t cashAreaCode_ = 0;                                         // the area of that wish
};

}  // namespace Norwend::Models
