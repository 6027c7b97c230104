/*
 * Signs the player in to the games service and passes unlocks, scores and screens on to it. The
 * constructor starts a sign-in; unlocking a list and showing the achievements wait for
 * SignInSucceeded when there is no account, and then run again from their start. The client is
 * made at first use, an empty one where the deployment names no server. Beside it, a setting
 * translates the achievements completed in the game into the service's keys.
 */
#include "PlayGamesService.h"

#include "GamesServer.h"
#include "core/Instances.h"
#include "core/settings/Deployment.h"
#include "core/settings/StoredJson.h"
#include "engine/Assets.h"
#include "models/achievement/AchievementModel.h"

namespace GooglePlayGamesService {

GooglePlayGamesClient::GooglePlayGamesClient(std::unique_ptr<GamesPlatform> platform) : platform_(std::move(platform)) {
    Connection();
}

void GooglePlayGamesClient::Connection() {
    platform_->MakeAvailable();
    SignIn(IsSiginedIn() ? GamesPlatform::SignInKind::Profile : GamesPlatform::SignInKind::SilentStorage);
}

void GooglePlayGamesClient::SignIn(GamesPlatform::SignInKind kind) {
    // The client may be gone when the answer comes, so self is checked before anything else.
    platform_->SignIn(kind, [self = Ref(this), kind](std::optional<int> errorCode) {
        if (!self)
            return;
        if (!errorCode)
            CallOnce(self->SignInSucceeded);
        else if (kind == GamesPlatform::SignInKind::SilentStorage)
            self->SignIn(GamesPlatform::SignInKind::StorageByPlayer);
        else
            CallOnce(self->SignInFailed, *errorCode);
    });
}

void GooglePlayGamesClient::AfterSignIn(const Callback<>& action) {
    // Added before the sign-in starts, so that an answer that comes at once still reaches it.
    SignInSucceeded += action;
    Connection();
}

void GooglePlayGamesClient::UnlockAchievement(const std::string& id) {
    // Unlocks only after the achievements have been loaded; when loading fails, nothing is
    // unlocked.
    platform_->LoadAchievements([self = Ref(this), id](bool success) {
        if (self && success)
            self->platform_->UnlockAchievement(id);
    });
}

void GooglePlayGamesClient::UnlockAchievements(const std::vector<std::string>& idList) {
    if (!IsSiginedIn())
        return AfterSignIn(Callback<>(this, [this, idList] { UnlockAchievements(idList); }));
    // Each id loads the achievements for itself, so one failure doesn't stop the others.
    for (const auto& id : idList)
        UnlockAchievement(id);
}

void GooglePlayGamesClient::SubmitScore(const std::string& leaderboardId, std::int64_t score) {
    platform_->SubmitScore(leaderboardId, score);
}

void GooglePlayGamesClient::ShowLeaderboards() {
    platform_->Show(GamesPlatform::Screen::Leaderboards);
}

void GooglePlayGamesClient::ShowAchievements() {
    if (!IsSiginedIn())
        return AfterSignIn(Callback<>(this, &GooglePlayGamesClient::ShowAchievements));
    platform_->Show(GamesPlatform::Screen::Achievements);
}

}  // namespace GooglePlayGamesService

namespace Norwend::Zoz {

using namespace GooglePlayGamesService;

STORED_MEMBERS(PlayGameAchievements::AchievementContent, unlockingPoint, key)

static std::unique_ptr<IPlayGamesClient> MakeClient() {
    const std::string& address = Deployment::Current().gamesServer;
    if (address.empty())
        return std::make_unique<EmptyClient>();
    return std::make_unique<GooglePlayGamesClient>(std::make_unique<GamesServer>(address));
}
IPlayGamesClient& PlayGamesService::GetInstance() {
    static auto& client = Instances::Slot<std::unique_ptr<IPlayGamesClient>>();
    if (!client)
        client = MakeClient();
    return *client;
}

const PlayGameAchievements& PlayGameAchievements::Instance() {
    static const PlayGameAchievements setting([] {
        const auto file = std::dynamic_pointer_cast<TextAsset>(Assets::Load("Settings/Achievements.json"));
        return file ? file->bytes : "";
    }());
    return setting;
}

PlayGameAchievements::PlayGameAchievements(const std::string& json)
    : achievements_(StoredJson::ReadOrEmpty<decltype(achievements_)>(json)) {}

std::vector<std::string> PlayGameAchievements::CompletedKeys() const {
    std::vector<std::string> keys;
    // With "5000" holding a content of unlockingPoint 10 and key "abc", "abc" is added once
    // achievement 5000 is completed at 10. The numbers are text here, so "10000" comes before
    // "5000".
    for (const auto& [index, contents] : achievements_)
        for (const auto& content : contents)
            if (Models::AchievementModel::Get().IsCompletedAchievement(std::strtoull(index.c_str(), nullptr, 10),
                                                                       content.unlockingPoint))
                keys.push_back(content.key);
    return keys;
}

}  // namespace Norwend::Zoz
