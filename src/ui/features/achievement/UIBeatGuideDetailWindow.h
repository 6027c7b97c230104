#pragma once
#include "UIBeatGuideWindow.h"
#include "masterdata/Forward.h"

class Button;

// What the tables say of an entry of the beat guide.
struct BeatGuideEntry {
    explicit BeatGuideEntry(const Norwend::Models::AchievementModel::AchievementEntity& entity);
    std::string Text() const;
    void ShowMonster(UIItemDataIcon& icon) const;

    Ptr<const NorwendData::AchievementTable> achievement;
    Ptr<const NorwendData::MobData> monster;
    Ptr<const NorwendData::TitleTableData> title;  // null: it is worth something else
};

// One monster of the beat guide. Whoever has defeated it gets his title by looking at it, and can wear it at once.
class UIBeatGuideDetailWindow : public WindowBase {
public:
    using Entity = UIBeatGuideScrollViewItem::Entity;
    void Setup(const Entity& entity);

private:
    void Opened() override;
    Routine Claim(bool isToBeWorn);
    void UpdateSetHonorButtonState();
    void OnClickSetHonor();
    void OnClickClose() { Close(); }

    Bound<Label> achievementTitleLabel{"achievementTitleLabel"},
        achievementDescriptionLabel{"achievementDescriptionLabel"}, titleDescriptionLabel{"titleDescriptionLabel"};
    Bound<UIItemDataIcon> charaIcon{"charaIcon"};
    Bound<UIHonorCell> titleIcon{"titleIcon"};
    Bound<Button> setTitleButton{"setTitleButton"};
    using Me = UIBeatGuideDetailWindow;
    Handler onSetHonor_{"OnClickSetHonor", this, &Me::OnClickSetHonor};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Entity beatGuideData_;
    Ptr<const NorwendData::TitleTableData> titleData_;
};
