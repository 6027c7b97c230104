#pragma once
#include <functional>
#include <optional>

#include "core/input/KeyInputTransfer.h"
#include "masterdata/Containers.h"
#include "models/quest/QuestModel.h"
#include "protocol/drama_struct.h"

namespace NorwendData {
struct QuestData;
struct QuestRewardData;
}  // namespace NorwendData

namespace Norwend::Zoz {

class FieldManager;
class FieldObjectData;

// The small things that the server tells of the field: stories that begin, gestures, chat, weather, where to go.
class FieldNotices : public Models::ServerListener {
public:
    explicit FieldNotices(FieldManager& field);

    // On the field's banner, once however often it is told.
    static void ShowMenuNotice(const char* textKey);
    static void RemoveMenuNotice(const char* textKey);

    static void SendAchievementCheckPlayIrregularDrama(std::int32_t dramaCode, std::int32_t dramaIndex);
    void ShowInformationWindow();  // after a lost battle, back in the field
    void OpenPlayerInformation(FieldObjectData& one);
    void RemoveKeyInputUIPriority();                            // a story has ended, or the area
    static void ExitSpecialArea(const Callback<>& onNoAction);  // asks whether the player wants to leave it

    // A window takes the answer about another player; empty: the field shows him again.
    using PlayerRecord = Network::mission_protocol::target_field_player_information_struct;
    void ChangeResponseFieldPlayerInformation(const Callback<std::uint32_t, const PlayerRecord&>& taker) {
        playerInformationTaker_ = taker;
    }
    Event<std::uint32_t> OnDramaFinished;  // its index
    Event<FieldObjectData&> OnActiveStatus;  // somebody has made a sign to another one

private:
    using Drama = Network::mission_protocol::drama_struct;
    using Point = Network::mission_protocol::vector3_struct;
    void OnRecvPlayDrama(const Drama& drama);
    void SendEndDrama(std::int32_t index);
    Routine TellWhenBrokenOff(std::uint32_t drama);
    void OnRecvEndDrama(std::uint32_t index);
    void OnRecvPlayTalk(std::uint32_t objectId, std::uint32_t talkIndex);
    void OnRecvEmotion(std::uint32_t objectId, std::uint32_t emotionCode, std::uint32_t subTargetObjectId);
    void OnRecvMotion(std::uint32_t objectId, std::uint32_t first, std::uint32_t second,
                      std::uint32_t subTargetObjectId);
    void OnRecvChat(const std::vector<Network::mission_protocol::chatmessagedata_struct>& lines);
    void OnRecvWisperError(std::uint32_t result, std::uint32_t toAccountId);
    void OnRecvShowMoveGuideObjectId(bool isShow, std::uint32_t objectId);
    void OnRecvShowMoveGuide(bool isShow, const Point& target);
    void OnRecvFieldUpdateInformation(const std::string& text);
    void OnGetFieldMaterial(std::uint32_t locationId, std::uint64_t materialCode,
                            const Network::mission_protocol::material_bonus_value_struct& count);
    void OnFailureGetFieldMaterial(std::uint32_t result, std::uint32_t locationId);
    void TellOverflow();  // there is no room for what he has got
    void OnEnigmaCharacterNotAvailable(std::uint32_t dummy);
    void OnShowInformationWindow(std::uint32_t type) { informationWindowShowType_ = type; }
    void OnResponseFieldPlayerInformation(std::uint32_t result, const PlayerRecord& player);
    void OnRecvChangeSpecialWeather(std::uint32_t code);
    void OnRecvCameraEffect(std::uint32_t effectCode);

    using QuestRewards = NorwendData::List<NorwendData::QuestRewardData>;
    void OpenQuestOrderWindow(const NorwendData::QuestData& quest, const QuestRewards& rewards);
    void OpenQuestClear(const NorwendData::QuestData& quest, const QuestRewards& rewards, bool ignoreWait,
                        const Models::QuestModel::Items& presents, const Models::QuestModel::ExtendRewards& extended);
    void OpenSmithingComplete(const std::vector<std::uint64_t>& equipment);  // item codes

    FieldManager& field_;
    std::optional<Drama> playingDrama_;
    RoutineHandle brokenOff_;
    KeyInputTransfer::BlockKeyInputPriorityInfo dramaKeys_{{FieldActionType::ScreenShot}};
    std::uint32_t informationWindowShowType_ = 0;  // an enum_information_window
    Callback<std::uint32_t, const PlayerRecord&> playerInformationTaker_;
};

}  // namespace Norwend::Zoz
