#pragma once
#include "models/inventory/ItemInventoryInfo.h"
#include "models/quest/QuestModel.h"
#include "ui/features/hud/UIActiveFeed.h"
#include "world/effects/HeldEffect.h"

class Sprite;
class Texture;
class UINumberBadgeController;

// The place of one category of quests: its sign, and how many rewards wait there.
class UIQuestFeedPlace : public UIActiveFeed {
protected:
    using Quests = std::vector<Shared<Norwend::Models::QuestInfo>>;
    void ShowCategory(std::uint32_t category);
    void OnHidden() override { rewards_.End(); }

private:
    void UpdateBadge();

    std::uint32_t category_ = 0;
    Bound<Sprite> typeSprite{"typeSprite"};
    Bound<UINumberBadgeController> badgeCtrl{"badgeCtrl"};
    Following rewards_;
};

// A quest that the player follows. Its button and its words lead him to its goal; the button glows while he is on his
// way. Whoever walks by himself sees a ring around the goal.
class UIActiveQuestFeed : public UIQuestFeedPlace {
public:
    void Setup(const Record& record) override;
    const Shared<Norwend::Models::QuestInfo>& Quest() const { return quest_; }  // null: nobody knows it
    bool IsLit() const { return dispAutoButtonEffect; }
    void SwitchDispAutoButtonEffect(bool disp);
    void SetTemporarilyShowAutoButtonEffect(bool isShow) { isTemporarilyShowAutoButtonEffect = isShow; }

private:
    enum class ButtonKind { None, AutoMove, Reward, Menu, Execute };
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnUpdateQuestInfo();
    void OnUpdateInventory() { UpdateCurrentCount(); }
    void Show();
    void DrawRewards();
    void UpdateCurrentCount();
    ButtonKind KindOfButton() const;
    void ShowButton();
    void ShowGlow();
    void ShowGoal();
    void OnClickWords();

    Bound<SceneObject> countGo{"countGo"};
    Bound<Label> currentCountLabel{"currentCountLabel"}, maxCountLabel{"maxCountLabel"};
    Setting<int> rewardSeID{"rewardSeID", 40580};
    Shared<Norwend::Models::QuestInfo> quest_;
    std::vector<Shared<Texture>> rewardPictures_;
    std::uint32_t shownState_ = 0;
    HeldEffect glow_, ring_;
    double nextLook_ = 0;  // for the goal
    Handler onClickWords_{"OnClickWords", this, &UIActiveQuestFeed::OnClickWords};
    bool dispAutoButtonEffect = false;  // the player is on his way there
    bool isTemporarilyShowAutoButtonEffect = true;
};

// No quest of the category is followed: the way to those that there are.
class UIActiveFeedQuestEmpty : public UIQuestFeedPlace {
public:
    void Set(std::uint32_t type);  // enum_feed_type

private:
    void OnShown() override;
    void OnClickQuestOpen();
    std::uint32_t feedType = 0;
    Handler onClickQuestOpen_{"OnClickQuestOpen", this, &UIActiveFeedQuestEmpty::OnClickQuestOpen};
};

// The list of quests, at those that belong to this kind of entry.
void OpenQuestsOf(std::uint32_t feedType);
