#pragma once
#include "UICharacterTradeWindow.h"
#include "core/WindowIndex.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/ScreenHold.h"

class Button;
class UIItemDataIcon;
struct TradeOffer;

// One side of a trade: a beast, or the place for it.
class UICharacterTradeRegisterCell : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const char* captionKey, const Shared<Character>& character);
    void SetupData(const Shared<Character>& character);  // null: it is empty
    const Shared<Character>& CharacterInfo() const { return characterInfo_; }
    void SetTouchable(bool isTouchable);

private:
    Bound<Label> label{"label"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> emptyRoot{"emptyRoot"};
    Bound<Button> button{"button"};
    Shared<Character> characterInfo_;
};

// Two beasts that are to change hands: in the player's own offer, which he may take back while it stands, or in one of
// another player that he takes.
class UICharacterTradeRegisterWindow : public WindowBase {
public:
    void SetupRegister(std::uint32_t eventCode);
    void SetupNegotiation(std::uint32_t eventCode, TradeBeastChoice::Character offered, const TradeOffer& offer);

private:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Model = Norwend::Models::CharacterTradeModel;

    void OnShown() override;
    void SetListed(bool isListed);
    void UpdateButtonState();
    bool IsNotSelectable(const Character& character) const;
    bool IsTradable(const Character& character) const;

    void OnInformation(const Model::Information& information);
    void OnExhibited(std::uint32_t result);
    void OnBid(std::uint32_t result);
    void OnRequestChosen(TradeBeastChoice::Character character);

    void OnClickGiveCharacterCell();
    void OnClickRequestCharacterCell();
    void OnClickButton();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, buttonLabel{"buttonLabel"};
    Bound<Button> button{"button"};
    Bound<UICharacterTradeRegisterCell> giveCell{"giveCell"}, requestCell{"requestCell"};
    Bound<SceneObject> limitTimeRoot{"limitTimeRoot"};  // while an offer stands
    Bound<TradeCountdown> limitTime{"limitTime"};
    using Me = UICharacterTradeRegisterWindow;
    Handler onClickGive_{"OnClickGiveCharacterCell", this, &Me::OnClickGiveCharacterCell, Absent},
        onClickRequest_{"OnClickRequestCharacterCell", this, &Me::OnClickRequestCharacterCell, Absent},
        onClickButton_{"OnClickButton", this, &Me::OnClickButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterTradeBase}};

    std::uint32_t eventCode_ = 0;
    std::uint32_t offerId_ = 0;         // of another player; 0: the player makes one himself
    std::uint64_t wantedBaseCode_ = 0;  // what that player wants
    bool isListed_ = false, isWithdrawing_ = false;
    TradeBeastChoice choice_;
};
