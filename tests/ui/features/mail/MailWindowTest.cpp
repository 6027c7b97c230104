#include "engine/InputField.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/mail/MailModel.h"
#include "protocol/enum_mail_protect_type.h"
#include "protocol/enum_mail_reference_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/friend_request_player_information_struct.h"
#include "protocol/mail_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/mail/UIMailInfoEditors.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::FriendModel;
using Norwend::Models::MailModel;
using Norwend::Zoz::TextOf;

namespace {

class MailWindowTest : public ServerGame {
public:
    void OnSend(const std::vector<std::uint32_t>& to, const std::string& title, const std::string& text,
                std::uint64_t parent) {
        for (const std::uint32_t account : to)
            sent += std::to_string(account) + " ";
        sent += title + "|" + text + "|" + std::to_string(parent);
    }

protected:
    static constexpr const char* kTables = R"({
        "GameSettings": {"MAIL_TITLE_CHARA_LIMIT": ["10"], "MAIL_CONTENT_CHARA_LIMIT": ["50"],
                             "MAIL_PROTECTION_LIMIT": ["1"], "MAIL_REQUEST_COUNT_LIMIT": ["20"]},
        "NgwordTable": [{"Word": "darn", "ReplaceWord": "dear"}]})";
    MailWindowTest() : ServerGame(kTables) {
        server.receiver.C2A_request_mail_send.Add(this, &MailWindowTest::OnSend);
        friend_request_player_information_struct mate;
        for (const std::uint32_t account : {7u, 8u}) {
            mate.account_id = account;
            mate.account_name = "Mate " + std::to_string(account);
            FriendModel::Get().FriendInfoDict[account] =
                Shared<Norwend::Models::FriendInfo>::Make(mate, Norwend::Models::FriendInfo::FriendStatus::Friends);
        }
        MailModel::Get().RequestUpdateList(MailModel::Received, 0, 9);
        server.sender.A2C_response_mail_get_list(0, 9, {Mail(1, "Hello"), Mail(2, "Good bye, all")});
        OpenWindow(WindowIndex::MailMainWindow);
    }
    static mail_struct Mail(std::uint64_t id, const std::string& title) {
        mail_struct mail;
        mail.mailid = id;
        mail.from = {7, "Mate 7", "ID7"};
        mail.title = title;
        mail.can_response = 1;
        mail.mailtype = enum_mail_reference_type::receiver;
        mail.text = "One\\nTwo";
        return mail;
    }
    void Write(const char* field, const std::string& text) {
        Press(field);
        ASSERT_TRUE(InputField::selection);
        InputField::selection->SetValue(text);
    }
    std::string Sent() { return std::exchange(sent, ""); }
    std::string sent;
};

}  // namespace

TEST_F(MailWindowTest, AnswersGoToTheSender) {
    Press("UIMailInfoCell.OnClickOpen");
    EXPECT_EQ(ReadLabel(WindowIndex::MailMainWindow, "contentLabel"), "One\nTwo");
    Press("UIMailInfoDetail.OnClickReply");
    Write("UIMailInfoReply.contentInput", "Well, darn!\nYours");
    Press("UIMailMainWIndow.tabs2");
    EXPECT_TRUE(IsSeen("UIMailInfoCreate"));
    Press("UIMailMainWIndow.tabs0");
    Press("UIMailInfoCell.OnClickOpen");
    Press("UIMailInfoDetail.OnClickReply");  // it has waited there
    auto& window = WindowManager::GetWindow(WindowIndex::MailMainWindow)->GetObject();
    window.SetActive(false);  // for the sake of others
    window.SetActive(true);
    Press("UIMailInfoReply.OnClickSend");
    Press("CommonDialog.Ok");
    EXPECT_EQ(Sent(), "7 " + (TextOf("DIC_MAIL_TEXT_RE") + "Hello").substr(0, 10) + "|Well, ****!\nYours|1");
    server.sender.A2C_response_mail_send(enum_result_state::error_invalid, {});
    EXPECT_EQ(Told(), TextOf("DIC_MAIL_TEXT_SEND_RESULT_FAILED"));
    Press("UIMailInfoReply.OnClickSend");  // nothing is lost
    Press("CommonDialog.Ok");
    EXPECT_NE(Sent(), "");
    server.sender.A2C_response_mail_send(0, Mail(3, ""));
    Told();
    EXPECT_TRUE(IsSeen("UIMailInfoCellList"));
}

TEST_F(MailWindowTest, AHalfWrittenAnswerStaysUntilItIsThrownAway) {
    const auto readAnswer = [&] {
        const auto* answer = ui.FindBelow<UIMailInfoReply>();
        return answer ? answer->GetObject().FindDescendant("contentInput")->Get<InputField>().Value() : "none";
    };
    Press("UIMailInfoCell.OnClickOpen");
    Press("UIMailInfoDetail.OnClickReply");
    Write("UIMailInfoReply.contentInput", "Well");
    Press("UIMailMainWIndow.OnClickClose");
    Wait(0.5f);
    OpenWindow(WindowIndex::MailMainWindow);
    Press("UIMailInfoCell.OnClickOpen");
    Press("UIMailInfoDetail.OnClickReply");
    EXPECT_EQ(readAnswer(), "Well");

    const auto answerTheOther = [&] {
        Press("UIMailMainWIndow.tabs0");
        Press("UIMailInfoCell[Good bye, all].OnClickOpen");
        Press("UIMailInfoDetail.OnClickReply");
    };
    answerTheOther();
    EXPECT_EQ(readAnswer(), "none") << "it was for another mail";
    Press("CommonDialog.Cancel");
    server.sender.A2C_response_mail_get_list(0, 9, {Mail(2, "Good bye, all")});
    answerTheOther();
    EXPECT_EQ(readAnswer(), "") << "nobody can answer a mail that is gone";
}

TEST_F(MailWindowTest, ANewOneGoesToThoseWhoAreChosen) {
    Press("UIMailMainWIndow.tabs2");
    Write("UIMailInfoCreate.titleInput", "A\ndarn\r day");
    Write("UIMailInfoCreate.contentInput", "Come!");
    Press("UIMailInfoCreate.OnClickSend");
    EXPECT_EQ(Told(), TextOf("DIC_MAIL_TEXT_ADD_TO"));
    Press("UIMailInfoCreate.OnClickSelectDestination");
    Press("UIMailUserInfoCell.OnClickCell");
    Press("UIMailUserInfoListWindow.OnClickOK");
    EXPECT_EQ(ReadLabel(WindowIndex::MailMainWindow, "sendToLabel"), "Mate 7");
    Press("UIMailInfoCreate.OnClickSend");
    Press("CommonDialog.Ok");
    EXPECT_EQ(Sent(), "7 A**** day|Come!|0");
}

TEST_F(MailWindowTest, AnAnswerChangesNobodyWhomTheNewOneGoesTo) {
    const auto chosen = [&] {
        Press("UIMailMainWIndow.tabs2");
        return ReadLabel(WindowIndex::MailMainWindow, "sendToLabel");
    };
    const auto answer = [&] {
        Press("UIMailMainWIndow.tabs0");
        Press("UIMailInfoCell.OnClickOpen");
        Press("UIMailInfoDetail.OnClickReply");
        Write("UIMailInfoReply.contentInput", "Well");
    };
    answer();
    EXPECT_EQ(chosen(), TextOf("DIC_MAIL_TEXT_ADD_TO"));
    Press("UIMailInfoCreate.OnClickSelectDestination");
    Press("UIMailUserInfoCell[Mate 8].OnClickCell");
    Press("UIMailUserInfoListWindow.OnClickOK");
    answer();
    Press("UIMailInfoReply.OnClickSend");
    Press("CommonDialog.Ok");
    EXPECT_TRUE(Sent().starts_with("7 "));
    server.sender.A2C_response_mail_send(0, Mail(3, ""));
    Told();
    EXPECT_EQ(chosen(), "Mate 8");
}

TEST_F(MailWindowTest, OnlySoManyAreProtected) {
    Press("UIMailInfoCell.OnClickOpen");
    Press("UIMailInfoDetail.OnClickLock");
    server.sender.A2C_response_mail_protection(enum_result_state::error_not_found, 0);
    EXPECT_NE(Told(), "");
    Press("UIMailInfoDetail.OnClickLock");
    server.sender.A2C_response_mail_protection(0, enum_mail_protect_type::protect);
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("unlockButton"));
    Press("UIMailMainWIndow.tabs0");
    EXPECT_TRUE(IsSeen("UIMailInfoCellList"));
    const auto& mails = MailModel::Get().GetMailReceiveList();
    EXPECT_TRUE(mails[0]->IsLocked && !mails[1]->IsLocked);
    EXPECT_EQ(MailModel::Get().GetLockedMailCount(), 1u);
}
