#pragma once
#include <optional>
#include <vector>

#include "core/WindowIndex.h"
#include "core/input/KeyInputTransfer.h"
#include "models/ServerListener.h"
#include "protocol/drama_struct.h"

namespace Norwend::Zoz {

class FieldManager;

// The talks that the server begins in the field, and those that follow a lost battle.
class FieldDramas : public Models::ServerListener {
public:
    using WindowIndex = Game::NewResources::WindowIndex;

    explicit FieldDramas(FieldManager& field);

    static void SkipTutorial();
    static void SendAchievementCheckPlayIrregularDrama(std::int32_t dramaCode, std::int32_t dramaIndex);
    // Which of the pages that may lead to the first duel have made room for the last talk, the lowest first.
    static std::vector<WindowIndex> Interrupted();
    void ShowInformationWindow();          // after a lost battle, back in the field
    void RemoveKeyInputUIPriority();       // a story has ended, or the area
    Event<std::uint32_t> OnDramaFinished;  // its index

private:
    using Drama = Network::mission_protocol::drama_struct;
    void OnRecvPlayDrama(const Drama& drama);
    Routine PlayOnceRead(Drama drama);
    void Play(const Drama& drama);
    void SendEndDrama(std::int32_t index);
    Routine Accompany(std::uint32_t drama);
    void ShowBoth() const;
    void OnRecvEndDrama(std::uint32_t index);
    void OnShowInformationWindow(std::uint32_t type) { informationWindowShowType_ = type; }

    FieldManager& field_;
    std::optional<Drama> playingDrama_;
    std::uint32_t played_ = 0;  // the last one's number
    std::vector<WindowIndex> interrupted_;
    RoutineHandle waiting_, accompanied_;
    KeyInputTransfer::BlockKeyInputPriorityInfo dramaKeys_{{FieldActionType::ScreenShot}};
    std::uint32_t informationWindowShowType_ = 0;  // an enum_information_window
};

}  // namespace Norwend::Zoz
