/*
 * Runs the scene where the player picks a character to create or to make over. InitializeManager
 * builds the scene's root objects, then the candidates are made from the new account table and
 * their models loaded. A chosen model leads through GetAvatarSelectionResult to an error text, a
 * purchase dialog or the setup window. Finishing there raises OnAvatarSetupCompletedAction. The
 * select mode decides which candidates may be chosen, and in a makeover the flags from the server
 * decide which of them still have to be bought.
 */
#include "AvatarSetupBlockManager.h"

#include <algorithm>

#include "characters/looks/CharacterObjectRootController.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NewAccountSettingData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/AccountModel.h"
#include "models/login/UserFlagModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_avatar_index.h"
#include "sound/SoundManager.h"
#include "ui/features/avatar/UIAvatarPartsPurchaseConfirmDialog.h"
#include "ui/features/avatar/UIAvatarSetup.h"
#include "ui/features/avatar/UIAvatarSetupSceneMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using Models::UserFlagKey;
using Models::UserFlagModel;
using Models::UserSenarioModel;
using Part = Network::mission_protocol::enum_avatar_index;
using Result = AvatarSetupBlockManager::AvatarSelectionResult;

std::vector<std::uint64_t> AvatarSetupBlockManager::Parameters::GetAvatarIndexArray() const {
    // Sized by the end of the part list, so a part that is not set below is sent as 0. The
    // position is the part's number in the protocol.
    std::vector<std::uint64_t> codes(Part::end);
    codes[Part::gender] = gender;
    codes[Part::face] = face;
    codes[Part::eye_color] = eyeColor;
    codes[Part::hair_color] = hairColor;
    codes[Part::hair_style] = hairStyle;
    codes[Part::uniform] = uniform;
    codes[Part::slot1] = Slot1;
    codes[Part::slot2] = Slot2;
    codes[Part::head_invisible] = IsHeadInvisible;
    return codes;
}

std::uint64_t AvatarSetupBlockManager::CharacterAvatar::Worn(std::size_t index) const {
    // Gives 0 for a character the player does not own and for a part beyond the end of the stored
    // list.
    return InventoryInfo && index < InventoryInfo->Avatars.size() ? InventoryInfo->Avatars[index] : 0;
}

AvatarSetupBlockManager::AvatarSetupBlockManager() = default;
AvatarSetupBlockManager::~AvatarSetupBlockManager() = default;

void AvatarSetupBlockManager::InitializeManager(SelectMode selectMode) {
    mode_ = selectMode;
    FollowInput();
    UIAvatarSetupSceneMenu::OpenWindow(mode_ == SelectMode::Makeover);
    if (mode_ == SelectMode::Makeover) {
        Models::ShopModel::Get().RequestOpenShop(GameSettingsHelper::AvatarItemShopCode());
        // Followed before the flags are requested in the next line, so that the answer finds its
        // listener.
        Follow(UserFlagModel::Get().OnUpdateFlags, &AvatarSetupBlockManager::OnFlagUpdated);
        RequestAvatarItemFlags();
    }
    // The scene objects are made once; a repeated call renews the mode and the menu but keeps the
    // roots.
    if (fieldObjectRoot_)
        return;
    fieldObjectRoot_ = currentScene->Root().AddChild("AvatarFieldRootObject");
    characterRoot_ = CharacterObjectRootController::AddCharacterObjectRootController(
        fieldObjectRoot_->AddChild("CharacterRootObject"));
}

Routine AvatarSetupBlockManager::FinalizeManager() {
    OnAvatarSetupCompletedAction.Clear();
    OnRemoveReceiver();
    WindowManager::Delete({WindowIndex::AvatarSetupSceneMenu, WindowIndex::AvatarSetup});
    selectedMotion_.Stop();
    if (fieldObjectRoot_)
        fieldObjectRoot_->Destroy();
    if (centerObject_)
        centerObject_->Destroy();
    // The instance stays for one more frame after its objects have been told to go, and is removed
    // as the very last step.
    co_await NextFrame();
    RemoveInstance();
}

// ---- Who stands there

Routine AvatarSetupBlockManager::InitializeAvatarSetupBlockCharacter() {
    MakeCandidates();
    // Only starts the loading. Whoever needs the models has to wait for WaitAllAvatarLoad, which
    // looks for the Model of each candidate.
    for (const auto& [index, avatar] : AvatarList)
        LoadAvatar(*avatar);
    co_return;
}
Routine AvatarSetupBlockManager::WaitAllAvatarLoad() {
    constexpr double kPatience = 60;  // one that can't be made doesn't keep the others away
    co_await Until(
        [&] {
            // An empty list counts as loaded, so the wait ends at once if there are no candidates.
            return std::ranges::all_of(AvatarList, [](const auto& entry) { return entry.second->Model != nullptr; });
        },
        kPatience);
}

static bool HasFlag(const char* index) {
    return UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(index) > 0;
}

void AvatarSetupBlockManager::MakeCandidates() {
    // Read before the player creates anything in this scene, and kept: OnAvatarSetupCompleted
    // later passes it on to say whether this was the first avatar.
    isFirstCreate_ = !HasFlag(UserFlagKey::IndexAvatarCreated);
    constexpr std::uint32_t kFirstSpecies = 1;  // all that the store's reviewers see
    for (const auto& [key, row] : Tables().NewAccountSettingTable)
        if (row && (!Models::AccountModel::Get().IsInReview || row->species == kFirstSpecies))
            AvatarList[row->index] = MakeCandidate(*row);
}

static std::uint64_t FirstOf(const Rows<NorwendData::AvatarItemData>& items) {
    return items.empty() ? 0 : items[0]->code;
}

// Fills in defaults first: the first item of each kind for this gender and species, or 0 if the
// list is empty. What an owned character wears replaces them further down.
Shared<AvatarSetupBlockManager::CharacterAvatar> AvatarSetupBlockManager::MakeCandidate(
    const NorwendData::NewAccountSettingData& row) const {
    using Items = AvatarItemTableHelper;
    auto avatar = Shared<CharacterAvatar>::Make();
    avatar->CharacterCode = row.characterCode;
    // Points into the master data, so the table row has to live as long as the candidate.
    avatar->Setting = &row;
    Parameters& params = avatar->Params;
    params.species = row.species;
    params.gender = static_cast<std::uint32_t>(row.gender);
    params.face = FirstOf(Items::GetFaces(row.gender, row.species, true));
    params.hairStyle = FirstOf(Items::GetHairStyles(row.gender, row.species, true));
    params.hairColor = FirstOf(Items::GetHairColors(row.gender, row.species, true));
    params.eyeColor = FirstOf(Items::GetEyeColors(row.gender, row.species, true));
    params.Slot1 = row.slot1ItemCode;
    params.Slot2 = row.slot2ItemCode;
    params.IsHeadInvisible = true;

    // Two species are open to those who have one of each of the others.
    constexpr std::uint32_t kLizard = 5, kFenlin = 6;
    avatar->IsCreated = UserSenarioModel::AlreadyCreatedAvatar(row.species);
    if (row.species == kLizard || row.species == kFenlin) {
        const bool isOpen = UserSenarioModel::AlreadyCreatedAvatarBaseFourSpecies();
        avatar->IsCanNotSelect = !isOpen;
        // Once these two species are open, the scenario's own flag replaces the general answer on
        // whether one has been created. While they are closed, the general answer stays.
        if (isOpen)
            avatar->IsCreated = HasFlag(row.species == kLizard ? UserFlagKey::IndexFlagSinarioLizardMan
                                                               : UserFlagKey::IndexFlagSinarioFenlin);
    }

    const auto character = CharacterTableHelper::GetCharacterData(row.characterCode);
    // Looked up by the base character, so the player's character is found even if its present code
    // differs from the one in the row.
    const auto owned =
        character ? Models::ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode) : nullptr;
    if (owned) {
        avatar->InventoryInfo = owned;
        params.name = owned->Name;
        // Parts are taken over only from a character of the same gender. Otherwise the candidate
        // keeps the defaults, which were chosen for its own gender, while the name is taken in
        // both cases.
        if (avatar->Worn(Part::gender) == params.gender) {
            params.face = avatar->Worn(Part::face);
            params.eyeColor = avatar->Worn(Part::eye_color);
            params.hairColor = avatar->Worn(Part::hair_color);
            params.hairStyle = avatar->Worn(Part::hair_style);
        }
    }
    avatar->IsUnlocked = IsUnlocked(Items::GetAvatarGenderChangeItem(row.gender, row.species));
    return avatar;
}

// ---- Who may be chosen

Result AvatarSetupBlockManager::GetAvatarSelectionResult(const CharacterAvatar& avatar) const {
    if (!avatar.Setting->areaCode)
        return Result::NoAreaDefined;
    if (mode_ == SelectMode::Makeover)
        return avatar.IsCustomizableAvatar() ? Result::CustomizableAvatar : Result::NotCreated;
    if (avatar.IsCreated)
        return Result::AlreadyCreated;
    return avatar.IsCanNotSelect ? Result::CanNotSelectSpecies : Result::Success;
}

void AvatarSetupBlockManager::OnAvatarSelected(SceneObject& model) {
    const auto found =
        std::ranges::find_if(AvatarList, [&](const auto& entry) { return entry.second->Model == &model; });
    // Does nothing for a model that belongs to no candidate, for the one already in focus, and
    // while the setup window is open, so that a second click can't start it again.
    if (found == AvatarList.end() || CurrentFocusedCharacter == found->second.get() ||
        WindowManager::IsActiveWindow(WindowIndex::AvatarSetup))
        return;
    CharacterAvatar& avatar = *found->second;
    const auto result = GetAvatarSelectionResult(avatar);
    if (result == Result::CustomizableAvatar) {
        const auto key =
            AvatarItemTableHelper::GetAvatarGenderChangeItem(avatar.Params.Gender(), avatar.Params.species);
        // IsUnlocked is false for a missing item, so the item is checked first: a candidate
        // without one goes straight to the setup window, as there is nothing to buy.
        if (key && !IsUnlocked(key))
            return OpenAvatarItemPurchaseDialog(*key);
    } else if (result != Result::Success) {
        return CommonDialogManager::Open_Ok(
            TextOf("DIC_AVATAR_SETUP_SELECT_ERROR_" + std::to_string(static_cast<int>(result))));
    }
    OpenSetupWindow(avatar);
}

void AvatarSetupBlockManager::OpenSetupWindow(CharacterAvatar& avatar) {
    const auto show = [this, chosen = Ref<CharacterAvatar>(avatar)](UIAvatarSetup& window) {
        // The menu closes only when the setup window is there. Cancelling has to undo both steps:
        // it takes the focus off the character and opens the menu again in the same mode.
        WindowManager::Close(WindowIndex::AvatarSetupSceneMenu);
        window.OnAvatarSetupCanceledAction = {this, [this] {
                                                  UnfocusCharacter();
                                                  UIAvatarSetupSceneMenu::OpenWindow(mode_ == SelectMode::Makeover);
                                              }};
        window.OnAvatarSetupCompletedAction = {this, &AvatarSetupBlockManager::OnAvatarSetupCompleted};
        // The window is set up in a callback, so the reference is checked once more before the
        // focus moves to the avatar.
        if (chosen)
            FocusAvatar(*chosen);
    };
    WindowManager::CreateAndOpen<UIAvatarSetup>({this, show});
}

void AvatarSetupBlockManager::OnAvatarSetupCompleted(const CharacterAvatar& avatar) {
    OnAvatarSetupCompletedAction.Raise(isFirstCreate_, avatar);
    SoundManager::OneShotSE(::Sound::SEID::ItemDrop);
}

// ---- Makeovers that have to be bought

bool AvatarSetupBlockManager::IsUnlocked(Ptr<const NorwendData::AvatarItemData> item) {
    // The item's row tells which flag entry and which bit in it stand for the purchase. Without an
    // item the answer is locked.
    return item && UserFlagModel::GetCategory(UserFlagKey::CategoryAvatarItem)
                       ->GetFlag(item->flagIndex, static_cast<std::uint32_t>(item->flagBitCount));
}
void AvatarSetupBlockManager::RequestAvatarItemFlags() {
    UserFlagModel::Get().Request(UserFlagKey::CategoryAvatarItem);
}
void AvatarSetupBlockManager::OpenAvatarItemPurchaseDialog(const NorwendData::AvatarItemData& item) {
    // The request for the flags is handed over as the callback. Its answer reaches OnFlagUpdated,
    // which is where a bought makeover becomes unlocked on screen.
    UIAvatarPartsPurchaseConfirmDialog::Open(item.code, {}, RequestAvatarItemFlags);
}
void AvatarSetupBlockManager::OnFlagUpdated() {
    for (const auto& [index, avatar] : AvatarList) {
        // Looks for the same gender change item as MakeCandidate, and has to come before the
        // colouring below so that the model is coloured by the new state.
        avatar->IsUnlocked = IsUnlocked(
            AvatarItemTableHelper::GetAvatarGenderChangeItem(avatar->Setting->gender, avatar->Setting->species));
        SetAvatarMaterialColor(*avatar);
    }
}

}  // namespace Norwend::Zoz
