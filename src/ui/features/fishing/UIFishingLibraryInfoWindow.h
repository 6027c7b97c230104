/*
 * Holds one fish's details in a window with three pages under tabs: info, reward steps and
 * ranking. Callers go through the static Show, since Setup is private. The stored record ties the
 * parts together: it decides which ranking answer is accepted, which steps are listed and which of
 * them is next. The two list pages are each filled with cells made from a template.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Forward.h"
#include "models/fishing/FishingRecordModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Toggle;
class UIAvatarComponent;
class UIColosseumRankingRewardCell;
class UIFishingRankingCell;

// A kind of fish that the player has caught: what it is like, what he gets for larger ones, and who has the largest.
class UIFishingLibraryInfoWindow : public WindowBase {
public:
    using Model = Norwend::Models::FishingRecordModel;
    using Achievement = Ptr<const NorwendData::FishAchievementData>;
    static void Show(const Model::Record& record, const Achievement& fishData);

private:
    // fishData is read without a check, so it must not be null; the library cell calls Show only
    // when it has one.
    void Setup(const Model::Record& record, const Achievement& fishData);
    void ShowModel(std::uint64_t npcCode);
    void OnAvatarLoaded();
    // Ignores an answer whose code is not that of the stored record; a matching one also rebuilds
    // the reward steps and returns to the info page.
    void OnRecvFishingRanking(std::uint64_t fishBaseCode, const Model::Ranking& ranking);
    void CreateAchievedList();
    void ShowPage(const SceneObject& page);
    void OnShown() override;
    void OnHidden() override;
    void OnClickInfoToggle();
    void OnClickBonusToggle();
    void OnClickRankingToggle();
    void OnClickClose() { Close(); }

    Bound<SceneObject> rootGridBonusContainer{"rootGridBonusContainer"},
        rootGridRankingContainer{"rootGridRankingContainer"};
    Template<UIColosseumRankingRewardCell> bonusCellObject{"bonusCellObject"};
    Template<UIFishingRankingCell> rankingCellObject{"rankingCellObject"};
    Bound<SceneObject> rootObjTab{"rootObjTab"}, rootObjInfo{"rootObjInfo"}, rootObjBonus{"rootObjBonus"},
        rootObjRanking{"rootObjRanking"};
    Bound<ScrollView> scrollViewBonus{"scrollViewBonus"}, scrollViewRanking{"scrollViewRanking"};
    Bound<Label> labelFishName{"labelFishName"}, labelFishSize{"labelFishSize"}, labelFishWeight{"labelFishWeight"},
        labelFishSpot{"labelFishSpot"}, labelFishInfo{"labelFishInfo"};
    Bound<UIAvatarComponent> avatarLoader{"avatarLoader"};
    // The handlers go by index: 0 is info, 1 bonus and 2 ranking, so the order of the bound
    // toggles matters.
    BoundList<Toggle> tabs{"tabs", 3};
    Setting<Rect> defaultCharacterViewportRect{"defaultCharacterViewportRect", {0, 0, 1, 1}};
    using Me = UIFishingLibraryInfoWindow;
    Handler onClickInfoToggle_{"OnClickInfoToggle", this, &Me::OnClickInfoToggle, Absent},
        onClickBonusToggle_{"OnClickBonusToggle", this, &Me::OnClickBonusToggle, Absent},
        onClickRankingToggle_{"OnClickRankingToggle", this, &Me::OnClickRankingToggle, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlurForceOpen, ScreenState::Hide3DUI, WindowIndex::FishingWindow, WindowIndex::FieldMenu,
         WindowIndex::OthersPopupMenuWindow, WindowIndex::FishingLibraryWindow, WindowIndex::FishingAreaRecordWindow}};

    Model::Record record;
    // Null if the fish has no NPC row; then no model is built, and the callback that reads this
    // unchecked is not attached.
    Ptr<const NorwendData::FieldNpcData> npc_;
    CellList<UIColosseumRankingRewardCell> bonusObject;
    CellList<UIFishingRankingCell> rankingObject;
    std::size_t selectIndex = 0;  // of the next step to reach
};
