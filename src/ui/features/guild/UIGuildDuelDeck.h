#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Label;
class UIColosseumDeckPages;

namespace Norwend::Models {
class ColosseumFormation;
}

// The player's decks for duels of his guild, and what the chosen one costs.
class UIGuildDuelDeck : public NorwendBehaviour {
public:
    void Setup(std::uint32_t seasonId);  // whose limit counts; 0: none
    bool IsReady() const;                // or tells why not; silent until the decks have come
    Callback<> onEdit;                   // the character window opens
    Callback<> onEdited;                 // and is closed again

    static bool IsLimitation() { return isLimitation_; }  // the deck that the character window shows

private:
    using Formation = Norwend::Models::ColosseumFormation;
    void OnShown() override;
    void ShowDecks();
    void ShowCost();
    void OnSelectDeck(int index);
    void OnClickTeamEdit();

    Bound<UIColosseumDeckPages> decks{"decks"};
    Bound<Label> costLabel{"costLabel"}, costValueLabel{"costValueLabel"};
    Handler onClickEdit_{"OnClickTeamEdit", this, &UIGuildDuelDeck::OnClickTeamEdit};
    std::uint32_t limit_ = 0;
    static inline bool isLimitation_ = false;
};
