#include "NorwendBattleBulletManager.h"

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "engine/Log.h"
#include "engine/NotBuilt.h"
#include "masterdata/Records.h"

// Null for a pattern that nobody knows.
static Shared<NorwendBattleBulletBase> MakeKind(const NorwendData::NorwendBattleSkillData&) {
    NOT_BUILT("NorwendBattleBulletManager::CreateBullet");
    return nullptr;
}

Ref<NorwendBattleBulletBase> NorwendBattleBulletManager::CreateBullet(NorwendBattleBattleData& owner,
                                                                      const Shot& shot) {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto shooter = battle ? battle->GetFieldCharacter(owner.ObjectID) : nullptr;
    if (!shot.skillData || (shot.IsLocal && (!shooter || !shooter->IsLocalCharacter)))
        return nullptr;
    const auto bullet = MakeKind(*shot.skillData);
    if (!bullet)
        return nullptr;
    bullet->SetupBullet(owner, shot);
    bullets_.push_back(bullet);
    onBulletCreated.Raise(*bullet);
    return bullet.get();
}

void NorwendBattleBulletManager::OnUpdate() {
    for (std::size_t i = 0; i < bullets_.size(); ++i) {  // one may fire others
        const auto bullet = bullets_[i];
        try {
            bullet->RequestUpdate();
        } catch (...) {
            const auto& shot = *bullet;
            Log::Caught("shot", typeid(shot));
            bullet->Active = false;
        }
        if (!bullet->Active)
            bullet->Dispose(false);
    }
    std::erase_if(bullets_, [](const auto& bullet) { return !bullet->Active; });
}
void NorwendBattleBulletManager::DestroyAll() {
    for (const auto& bullet : std::exchange(bullets_, {}))
        bullet->Dispose(true);
}
