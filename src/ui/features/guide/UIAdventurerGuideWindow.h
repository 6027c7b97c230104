#pragma once
#include "GuideNews.h"
#include "models/guide/AdventurerGuideModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UIAdventureGuideCharacter;
class UIAdventureGuideList;

// The adventurer guide: goals of each hero, of travelling, and all others, each with its reward.
class UIAdventurerGuideWindow : public WindowBase {
public:
    using TabType = Norwend::Models::AdventurerGuideInfo::TabType;
    Bound<Toggle> topPageTab{"topPageTab"}, travelPageTab{"travelPageTab"}, otherPageTab{"otherPageTab"};

    void Open() override;
    void Close() override;
    static void OpenAdventureGuideWindow();
    void ShowOwnPeople();  // of the player's avatar, for whoever explains it

private:
    using Goals = Norwend::Models::AdventurerGuideModel::Infos;
    void OnShown() override;
    void OnLateFrame() override;
    void OnChangeTab(TabType tab);
    void CharacterTab() { OnChangeTab(TabType::Character); }
    void TravelTab() { OnChangeTab(TabType::Travel); }
    void OtherTab() { OnChangeTab(TabType::Other); }
    TabType FirstTab() const;
    void ShowTab(TabType tab);
    void ShowGoals(bool withReceived);
    void FindHeroes();
    void UpdateTabBadgeStatus();
    void OnRefreshAdventureGuideInfoList();
    void OnUpdateAdventurerInfo() { areBadgesStale_ = true; }
    void OnRewardWindowClose();
    void OnClickClose() { Close(); }

    Bound<SceneObject> listPage{"listPage"};
    Bound<UIAdventureGuideCharacter> characterRoot{"characterRoot"};
    Bound<UIAdventureGuideList> adventureGuideList{"adventureGuideList"};
    using Me = UIAdventurerGuideWindow;
    Handler characterTab_{"CharacterTab", this, &Me::CharacterTab, Absent},
        travelTab_{"TravelTab", this, &Me::TravelTab, Absent}, otherTab_{"OtherTab", this, &Me::OtherTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar, FieldMenuPart::SwitchHomeButton}};
    TabType currentTab_ = TabType::Character;
    std::map<std::uint64_t, std::uint32_t> speciesOfHeroes_;  // of those that the player has met
    bool areBadgesStale_ = false;  // many goals may change at once: they are counted once a frame
};
