#pragma once
#include "models/ServerListener.h"

namespace Norwend::Zoz {

class FieldManager;
class FieldObjectData;

// What others in the field do and say, and who they are.
class FieldPeople : public Models::ServerListener {
public:
    explicit FieldPeople(FieldManager& field);
    void OpenPlayerInformation(FieldObjectData& one);

    // Who takes the answer about another player as long as he lives; then the field shows him again.
    using PlayerRecord = Network::mission_protocol::target_field_player_information_struct;
    using Taker = Func<void, std::uint32_t, const PlayerRecord&>;
    void ChangeResponseFieldPlayerInformation(const Taker& taker) { playerInformationTaker_ = taker; }
    Event<FieldObjectData&> OnActiveStatus;  // somebody has made a sign to another one

private:
    void OnRecvPlayTalk(std::uint32_t objectId, std::uint32_t talkIndex);
    void OnRecvEmotion(std::uint32_t objectId, std::uint32_t emotionCode, std::uint32_t subTargetObjectId);
    void OnRecvMotion(std::uint32_t objectId, std::uint32_t first, std::uint32_t second);
    void OnRecvChat(const std::vector<Network::mission_protocol::chatmessagedata_struct>& lines);
    void OnRecvWisperError(std::uint32_t result, std::uint32_t toAccountId);
    void OnResponseFieldPlayerInformation(std::uint32_t result, const PlayerRecord& player);

    FieldManager& field_;
    Taker playerInformationTaker_;
};

}  // namespace Norwend::Zoz
