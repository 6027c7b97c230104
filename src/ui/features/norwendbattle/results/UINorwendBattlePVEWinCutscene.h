#pragma once
#include "engine/Callback.h"
#include "protocol/norwendbattle_team_member_result_struct.h"
#include "ui/windows/WindowBase.h"

class NorwendBattleFieldCharacterNorwend;

// A boss has fallen: the camera flies about it, and those who have done most line up before it.
class UINorwendBattlePVEWinCutscene : public WindowBase {
public:
    using Members = std::vector<Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct>;
    void Setup(const Members& memberscores, const Callback<>& onFinished);

private:
    bool PlaceBoss();  // and puts away all others; false where there is none
    void ChooseLineup(const Members& memberscores);
    void OnFrame() override;
    void ShowAt(float part);  // of the flight
    struct Ending {
        Vector3 middle;  // of the winners, from the boss
        float away;      // parts of the way from there to the end of the path
    };
    Ending EndingFor(Vector3 eye) const;
    void Lineup();
    void FinishCutscene();
    void OnClickSkip();

    // From the boss, in metres.
    Setting<std::vector<Vector3>> cameraPath{"cameraPath"}, norwendLineupPositions{"norwendLineupPositions"};
    Setting<float> cameraPathTime{"cameraPathTime", 8}, norwendLineupTime{"norwendLineupTime", 4};
    BackHandler onSkip_{"OnClickSkip", this, &UINorwendBattlePVEWinCutscene::OnClickSkip};

    Callback<> onFinished_;
    Vector3 bossPosition;
    std::vector<Ref<NorwendBattleFieldCharacterNorwend>> lineupNorwends;
    float timeElapsed = 0;
    bool hasFinished = true, isLinedUp_ = false;
};
