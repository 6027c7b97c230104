#pragma once
#include <optional>

#include "masterdata/Rows.h"
#include "models/Answer.h"
#include "models/Model.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// The enhancement of characters by their anima: a facility opens the checkpoints of a board one after the other, and
// each of them brings a passive skill that the player has chosen. What is open stands in the character.
// What opens windows stands in ui/features/anima/AnimaModelWindows.cpp.
class AnimaEnhanceModel : public Model<AnimaEnhanceModel> {
public:
    using Character = Shared<CharacterInventoryInfo>;
    using Checkpoint = NorwendData::AnimaEnhanceData;
    using Effect = NorwendData::PassiveSkillData;

    enum class OpenCheckPointError {
        BeforeNotOpened,
        CharacterLevelTooLow,
        CharacterRarityTooLow,
        CharacterLimitBreakNotEnough,
        FacilityLevelTooLow,
        CheckpointNotEnough,
        NotEnoughAnima,
        NotEnoughGold,
        NoError
    };
    enum class ResultType { Opened, Changed };

    // ---- What keeps a checkpoint shut, or one of several that are opened together
    static OpenCheckPointError GetOpenCheckPointError(const CharacterInventoryInfo& character,
                                                      const Checkpoint& checkpoint);
    static OpenCheckPointError GetOpenCheckPointError(const CharacterInventoryInfo& character,
                                                      const Zoz::Rows<Checkpoint>& checkpoints);
    // Empty when nothing does.
    static std::string GetOpenCheckPointErrorMessage(const CharacterInventoryInfo& character,
                                                     const Checkpoint& checkpoint);
    static std::string GetOpenCheckPointErrorMessage(const CharacterInventoryInfo& character,
                                                     const Zoz::Rows<Checkpoint>& checkpoints);

    // The skill of an open checkpoint; none while it is closed.
    static std::optional<std::uint32_t> FindOpened(const CharacterInventoryInfo& character,
                                                   std::uint32_t checkpointCode);

    // ---- Skills
    static std::uint32_t SumSkillSelectedCount(std::uint32_t passiveSkillCode, const CharacterInventoryInfo& character);
    static bool IsSkillEnhanceType(const Effect& effect);  // it makes another skill better
    static std::string GetAnimaEnhanceSkillName(Ptr<const CharacterInventoryInfo> character, Ptr<const Effect> effect);
    // What pays for another effect of an open checkpoint.
    static constexpr std::uint64_t kChangeEffectItem = 4'000'009'001;
    static Shared<StackItemInventoryInfo> GetChangeCheckPointEffectItemInventoryInfo();  // null when there is none
    static Ptr<const NorwendData::StackItem> GetChangeCheckPointEffectItemData();

    // ---- Windows. Without the facility the player is told that it is missing.
    static bool CheckAnimaEnhanceFacility();
    static void OpenAnimaEnhanceCharacterSelectWindow();
    static void OpenAnimaEnhanceWindow(const Character& character);
    static void OpenLookSkillUpgradeDiffWindow(const CharacterInventoryInfo& character, const Effect& effect);

    // ---- Requests. Whether they have worked stands in the records.
    using Opening = AnswerOf<const Network::mission_protocol::anima_enhance_result_struct&>;
    static Opening RequestOpenAnimaEnhanceCheckPoint(std::uint32_t characterSerial, std::uint32_t passiveSkillCode);
    static Opening RequestChangeCheckPointSkill(std::uint32_t characterSerial, std::uint32_t checkpointCode,
                                                std::uint32_t newPassiveSkillCode);
};

}  // namespace Norwend::Models
