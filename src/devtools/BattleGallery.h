/*
 * Declares a test scene whose buttons are tied to methods by the Handler members. The battle lives
 * in people_, which OnFirstFrame fills and the click methods change.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "devtools/GalleryMap.h"

class BattleCameraControl;
class BattleObjectData;

// What a battle shows over those who fight, seen by its own camera: ./run --show BattleGallery
class BattleGallery : public NorwendBehaviour {
    void OnWake() override;
    void OnFirstFrame() override;
    void OnClickOpening();
    void OnClickHit();
    void OnClickHeal();
    void OnClickHeavy() { UseSkill(1, 0); }
    void OnClickLight() { UseSkill(0, 101); }
    void OnClickConditions();
    void OnClickShapes();
    void OnClickAbove();
    void UseSkill(std::uint32_t heavyFlight, std::uint32_t lightFlight);
    BattleCameraControl& Eye() const;

    GalleryMap map_;
    // In the order of their adding, heroes before monsters. The click methods use fixed indices
    // into it.
    std::vector<Ref<BattleObjectData>> people_;
    // Counts single hits, not clicks: six fighters move it on by 6 at each click, and damage and
    // weakness are taken from it.
    int hits_ = 0;
    // Whether the monitor camera follows people_[1]. OnClickAbove turns it over.
    bool isAbove_ = false;
    Handler onClickOpening_{"OnClickOpening", this, &BattleGallery::OnClickOpening};
    Handler onClickHit_{"OnClickHit", this, &BattleGallery::OnClickHit};
    Handler onClickHeal_{"OnClickHeal", this, &BattleGallery::OnClickHeal};
    Handler onClickHeavy_{"OnClickHeavy", this, &BattleGallery::OnClickHeavy};
    Handler onClickLight_{"OnClickLight", this, &BattleGallery::OnClickLight};
    Handler onClickConditions_{"OnClickConditions", this, &BattleGallery::OnClickConditions};
    Handler onClickShapes_{"OnClickShapes", this, &BattleGallery::OnClickShapes};
    Handler onClickAbove_{"OnClickAbove", this, &BattleGallery::OnClickAbove};
};
