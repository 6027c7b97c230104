/*
 * Handles the drama commands that offer a quest, report one as done and open the windows at either
 * end of a character's story chapter. A command checks its arguments and does nothing more if they
 * don't fit; otherwise it opens a window or sends a request. The callback given to OpenAndWait
 * then reads the player's choice and either chains to a scene or leaves a routine in deferred_.
 * The server's answer to an order reaches that routine through IsSuccess and hasQuestAnswer_,
 * which OnQuestOrdered sets.
 */
#include "engine/Log.h"
#include "engine/Until.h"
#include "masterdata/QuestData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryMode.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/quest/UIQuestOrderWindow.h"
#include "ui/features/story/UIStoryStartEndWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

static constexpr float kPatience = 5;  // with the server's answers

// With questData null, OnQuestOrdered drops an answer that still comes for the former offer.
// offeredQuest_ stays, so QuestCode can still name that quest.
void DramaCommands::ResetQuestOrderStatus() {
    questData = nullptr;
    IsSuccess = false;
}

// ---- A quest is offered: the server's word counts, unless whoever plays the drama has named the quest

// The scene for whoever takes it, that for whoever doesn't, and the quest, unless the drama was played for one.
void DramaCommands::OpenQuestOrder(const Arguments& arguments) {
    ResetQuestOrderStatus();
    hasQuestAnswer_ = false;
    // An option of 0 means that the drama wasn't played for a quest, so the third argument must
    // name one. With option 7, two scenes are enough and quest 7 is offered whatever the third
    // argument says.
    const bool isOwn = drama_.options_.option == 0;
    const auto named = arguments.size() >= 3 ? ParseNumber<std::uint32_t>(arguments[2]) : std::nullopt;
    if (arguments.size() < 2 || (isOwn && !named))
        return Log::Warning("a drama offers a quest by </open_menu_quest_order$SCENE$OTHER_SCENE$QUEST>");
    questData = QuestTableHelper::GetQuest(isOwn ? *named : drama_.options_.option);
    if (!questData)
        return;
    offeredQuest_ = questData->code;
    if (isOwn) {
        // Added before the window opens, so that the answer can't come before anyone listens for
        // it.
        auto& answers = QuestModel::GetQuestModel().OnRecvQuestOrderStatus;
        answers.Add(this, &DramaCommands::OnQuestOrdered);
    }
    // The player has to choose here, so skipping ends.
    drama_.isSkipping_ = false;
    const auto setUp = [](UIQuestOrderWindow& window) {
        window.OpenQuestQrderWindow(*questData, QuestModel::GetGroupQuestRewards(questData->groupCode),
                                    UIQuestOrderWindow::QuestOrderType::Drama);
    };
    // The callback holds its own copy of the arguments, as it runs after this call. Only an
    // accepted offer of the drama's own waits for the server; with {"a", "b"} and option 7,
    // accepting goes straight to "a" and declining to "b".
    OpenAndWait<UIQuestOrderWindow>(setUp, [=, this](const UIQuestOrderWindow& window) {
        if (window.Result && isOwn)
            deferred_ = {&DramaCommands::WaitForQuestOrder, arguments};
        else
            ChainTo(arguments[window.Result ? 0 : 1]);
    });
}

// An answer about another quest leaves the subscription in place; the first that matches ends it.
void DramaCommands::OnQuestOrdered(std::uint32_t questCode, bool success) {
    if (!questData || questData->code != questCode)
        return;
    IsSuccess = success;
    hasQuestAnswer_ = true;
    QuestModel::GetQuestModel().OnRecvQuestOrderStatus.Remove(this, &DramaCommands::OnQuestOrdered);
}

Routine DramaCommands::WaitForQuestOrder(Arguments arguments) {
    const int drama = number_;
    // Running out of patience needs no case of its own: IsSuccess is still false from the reset,
    // so the second scene follows.
    co_await Until([this] { return hasQuestAnswer_; }, kPatience);
    // If number_ has changed during the wait, the answer no longer concerns what is playing and
    // mustn't redirect it.
    if (drama == number_)
        ChainTo(arguments[IsSuccess ? 0 : 1]);
}

// ---- A quest is done

// That with which it was played, else the last one that it has offered. 0: none.
std::uint32_t DramaCommands::QuestCode() const {
    // An option that the quest table lacks gives 0; it doesn't fall back on offeredQuest_.
    const std::uint32_t code = drama_.options_.option ? drama_.options_.option : offeredQuest_;
    return QuestTableHelper::GetQuest(code) ? code : 0;
}
void DramaCommands::SendQuestClear(const Arguments&) {
    if (const auto code = QuestCode())
        QuestModel::GetQuestModel().SendQuestClearRequest(code);
}

void DramaCommands::SendQuestClearAndWait(const Arguments& arguments) {
    const auto code = QuestCode();
    if (!code)
        return;
    // Comes before the request, so that the code is already registered when the answer arrives.
    QuestModel::GetQuestModel().AddIgnoreWaitCode(code);
    SendQuestClear(arguments);
    drama_.Start(WaitForReward(BeginWaiting()));
}

// Waits in two steps: a limited time for the reward window to appear, then until it is closed. If
// it never appears, the pause is lifted all the same, or the drama would stand still.
Routine DramaCommands::WaitForReward(int waiting) {
    const auto isShown = [] {
        const auto reward = WindowManager::GetWindow(WindowIndex::QuestReward);
        return reward && reward->IsOpen();
    };
    if (co_await Until(isShown, kPatience))
        co_await WindowManager::UntilClosed(WindowIndex::QuestReward);
    if (waiting == number_)
        drama_.IsPause = false;
}

// ---- Chapters of a character's story

void DramaCommands::StoryStart(const Arguments& arguments) {
    const auto code = arguments.empty() ? std::nullopt : ParseNumber<std::uint64_t>(arguments[0]);
    const auto story = code ? CharacterStoryTableHelper::GetCharacterStory(*code) : nullptr;
    if (!story || StoryMode::IsDramaMemories)
        return;
    // A missing or unreadable second argument counts as 0. So {"31", "1", "other"} lets the player
    // decline and go to "other", while {"31", "0", "other"} offers only a yes and never chains.
    const bool canDecline = arguments.size() >= 2 && ParseNumber<std::int32_t>(arguments[1]).value_or(0) != 0;
    const auto setUp = [=](UIStoryStartEndWindow& window) {
        using Status = UIStoryStartEndWindow::OPEN_STATUS;
        window.SetupStart(*story, canDecline ? Status::YESNO : Status::YES);
    };
    OpenAndWait<UIStoryStartEndWindow>(setUp, [=, this](const UIStoryStartEndWindow& window) {
        if (canDecline && arguments.size() >= 3 && !window.IsStart)
            ChainTo(arguments[2]);
    });
}

void DramaCommands::StoryEnd(const Arguments& arguments) {
    const auto code = arguments.empty() ? std::nullopt : ParseNumber<std::uint64_t>(arguments[0]);
    const auto story = code ? CharacterStoryTableHelper::GetCharacterStory(*code) : nullptr;
    if (!story || StoryMode::IsDramaMemories)
        return;
    // There is nothing to choose at the end of a chapter, so the callback is empty.
    OpenAndWait<UIStoryStartEndWindow>([=](UIStoryStartEndWindow& window) { window.SetupEnd(*story); },
                                       [](const WindowBase&) {});
}
