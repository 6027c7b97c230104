/*
 * Starts lobby music after noting which track the field was playing, and Leave resumes that track.
 */
#include "LobbyMusic.h"

#include "battle/norwend/NorwendBattleManager.h"
#include "engine/Contains.h"
#include "sound/SoundManager.h"

using Norwend::Zoz::SoundManager;

static bool IsOfLobbyOrBattle(int id) {
    constexpr int kOfBattles[] = {120, 140, 340, 419, 420, 421, 422, 423, 424};
    return Contains(kOfBattles, id);
}

void LobbyMusic::Play(int id) {
    const auto battles = NorwendBattleManager::GetInstance();
    const auto sound = SoundManager::GetInstance();
    if (!battles || !sound)
        return;
    // Listed tracks are not noted, so going from 419 to 422 keeps the field's track.
    if (!IsOfLobbyOrBattle(sound->PlayBGMID))
        battles->FieldBGMId = sound->PlayBGMID;
    SoundManager::PlayStateBGM(static_cast<std::uint32_t>(id));
}
void LobbyMusic::Leave() {
    // Zero means that no track was noted.
    if (const auto battles = NorwendBattleManager::GetInstance(); battles && battles->FieldBGMId)
        SoundManager::PlayStateBGM(static_cast<std::uint32_t>(battles->FieldBGMId));
}
