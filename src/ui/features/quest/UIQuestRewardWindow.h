/*
 * Declares one window for three kinds of rewards. Setup serves quests, the two SetUp overloads
 * serve story chapters and anniversary days, and the static functions open the window for the
 * latter two. All of them go through Begin and Add and share the cells, the effects and the
 * remembered quest.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/quest/QuestModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Label;
class Sprite;
class Table;
class UIQuestRewardCell;

namespace Norwend::Models {
// A forward declaration is enough for the references here; the .cpp includes the full type,
// because it reads the items.
class StackItemInventoryInfo;
}

// What a quest, a chapter of a story or a day's visit has brought.
class UIQuestRewardWindow : public WindowBase {
public:
    using QuestModel = Norwend::Models::QuestModel;
    using Items = std::vector<Norwend::Models::StackItemInventoryInfo>;
    // The extended ones are what the player has got on top, for something that he owns.
    void Setup(const NorwendData::QuestData& quest, const QuestModel::Rewards& rewards,
               const QuestModel::ExtendRewards& extendRewards);
    void SetUp(std::uint64_t storyCode, const Items& items);
    void SetUp(const NorwendData::DailyBuffData& day, const Items& items);
    static void OpenReceiveStoryRewardWindow(std::uint64_t storyCode, const Items& items,
                                             const QuestModel::Items& presents);
    static void OpenReceiveAnniversaryTapEventRewardWindow(Ptr<const NorwendData::DailyBuffData> day,
                                                           const Items& items);

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void Begin(const std::string& heading, const std::string& title, std::uint32_t category);
    void AddItems(const Items& items);
    // The table passed in decides whether the item stands among the ordinary or the extended
    // rewards.
    void Add(std::uint64_t itemCode, std::uint32_t count, Table& table);
    void OnFieldMenuOpen() { Close(); }
    void OnClickClose() { Close(); }
    void OnClickQuestExntedRewardDetailBtn();

    Bound<Label> windowTitleLabel{"windowTitleLabel"}, titleLabel{"titleLabel"};
    Bound<Sprite> categorySprite{"categorySprite"};
    Bound<Table> itemsTable{"itemsTable"}, extendTable{"extendTable"};
    Bound<SceneObject> extendRewardAreaGo{"extendRewardAreaGo"}, cardUseLabel{"cardUseLabel"};
    Template<UIQuestRewardCell> rewardCell{"rewardCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIQuestRewardWindow::OnClickClose};
    Handler onClickExtended_{"OnClickQuestExntedRewardDetailBtn", this,
                             &UIQuestRewardWindow::OnClickQuestExntedRewardDetailBtn, Absent};

    WhileShown screen_{this, {WindowIndex::Drama, ScreenState::EffectBlur}};
    // Holds the cells of both tables, so that Begin can delete them together.
    std::vector<Ref<UIQuestRewardCell>> cells_;
    Ptr<const NorwendData::QuestData> quest_;  // null for other rewards
    // The confetti starts with every Begin, the clear effect only for a quest that names one.
    HeldEffect clearEffect_, confetti_;
    float seenFor_ = 0;  // seconds, on autopilot
};
