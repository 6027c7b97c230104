/*
 * Declares the moving ranking of a running race and the still list of its result. The ranking
 * holds the player's rank and the queue of requests, while a cell knows only its racer and the
 * state of its own move. The two meet in StartMoveCell and in the callback that a cell gives back
 * when it has come to rest.
 */
#pragma once
#include <deque>
#include <vector>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Tween;
class UIItemDataIcon;

// A place in a race. Who overtakes leaves upwards and comes in with a light, who falls back with a shadow.
class UIEventRaceRankingCell : public NorwendBehaviour {
public:
    void SetUp(std::uint64_t charaCode, bool isPlayer);
    // isRankUp is the way the present racer leaves; nextCharaCode and isDisplayPlayer describe the
    // one who comes in.
    void StartMoveCell(bool isRankUp, bool isDisplayPlayer, std::uint64_t nextCharaCode,
                       const Callback<>& onFinishedMoveCell);
    bool IsMove() const { return isMove; }
    std::uint64_t GetCurrentCharaCode() const { return charaCode_; }

private:
    void Reset();
    void ShowCharacter(std::uint64_t charaCode);
    void OnForwardTweenFinished();
    void OnReverseTweenFinished();

    // The first pair takes a racer out, the second brings the next one in, and the last two mark
    // the arrival.
    Bound<Tween> rankUpTween{"rankUpTween", Absent}, rankDownTween{"rankDownTween", Absent},
        returnRankUpTween{"returnRankUpTween", Absent}, returnRankDownTween{"returnRankDownTween", Absent},
        lightTween{"lightTween", Absent}, shadowTween{"shadowTween", Absent};
    Bound<SceneObject> playerFlame{"playerFlame"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Handler onForwardTweenFinished_{"OnForwardTweenFinished", this, &UIEventRaceRankingCell::OnForwardTweenFinished,
                                    Absent};
    Handler onReverseTweenFinished_{"OnReverseTweenFinished", this, &UIEventRaceRankingCell::OnReverseTweenFinished,
                                    Absent};
    std::uint64_t charaCode_ = 0, nextCharaCode = 0;
    // isRankUp turns round halfway through a move; isMove stays set until the return has ended.
    bool isRankUp = false, isDisplayPlayer = false, isMove = false;
    Callback<> onFinishedMoveCell_;
};

// Who is where while a race goes on. The player moves by one place at a time, one change after the other.
class UIEventRaceRanking : public NorwendBehaviour {
public:
    void SetUp(int playerRank, const std::vector<std::uint64_t>& orderByRankingCodes);
    // Only queues the rank. It is checked when its turn comes, against the places filled by then.
    void ChangePlayerRankRequest(int rank) { changePlayerRanksQueue.push_back(rank); }
    // Already counts the step that is under way, as the rank changes when the cells start.
    int PlayerRank() const { return playerRank; }

private:
    void OnFrame() override;
    void ChangePlayerRank();
    void MoveCell();
    void OnFinishedMoveCell();
    bool IsPlayerRankUp() const { return nextRank < playerRank; }
    std::vector<UIEventRaceRankingCell*> Cells() const;
    int RacerCount() const;

    Bound<SceneObject> rankingCellsParent{"rankingCellsParent"};
    int playerRank = 1, nextRank = 1;  // from 1
    bool isChangingRank = false;
    // The pair of the running step, kept so that the end of both can be awaited.
    Ref<UIEventRaceRankingCell> currentPlayerCell, nextPlayerCell;
    std::deque<int> changePlayerRanksQueue;
};

class UIEventRaceResultRankingCell : public NorwendBehaviour {
public:
    void SetUp(std::uint64_t charaCode, bool isPlayer);

private:
    Bound<SceneObject> playerFlame{"playerFlame"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
};

// How it has ended.
class UIEventRaceResultRanking : public NorwendBehaviour {
public:
    void SetUp(int playerRank, const std::vector<std::uint64_t>& orderByRankingCodes);

private:
    Bound<SceneObject> resultCellsParent{"resultCellsParent"};
};
