/*
 * Declares the menu window and ties each of its buttons, by name, to a method. Buttons that merely
 * open another window need no method of their own: Leads turns a window index and a Way into a
 * handler. The others go to an OnClick method, or to a small template that fixes the argument at
 * compile time and passes it on to a shared method. Way settles whether this window closes after
 * the next one has opened, and whether OnWindowTransition is called.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/login/LoginBonusModel.h"
#include "ui/features/login/UITermOfServiceWindow.h"
#include "ui/windows/ScreenHold.h"

class Button;
class Label;
class UINotificationBadgeController;

// The second page of the game menu: friends, options, help and all that needs no button of its own.
class UIOthersPopupMenuWindow : public WindowBase {
public:
    Callback<WindowBase&> OnWindowTransition;  // hears of the next window that a button opens, once

private:
    using Legal = UITermOfServiceWindow::DisplayCategory;
    using BonusView = Norwend::Models::LoginBonusModel::EventBonusViewType;
    // Lead alone knows Over. HandOver treats whatever isn't Announce as Return, so handing it Over
    // would close this window after all.
    enum class Way {
        Return,    // the new window leads back here when it closes
        Announce,  // the same, and whoever wants to hears of it
        Over,      // this one stays
    };

    void OnShown() override;
    void TemporirityDisplay(bool show) override;
    void ShowNews();
    // The war and arena buttons call Close without queuing a ClearAction, so for them this is the
    // one place in the class that can do it.
    void OnHidden() override { ClearAction(); }
    void Closed() override;

    // Creates the window at `index` and hands over to it unless `way` is Over.
    void Lead(WindowIndex index, Way way);
    void HandOver(WindowBase& window, Way way);
    // For leaving towards another window; a close by the player goes through OnClickClose, which
    // also resets the page.
    void CloseForGood();
    // The index and the way are template arguments because the bound method takes none; each pair
    // yields a method of its own.
    template <WindowIndex index, Way way>
    void LeadTo() {
        Lead(index, way);
    }
    // Doesn't close this window or set a way back itself; it just passes the category on.
    template <Legal category>
    void ShowLegal() {
        UITermOfServiceWindow::Show(category);
    }
    // Swaps the two roots and the title together, so exactly one page is active after each call.
    void ShowPage(bool isDetails);
    void ShowPop(const Bound<SceneObject>* set);  // none: hides them all
    // The set is named by a pointer to member, which can be fixed at compile time, while its
    // address is known only for a living window. `this->*set` gives the very member that ShowPop
    // compares by address: with popFishSetObject the fish set is shown and the other three are
    // hidden.
    template <Bound<SceneObject> UIOthersPopupMenuWindow::*set>
    void ShowSet() {
        ShowPop(&(this->*set));
    }
    void OnClickDetails() { ShowPage(true); }
    void OnClickDetailsBack() { ShowPage(false); }
    void OnClickPopClose() { ShowPop(nullptr); }

    void OnClickProfile();
    void OnClickBPRanking();
    void OnClickStoneDetail();
    void OnClickGoldDetail();
    void OnClickPictureBook();
    void OnClickAchievement();
    void OnClickEsc();
    void OnClickWebHelp();
    void OnClickGoToTitle();
    void OnClickNews();
    void OnClickEvent();
    void OnClickPublicSite();
    void OnClickPublicCommunicationSite();
    void OnClickWarMenu();
    void OnClickInstanceDungeon();
    void OnClickDailyBoss();
    void OnClickBossHunter();
    void OnClickFishPlaces();
    void OnClickKitchenPlace();
    // `warpPoint`: the next place that has one, 0: unknown; `elsewhereKey`: told to whoever can't travel.
    void ShowWay(const char* sign, bool hasSign, std::uint32_t warpPoint, const char* elsewhereKey);
    void OnClickTower();
    void OnClickArenaMenu();
    void OnClickDismantleExEquipment();
    void OnClickInheritance();
    void OnClickMailForm();
    void OnClickDownLoadData();
    template <BonusView view>
    void ShowBonusOf() {
        ShowBonus(view);
    }
    // The popup closes before the bonus starts, and this window is brought back afterwards if
    // nothing else has taken the screen.
    void ShowBonus(BonusView view);
    void OnClickYoutube();
    void OnClickClose();

    Bound<Label> title{"title", Absent};
    Bound<SceneObject> mainRootObject{"mainRootObject"}, subRootObject{"subRootObject"}, popRootObject{"popRootObject"},
        popWebSetObject{"popWebSetObject"}, popFishSetObject{"popFishSetObject"}, popBossSetObject{"popBossSetObject"},
        popEventBonusSetObject{"popEventBonusSetObject"};
    // What can't be done in a dungeon or war.
    BoundList<Button> instanceDungeonDisableButton{"instanceDungeonDisableButton", 0};
    // Checked only when the window is shown, so a change in what the player owns doesn't show here
    // before the next time.
    BoundList<SceneObject> withExGear{"withExGear", 0};  // shown to whoever owns some
    // The first is enabled or disabled with a reason, the second is taken away altogether where
    // the service isn't supported.
    Bound<Button> partyButton{"partyButton"}, achievementButton{"achievementButton"};
    Bound<UINotificationBadgeController> badgeController{"badgeController", Absent},  // of friends
        mailBadge{"mailBadge", Absent}, presentBadge{"presentBadge", Absent}, bookshelfBadge{"bookshelfBadge", Absent},
        hollowbardsBadge{"hollowbardsBadge", Absent};
    // Used only when the deployment names no page for films.
    Setting<std::string> videoSearchUrl{"videoSearchUrl", "https://www.youtube.com/results?search_query=Norwend"};

    // Ties these parts and states of the screen to the time the window is shown; no method of this
    // class sets or undoes them by hand, so a change belongs in this list.
    WhileShown screen_{this,
                       {FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar,
                        WindowIndex::GameMenu, WindowIndex::CharacterWindow, ScreenState::EffectBlur}};

    // Adds no state to Handler and only picks the matching LeadTo. A new button that just opens a
    // window needs one more member of this type and no method.
    template <WindowIndex index, Way way>
    class Leads : public Handler {
    public:
        Leads(const char* name, UIOthersPopupMenuWindow* owner)
            : Handler(name, owner, &UIOthersPopupMenuWindow::LeadTo<index, way>) {}
    };
    // These call OnWindowTransition with the new window before this one closes.
    Leads<WindowIndex::FriendWindow, Way::Announce> onClickFriend_{"OnClickFriend", this};
    Leads<WindowIndex::RaidBossListMenu, Way::Announce> onClickRaid_{"OnClickRaidInformation", this};
    Leads<WindowIndex::OptionMenuWindow, Way::Announce> onClickOptions_{"OnClickOptionMenu", this};
    Leads<WindowIndex::PresentBoxWindow, Way::Announce> onClickPresentBox_{"OnClickPresentBox", this};
    // These set the way back and close this window too, but don't use up the callback, which is
    // called only once.
    Leads<WindowIndex::MailMainWindow, Way::Return> onClickMail_{"OnClickMail", this};
    Leads<WindowIndex::BookShelfMainWindow, Way::Return> onClickBookshelf_{"OnClickBookshelf", this};
    Leads<WindowIndex::FieldPartyWindow, Way::Return> onClickParty_{"OnClickParty", this};
    Leads<WindowIndex::ContentsRewardWindow, Way::Return> onClickReward_{"OnClickContentsReward", this};
    // From here on the new window is left alone: this one isn't closed, and no previousWindow is
    // set for the other.
    Leads<WindowIndex::GpsListMenu, Way::Over> onClickGps_{"OnClickGpsMode", this};
    Leads<WindowIndex::HollowbardsMainWindow, Way::Over> onClickHollowbards_{"OnClickHollowbards", this};
    Leads<WindowIndex::ExEquipmentSynthesisWindow, Way::Over> onClickReinforce_{"OnClickReinforceExEquipment", this};
    Leads<WindowIndex::ExPieceSynthesisWindow, Way::Over> onClickSynthesis_{"OnClickSynthesisExEquipment", this};
    Leads<WindowIndex::SnsPhotoModeWindow, Way::Over> onClickPhoto_{"OnClickPhotoMode", this};
    Leads<WindowIndex::FishingAreaRecordWindow, Way::Over> onClickFishLibrary_{"OnClickFishLibrary", this};
    Leads<WindowIndex::FishingRankingWindow, Way::Over> onClickFishRanking_{"OnClickFishRanking", this};
    Leads<WindowIndex::TNMWindow, Way::Over> onClickTNM_{"OnClickTNM", this};

    using Me = UIOthersPopupMenuWindow;
    // The legal texts share one window and differ only in the category.
    Handler onClickAgreement_{"OnClickAgreement", this, &Me::ShowLegal<Legal::TermOfService>};
    Handler onClickPrivacy_{"OnClickPrivacy", this, &Me::ShowLegal<Legal::PrivacyPolicy>};
    Handler onClickSecurity_{"OnClickSecurity", this, &Me::ShowLegal<Legal::PrivacyProtection>};
    Handler onClickLicense_{"OnClickLicense", this, &Me::ShowLegal<Legal::License>};
    Handler onClickLow_{"OnClickLow", this, &Me::ShowLegal<Legal::FundSettlementLaw>};
    // Opens a set of further buttons inside this window. As ShowPop handles the sets together,
    // opening one hides whichever was there before.
    Handler onClickWeb_{"OnClickWeb", this, &Me::ShowSet<&Me::popWebSetObject>};
    Handler onClickAreaBosses_{"OnClickAreaBosses", this, &Me::ShowSet<&Me::popBossSetObject>};
    Handler onClickBossHunter_{"OnClickBossHunter", this, &Me::OnClickBossHunter};
    Handler onClickFishPlaces_{"OnClickFishPlaces", this, &Me::OnClickFishPlaces};
    Handler onClickKitchenPlace_{"OnClickKitchenPlace", this, &Me::OnClickKitchenPlace};
    Handler onClickFish_{"OnClickFish", this, &Me::ShowSet<&Me::popFishSetObject>};
    Handler onClickEventBonus_{"OnClickEventBonus", this, &Me::ShowSet<&Me::popEventBonusSetObject>};
    // Both views are chosen in the event bonus popup and end in ShowBonus, which ignores them
    // while a bonus is on.
    Handler onClickBonusSimple_{"OnClickEventBonusSimple", this, &Me::ShowBonusOf<BonusView::Simple>};
    Handler onClickBonusTotal_{"OnClickEventBonusTotal", this, &Me::ShowBonusOf<BonusView::Total>};
    Handler onClickPopClose_{"OnClickPopClose", this, &Me::OnClickPopClose};
    // Details and back only switch pages within the window, so nothing closes and no way back is
    // needed.
    Handler onClickDetails_{"OnClickDetails", this, &Me::OnClickDetails};
    Handler onClickDetailsBack_{"OnClickDetailsBack", this, &Me::OnClickDetailsBack};
    Handler onClickStones_{"OnClickStoneDetail", this, &Me::OnClickStoneDetail};
    Handler onClickGold_{"OnClickGoldDetail", this, &Me::OnClickGoldDetail};
    // The menus of battles don't use Leads: each is opened in its own way, with WayBack keeping
    // the return.
    Handler onClickDungeon_{"OnClickInstanceDungeon", this, &Me::OnClickInstanceDungeon};
    Handler onClickDailyBoss_{"OnClickDailyBoss", this, &Me::OnClickDailyBoss};
    Handler onClickTower_{"OnClickTower", this, &Me::OnClickTower};
    Handler onClickRanking_{"OnClickBPRanking", this, &Me::OnClickBPRanking};
    Handler onClickProfile_{"OnClickProfile", this, &Me::OnClickProfile};
    Handler onClickPictureBook_{"OnClickPictureBook", this, &Me::OnClickPictureBook};
    Handler onClickAchievement_{"OnClickAchievement", this, &Me::OnClickAchievement};
    Handler onClickEsc_{"OnClickEsc", this, &Me::OnClickEsc};
    Handler onClickWebHelp_{"OnClickWebHelp", this, &Me::OnClickWebHelp};
    Handler onClickGoToTitle_{"OnClickGoToTitle", this, &Me::OnClickGoToTitle};
    Handler onClickNews_{"OnClickNews", this, &Me::OnClickNews};
    Handler onClickEvent_{"OnClickEvent", this, &Me::OnClickEvent};
    Handler onClickPublicSite_{"OnClickPublicSite", this, &Me::OnClickPublicSite};
    Handler onClickCommunication_{"OnClickPublicCommunicationSite", this, &Me::OnClickPublicCommunicationSite};
    Handler onClickWarMenu_{"OnClickWarMenu", this, &Me::OnClickWarMenu};
    Handler onClickArenaMenu_{"OnClickArenaMenu", this, &Me::OnClickArenaMenu};
    Handler onClickDismantle_{"OnClickDismantleExEquipment", this, &Me::OnClickDismantleExEquipment};
    Handler onClickInheritance_{"OnClickInheritance", this, &Me::OnClickInheritance};
    Handler onClickMailForm_{"OnClickMailForm", this, &Me::OnClickMailForm};
    Handler onClickDownLoadData_{"OnClickDownLoadData", this, &Me::OnClickDownLoadData};
    Handler onClickYoutube_{"OnClickYoutube", this, &Me::OnClickYoutube};
    // The one BackHandler among the buttons. It is also the only one whose method puts the main
    // page back once the window has closed.
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
};
