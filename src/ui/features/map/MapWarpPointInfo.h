#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

class Button;
class Label;
class Sprite;
class Tween;

namespace NorwendData {
struct BlockData;
}

// What the player can do with a post that he has chosen on the map of its region: travel there, keep it among his
// favourites, and take what there is for having seen all of its block.
class MapWarpPointInfo : public NorwendBehaviour {
public:
    void SetupWarpPointInfo(std::uint32_t warpPointCode);

private:
    using Items = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    void OnShown() override;
    void OnUpdateFavorite();
    void OnCickWarpPointInfoRegisterFavorible();
    void ShowReward();
    void OnClickWarpPointInfoGetFogReward();
    void OnReward(std::uint32_t area, std::uint32_t block, const Items& items);
    void OnClickWarpPointInfoWarp();
    void OnConfirmed(bool mayGo);

    Bound<Label> warpPointInfoNameLabel{"warpPointInfoNameLabel"},
        warpPointInfoReleaseRateLabel{"warpPointInfoReleaseRateLabel"},
        warpPointInfoRewardLabel{"warpPointInfoRewardLabel"};
    Bound<Button> warpPointInfoRewardButton{"warpPointInfoRewardButton"};
    Bound<Sprite> warpPointInfoGotButtonSprite{"warpPointInfoGotButtonSprite"};
    Bound<SceneObject> warpPointInfoRewardBadge{"warpPointInfoRewardBadge"};
    Bound<Sprite> favoriteUISprite{"favoriteUISprite"};
    Bound<Label> favoriteUILabel{"favoriteUILabel"}, warpPointInfofavoriteCountLabel{"warpPointInfofavoriteCountLabel"};
    Bound<Tween> favoriteWarpPointTween{"favoriteWarpPointTween"};
    using Me = MapWarpPointInfo;
    Handler onFavorite_{"OnCickWarpPointInfoRegisterFavorible", this, &Me::OnCickWarpPointInfoRegisterFavorible},
        onReward_{"OnClickWarpPointInfoGetFogReward", this, &Me::OnClickWarpPointInfoGetFogReward},
        onWarp_{"OnClickWarpPointInfoWarp", this, &Me::OnClickWarpPointInfoWarp};

    std::uint32_t warpPoint_ = 0;
    Ptr<const NorwendData::BlockData> block_;
};
