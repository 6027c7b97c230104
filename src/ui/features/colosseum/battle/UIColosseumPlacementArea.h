#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"

class ColosseumObjectData;
class MeshRenderer;
class UIColosseumCardsController;

// The ground of a card battle under the player's finger. It shows where a card may be played: the more towers have
// fallen, the further. Somebody who isn't confirmed yet can be asked for again by a touch.
class UIColosseumPlacementArea : public NorwendBehaviour {
public:
    void Initialize(UIColosseumCardsController& hand);
    void FinalizeUI();

    void SetActivePlacementArea(bool active, std::uint32_t slotId);  // the zones that are open to this card shine
    bool CanPlaceCharacter(Vector3 position, std::uint32_t slotId) const;
    void TellOutside() const;  // where no card may be played
    void SetActiveCancelObject(bool isActive);
    bool IsUnderFinger() const;  // and not the hand, the mark that cancels, or a button

private:
    struct Zone {
        Ptr<const NorwendData::ColosseumPlacementData> row;
        Ref<MeshRenderer> renderer;
        bool isLit = false;
        float light = 0;
    };
    void OnFrame() override;
    void OnHidden() override;
    void OnRemoved() override { FinalizeUI(); }
    void CreatePlacementArea();
    static bool HasFreeArea(const ColosseumObjectData& character);
    static std::uint32_t GetPlayersScore(std::uint32_t slotId);  // zones below it are open

    void Press(SceneObject* ui, bool isDown, Vector2 position);
    void Tap(SceneObject* ui);
    void Hold(Ref<ColosseumObjectData> character);

    Bound<SceneObject> cancelObject{"cancelObject"};
    Setting<Color> zoneColor{"zoneColor", {0.3f, 0.7f, 1, 0.45f}};
    Ref<UIColosseumCardsController> hand_;
    std::vector<Zone> zones_;
    Ref<ColosseumObjectData> held_;  // hovers, and was touched
};
