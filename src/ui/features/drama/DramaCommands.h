#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/WindowIndex.h"
#include "engine/Callback.h"
#include "engine/Routine.h"
#include "masterdata/Rows.h"
#include "ui/windows/WindowManager.h"

class Animation;
class UIDrama;
class UIDramaDescription;
class WindowBase;

// The commands that the text of a drama's row may hold: "</fade$out></wait_seconds$1>". They act in the order of the
// text. What takes its time is done after the others, and only the last of its kind in a row; a chain to another scene
// takes its place. One that can't be read does nothing.
class DramaCommands : public Tracked {
public:
    using Arguments = std::vector<std::string>;  // those behind the keyword

    explicit DramaCommands(UIDrama& drama) : drama_(drama) {}

    static bool HasSkipText(std::string_view text);  // its row has no balloon and needs no tap
    Routine Run(std::string text);
    void Forget();                   // what a row has left behind
    void ResetClips(bool evenIdle);  // of the layers over the scene
    void CloseDescription();         // also one that is still to come
    bool IsDescribing() const;       // which lies over the lines
    void BeginAnother();             // drama: nobody answers the one before any more

    // The last quest that a drama has offered, and whether the server has taken the order.
    static inline Ptr<const NorwendData::QuestData> questData;
    static inline bool IsSuccess = false;
    static void ResetQuestOrderStatus();

private:
    using Order = void (DramaCommands::*)(const Arguments&);
    using Work = Routine (DramaCommands::*)(Arguments);
    struct Command {
        std::string_view keyword;
        Order order = nullptr;  // at once
        Work work = nullptr;    // afterwards
    };
    struct Deferred {
        Work work = nullptr;
        Arguments arguments{};
    };
    static const Command kCommands[];

    void Execute(std::string_view word);
    void ChainTo(const std::string& index);

    // ---- The way through the scenes (DramaCommands.cpp)
    void Chain(const Arguments& arguments);
    void ChainIf(const Arguments& arguments);
    void ChainAnywhere(const Arguments& arguments);
    static bool Holds(const std::string& kind, const Arguments& arguments);
    void PauseOn(const Arguments&);
    void PauseOff(const Arguments&);
    void FilterOn(const Arguments&);
    void FilterOff(const Arguments&);
    void Configure(const Arguments& arguments);
    void Nothing(const Arguments&) {}

    // ---- What is seen and heard (DramaScreenCommands.cpp)
    Routine Fade(Arguments arguments);
    Routine Effect(Arguments arguments);
    void UiEffect(const Arguments& arguments);
    Routine UiEffectToItsEnd(Arguments arguments);
    Routine FullScreenEffect(Arguments arguments);
    Routine EnvironmentClip(Arguments arguments);
    Routine FlashClip(Arguments arguments);
    Routine BackFlashClip(Arguments arguments);
    Routine Play(Ref<Animation> player, const char* reset, Arguments arguments);
    static void Reset(Ref<Animation> player, const char* reset, bool evenIdle);
    void OldTale(const Arguments& arguments);
    void Headline(const Arguments& arguments);
    void SetPostEffect(const Arguments& arguments);
    Routine Description(Arguments arguments);
    void PlaySe(const Arguments& arguments);
    void PlayBgm(const Arguments& arguments);
    void EndBgm(const Arguments& arguments);
    void PlayCurrentBgm(const Arguments& arguments);
    Routine PlayMovie(Arguments arguments);
    Routine LoadStart(Arguments);
    Routine LoadEnd(Arguments);
    Routine WaitSeconds(Arguments arguments);
    Routine ResetBalloon(Arguments arguments);

    // ---- Windows and questions (DramaMenuCommands.cpp)
    using WindowIndex = Game::NewResources::WindowIndex;
    void OpenMenuWindow(const Arguments& arguments);
    void OpenTickets(const Arguments& arguments);
    void OpenMultiTickets(const Arguments& arguments);
    void OpenPage(const Arguments& arguments);
    void Confirm(const Arguments& arguments);
    void ConfirmDungeonExit(const Arguments& arguments);
    void AskYesNo(const Arguments& arguments, bool leavesDungeon);
    void HideMenu(const Arguments& arguments);
    void ShowFacilityModel(const Arguments& arguments);
    void OpenWorldMap(const Arguments&);
    void PlayNpcJoin(const Arguments& arguments);
    void PlayStoryNpcJoin(const Arguments& arguments);
    void GoToAvatarSetup(const Arguments&);
    void GoToAvatarItemPurchase(const Arguments&);
    void StartTutorial(const Arguments& arguments);
    void OpenNorwendBattle(const Arguments&);
    void PracticeNorwendBattle(const Arguments&);
    void EquipNorwendBattle(const Arguments&);
    void OpenNorwendBattleAssistant(const Arguments&);
    void StartNorwendBattle(const Arguments& arguments);
    // The drama waits until the window is closed, by whomever; then `onClosed` may chain. Once another drama has taken
    // its place, nobody waits any more.
    template <class Window, class SetUp, class Closed>
    void OpenAndWait(SetUp setUp, Closed onClosed);
    int BeginWaiting();  // gives the number of the drama that waits
    void WaitForWindow(WindowBase& window, int waiting, const Callback<>& onClosed = {});

    // ---- Quests and stories (DramaQuestCommands.cpp)
    void OpenQuestOrder(const Arguments& arguments);
    void OnQuestOrdered(std::uint32_t questCode, bool success);
    Routine WaitForQuestOrder(Arguments arguments);
    std::uint32_t QuestCode() const;
    void SendQuestClear(const Arguments&);
    void SendQuestClearAndWait(const Arguments&);
    Routine WaitForReward(int waiting);
    void StoryStart(const Arguments& arguments);
    void StoryEnd(const Arguments& arguments);

    UIDrama& drama_;
    int number_ = 0;                     // of the drama
    std::optional<std::int32_t> chain_;  // the scene to go on with
    Deferred deferred_;
    Ref<UIDramaDescription> description_;
    int descriptions_ = 0;  // asked for and closed
    bool hasQuestAnswer_ = false;
    std::uint32_t offeredQuest_ = 0;  // the last one
};

template <class Window, class SetUp, class Closed>
void DramaCommands::OpenAndWait(SetUp setUp, Closed onClosed) {
    const auto show = [=, this, waiting = BeginWaiting()](Window& window) {
        if (waiting != number_)
            return window.Close();
        const auto tell = [onClosed, shown = Ref<Window>(window)] {
            if (shown)
                onClosed(*shown);
        };
        WaitForWindow(window, waiting, {this, tell});
        setUp(window);
    };
    WindowManager::CreateAndOpen<Window>({this, show});
}
