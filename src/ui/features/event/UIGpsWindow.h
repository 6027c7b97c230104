#pragma once
#include "core/assets/ResourcesManager.h"
#include "engine/Callback.h"
#include "engine/Location.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Prefab;

namespace NorwendData {
struct GpsListTableData;
}

// Where the player stands on the map of an event, and the gifts that wait at that very place.
class UIGpsWindow : public WindowBase {
public:
    using Codes = std::vector<std::uint32_t>;
    void SetUp(Ptr<const NorwendData::GpsListTableData> data);

private:
    void OnFrame() override;
    void OnHidden() override;
    void LoadMap();
    Routine LoadGifts();
    void OnLocated();
    bool IsGiftHere() const;
    void MoveFlag();
    void PointTo(Vector2 beyond);

    void OnConfirm();
    void OnResponseGpsGetBonus(std::uint32_t result, const Codes& giveDatas, const Codes& gaveDatas);
    void Refuse(const std::string& text);
    Routine ShowGifts(Codes given, Codes before);
    Routine ShowGift(std::uint32_t giveCode, const char* info, const char* detail);
    void OnCancel() { Close(); }

    Bound<SceneObject> objRootText{"objRootText"}, objRootMap{"objRootMap"}, mapRoot{"mapRoot"};
    Bound<Label> gpsPotisionLabel{"gpsPotisionLabel"}, gpsMapPotisionLabel{"gpsMapPotisionLabel"};
    Bound<SceneObject> spriteFlagRoot{"spriteFlagRoot"}, spriteFlag{"spriteFlag"}, spriteFlagBg{"spriteFlagBg"};
    Bound<SceneObject> objPreparationEffect{"objPreparationEffect"};  // a gift waits here
    Setting<float> mapViewTop{"mapViewTop", 40}, mapViewHeight{"mapViewHeight", 700}, mapMargin{"mapMargin", 30};
    Handler onConfirm_{"OnConfirm", this, &UIGpsWindow::OnConfirm};
    BackHandler onCancel_{"OnCancel", this, &UIGpsWindow::OnCancel};
    WhileShown screen_{this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements}};

    Ptr<const NorwendData::GpsListTableData> gpsData;
    Norwend::Zoz::LoadHandle<Prefab> mapLoad_;
    Ref<SceneObject> objDeleteMap;
    std::optional<Location::Place> place_;  // none while it is still looked for
    std::optional<Codes> receivedDatas;     // none until the server has told
    bool canGpsEffect = true;               // not once the player has asked for the gift
    CommunicationWaiting::Hold waiting_;
};
