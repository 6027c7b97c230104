#pragma once
#include "core/WindowIndex.h"
#include "models/friend/FriendInfo.h"
#include "models/guild/GuildMemberInfo.h"
#include "models/hud/FeedModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Toggle;
class UIEffectPlace;
class UIItemDataIcon;
class UINumberBadgeController;

// Somebody who asks for help: a member of the guild or a friend.
struct SupportRequest {
    Shared<Norwend::Models::FeedSupportInfo> feed;
    std::string name;
    Ptr<const NorwendData::CharacterData> leader;
    std::uint32_t level = 0;
};

class UISupportCell : public NorwendBehaviour {
public:
    void Setup(const SupportRequest& request);

private:
    Bound<UIItemDataIcon> leaderIcon{"leaderIcon"};
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"}, timeLabel{"timeLabel"},
        pointLabel{"pointLabel"};
    BoundList<SceneObject> kinds{"kinds", 3};  // something of the wagon, equipment, a character
};

// Who asks for help, and the button that helps all of them at once.
class UISupportWindow : public WindowBase {
public:
    enum class Tab { Guild, Friend };
    void Open() override;

private:
    void OnShown() override;
    void SetUp();
    void Refresh();
    void UpdateCells(Tab tab);
    void OnUpdateAllFeedInfo();
    void OnChangeTab();
    void OnClickSupport();
    Routine Support();
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 2};  // in the order of Tab
    BoundList<UINumberBadgeController> badges{"badges", 2};
    Bound<CarouselTableView> table{"table"};
    Template<UISupportCell> cell{"cell"};
    Bound<SceneObject> noSupportLabel{"noSupportLabel"};
    Bound<Button> supportButton{"supportButton"};
    Bound<SceneObject> reward{"reward", Absent};  // there is one while somebody needs help
    Bound<Label> pointLabel{"pointLabel"};
    Bound<UIEffectPlace> effectPlace{"effectPlace", Absent};
    Setting<int> EffectId{"EffectId", 60001401};
    using Me = UISupportWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent},
        onClickSupport_{"OnClickSupport", this, &Me::OnClickSupport, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::FriendWindow}};

    Tab currentTab = Tab::Guild;
    std::vector<SupportRequest> requests_[2];  // by tab
    int guildPoint = 0;                        // for all who asked when the window opened
    TableRows<SupportRequest, UISupportCell> rows_;
};

// What the player gets for his help.
class UISupportSendDialog : public WindowBase {
public:
    void SetUp(int pointGetNum);

private:
    void OnClickOk() { Close(); }
    Bound<Label> guildPointGetNum{"guildPointGetNum"};
    Bound<SceneObject> withGuild{"withGuild", Absent}, withoutGuild{"withoutGuild", Absent};
    BackHandler onClickOk_{"OnClickOk", this, &UISupportSendDialog::OnClickOk};
};
