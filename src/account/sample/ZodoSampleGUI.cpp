/*
 * Builds a screen for trying ZodoSample: the view holds buttons and a log, and the controller
 * decides which buttons stand there and what they do. A tab is opened through Open and SwitchTab,
 * which clear the old buttons before the tab adds its own. A controller sets up one environment,
 * by choice or at the first operation that needs it, and listens to the client's log from then on.
 * Product lists may arrive late and are checked against the number of the open tab. Two components
 * beside them show unhandled errors and fit a widget to the screen.
 */
#include "ZodoSampleGUI.h"

#include "ZodoConfigLoader.h"
#include "account/ZodoAuth.h"
#include "account/ZodoPurchase.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Scene.h"
#include "engine/ScrollView.h"
#include "engine/Utf8.h"

namespace QuorveZodo::Sample {

static void SetCaption(Button& button, const std::string& caption) {
    // The button must have a Label below it; what the search finds is used as it is.
    button.GetObject().FindBelow<Label>(true)->text = caption;
}

// ---- The view

void ZodoSampleGUIView::OnWake() {
    // Bound once, to whatever appTabAction_ holds at the click, so SetAppTab can change the target
    // without touching the listeners.
    appTab->onClick.Add(this, [this] { appTabAction_(); });
    clearLogButton->onClick.Add(this, &ZodoSampleGUIView::ClearLog);
    SetCaption(*authTab, "Auth");
    SetCaption(*purchaseTab, "Purchase");
    SetCaption(*clearLogButton, "Clear log");
    // The label grows with its text, and the top left pivot makes it grow downwards, so
    // ScrollToEnd finds the newest line at the bottom.
    logText->overflow = Label::Overflow::ResizeHeight;
    logText->pivot = Pivot::TopLeft;
    logText->markup = false;  // a server's text stays a text
}

void ZodoSampleGUIView::ClearLog() {
    log_.clear();
    logText->text = log_;
}

void ZodoSampleGUIView::AddLog(const std::string& message) {
    log_ += "\n";
    // Lengths count in UTF-16 units, not in bytes. The three units taken off make room for the
    // dots: if the limit were 100, 97 units and "..." would come to 100 again.
    if (Utf8::Utf16Length(message) > kLongestMessage)
        log_ += std::string(Utf8::Utf16Prefix(message, kLongestMessage - 3)) + "...";
    else
        log_ += message;
    // The oldest part goes in one block, so a full log is not trimmed anew at each message. erase
    // counts bytes, hence the size of the prefix and not kDroppedLog itself.
    if (Utf8::Utf16Length(log_) > kLongestLog)
        log_.erase(0, Utf8::Utf16Prefix(log_, kDroppedLog).size());
    logText->text = log_;
    // A routine still waiting from the message before is stopped, so a burst of messages ends in
    // one scroll instead of many.
    scrolling_.Stop();
    scrolling_ = Start(ScrollToEnd());
}

Routine ZodoSampleGUIView::ScrollToEnd() {
    for (int i = 0; i < 3; ++i)  // until the text has its size
        co_await NextFrame();
    logArea->SetDragAmount(0, 1, true);
}

void ZodoSampleGUIView::SwitchTab(const Callback<>& tab) {
    const auto buttons = buttonArea->GetObject().Children();
    // Destroyed at once, before tab() adds its own, so that Reposition lays out the new buttons
    // alone.
    for (SceneObject* button : buttons)
        button->DestroyNow();
    tab();
    buttonArea->Reposition();
}

void ZodoSampleGUIView::SetAppTab(const std::string& name, const Callback<>& action) {
    SetCaption(*appTab, name);
    appTabAction_ = action;
}

void ZodoSampleGUIView::AddButton(const std::string& name, const Callback<>& callback) {
    Button& button = buttonTemplate.Copy(buttonArea->GetObject());
    // Switches the copy on, whatever state the template is kept in.
    button.GetObject().SetActive(true);
    SetCaption(button, name);
    button.onClick.Add(callback);
    // Asks for a new layout even when no SwitchTab is under way, as when ListProducts adds buttons
    // after the tab was opened.
    buttonArea->repositionNow = true;
}

void ZodoSampleGUIView::RefreshFooterButtons(bool debugEnabled, bool logAPIEnabled, bool sendReceiptEnabled,
                                             bool consumeEnabled) {
    const auto set = [](Button& button, const std::string& name, bool value) {
        SetCaption(button, name + (value ? " = True" : " = False"));
    };
    set(*debugModeButton, "Debug", debugEnabled);
    set(*apiModeButton, "API", logAPIEnabled);
    set(*sendReceiptModeButton, "Send Receipt", sendReceiptEnabled);
    set(*consumeModeButton, "Consume", consumeEnabled);
}

// ---- The controller

void ZodoSampleGUIController::OnFirstFrame() {
    // The starting values have to be set before RefreshFooter reads them for the captions.
    ZodoSystem::SetDebugEnabled(true);
    ZodoSystem::SetLogAPIEnabled(false);
    ZodoSystem::SetSendReceiptEnabled(true);
    ZodoSystem::SetConsumeEnabled(true);
    view->authTab->onClick.Add(this, [this] { Open(&ZodoSampleGUIController::OpenAuthTab); });
    view->purchaseTab->onClick.Add(this, [this] { Open(&ZodoSampleGUIController::OpenPurchaseTab); });
    Switch(*view->debugModeButton, &ZodoSystem::DebugEnabled, &ZodoSystem::SetDebugEnabled);
    Switch(*view->apiModeButton, &ZodoSystem::LogAPIEnabled, &ZodoSystem::SetLogAPIEnabled);
    Switch(*view->sendReceiptModeButton, &ZodoSystem::SendReceiptEnabled, &ZodoSystem::SetSendReceiptEnabled);
    Switch(*view->consumeModeButton, &ZodoSystem::ConsumeEnabled, &ZodoSystem::SetConsumeEnabled);
    RefreshFooter();
    Open(&ZodoSampleGUIController::OpenEnvironmentTab);
}

// The button keeps no state. A click reads the value from ZodoSystem, turns it round and has the
// captions read anew, so they follow what ZodoSystem holds after the click.
void ZodoSampleGUIController::Switch(Button& button, bool (*get)(), void (*set)(bool)) {
    button.onClick.Add(this, [=, this] {
        set(!get());
        RefreshFooter();
    });
}
void ZodoSampleGUIController::RefreshFooter() {
    view->RefreshFooterButtons(ZodoSystem::DebugEnabled(), ZodoSystem::LogAPIEnabled(),
                               ZodoSystem::SendReceiptEnabled(), ZodoSystem::ConsumeEnabled());
}

// zodo_ doubles as the mark that the setup is done: it is set only after the config has loaded,
// and a second choice is then refused. A missing file leaves it null, so another environment can
// still be picked.
void ZodoSampleGUIController::Initialize(const std::string& configName) {
    if (zodo_) {
        view->AddLog("Already initialized as Env:" + configName_);
        return;
    }
    ZodoSystem::SetDebugEnabled(true);
    // Listening starts before the load, so that the loader's "Initialized as Env" line can reach
    // the view. On failure the handle is dropped, and the next attempt adds its own.
    logHandle_ = ZodoSystem::AddLogListener({view.Get(), &ZodoSampleGUIView::AddLog});
    try {
        ZodoConfigLoader::Initialize(configName);
    } catch (const std::runtime_error& error) {
        logHandle_ = {};
        view->AddLog(error.what());
        return;
    }
    zodo_ = std::make_unique<ZodoSample>();
    configName_ = configName;
    zodo_->AcceptZodoToken();
    zodo_->ZodoSDKVersion();
    Open(&ZodoSampleGUIController::OpenTitleTab);
}

// Lets an operation work before an environment was chosen, by taking ZodoDev. Initialize reports a
// missing file in the view and returns, so zodo_ has to be tested a second time before it is used.
ZodoSample& ZodoSampleGUIController::Zodo() {
    if (!zodo_)
        Initialize("ZodoDev");
    if (!zodo_)
        throw std::runtime_error("no environment is chosen");
    return *zodo_;
}

// ---- Tabs

void ZodoSampleGUIController::Open(void (ZodoSampleGUIController::*tab)()) {
    // Counted before the tab is built, since OpenShopTab copies the number while it runs. Opening
    // the same tab again counts too.
    ++tab_;
    view->SwitchTab({this, tab});
}
// Points the app button at this very tab, so a press rebuilds it. OpenAuthTab and OpenPurchaseTab
// do without this, and the app button then leads back to the last tab that came through here.
void ZodoSampleGUIController::AddTab(const char* name, void (ZodoSampleGUIController::*tab)()) {
    view->SetAppTab(name, {this, [this, tab] { Open(tab); }});
    AddQuitButton();
}
void ZodoSampleGUIController::AddTabButton(const char* name, void (ZodoSampleGUIController::*tab)()) {
    view->AddButton(name, {this, [this, tab] { Open(tab); }});
}
void ZodoSampleGUIController::AddOperations(std::initializer_list<Entry> entries) {
    // Zodo() is called at the click and not here, so a tab can be filled before an environment
    // exists. operation is copied, as the entries need not outlive this call.
    for (const auto& [name, operation] : entries)
        view->AddButton(name, {this, [this, call = operation] { (Zodo().*call)(); }});
}
void ZodoSampleGUIController::AddQuitButton() {
    view->AddButton("Quit", {this, [this] { GetScene().QuitApp(); }});
}

void ZodoSampleGUIController::OpenEnvironmentTab() {
    AddTab("Env", &ZodoSampleGUIController::OpenEnvironmentTab);
    AddOperations({{"VESK SDK Version", &ZodoSample::ZodoSDKVersion}});
    std::vector<std::string> names = ZodoConfigLoader::ConfigNames();
    // Offered even when there are no files to list; like the others, it leads to Initialize and a
    // file of its name.
    names.insert(names.begin(), "Mock");
    for (const std::string& name : names)
        view->AddButton("Env: " + name, {this, [this, name] { Initialize(name); }});
}

void ZodoSampleGUIController::OpenTitleTab() {
    AddTab("Title", &ZodoSampleGUIController::OpenTitleTab);
    view->AddButton("Login", {this, &ZodoSampleGUIController::Login});
    AddOperations({{"Restore with Email", &ZodoSample::RestoreZodoAccountWithEmail},
                   {"Restore with Password", &ZodoSample::RestoreZodoAccountWithPasswordBackup},
                   {"Restore with Restore Token", &ZodoSample::RestoreZodoAccountWithToken}});
}
// Calls ZodoAuth without going through Zodo(): the Title tab is first opened at the end of
// Initialize, so the setup is done by then.
void ZodoSampleGUIController::Login() {
    ZodoAuth::LoginToZodoServer({this, [this](const ZodoLoginResult& result, const std::string&) {
                                     view->AddLog(result.ToText());
                                     Open(result.IsSuccess() ? &ZodoSampleGUIController::OpenGameTab
                                                             : &ZodoSampleGUIController::OpenTitleTab);
                                 }});
}

void ZodoSampleGUIController::OpenGameTab() {
    AddTab("Game", &ZodoSampleGUIController::OpenGameTab);
    AddTabButton("Back to Title", &ZodoSampleGUIController::OpenTitleTab);
    AddOperations({{"Open Export URL", &ZodoSample::OpenExportURL},
                   {"Backup with Email", &ZodoSample::IntegratedBackupZodoAccountWithEmail},
                   {"Backup with Password", &ZodoSample::RegisterPasswordBackup}});
    AddTabButton("Open Shop", &ZodoSampleGUIController::OpenShopTab);
}

void ZodoSampleGUIController::OpenShopTab() {
    AddTab("Shop", &ZodoSampleGUIController::OpenShopTab);
    AddTabButton("Back to Game", &ZodoSampleGUIController::OpenGameTab);
    // Each step follows the one before, however that has ended.
    ZodoPurchase::PurchaseInitialize(
        {this, [this, tab = tab_](const ZodoResult&) {
             // tab is the number that Open gave to this opening, carried through both answers to
             // ListProducts.
             ZodoPurchase::CheckSettingAvailable(
                 {this, [this, tab](const ZodoPurchaseSettingAvailableResult&) { ListProducts(tab); }});
         }});
}
void ZodoSampleGUIController::ListProducts(int tab) {
    ZodoPurchase::FetchProducts(ZodoSample::ItemIds(),
                                {this, [this, tab](const ZodoResult&, const std::vector<ProductInfo>& products) {
                                     // An answer for a tab that was left is dropped. If the shop
                                     // was opening 5 and the player went back to the game, tab_ is
                                     // 6 by now, and the Buy buttons would land among the game's.
                                     if (tab != tab_)
                                         return;
                                     for (const ProductInfo& product : products)
                                         view->AddButton("Buy " + product.Title, {this, [this, id = product.ProductId] {
                                                                                      Zodo().PurchaseItem(id, "game");
                                                                                  }});
                                 }});
}

void ZodoSampleGUIController::OpenAuthTab() {
    AddOperations({{"Get ZodoSessionToken", &ZodoSample::GetZodoSessionToken},
                   {"Get ZodoDeviceToken", &ZodoSample::GetZodoDeviceToken},
                   {"Login to VESK Server", &ZodoSample::LoginToZodoServer},
                   {"Create ZodoExportToken", &ZodoSample::CreateZodoExportToken},
                   {"Create Backup Email", &ZodoSample::CreateEmailBackup},
                   {"Show Backup Email", &ZodoSample::ShowEmailBackup},
                   {"Regenerate Backup Email", &ZodoSample::RegenerateEmailBackup},
                   {"Delete Backup Email", &ZodoSample::DeleteEmailBackup},
                   {"Clear Session Token", &ZodoSample::ClearZodoSessionToken},
                   {"Clear Device Token", &ZodoSample::ClearZodoDeviceToken}});
}

void ZodoSampleGUIController::OpenPurchaseTab() {
    AddOperations({{"Purchase:Initialize", &ZodoSample::PurchaseInitialize},
                   {"Purchase:CheckSetting", &ZodoSample::PurchaseCheckSetting},
                   {"Purchase:CheckAge", &ZodoSample::PurchaseCheckAge},
                   {"Purchase:InputAge", &ZodoSample::PurchaseInputAge}});
    // These two need arguments, which AddOperations cannot pass, so they call Zodo() in lambdas of
    // their own.
    view->AddButton("Purchase:BuyItem1", {this, [this] { Zodo().PurchaseItem(ZodoSample::ItemId1, ""); }});
    view->AddButton("Purchase:BuyItem2 on world01",
                    {this, [this] { Zodo().PurchaseItem(ZodoSample::ItemId2, "world01"); }});
    AddOperations({{"Purchase:Restore", &ZodoSample::RestoreItem},
                   {"Fetch Items", &ZodoSample::FetchItems},
                   {"Force Consume Items", &ZodoSample::ForceConsumeItem}});
}

// ---- Beside them

void UnhandledLogController::OnFrame() {
    // Errors go through AddLog and so share its limits and its scrolling with the client's
    // messages.
    for (const std::string& error : follower_->Take())
        view->AddLog(error);
}

// Gives the area as fractions of the screen: {0, 100, 1000, 1800} on 1000 by 2000 becomes {0,
// 0.05, 1, 0.9}. Neither side of the screen may be zero.
Rect SafeAreaContentFitter::Anchors(const Rect& safeArea, Vector2 screen) {
    return {safeArea.x / screen.x, safeArea.y / screen.y, safeArea.width / screen.x, safeArea.height / screen.y};
}

void SafeAreaContentFitter::OnWake() {
    auto* widget = GetObject().Find<RectWidget>();
    auto* interface = InterfaceRoot::Above(GetObject());
    if (!IsEnabled() || !widget || !interface)
        return;
    const Vector2 screen = Display::Size(), size = interface->Size();
    const Rect part = Anchors({0, 0, screen.x, screen.y}, screen);  // a window has no notch
    // The rectangle counts from the interface's middle, hence the half taken off: the whole of a
    // 1280 by 720 interface becomes {-640, -360, 1280, 720}.
    widget->SetLocalRect(
        {(part.x - 0.5f) * size.x, (part.y - 0.5f) * size.y, part.width * size.x, part.height * size.y});
}

}  // namespace QuorveZodo::Sample

COMPONENT(QuorveZodo::Sample::ZodoSampleGUIView);
COMPONENT(QuorveZodo::Sample::ZodoSampleGUIController);
COMPONENT(QuorveZodo::Sample::UnhandledLogController);
COMPONENT(QuorveZodo::Sample::SafeAreaContentFitter);
