#pragma once
#include <optional>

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
    void Setup(std::uint32_t seasonId, bool isLimited);  // whose limit counts then, if there is such a season
    bool IsReady() const;                                // or tells why not; silent until the decks have come
    Callback<> onEdit;                                   // the character window opens
    Callback<> onEdited;                                 // and is closed again

    static bool IsLimitation() { return edited_.isOn; }  // the deck that the character window shows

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
    struct Limit {
        bool isOn;
        std::optional<std::uint32_t> cost;  // that a deck may have at most, as the season says
    };
    Limit limit_{};
    static inline Limit edited_{};
};
