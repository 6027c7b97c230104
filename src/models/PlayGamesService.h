#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Callback.h"

namespace GooglePlayGamesService {

// What the phone's games service does.
class GamesPlatform {
public:
    enum class SignInKind {
        Profile,         // asks the player, for account, address and profile
        SilentStorage,   // asks nobody, for the game's own folder
        StorageByPlayer  // the same, asking the player
    };
    enum class Screen { Achievements, Leaderboards };
    using OnSignIn = std::function<void(std::optional<int> errorCode)>;

    virtual ~GamesPlatform() = default;
    virtual void MakeAvailable() {}  // offers the player to install or update it, where it is missing
    virtual bool HasAccount() const = 0;
    virtual void SignIn(SignInKind kind, const OnSignIn& onResult) = 0;
    virtual void LoadAchievements(const std::function<void(bool success)>& onResult) = 0;
    virtual void UnlockAchievement(const std::string& id) = 0;
    virtual void SubmitScore(const std::string& leaderboardId, std::int64_t score) = 0;
    virtual void Show(Screen screen) = 0;
};

// What the game asks of such a service.
class IPlayGamesClient : public Tracked {
public:
    virtual ~IPlayGamesClient() = default;
    Callback<> SignInSucceeded;  // each hears it once
    Callback<int> SignInFailed;

    virtual bool IsSupported() const = 0;
    virtual void UnlockAchievement(const std::string& id) = 0;
    virtual void UnlockAchievements(const std::vector<std::string>& idList) = 0;
    virtual void SubmitScore(const std::string& leaderboardId, std::int64_t score) = 0;
    virtual void ShowLeaderboards() = 0;
    virtual void ShowAchievements() = 0;
};

// For deployments without any.
class EmptyClient : public IPlayGamesClient {
public:
    bool IsSupported() const override { return false; }
    void UnlockAchievement(const std::string& /*id*/) override {}
    void UnlockAchievements(const std::vector<std::string>& /*idList*/) override {}
    void SubmitScore(const std::string& /*leaderboardId*/, std::int64_t /*score*/) override {}
    void ShowLeaderboards() override {}
    void ShowAchievements() override {}
};

// The player's account there. What needs one signs the player in first and goes on afterwards.
class GooglePlayGamesClient : public IPlayGamesClient {
public:
    explicit GooglePlayGamesClient(std::unique_ptr<GamesPlatform> platform);  // signs in at once

    bool IsSupported() const override { return true; }
    bool IsSiginedIn() const { return platform_->HasAccount(); }
    void Connection();
    void UnlockAchievement(const std::string& id) override;
    void UnlockAchievements(const std::vector<std::string>& idList) override;
    void SubmitScore(const std::string& leaderboardId, std::int64_t score) override;
    void ShowLeaderboards() override;
    void ShowAchievements() override;

private:
    void SignIn(GamesPlatform::SignInKind kind);
    void AfterSignIn(const Callback<>& action);
    std::unique_ptr<GamesPlatform> platform_;
};

}  // namespace GooglePlayGamesService

namespace Norwend::Zoz {

struct PlayGamesService {
    static GooglePlayGamesService::IPlayGamesClient& GetInstance();  // of the service that the deployment names
};

// Which achievements of the game are which of the service's: a setting of the deployment.
class PlayGameAchievements {
public:
    struct AchievementContent {
        std::uint32_t unlockingPoint = 0;  // the goal of the game's achievement
        std::string key;
    };
    static const PlayGameAchievements& Instance();
    // {"5000": [{"unlockingPoint": 10, "key": "abc"}]}, by the number of the achievement.
    explicit PlayGameAchievements(const std::string& json);
    std::vector<std::string> CompletedKeys() const;

private:
    std::map<std::string, std::vector<AchievementContent>> achievements_;
};

}  // namespace Norwend::Zoz
