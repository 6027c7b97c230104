#include <gtest/gtest.h>
#include <httplib.h>

#include <csignal>
#include <fstream>
#include <thread>

#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/Http.h"
#include "engine/Interface.h"
#include "engine/Location.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Process.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Texture.h"
#include "localworld/Authority.h"
#include "tests/WaitFor.h"

namespace {

class Folder {
public:
    Folder() {
        std::string name = "/tmp/norwend-test-XXXXXX";
        path = ::mkdtemp(name.data());
    }
    ~Folder() { std::filesystem::remove_all(path); }
    std::filesystem::path path;
};

class HttpTest : public testing::Test {
protected:
    void SetUp() override {
        server.Get("/hello", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content("Hello " + request.get_header_value("X-Name"), "text/plain");
        });
        server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(
                request.is_multipart_form_data() ? request.get_file_value("file").content : request.body, "text/plain");
        });
        server.Get("/place", [](const httplib::Request&, httplib::Response& response) {
            response.set_content("53.5 10.25", "text/plain");
        });
        server.Get("/moved", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("file:///etc/passwd");
        });
        server.Get("/endless", [](const httplib::Request&, httplib::Response& response) {
            response.set_chunked_content_provider("text/plain", [](std::size_t, httplib::DataSink& sink) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                return sink.write("more and more", 13);
            });
        });
        server.set_keep_alive_max_count(1);  // so that stopping waits for nobody
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    void TearDown() override {
        server.stop();
        thread.join();
    }
    std::string Url(const char* path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }
    httplib::Server server;
    std::thread thread;
    int port = 0;
};

}  // namespace

TEST(Preferences, SurviveAndKeepTheirKinds) {
    const Folder folder;
    const auto file = folder.path / "preferences.json";
    {
        Preferences preferences(file);
        preferences.SetInt("count", -7);
        preferences.SetFloat("volume", 0.1f);
        preferences.SetString("name", "日本 \"x\"");
        preferences.SetInt("gone", 1);
        preferences.DeleteKey("gone");
    }
    const Preferences preferences(file);
    EXPECT_EQ(preferences.GetInt("count"), -7);
    EXPECT_EQ(preferences.GetFloat("volume"), 0.1f);
    EXPECT_EQ(preferences.GetString("name"), "日本 \"x\"");
    EXPECT_EQ(preferences.GetInt("name", 3), 3);
    EXPECT_FALSE(preferences.HasKey("gone"));
}

TEST(Preferences, AreWrittenBesideTheGame) {
    const Folder folder;
    const auto file = folder.path / "preferences.json";
    Preferences preferences(file);
    preferences.SetInt("count", 1);
    preferences.SaveBeside();
    preferences.SetInt("count", 2);  // while the first one may be under way
    preferences.SaveBeside();
    preferences.Save();
    EXPECT_EQ(Preferences(file).GetInt("count"), 2);

    std::filesystem::remove(file);
    std::filesystem::create_directory(file);  // so that nothing can be written
    const Log::Capture log;
    preferences.SetInt("count", 3);
    preferences.SaveBeside();
    preferences.Save();
    EXPECT_TRUE(log.Contains("can't be written"));
    std::filesystem::remove(file);
    preferences.Save();  // what has failed is still to be written
    EXPECT_EQ(Preferences(file).GetInt("count"), 3);
}

TEST(Preferences, UnreadableOnesAreKeptAside) {
    const Folder folder;
    const auto file = folder.path / "preferences.json";
    std::ofstream(file) << "{\"count\": 5, \"na";
    const Log::Capture log;
    const Preferences preferences(file);
    EXPECT_EQ(preferences.GetInt("count", 1), 1);
    EXPECT_TRUE(log.Contains("preferences can't be read"));
    EXPECT_EQ(Files::Read(file.string() + ".unreadable"), "{\"count\": 5, \"na");
}

TEST(AppFolders, NamesFromOutsideStayBelow) {
    for (const char* bad : {"", "/etc/passwd", "../x", "a/../../x", "a\\b"})
        EXPECT_FALSE(AppFolders::IsSafe(bad)) << bad;
    EXPECT_TRUE(AppFolders::IsSafe("UI/Icon..Texture/3.png"));
}

TEST(Process, TasksAnswerBesideTheGame) {
    Process::Task echo({"cat"}, "some words"), broken({"false"}, ""), endless({"sleep", "1000"}, "");
    while (!echo.IsDone() || !broken.IsDone())
        std::this_thread::yield();
    EXPECT_EQ(echo.Answer(), "some words");
    EXPECT_THROW(broken.Answer(), std::runtime_error);
    EXPECT_FALSE(endless.IsDone());  // it ends with this test
}

TEST(Codecs, AgreeWithKnownValues) {
    EXPECT_EQ(Codecs::Hex(Codecs::Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Codecs::Base64Encode("any carnal pleas"), "YW55IGNhcm5hbCBwbGVhcw==");
    EXPECT_EQ(Codecs::Base64Decode("YW55IGNhcm5hbCBwbGVhcw=="), "any carnal pleas");
    EXPECT_EQ(Codecs::Hex(Codecs::Pbkdf2Sha1("password", "salt", 2, 20)), "ea6c014dc72d6f8ccd1ed92ace1d41f0d8de8957");
    const std::string key(32, 'k'), iv(16, 'i');
    EXPECT_EQ(Codecs::AesEncrypt("0123456789abcdef", key, iv).size(), 32u);
    EXPECT_EQ(Codecs::AesDecrypt(Codecs::AesEncrypt("secret", key, iv), key, iv), "secret");
    EXPECT_THROW(Codecs::AesDecrypt("0123456789abcdef", key, iv), CodecError);
    EXPECT_THROW(Codecs::Base64Decode("a"), CodecError);
}

TEST(Codecs, PackedDataIsBounded) {
    const std::string text(500'000, 'a');
    EXPECT_EQ(Codecs::Ungzip(Codecs::Gzip(text), text.size()), text);
    EXPECT_EQ(Codecs::Unbzip2(Codecs::Bzip2(text), text.size()), text);
    EXPECT_THROW(Codecs::Ungzip(Codecs::Gzip(text), text.size() - 1), CodecError);
    EXPECT_THROW(Codecs::Unbzip2(Codecs::Bzip2(text), text.size() - 1), CodecError);
    EXPECT_THROW(Codecs::Ungzip(Codecs::Gzip(text).substr(0, 100), text.size()), CodecError);
}

TEST_F(HttpTest, GetsAndPosts) {
    const auto get = HttpRequest::Get(Url("/hello"), {.headers = {"X-Name: Alba"}});
    const auto post = HttpRequest::Post(Url("/echo"), "body");
    const auto form = HttpRequest::PostForm(Url("/echo"), {{"file", "content", "a.gz"}});
    get.Wait();
    post.Wait();
    form.Wait();
    EXPECT_EQ(get.Bytes(), "Hello Alba");
    EXPECT_EQ(post.Bytes(), "body");
    EXPECT_EQ(form.Bytes(), "content");
    EXPECT_FALSE(get.HasFailed());
}

TEST_F(HttpTest, ProgressGrowsWithoutAKnownSize) {
    auto request = HttpRequest::Get(Url("/endless"));
    float last = 0;
    for (int steps = 0; steps < 3;) {
        ASSERT_FALSE(request.IsDone());
        steps += request.Progress() > last;
        last = request.Progress();
    }
    EXPECT_LT(last, 1);
    request.Abort();
    request.Wait();
    EXPECT_TRUE(request.HasFailed());
}

TEST_F(HttpTest, FailuresAreTold) {
    const auto missing = HttpRequest::Get(Url("/nowhere"));
    const auto large = HttpRequest::Get(Url("/hello"), {.sizeLimit = 3});
    const auto file = HttpRequest::Get("file:///etc/hostname");
    const auto moved = HttpRequest::Get(Url("/moved"));
    for (const auto& request : {missing, large, file, moved}) {
        request.Wait();
        EXPECT_TRUE(request.HasFailed()) << request.Url();
    }
    EXPECT_EQ(missing.Status(), 404);
    EXPECT_EQ(large.Error(), "the answer is too large");
}

TEST_F(HttpTest, WhoAsksSafelyIsLedToNoAddressWithoutEncryption) {
    const Folder folder;
    const LocalWorld::Authority authority(folder.path);
    HttpRequest::TrustAuthority(authority.CertificateFile());
    httplib::SSLServer safe(authority.ServerCertificate(), authority.ServerKey());
    safe.Get("/moved",
             [this](const httplib::Request&, httplib::Response& response) { response.set_redirect(Url("/hello")); });
    safe.Get("/again", [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/here"); });
    safe.Get("/here",
             [](const httplib::Request&, httplib::Response& response) { response.set_content("Hello", "text/plain"); });
    safe.set_keep_alive_max_count(1);
    const std::string site = "https://127.0.0.1:" + std::to_string(safe.bind_to_any_port("127.0.0.1"));
    std::thread serving([&] { safe.listen_after_bind(); });
    const auto moved = HttpRequest::Get(site + "/moved"), again = HttpRequest::Get(site + "/again");
    moved.Wait();
    again.Wait();
    EXPECT_TRUE(moved.HasFailed());
    EXPECT_EQ(again.Bytes(), "Hello");
    safe.stop();
    serving.join();
}

TEST_F(HttpTest, ADeviceKnowsItsPlaceFromWhoeverIsNamed) {
    using Location::Status;
    const auto state = [](const std::string& source) {
        Location::Provision(source);
        Location::Start();
        EXPECT_TRUE(WaitFor([] { return Location::GetStatus() != Status::Initializing; }));
        return Location::GetStatus();
    };
    EXPECT_EQ(state(Url("/place")), Status::Running);
    EXPECT_EQ(Location::Last().longitude, 10.25f);
    EXPECT_EQ(state("-1.5 2"), Status::Running);
    EXPECT_EQ(Location::Last().latitude, -1.5f);
    for (const std::string& wrong : {Url("/hello"), Url("/missing"), std::string("here"), std::string("95 1")})
        EXPECT_EQ(state(wrong), Status::Failed) << wrong;
    Location::Provision("");
    EXPECT_FALSE(Location::IsEnabledByUser());
}

TEST(Screen, ASignalEndsAProgramWithoutADisplay) {
    Scene scene;
    Screen screen("test", {16, 9});
    screen.PollEvents();
    EXPECT_FALSE(scene.HasQuit());
    std::raise(SIGTERM);
    screen.PollEvents();
    EXPECT_TRUE(scene.HasQuit());
}

TEST(Screen, PicturesOfAGameWithoutAScreenAreBlank) {
    const Folder folder;
    Screen::SaveShown(folder.path / "shots" / "1.png");
    const Texture picture(Files::Read(folder.path / "shots" / "1.png"));
    EXPECT_EQ((Vector2{static_cast<float>(picture.Width()), static_cast<float>(picture.Height())}), Display::Size());
    EXPECT_THROW(Screen::SaveShown("/proc/shots/1.png"), std::runtime_error);
}
