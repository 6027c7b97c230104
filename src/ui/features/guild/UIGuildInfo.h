#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"

class Button;
class Label;
class UIGuildHistory;
class UIGuildMissionBannerManager;
class UIIcon;
class UINotificationBadgeController;

// The guild at a glance, with the ways to all that it offers; or the ways into one.
class UIGuildInfo : public NorwendBehaviour {
public:
    void Setup();  // it has just been chosen
    void HideGuildCurrency(bool hide);

private:
    void OnShown() override;
    void OnUpdateGuild();
    void ShowAll();
    void ShowGuild();
    void ShowLogin();
    void ShowWait();
    Routine ItemRequestWait();
    std::uint32_t DailyPoints() const;
    void OnUpdateLoginMemberCount();
    void OnInventoryUpdated();

    void OnClickGuildLoginButton();
    Routine Stamp();
    void OnClickSearch();
    void OnClickMaintenance();
    void OnClickMember();
    void OnClickSupport();
    void OnClickItemRequest();
    void OnClickShop();
    void OnClickColosseum();
    void OnClickEnigma();

    Bound<SceneObject> joinedRoot{"joinedRoot"}, notJoinedRoot{"notJoinedRoot"},
        enigmaInsessionRoot{"enigmaInsessionRoot"}, enigmaNotInsessionRoot{"enigmaNotInsessionRoot"};
    Bound<Label> GuildLvLabel{"GuildLvLabel"}, GuildNameLabel{"GuildNameLabel"},
        GuildMasterNameLabel{"GuildMasterNameLabel"}, GuildMemberLabel{"GuildMemberLabel"},
        GuildExpLabel{"GuildExpLabel"}, GuildPointLabel{"GuildPointLabel"},
        GuildOnlineMemberLabel{"GuildOnlineMemberLabel"}, GuildLoginCountLabel{"GuildLoginCountLabel"},
        GuildLoginButtonPointLabel{"GuildLoginButtonPointLabel"}, GuildLoginButtonLabel{"GuildLoginButtonLabel"};
    Bound<UIGuildHistory> uiGuildHistory{"uiGuildHistory"};
    Bound<UIGuildMissionBannerManager> missionBanners{"missionBanners"},
        notJoinedBanners{"notJoinedBanners"};  // without a guild
    Bound<UIIcon> GuildFlagIcon{"GuildFlagIcon"};
    Bound<Button> GuildLoginButton{"GuildLoginButton"}, GuildColosseumButton{"GuildColosseumButton"},
        GuildItemRequestButton{"GuildItemRequestButton"};
    Bound<SceneObject> guildCurrency{"guildCurrency"}, EffectRoot{"EffectRoot"};
    Bound<Label> GuildItemRequestWaitTimeLabel{"GuildItemRequestWaitTimeLabel"};
    Bound<UINotificationBadgeController> loginBadgeController{"loginBadgeController"},
        supportBadgeController{"supportBadgeController"}, itemRequestBadgeController{"itemRequestBadgeController"},
        unreadEnigmaResultBadgeController{"unreadEnigmaResultBadgeController"};
    using Me = UIGuildInfo;
    Handler onLogin_{"OnClickGuildLoginButton", this, &Me::OnClickGuildLoginButton, Absent},
        onSearch_{"OnClickSearch", this, &Me::OnClickSearch, Absent},
        onMaintenance_{"OnClickMaintenance", this, &Me::OnClickMaintenance, Absent},
        onMember_{"OnClickMember", this, &Me::OnClickMember, Absent},
        onSupport_{"OnClickSupport", this, &Me::OnClickSupport, Absent},
        onItemRequest_{"OnClickItemRequest", this, &Me::OnClickItemRequest, Absent},
        onShop_{"OnClickShop", this, &Me::OnClickShop, Absent},
        onColosseum_{"OnClickColosseum", this, &Me::OnClickColosseum, Absent},
        onEnigma_{"OnClickEnigma", this, &Me::OnClickEnigma, Absent};
    RoutineHandle wait_;
};
