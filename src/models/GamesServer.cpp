/*
 * Talks to a games service in JSON over HTTP: sign-in, achievements, scores and the web pages that
 * show them. Requests go through Ask, which starts Wait as a routine; Wait posts, renews an
 * expired session once and hands status and answer to the caller's handler. The session, the known
 * achievements and the number of open questions are shared between the routines. These and their
 * handlers hold this object, so it must outlive them.
 */
#include "GamesServer.h"

#include <nlohmann/json.hpp>

#include "account/phone/PhoneThread.h"
#include "app/GameMainObject.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebViewWindow.h"

namespace GooglePlayGamesService {

using Json = nlohmann::json;
using Norwend::Zoz::GameMainObject;

constexpr int kOk = 200, kUnauthorized = 401;
constexpr int kTimeoutSeconds = 30;

// A missing key, a value that isn't text and an answer that isn't an object all give an empty
// text.
static std::string TextIn(const Json& answer, const char* key) {
    const auto text = answer.find(key);
    return text != answer.end() && text->is_string() ? text->get<std::string>() : "";
}

// With exceptions turned off, unreadable JSON becomes a discarded value, which is not an object.
static Json AnswerOf(const HttpRequest& request) {
    return Json::parse(request.Bytes(), nullptr, false);
}

static Json SignInQuestion(GamesPlatform::SignInKind kind) {
    using Kind = GamesPlatform::SignInKind;
    // SilentStorage is the one kind that doesn't ask the player, which lets Wait use it to renew a
    // session unnoticed.
    return {{"device", Phone::VendorId()},
            {"asks_player", kind != Kind::SilentStorage},
            {"scope", kind == Kind::Profile ? "profile" : "storage"}};
}

void GamesServer::Ask(const std::string& path, const Json& question, OnAnswer onAnswer) {
    // The routine gets its own copies of path and question, since it runs on after the caller's
    // are gone.
    GameMainObject::StartRoutineFromOutside(Wait(path, question.dump(), std::move(onAnswer)));
}

HttpRequest GamesServer::Post(const std::string& path, const std::string& question) const {
    HttpOptions options{.headers = {"Content-Type: application/json"},
                        .timeoutSeconds = kTimeoutSeconds,
                        .sizeLimit = 1 << 20,
                        .followRedirects = false};
    // The session is read at each call, so a repeated question carries the new one.
    if (HasAccount())
        options.headers.push_back("Authorization: Bearer " + session_);
    return HttpRequest::Post(address_ + path, question, options);
}

// A session doesn't last for ever: then there is a new one, and the question comes again.
Routine GamesServer::Wait(std::string path, std::string question, OnAnswer onAnswer) {
    ++questions_;
    // Remembered to tell later whether another question has replaced the session while this one
    // waited.
    const std::string session = session_;
    HttpRequest request = Post(path, question);
    // Looks at the variable, not at one request, so it also serves the requests assigned to it
    // below.
    const auto isDone = [&] { return request.IsDone(); };
    co_await Until(isDone);
    // A question sent without a session isn't repeated; its 401 goes to the handler.
    if (request.Status() == kUnauthorized && !session.empty()) {
        if (session == session_) {  // nobody else has a new one yet
            request = Post("/sign_in", SignInQuestion(SignInKind::SilentStorage).dump());
            co_await Until(isDone);
            TakeSession(request.Status(), AnswerOf(request));
        }
        if (HasAccount()) {
            request = Post(path, question);
            co_await Until(isDone);
        }
    }
    // The question with its renewal and repeat counts as one, and is over before its handler runs.
    --questions_;
    const Json answer = AnswerOf(request);
    // A 200 with a broken body arrives as 0, so handlers that check for kOk can rely on an object.
    onAnswer(answer.is_object() ? request.Status() : 0, answer);
}

void GamesServer::TakeSession(int status, const Json& answer) {
    // A failed sign-in also drops the session held before.
    session_ = status == kOk ? TextIn(answer, "session") : "";
}
void GamesServer::SignIn(SignInKind kind, const OnSignIn& onResult) {
    Ask("/sign_in", SignInQuestion(kind), [this, onResult](int status, const Json& answer) {
        TakeSession(status, answer);
        // No value means success; otherwise the handler gets the status, 0 for an unreadable
        // answer.
        onResult(HasAccount() ? std::optional<int>() : status);
    });
}

void GamesServer::LoadAchievements(const std::function<void(bool success)>& onResult) {
    // After one success the handler is called at once, within this call; after a failure the next
    // call asks again.
    if (isLoaded_)
        return onResult(true);
    Ask("/achievements", Json::object(), [this, onResult](int status, const Json& answer) {
        const auto unlocked = answer.find("unlocked");
        isLoaded_ = status == kOk && unlocked != answer.end() && unlocked->is_array();
        // Adds to the set without clearing it, so achievements unlocked before the answer stay
        // known.
        if (isLoaded_)
            for (const Json& id : *unlocked)
                if (id.is_string())
                    unlocked_.insert(id.get<std::string>());
        onResult(isLoaded_);
    });
}

void GamesServer::UnlockAchievement(const std::string& id) {
    // Entered before the answer comes, so a second call meanwhile sends nothing. A failure takes
    // the id out again, which lets a later call retry.
    if (unlocked_.insert(id).second)
        Ask("/achievements/unlock", {{"id", id}}, [this, id](int status, const Json&) {
            if (status != kOk)
                unlocked_.erase(id);
        });
}

void GamesServer::SubmitScore(const std::string& leaderboardId, std::int64_t score) {
    // The answer is ignored: a score that fails is neither sent again nor reported.
    Ask("/scores", {{"leaderboard", leaderboardId}, {"score", score}}, [](int, const Json&) {});
}

void GamesServer::Show(Screen screen) {
    // Further calls do nothing until ShowPage clears the mark, even for the other screen.
    if (!std::exchange(isOpening_, true))
        GameMainObject::StartRoutineFromOutside(Open(screen));
}

// What was unlocked just before belongs on it.
Routine GamesServer::Open(Screen screen) {
    waiting_.Begin();
    // Must come before Ask, whose own question would keep the count above 0. After the timeout the
    // screen is asked for anyway.
    co_await Until([this] { return questions_ == 0; }, kTimeoutSeconds);
    Ask("/screens", {{"screen", screen == Screen::Achievements ? "achievements" : "leaderboards"}},
        [this](int status, const Json& answer) { ShowPage(status == kOk ? TextIn(answer, "url") : ""); });
}
void GamesServer::ShowPage(const std::string& url) {
    // Failures come here too, with an empty url, so the waiting that Open began ends either way.
    waiting_.End();
    isOpening_ = false;
    if (url.empty())
        CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_ERROR_COMMUNICATION"));
    else
        UIWebViewWindow::OpenWindow(url);
}

}  // namespace GooglePlayGamesService
