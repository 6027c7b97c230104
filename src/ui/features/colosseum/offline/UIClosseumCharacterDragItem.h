#pragma once
#include "ui/features/colosseum/offline/UIColosseumCostCard.h"

class ColosseumOfflineAI;
class UIColosseumBattleMain;

// A card that brings somebody to where it is dragged. He begins when the next cards come; then it is another one.
class UIClosseumCharacterDragItem : public UIColosseumCostCard {
public:
    void Initialize(UIColosseumBattleMain& battle);
    void Refresh();

private:
    void OnDrag(Vector2 delta) override;
    void OnDragEnd() override { isDrop_ = true; }
    Setting<int> type{"type", 1};  // what it costs
    Ref<UIColosseumBattleMain> battle_;
    Ref<ColosseumOfflineAI> rootCharacter_;
    bool isDrop_ = false;
};
