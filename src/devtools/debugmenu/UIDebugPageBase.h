#pragma once
#include "masterdata/ItemCodes.h"
#include "models/Answer.h"
#include "ui/windows/WindowBase.h"

class InputField;
class UIPreproDebug;

// A page of the developers' menu. Its row stands in UIPreproDebug.cpp, its layout in content/UI/PreproDebug/.
//
//     void UIDebugFish::OnClickGive() {
//         if (const auto count = TryParseAndSave("fish", *countInput))
//             SendCommands({FormatText("fish catch {0}", *count)}, "So many fish were asked for.");
//     }
//
// What takes several steps has the menu to itself until it ends, at the latest when the page goes. Whatever doesn't
// come ends it with a word to the developer:
//
//     void UIDebugFish::OnClickAll() { Run("Catching...", CatchAll()); }
//     Routine UIDebugFish::CatchAll() {
//         std::vector<Grant> bait{{kBait, 10}};
//         co_await GiveAndWait(bait);
//         for (const std::uint32_t fish : fishes_) {
//             ShowProgress(FormatText("Catching {0}...", fish));
//             const auto answer = SendFor(&DispatcherClient::A2C_response_fishing,
//                                         [&](SenderClient& sender) { sender.C2A_request_fishing(fish); });
//             co_await answer;
//             if (std::get<0>(*answer))
//                 throw Ended("The server refuses " + std::to_string(fish));
//         }
//     }
class UIDebugPageBase : public NorwendBehaviour {
public:
    static constexpr const char* SaveKeyPrefix = "UIDebugPageBase";
    void Open(UIPreproDebug& menu);
    void Close();

protected:
    Ref<UIPreproDebug> parent;
    virtual void OnOpen() {}
    virtual void OnClose() {}
    void CloseWindow();

    // ---- What was written the last time, by a key of the page's own. What is no number is told in the log.
    static std::string Load(std::string_view key, const std::string& defaultValue);
    static std::optional<std::int32_t> TryParseAndSave(std::string_view key, const InputField& input);
    static std::optional<std::uint64_t> TryParseUlongAndSave(std::string_view key, const InputField& input);

    // In the field at once; from elsewhere the way leads there first, without a server.
    static void ActionInField(const Callback<>& action);

    static constexpr std::uint64_t kGold = NorwendData::kGold, kCrystal = NorwendData::kCrystal;
    struct Grant {
        std::uint64_t itemCode = 0;
        std::uint32_t count = 1;
    };
    // All of them, and then the report in a dialog.
    void SendCommands(const std::vector<std::string>& commands, const std::string& report);
    void AskFor(const std::vector<Grant>& things, const std::string& report);

    // ---- Several steps, one after the other
    struct Ended : std::runtime_error {
        using runtime_error::runtime_error;
    };
    void Run(const std::string& text, Routine steps);  // nothing while one is running
    bool IsRunning() const { return run_.IsRunning(); }
    void ShowProgress(const std::string& text);
    Routine GiveAndWait(std::vector<Grant> things);              // until the player has them; unknown ones are left out
    static Routine ExpectScene(std::vector<std::string> paths);  // in one of these files; without it there is none
    // What has come, a refusal, too.
    template <class... Args>
    static const auto& Heard(const Norwend::Models::AnswerOf<Args...>& answer) {
        if (!answer.Heard())
            throw Ended("The server doesn't answer.");
        return *answer.Heard();
    }
    static constexpr double kPatience = 30;

private:
    struct Covered;
    Routine Steps(std::string text, Routine steps);
    RoutineHandle run_;
};
