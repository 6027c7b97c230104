#include "RaceCommands.h"

#include "direction/events/EventSceneSystem.h"
#include "masterdata/CharacterData.h"
#include "world/objects/EventCharacterData.h"

namespace EventScene {

std::vector<std::uint64_t> RaceOrder::Codes() const {
    std::vector<std::uint64_t> codes;
    for (const auto id : OrderByRankingIds) {
        const auto racer = CurrentSystem().GetCharaData(id);
        const auto row = racer ? racer->charaData() : nullptr;
        codes.push_back(row ? row->code : 0);
    }
    return codes;
}
void SetUpRaceRanking::OnEnable() {
    CurrentSystem().OnStartSetUpRaceRanking.Raise(PlayerRank, Codes());
}
void SetUpRaceResultRanking::OnEnable() {
    CurrentSystem().OnStartSetUpRaceResultRanking.Raise(PlayerRank, Codes());
}
void ChangePlayerRanking::OnEnable() {
    CurrentSystem().OnStartChangePlayerRanking.Raise(playerRank);
}

void DisplayRaceProgressBar::OnEnable() {
    CurrentSystem().OnStartDisplayProgressBar.Raise();
}
void DisplayRaceProgressBar::OnDisable() {
    CurrentSystem().OnEndDisplayProgressBar.Raise();
}
void DisplayRaceRanking::OnEnable() {
    CurrentSystem().OnStartDisplayRaceRanking.Raise();
}
void DisplayRaceRanking::OnDisable() {
    CurrentSystem().OnEndDisplayRaceRanking.Raise();
}
void DisplayRaceResultRanking::OnEnable() {
    CurrentSystem().OnStartDisplayRaceResult.Raise();
}
void DisplayRaceResultRanking::OnDisable() {
    CurrentSystem().OnEndDisplayRaceResult.Raise();
}
void DisplayRaceResultEffect::OnEnable() {
    CurrentSystem().OnStartDisplayRaceResultEffect.Raise(isWin);
}
void DisplayRaceResultEffect::OnDisable() {
    CurrentSystem().OnEndDisplayRaceResultEffect.Raise();
}

}  // namespace EventScene
