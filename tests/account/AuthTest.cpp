/*
 * Plays sign-in, restore, backup, logging and links against the account service of the local
 * world. Operations are started with a callback, the game runs until it has come, and the name of
 * the result is compared. The device token outlives a new set-up by way of the credential file,
 * while the session token does not; the tests clear, spoil or replace them to reach the rarer
 * cases. Accounts are numbered as the service makes them, so the number behind a session tells
 * whether a device has kept its account, got a new one or taken an old one back.
 */
#include <sys/stat.h>

#include <nlohmann/json.hpp>

#include "AccountServiceTest.h"
#include "account/ZodoDeepZodo.h"
#include "account/ZodoException.h"
#include "account/ZodoWebAPIRequest.h"
#include "engine/AppFolders.h"

using namespace QuorveZodo;

namespace {

class AuthTest : public AccountServiceTest {
protected:
    // Runs a restore to its end and gives only the name of its result. It replaces the device's
    // token but opens no session, so a test that wants to know the account has to sign in
    // afterwards.
    std::string RestoreWithToken(const std::string& token) {
        return Answer<ZodoAuth::RestoreZodoAccountCallback>(
            [&](const auto& callback) { ZodoAuth::RestoreZodoAccountWithToken(token, callback); },
            [](const auto& result, const std::string&) { return result.CodeName(); });
    }
};

}  // namespace

TEST_F(AuthTest, TheDeviceIsKnownFromItsFirstSignInOn) {
    EXPECT_EQ(SignIn(), "Success");
    EXPECT_FALSE(ZodoAuth::GetZodoSessionToken().empty());
    struct stat credential {};
    ASSERT_EQ(::stat((AppFolders::Data() / "credential").c_str(), &credential), 0);
    // The mode also holds the kind of file, which the mask takes away. 0600 lets the owner read
    // and write, and nobody else.
    EXPECT_EQ(credential.st_mode & 0777, 0600u);

    // A new set-up acts like a new start of the game: the session is gone, and the device token is
    // read from the file. That is why the service has been asked for a device only once after two
    // sign-ins.
    ZodoSystem::Initialize(Config());
    EXPECT_EQ(ZodoAuth::GetZodoSessionToken(), "");
    EXPECT_EQ(SignIn(), "Success");
    EXPECT_EQ(world.accountSite.Asked("/auth/devices"), 1);
    EXPECT_EQ(world.accounts.Enter(ZodoAuth::GetZodoSessionToken())->id, 1u);
}

TEST_F(AuthTest, AFailedSignInTellsWhy) {
    // The 1 limits the refusal to one request, so the next sign-in gets past this point unless
    // something else is set in its way.
    world.accountSite.Refuse("/auth/devices", 1);
    EXPECT_EQ(SignIn(), "Failure");
    world.accountSite.Lie("/auth/devices", {R"({"error": "unauthorized/client"})", 401}, 1);
    EXPECT_EQ(SignIn(), "UnauthorizedClient");
    world.accountSite.Lie("/auth/sessions", {"{}"}, 1);  // a success without a token is none
    EXPECT_EQ(SignIn(), "Failure");
    EXPECT_EQ(SignIn(), "Success");
    // The device now holds a token that the service no longer takes. The sign-in reports this and
    // keeps the token; without one, the next sign-in would make a new account.
    world.accounts.RevokeDevices();
    EXPECT_EQ(SignIn(), "DeviceRevoked");
    EXPECT_FALSE(ZodoAuth::GetZodoDeviceToken().empty());
}

// The credential becomes unreadable while the service thinks.
TEST_F(AuthTest, AFailingDeviceEndsTheSignIn) {
    // Writes the credential file, so that there is one to remove below.
    SignIn();
    const std::string answer = Answer<ZodoAuth::LoginToZodoServerCallback>(
        [](const auto& callback) {
            // The login has only been started when this returns. The file is exchanged for a
            // directory before the answer is handled, and a directory can't be read as a file.
            ZodoAuth::LoginToZodoServer(callback);
            const auto credential = AppFolders::Data() / "credential";
            std::filesystem::remove(credential);
            std::filesystem::create_directory(credential);
        },
        [](const auto& result, const std::string&) { return result.CodeName(); });
    EXPECT_EQ(answer, "Failure");
}

TEST_F(AuthTest, AnAccountMovesToAnotherDevice) {
    SignIn();
    const std::string oldDevice = ZodoAuth::GetZodoDeviceToken();
    const std::string token = world.accounts.IssueRestoreToken(1);
    // Without its two tokens the device counts as a new one, and its sign-in makes account 2.
    ZodoAuth::ClearZodoDeviceToken();
    ZodoAuth::ClearZodoSessionToken();
    EXPECT_EQ(SignIn(), "Success");
    EXPECT_EQ(world.accounts.Enter(ZodoAuth::GetZodoSessionToken())->id, 2u);

    EXPECT_EQ(RestoreWithToken("made up"), "Revoked");
    // A refused restore leaves the player signed in to the present account.
    EXPECT_FALSE(ZodoAuth::GetZodoSessionToken().empty());
    EXPECT_EQ(RestoreWithToken(token), "Success");
    // The session belonged to account 2, so a successful restore drops it. The next sign-in opens
    // one for account 1.
    EXPECT_TRUE(ZodoAuth::GetZodoSessionToken().empty());
    EXPECT_EQ(RestoreWithToken(token), "AlreadyUsed");
    EXPECT_EQ(SignIn(), "Success");
    EXPECT_EQ(world.accounts.Enter(ZodoAuth::GetZodoSessionToken())->id, 1u);
    // The restored account comes with a device token of its own, and the old device's isn't handed
    // out again.
    EXPECT_NE(ZodoAuth::GetZodoDeviceToken(), oldDevice);
}

TEST_F(AuthTest, ImpatientPlayersGetOneAccount) {
    std::vector<std::string> sessions;
    const ZodoAuth::LoginToZodoServerCallback note(
        this, [&](const ZodoLoginResult&, const std::string& session) { sessions.push_back(session); });
    // The second call comes before the first has an answer. Both callbacks must be called with the
    // same session, after one request for a device; two requests would leave the player with two
    // accounts.
    ZodoAuth::LoginToZodoServer(note);
    ZodoAuth::LoginToZodoServer(note);
    EXPECT_TRUE(Until([&] { return sessions.size() == 2; }));
    EXPECT_EQ(sessions[0], sessions[1]);
    EXPECT_EQ(world.accountSite.Asked("/auth/devices"), 1);
    EXPECT_EQ(SignIn(), "Success");  // the next one is its own
}

// The player's old account comes back while the new device signs in.
TEST_F(AuthTest, ARestoreHoldsAgainstASignInUnderWay) {
    SignIn();
    const std::string token = world.accounts.IssueRestoreToken(1);
    ZodoAuth::ClearZodoDeviceToken();
    ZodoAuth::ClearZodoSessionToken();
    std::string session, restored;
    ZodoAuth::RestoreZodoAccountWithToken(
        token, {this, [&](const auto& result, const std::string&) { restored = result.CodeName(); }});
    // Begins before the restore has answered, on a device without tokens, so it may receive a
    // token for a new account. Whichever answer comes first, that token must not replace the
    // restored one, which the last sign-in proves by reaching account 1.
    ZodoAuth::LoginToZodoServer({this, [&](const auto&, const std::string& text) { session = text; }});
    EXPECT_TRUE(Until([&] { return !session.empty() && !restored.empty(); }));
    EXPECT_EQ(restored, "Success");
    EXPECT_EQ(SignIn(), "Success");
    EXPECT_EQ(world.accounts.Enter(ZodoAuth::GetZodoSessionToken())->id, 1u);
}

TEST_F(AuthTest, AnAnswerWithoutItsTokenIsAFailure) {
    SignIn();
    // An empty object is well formed but lacks the token, so the operation must fail and not pass
    // on an empty text as a success.
    world.accountSite.Lie("/auth/export_tokens", {"{}"}, 1);
    const auto code = [](const auto& result, const std::string&) { return result.CodeName(); };
    EXPECT_EQ(Answer<ZodoAuth::CreateZodoExportTokenCallback>(
                  [](const auto& callback) { ZodoAuth::CreateZodoExportToken(callback); }, code),
              "Failure");
    const std::string device = ZodoAuth::GetZodoDeviceToken();
    world.accountSite.Lie("/auth/restore_tokens/consume", {"{}"}, 1);
    EXPECT_EQ(RestoreWithToken("any"), "Failure");
    // The old device token may be given up only once a new one has arrived; otherwise a broken
    // answer would cost the player the account.
    EXPECT_EQ(ZodoAuth::GetZodoDeviceToken(), device);
}

TEST_F(AuthTest, ARestoreThatCantBeKeptFails) {
    SignIn();
    const std::string token = world.accounts.IssueRestoreToken(1);
    const auto credential = AppFolders::Data() / "credential";
    std::filesystem::remove(credential);
    // A directory with something in it can't be replaced by a file, so the new device token can't
    // be stored. A success would be wrong here, as the account would be lost at the next start.
    std::filesystem::create_directories(credential / "in the way");
    EXPECT_EQ(RestoreWithToken(token), "Failure");
}

TEST_F(AuthTest, BackupsRestoreTheAccount) {
    SignIn();
    std::string passcode, generated;
    const auto create = [&](const char* email) {
        return Answer<ZodoAuth::CreateEmailBackupCallback>(
            [&](const auto& callback) { ZodoAuth::CreateEmailBackup(email, callback); },
            [&](const auto& result, const std::string& code) {
                // A refused creation may come without a code. The one from the successful creation
                // is kept, because the restore below needs it.
                passcode = code.empty() ? passcode : code;
                return result.CodeName();
            });
    };
    EXPECT_EQ(create("nobody"), "InvalidEmailFormat");
    EXPECT_EQ(create("alba@example.org"), "Success");
    EXPECT_EQ(create("alba@example.org"), "AlreadyCodeGenerated");
    // Answer waits until the text isn't empty, so a missing registration has to be given a word
    // too.
    EXPECT_EQ(
        Answer<ZodoAuth::ShowEmailBackupCallback>(
            [](const auto& callback) { ZodoAuth::ShowEmailBackup(callback); },
            [](const auto&, bool isRegistered, const std::string& email) { return isRegistered ? email : "none"; }),
        "alba@example.org");
    EXPECT_EQ(Answer<ZodoAuth::RegisterPasswordBackupCallback>(
                  [](const auto& callback) { ZodoAuth::RegisterPasswordBackup("own word", callback); },
                  [&](const auto& result, const std::string&, const std::string& word) {
                      // The restore takes this generated word together with the player's own.
                      generated = word;
                      return result.CodeName();
                  }),
              "Success");

    ZodoAuth::ClearZodoSessionToken();  // both restores work without a session
    const auto code = [](const auto& result, const std::string&) { return result.CodeName(); };
    // A wrong passcode doesn't use up the backup: the right one still works right after it.
    EXPECT_EQ(Answer<ZodoAuth::RestoreZodoAccountCallback>(
                  [&](const auto& callback) {
                      ZodoAuth::RestoreZodoAccountWithEmailBackup("alba@example.org", "wrong", callback);
                  },
                  code),
              "Invalid");
    EXPECT_EQ(Answer<ZodoAuth::RestoreZodoAccountCallback>(
                  [&](const auto& callback) {
                      ZodoAuth::RestoreZodoAccountWithEmailBackup("alba@example.org", passcode, callback);
                  },
                  code),
              "Success");
    // The two kinds of backup don't depend on each other: this one still works after a restore by
    // the other.
    EXPECT_EQ(
        Answer<ZodoAuth::RestoreZodoAccountCallback>(
            [&](const auto& callback) { ZodoAuth::RestoreWithPasswordBackup("own word", generated, callback); }, code),
        "Success");
}

TEST_F(AuthTest, WrongUseIsAnException) {
    EXPECT_THROW(ZodoAuth::LoginToZodoServer({}), std::invalid_argument);
    const ZodoAuth::CreateZodoExportTokenCallback callback(this, [](const ZodoResult&, const std::string&) {});
    // No sign-in has taken place in this test, so there is no session to export from.
    EXPECT_THROW(ZodoAuth::CreateZodoExportToken(callback), ZodoSessionTokenNotFoundException);
    const ZodoAuth::RestoreZodoAccountCallback restore(this, [](const auto&, const std::string&) {});
    EXPECT_THROW(ZodoAuth::RestoreZodoAccountWithToken("", restore), ZodoException);
    // Takes the set-up away. Before a sign-in the session token is merely empty, but without a
    // set-up asking for it is an exception.
    Instances::ForgetAll();
    EXPECT_THROW(ZodoAuth::GetZodoSessionToken(), ZodoException);
}

TEST_F(AuthTest, ANewSetUpLosesNoAnswer) {
    std::string answer;
    ZodoAuth::LoginToZodoServer(
        {this, [&](const ZodoLoginResult& result, const std::string&) { answer = result.CodeName(); }});
    // Replaces the set-up while the sign-in is under way. The callback must still be called, but
    // the session belongs to the old set-up, so the new one has none.
    ZodoSystem::Initialize(Config());
    EXPECT_TRUE(Until([&] { return !answer.empty(); }));
    EXPECT_EQ(answer, "Success");
    EXPECT_EQ(ZodoAuth::GetZodoSessionToken(), "");
}

TEST_F(AuthTest, RequestsDescribeTheDeviceAndNoSecretReachesTheLog) {
    std::string lines;
    ZodoSystem::SetDebugEnabled(true);
    ZodoSystem::SetLogAPIEnabled(true);
    const auto handle = ZodoSystem::AddLogListener({this, [&](const std::string& line) { lines += line + "\n"; }});
    SignIn();
    // Makes a request that carries the session token, so that the log has a chance to show it.
    EXPECT_EQ(Answer<ZodoAuth::ShowEmailBackupCallback>(
                  [](const auto& callback) { ZodoAuth::ShowEmailBackup(callback); },
                  [](const auto& result, bool, const std::string&) { return result.CodeName(); }),
              "Success");
    ZodoSystem::SetLogAPIEnabled(false);

    const auto request = world.accountSite.Last("/auth/registration");
    EXPECT_EQ(request.parameters.at("zodo_session_token"), ZodoAuth::GetZodoSessionToken());
    EXPECT_EQ(request.parameters.at("os_name"), "android");
    EXPECT_EQ(request.parameters.at("idfv").size(), 32u);
    // ordered_json keeps the order of the body, so this is the first key as it was sent. The plain
    // json type would sort the keys.
    EXPECT_EQ(nlohmann::ordered_json::parse(world.accountSite.Last("/auth/sessions").body).begin().key(),
              "zodo_device_token");
    // Waits until the request has been logged. Without this, the search below could pass just
    // because the text is still empty.
    EXPECT_TRUE(Until([&] { return lines.find("/auth/registration") != lines.npos; }));
    for (const auto& secret : {ZodoAuth::GetZodoSessionToken(), ZodoAuth::GetZodoDeviceToken(), world.AccessToken()})
        EXPECT_EQ(lines.find(secret), lines.npos);
}

TEST_F(AuthTest, LinksBringTokens) {
    std::string token, url;
    ZodoDeepZodo::AcceptZodoToken({this, [&](ZodoDeepZodo::TokenKind, const std::string& text) { token = text; }});
    ZodoDeepZodo::AcceptUrl({this, [&](const std::string& text) { url = text; }});
    // Only the spelling "restore" makes a token link, and its token comes without the closing
    // slash. "Restore" goes to the listener for addresses, whole and unchanged.
    world.store.SendLink("norwend://account/restore/abc/");
    world.store.SendLink("norwend://account/Restore/def");
    EXPECT_TRUE(Until([&] { return !token.empty() && !url.empty(); }));
    EXPECT_EQ(token, "abc");
    EXPECT_EQ(url, "norwend://account/Restore/def");
    // Without a callback this takes the listener off, so that the next link finds nobody.
    ZodoDeepZodo::AcceptUrl();

    // One that nobody takes is told without its token.
    std::string lines;
    ZodoSystem::SetDebugEnabled(true);
    const auto handle = ZodoSystem::AddLogListener({this, [&](const std::string& line) { lines += line; }});
    world.store.SendLink("norwend://account/Restore/secret/");
    EXPECT_TRUE(Until([&] { return lines.find("Unhandled URL") != lines.npos; }));
    EXPECT_EQ(lines.find("secret"), lines.npos);
    ZodoSystem::SetDebugEnabled(false);
    // The listener writes to a local variable of this test and must not outlast it.
    ZodoDeepZodo::AcceptZodoToken();
}

TEST(WebRequest, AnswersBecomeOneResult) {
    struct Case {
        int status;
        const char* body;
        const char* result;
    };
    struct Owner : Tracked {
    } owner;
    // A body that isn't a JSON object is an error even with status 200. With an object the status
    // decides: 399 still completes, 400 fails. The error's text gives the code,
    // "auth/device_revoked" becoming AUTH_DEVICE_REVOKED, but "success" is not accepted as the
    // code of a failure.
    for (const Case& row : {Case{200, "", "INTERNAL_SERVER_ERROR"},
                            {404, "<html>", "INTERNAL_SERVER_ERROR"},
                            {200, "[]", "INTERNAL_SERVER_ERROR"},
                            {399, "{}", "complete"},
                            {400, "{}", "UNKNOWN"},
                            {401, R"({"error": "auth/device_revoked"})", "AUTH_DEVICE_REVOKED"},
                            {400, R"({"error": "success"})", "UNKNOWN"}}) {
        // Both callbacks append to it, so a response that called the two of them would fail the
        // comparison.
        std::string result;
        Impl::ZodoWebAPIRequest::HandleResponse(
            row.status, row.body, {&owner, [&](const Json&) { result += "complete"; }},
            {&owner, [&](const Impl::ZodoAPIResult& error) { result += error.CodeName(); }});
        EXPECT_EQ(result, row.result) << row.status << row.body;
    }
    // A space becomes %20 and not a plus sign, and "ü" becomes its two UTF-8 bytes, C3 and BC.
    EXPECT_EQ(Impl::ZodoWebAPIRequest::ToQueryString({{"a b", "c&ü"}, {"n", 7}}), "a%20b=c%26%C3%BC&n=7");
}
