/*
 * Carries the data of EnigmaModel into windows. The two Show methods open a window and fill it in
 * a callback that has its own copies of the arguments. The tutorial and the formation depend on
 * state instead: the first on a user flag, the second on the mode and an empty formation.
 */
#include "core/constants/UserFlagKey.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enigma_score_information_struct.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "protocol/enigma_world_result_information_struct.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/enigma/UIEnigmaSeasonResultWindow.h"
#include "ui/features/enigma/UIEnigmaTopMenu.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

void EnigmaModel::PlayEnigmaTopMenuTutorial() {
    if (UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->GetFlag(UserFlagKey::IndexTutoriaEnigmaTopMenu))
        return;
    Zoz::FieldManager::ForceSelfMoveStop(false);
    UIDrama::Play(Zoz::GameSettingsHelper::EnigmaTopMenuTutorialDramaId(), 0);
    // Set right after Play, without waiting here for the drama's end, so the next call already
    // returns at the check above.
    UserFlagModel::Set(UserFlagKey::CategoryTutorial, UserFlagKey::IndexTutoriaEnigmaTopMenu, 1);
}

void EnigmaModel::ShowTopMenu(std::uint32_t seasonCode, const Statuses& statuses, const Time& time, const Score& score,
                              const Treasures& treasures) {
    // The arguments are captured by copy, as the references may no longer be valid when the window
    // is ready.
    WindowManager::CreateAndOpen<UIEnigmaTopMenu>(
        [=](UIEnigmaTopMenu& window) {
            window.Init(seasonCode, statuses, time, score, treasures);
            // Comes after Init, so the menu already has its data when the result is opened from
            // it.
            if (UserInfoModel::Get().IsExsistNewEnigmaResult)
                Get().OpenEnigmaSeasonResult();
        },
        WindowIndex::GuildWindow);
}
void EnigmaModel::ShowSeasonResult(std::uint32_t seasonCode, const WorldResult& world, const Score& score,
                                   const Treasures& treasures) {
    using Window = UIEnigmaSeasonResultWindow;
    WindowManager::CreateAndOpen<Window>([=](Window& window) { window.SetUp(seasonCode, world, score, treasures); });
}

// Leads a player who is in Enigma mode without a team straight to the place where he sets one up.
void EnigmaModel::OnFinishInitializeArea() {
    if (isNowEnigmaMode && IsEmptyBattleFormation())
        WindowManager::ShowCharacterWindow([](CharacterWindow& window) { window.teams->ShowEnigmaFormation(true); });
}

}  // namespace Norwend::Models
