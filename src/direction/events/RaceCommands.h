#pragma once
#include <vector>

#include "direction/events/EventSceneCommandBase.h"

// A race in a scene: its menu shows who is where.
namespace EventScene {

class RaceOrder : public EventSceneCommandBase {
public:
    std::int32_t PlayerRank = 0;
    std::vector<std::uint32_t> OrderByRankingIds;  // characters of the scene, the first one first

protected:
    std::vector<std::uint64_t> Codes() const;
};
class SetUpRaceRanking : public RaceOrder {
    void OnEnable() override;
};
class SetUpRaceResultRanking : public RaceOrder {
    void OnEnable() override;
};

class ChangePlayerRanking : public EventSceneCommandBase {
public:
    std::int32_t playerRank = 0;

private:
    void OnEnable() override;
};

class DisplayRaceProgressBar : public EventSceneCommandBase {
    void OnEnable() override;
    void OnDisable() override;
};
class DisplayRaceRanking : public EventSceneCommandBase {
    void OnEnable() override;
    void OnDisable() override;
};
class DisplayRaceResultRanking : public EventSceneCommandBase {
    void OnEnable() override;
    void OnDisable() override;
};
class DisplayRaceResultEffect : public EventSceneCommandBase {
public:
    bool isWin = false;

private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace EventScene
