#pragma once
#include <functional>

#include "GalleryMap.h"
#include "core/NorwendBehaviour.h"

class BattleObjectData;
class Label;
class NorwendObjectData;

// Objects of the world as the game makes them, and what can happen to them: ./run --show WorldGallery. Everybody does
// what the buttons say.
class WorldGallery : public Component {
private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDrag(Vector2 delta) override;
    void OnScroll(float delta) override;

    template <class Look>
    void Add(const Look& look, Vector3 place, bool isSummoned);
    void All(const char* name, const std::function<void(BattleObjectData&)>& what);

    void OnClickStand();
    void OnClickRun();
    void OnClickTurn();
    void OnClickAttack();
    void OnClickGreet();
    void OnClickFlinch();
    void OnClickPush();
    void OnClickThrow();
    void OnClickStun();
    void OnClickStop();
    void OnClickDie();
    void OnClickRevive();

    GalleryMap map_;
    Ref<SceneObject> world_, eye_;
    std::vector<Ref<BattleObjectData>> people_;
    float yaw_ = 180, pitch_ = 12, distance_ = 9;
    Bound<Label> state{"state", Absent};
    Handler onClickStand_{"OnClickStand", this, &WorldGallery::OnClickStand, Absent};
    Handler onClickRun_{"OnClickRun", this, &WorldGallery::OnClickRun, Absent};
    Handler onClickTurn_{"OnClickTurn", this, &WorldGallery::OnClickTurn, Absent};
    Handler onClickAttack_{"OnClickAttack", this, &WorldGallery::OnClickAttack, Absent};
    Handler onClickGreet_{"OnClickGreet", this, &WorldGallery::OnClickGreet, Absent};
    Handler onClickFlinch_{"OnClickFlinch", this, &WorldGallery::OnClickFlinch, Absent};
    Handler onClickPush_{"OnClickPush", this, &WorldGallery::OnClickPush, Absent};
    Handler onClickThrow_{"OnClickThrow", this, &WorldGallery::OnClickThrow, Absent};
    Handler onClickStun_{"OnClickStun", this, &WorldGallery::OnClickStun, Absent};
    Handler onClickStop_{"OnClickStop", this, &WorldGallery::OnClickStop, Absent};
    Handler onClickDie_{"OnClickDie", this, &WorldGallery::OnClickDie, Absent};
    Handler onClickRevive_{"OnClickRevive", this, &WorldGallery::OnClickRevive, Absent};
};
