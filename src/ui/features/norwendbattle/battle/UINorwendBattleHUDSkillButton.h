#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Label;
class NorwendBattleFieldPartCharacter;
class Sprite;
class UINorwendBattleFieldMenuButton;
class UINorwendBattleSkillButtonEffect;
namespace NorwendData {
enum class NorwendBattleNorwendPartsSlot : std::int32_t;
struct NorwendBattlePartsData;
struct NorwendBattleSkillData;
}  // namespace NorwendData

// A weapon of the player's Norwend, or what else it can do: the shots that are left, and how long it takes until it is
// ready again. What a touch means is for the display to say.
class UINorwendBattleHUDSkillButton : public NorwendBehaviour {
public:
    using PartsSlot = NorwendData::NorwendBattleNorwendPartsSlot;
    using Skill = Ptr<const NorwendData::NorwendBattleSkillData>;
    using OnSkill = Callback<UINorwendBattleHUDSkillButton&>;

    void Setup(PartsSlot slot, const NorwendBattleFieldPartCharacter* part, Skill skill, const OnSkill& onClick);
    void Setup(Skill actionSkill, const OnSkill& onClick);  // a jump or a rush, which needs no ammunition

    Skill SkillData;                                           // null: nothing is mounted there
    Ptr<const NorwendData::NorwendBattlePartsData> PartsData;  // that fires
    PartsSlot Slot{};
    float FireRange() const;

    bool IsStan() const { return isStunned_; }
    bool IsSelectableSkill() const { return !SkillData || isStunned_; }  // true: it is not
    bool IsSkillCanFire() const { return !IsSelectableSkill() && filled_ <= 0 && bulletLeft_ > 0; }
    bool IsConsumedBullet() const { return bulletLeft_ < magazineSize_; }
    bool IsReloading() const { return magazineSize_ > 0 && bulletLeft_ == 0; }
    std::uint32_t BulletLeft() const { return bulletLeft_; }

    void OnSkillSelected(UINorwendBattleHUDSkillButton& selected);
    void OnUsedSkill();
    void ReloadMagazine(float percentage);
    void ResetSkill();

    // ---- What it could hit by itself
    bool IsCanAutoFire = false;
    Vector3 TargetPos, FireDirection;
    void SetupTargetCanFireAuto(bool canFire);
    void SetupCanFireAutoSprPos(Vector3 fieldPos, Vector3 uiPos);
    void ShowCanFireAutoSpr(bool show);

    // ---- What helps and hinders it (enum_norwendbattle_condition_effect_type)
    static inline float CTReducRate = 1, RTReducRate = 1;  // how fast all of them cool down and reload
    void OnChangeBuff(std::int32_t type, float rate);
    void ClearBuffEffect();

    void OnHUDEditoStart();  // the player moves it about
    void OnHUDEditoEnd();

private:
    void OnShown() override;
    void OnFrame() override { Pass(); }
    void OnStartEndPress(bool pressed);
    void Show(const OnSkill& onClick);
    void ShowBullets();
    void Fill(float seconds);
    void Pass();

    Bound<Sprite> skillIcon{"skillIcon"}, fillGuageSprite{"fillGuageSprite"}, targetSymbloSprite{"targetSymbloSprite"};
    Bound<SceneObject> skillDisabledSprite{"skillDisabledSprite"}, selectedSprite{"selectedSprite"},
        bulletLeftRootObj{"bulletLeftRootObj"}, emtpyRoot{"emtpyRoot"};
    Bound<Label> bulletLeftLabel{"bulletLeftLabel"};
    Bound<UINorwendBattleSkillButtonEffect> skillBuffEffect{"skillBuffEffect", Absent};
    Bound<UINorwendBattleFieldMenuButton> skillButton{"skillButton"};
    OnSkill onClickSkill_;
    std::uint32_t magazineSize_ = 0, bulletLeft_ = 0;
    float coolTime_ = 0, reloadTime_ = 0;  // seconds
    float filled_ = 0, fillTime_ = 1;      // of the gauge, which empties in so many seconds
    double passedAt_ = 0;                  // time goes on while the button is hidden
    bool isActionSkill_ = false, isSelected_ = false, isStunned_ = false;
};
