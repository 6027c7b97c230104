/*
 * Declares the window that shows what tickets gave and can use more of them without closing. Setup
 * hands over the round, PlayResult runs it, and ShowButtons and OnClickOnMore lead into the next.
 */
#pragma once
#include "LotteryResultBase.h"
#include "masterdata/Views.h"
#include "protocol/Forward.h"

// What the player has drawn with tickets. While he has some left, he can go on.
class UILotteryItemWindow : public LotteryResultBase {
public:
    using Items = std::vector<Norwend::Network::mission_protocol::bought_lottery_pack_item>;
    // May be called again while the window is open; the running show is then dropped for the new
    // items.
    void Setup(const NorwendData::INorwendItemData& ticket, const Items& items, std::uint32_t count);

private:
    struct Newcomer {
        std::uint64_t characterCode;
        std::uint32_t playCode;  // how he comes
    };
    void Opened() override;
    void Begin();
    Routine PlayResult();
    Routine IntroduceNewcomers();
    std::vector<Newcomer> Newcomers() const;
    void ShowResultMultiple();
    void ShowButtons();
    void OpenDetailInfoWindow(std::uint64_t itemCode);
    void OnClickOnMore();
    void OnClickClose() { Close(); }

    Bound<UILotteryResultItemCell> ticketCell{"ticketCell"};  // until the chest opens
    Bound<SceneObject> multiResultRoot{"multiResultRoot"}, resultItemTable{"resultItemTable"};
    Template<UILotteryResultItemCell> resultItemCell{"resultItemCell"};
    Bound<SceneObject> oneMoreButtonRoot{"oneMoreButtonRoot"}, closeButtonRoot{"closeButtonRoot"};
    Bound<Label> oneMoreUseButtonLabel{"oneMoreUseButtonLabel"};
    Handler onClickOnMore_{"OnClickOnMore", this, &UILotteryItemWindow::OnClickOnMore, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UILotteryItemWindow::OnClickClose, Absent};

    NorwendData::INorwendItemData ticket_;
    Items items_;
    // Tickets to use in the next round; ShowButtons lowers it to what is held, unless none is.
    std::uint32_t useCount_ = 0;
    std::vector<Ref<UILotteryResultItemCell>> cells_;
    // Kept so that Begin can stop a show that still runs.
    RoutineHandle show_;
};
