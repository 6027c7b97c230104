/*
 * Holds the world's parts and the few values that the buttons share. Clicks either act on people_,
 * through All or UseSkills, or are passed to field_ and norwends_, which look after their own
 * characters. The flags and the camera values last between clicks, and OnFrame reads them to
 * decide who moves the camera and where it looks.
 */
#pragma once
#include <functional>

#include "GalleryField.h"
#include "GalleryMap.h"
#include "GalleryNorwends.h"
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class BattleObjectData;
class CameraComponent;
class Label;

// Objects of the world as the game makes them, and what can happen to them: ./run --show WorldGallery. Everybody does
// what the buttons say.
class WorldGallery : public Component {
private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnShown() override;
    // Touches on the screen arrive here once OnShown has run; the widgets that come with them are
    // ignored, except by OnTapped.
    void OnDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta);
    void OnScrolled(SceneObject* ui, float delta);
    void OnTapped(SceneObject* ui, Vector2 position);

    void Tell(const std::string& text) const;  // what happens
    // Calls what before it returns, so a lambda may hold references to the caller's locals.
    void All(const char* name, const std::function<void(BattleObjectData&)>& what);

    void OnClickStand();
    void OnClickRun();
    void OnClickTurn();
    void UseSkills(const char* name, const std::vector<std::uint64_t>& codes);  // each on the next one
    // One code only, so the remainder in UseSkills is 0 for everybody and they use the same skill.
    void OnClickAttack() { UseSkills("They strike", {101}); }
    void OnClickShoot() { UseSkills("They shoot", {1101, 1401, 2101}); }
    void OnClickGreet();
    void OnClickFlinch();
    void OnClickPush();
    void OnClickThrow();
    void OnClickStun();
    void OnClickStop();
    void OnClickDie();
    void OnClickRevive();
    void OnClickSpeak();
    void OnClickFreeze();
    void OnClickStone();
    void OnClickCrystal();
    void OnClickBarrier();
    void OnClickInvincible();
    void OnClickFade();
    void OnClickField();
    // Unlike a tap on the ground, this and the three walks below work outside the field too; the
    // seconds are shown only in it.
    void OnClickStroll() { field_.Stroll(); }
    // Ends at (15, 0, 25), as the offset is added to kField.
    void OnClickAway() { field_.WalkTo(kField + Vector3(19, 0, 2)); }
    void OnClickBack() { field_.WalkTo(kField); }
    void OnClickWade() { field_.WalkTo(kField + Vector3(-4.6f, 0, 0)); }
    void OnClickGate();
    void OnClickNorwends();
    // Runs one method of norwends_ and puts does into the sentence, as in "The left one drives".
    void Order(const char* does, void (GalleryNorwends::*what)());
    void OnClickDrive() { Order("drives", &GalleryNorwends::Drive); }
    void OnClickRush() { Order("rushes", &GalleryNorwends::Rush); }
    void OnClickFire() { Order("fires", &GalleryNorwends::Fire); }
    void OnClickHit() { Order("is hit", &GalleryNorwends::Hit); }
    void OnClickFall() { Order("falls", &GalleryNorwends::Fall); }
    void OnClickRise() { Order("gets up", &GalleryNorwends::Rise); }

    // Places on the same map, about 300 apart, so that the two groups don't meet. The people of
    // the gallery stand near the origin.
    static constexpr Vector3 kField{-4, 0, 23}, kNorwends{300, 0, 0};
    GalleryMap map_;
    GalleryField field_;
    HeldEffect gate_;
    GalleryNorwends norwends_;
    // Both can be true: entering the field leaves isAtNorwends_ alone, so on leaving it the camera
    // goes back to the Norwends.
    bool isInField_ = false, isAtNorwends_ = false;
    // Parent of what OnWake and OnFirstFrame make, apart from the managers.
    Ref<SceneObject> world_;
    Ref<CameraComponent> eye_;  // the gallery moves it, but in the field, where the game does
    // In the order they were made. UseSkills counts on it, so entries of those who are gone must
    // stay and not be erased.
    std::vector<Ref<BattleObjectData>> people_;
    // One flag for the whole group, flipped by its button, not asked of each character.
    bool areSpeaking_ = false, haveBarrier_ = false, areFaded_ = false;
    // Angles in degrees. The yaw of 180 and the 180 that OnFrame adds make a full turn, so the
    // view starts unturned.
    float yaw_ = 180, pitch_ = 12, distance_ = 9;
    // Marked Absent, like the handlers below; Tell checks for it before writing.
    Bound<Label> state{"state", Absent};
    Handler onClickStand_{"OnClickStand", this, &WorldGallery::OnClickStand, Absent};
    Handler onClickRun_{"OnClickRun", this, &WorldGallery::OnClickRun, Absent};
    Handler onClickTurn_{"OnClickTurn", this, &WorldGallery::OnClickTurn, Absent};
    Handler onClickAttack_{"OnClickAttack", this, &WorldGallery::OnClickAttack, Absent};
    Handler onClickShoot_{"OnClickShoot", this, &WorldGallery::OnClickShoot, Absent};
    Handler onClickGreet_{"OnClickGreet", this, &WorldGallery::OnClickGreet, Absent};
    Handler onClickFlinch_{"OnClickFlinch", this, &WorldGallery::OnClickFlinch, Absent};
    Handler onClickPush_{"OnClickPush", this, &WorldGallery::OnClickPush, Absent};
    Handler onClickThrow_{"OnClickThrow", this, &WorldGallery::OnClickThrow, Absent};
    Handler onClickStun_{"OnClickStun", this, &WorldGallery::OnClickStun, Absent};
    Handler onClickStop_{"OnClickStop", this, &WorldGallery::OnClickStop, Absent};
    Handler onClickDie_{"OnClickDie", this, &WorldGallery::OnClickDie, Absent};
    Handler onClickRevive_{"OnClickRevive", this, &WorldGallery::OnClickRevive, Absent};
    Handler onClickSpeak_{"OnClickSpeak", this, &WorldGallery::OnClickSpeak, Absent};
    Handler onClickFreeze_{"OnClickFreeze", this, &WorldGallery::OnClickFreeze, Absent};
    Handler onClickStone_{"OnClickStone", this, &WorldGallery::OnClickStone, Absent};
    Handler onClickCrystal_{"OnClickCrystal", this, &WorldGallery::OnClickCrystal, Absent};
    Handler onClickBarrier_{"OnClickBarrier", this, &WorldGallery::OnClickBarrier, Absent};
    Handler onClickInvincible_{"OnClickInvincible", this, &WorldGallery::OnClickInvincible, Absent};
    Handler onClickFade_{"OnClickFade", this, &WorldGallery::OnClickFade, Absent};
    Handler onClickField_{"OnClickField", this, &WorldGallery::OnClickField, Absent};
    Handler onClickStroll_{"OnClickStroll", this, &WorldGallery::OnClickStroll, Absent};
    Handler onClickAway_{"OnClickAway", this, &WorldGallery::OnClickAway, Absent};
    Handler onClickBack_{"OnClickBack", this, &WorldGallery::OnClickBack, Absent};
    Handler onClickWade_{"OnClickWade", this, &WorldGallery::OnClickWade, Absent};
    Handler onClickGate_{"OnClickGate", this, &WorldGallery::OnClickGate, Absent};
    Handler onClickNorwends_{"OnClickNorwends", this, &WorldGallery::OnClickNorwends, Absent};
    Handler onClickDrive_{"OnClickDrive", this, &WorldGallery::OnClickDrive, Absent};
    Handler onClickRush_{"OnClickRush", this, &WorldGallery::OnClickRush, Absent};
    Handler onClickFire_{"OnClickFire", this, &WorldGallery::OnClickFire, Absent};
    Handler onClickHit_{"OnClickHit", this, &WorldGallery::OnClickHit, Absent};
    Handler onClickFall_{"OnClickFall", this, &WorldGallery::OnClickFall, Absent};
    Handler onClickRise_{"OnClickRise", this, &WorldGallery::OnClickRise, Absent};
};
