#pragma once
#include <nlohmann/json_fwd.hpp>
#include <set>

#include "PlayGamesService.h"
#include "engine/Http.h"
#include "engine/Routine.h"
#include "ui/windows/CommunicationWaiting.h"

namespace GooglePlayGamesService {

// A games service behind an address. It knows the player by his device, and its screens are pages.
class GamesServer : public GamesPlatform, public Tracked {
public:
    explicit GamesServer(std::string address) : address_(std::move(address)) {}

    bool HasAccount() const override { return !session_.empty(); }
    void SignIn(SignInKind kind, const OnSignIn& onResult) override;
    void LoadAchievements(const std::function<void(bool success)>& onResult) override;
    void UnlockAchievement(const std::string& id) override;
    void SubmitScore(const std::string& leaderboardId, std::int64_t score) override;
    void Show(Screen screen) override;

private:
    using OnAnswer = std::function<void(int status, const nlohmann::json& answer)>;  // 0: none came
    void Ask(const std::string& path, const nlohmann::json& question, OnAnswer onAnswer);
    Routine Wait(std::string path, std::string question, OnAnswer onAnswer);
    HttpRequest Post(const std::string& path, const std::string& question) const;
    void TakeSession(int status, const nlohmann::json& answer);
    Routine Open(Screen screen);
    void ShowPage(const std::string& url);  // empty: there is none

    const std::string address_;
    std::string session_;
    std::set<std::string> unlocked_;  // as far as it is known
    bool isLoaded_ = false;
    int questions_ = 0;  // without an answer yet
    bool isOpening_ = false;
    CommunicationWaiting::Hold waiting_;
};

}  // namespace GooglePlayGamesService
