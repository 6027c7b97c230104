#pragma once
#include <map>

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "core/NorwendBehaviour.h"
#include "ui/features/colosseum/battle/UIColosseumCard.h"

class CircularSectorMeshRenderer;
class TweenAlpha;
class UIColosseumBattleMainOnline;
class UIColosseumPlacementArea;

// The player's hand in a card battle. It asks the server for whoever is played, lets him hover until the turn ends, and
// takes him back when he was refused.
class UIColosseumCardsController : public NorwendBehaviour {
public:
    static constexpr std::size_t NextCardSlotNumber = 4;  // shows what will be dealt next
    using Card = Norwend::Network::mission_protocol::colosseum_deck_struct;

    void Initialize(UIColosseumBattleMainOnline& battle);
    void FinalizeUI();
    void TakeBack();  // whatever is being played: it is a card in the hand again
    UIColosseumCard* GetCard(std::size_t handNum) const { return colosseumCards.Get(handNum); }
    UIColosseumPlacementArea& GetPlacementArea() const { return *cardPushArea; }
    Vector3 FloatingOffset() const { return floatingOffset; }  // of somebody who hasn't landed

    // ---- Which card is meant
    void SetPushCardFlag(UIColosseumCard* chosen);  // by a tap; null: none
    void SetDragCardFlag(UIColosseumCard* dragged);
    UIColosseumCard* PushedCard() const { return FindCard(UIColosseumCard::CardStateType::SelectPush); }
    bool IsDragging() const { return FindCard(UIColosseumCard::CardStateType::SelectDrag); }
    void SetNewCards();  // a turn has ended: those that were dealt in it can be played
    void RefreshCostColor();

    // ---- Playing it
    Ref<ColosseumObjectData> CreateCharacter(std::uint32_t slotId);  // not yet seen
    void CharacterSetting(UIColosseumCard& card, ColosseumObjectData& character, Vector3 position);
    void Replace(ColosseumObjectData& character);  // once more, where he hovers
    void DeleteAllWaittingEffects() { waitingEffects_.clear(); }

    void SetMessageText(const std::string& text, float seconds);  // over the hand
    void SetupSkillArea(ColosseumObjectData* owner);              // what he would reach; null: nothing is shown

private:
    struct CharacterCreateSetting {
        Ref<ColosseumObjectData> character;
        Vector3 position;
        bool isReplacement;
    };
    void OnRemoved() override { FinalizeUI(); }
    void OnAppPause(bool paused) override;
    UIColosseumCard* FindCard(UIColosseumCard::CardStateType state) const;
    void SetStates(const UIColosseumCard* chosen, UIColosseumCard::CardStateType state,
                   UIColosseumCard::CardStateType others);
    void Send(std::uint32_t handNum, std::uint32_t slotId, const CharacterCreateSetting& setting);
    void CreateCharacterSuccess(std::uint32_t result, std::uint32_t handNum, const Card& next);
    void Deal(UIColosseumCard& card, const Card& next);
    void OnAddDeckCharacter(std::uint32_t teamId, const Card& dealt);
    void ChangeCardData(const Card& dealt);
    void TellNewMarks() const;
    void Refuse(UIColosseumCard& card, const CharacterCreateSetting& setting);
    void Land(ColosseumObjectData& character, Vector3 position) const;

    BoundList<UIColosseumCard> colosseumCards{"colosseumCards", 5};
    Bound<UIColosseumPlacementArea> cardPushArea{"cardPushArea"};
    Bound<Label> messageLabel{"messageLabel"};
    Bound<TweenAlpha> messageTweenAlpha{"messageTweenAlpha"};
    Setting<Vector3> floatingOffset{"floatingOffset", {0, 1, 0}};
    Setting<float> landingTime{"landingTime", 0.3f}, limitLandingTime{"limitLandingTime", 0.1f};  // seconds

    Ref<UIColosseumBattleMainOnline> battle_;
    std::map<std::uint32_t, CharacterCreateSetting> charaSettings_;  // by hand place, until the server has answered
    std::map<std::uint32_t, HeldEffect> waitingEffects_;             // the same, until the turn ends
    Ref<CircularSectorMeshRenderer> skillArea_;
};
