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
    BattleCameraControl& Eye() const;

    GalleryMap map_;
    std::vector<Ref<BattleObjectData>> people_;
    int hits_ = 0;
    Handler onClickOpening_{"OnClickOpening", this, &BattleGallery::OnClickOpening};
    Handler onClickHit_{"OnClickHit", this, &BattleGallery::OnClickHit};
    Handler onClickHeal_{"OnClickHeal", this, &BattleGallery::OnClickHeal};
};
