#pragma once
#include "BoxLotteryPanels.h"
#include "core/assets/ResourcesManager.h"
#include "models/OrderedMap.h"
#include "protocol/Forward.h"
#include "ui/windows/WindowBase.h"

class Button;
class TextureWidget;
class UIIcon;

// One of the ways to draw: once, some times, or as often as can be.
class UIBoxLotteryBuy : public NorwendBehaviour {
public:
    void Show(const std::string& count, std::uint64_t priceCode, std::uint32_t price);  // 0: it tells no price
    Bound<Button> button{"button"};

private:
    Bound<Label> countLabel{"countLabel"}, priceLabel{"priceLabel"};
    Bound<UIIcon> priceIcon{"priceIcon"};
    Bound<SceneObject> pricePart{"pricePart"}, paymentRoot{"paymentRoot"};
};

// A box with a known number of each thing, from which the player draws until it is empty. Then there may be another.
class UIBoxLotteryWindow : public WindowBase {
public:
    static void OpenFor(std::uint32_t boxCode);
    void Setup(std::uint32_t boxCode);

private:
    using Lottery = Ptr<const NorwendData::BoxLotteryData>;
    using BoxItems = std::vector<Norwend::Network::mission_protocol::box_lottery_item>;
    using Items = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    using Counts = OrderedMap<std::uint64_t, std::uint32_t>;
    void OnShown() override;
    void OnHidden() override;

    // ---- What is in the box
    UIBoxLotteryAllLineup::Boxes Boxes() const;
    UIBoxLotteryLineup::Lines Lines() const;
    bool ArePickupsGone() const;  // false where there are none
    void Take(std::uint32_t lotteryCode, std::uint32_t left, const BoxItems& items);
    void LoadPicture();
    void Refresh();
    void ShowTime();
    bool CanUse() const;  // the server has told, and its conditions hold
    bool MayUse() const;  // the same, told to the player

    // ---- Drawing
    Routine Look();
    Routine Draw(std::uint32_t type);
    Routine FillAnew();
    void Buy(std::uint32_t type);
    void PlayResult(const Items& items, const Items& excluded, const Counts& then, const std::string& title);
    static void ShowItems(const Counts& items, const std::string& title);

    void OnClickBuyOne();
    void OnClickBuySet();
    void OnClickBuyBurst();
    void OnClickResetBox();
    void OnClickHelp();
    void OnClickViewLineup();
    void OnClickViewAllLineup();
    void OnClickViewResetBonus();
    void OnClickLineupReset();
    void OnClickClosePanel();
    void OnClickClose();

    Bound<TextureWidget> texBackGround{"texBackGround"};
    Bound<Label> labTitle{"labTitle"}, labTime{"labTime"}, labCurrency{"labCurrency"}, labLeft{"labLeft"};
    Bound<SceneObject> objTimeRoot{"objTimeRoot"}, buyRoot{"buyRoot"}, labWhiteOut{"labWhiteOut"};
    Bound<UIItemDataIcon> icoCurrency{"icoCurrency"};
    BoundList<UIBoxLotteryBuy> buys{"buys", 3};  // by enum_boxlottery_buy_type
    Bound<Button> btnRsetBox{"btnRsetBox"}, btnLineupReset{"btnLineupReset"};
    Bound<UIBoxLotteryLineup> lineup{"lineup"};
    Bound<UIBoxLotteryAllLineup> allLineup{"allLineup"};
    Bound<UIBoxLotteryResetBonus> resetBonus{"resetBonus"};
    BoundList<SceneObject> panels{"panels", 3};  // that these lie on
    Setting<std::uint32_t> uitNecessaryStage{"uitNecessaryStage", 1},
        uitPickupStage{"uitPickupStage", 10};  // so many draws are all shown; so many if a featured thing is among them
    using Me = UIBoxLotteryWindow;
    Handler onClickOne_{"OnClickBuyOne", this, &Me::OnClickBuyOne},
        onClickSet_{"OnClickBuySet", this, &Me::OnClickBuySet},
        onClickBurst_{"OnClickBuyBurst", this, &Me::OnClickBuyBurst},
        onClickReset_{"OnClickResetBox", this, &Me::OnClickResetBox},
        onClickHelp_{"OnClickHelp", this, &Me::OnClickHelp},
        onClickLineup_{"OnClickViewLineup", this, &Me::OnClickViewLineup},
        onClickAll_{"OnClickViewAllLineup", this, &Me::OnClickViewAllLineup},
        onClickBonus_{"OnClickViewResetBonus", this, &Me::OnClickViewResetBonus},
        onClickLineupReset_{"OnClickLineupReset", this, &Me::OnClickLineupReset},
        onClickClosePanel_{"OnClickClosePanel", this, &Me::OnClickClosePanel};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::uint32_t boxCode_ = 0, left_ = 0, resets_ = 0;
    Lottery lottery_;
    bool isKnown_ = false;              // the server has told what is in it
    UIBoxLotteryLineup::Counts items_;  // by the code of their line
    bool isAwaiting_ = false;
    Norwend::Zoz::LoadHandle<Texture> picture_;
};
