/*
 * Checks how the mail lists and the present box follow the server. Requests are noted by the
 * fixture's handlers, and the tests choose when the answers come, so that several can be open at
 * once, be refused or get lost. An answer carries little that says what it belongs to, so the mail
 * model has to match it to its request by order. Presents are sorted into a box and a log by their
 * status, and a new character among them is introduced before the listeners hear of it.
 */
#include "models/AreaNews.h"
#include "models/friend/FriendModel.h"
#include "models/mail/MailModel.h"
#include "models/mail/PresentModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/mail_present_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// The limits are small enough for short texts to exceed them: 5 for a title, 8 for the text and 2
// presents in a chunk.
constexpr const char* kSettings = R"({
  "GameSettings": {
    "MAIL_REQUEST_COUNT_LIMIT": ["50"], "MAIL_TITLE_CHARA_LIMIT": ["5"], "MAIL_CONTENT_CHARA_LIMIT": ["8"],
    "PRESENT_REQUEST_LIST_COUNT": ["2"], "PRESENT_LOG_REQUEST_LIST_COUNT": ["10"]},
  "StringTable": {"DIC_MAIL_TEXT_ADD_TO": "To whom?", "DIC_MAIL_TEXT_INPUT_CONTENT_IN_CHARA": "Up to {0}",
    "DIC_CMN_ANIMA_SUFFIX": "'s Anima"},
  "CharacterTable": {
    "60000000100": {"code": 60000000100, "baseCharacterCode": 60000000100, "name": "Nia"},
    "61000000103": {"code": 61000000103, "baseCharacterCode": 610000001, "name": "Mossling"}}
})";

class MailTest : public ServerGame {
protected:
    MailTest() : ServerGame(kSettings) {
        server.receiver.C2A_request_mail_send.Add(this, &MailTest::OnSend);
        server.receiver.C2A_request_mail_delete.Add(this, &MailTest::OnDelete);
        server.receiver.C2A_request_presentbox_get_chunk.Add(this, &MailTest::OnChunk);
    }
    void OnSend(const std::vector<std::uint32_t>& to, const std::string& title, const std::string& text) {
        sent = std::to_string(to.size()) + ":" + title + ":" + text;
    }
    void OnDelete(const std::vector<std::uint64_t>& ids) { deleted.push_back(ids); }
    void OnChunk(std::uint64_t after) { chunks.push_back(after); }

    // Says yes to the question on the screen.
    void Agree() {
        // The first wait gives the dialog time to come up, the second lets the answer take effect,
        // so a test can look at what was sent right after Agree.
        Wait(0.3f);
        Tap(CommonDialogManager::GetInstance()->dialog().GetButton(CommonDialog::ButtonType::OK)->GetObject());
        Wait(0.3f);
    }
    // Type 1 goes into the received list and type 0 into the sent one. A sender of 0 makes the
    // mail an official one.
    static mail_struct Mail(std::uint64_t id, std::uint32_t type, std::uint32_t from, bool isRead, bool isLocked) {
        mail_struct mail;
        mail.mailid = id;
        mail.mailtype = type;
        mail.from.accountid = from;
        mail.status = isRead;
        mail.protect = isLocked;
        return mail;
    }
    static std::string Ids(const MailModel::Mails& list) {
        std::string ids;
        for (const auto& mail : list)
            ids += std::to_string(mail->Id) + " ";
        return ids;
    }

    MailModel& mails = MailModel::Get();
    std::string sent;
    std::vector<std::vector<std::uint64_t>> deleted;
    std::vector<std::uint64_t> chunks;
};

class SampleMailTest : public ServerGame {
public:
    void OnList(std::uint32_t, std::uint32_t end) { ends.push_back(end); }

protected:
    SampleMailTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_mail_get_list.Add(this, &SampleMailTest::OnList);
    }
    std::vector<std::uint32_t> ends;
};

}  // namespace

TEST_F(MailTest, AListIsDividedAndBlockedPlayersAreLeftOut) {
    server.sender.A2C_response_mail_get_list(0, 99, {Mail(1, 1, 7, false, false)});
    EXPECT_EQ(mails.GetReciveMailCount(), 0u);  // nobody asked
    // Looking up 9 creates its entry, which is enough to block that account. Its unread mail 3 is
    // not counted either, so only mail 1 is unread. The one locked mail is the sent one.
    FriendModel::Get().FriendInfoBlacklistDict[9];
    mails.RequestUpdateList(MailModel::All, 0, 99);
    server.sender.A2C_response_mail_get_list(0, 99,
                                             {Mail(1, 1, 7, false, false), Mail(2, 0, 5, true, true),
                                              Mail(3, 1, 9, false, false), Mail(4, 1, 0, true, false)});
    EXPECT_EQ(Ids(mails.GetMailReceiveList()), "1 4 ");
    EXPECT_EQ(Ids(mails.GetMailSendList()), "2 ");
    EXPECT_EQ(mails.GetUnReadMailCount(), 1u);
    EXPECT_EQ(mails.GetLockedMailCount(), 1u);
    EXPECT_TRUE(mails.GetMailReceiveList()[1]->IsOffical);
}

// While the player looks at one of his lists, or hasn't since he arrived.
TEST_F(MailTest, NewMailComesIntoItsListByItself) {
    for (const auto looksAt : {MailModel::All, MailModel::Received, MailModel::Send}) {
        mails.listingType = looksAt;
        // The received mail has another id in each round, so a list left from the round before
        // can't pass for the new one.
        server.sender.A2C_response_mail_get_list(0, 99,
                                                 {Mail(looksAt + 3, 1, 7, false, false), Mail(2, 0, 5, true, false)});
        EXPECT_EQ(Ids(mails.GetMailReceiveList()), std::to_string(looksAt + 3) + " ");
        EXPECT_EQ(Ids(mails.GetMailSendList()), "2 ");
    }
}

// Its answer takes the place of the list that the player has since he arrived.
TEST_F(SampleMailTest, ARefreshHidesNone) {
    AreaNews::AskServer();
    MailModel::Get().RequestUpdateList();
    ASSERT_EQ(ends.size(), 2u);
    // The refresh replaces the list, so a smaller end than in the first request would make mails
    // vanish that the player already had.
    EXPECT_GE(ends[1], ends[0]);
}

TEST_F(MailTest, EveryAnswerBelongsToItsRequest) {
    mails.RequestUpdateList(MailModel::Send, 0, 99);
    mails.RequestUpdateList(MailModel::Received, 0, 99);
    // Both list requests are open. The first answer belongs to the sent list because that was
    // asked for first, and the second fills the received one.
    server.sender.A2C_response_mail_get_list(0, 99, {Mail(9, 0, 5, true, false)});
    EXPECT_EQ(Ids(mails.GetMailSendList()), "9 ");
    server.sender.A2C_response_mail_get_list(
        0, 99, {Mail(1, 1, 7, true, false), Mail(2, 1, 7, true, false), Mail(3, 1, 7, false, false)});
    const auto& list = mails.GetMailReceiveList();
    mails.RequestDeleteMail(*list[0], {});
    Agree();
    ASSERT_EQ(deleted.size(), 1u);
    // Mail 3 is at index 2 now, but at index 1 once mail 1 is deleted. The request must therefore
    // remember the mail and not its place, or the answer would mark the wrong one.
    mails.RequestOpenMail(*list[2], {});  // before the answer to the deletion
    server.sender.A2C_response_mail_delete(0);
    EXPECT_EQ(Ids(list), "2 3 ");
    server.sender.A2C_response_mail_open(0);
    EXPECT_EQ(mails.GetUnReadMailCount(), 0u);
    // Clears any dialog that the answers have left, so that the next Agree meets the question
    // about deleting all read mails.
    Agree();
    mails.RequestDeleteReadMailAll({});
    Agree();
    server.sender.A2C_response_mail_delete(5);
    EXPECT_EQ(Ids(list), "2 3 ");
}

TEST_F(MailTest, WhoLeafsOnFromAMailThatIsGoneHasReadTheNextOne) {
    mails.RequestUpdateList(MailModel::Received, 0, 99);
    server.sender.A2C_response_mail_get_list(0, 99, {Mail(1, 1, 7, false, false), Mail(2, 1, 7, false, false)});
    const auto& list = mails.GetMailReceiveList();
    mails.RequestOpenMail(*list[0], {});
    mails.RequestOpenMail(*list[1], {});
    // The refusal uses up the request for mail 1. If it were passed over, the success that follows
    // would mark mail 1 as read instead of mail 2.
    server.sender.A2C_response_mail_open(enum_result_state::error_invalid);
    server.sender.A2C_response_mail_open(0);
    EXPECT_FALSE(list[0]->IsRead);
    EXPECT_TRUE(list[1]->IsRead);
}

TEST_F(MailTest, AnAnswerThatWasLostIsNotTakenForTheNext) {
    mails.RequestUpdateList(MailModel::Received, 0, 99);
    server.sender.A2C_response_mail_get_list(0, 99, {Mail(1, 1, 7, true, false), Mail(2, 1, 7, true, false)});
    const auto& list = mails.GetMailReceiveList();
    mails.RequestDeleteMail(*list[0], {});
    Agree();
    // The disconnection has to drop the open deletion of mail 1. Otherwise the next success would
    // be taken for it and leave \"2 \" in the list, not \"1 \".
    Norwend::Zoz::NetworkManager::GetInstance()->OnDisconnectedActionServer.Raise(
        Norwend::Zoz::NetworkManager::DisconnectResultAtChange);
    mails.RequestDeleteMail(*list[1], {});
    Agree();
    server.sender.A2C_response_mail_delete(0);
    EXPECT_EQ(Ids(list), "1 ");
}

TEST_F(MailTest, ADraftIsCompletedAndCutBeforeItGoes) {
    const auto draft = Shared<MailInfo>::Make();
    mails.RequestSendMail({}, false, draft);
    EXPECT_EQ(Told(), "To whom?");
    mails.selectedMailUserInfoList = {{7, "Nia", "N"}, {8, "Tom", "T"}};
    mails.RequestSendMail({}, false);
    EXPECT_EQ(Told(), "Up to 8");
    // The title counts 5 and just fits. The text counts 8 + 2 = 10 against a limit of 8 and is cut
    // to 7, one less than the limit.
    draft->SetUpTitleAndContent("12345", "12345678\xF0\x9F\x98\x80");  // a face counts as two
    mails.RequestSendMail({}, false);
    Agree();
    EXPECT_EQ(sent, "2:12345:1234567");
    server.sender.A2C_response_mail_send(enum_result_state::error_invalid, {});
    EXPECT_NE(Told(), "");
    // The title counts 3 + 2 + 1 = 6 against 5. A cut at 4 falls inside the face, which is then
    // left out whole. The refused draft is still the one that is sent.
    draft->SetUpTitleAndContent("123\xF0\x9F\x98\x80!", "x");
    mails.RequestSendMail({}, true);
    Agree();
    EXPECT_EQ(sent, "2:123:x");  // never half a character
    server.sender.A2C_response_mail_send(0, Mail(9, 0, 5, true, false));
    EXPECT_EQ(Ids(mails.GetMailSendList()), "9 ");
}

// ---- Presents

static mail_present_struct Present(std::uint64_t id, std::uint32_t status, std::uint64_t item = 1) {
    mail_present_struct present;
    present.mailid = id;
    present.status = status;
    present.itemcode = item;
    return present;
}

class PresentTest : public MailTest {
protected:
    // Sets up the model's receiver before a test starts, so that the server's messages reach it.
    PresentTest() { presents.OnSetupReceiver(); }
    PresentModel& presents = PresentModel::Get();
};

TEST_F(PresentTest, TheBoxIsFetchedInChunksThatEnd) {
    constexpr std::uint32_t kReceivable = 1;
    server.sender.A2C_update_presentbox({Present(6, 0)});  // a new one, while the older ones are still to be fetched
    // Fetching starts after 0 and not after 6, or the older presents would be missed. A full chunk
    // of 2 leads to a request after its highest id, 5, and the count stays 0 until the fetching is
    // over.
    presents.RequestReceivableList();
    server.sender.A2C_response_presentbox_get_chunk(kReceivable, {Present(3, 0), Present(5, 0)});
    EXPECT_EQ(chunks, (std::vector<std::uint64_t>{0, 5}));
    EXPECT_EQ(presents.ReceivablePresentCount, 0u);
    // This chunk is full too, but brings no id above 5, so asking on would never end. The count is
    // now 3, for the presents 3, 5 and 6.
    server.sender.A2C_response_presentbox_get_chunk(kReceivable, {Present(3, 0), Present(5, 1)});  // nothing newer
    EXPECT_EQ(chunks.size(), 2u);
    EXPECT_EQ(presents.ReceivablePresentCount, 3u);
    EXPECT_TRUE(presents.PresentInfoLogDic.contains(5));
}

TEST_F(PresentTest, TheServerMovesPresents) {
    server.sender.A2C_update_presentbox({Present(1, 0), Present(2, 0), Present(3, 0)});
    // Two of the three presents are left in the box. Number 2 is one of them, although its status
    // is now 1, and the newcomer 4 with status 3 doesn't add to them.
    server.sender.A2C_update_presentbox({Present(1, 2), Present(2, 1), Present(4, 3)});
    EXPECT_EQ(presents.PresentInfoDic.size(), 2u);
    EXPECT_EQ(presents.PresentInfoDic.at(2)->Status, 1u);
    EXPECT_EQ(presents.PresentInfoLogDic.size(), 1u);
}

TEST_F(PresentTest, EachAnimaKeepsItsName) {
    // The code is 62,000,000,000 plus 610,000,001, the baseCharacterCode of Mossling, so the name
    // is found by that and not by the character's own code. Two presents share it: a suffix added
    // to shared data would appear twice.
    constexpr std::uint64_t kAnima = 62'610'000'001;
    server.sender.A2C_update_presentbox({Present(1, 0, kAnima), Present(2, 0, kAnima)});
    for (const auto& [id, present] : presents.PresentInfoDic)
        EXPECT_EQ(present->ItemData.Name, "Mossling's Anima") << id;
}

class TakenPresentTest : public RunningGame {
public:
    void OnReceived(std::uint32_t result, const PresentModel::List& presents) {
        received.push_back({result, presents.size()});
    }

protected:
    TakenPresentTest() : RunningGame(kSettings) {}
    std::vector<std::pair<std::uint32_t, std::size_t>> received;
};

TEST_F(TakenPresentTest, ANewCharacterIntroducesItselfOnceBeforeTheNews) {
    constexpr std::uint64_t kNia = 60'000'000'100;
    PresentModel& presents = PresentModel::Get();
    presents.OnSetupReceiver();
    presents.PresentReceived.Add(this, &TakenPresentTest::OnReceived);
    const auto take = [&](std::uint32_t result, std::uint64_t first) {
        server.sender.A2C_update_presentbox({Present(first, 0, kNia), Present(first + 1, 0, kNia)});
        presents.RequestGetPresents({first, first + 1});
        server.sender.A2C_response_get_presents(result, {Present(first, 1, kNia), Present(first + 1, 1, kNia)});
    };
    take(0, 1);
    // PresentReceived is held back while the introduction is due. Both presents are the same
    // character, so the window comes once; the second HasShown finds no further showing.
    EXPECT_TRUE(received.empty());
    EXPECT_TRUE(HasShown(WindowIndex::CharacterJoinDetailWindow));
    EXPECT_FALSE(HasShown(WindowIndex::CharacterJoinDetailWindow));
    // Nia is known by now, so no window comes. Listeners get the result 7 along with the two
    // presents, and the log grows to 2 + 2 = 4.
    take(7, 3);  // what the server has moved is gone from the box all the same
    EXPECT_FALSE(HasShown(WindowIndex::CharacterJoinDetailWindow));
    EXPECT_EQ(received, (std::vector<std::pair<std::uint32_t, std::size_t>>{{0, 2}, {7, 2}}));
    EXPECT_TRUE(presents.PresentInfoDic.empty());
    EXPECT_EQ(presents.PresentInfoLogDic.size(), 4u);
}
