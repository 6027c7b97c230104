#pragma once
#include <optional>
#include <string>

#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class ColosseumObjectData;
class HitBox;
class Label;
class Tween;
class TweenPosition;
class UIColosseumCardsController;
class UIDragAndDrop;
class UIItemDataIcon;

// A card of a hand: somebody who can be called to the map. His player drags him there, or taps him and then the ground.
class UIColosseumCard : public NorwendBehaviour {
public:
    enum class CardStateType {
        Wait,            // can be played, as soon as there is elixir
        SelectPush,      // was tapped: the ground is next
        DisablePush,     // another one was
        SelectDrag,      // hangs on the finger
        DisableDrag,     // another one does
        WaittingCreate,  // the server is asked
        Created          // was dealt in this turn, and can be played in the next one
    };

    void Initialize(int handNum, std::uint32_t teamId, UIColosseumCardsController* hand);  // null: nobody plays it here
    void FinalizeUI();

    // A slot of the team; 0: none. Who mustn't see the cards sees their backs.
    void SetCardData(std::uint32_t slotId, bool isBlind = false);
    std::uint32_t GetSlotID() const { return slotId_; }
    int HandNum() const { return handNum_; }
    void RefreshCostColor();

    CardStateType CardState() const { return state_; }
    void SetCardState(CardStateType state);
    void ReverseSelectTween();

    bool TellNewMark();  // what it means, to whoever has never had such a card; false: there is nothing to tell

    void SetActive(bool isActive);  // the character under the finger: not over the hand
    void Resume();                  // the player comes back to the game

private:
    void OnRemoved() override { FinalizeUI(); }
    Ref<ColosseumObjectData> Data() const;
    bool IsEnoughElixir() const;
    bool IsUsable() const { return state_ != CardStateType::Created && IsEnoughElixir(); }
    void ShowCostFluctuation(const ColosseumObjectData* data);
    void ShowFace(bool isShown);
    std::string MeaningOfMark() const;  // empty: it has none
    void Refuse();
    void Tell(std::string text = "");
    void PlaySelectTween();

    void PressDownExecute();
    void PressUpExecute();
    void DragStartExecute();
    void DragExecute();
    void DragEndExecute();
    void DropDragObject();

    Bound<UIItemDataIcon> myIcon{"myIcon"};
    Bound<Label> myIconNameLabel{"myIconNameLabel", Absent}, costLabel{"costLabel"};
    Bound<SceneObject> face{"face", Absent}, blankSpriteObject{"blankSpriteObject"},
        frameEffectObject{"frameEffectObject", Absent};
    Bound<HitBox> myCollider{"myCollider", Absent};
    Bound<Tween> elixirShortageTween{"elixirShortageTween", Absent}, activeEffectTween{"activeEffectTween", Absent},
        stanbyTween{"stanbyTween", Absent};
    Bound<TweenPosition> tweenPosition{"tweenPosition", Absent};
    Bound<Label> immediateAddElixirLabel{"immediateAddElixirLabel", Absent}, debtElixirLabel{"debtElixirLabel", Absent};
    Bound<UIDragAndDrop> DragAndDrop{"DragAndDrop", Absent};
    Setting<Vector3> appearanceStartPosition{"appearanceStartPosition", {0, -240, 0}},
        selectPosition{"selectPosition", {0, 36, 0}};
    Setting<float> firstAppearanceDelaySeconds{"firstAppearanceDelaySeconds"};  // one card comes after the other

    Ref<UIColosseumCardsController> hand_;
    int handNum_ = -1;
    std::uint32_t teamId_ = 0, slotId_ = 0;
    CardStateType state_ = CardStateType::Wait;
    bool isFirstAppearance_ = true;
    Ref<ColosseumObjectData> dragObject_;        // under the finger
    std::optional<Vector3> successfulPosition_;  // where he could stand, lately
    bool isOverGround_ = false;                  // the finger
    HeldEffect marker_;                          // there
};
