#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

namespace NorwendData {
enum class GENDER : std::int32_t;
enum class OBJECT_APPEARANCE_TYPE : std::int32_t;
struct CharacterData;
struct CostumeTableData;
struct FieldNpcData;
struct GimmickData;
struct ItemData;
struct MobData;
struct NorwendTableData;
struct PartCategoryDisplaySettingData;
struct PersonTableData;
}  // namespace NorwendData

// What characters look like, worked out of their records: pure data, from which CharacterModels makes the models.
namespace Norwend::Zoz {

// The digits of a character's model code.
struct CharacterModelCode {
    std::uint32_t code = 0;
    std::uint32_t Type() const { return code / 1'000'000; }
    std::uint32_t Category() const { return code / 100 % 10'000; }
    std::uint32_t Variation() const { return code % 100; }
};

// The digits of the model code of a Norwend, its parts and its facilities.
struct NorwendModelCode {
    std::uint32_t code = 0;
    std::uint32_t Type() const { return code / 10'000'000; }
    std::uint32_t Category() const { return code / 100'000 % 100; }
    std::uint32_t Id() const { return code / 100 % 1'000; }
    std::uint32_t Variation() const { return code % 100; }
};

// Some weapons are so large that the other hand stays empty. `avatar` and `weapons` as in PlayerModelData.
struct HiddenWeapons {
    HiddenWeapons(const std::vector<std::uint64_t>& avatar, const std::vector<std::uint64_t>& weapons);
    bool left = false, right = false;
};

// A player-like character: an avatar that is put together from parts, or a full body of a fixed shape.
struct PlayerModelData {
    using Codes = std::vector<std::uint64_t>;

    std::uint32_t fullBody = 0;  // 0: an avatar
    std::uint32_t body = 0, bodyvariation = 0;
    std::int32_t face = 1, hairstyle = 1;       // below 0: none
    std::int32_t cap = 0, commonAccessory = 0;  // 0: none
    std::uint32_t haircolor = 0;
    std::optional<std::uint32_t> eyeColor{};
    std::uint32_t weaponRight = 0, weaponLeft = 0;  // 0: an empty hand
    bool dramaShowsRightModel = false, dramaShowsLeftModel = false;
    NorwendData::GENDER gender{};
    std::int32_t species = 0;
    Ptr<const NorwendData::PartCategoryDisplaySettingData> partCategoryDisplaySetting{};
    std::uint32_t personCode = 0, motionType = 0;
    std::uint64_t overrideCostumeCode = 0;    // that it wears over all
    std::uint64_t FacePatternPersonCode = 0;  // whose expressions its face has: a person's or a costume's
    float modelScale = 1;

    // From a character and what it wears. `avatar` is an avatar array of the server or empty, `weapons` the items in
    // its two hands, which count where the avatar has none; a costume is put on over all of it.
    void SetCharacterDataFromEditor(const NorwendData::CharacterData& character, bool isBattle, const Codes& avatar,
                                    std::uint64_t costumeCode = 0, std::uint32_t convertGroupCode = 0,
                                    const Codes& weapons = {}, bool forcedVisibleCap = false);
    // The same from a record of the server: the row of the code's gender, and the worn items.
    void SetPlayerInfo(std::uint64_t characterCode, bool isBattle, const Codes& avatar,
                       const std::vector<Network::mission_protocol::equip_item_struct>& equipment);
    // Somebody in a battle, who may be given another look there.
    void SetPlayerInfo(const Network::mission_protocol::battle_characterinformation_struct& info);
    bool isFieldAvator = false;  // set before: it may wear the look of a character that nobody can get

    // For a cutscene, whose author chooses a costume for those who own it, or the character.
    enum class eCreationConditions { Always, CharacterHave, InTheBag, CharacterHaveAndInTheBag, Never };
    struct CutsceneCostume {
        std::string type = "None";  // of the table of costume types; "None": the code
        std::uint64_t code = 0;
        eCreationConditions creationConditions{};
        bool isShownWithout = true;  // in its usual clothes, if there is no such costume
    };
    void SetCharacterDataFromCutscene(const NorwendData::CharacterData& character, bool isBattle, const Codes& avatar,
                                      const CutsceneCostume& costume, const Codes& weapons);
    bool satisfyMakeCondition = true;           // false: the model isn't made at all
    std::uint32_t overrideCutsceneModelId = 0;  // the body that its costume has there

    void SetHideWeapons();  // but those that stories show
    void SetHideWeapons(bool left, bool right);

    bool IsFullBodyModel() const { return fullBody != 0; }
    std::uint32_t GetBody() const { return IsFullBodyModel() ? fullBody : body; }
    std::uint32_t ModelType() const;
    std::uint32_t ModelCategory() const { return CharacterModelCode{fullBody}.Category(); }
    std::uint32_t Variation() const { return CharacterModelCode{fullBody}.Variation(); }

private:
    void SetPerson(const NorwendData::PersonTableData& person);
    void SetBody(std::uint32_t model, std::uint32_t variation);
    void AvatarDataReflect(std::uint64_t code);
    void AvatarReflect(std::uint64_t code);
    void EquippedReflect(std::uint64_t code);
    bool CostumeReflect(std::uint64_t code);
    void RarityCostumeReflect(std::uint64_t code);
    void StyleFixReflect(bool isHeadHidden, bool isAccessoryHidden);

    bool useBattleModel_ = false;
};

// An NPC or a mob. Who stands for a character that the player owns looks like that one does now.
struct BuildModelData {
    explicit BuildModelData(const NorwendData::FieldNpcData& row, bool isFromCutScene = false);
    explicit BuildModelData(const NorwendData::MobData& row);
    explicit BuildModelData(const NorwendData::GimmickData& row);
    // A monster of the field, as it is seen from there. What nobody sees has no body.
    BuildModelData(const NorwendData::FieldNpcData& row, NorwendData::OBJECT_APPEARANCE_TYPE appearanceType);
    void DramaSetup();  // puts away the weapons that stories don't show

    CharacterModelCode body;
    std::uint32_t bodyVariation = 0, partIndex = 0, motionType = 0, personCode = 0;
    std::uint32_t faceIndex = 1, hairIndex = 1, cap = 0, accessory = 0;
    std::uint32_t weaponRight = 0, weaponLeft = 0;
    bool dramaShowsRightModel = false, dramaShowsLeftModel = false;
    Ptr<const NorwendData::PartCategoryDisplaySettingData> partCategoryDisplaySetting{};
    std::uint32_t fieldNpcEffectCode = 0;  // what adorns it; 0: nothing
    float modelScale = 1;
    bool isThing = false;

private:
    enum class Likeness { Own, OfPlayers, Converted };  // whether it looks as the player's character does now
    void SetPerson(Ptr<const NorwendData::PersonTableData> person, Likeness likeness);
    void TakeFromInventory(const NorwendData::PersonTableData& person, bool isFromCutScene);
};

struct NorwendModelData {
    static constexpr std::uint32_t NorwendBaseModelId = 3000100101, NorwendEyeModelId = 3001000101;
    // Without a row it has the default body. The battle between Norwends has bases of its own, one for each role.
    explicit NorwendModelData(Ptr<const NorwendData::NorwendTableData> row,
                              std::uint32_t baseModelId = NorwendBaseModelId);
    NorwendModelCode base{NorwendBaseModelId}, body, eye{NorwendEyeModelId};
};

}  // namespace Norwend::Zoz
