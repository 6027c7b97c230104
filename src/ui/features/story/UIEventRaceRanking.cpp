/*
 * Shows the order of a race and moves the player through it place by place. SetUp fills the cells,
 * then OnFrame takes one queued rank and ChangePlayerRank starts a swap of two neighbouring cells.
 * Each cell plays its leaving tween, changes its racer, plays the return tween and reports back;
 * when both rest, the next step or request follows. The result list is filled by its SetUp and has
 * no motion.
 */
#include "UIEventRaceRanking.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Tween.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::CharacterTableHelper;

COMPONENT(UIEventRaceRankingCell);
COMPONENT(UIEventRaceRanking);
COMPONENT(UIEventRaceResultRankingCell);
COMPONENT(UIEventRaceResultRanking);

static void ShowRacer(UIItemDataIcon& icon, std::uint64_t charaCode) {
    if (const auto row = CharacterTableHelper::GetCharacterData(charaCode))
        icon.Setup(*row);
    else
        icon.Clear();
}

// ---- One place

static void PlayFromStart(Tween* tween) {
    if (!tween)
        return;
    tween->SetFactor(0);
    tween->PlayForward();
}
// Puts a tween at a fixed point and switches it off, so a half-played one can't go on moving the
// cell.
static void Rest(Tween* tween, float factor) {
    if (!tween)
        return;
    tween->Sample(factor, false);
    tween->SetEnabled(false);
}

// Leaving tweens rest at their start and return tweens at their end, the two points where the cell
// stands in its place. It clears isMove too, so a caller in the middle of a move sets it again
// afterwards.
void UIEventRaceRankingCell::Reset() {
    isMove = false;
    for (const auto* leaving : {&rankUpTween, &rankDownTween})
        Rest(leaving->Get(), 0);
    for (const auto* coming : {&returnRankUpTween, &returnRankDownTween})
        Rest(coming->Get(), 1);
    for (const auto* mark : {&lightTween, &shadowTween})
        if (*mark)
            (*mark)->GetObject().SetActive(false);
}
void UIEventRaceRankingCell::ShowCharacter(std::uint64_t charaCode) {
    charaCode_ = charaCode;
    ShowRacer(*characterIcon, charaCode);
}
void UIEventRaceRankingCell::SetUp(std::uint64_t charaCode, bool isPlayer) {
    Reset();
    ShowCharacter(charaCode);
    playerFlame->SetActive(isPlayer);
}

void UIEventRaceRankingCell::StartMoveCell(bool isUp, bool displaysPlayer, std::uint64_t nextCode,
                                           const Callback<>& onFinishedMoveCell) {
    Reset();
    isRankUp = isUp;
    isDisplayPlayer = displaysPlayer;
    nextCharaCode = nextCode;
    onFinishedMoveCell_ = onFinishedMoveCell;
    isMove = true;
    auto* leaving = (isRankUp ? rankUpTween : rankDownTween).Get();
    PlayFromStart(leaving);
    if (!leaving)
        OnForwardTweenFinished();
}

// The other racer comes in where this one has left.
void UIEventRaceRankingCell::OnForwardTweenFinished() {
    if (!isMove)
        return;
    Reset();
    isMove = true;
    // Code 0 keeps the racer that is shown.
    if (const auto code = std::exchange(nextCharaCode, 0))
        ShowCharacter(code);
    // Who comes in moves against the one who left: if the player left upwards, the overtaken racer
    // comes in downwards with the shadow.
    isRankUp = !isRankUp;
    playerFlame->SetActive(isDisplayPlayer);
    if (auto* mark = (isRankUp ? lightTween : shadowTween).Get()) {
        mark->GetObject().SetActive(true);
        PlayFromStart(mark);
    }
    auto* coming = (isRankUp ? returnRankUpTween : returnRankDownTween).Get();
    PlayFromStart(coming);
    if (!coming)
        OnReverseTweenFinished();
}
void UIEventRaceRankingCell::OnReverseTweenFinished() {
    // Cleared before the report, as OnFinishedMoveCell asks both cells for IsMove and may start
    // the next move on this very cell.
    if (std::exchange(isMove, false))
        CallOnce(onFinishedMoveCell_);
}

// ---- All places

std::vector<UIEventRaceRankingCell*> UIEventRaceRanking::Cells() const {
    return rankingCellsParent->FindAllBelow<UIEventRaceRankingCell>(true);
}
int UIEventRaceRanking::RacerCount() const {
    const auto cells = Cells();
    // SetUp activates one cell for each code it can place: with 8 cells and 5 codes the last rank
    // is 5.
    return static_cast<int>(
        std::count_if(cells.begin(), cells.end(), [](const auto* cell) { return cell->GetObject().IsActive(); }));
}

void UIEventRaceRanking::SetUp(int rank, const std::vector<std::uint64_t>& orderByRankingCodes) {
    playerRank = nextRank = rank;
    isChangingRank = false;
    changePlayerRanksQueue.clear();
    std::size_t place = 0;
    for (auto* cell : Cells()) {
        const bool isThere = place < orderByRankingCodes.size();
        cell->GetObject().SetActive(isThere);
        if (isThere)
            cell->SetUp(orderByRankingCodes[place], static_cast<int>(place) + 1 == rank);
        ++place;
    }
}

void UIEventRaceRanking::OnFrame() {
    if (isChangingRank || changePlayerRanksQueue.empty())
        return;
    isChangingRank = true;
    nextRank = changePlayerRanksQueue.front();
    changePlayerRanksQueue.pop_front();
    ChangePlayerRank();
}

void UIEventRaceRanking::ChangePlayerRank() {
    const auto isPlace = [last = RacerCount()](int rank) { return rank >= 1 && rank <= last; };
    // A rank that is already held or lies outside the places is given up; freeing the flag lets
    // OnFrame take the next request.
    if (playerRank == nextRank || !isPlace(playerRank) || !isPlace(nextRank)) {
        nextRank = playerRank;
        isChangingRank = false;
        return;
    }
    const bool isUp = IsPlayerRankUp();
    MoveCell();
    // Comes after MoveCell, which finds the two cells from the old rank.
    playerRank += isUp ? -1 : 1;
}

// Going from rank 4 to 2, the first step takes cells[3] and cells[2]. The player's cell leaves
// upwards and will show the other racer without the flame; the other leaves downwards and will
// show the player with it. Both codes are read before either cell starts.
void UIEventRaceRanking::MoveCell() {
    const auto cells = Cells();
    const bool isUp = IsPlayerRankUp();
    const auto place = static_cast<std::size_t>(playerRank - 1);
    currentPlayerCell = cells[place];
    nextPlayerCell = cells[isUp ? place - 1 : place + 1];
    const std::uint64_t player = currentPlayerCell->GetCurrentCharaCode(),
                        other = nextPlayerCell->GetCurrentCharaCode();
    const Callback<> done(this, &UIEventRaceRanking::OnFinishedMoveCell);
    currentPlayerCell->StartMoveCell(isUp, false, other, done);
    nextPlayerCell->StartMoveCell(!isUp, true, player, done);
}

// Both cells report here, and the first to end finds the other still moving. On the way from 4 to
// 2 the rank is then 3, so a second step starts before the flag is freed.
void UIEventRaceRanking::OnFinishedMoveCell() {
    if (currentPlayerCell->IsMove() || nextPlayerCell->IsMove())
        return;
    if (playerRank != nextRank)
        ChangePlayerRank();
    else
        isChangingRank = false;
}

// ---- The result

void UIEventRaceResultRankingCell::SetUp(std::uint64_t charaCode, bool isPlayer) {
    ShowRacer(*characterIcon, charaCode);
    playerFlame->SetActive(isPlayer);
}

void UIEventRaceResultRanking::SetUp(int playerRank, const std::vector<std::uint64_t>& orderByRankingCodes) {
    std::size_t place = 0;
    for (auto* cell : resultCellsParent->FindAllBelow<UIEventRaceResultRankingCell>(true)) {
        const bool isThere = place < orderByRankingCodes.size();
        cell->GetObject().SetActive(isThere);
        if (isThere)
            cell->SetUp(orderByRankingCodes[place], static_cast<int>(place) + 1 == playerRank);
        ++place;
    }
}
