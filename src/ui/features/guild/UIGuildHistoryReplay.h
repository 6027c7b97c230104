#pragma once
#include "core/NorwendBehaviour.h"
#include "models/guild/GuildHistoryInfo.h"

class Label;
class UIIcon;
class UIItemDataIcon;

// One side of a duel that the guild's history tells of.
class UIGuildHistoryDuelist : public NorwendBehaviour {
public:
    enum Result : std::uint32_t { Unknown, Win, Lose, Draw };  // those of enum_colosseum_result_state
    void Show(const Norwend::Models::GuildHistoryInfo::ReplayTeamData& team, std::uint32_t result);
    void Show(const Norwend::Models::GuildHistoryInfo::ShareReplayTeamData& team, std::uint32_t result);

private:
    void ShowResult(std::uint32_t result);
    Bound<UIItemDataIcon> leaderIcon{"leaderIcon"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Bound<Label> nameLabel{"nameLabel"}, guildLabel{"guildLabel"}, resultLabel{"resultLabel"};
    Setting<Color> winColor{"winColor", Color::White()}, loseColor{"loseColor", Color::White()},
        drawColor{"drawColor", Color::White()};
};

// A recorded duel in the guild's history, with what can be done with it.
class UIGuildHistoryReplay : public NorwendBehaviour {
public:
    void Show(const Norwend::Models::GuildHistoryInfo::ReplayData& replay);       // of two members
    void Show(const Norwend::Models::GuildHistoryInfo::ShareReplayData& replay);  // that a member has shared

private:
    void Begin(std::vector<std::string> fileNames, std::uint32_t historyId);
    void OnShown() override;
    void OnFrame() override;
    void ShowButtons(const std::string& found);
    void ShowLike();
    void OnClickReplayStart();
    void OnClickDownload();
    void OnClickShare();
    void OnClickAlreadyShared();
    void OnClickCool();

    Bound<UIGuildHistoryDuelist> left{"left"}, right{"right"};
    Bound<SceneObject> shareButton{"shareButton"}, alreadySharedButton{"alreadySharedButton"},
        downloadButton{"downloadButton"}, playButton{"playButton"}, coolButton{"coolButton"}, cooledObj{"cooledObj"};
    using Me = UIGuildHistoryReplay;
    Handler onClickPlay_{"OnClickReplayStart", this, &Me::OnClickReplayStart},
        onClickDownload_{"OnClickDownload", this, &Me::OnClickDownload},
        onClickShare_{"OnClickShare", this, &Me::OnClickShare},
        onClickShared_{"OnClickAlreadyShared", this, &Me::OnClickAlreadyShared},
        onClickCool_{"OnClickCool", this, &Me::OnClickCool};

    std::vector<std::string> fileNames_;  // the same duel as its players have recorded it
    std::string fileName_;                // the one that is played
    std::uint32_t historyId_ = 0, type_ = 0;
    bool isMine_ = false;
    bool canBeLiked_ = false;  // while its season runs
    bool isSearched_ = true, isSharing_ = false;
};
