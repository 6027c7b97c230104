#pragma once
#include "UIChatConfigWindow.h"

// What is sent with one touch: the player's words, and links to where he is, to his party and to his guild.
class UIChatShortcutWindow : public WindowBase {
public:
    void SetUp();

private:
    void SendShortcutWord(std::size_t index);
    void SendShortcutLocation();
    void SendShortcutFieldPartyRecruit();
    void SendShortcutGuildMemberRecruit();
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> wordListTable{"wordListTable"};
    Template<UIChatShortcutWordCell> baseChatShortcutWordCell{"baseChatShortcutWordCell"};
    using Me = UIChatShortcutWindow;
    Handler sendLocation_{"SendShortcutLocation", this, &Me::SendShortcutLocation, Absent},
        sendParty_{"SendShortcutFieldPartyRecruit", this, &Me::SendShortcutFieldPartyRecruit, Absent},
        sendGuild_{"SendShortcutGuildMemberRecruit", this, &Me::SendShortcutGuildMemberRecruit, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    std::vector<Norwend::Zoz::ChatShortcutWordSetting::Word> words_;
    TableRows<std::size_t, UIChatShortcutWordCell> rows_;
};

// The player adds a few words to a link before it is sent.
class ChatLinkWindow : public WindowBase {
protected:
    // Its text as others may read it; empty when there is none, which the player is told.
    std::string Text(const char* missing) const;
    // In the chat window, whoever opened this one; then this one closes.
    static void Say(const std::string& message, std::optional<std::uint32_t> type = {});
    virtual void OnClickSendButton() = 0;
    Bound<InputField> input{"input"};

private:
    void OnClickClose() { Close(); }
    Handler onClickSendButton_{"OnClickSendButton", this, &ChatLinkWindow::OnClickSendButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &ChatLinkWindow::OnClickClose};
};

class UIChatShortcutLocationWindow : public ChatLinkWindow {
public:
    void SetUp(Ptr<const NorwendData::WarpPointData> warpPoint);

private:
    void OnClickSendButton() override;
    Bound<Label> areaNameLabel{"areaNameLabel"};
    Ptr<const NorwendData::WarpPointData> currentWarpPointData;
};

class UIChatShortcutFieldPartyRecruitWindow : public ChatLinkWindow {
public:
    void Setup();

private:
    void OnClickSendButton() override;
};

class UIChatShortcutGuildRecruitWindow : public ChatLinkWindow {
public:
    void Setup();

private:
    void OnClickSendButton() override;
};
