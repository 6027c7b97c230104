#pragma once
#include "UICharacterCells.h"

// A beast that may be recycled, or not: then the cell says why.
class UICharacterCellRecycleMonster : public UICharacterCellLarge {
public:
    using Facilities = std::vector<Ptr<const NorwendData::NorwendFacilityData>>;
    Bound<SceneObject> inUseLabel{"inUseLabel"}, rarityLabelRoot{"rarityLabelRoot"};
    Bound<Label> rarityLabel{"rarityLabel"};

    bool isEffectiveness = true;   // the player may still choose more
    std::uint32_t numOfAnima = 0;  // that it gives
    bool IsDisable = false;

    struct Rules {
        bool isInTeam = false, isSelectedServant = false;
        std::uint32_t maxRarity = 0;
        const Facilities& allFacility;  // which of them takes higher rarities
    };
    void Setup(const Shared<Character>& character, const Rules& rules, eIconDisp mark, ScrollView* scroll,
               const OnTapHandler& onTap);
    void SetupCharacter(const Shared<Character>& character) override;
    void SetupSelectNumber(int selectNumber);  // 0 hides it
    void SetEffectivenessStatus(bool active);
    void ShowStatus(SceneObject& label);  // from the beginning of its fading

private:
    void DisabledStatus();
    void NormalStatus();
    void CheckRarity(std::uint32_t maxRarity, const Facilities& facilities);
    void TellNeededRarity(UICharacterCellBase& cell);
    std::uint32_t Rarity() const;
};
