#pragma once
#include "core/NorwendBehaviour.h"
#include "ui/features/colosseum/ColosseumReplayEntry.h"

class Label;
class Sprite;
class UIColosseumTeamFormationList;

// One side of a recorded battle: who fought with which deck, and how it ended for him.
class UIColosseumReplaySide : public NorwendBehaviour {
public:
    void SetUp(const ColosseumReplayEntry::Side& side, std::uint32_t result, const Callback<int>& onClickSlot);

private:
    Bound<UIColosseumTeamFormationList> TeamFormationList{"TeamFormationList"};
    Bound<Label> PlayerNameLabel{"PlayerNameLabel"}, GuildNameLabel{"GuildNameLabel"}, ResultLabel{"ResultLabel"};
    Bound<Sprite> BgSprite{"BgSprite"};
    Setting<Color> winColor{"winColor", Color::White()}, loseColor{"loseColor", Color::White()},
        drawColor{"drawColor", Color::White()};
};

// A recorded battle, and what can be done with it: play, fetch, share or like it.
class UIColosseumReplayMenuCell : public NorwendBehaviour {
public:
    void SetData(const ColosseumReplayEntry& entry, ReplayMenuType type);
    void ResetButtons();

    // Plays what is on this device, or tells why not.
    static void PlayReplay(const std::string& fileName, std::uint32_t colosseumType, std::uint64_t date);
    Callback<std::uint32_t> onClickShareWithGuild;                      // with its id
    Callback<const ColosseumReplayEntry::Side&, int> onClickCharacter;  // a place of a deck

private:
    bool IsOfThisSeason() const;
    void OnClickReplayStart();
    void OnClickShare();
    void OnClickAlreadyShared();
    void OnClickDownload();
    void OnClickCool();

    Bound<UIColosseumReplaySide> leftTeamFormation{"leftTeamFormation"}, rightTeamFormation{"rightTeamFormation"};
    Bound<SceneObject> shareButton{"shareButton"}, alreadySharedButton{"alreadySharedButton"},
        downloadButton{"downloadButton"}, playButton{"playButton"}, coolButton{"coolButton"}, cooledObj{"cooledObj"};
    Bound<Label> dateLabel{"dateLabel"}, coolCountLabel{"coolCountLabel"};
    using Me = UIColosseumReplayMenuCell;
    Handler onClickPlay_{"OnClickReplayStart", this, &Me::OnClickReplayStart},
        onClickShare_{"OnClickShare", this, &Me::OnClickShare},
        onClickShared_{"OnClickAlreadyShared", this, &Me::OnClickAlreadyShared},
        onClickDownload_{"OnClickDownload", this, &Me::OnClickDownload},
        onClickCool_{"OnClickCool", this, &Me::OnClickCool};
    ColosseumReplayEntry entry_;
    ReplayMenuType type_ = ReplayMenuType::MineHistory;
};
