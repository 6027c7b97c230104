#pragma once
#include "masterdata/EventEnemyLibraryData.h"
#include "models/character/CharacterTradeModel.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "ui/windows/WindowBase.h"

class Label;
class TradeCountdown;

// Lets the player name a beast that may be traded in an event: which one, then at which rarity.
class TradeBeastChoice : public Tracked {
public:
    using Character = Ptr<const NorwendData::CharacterData>;
    void Begin(std::uint32_t eventCode, const Callback<Character>& onChosen);

private:
    using Enemy = NorwendData::EventEnemyLibraryData::EventEnemyLibraryEnemyData;
    void ShowBeasts();
    void OnBeast(const Enemy& beast);
    void OnForm(Character character) { onChosen_(character); }
    std::uint32_t eventCode_ = 0;
    Callback<Character> onChosen_;
    Following asking_;
};

// Where players trade beasts: the ways to the offers of others, to the player's own and to what has been traded.
class UICharacterTradeWindow : public WindowBase {
public:
    static void Show(std::uint32_t eventCode);
    void TemporirityDisplay(bool show) override;

private:
    using Model = Norwend::Models::CharacterTradeModel;

    void Setup(std::uint32_t eventCode);
    void OnShown() override;
    void OnInformation(const Model::Information& information);
    void OnClickSearchBeast();
    void OnClickListingBeast();
    void OnClickTradeHistory();
    void OnClickTradeTutorial();
    void OnClickClose() { Close(); }
    static bool HasToWait(std::uint64_t untilSeconds, const char* textKey);

    using Me = UICharacterTradeWindow;
    Handler onClickSearch_{"OnClickSearchBeast", this, &Me::OnClickSearchBeast},
        onClickListing_{"OnClickListingBeast", this, &Me::OnClickListingBeast},
        onClickHistory_{"OnClickTradeHistory", this, &Me::OnClickTradeHistory},
        onClickTutorial_{"OnClickTradeTutorial", this, &Me::OnClickTradeTutorial};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::uint32_t eventCode_ = 0;
    std::uint64_t bidCoolTime_ = 0, exhibitCoolTime_ = 0;  // their ends, in the server's seconds
    TradeBeastChoice choice_;
};

// Until when the player has to wait.
class UICharacterTradeCoolTimeWindow : public WindowBase {
public:
    void Setup(const std::string& text, std::uint64_t endSeconds);

private:
    void OnClickButton() { Close(); }
    Bound<Label> textLabel{"textLabel"};
    Bound<TradeCountdown> countDown{"countDown"};
    BackHandler onClickButton_{"OnClickButton", this, &UICharacterTradeCoolTimeWindow::OnClickButton};
};

// How a trade has ended; with it, the window of the offer goes.
class UICharacterTradeConfirmWindow : public WindowBase {
public:
    static void Show(const char* titleKey, const char* messageKey);
    void Close() override;

private:
    void OnClickClose() { Close(); }
    Bound<Label> titleLabel{"titleLabel"}, messageLabel{"messageLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterTradeConfirmWindow::OnClickClose};
};
