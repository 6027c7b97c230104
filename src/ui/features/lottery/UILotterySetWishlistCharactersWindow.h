#pragma once
#include <map>

#include "CellPages.h"
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class UILotteryResultItemCell;
class UITeamFormationTab;

// Whom the player wishes to draw. One tap chooses.
class UILotterySetWishlistCharactersWindow : public WindowBase {
public:
    Callback<> onChosen;
    void Setup(std::uint64_t lotteryCode, std::uint32_t slotNo);
    void Open() override;
    void Close() override;

private:
    using Character = Ptr<const NorwendData::CharacterData>;
    void OnWake() override;
    void OnClickRarityButton(int rarity);
    void ShowRarity(int rarity);
    void Choose(std::uint64_t characterCode);
    void OnClickClose() { Close(); }

    BoundList<UITeamFormationTab> rarityTabs{"rarityTabs", 6};
    Bound<ScrollPageController> pages{"pages"};
    Template<Widget> page{"page"};
    Template<UILotteryResultItemCell> characterCell{"characterCell"};
    Bound<SceneObject> emptyLabel{"emptyLabel"};
    Setting<int> maxCellCount{"maxCellCount", 18};  // of a page
    BackHandler onClickClose_{"OnClickClose", this, &UILotterySetWishlistCharactersWindow::OnClickClose};

    std::uint64_t lotteryCode_ = 0;
    std::uint32_t slotNo_ = 0;
    int rarity_ = 0;
    std::map<int, std::vector<Character>> byRarity_;
    CellPages characters_;
};
