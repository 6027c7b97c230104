/*
 * Works out model numbers, faces, weapons and scale from table rows, worn item codes and the
 * player's inventory. PlayerModelData is filled in layers, each writing over the one before: the
 * person, the battle body, the avatar's items, a costume, a cutscene body, the style fix and at
 * last what is hidden. The cutscene and server entry points only prepare the input and then go
 * through SetCharacterDataFromEditor. BuildModelData starts from SetPerson in most cases, and a
 * field NPC may then take over what the player's own character wears. HiddenWeapons serves both,
 * so that large weapons empty the other hand.
 */
#include "CharacterModelData.h"

#include <algorithm>

#include "core/NetworkManager.h"
#include "masterdata/AVATAR_PART.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EQUIPPED_POSITION.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/FishRodTableData.h"
#include "masterdata/GENDER.h"
#include "masterdata/GimmickData.h"
#include "masterdata/HIDE_EQUIP_SLOT.h"
#include "masterdata/ItemData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/PremiumEquipmentData.h"
#include "masterdata/StyleFixTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/equip_item_struct.h"

namespace Norwend::Zoz {

using NorwendData::EQUIPPED_POSITION;
using NorwendData::HIDE_EQUIP_SLOT;
using Index = Network::mission_protocol::enum_avatar_index;
using Token = Network::mission_protocol::enum_item_code_token;

// A scale of 0 or below counts as not set and becomes 1, so that the model doesn't vanish or turn
// inside out.
static float ScaleOf(const NorwendData::PersonTableData& person) {
    return person.modelScale > 0 ? person.modelScale : 1;
}

// ---- Characters of players

HiddenWeapons::HiddenWeapons(const std::vector<std::uint64_t>& avatar, const std::vector<std::uint64_t>& weapons) {
    // Slot 0 is the right hand and slot 1 the left. The item of the avatar decides, and the weapon
    // really held only where the avatar names no equipment.
    for (std::size_t slot = 0; slot < 2; ++slot) {
        const std::size_t index = static_cast<std::size_t>(Index::slot1) + slot;
        auto equipment = index < avatar.size() ? ItemTableHelper::GetEquipment(avatar[index]) : nullptr;
        if (!equipment && slot < weapons.size())
            equipment = ItemTableHelper::GetEquipment(weapons[slot]);
        // Either item can empty either hand, so the results of both slots are joined: an item in
        // slot 0 marked SUB hides the left one, whatever slot 1 holds.
        left |= equipment && equipment->hideForceSlot == HIDE_EQUIP_SLOT::SUB;
        right |= equipment && equipment->hideForceSlot == HIDE_EQUIP_SLOT::MAIN;
    }
}

// A full body has its type in its code, so 101002503 gives 101. An avatar gets it from species and
// gender: species 1 with gender 2 gives 2, species 2 with gender 1 gives 11.
std::uint32_t PlayerModelData::ModelType() const {
    return IsFullBodyModel() ? CharacterModelCode{fullBody}.Type()
                             : static_cast<std::uint32_t>(static_cast<std::int32_t>(gender) + species * 10 - 10);
}

void PlayerModelData::SetHideWeapons() {
    SetHideWeapons(!dramaShowsLeftModel, !dramaShowsRightModel);
}
// True empties a hand, while false leaves it alone and doesn't bring back a weapon that was put
// away.
void PlayerModelData::SetHideWeapons(bool left, bool right) {
    if (left)
        weaponLeft = 0;
    if (right)
        weaponRight = 0;
}

// Leaves hair, gender, species, motion and scale alone; the caller fills in what it needs of
// these. The person's code stored here is later the key for the display settings and the style
// fix.
void PlayerModelData::SetPerson(const NorwendData::PersonTableData& person) {
    face = person.DefaultFace();
    weaponRight = person.defaultRightModel;
    weaponLeft = person.defaultLeftModel;
    cap = static_cast<std::int32_t>(person.defaultCap);
    commonAccessory = static_cast<std::int32_t>(person.defaultAccessory);
    dramaShowsRightModel = person.dramaShowsRightModel;
    dramaShowsLeftModel = person.dramaShowsLeftModel;
    personCode = person.code;
    FacePatternPersonCode = person.code;
    fullBody = person.defaultAllModel;
    body = person.defaultBodyModel;
    bodyvariation = person.bodyModelVariation;
}

// Writes to the kind of body in use, so the person must be set first. A full body needs no
// separate variation, as the last two digits of its code hold it.
void PlayerModelData::SetBody(std::uint32_t model, std::uint32_t variation) {
    if (IsFullBodyModel()) {
        fullBody = model;
    } else {
        body = model;
        bodyvariation = variation;
    }
}

void PlayerModelData::SetCharacterDataFromEditor(const NorwendData::CharacterData& character, bool isBattle,
                                                 const Codes& avatar, std::uint64_t costumeCode,
                                                 std::uint32_t convertGroupCode, const Codes& weapons,
                                                 bool forcedVisibleCap) {
    const auto own = character.personData;
    // Group 0 means no conversion. If there is no converted person, the character's own is used
    // below.
    const auto converted = convertGroupCode
                               ? PersonTableHelper::GetConvertedPersonTableData(convertGroupCode, character.personCode)
                               : nullptr;
    const bool isOfField = isFieldAvator;
    const std::uint32_t cutsceneModel = overrideCutsceneModelId;
    *this = {};
    isFieldAvator = isOfField;
    overrideCutsceneModelId = cutsceneModel;
    useBattleModel_ = isBattle;
    if (const auto person = converted ? converted : own)
        SetPerson(*person);
    species = character.species;
    // Motion and scale come from the character's own person, even when a converted one gave the
    // rest of the look.
    if (own) {
        motionType = own->motionType;
        modelScale = ScaleOf(*own);
    }
    partCategoryDisplaySetting = PersonTableHelper::GetPartCategoryDisplaySettingData(personCode);
    // Follows SetPerson, which decides whether this goes to the full body or to the avatar's. A
    // battle model of 0 keeps the usual body.
    if (isBattle && character.defaultBattleBodyModel)
        SetBody(character.defaultBattleBodyModel, character.battleBodyModelVariation);

    // Avatar arrays may be shorter than the index asks for; what lies past the end counts as 0.
    const auto worn = [&](std::size_t index) { return index < avatar.size() ? avatar[index] : 0; };
    // Without an avatar the person's default weapons stay, and `weapons` isn't looked at.
    if (!avatar.empty()) {
        for (std::size_t slot = 0; slot < 2; ++slot) {
            const std::uint64_t item = worn(Index::slot1 + slot);
            // The avatar's item hides the weapon really held: with 0 in the avatar's slot and {A,
            // B} as weapons, slot 0 shows A and slot 1 shows B.
            AvatarDataReflect(item || slot >= weapons.size() ? item : weapons[slot]);
        }
        // Set before the uniform is handled, because a uniform that is a character's code is
        // looked up by gender.
        gender = static_cast<NorwendData::GENDER>(worn(Index::gender));
        // The uniform comes last, since a character lent as a costume can bring a fixed face,
        // which has to win over the chosen one.
        for (const auto index : {Index::hair_color, Index::eye_color, Index::face, Index::hair_style, Index::uniform})
            AvatarDataReflect(worn(static_cast<std::size_t>(index)));
    }
    // Follows the avatar's uniform, so a costume given by the caller replaces its body.
    AvatarDataReflect(costumeCode);
    // Replaces only the model number of the body in use, after the costumes so that it wins over
    // them.
    if (overrideCutsceneModelId)
        (IsFullBodyModel() ? fullBody : body) = overrideCutsceneModelId;
    // The avatar's gender has precedence, and the character's row fills in only if that is
    // unknown.
    if (gender == NorwendData::GENDER::UNKNOWN)
        gender = character.gender;
    // The caller can force the cap to be seen, but has no such say over the accessory.
    const bool isHeadHidden = !forcedVisibleCap && worn(Index::head_invisible),
               isAccessoryHidden = worn(Index::option_invisible);
    // Needs the final body, which is part of its key, so it follows all the costumes and the
    // cutscene model.
    StyleFixReflect(isHeadHidden, isAccessoryHidden);
    // Cleared after the style fix, which may have put a cap on; the other way round a hidden cap
    // would come back.
    if (isHeadHidden)
        cap = 0;
    if (isAccessoryHidden)
        commonAccessory = 0;
    // Keeps the avatar's own uniform, even if costumeCode has changed the body.
    overrideCostumeCode = worn(static_cast<std::size_t>(Index::uniform));
    if (!avatar.empty()) {
        // Hiding comes last, so it also empties a hand that the style fix has filled.
        const HiddenWeapons hidden(avatar, weapons);
        SetHideWeapons(hidden.left, hidden.right);
    }
}

// What the player owns counts only where a server has told it.
static bool IsSatisfyConditions(std::uint64_t costume, std::uint64_t baseCharacter,
                                PlayerModelData::eCreationConditions conditions) {
    using enum PlayerModelData::eCreationConditions;
    const auto network = NetworkManager::GetInstance();
    const bool isOffline = !network || !network->IsConnect();
    const auto& owned = Models::ItemInventoryModel::Get();
    const bool needsCharacter = conditions == CharacterHave || conditions == CharacterHaveAndInTheBag;
    const bool needsCostume = conditions == InTheBag || conditions == CharacterHaveAndInTheBag;
    // Never fails even offline, while each other condition passes there. Online, Always asks for
    // nothing, and CharacterHaveAndInTheBag asks for both the character and the costume.
    return conditions != Never && (isOffline || ((!needsCharacter || owned.HasCharacterByBaseCode(baseCharacter)) &&
                                                 (!needsCostume || owned.HasItem(costume))));
}

void PlayerModelData::SetCharacterDataFromCutscene(const NorwendData::CharacterData& character, bool isBattle,
                                                   const Codes& avatar, const CutsceneCostume& costume,
                                                   const Codes& weapons) {
    const std::uint64_t base = character.baseCharacterCode;
    // A type gives a list of candidates, no type just the one code. An empty list becomes a single
    // 0, so that the conditions are still checked and a character can qualify without a costume.
    Codes costumes{costume.code};
    if (costume.type != "None") {
        const auto listed = CostumeTypeTableHelper::GetCostumeCodes(costume.type, base);
        costumes = listed.empty() ? Codes{0} : Codes(listed.begin(), listed.end());
    }
    // The first candidate that meets the conditions is worn; the order of the list is thus an
    // order of preference.
    const auto fitting = std::ranges::find_if(
        costumes, [&](std::uint64_t code) { return IsSatisfyConditions(code, base, costume.creationConditions); });
    const bool isFitting = fitting != costumes.end();
    // Cleared because the call below keeps this field, and a value from an earlier cutscene would
    // otherwise stay. The loop also relies on 0 meaning that nothing has been found yet.
    overrideCutsceneModelId = 0;
    const std::uint64_t worn = avatar.size() > Index::uniform ? avatar[Index::uniform] : 0;
    // Goes by the uniform of the avatar, not by the costume chosen above. Of several matching
    // rows, the first with a model other than 0 counts.
    for (const auto& row : CostumeTableHelper::GetDataListFromBaseCode(base))
        if (row->code == worn && !overrideCutsceneModelId)
            overrideCutsceneModelId = row->cutsceneOverrideModelId;
    SetCharacterDataFromEditor(character, isBattle, avatar, isFitting ? *fitting : 0, 0, weapons);
    // Has to follow the call, which resets this field to true. Without a fitting costume the model
    // is made only if it may be shown in its usual clothes.
    satisfyMakeCondition = isFitting || costume.isShownWithout;
}

void PlayerModelData::SetPlayerInfo(std::uint64_t characterCode, bool isBattle, const Codes& avatar,
                                    const std::vector<Network::mission_protocol::equip_item_struct>& equipment) {
    const auto row = CharacterTableHelper::GetCharacterData(
        characterCode, static_cast<NorwendData::GENDER>(avatar.empty() ? 0 : avatar[0]));
    // An unknown character leaves all the data as it was, without clearing it.
    if (!row)
        return;
    // The order of the list matters: the first item stands for slot 0, the right hand, and the
    // second for slot 1.
    Codes weapons;
    for (const auto& item : equipment)
        weapons.push_back(item.itemcode);
    SetCharacterDataFromEditor(*row, isBattle, avatar, 0, 0, weapons);
}
void PlayerModelData::SetPlayerInfo(const Network::mission_protocol::battle_characterinformation_struct& info) {
    constexpr std::size_t kCostume = Network::mission_protocol::enum_avatar_index::uniform;
    const auto& [character, costume, gimmick] = info.override_costume;
    Codes avatar = info.characterinfo.avatar;
    if (costume) {
        // A short avatar grows with zeros to make room for the uniform. An empty one thereby stops
        // being empty, so its gender and slots are read as 0 and the weapons in hand begin to
        // count.
        avatar.resize(std::max(avatar.size(), kCostume + 1));
        avatar[kCostume] = costume;
    }
    // Another character replaces only the code; avatar and equipment remain those of the one in
    // battle.
    SetPlayerInfo(character ? character : info.characterinfo.code, true, avatar, info.characterinfo.equipment);
}

// The kind of code decides which fields change, so one list of worn items can hold weapons, hair,
// costumes and whole characters. Codes of other kinds change nothing.
void PlayerModelData::AvatarDataReflect(std::uint64_t code) {
    switch (DataUtility::ToCodeToken(code)) {
        case Token::equipment:
        case Token::premium_equipment:
            return EquippedReflect(code);
        case Token::fish_lod:
            if (const auto rod = FishingTableHelper::GetFishRodTableData(code))
                weaponRight = rod->modelId;
            return;
        case Token::avatar:
            return AvatarReflect(code);
        case Token::costume:
            CostumeReflect(code);
            return;
        case Token::character:
            return RarityCostumeReflect(code);
        case Token::monster:
            // Such a code may belong to a costume or to a character. CostumeReflect changes
            // nothing when it returns false, so the second try starts from the same state.
            if (!CostumeReflect(code))
                RarityCostumeReflect(code);
            return;
        default:
            return;
    }
}

void PlayerModelData::EquippedReflect(std::uint64_t code) {
    // Premium equipment is tried first and ends the search even if it belongs to neither slot.
    // Slot 1 is the right hand, slot 2 the left.
    if (const auto premium = PremiumEquipmentTableHelper::GetData(code)) {
        if (premium->IsSlot1() || premium->IsSlot2())
            (premium->IsSlot1() ? weaponRight : weaponLeft) = premium->modelId;
        return;
    }
    const auto item = ItemTableHelper::GetEquipment(code);
    // The position is optional, and an item without one can't be put anywhere.
    if (!item || !item->equipPosition)
        return;
    if (*item->equipPosition == EQUIPPED_POSITION::WEAPON_LEFT)
        weaponLeft = item->modelId;
    else if (*item->equipPosition == EQUIPPED_POSITION::WEAPON_RIGHT)
        weaponRight = item->modelId;
    else if (*item->equipPosition == EQUIPPED_POSITION::BODY)
        body = item->modelId;
}

void PlayerModelData::AvatarReflect(std::uint64_t code) {
    using Part = NorwendData::AVATAR_PART;
    const auto item = AvatarItemTableHelper::GetAvatarItemData(code);
    if (!item)
        return;
    // Hair colour is the item's colour code, while the other three take its part model. Other
    // sorts of part are ignored.
    if (item->part == Part::HAIRSTYLE)
        hairstyle = static_cast<std::int32_t>(item->partModelId);
    else if (item->part == Part::HAIRCOLOR)
        haircolor = item->colorCode;
    else if (item->part == Part::FACE)
        face = static_cast<std::int32_t>(item->partModelId);
    else if (item->part == Part::EYECOLOR)
        eyeColor = item->partModelId;
}

bool PlayerModelData::CostumeReflect(std::uint64_t code) {
    const auto costume = CostumeTableHelper::GetData(code);
    if (!costume)
        return false;
    // The battle model counts only in battle and if there is one; the variation is the same for
    // both.
    SetBody(useBattleModel_ && costume->battleModelId ? costume->battleModelId : costume->modelId,
            costume->modelVariation);
    // The face now has the expressions of the costume, so this holds a costume's code in place of
    // a person's.
    FacePatternPersonCode = code;
    return true;
}

// Another character lends its look.
void PlayerModelData::RarityCostumeReflect(std::uint64_t code) {
    const auto character = CharacterTableHelper::GetCharacterData(code, gender);
    // Characters that can't be obtained lend their look only to avatars of the field, which is why
    // isFieldAvator must be set beforehand.
    if (!character || (character->ungetable && !isFieldAvator) || !character->personData)
        return;
    const auto& person = *character->personData;
    const std::uint32_t battleBody = useBattleModel_ ? character->defaultBattleBodyModel : 0;
    // The lender's person decides which body is written. If it has a full body, an avatar becomes
    // a full-body model here.
    if (person.defaultAllModel) {
        fullBody = battleBody ? battleBody : person.defaultAllModel;
    } else {
        body = battleBody ? battleBody : person.defaultBodyModel;
        // The variation has to come from the same source as the body, or the two wouldn't match.
        bodyvariation = battleBody ? character->battleBodyModelVariation : person.bodyModelVariation;
    }
    // A value below 1 fixes nothing and keeps the face chosen so far.
    if (person.fixedFace >= 1)
        face = person.fixedFace;
    // Only the expressions follow the lender. personCode stays, so the style fix is still looked
    // up for the wearer.
    FacePatternPersonCode = person.code;
    motionType = person.motionType;
    modelScale = ScaleOf(person);
}

// Some bodies go with a face, hair or weapons of their own.
void PlayerModelData::StyleFixReflect(bool isHeadHidden, bool isAccessoryHidden) {
    const auto fix = StyleFixTableHelper::GetStyleFixData(personCode, GetBody());
    if (!fix)
        return;
    // A model of 0 keeps the body. Any other is written as a full body, which turns an avatar into
    // a full-body model.
    const auto replaceBody = [this](std::uint32_t model) {
        if (model)
            fullBody = model;
    };
    if (fix->hair)
        hairstyle = fix->hair;
    if (fix->face)
        face = fix->face;
    // In these fields 0 means no change and a negative number means nothing there: 0 keeps the
    // weapon, -1 empties the hand and 25 puts in model 25.
    if (fix->rightModelID)
        weaponRight = static_cast<std::uint32_t>(std::max(0, fix->rightModelID));
    if (fix->leftModelID)
        weaponLeft = static_cast<std::uint32_t>(std::max(0, fix->leftModelID));
    // A negative cap takes the cap off but still picks a body, one for a hidden and one for a
    // shown cap.
    if (fix->capModelID) {
        cap = std::max(0, fix->capModelID);
        replaceBody(isHeadHidden ? fix->capOffFullbodyModelID : fix->capOnFullbodyModelID);
    }
    // Comes after the cap, so its body wins if both bring one.
    if (fix->accessoryModelID) {
        commonAccessory = std::max(0, fix->accessoryModelID);
        replaceBody(isAccessoryHidden ? fix->accessoryOffFullbodyModelID : fix->accessoryOnFullbodyModelID);
    }
    // Picks a variant of the hair by hundreds: style 3 with mesh 2 becomes 203. It works on the
    // style that the fix may just have set, and a hidden head or a style of 0 or below leaves it
    // alone.
    if (fix->hairMesh && hairstyle > 0 && !isHeadHidden)
        hairstyle += fix->hairMesh * 100;
}

// ---- NPCs and mobs

BuildModelData::BuildModelData(const NorwendData::FieldNpcData& row, bool isFromCutScene)
    : partIndex(row.partsIndex), fieldNpcEffectCode(row.fieldNpcEffectCode) {
    SetPerson(row.personData, Likeness::Converted);
    // Comes after SetPerson, whose weapons, cap and body it writes over. It goes by the row's own
    // person, not by the one that SetPerson may have put in its place.
    if (row.personData && row.personData->ShouldCheckForInventory())
        TakeFromInventory(*row.personData, isFromCutScene);
}
BuildModelData::BuildModelData(const NorwendData::MobData& row) : partIndex(row.partsIndex) {
    // Takes the person that the inventory gives, but without the conversion that field NPCs can
    // have.
    SetPerson(row.personData, Likeness::OfPlayers);
    modelScale = 1;  // mobs are as large as they were made
}

BuildModelData::BuildModelData(const NorwendData::GimmickData& row) {
    SetPerson(row.personData, Likeness::Own);
    // A person's default weapons are dropped, as things hold nothing.
    weaponRight = weaponLeft = 0;
    isThing = true;
}

BuildModelData::BuildModelData(const NorwendData::FieldNpcData& row, NorwendData::OBJECT_APPEARANCE_TYPE appearanceType)
    : partIndex(row.partsIndex), personCode(row.personCode) {
    using Appearance = NorwendData::OBJECT_APPEARANCE_TYPE;
    if (appearanceType == Appearance::NEAR) {
        SetPerson(row.personData, Likeness::Own);
    } else {
        // Only a near one gets its person's look. A far one gets a simple body without face or
        // hair, and for other appearances the body code stays 0.
        faceIndex = hairIndex = 0;
        if (appearanceType == Appearance::FAR) {
            body.code = row.distantAllModel;
            bodyVariation = 1;
        }
    }
}

void BuildModelData::SetPerson(Ptr<const NorwendData::PersonTableData> person, Likeness likeness) {
    // Without a person the defaults of the fields stay, with a body code of 0.
    if (!person)
        return;
    std::uint32_t model = 0;
    if (likeness != Likeness::Own && person->ShouldCheckForInventory()) {
        const bool canConvert = likeness == Likeness::Converted && person->ShouldConvertPersonData();
        // Read before the replacement below, so that the row's own person decides the group. The
        // code to convert is then that of the replacement.
        const std::uint32_t group = canConvert ? person->checkForInventoryType : 0;
        Models::ItemInventoryModel::Get().ReplaceWithInventoryPerson(person->series, person, model);
        if (const auto converted =
                group ? PersonTableHelper::GetConvertedPersonTableData(group, person->code) : nullptr)
            person = converted;
    }
    // A model from the inventory wins over the person's body, even if the person was converted; 0
    // means that there is none.
    body.code = model ? model : person->defaultAllModel;
    bodyVariation = person->bodyModelVariation;
    motionType = person->motionType;
    personCode = person->code;
    faceIndex = static_cast<std::uint32_t>(person->DefaultFace());
    cap = person->defaultCap;
    accessory = person->defaultAccessory;
    weaponRight = person->defaultRightModel;
    weaponLeft = person->defaultLeftModel;
    dramaShowsRightModel = person->dramaShowsRightModel;
    dramaShowsLeftModel = person->dramaShowsLeftModel;
    modelScale = ScaleOf(*person);
    partCategoryDisplaySetting = PersonTableHelper::GetPartCategoryDisplaySettingData(personCode);
}

// Who stands for a character of the player's carries and wears what that one does.
void BuildModelData::TakeFromInventory(const NorwendData::PersonTableData& person, bool isFromCutScene) {
    const auto owned = Models::ItemInventoryModel::Get().GetCharacterFromSeries(person.series);
    // If the player has nobody of this series, the hands get the character's default items. An
    // item that isn't equipment leaves the weapon from SetPerson, and costume, cap and accessory
    // aren't touched.
    if (!owned) {
        const auto character = CharacterTableHelper::GetCharacterData(person.characterCode);
        for (const auto& [hand, item] : {std::pair(&weaponRight, OrEmpty(character).defaultSlot1EquipItem),
                                         {&weaponLeft, OrEmpty(character).defaultSlot2EquipItem}})
            if (ItemTableHelper::GetEquipment(item))
                *hand = ItemTableHelper::GetEquipmentModelId(item);
        return;
    }
    const auto worn = [&avatar = owned->Avatars](std::size_t index) {
        return index < avatar.size() ? avatar[index] : 0;
    };
    const std::uint64_t costume = worn(Index::uniform);
    const auto fix = StyleFixTableHelper::GetStyleFixDataByCostumeCode(&person, costume);
    const HiddenWeapons hidden(owned->Avatars, owned->EquipmentIds);
    const auto held = [&](std::size_t slot, bool isHidden, std::int32_t fixed) {
        // A fixed weapon wins even over hiding: 25 shows model 25 in a hidden hand too, -1 empties
        // the hand, and 0 leaves the choice to hiding and to the worn items.
        if (fixed || isHidden)
            return static_cast<std::uint32_t>(std::max(0, fixed));
        const std::uint64_t seen = worn(Index::slot1 + slot);
        const std::uint64_t used = slot < owned->EquipmentIds.size() ? owned->EquipmentIds[slot] : 0;
        // The look chosen in the avatar goes before the weapon really equipped.
        return ItemTableHelper::GetEquipmentModelId(seen ? seen : used);
    };
    weaponRight = held(0, hidden.right, OrEmpty(fix).rightModelID);
    weaponLeft = held(1, hidden.left, OrEmpty(fix).leftModelID);
    if (fix) {
        // Sets one part and the body that goes with it. If hidden, the part becomes 0 and the body
        // is the one without it; a body of 0 keeps the present one.
        const auto wear = [&](std::uint32_t& part, bool isHidden, std::int32_t model, std::uint32_t with,
                              std::uint32_t without) {
            part = isHidden ? 0 : static_cast<std::uint32_t>(std::max(0, model));
            if (const std::uint32_t own = isHidden ? without : with)
                body.code = own;
        };
        wear(cap, worn(Index::head_invisible), fix->capModelID, fix->capOnFullbodyModelID, fix->capOffFullbodyModelID);
        // Follows the cap, so the accessory's body wins where both have one.
        wear(accessory, worn(Index::option_invisible), fix->accessoryModelID, fix->accessoryOnFullbodyModelID,
             fix->accessoryOffFullbodyModelID);
    }
    // Comes last, so that in a cutscene the costume's special body wins over those of the style
    // fix.
    const auto row = isFromCutScene ? CostumeTableHelper::GetData(costume) : nullptr;
    if (row && row->cutsceneOverrideModelId)
        body.code = row->cutsceneOverrideModelId;
}

// Call it after construction, which sets the flags along with the weapons. Weapons taken from the
// inventory are put away too if the person's flags say so.
void BuildModelData::DramaSetup() {
    if (!dramaShowsRightModel)
        weaponRight = 0;
    if (!dramaShowsLeftModel)
        weaponLeft = 0;
}

// ---- The Norwend

NorwendModelData::NorwendModelData(Ptr<const NorwendData::NorwendTableData> row, std::uint32_t baseModelId)
    : base{baseModelId} {
    // A missing row falls back to the default one. If that has no person either, the body code
    // stays 0, while base and eye are set regardless.
    if (!row)
        row = NorwendTableHelper::GetDefaultTableData();
    if (row && row->personData)
        body.code = row->personData->defaultAllModel;
}

}  // namespace Norwend::Zoz
