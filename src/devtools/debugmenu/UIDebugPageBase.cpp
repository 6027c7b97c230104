/*
 * Gives the pages of the debug menu their common life: opening and closing, remembered input,
 * commands to the server, and work in several steps. Run starts Steps, which covers the menu,
 * awaits the page's own routine and turns an Ended thrown in it into a dialog. GiveAndWait and
 * ExpectScene are steps for such a routine and throw Ended when something doesn't come, so they
 * belong inside Run. Open must have set parent before CloseWindow, Run or ShowProgress is used,
 * since they reach the menu through it.
 */
#include "UIDebugPageBase.h"

#include <algorithm>

#include "UIPreproDebug.h"
#include "app/GameMainObject.h"
#include "core/assets/ResourceStore.h"
#include "core/settings/MyPlayerPrefs.h"
#include "devtools/DebugManager.h"
#include "devtools/OfflineStart.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/StringParseHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

COMPONENT(UIDebugPageBase);

void UIDebugPageBase::Open(UIPreproDebug& menu) {
    // Set before OnOpen, so that a page can already reach the menu there.
    parent = menu;
    GetObject().SetActive(true);
    OnOpen();
}
void UIDebugPageBase::Close() {
    // The page still has its active object while OnClose runs.
    OnClose();
    GetObject().SetActive(false);
}
void UIDebugPageBase::CloseWindow() {
    parent->Close();
}

// ---- Inputs

static std::string KeyOf(std::string_view key) {
    // Nothing stands between prefix and key: "fish" is kept under "UIDebugPageBasefish". Pages
    // that choose the same key therefore share one value.
    return UIDebugPageBase::SaveKeyPrefix + std::string(key);
}
std::string UIDebugPageBase::Load(std::string_view key, const std::string& defaultValue) {
    return MyPlayerPrefs::GetString(KeyOf(key), defaultValue);
}
template <class T>
static std::optional<T> ParseAndSave(std::string_view key, const InputField& input) {
    const auto number = ParseNumber<T>(input.Value());
    // The text is stored as it was typed, and only if it parses. A bad entry leaves the last good
    // one in place and gives the caller an empty optional.
    if (number)
        MyPlayerPrefs::SetString(KeyOf(key), input.Value());
    else
        Log::Error(FormatText("[{0}:{1}]入力された値が不正です.数値を入力してください", key, input.Value()));
    return number;
}
std::optional<std::int32_t> UIDebugPageBase::TryParseAndSave(std::string_view key, const InputField& input) {
    return ParseAndSave<std::int32_t>(key, input);
}
std::optional<std::uint64_t> UIDebugPageBase::TryParseUlongAndSave(std::string_view key, const InputField& input) {
    return ParseAndSave<std::uint64_t>(key, input);
}

// ---- In the field

static Routine GoToFieldAndAction(Callback<> action) {
    // The action is taken by value, because the coroutine outlives the call that started it and a
    // reference could dangle by the time the field is ready.
    OfflineStart::GoToField(OfflineStart::Mode::AreaBlock);
    co_await Until([] {
        const auto field = FieldScene::GetInstance();
        return field && field->IsInitialized() && field->InternalState() == FieldScene::InternalStateType::AreaScene;
    });
    action();
}
void UIDebugPageBase::ActionInField(const Callback<>& action) {
    if (FieldScene::GetInstance())
        action();
    else
        GameMainObject::StartRoutineFromOutside(GoToFieldAndAction(action));
}

// ---- Commands

static constexpr const char* kNoServer = "Only with a server.";

// One unit of 22900029901 becomes "item get 22900029901 1".
static std::string CommandFor(std::uint64_t itemCode, std::uint32_t count) {
    return FormatText("item get {0} {1}", itemCode, count);
}
void UIDebugPageBase::SendCommands(const std::vector<std::string>& commands, const std::string& report) {
    if (!NetworkManager::ExistSender())
        return CommonDialogManager::Open_Ok(kNoServer);
    if (commands.empty())
        return CommonDialogManager::Open_Ok("There is nothing to change.");
    // The report is copied into the callback, as the caller's string may be gone when it is
    // called.
    DebugManager::SendDebugCommands(commands, {this, [report] { CommonDialogManager::Open_Ok(report); }});
}
void UIDebugPageBase::AskFor(const std::vector<Grant>& things, const std::string& report) {
    std::vector<std::string> commands;
    for (const auto& [code, count] : things)
        commands.push_back(CommandFor(code, count));
    SendCommands(commands, report);
}

// ---- Several steps

// The menu is covered for as long as this lives.
struct UIDebugPageBase::Covered {
    Covered(const Ref<UIPreproDebug>& menu, const std::string& text) : menu(menu) { menu->Cover(text); }
    // A copy would uncover the menu when it dies, while the first one still needs it covered.
    Covered(const Covered&) = delete;
    ~Covered() {
        // The menu may be gone before the routine is, so the reference is tested first.
        if (menu)
            menu->Cover("");
    }
    const Ref<UIPreproDebug> menu;
};

void UIDebugPageBase::Run(const std::string& text, Routine steps) {
    // A second click while steps are running is dropped without a word. Text and steps go into the
    // coroutine by value, so its frame owns them after Run has returned.
    if (!IsRunning())
        run_ = Start(Steps(text, std::move(steps)));
}
Routine UIDebugPageBase::Steps(std::string text, Routine steps) {
    // A local of the coroutine: it uncovers the menu whether the steps finish, throw, or are
    // destroyed while they wait.
    const Covered covered(parent, text);
    try {
        co_await std::move(steps);
    } catch (const std::bad_optional_access&) {
        CommonDialogManager::Open_Ok("The server doesn't answer.");
    } catch (const Ended& ended) {
        CommonDialogManager::Open_Ok(ended.what());
    }
}
void UIDebugPageBase::ShowProgress(const std::string& text) {
    Log::Info(text);
    parent->Cover(text);
}

static bool IsFull(std::uint64_t itemCode) {  // no more of it will come
    const auto& inventory = ItemInventoryModel::Get();
    // Only gold and crystals have a limit here; other items never count as full.
    return itemCode == NorwendData::kGold      ? inventory.GetGoldCount() >= ItemInventoryModel::GoldLimit()
           : itemCode == NorwendData::kCrystal ? inventory.GetCrystalCount() >= ItemInventoryModel::CrystalLimit()
                                               : false;
}
Routine UIDebugPageBase::GiveAndWait(std::vector<Grant> things) {
    struct Wanted {
        std::uint64_t itemCode;
        std::int32_t before;
    };
    const auto& inventory = ItemInventoryModel::Get();
    std::vector<std::string> commands;
    std::vector<Wanted> wanted;
    // Left out are counts of 0 and codes without a row, since waiting for them would only use up
    // the patience.
    for (const auto& [code, count] : things)
        if (const auto& kind = ItemKind::Of(code); count && kind.row && kind.row(code, false)) {
            commands.push_back(CommandFor(code, count));
            wanted.push_back({code, inventory.GetPossessionCount(code)});
        }
    const auto isThere = [&](const Wanted& one) {
        // Any increase is enough: with 3 before, 4 will do, even if 10 were asked for. At the
        // limit the count can't rise, so being full counts as having come.
        return inventory.GetPossessionCount(one.itemCode) > one.before || IsFull(one.itemCode);
    };
    // With nothing wanted no server is needed, and the checks below hold for an empty list.
    if (!wanted.empty() && !NetworkManager::ExistSender())
        throw Ended(kNoServer);
    DebugManager::SendDebugCommands(commands);
    co_await Until([&] { return std::all_of(wanted.begin(), wanted.end(), isThere); }, kPatience);
    // The wait also ends when kPatience runs out, so a second look finds the first item that is
    // still missing.
    const auto missing = std::find_if_not(wanted.begin(), wanted.end(), isThere);
    if (missing != wanted.end())
        throw Ended(FormatText("{0} hasn't come.", missing->itemCode));
}

Routine UIDebugPageBase::ExpectScene(std::vector<std::string> paths) {
    // One path that loads is enough. The results are or-ed, so a later failure doesn't undo an
    // earlier success, and an empty list of paths ends in the throw.
    bool isThere = false;
    const Waiter waiter;
    const ResourceStore::OnAsset onAsset(&waiter, [&](const Shared<Asset>& asset) { isThere |= bool{asset}; });
    const auto store = ResourceStore::Instance();
    for (const std::string& path : paths)
        co_await store->LoadResourceAsyncRoutine(path, onAsset);
    if (!isThere)
        throw Ended("There is no such scene.");
}
