#pragma once
#include "protocol/Forward.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowBase.h"

class PopupList;
class UIEnigmaHistoryLog;
class UIEnigmaHistoryMap;

// What has happened in an Enigma, over its map: entry by entry, one after the other by itself, or only what one player
// has done.
class UIEnigmaTopHistory : public WindowBase {
public:
    void Setup(std::uint32_t enigmaCode);

private:
    using History = Norwend::Network::mission_protocol::enigma_history_struct;
    enum AutoPlayState { Play, Stop, Continue };  // what the player can do about it

    void OnShown() override;
    void OnHidden() override;
    void UpdateHistory(const History& history);
    template <class F>
    void Step(F request);
    void ListAccounts();
    void OnShowAccountChanged();

    void AutoPlay(std::uint32_t startIndex);
    void EndAutoPlay(AutoPlayState next);
    void SetNextButtonState(AutoPlayState state);
    Routine ShowAllHistory();

    void OnClickAutoPlay() { AutoPlay(OldestHistoryIndex); }
    void OnClickStopAutoPlay() { EndAutoPlay(Continue); }
    void OnClickAutoPlayContinue() { AutoPlay(showIndex); }
    void OnClickLatestHistory();
    void OnClickOldestHistory();
    void OnClickNextHistory();
    void OnClickPrevHistory();
    void OnClickClose() { Close(); }

    Bound<UIEnigmaHistoryMap> historyMap{"historyMap"};
    Bound<UIEnigmaHistoryLog> historyLog{"historyLog"};
    Bound<PopupList> accountList{"accountList"};
    BoundList<SceneObject> autoPlayButtons{"autoPlayButtons", 3};  // by AutoPlayState
    using Me = UIEnigmaTopHistory;
    Handler onShowAccountChanged_{"OnShowAccountChanged", this, &Me::OnShowAccountChanged},
        onClickAutoPlay_{"OnClickAutoPlay", this, &Me::OnClickAutoPlay},
        onClickStopAutoPlay_{"OnClickStopAutoPlay", this, &Me::OnClickStopAutoPlay},
        onClickAutoPlayContinue_{"OnClickAutoPlayContinue", this, &Me::OnClickAutoPlayContinue},
        onClickLatestHistory_{"OnClickLatestHistory", this, &Me::OnClickLatestHistory},
        onClickOldestHistory_{"OnClickOldestHistory", this, &Me::OnClickOldestHistory},
        onClickNextHistory_{"OnClickNextHistory", this, &Me::OnClickNextHistory},
        onClickPrevHistory_{"OnClickPrevHistory", this, &Me::OnClickPrevHistory};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    static constexpr std::uint32_t OldestHistoryIndex = 1;
    std::uint32_t showEnigmaCode = 0, showIndex = 0, showAccountId = 0;  // account 0: all
    bool isUpdatedHistory = false;                                       // since the last step
    RoutineHandle autoPlayRoutine;
    CommunicationWaiting::Hold waiting_;
};
