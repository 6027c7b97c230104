#pragma once
#include <optional>

#include "core/assets/ResourcesManager.h"
#include "models/shop/ShopModel.h"
#include "protocol/preparation_lottery_pack.h"
#include "ui/windows/WindowBase.h"

class Label;
class TextureWidget;

// Something that the player has just unlocked: a lottery or an item of the shop.
class UIFlagGachaAnnounceWindow : public WindowBase {
public:
    void SetUp(const Norwend::Network::mission_protocol::preparation_lottery_pack& lottery);
    void SetUp(const Norwend::Models::ShopModel::Item& item, std::uint32_t tabCategory);

private:
    void CreateIconTexture(Ptr<const NorwendData::IconData> icon);
    void OnClickOpenLottery();
    void OnClose() { Close(); }

    Bound<TextureWidget> gachaTexture{"gachaTexture"};
    Bound<Label> nameLabel{"nameLabel"}, salesTalkLabel{"salesTalkLabel"}, okButtonLabel{"okButtonLabel"};
    Handler onClickOpenLottery_{"OnClickOpenLottery", this, &UIFlagGachaAnnounceWindow::OnClickOpenLottery, Absent};
    BackHandler onClose_{"OnClose", this, &UIFlagGachaAnnounceWindow::OnClose};

    Norwend::Zoz::LoadHandle<Texture> load_;
    Ptr<const NorwendData::LotteryData> lottery_;
    std::optional<std::uint32_t> shopTabCategory_;
};
