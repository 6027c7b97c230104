/*
 * Keeps the posts of players in memory and in a JSON file, and makes HTML pages of them. A player
 * has to be registered before he can post, which gives him the key to his own page. Each change to
 * the writers is saved at once, as the file is read only when the diary is made. Pictures are
 * files of their own, which posts name by a random token.
 */
#include "Diary.h"

#include <algorithm>

#include "Authority.h"
#include "Clock.h"
#include "Service.h"
#include "engine/AppFolders.h"
#include "engine/TextFormat.h"
#include "engine/Utf8.h"

namespace LocalWorld {

using Json = nlohmann::json;

// Fields that a saved file lacks get their default values, so a field can be added without making
// older files unreadable. Renaming one would lose what was saved under the old name.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Diary::Post, name, title, text, picture, time, isPrivate)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Diary::Writer, key, posts)

static constexpr std::size_t kPosts = 30;                               // of each player: older ones go
static constexpr std::size_t kLongestTitle = 100, kLongestText = 1000;  // more than the game lets anybody write
static constexpr std::size_t kLargestPicture = 16 << 20;

Diary::Diary(const std::filesystem::path& folder) : folder_(folder / "diary") {
    // Without a file the diary starts empty. One that isn't valid JSON makes the constructor
    // throw.
    if (const auto file = folder_ / "posts.json"; std::filesystem::exists(file))
        writers_ = Json::parse(Files::Read(file)).get<decltype(writers_)>();
}
void Diary::Save() const {
    std::filesystem::create_directories(folder_);
    Files::Write(folder_ / "posts.json", Json(writers_).dump(), true);
}

void Diary::Register(std::uint32_t player) {
    // A second call must not give a new key, or the address of the player's diary would change.
    if (Knows(player))
        return;
    writers_[player].key = RandomToken();
    Save();
}

// The player must be registered, or `at` throws below. All checks come before the first write, so
// a refused post leaves nothing behind. Only the first file of the form is taken as the picture.
std::string Diary::Take(std::uint32_t player, const std::string& name, const WebRequest& request) {
    const bool isComment = request.path == "/api/topic_comments";
    const auto read = [&](const char* field) { return Utf8::Repair(ParameterOf(request, field)); };
    Post post{.name = name,
              .title = isComment ? "On the event" : read("posts[title]"),
              .text = read(isComment ? "topic_comments[content]" : "posts[body]"),
              .time = static_cast<std::int64_t>(NowInSeconds()),
              .isPrivate = ParameterOf(request, "posts[privacy]") == "privacy_private"};
    const std::string picture = request.files.empty() ? "" : request.files.begin()->second;
    if (Utf8::Utf16Length(post.title) > kLongestTitle)
        return FormatText("The title is too long: it may have {0} characters.", kLongestTitle);
    if (Utf8::Utf16Length(post.text) > kLongestText)
        return FormatText("The text is too long: it may have {0} characters.", kLongestText);
    if (picture.size() > kLargestPicture)
        return "The picture is too large.";
    // A dry run ends here: the form has passed the checks, and nothing is stored.
    if (!ParameterOf(request, "dry_run").empty())
        return "";

    std::filesystem::create_directories(folder_);
    if (!picture.empty()) {
        post.picture = RandomToken();
        Files::Write(folder_ / post.picture, picture, true);
    }
    auto& posts = writers_.at(player).posts;
    posts.push_back(std::move(post));
    std::string oldest;
    // Posts are appended, so the front one is the oldest. With a limit of 30, the 31st post pushes
    // out the first, whose picture's name is copied before the post is erased.
    if (posts.size() > kPosts) {
        oldest = posts.front().picture;
        posts.erase(posts.begin());
    }
    // The new picture is written before this and the old one removed after it. If the program
    // stops in between, a picture may be left over, but the saved posts don't name one that is
    // gone.
    Save();
    if (!oldest.empty())
        std::filesystem::remove(folder_ / oldest);
    return "";
}

// ---- Its pages

// Players write whatever they like, and none of it may act on who reads it.
static std::string ToHtml(const std::string& text) {
    static const std::map<char, const char*> kSigns{{'&', "&amp;"},  {'<', "&lt;"},   {'>', "&gt;"},
                                                    {'"', "&quot;"}, {'\'', "&#39;"}, {'\n', "<br>"}};
    std::string html;
    // Going byte by byte is fine for UTF-8: the bytes of longer characters are never equal to one
    // of these ASCII signs.
    for (const char letter : text)
        if (const auto sign = kSigns.find(letter); sign != kSigns.end())
            html += sign->second;
        else
            html += letter;
    return html;
}
static std::string ToHtml(const Diary::Post& post) {
    const DateTime time = WallClock::ToLocal(DateTime::FromUnix(post.time));
    std::string html = FormatText("<div class=card><h3>{0}</h3>\n<p class=small>{1}{2:d MMM yyyy, HH:mm}{3}\n<p>{4}\n",
                                  ToHtml(post.title), post.name.empty() ? "" : ToHtml(post.name) + ", ", time,
                                  post.isPrivate ? ". Only you can read this." : "", ToHtml(post.text));
    // The picture's name goes in as it is, since Take made it from a token and not from what the
    // player sent.
    if (!post.picture.empty())
        html += "<img class=wide src=/account/diary/pictures/" + post.picture + ">\n";
    return html + "</div>\n";
}

WebAnswer Diary::Show(const std::string& path) const {
    // The `min` is for an empty path, where `substr(1)` would throw. Such a path gives an empty
    // key.
    const std::string pictures = "/pictures/", key = path.substr(std::min<std::size_t>(1, path.size()));
    if (path.starts_with(pictures))
        return ShowPicture(path.substr(pictures.size()));
    const auto own = std::ranges::find_if(writers_, [&](const auto& writer) { return writer.second.key == key; });
    std::vector<Post> posts;
    // With his key a writer sees all his posts, private ones included. A key that fits nobody
    // shows the public page and not an error.
    if (own != writers_.end())
        posts = own->second.posts;
    else
        for (const auto& [player, writer] : writers_)
            std::ranges::copy_if(writer.posts, std::back_inserter(posts),
                                 [](const Post& post) { return !post.isPrivate; });
    // Sorted from old to new and then walked backwards, so the newest post comes first.
    std::ranges::stable_sort(posts, {}, &Post::time);
    std::string html;
    for (auto post = posts.rbegin(); post != posts.rend(); ++post)
        html += ToHtml(*post);
    return {FormatText(Files::Read(AppFolders::Content() / "online" / "pages" / "diary.html"),
                       own != writers_.end() ? "Your diary" : "Travel diaries",
                       html.empty() ? "<p>Nobody has written anything yet." : html, kPosts),
            200, "text/html"};
}
WebAnswer Diary::ShowPicture(const std::string& name) const {
    // A file is served only if some post names it, so a path made up by the browser reaches
    // nothing else. Posts without a picture have an empty name, hence the check for one.
    for (const auto& [player, writer] : writers_)
        if (!name.empty() && std::ranges::find(writer.posts, name, &Post::picture) != writer.posts.end())
            return {Files::Read(folder_ / name), 200, "image/png"};
    return {"", 404, "text/plain"};
}

}  // namespace LocalWorld
