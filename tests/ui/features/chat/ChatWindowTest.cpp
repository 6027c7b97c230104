/*
 * Plays the chat window with presses, written text and lines from others, and compares what
 * reaches the server with what the player sees. Requests are noted by the handlers in one string,
 * said, which Said() hands over and empties. Lines from others go straight into ChatLogModel
 * through Hear, and Shown() joins the texts of the rows in the window. The window follows the
 * model only after some frames, which is why the steps have short waits between them. Settings are
 * put into Config before the chat is opened, or changed through its own settings window.
 */
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/LayoutText.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "field/scene/FieldScene.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatLogModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/chatmessagedata_struct.h"
#include "protocol/enum_chattype.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/chat/UIChatLines.h"
#include "ui/features/chat/UIChatMessage.h"
#include "ui/features/chat/UIChatStamp.h"
#include "ui/features/chat/UIChatWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_chattype;

namespace {

class ChatWindowTest : public ServerGame {
public:
    // The number in front is the type: the tests expect 6 for normal, 8 for party, 2 for battle
    // and 7 for guild. Pieces are added and not replaced, so a line sent twice is seen twice.
    void OnMessage(std::uint32_t type, const std::string& message) {
        said += std::to_string(type) + " " + message + "; ";
    }
    void OnJoin(const std::string& room) { said += "into " + room + "; "; }
    void OnLook(std::uint32_t account) { said += "looks at " + std::to_string(account) + "; "; }
    // Whispers have a request of their own, so they are noted with the receiver's account in place
    // of a type.
    void OnWhisper(std::uint32_t, const std::string& message, std::uint32_t target) {
        said += "to " + std::to_string(target) + " " + message + "; ";
    }

protected:
    ChatWindowTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_send_chat_message.Add(this, &ChatWindowTest::OnMessage);
        server.receiver.C2A_send_chat_message_by_id.Add(this, &ChatWindowTest::OnWhisper);
        server.receiver.C2A_request_field_player_information.Add(this, &ChatWindowTest::OnLook);
        server.receiver.C2A_request_norwendbattle_room_join.Add(this, &ChatWindowTest::OnJoin);
    }
    // The finger goes down in the middle of the object and stays there while the time runs: a
    // place at x 100 with width 40 is touched at 120.
    void Hold(const SceneObject& object, float seconds) {
        const Rect place = PlaceOf(object);
        Input::TouchBegins(0, {place.x + place.width / 2, place.y + place.height / 2});
        Wait(seconds);
        Input::TouchEnds(0);
        Wait(0.2f);
    }
    void OpenChat() {
        UIChatWindow::OpenChatWindow();
        Wait(0.2f);
    }
    // Needs no open window, so a test can also fill the log beforehand. By default it is account 5
    // that speaks.
    void Hear(const std::string& text, std::uint32_t type = enum_chattype::normal, std::uint32_t account = 5) {
        clock.Advance(0.01);  // two of one moment would be the same
        ChatLogModel::Get().AddChatLog(type, {}, account, 0, "Mate", text, 0, true);
    }
    // The press makes the field the selection, which the next lines use unchecked. A second line
    // of the same type within two seconds would meet the rest period, so tests that write twice
    // wait 2.2 seconds.
    void Write(const std::string& text) {
        Press("UIChatInput.chatInput");
        InputField::selection->Insert(text);
        InputField::selection->Submit();
        Wait(0.2f);
    }
    // The row is found by its translated name. A failed ASSERT leaves only this helper and not the
    // test, so the checks after it still run.
    void SpeakTo(std::uint32_t type) {
        Press("UIChatInput.chatTypePopupList");
        const auto* row = WindowManager::GetWindow(WindowIndex::ChatWindow)
                              ->GetObject()
                              .FindDescendant(TextOf("DIC_CHAT_TYPE_" + std::to_string(type)));
        ASSERT_TRUE(row) << type;
        Tap(*row);
        Wait(0.3f);  // each kind has a rest of its own
    }
    static std::string Shown() {
        std::string all;
        for (const auto* line :
             WindowManager::GetWindow(WindowIndex::ChatWindow)->GetObject().FindAllBelow<UIChatTalk>())
            all += line->GetObject().FindDescendant("messageLabel")->Get<Label>().text.Get() + "; ";
        return all;
    }
    // Reads the label and not the value of the field, so hints such as \"Wait 2s\" or \"Enter a
    // message\" are seen as well.
    static std::string InputText() {
        return WindowManager::GetWindow(WindowIndex::ChatWindow)
            ->GetObject()
            .FindAllBelow<InputField>()[0]
            ->label->text;
    }
    // Since the string is emptied, each check covers only what was sent after the check before it.
    std::string Said() { return std::exchange(said, ""); }
    std::string said;
};

// On a phone its list of channels would be longer than that.
TEST_F(ChatWindowTest, ItIsAsLargeAsTheFrameThatThePlayerHasDrawn) {
    Display::SetSize({540, 1170});
    OpenChat();
    const SceneObject& chat = WindowManager::GetWindow<UIChatWindow>()->GetObject();
    // Measures the place on the screen, so the frame and the drawn ground can be compared although
    // they are different objects.
    const auto heightOf = [&](const char* part) { return PlaceOf(*chat.FindDescendant(part)).height; };
    const float before = heightOf("Frame");
    Press("UIChatWindow.OnClickSizeSetting");
    Wait(0.2f);
    EXPECT_NEAR(heightOf("Ground"), before, 2);
    SceneObject& handle = *chat.FindDescendant("Handle");
    // The handle is moved up by 150 directly, without a drag. The check below asks only for more
    // than 50 less in height, as the two need not share one scale.
    handle.SetLocalPosition(Vector2(handle.LocalPosition()) + Vector2{0, 150});
    Wait(0.2f);
    const float drawn = heightOf("Ground");
    EXPECT_LT(drawn, before - 50);
    Press("UIChatWindowSizeSetting.OnClickOk");
    Wait(0.2f);
    EXPECT_NEAR(heightOf("Frame"), drawn, 2);
}

}  // namespace

TEST_F(ChatWindowTest, WhatThePlayerSaysIsSeenAtOnce) {
    OpenChat();
    Hear("Who comes along?");
    // The blanks at both ends must go and the rude word must become stars, in the request and in
    // the player's own row alike.
    Write("  I do, you blockhead! ");
    EXPECT_EQ(Said(), "6 I do, you ****!; ");
    // The server has sent no answer here; the row is there because the client adds it by itself.
    EXPECT_EQ(Shown(), "Who comes along?; I do, you ****!; ");
    EXPECT_EQ(InputText(), "Wait 2s");
    Hear("To the tower!");
    Wait(0.2f);
    EXPECT_EQ(Shown(), "Who comes along?; I do, you ****!; To the tower!; ");
    Press("UIChatInput.chatInput");
    ASSERT_TRUE(InputField::selection);  // no key goes to the field
    // Keys typed during the rest must not get into the field, though it is selected.
    InputField::selection->Type("hello");
    EXPECT_EQ(InputText(), "Wait 2s");
    Wait(2.2f);
    EXPECT_EQ(InputText(), "");
    Write("   ");
    EXPECT_EQ(Said(), "");
    // Blanks alone send nothing, and the field stays selected so that the player can go on
    // writing.
    EXPECT_TRUE(InputField::selection);
}

TEST_F(ChatWindowTest, NewLinesAreInView) {
    OpenChat();
    for (std::size_t lines = 1; lines <= 20; ++lines) {
        Hear("Line");
        Wait(0.2f);
        const auto rows = WindowManager::GetWindow(WindowIndex::ChatWindow)->GetObject().FindAllBelow<UIChatTalk>();
        ASSERT_EQ(rows.size(), lines);
        const SceneObject& newest = rows.back()->GetObject();
        // Checked after each line, because the critical one is the first that no longer fits into
        // the panel. The newest row must lie inside it every time.
        EXPECT_TRUE(newest.FindAbove<Panel>()->Covers(newest.Position())) << lines;
    }
}

TEST_F(ChatWindowTest, WhatIsToldLateStandsWhereItWasSaid) {
    OpenChat();
    Hear("One");
    clock.Advance(0.01);
    // Hear moves the clock on by another 0.01, so this moment lies strictly between One and Three.
    // The late line carries it as its time, where Hear passes 0.
    const auto then = Norwend::GameTime::Now().ConvertToServerTime();
    Hear("Three");
    Wait(0.2f);
    ChatLogModel::Get().AddChatLog(enum_chattype::normal, {}, 6, 0, "Mate", "Two", then, true);
    Hear("Four");
    Wait(0.2f);
    EXPECT_EQ(Shown(), "One; Two; Three; Four; ");
}

TEST_F(ChatWindowTest, WhatNobodyHasHeardComesBack) {
    OpenChat();
    Write("Hello");
    // The refusal repeats the type and the text of the line, which then leaves the rows and
    // returns to the input.
    server.sender.A2C_send_chat_message(168, enum_chattype::normal, "Hello");
    EXPECT_NE(Told(), "");
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(InputText(), "Hello");
    Press("UIChatInput.buttons2");
    // Said() was not asked before, so both sendings are in the string: the refused one and the one
    // by the button. The second goes out without waiting for the rest to end.
    EXPECT_EQ(Said(), "6 Hello; 6 Hello; ");
}

// Anybody can write any tags.
TEST_F(ChatWindowTest, MixedTagsAreOnlyWords) {
    Hear("[url=1,1]a[:event]$12$[:s]b[/url] c");
    OpenChat();
    EXPECT_EQ(Shown(), "c; ");
    Hear("[guild_recruit]9,Join us 2024,now[/guild_recruit]");
    Wait(0.2f);
    // Commas also part the fields of the tag. Only the first one separates the 9 from the text;
    // the later one belongs to the words and must survive.
    EXPECT_EQ(WindowManager::GetWindow(WindowIndex::ChatWindow)
                  ->GetObject()
                  .FindAllBelow<UIChatTalk>()
                  .back()
                  ->GetObject()
                  .FindDescendant("linkLabel")
                  ->Get<Label>()
                  .text,
              "[u]Join us 2024,now[/u]");
}

TEST_F(ChatWindowTest, ARefusedLinkGivesNoMarkupBack) {
    OpenChat();
    auto& window = *WindowManager::GetWindow<UIChatWindow>();
    const std::string call = ChatMarkup::GetFieldPartyRecruitInputKey(5, 1, 1) + "Come!";
    // Handed over directly, as the line begins with markup that a player does not write himself.
    window.OnSubmitChat(call, enum_chattype::shut);
    server.sender.A2C_send_chat_message(168, enum_chattype::shut, call);
    Told();
    // A plain line would come back into the input, as \"Hello\" does above. This one must not, so
    // the hint stands in the empty field.
    EXPECT_EQ(InputText(), "Enter a message");
}

TEST_F(ChatWindowTest, WhispersGoToOne) {
    Hear("Psst", enum_chattype::wisper, 7);
    UIChatWindow::OpenChatWindow(true, 7, "Mate");
    Wait(0.2f);
    EXPECT_EQ(Shown(), "Psst; ");
    // Account 8 whispers while the talk with 7 is open, so his line must stay out of the rows
    // until he is chosen.
    Hear("From somebody else", enum_chattype::wisper, 8);
    Write("Yes?");
    EXPECT_EQ(Said(), "to 7 Yes?; ");
    EXPECT_EQ(Shown(), "Psst; Yes?; ");
    Press("UIChatWindow.chatCategoryTabs12");  // with whom else
    Press("UIChatWisperCell.OnClickCell");
    Wait(0.2f);
    EXPECT_EQ(Shown(), "From somebody else; ");
    // Hiding and showing the window must bring back the same partner and his lines.
    for (const bool isShown : {false, true}) {  // for a talk with somebody
        WindowManager::GetWindow<UIChatWindow>()->TemporirityDisplay(isShown);
        Wait(0.2f);
    }
    EXPECT_EQ(Shown(), "From somebody else; ");
}

// Words for the party are never for everybody around.
TEST_F(ChatWindowTest, ThePlayerGoesOnSpeakingToWhomHeHasChosen) {
    OpenChat();
    SpeakTo(enum_chattype::party);
    for (const bool isShown : {false, true}) {  // for the game menu
        WindowManager::GetWindow<UIChatWindow>()->TemporirityDisplay(isShown);
        Wait(0.2f);
    }
    Write("Behind the mill");
    EXPECT_EQ(Said(), "8 Behind the mill; ");
    // Saving the settings must not put the type back to normal either.
    Press("UIChatWindow.OnClickSetting");
    Press("UIChatConfigWindow.OnSaveButton");
    Wait(2.2f);
    Write("At noon");
    EXPECT_EQ(Said(), "8 At noon; ");
}

TEST_F(ChatWindowTest, AnOpenChatFollowsBattlesAndGuilds) {
    // The scene is added by hand, and its state is set directly, so that the chat sees a battle
    // begin and end without one being fought.
    auto& field = scene.Root().AddChild("Field").Add<FieldScene>();
    OpenChat();
    field.SetInternalState(FieldScene::InternalStateType::BattleScene);
    Wait(0.1f);
    SpeakTo(enum_chattype::battle);
    Write("Heal me!");
    EXPECT_EQ(Said(), "2 Heal me!; ");
    field.SetInternalState(FieldScene::InternalStateType::AreaScene);
    Wait(0.1f);
    Write("Well done");
    // The type for battles is gone with the battle, so the line goes out as normal although nobody
    // has chosen that.
    EXPECT_EQ(Said(), "6 Well done; ");
    Norwend::Network::mission_protocol::field_self_playerinformation_struct self;
    self.guildinfo.guild.guild_id = 3;
    GuildModel::Get().UpdateGuild(self);
    Wait(0.1f);
    SpeakTo(enum_chattype::guild);
    Write("Hello, guild");
    EXPECT_EQ(Said(), "7 Hello, guild; ");
    GuildModel::Get().Clear();
    // Without the guild the chat falls back to normal, the type of \"Well done\", whose rest may
    // still be running.
    Wait(2.2f);
    Write("I have left");
    EXPECT_EQ(Said(), "6 I have left; ");
}

TEST_F(ChatWindowTest, AFaceTellsMoreOfItsOwner) {
    OpenChat();
    Hear("Hello!");
    Wait(0.2f);
    Press("UIChatWindow.icon");
    Wait(0.2f);
    EXPECT_EQ(Said(), "looks at 5; ");
    EXPECT_FALSE(IsOpen(WindowIndex::ChatWindow));
}

TEST_F(ChatWindowTest, ShownLinesStayUnderThePlayersEyes) {
    for (int i = 0; i < 60; ++i)
        Hear("Line " + std::to_string(i));
    OpenChat();
    auto& lines = *WindowManager::GetWindow(WindowIndex::ChatWindow)->GetObject().FindAllBelow<UIChatLines>().front();
    EXPECT_LT(lines.GetObject().Children().size(), 50u);  // the oldest ones have no row yet
    auto& view = *lines.GetObject().FindAbove<ScrollView>();
    view.MoveRelative(Vector2{0, -600});
    Wait(0.2f);
    const float place = view.GetObject().LocalPosition().y;
    // Counted after the scrolling, which may have made rows for older lines. From here on only the
    // news may add one.
    const std::size_t rows = lines.GetObject().Children().size();
    Hear("News");
    Wait(0.2f);
    // The new line gets its row at once, but the view must not move while the player reads further
    // up.
    EXPECT_EQ(view.GetObject().LocalPosition().y, place);
    EXPECT_EQ(lines.GetObject().Children().size(), rows + 1);
    Write("My own");
    EXPECT_NE(view.GetObject().LocalPosition().y, place);  // he sees that
}

TEST_F(ChatWindowTest, AClosedChatLeavesNewLinesUnread) {
    auto& log = ChatLogModel::Get();
    OpenChat();
    Press("UIChatWindow.OnClickClose");
    Hear("News");
    Wait(0.2f);
    // The line reaches the log while the window is closed, so it counts as unread until the chat
    // is opened again.
    EXPECT_TRUE(log.HasUnconfirmedLog(UIChatWindow::CategoryType::WORLD));
    clock.Advance(1);
    OpenChat();
    EXPECT_FALSE(log.HasUnconfirmedLog(UIChatWindow::CategoryType::WORLD));
}

TEST_F(ChatWindowTest, WhatWasSaidMeanwhileIsThereWhenItComesBack) {
    OpenChat();
    Hear("One");
    WindowManager::Close(WindowIndex::ChatWindow);
    Wait(0.2f);
    Hear("Two");
    UIChatWindow::ComeBack();
    Wait(0.2f);
    EXPECT_NE(Shown().find("Two"), std::string::npos);
}

TEST_F(ChatWindowTest, SettingsCountOnceTheyAreSaved) {
    const auto words = [&] { return Config::GetGameConfig().ChatShortcutWordSetting.Value().ShortcutWords; };
    OpenChat();
    Press("UIChatWindow.OnClickSetting");
    Press("UIChatConfigWindow.fontSizes2");
    // Leaving without saving must drop the font size that was pressed.
    Press("UIChatConfigWindow.OnChancelButton");
    EXPECT_NE(Config::GetGameConfig().ChatSetting.Value().MessageFontSize, ChatSetting::FontSize::LARGE);
    Press("UIChatWindow.OnClickSetting");
    Press("UIChatConfigWindow.tabs1");
    Press("UIChatShortcutWordCell.OnClickCell");
    Press("UIChatConfigWindow.editWordInput");
    // The text is added to the phrase \"Hello!\" that is there already, which makes four lines.
    // Three are kept, so the 4 is missing from the stored phrase.
    InputField::selection->Insert(" everybody\n2\n3\n4");
    Press("UIChatConfigWindow.OnClickWordEditBack");
    Press("UIChatConfigWindow.OnSaveButton");  // from the list
    EXPECT_EQ(words().front().Message, "Hello! everybody\n2\n3");
}

TEST_F(ChatWindowTest, ANewPhraseIsWrittenAtOnceAndReady) {
    auto& setting = Config::GetGameConfig().ChatShortcutWordSetting;
    // Both phrases start inactive. For the empty one *before is the closing zero, so Active is
    // expected to be true; for \"Put aside\" it is 'P', so the phrase must stay switched off after
    // the edit.
    for (const char* before : {"", "Put aside"}) {
        ChatShortcutWordSetting stored;
        stored.ShortcutWords = {{before, false}};
        setting.SetValue(stored);
        OpenChat();
        Press("UIChatWindow.OnClickSetting");
        Press("UIChatConfigWindow.tabs1");
        Press("UIChatShortcutWordCell.OnClickCell");
        // No press has gone to the input: opening the phrase must select it by itself.
        ASSERT_TRUE(InputField::selection);
        InputField::selection->Insert("!");
        Press("UIChatConfigWindow.OnClickWordEditBack");
        Press("UIChatConfigWindow.OnSaveButton");
        EXPECT_EQ(setting.Value().ShortcutWords[0].Active, !*before) << before;
    }
}

TEST_F(ChatWindowTest, AnInvitationLeadsToTheRoomOfABattle) {
    constexpr std::uint32_t kDuel = 50'100'001;
    UserFlagModel::GetCategory("FLAG_CATEGORY_SINARIO")->Flags = {{8, 1}};  // battles are open
    const ChatLogModelNorwendBattleInfo room(kDuel, "room 5", "Come in", 1, 4);
    ChatLogModel::Get().AddNorwendBattleChatLog(
        {ChatLogModel::Info::Make(5u, NorwendData::IconData(), std::string("Mate"), std::uint64_t{0}, room)});
    OpenChat();
    Press("UIChatWindow.chatCategoryTabs8");
    Press("UINorwendBattleChatMessage.OnMessageLabel");
    // The label only asks whether to join. The request goes out after Yes, and then the chat
    // closes.
    EXPECT_EQ(Said(), "");
    Press("CommonDialog.Yes");
    EXPECT_EQ(Said(), "into room 5; ");
    EXPECT_FALSE(IsOpen(WindowIndex::ChatWindow));
}

TEST_F(ChatWindowTest, AHeldStampBecomesAFavorite) {
    auto& favorites = Config::GetGameConfig().StampFavoritJson;
    OpenChat();
    Press("UIChatInput.buttons0");
    Wait(0.5f);
    Hold(WindowManager::GetWindow(WindowIndex::ChatStamp)->GetObject().FindAllBelow<UIChatStampIcon>()[0]->GetObject(),
         1);
    // Holding stores the stamp and sends nothing, and the window stays open. The 0 is the same
    // number that stands in the sent text below.
    EXPECT_EQ(favorites.value(), "0");
    EXPECT_TRUE(IsOpen(WindowIndex::ChatStamp));
    Press("UIChatStampIcon.OnClickMine");
    EXPECT_EQ(Said(), "6 </send_stamp$0$>; ");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ChatStamp));
}

TEST_F(ChatWindowTest, AStampInWordsIsShownToo) {
    auto setting = Config::GetGameConfig().ChatSetting.Value();
    // Value() is copied, changed and stored with SetValue before the chat opens, so the window
    // starts with stamps as words.
    setting.MessageStampType = ChatSetting::StampType::Text;
    Config::GetGameConfig().ChatSetting.SetValue(setting);
    Hear("</send_stamp$1$>");
    OpenChat();
    Press("UIChatTalk.OnMessageLabel");
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("stampDisplay"));
}

TEST_F(ChatWindowTest, DamagedSettingsAreTheUsualOnes) {
    auto setting = Config::GetGameConfig().ChatSetting.Value();
    setting.MessageFontSize = static_cast<ChatSetting::FontSize>(7);
    setting.MessageStampType = static_cast<ChatSetting::StampType>(-1);
    Config::GetGameConfig().ChatSetting.SetValue(setting);
    OpenChat();
    Press("UIChatWindow.OnClickSetting");
    Wait(0.3f);
    EXPECT_TRUE(IsSeen("UIChatFilterCategoryCell"));
    // The range errors of common standard libraries name the vector in their text, so a bad index
    // taken from these settings would leave that word in the log.
    EXPECT_FALSE(log.Contains("vector"));
}

TEST_F(ChatWindowTest, ALineOverTheFieldKeepsNothingOfTheOneBefore) {
    // Only type 7 has a colour in this layout, and the label itself is white. The same row is then
    // filled twice.
    const auto& line = LoadLayout(ui, LayoutText("test", R"(Row off
  : UIChatMessage messageTypeColors.used=1 messageTypeColors.0.ChatType=7 messageTypeColors.0.Color=00FF00
  nameLabel = Label
  messageLabel = Label color=FFFFFF
)"));
    const auto colourOf = [&](std::uint32_t type) {
        line.Get<UIChatMessage>().SetupLog(
            Shared<ChatLogModelInfo>::Make(type, NorwendData::IconData(), 5u, 0u, "Mate", "hi", true));
        return line.FindDescendant("messageLabel")->Get<Label>().color.Get();
    };
    EXPECT_EQ(colourOf(7), (Color{0, 1, 0, 1}));
    Frames();
    // Type 2 has no colour of its own, so the label must return to white and not keep the green of
    // the line before.
    EXPECT_EQ(colourOf(2), Color::White());
}

TEST_F(ChatWindowTest, APlaceBeyondTheScreenIsMovedIn) {
    auto setting = Config::GetGameConfig().ChatSetting.Value();
    // A stored place far outside the screen. No coordinates are compared afterwards; that the
    // close button works when pressed is the sign that the window was moved in.
    setting.ChatWindowPosition = {5000, -5000};
    setting.ChatWindowWidth = setting.ChatWindowHeight = 700;
    Config::GetGameConfig().ChatSetting.SetValue(setting);
    OpenChat();
    Press("UIChatWindow.OnClickClose");
    EXPECT_FALSE(IsOpen(WindowIndex::ChatWindow));
}
