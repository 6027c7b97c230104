#pragma once
#include <optional>

#include "core/WindowIndex.h"
#include "protocol/target_field_player_information_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Sprite;
class TweenAlpha;
class UIHonorCell;
class UIIcon;
class UIItemDataIcon;

namespace Norwend::Models {
class FriendInfo;
}

// The profile of a player, the own one or another's: who he is, what he has done, and what can be asked of him.
class UIUserInformation : public WindowBase {
public:
    using Answer = Norwend::Network::mission_protocol::target_field_player_information_struct;
    enum class FirstOpenWindowType { None, Colosseum, Duel };  // opens over the profile at once

    // Asks the server for him; the profile opens with its answer. `hideButtons`: he is only looked at.
    static void Show(std::uint32_t accountId, bool hideButtons = false,
                     FirstOpenWindowType first = FirstOpenWindowType::None);
    static void ShowAnswer(const Answer& target_info);
    void Request(std::uint32_t accountId, bool hideButtons, FirstOpenWindowType first);
    // A member of a guild; when he is closed, whoever was shown before is back.
    void GuildRequestTemporarily(std::uint32_t accountId);

private:
    using Me = UIUserInformation;

    void OnShown() override;
    std::uint32_t ShownAccount() const;
    bool IsSelf() const;

    void Fill(const Answer& target_info);  // and opens
    void Describe(const Answer& target_info);
    void ShowWho();
    void ShowRecords();
    void ShowLastLogin();
    void SetupButtons();
    void SetupAnswerButtons();
    void ShowReason();
    void UpdateSelfFieldAvatarIcon();
    void UpdateSelfServantIcon();
    void OnFriends(const Shared<Norwend::Models::FriendInfo>&) { SetupButtons(); }
    void OnInvited();
    void OnTitle(std::uint32_t result, std::uint64_t code);
    void OnFieldAvatar(std::uint32_t result);
    void OnOwnChange();
    void OnFieldServant(std::uint32_t result);

    void ShowDetails(bool isShown);
    void OnClickDetail();
    void OnClickCharacter();
    void ShowDecks(bool isColosseum);
    void OnClickColosseumDeck() { ShowDecks(true); }
    void OnClickDuelDeck() { ShowDecks(false); }
    void OnClickParty();
    const char* WhyNotInvite() const;  // into the party: the key of a text, or null
    void OpenFriendRequest(bool isBlocked);
    void OnClickFriend();
    void OnClickBlacklist() { OpenFriendRequest(true); }
    void OnClickWisper();
    void OnClickGuild();
    void OnClickGuildInvite();
    void OnClickHonorTitle();
    void OnClickShowUsingItem();
    void OnClickChangeName();
    void OnClickFieldAvatarIcon();
    void OnClickSelfChatIcon();
    void OnClickClose();

    // ---- Who he is
    Bound<UIItemDataIcon> avatarIcon{"avatarIcon"};
    Bound<Label> accountNameLabel{"accountNameLabel"}, levelLabel{"levelLabel"}, accountIdLabel{"accountIdLabel"};
    Bound<UIHonorCell> honorTitleCell{"honorTitleCell"};
    Bound<SceneObject> lastLoginObj{"lastLoginObj"};
    Bound<Label> activeStateLabel{"activeStateLabel"}, lastLoginTimeLabel{"lastLoginTimeLabel"};
    Bound<UIIcon> GuildFlagIcon{"GuildFlagIcon"};
    Bound<Label> guildNameLabel{"guildNameLabel"}, guildRankLabel{"guildRankLabel"};
    Bound<Sprite> guildRankIcon{"guildRankIcon"};

    // ---- What he has done
    Bound<Label> pbpLabel{"pbpLabel"}, tbpLabel{"tbpLabel"}, norwendLvLabel{"norwendLvLabel"},
        haveHeroLabel{"haveHeroLabel"}, haveBeastLabel{"haveBeastLabel"};
    Bound<TweenAlpha> detailPanel{"detailPanel"};
    Bound<SceneObject> detailButtonArrow{"detailButtonArrow"};
    Bound<Label> detailButtonLabel{"detailButtonLabel"};
    Bound<Label> totalHelpLabel{"totalHelpLabel"}, totalRequestContributeLabel{"totalRequestContributeLabel"},
        totalGuildDuelLabel{"totalGuildDuelLabel"}, totalContributeLabel{"totalContributeLabel"};
    struct Record {  // in one kind of card battles
        Bound<Label> bestRankLabel{"bestRankLabel"}, scoreLabel{"scoreLabel"}, winLabel{"winLabel"};
    };
    Group<Record> colosseum{"colosseum"}, duel{"duel"};

    // ---- What he looks like in the field; the player's own profile alone
    Bound<SceneObject> ownFigures{"ownFigures"};
    Bound<UIItemDataIcon> fieldAvatarIcon{"fieldAvatarIcon"}, selfChatIcon{"selfChatIcon"};
    Bound<SceneObject> fieldAvatarSpriteDefault{"fieldAvatarSpriteDefault"},
        fieldServantSpriteDefault{"fieldServantSpriteDefault"};

    // ---- What can be done
    Bound<SceneObject> buttonGrid{"buttonGrid"};
    Bound<Label> reasonLabel{"reasonLabel"}, friendRequestLabel{"friendRequestLabel"};
    Bound<Button> GuildButton{"GuildButton"}, GuildInviteButton{"GuildInviteButton"},
        fieldPartyButton{"fieldPartyButton"}, showUsingItemButton{"showUsingItemButton"},
        honorTitleButton{"honorTitleButton"}, changeNameButton{"changeNameButton"},
        friendRequestButton{"friendRequestButton"}, blackListButton{"blackListButton"}, wisperButton{"wisperButton"};

    Handler onDetail_{"OnClickDetail", this, &Me::OnClickDetail},
        onCharacter_{"OnClickCharacter", this, &Me::OnClickCharacter},
        onColosseum_{"OnClickColosseumDeck", this, &Me::OnClickColosseumDeck},
        onDuel_{"OnClickDuelDeck", this, &Me::OnClickDuelDeck},
        onParty_{"OnClickParty", this, &Me::OnClickParty, Absent},
        onFriend_{"OnClickFriend", this, &Me::OnClickFriend, Absent},
        onBlacklist_{"OnClickBlacklist", this, &Me::OnClickBlacklist, Absent},
        onWisper_{"OnClickWisper", this, &Me::OnClickWisper, Absent},
        onGuild_{"OnClickGuild", this, &Me::OnClickGuild, Absent},
        onGuildInvite_{"OnClickGuildInvite", this, &Me::OnClickGuildInvite, Absent},
        onTitle_{"OnClickHonorTitle", this, &Me::OnClickHonorTitle, Absent},
        onUsingItem_{"OnClickShowUsingItem", this, &Me::OnClickShowUsingItem, Absent},
        onName_{"OnClickChangeName", this, &Me::OnClickChangeName, Absent},
        onAvatar_{"OnClickFieldAvatarIcon", this, &Me::OnClickFieldAvatarIcon},
        onServant_{"OnClickSelfChatIcon", this, &Me::OnClickSelfChatIcon};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};

    WhileShown screen_{this,
                       {ScreenState::EffectBlur,
                        WindowIndex::GameMenu,
                        WindowIndex::CharacterWindow,
                        WindowIndex::GuildMissionInfoWindow,
                        WindowIndex::ColosseumMenu,
                        WindowIndex::WarMenuWindow,
                        WindowIndex::QuestList,
                        WindowIndex::BPRankingWindow,
                        WindowIndex::AchievementWindow,
                        WindowIndex::GuildColosseumSettingWindow,
                        WindowIndex::OptionMenuWindow,
                        WindowIndex::FieldPartyWindow,
                        WindowIndex::CharacterPopupMenuWindow,
                        FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar,
                        WindowIndex::EnigmaMenuWindow,
                        WindowIndex::EnigmaOrderListWindow,
                        WindowIndex::ColosseumEventRankingWindow,
                        WindowIndex::InventoryWindow,
                        WindowIndex::AdvancedInventoryWindow,
                        WindowIndex::OthersPopupMenuWindow,
                        WindowIndex::PresentBoxWindow,
                        WindowIndex::FriendWindow,
                        WindowIndex::MailMainWindow,
                        WindowIndex::RaidBossListMenu,
                        WindowIndex::FishingRankingWindow,
                        WindowIndex::ExpandMap}};

    std::uint32_t accountID = 0;  // whom the player wants to see
    bool hideButtons_ = false;
    FirstOpenWindowType firstOpenWindowType = FirstOpenWindowType::None;
    std::optional<Answer> current_target_info;  // the last one; it stays when the window closes
    bool isGuildTemporarily = false;
};
