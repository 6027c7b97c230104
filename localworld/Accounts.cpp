/*
 * Keeps the accounts of a local server: their devices and sessions, the ways to move them,
 * purchases of stones, profiles and saved games. Requests come through Answer, which finds a
 * handler in kRoutes and runs it on the Book, or through AnswerPage for web pages. A device token
 * is exchanged for a session token, which names the account in later calls. The Book holds the
 * shared state; its methods take no lock themselves and are called with its mutex held. State is
 * written to accounts.json when it changes, while sessions and tokens that serve once live in
 * memory only.
 */
#include "Accounts.h"

#include <set>

#include "Authority.h"
#include "Clock.h"
#include "Diary.h"
#include "LotteryPage.h"
#include "Service.h"
#include "Store.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"

namespace LocalWorld {

using Json = nlohmann::json;

// Stands outside the unnamed namespace because the library finds these functions through the
// namespace of Profile. As with the other types below, a key that the file lacks leaves the
// default value.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Accounts::Profile, name, species, figure, flags)

namespace {

constexpr int kAdult = 20;                                              // younger buyers ask their parents
constexpr int kYoungAge = 16, kYoungLimit = 5000, kMinorLimit = 20000;  // of a month
// The account page names these ten minutes in its text, so both have to change together.
constexpr std::chrono::minutes kTokenLife{10};

// Accounts are only ever added, and an account's id is its place in State::accounts plus one. So 0
// is nobody's id.
struct Account {
    std::uint32_t id = 0;
    bool hasEntered = false, hasAgreedToTerms = false;
    std::string email, emailCode, password;  // the last two as digests
    int birthYear = 0, birthMonth = 0;
    // Bought stones wait in the second until the game server can be reached; Credit then moves
    // them to the first.
    int stones = 0, waitingStones = 0;
    // The month is a Month::Number, and the sum counts for that month only.
    int spentMonth = 0, spent = 0;
    std::vector<std::string> products;  // that the game has still to give him
    std::map<std::string, int> gifts;   // the day on which he got each of them last
    Accounts::Profile profile;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Account, id, hasEntered, hasAgreedToTerms, email, emailCode, password,
                                                birthYear, birthMonth, stones, waitingStones, spentMonth, spent,
                                                products, gifts, profile)

struct Device {
    std::uint32_t account = 0;
    bool isRevoked = false;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Device, account, isRevoked)

struct Order {
    std::uint32_t account = 0;
    std::string productId, gameInfo, worldName;
    bool isDelivered = false;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Order, account, productId, gameInfo, worldName, isDelivered)

struct State {
    std::vector<Account> accounts;
    // Revoked devices stay in the map, marked as such.
    std::map<std::string, Device> devices;  // by the digest of their tokens
    // By order id. Delivered orders stay too, which lets Deliver recognize a repeated receipt.
    std::map<std::string, Order> orders;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(State, accounts, devices, orders)

std::string Digest(const std::string& secret) {
    // The salt is fixed so that equal secrets give equal digests: devices are looked up by theirs.
    // Changing the salt, the rounds or the length would make all stored digests useless.
    return Codecs::Hex(Codecs::Pbkdf2Sha1(secret, "local world", 1000, 20));
}

// Number counts months without a gap between years, so that two of them can be compared and
// subtracted: 2024-12 is 24299 and 2025-01 is 24300.
struct Month {
    int year, month;
    int Number() const { return year * 12 + month - 1; }
    std::string Text() const { return std::to_string(year) + (month < 10 ? "-0" : "-") + std::to_string(month); }
};
Month ThisMonth() {
    const std::chrono::year_month_day today(std::chrono::floor<std::chrono::days>(Clock::now()));
    return {static_cast<int>(today.year()), static_cast<int>(static_cast<unsigned>(today.month()))};
}

// Days since 1970, so a gift's day can be compared as a plain number.
int Today() {
    return static_cast<int>(std::chrono::floor<std::chrono::days>(Clock::now()).time_since_epoch().count());
}

int AgeOf(const Account& account) {
    if (!account.birthYear)
        throw ServiceError("purchase_birth_date_not_registered", "the account has no birth date");
    // Full years, counted by months, since the day of birth isn't known. Born in 2000-06, one is
    // 287 / 12 = 23 in 2024-05 and 288 / 12 = 24 from the first of June.
    return (ThisMonth().Number() - Month{account.birthYear, account.birthMonth}.Number()) / 12;
}

// Used and expired ones stay in their map, so that Consume can tell them from unknown ones.
struct ActionToken {
    std::uint32_t account;
    Clock::time_point end;
    bool isUsed = false;
};

}  // namespace

struct Accounts::Book {
    Book(const std::filesystem::path& folder, std::string accessToken, Store& store)
        : file(folder / "accounts.json"),
          games(folder / "games"),
          accessToken(std::move(accessToken)),
          store(store),
          diary(folder) {
        // Without a file it starts with no accounts. A file that can't be parsed throws out of the
        // constructor instead of being replaced.
        if (std::filesystem::exists(file))
            state = Json::parse(Files::Read(file)).get<State>();
    }

    const std::filesystem::path file, games;
    const std::string accessToken;
    Store& store;
    std::mutex lock;
    Diary diary;
    State state;
    // Not saved: after a restart a game has to sign in again with its device token, which is.
    std::map<std::string, std::uint32_t> sessions;
    std::map<std::string, std::uint32_t> playing;  // the account that signed in last on each device
    std::map<std::string, ActionToken> restoreTokens, exportTokens;
    std::set<std::string> members;  // of the portal, by what their game has given them
    std::string pages;
    // Switches that Accounts sets from outside; they too start afresh with each run.
    bool purchasesEnabled = true, gameServerReached = true, asksForAge = false;

    // Writes the whole state each time, so one call after several changes is enough.
    void Save() const { Files::Write(file, Json(state).dump(), true); }

    // Throws std::out_of_range for an unknown id, 0 included, as 0 - 1 wraps to the largest
    // number. The reference holds until CreateDevice adds an account, which may move them all.
    Account& Find(std::uint32_t id) { return state.accounts.at(id - 1); }
    // Who is asking follows from the session alone. Handlers call this first, so that a request
    // without a valid session ends with 401 before anything changes.
    Account& Of(const Json& request) {
        const auto session = sessions.find(request.value("zodo_session_token", ""));
        if (session == sessions.end())
            throw ServiceError("invalid_token", "no such session", {}, 401);
        return Find(session->second);
    }

    // ---- Devices and sessions

    std::string AddDevice(const Account& account) {
        std::string token = RandomToken();
        // Only the digest is kept; the token itself is in this one answer and can't be told again.
        state.devices[Digest(token)] = {account.id};
        Save();
        return token;
    }
    // The account moves: no other device keeps it.
    Json MoveToNewDevice(const Account& account) {
        // The old devices are revoked before AddDevice runs, or the new one would be revoked with
        // them. Its Save then writes both changes.
        for (auto& [digest, device] : state.devices)
            if (device.account == account.id)
                device.isRevoked = true;
        // The old device's open sessions end too; otherwise it could go on until the next sign-in.
        std::erase_if(sessions, [&](const auto& session) { return session.second == account.id; });
        return {{"zodo_device_token", AddDevice(account)}};
    }
    Json StartSession(const Account& account) {
        const std::string token = RandomToken();
        sessions[token] = account.id;
        return {{"zodo_session_token", token}};
    }
    Json CreateDevice(const Json&) {
        state.accounts.emplace_back();
        // Taken after the account was added, so the first one gets 1.
        state.accounts.back().id = static_cast<std::uint32_t>(state.accounts.size());
        return {{"zodo_device_token", AddDevice(state.accounts.back())}};
    }
    Json CreateSession(const Json& request) {
        // The token is digested first, since the devices are stored by digest.
        const auto device = state.devices.find(Digest(request.at("zodo_device_token")));
        if (device == state.devices.end() || device->second.isRevoked)
            throw ServiceError("auth_device_revoked", "the account has moved to another device");
        // Remembered for TodaysGifts, which knows only the device. A later sign-in there replaces
        // the account.
        playing[request.value("idfv", "")] = device->second.account;
        return StartSession(Find(device->second.account));
    }

    // ---- Tokens that serve once

    static std::string Issue(std::map<std::string, ActionToken>& tokens, std::uint32_t account,
                             std::size_t length = std::string::npos) {
        // With the default length the token stays whole; a transfer code keeps its first 12
        // characters.
        std::string token = RandomToken().substr(0, length);
        tokens[token] = {account, Clock::now() + kTokenLife};
        return token;
    }
    std::string IssueTransferCode(std::uint32_t account) { return Issue(restoreTokens, account, 12); }  // to be typed
    // Refuses unknown, used and expired tokens, in this order, so a used one is reported as used
    // even after its time. The token is spent here, whatever the caller then does with the
    // account.
    Account& Consume(std::map<std::string, ActionToken>& tokens, const std::string& text) {
        const auto token = tokens.find(text);
        if (token == tokens.end())
            throw ServiceError("auth_action_token_revoked", "no such token");
        if (token->second.isUsed)
            throw ServiceError("auth_action_token_already_used");
        if (token->second.end < Clock::now())
            throw ServiceError("auth_action_token_expired");
        token->second.isUsed = true;
        return Find(token->second.account);
    }
    Json ConsumeLoginToken(const Json&) { throw ServiceError("auth_action_token_revoked", "none are issued"); }
    Json CreateExportToken(const Json& request) { return {{"zodo_export_token", Issue(exportTokens, Of(request).id)}}; }
    Json ConsumeRestoreToken(const Json& request) {
        return MoveToNewDevice(Consume(restoreTokens, request.at("zodo_restore_token")));
    }

    // ---- Backups

    Json ShowEmail(const Json& request) { return {{"email", Of(request).email}}; }
    Json NewCode(Account& account) {
        const std::string code = RandomToken().substr(0, 8);
        // Replaces the digest of an earlier code, which no longer works from then on. The new code
        // is readable only in this answer.
        account.emailCode = Digest(code);
        Save();
        return {{"code", code}};
    }
    Json CreateEmail(const Json& request) {
        Account& account = Of(request);
        const std::string email = request.at("email");
        const std::size_t at = email.find('@');
        // Something has to stand on both sides of the @: "a@" fails because 1 + 1 is its size.
        if (at == 0 || at == email.npos || at + 1 == email.size())
            throw ServiceError("auth_invalid_email_format");
        // Whoever has a code must ask for a new one with RegenerateEmail or delete the address
        // first.
        if (!account.emailCode.empty())
            throw ServiceError("auth_already_code_generated");
        // The account can't meet its own address here: address and code are set and cleared
        // together, and an existing code was refused above.
        for (const Account& other : state.accounts)
            if (other.email == email)
                throw ServiceError("auth_email_already_used");
        account.email = email;
        return NewCode(account);
    }
    Json RegenerateEmail(const Json& request) {
        Account& account = Of(request);
        if (account.email.empty())
            throw ServiceError("not_found", "no address is registered");
        return NewCode(account);
    }
    Json DeleteEmail(const Json& request) {
        Account& account = Of(request);
        account.email.clear();
        account.emailCode.clear();
        Save();
        return Json::object();
    }
    Json RestoreWithEmail(const Json& request) {
        const std::string code = Digest(request.at("code"));
        // Accounts without an address are passed over, so that an empty address in the request
        // matches none. A wrong address and a wrong code give the same error.
        for (const Account& account : state.accounts)
            if (!account.email.empty() && account.email == request.at("email") && account.emailCode == code)
                return MoveToNewDevice(account);
        throw ServiceError("auth_authentication_failed");
    }
    Json RegisterPassword(const Json& request) {
        Account& account = Of(request);
        const std::string own = request.at("user_password"), generated = RandomToken();
        if (own.size() < 4)
            throw ServiceError("auth_invalid_user_password_format", "at least four characters");
        // Both parts are needed to restore, and only their joint digest is kept.
        // RestoreWithPassword has to join them in just this way. Registering again replaces the
        // former pair.
        account.password = Digest(own + "\n" + generated);
        Save();
        return {{"user_password", own}, {"generated_password", generated}};
    }
    Json RestoreWithPassword(const Json& request) {
        const std::string password = Digest(request.at("user_password").get<std::string>() + "\n" +
                                            request.at("generated_password").get<std::string>());
        // An account that never registered has an empty string here, which no digest equals.
        for (const Account& account : state.accounts)
            if (account.password == password)
                return MoveToNewDevice(account);
        throw ServiceError("auth_authentication_failed");
    }

    // ---- Purchases

    Json PurchaseStatus(const Json&) { return {{"enabled", purchasesEnabled}}; }
    // All is a gift here: who hasn't told his age isn't asked for it, unless somebody wants to see that.
    bool IsGrownUp(const Account& account) const {
        // Once ages are asked for, an account without a birth date makes AgeOf throw, so callers
        // get purchase_birth_date_not_registered instead of an answer.
        return (!account.birthYear && !asksForAge) || AgeOf(account) >= kAdult;
    }
    Json IsChild(const Json& request) { return {{"child", !IsGrownUp(Of(request))}}; }
    Json EnterAge(const Json& request) {
        Account& account = Of(request);
        const Month birth{request.at("year"), request.at("month")};
        // The current month still passes; the next one is refused.
        if (birth.year < 1900 || birth.month < 1 || birth.month > 12 || birth.Number() > ThisMonth().Number())
            throw ServiceError("invalid_request", "no birth date");
        account.birthYear = birth.year;
        account.birthMonth = birth.month;
        Save();
        return IsChild(request);
    }
    Json BirthDate(const Json& request) {
        const Account& account = Of(request);
        // Called only for its error when no birth date is known.
        AgeOf(account);
        return {{"birth_date", Month{account.birthYear, account.birthMonth}.Text()}};
    }

    bool HasTodaysGift(const Account& account, const std::string& productId) const {
        const auto gift = account.gifts.find(productId);
        // While ages are asked for, the daily limit is off, and the same product can be ordered
        // again on one day.
        return !asksForAge && gift != account.gifts.end() && gift->second == Today();
    }
    void CheckLimit(Account& account, int price) {
        const Month now = ThisMonth();
        // The first check in a new month starts the sum again. IssueOrder saves this together with
        // the order.
        if (account.spentMonth != now.Number()) {
            account.spentMonth = now.Number();
            account.spent = 0;
        }
        if (IsGrownUp(account))
            return;
        const int age = AgeOf(account), limit = age < kYoungAge ? kYoungLimit : kMinorLimit;
        // Reaching the limit exactly is allowed. At 15, with 4800 spent, a price of 200 passes;
        // one of 300 would make 5100 and is refused with a balance of 200.
        if (account.spent + price <= limit)
            return;
        // December leads to January of the next year: 12 / 12 adds one year, and 12 % 12 + 1 is 1.
        const Month next{now.year + now.month / 12, now.month % 12 + 1};
        throw ServiceError("purchase_limit_exceeded", "the month's limit for this age",
                           {{"restrictions",
                             {{"age_name", age < kYoungAge ? "under 16" : "under 20"},
                              {"limit", limit},
                              {"total", account.spent},
                              {"balance", limit - account.spent},
                              {"reset_at", next.Text() + "-01T00:00:00+09:00"}}}});
    }
    // The refusals for switched-off purchases, gifts and limits all come here, before the store is
    // involved. Nothing is counted as spent yet, so an order that is never delivered doesn't use
    // up the limit.
    Json IssueOrder(const Json& request) {
        Account& account = Of(request);
        if (!purchasesEnabled)
            throw ServiceError("purchase_disabled");
        const Product* product = store.Find(request.at("product_id"));
        if (!product)
            throw ServiceError("not_found", "no such product", {}, 404);
        if (HasTodaysGift(account, product->productId))
            throw ServiceError("purchase_limit_exceeded", "each gift is there once a day");
        CheckLimit(account, product->price);
        const std::string id = RandomToken();
        state.orders[id] = {account.id, product->productId, request.at("game_info"), request.at("world_name")};
        Save();
        return {{"zodo_order_id", id}};
    }
    // The receipt is the store's own and belongs to this very order.
    bool IsReceiptOf(const Json& request, const std::string& orderId, const Order& order) const {
        const std::string receipt = request.at("receipt");
        // The signature comes first, so that only text signed with the store's key is parsed.
        // Order and product are then compared, or one receipt could serve for a different order.
        if (!Codecs::IsSigned(receipt, request.value("signature", ""), store.PublicKey()))
            return false;
        const Json facts = Json::parse(receipt);
        return facts.at("orderId") == orderId && facts.at("productId") == order.productId;
    }
    Json Deliver(const Json& request) {
        // Called only for its error without a session: the account to be credited is the one in
        // the order.
        Of(request);
        const std::string id = request.at("zodo_order_id");
        const auto entry = state.orders.find(id);
        if (entry == state.orders.end() || !IsReceiptOf(request, id, entry->second))
            throw ServiceError("purchase_incorrect");
        Order& order = entry->second;
        Account& account = Find(order.account);
        const Product& product = *store.Find(order.productId);
        // The same receipt may come again, after a lost answer for instance. The flag is read and
        // set in one step, so stones, product and spending are added once; a repeat is answered
        // with "ok" and the current balance.
        const bool isNew = !std::exchange(order.isDelivered, true);
        if (isNew) {
            account.waitingStones += product.points;
            account.products.push_back(product.productId);
            account.gifts[product.productId] = Today();
            account.spent += product.price;
            if (gameServerReached)
                Credit(account);
            // Saved before the error below is thrown: the purchase stands although the game is
            // told of a failure. The stones stay in waitingStones until Stones is called with the
            // server in reach.
            Save();
            if (!gameServerReached)
                throw ServiceError("purchase_deliver_failed", "the game server can't be reached; the stones follow");
        }
        return {{"result", isNew ? "created" : "ok"},
                {"game_info", order.gameInfo},
                {"world_name", order.worldName},
                {"purchased",
                 {{"price", product.price},
                  {"points", product.points},
                  {"store_type", "google_play"},
                  {"currency_code", "stone"}}},
                {"balance", {{"stone", {{"google_play", account.stones}}}}}};
    }
    // Empties the waiting stones as it adds them, so calling it twice adds them once.
    static void Credit(Account& account) { account.stones += std::exchange(account.waitingStones, 0); }

    // ----

    struct Route {
        const char* path;
        bool isPost;
        Json (Book::*answer)(const Json& request);
    };
    // Defined below, where the handlers it points to are complete.
    static const Route kRoutes[];
};

// Path and method must both match exactly, so a path may stand here twice, as /auth/registration
// does: read with GET, set with POST.
const Accounts::Book::Route Accounts::Book::kRoutes[] = {
    {"/auth/devices", true, &Book::CreateDevice},
    {"/auth/sessions", true, &Book::CreateSession},
    {"/auth/login_tokens/consume", true, &Book::ConsumeLoginToken},
    {"/auth/export_tokens", true, &Book::CreateExportToken},
    {"/auth/restore_tokens/consume", true, &Book::ConsumeRestoreToken},
    {"/auth/registration", false, &Book::ShowEmail},
    {"/auth/registration", true, &Book::CreateEmail},
    {"/auth/registration/regenerate", true, &Book::RegenerateEmail},
    {"/auth/registration/restore", true, &Book::RestoreWithEmail},
    {"/auth/registration/delete", true, &Book::DeleteEmail},
    {"/auth/restore_passwords/register", true, &Book::RegisterPassword},
    {"/auth/restore_passwords/restore", true, &Book::RestoreWithPassword},
    {"/purchase/status", false, &Book::PurchaseStatus},
    {"/purchase/ages/child", false, &Book::IsChild},
    {"/purchase/ages", true, &Book::EnterAge},
    {"/purchase/ages/birth_date", false, &Book::BirthDate},
    {"/purchase/orders/identifier", true, &Book::IssueOrder},
    {"/purchase/orders", true, &Book::Deliver},
};

Accounts::Accounts(const std::string& folder, std::string accessToken, Store& store)
    : book_(std::make_unique<Book>(folder, std::move(accessToken), store)) {}
// Here and not in the header, since destroying the unique_ptr needs the complete Book.
Accounts::~Accounts() = default;

WebAnswer Accounts::Answer(const WebRequest& request) {
    return AnswerWith([&] {
        if (request.authorization != "Bearer " + book_->accessToken)
            throw ServiceError("unauthorized_client", "", {}, 401);
        for (const auto& [path, isPost, answer] : Book::kRoutes)
            if (request.path == path && request.isPost == isPost) {
                // Handlers get JSON either way, from the body of a POST or from the parameters of
                // a GET. It is parsed before the lock is taken.
                const Json parameters = isPost ? Json::parse(request.body) : Json(request.parameters);
                const std::lock_guard guard(book_->lock);
                return (*book_.*answer)(parameters);
            }
        throw ServiceError("not_found", "", {}, 404);
    });
}

// The site on which players write. It takes nothing of whoever it doesn't know yet.
WebAnswer Accounts::AnswerCompanion(const WebRequest& request) {
    return AnswerWith([&]() -> Json {
        const std::lock_guard guard(book_->lock);
        const std::string bearer = "Bearer ";
        // The length is cut to that of the header, since substr throws when it starts past the
        // end. "abc" leaves an empty token, which Consume then looks up like any other.
        const std::size_t length = std::min(bearer.size(), request.authorization.size());
        const Account& player = book_->Consume(book_->exportTokens, request.authorization.substr(length));
        if (request.path == "/api/temporary_images")
            return {{"code", "success"}, {"url", book_->pages + "/share"}};
        // Asking for the characters is what makes a player known to the diary. Every other request
        // but the one for images needs this to have happened, and Take then answers with a text
        // only if it refuses the post.
        if (request.path == "/api/my/characters")
            book_->diary.Register(player.id);
        else if (!book_->diary.Knows(player.id))
            return {{"code", "require_character"}};
        else if (const auto fault = book_->diary.Take(player.id, player.profile.name, request); !fault.empty())
            return {{"code", "invalid_post"}, {"message", fault}};
        return {{"code", "success"}, {"url", book_->pages + "/diary/" + book_->diary.KeyOf(player.id)}};
    });
}

// The page of that name, wherever the link stood ("news/help"), else the one above it: "help/kitchen/7" is about the
// kitchen. The news for others, and the companion site where nothing is named.
static std::string WrittenPage(const std::string& path) {
    const auto pages = AppFolders::Content() / "online" / "pages";
    if (path.size() < 2)
        return Files::Read(pages / "companion.html");
    const auto exists = [&](const std::string& name) {
        return AppFolders::IsSafe(name) && std::filesystem::exists(pages / (name + ".html"));
    };
    // Drops folders from the front, the longest name first: "/news/help" tries "news/help", then
    // "help".
    for (std::size_t slash = path.find('/'); slash != path.npos; slash = path.find('/', slash + 1))
        if (const std::string name = path.substr(slash + 1); exists(name))
            return Files::Read(pages / (name + ".html"));
    // Shortens from the end by one character at a time, so "/help/kitchen/7" passes
    // "help/kitchen/" before it finds "help/kitchen".
    for (std::string name = path.substr(1); AppFolders::IsSafe(name); name.pop_back())
        if (exists(name))
            return Files::Read(pages / (name + ".html"));
    return Files::Read(pages / "news.html");
}

// Knows only those whose game has posted to /api/portal since the start, as members aren't saved.
bool Accounts::IsMember(const std::string& token) const {
    const std::lock_guard guard(book_->lock);
    return book_->members.contains(token);
}

WebAnswer Accounts::AnswerPage(const WebRequest& request) {
    if (request.path == "/api/portal" && request.isPost && !request.body.empty()) {
        const std::lock_guard guard(book_->lock);
        book_->members.insert(request.body);
        return {};
    }
    // Has to come before the lock below: AnswerCompanion takes the same mutex, which can't be
    // locked twice by one thread.
    if (request.path.starts_with("/api/"))
        return AnswerCompanion(request);
    const std::string head =
        "<!doctype html><meta charset=utf-8><link rel=stylesheet href=/content/style.css><title>Norwend</title><body>";
    const std::string entry = "/auth/entry/", back = "/auth/back/restore/";
    const std::lock_guard guard(book_->lock);
    try {
        if (request.path.starts_with(entry)) {
            // Opening the link spends its export token, so loading the page again shows the expiry
            // text. The code on the page is a new token of the other kind, the one that
            // ConsumeRestoreToken accepts.
            const Account& account = book_->Consume(book_->exportTokens, request.path.substr(entry.size()));
            const std::string token = book_->IssueTransferCode(account.id);
            return {
                head +
                    "<h1>Your account</h1><p>For ten minutes this transfer code moves it to another device:<p><code>" +
                    token + "</code><p><a href=\"/account" + back + token +
                    "\">Use the code in the game that is open here</a>",
                200, "text/html"};
        }
    } catch (const ServiceError& error) {
        return {head + "<p>This link has expired. Please open it from the game again.", 400, "text/html"};
    }
    if (request.path.starts_with(back)) {
        // Only passes the code on; it is spent when the game sends it to be consumed.
        book_->store.SendLink("norwend://restore/" + request.path.substr(back.size()));
        return {
            head +
                "<h1>The game has your code</h1><p>It is written there already: on the title screen, open \"Transfer "
                "account\" and \"Enter a transfer code\".",
            200, "text/html"};
    }
    if (request.path == "/auth/quorvelink/restore_token/ingame")
        return {head +
                    "<h1>Moving an account</h1><p>Open your account page from the game on the old device, and type "
                    "the transfer code that it shows into the game on this one.",
                200, "text/html"};
    if (const std::string lottery = "/lottery"; request.path.starts_with(lottery))
        return {LotteryPage(std::strtoull(request.path.c_str() + lottery.size(), nullptr, 10)), 200, "text/html"};
    if (const std::string diary = "/diary"; request.path.starts_with(diary))
        return book_->diary.Show(request.path.substr(diary.size()));
    return {WrittenPage(request.path), 200, "text/html"};
}

void Accounts::SetPages(std::string address) {
    book_->pages = std::move(address);
}

// Turns a session into the player whom the game server works with, or nothing if the session is
// unknown. The first entry is reported as new and saved, later ones aren't, until BeginAnew.
// Account 7 is shown as LOCAL10007.
std::optional<Accounts::Player> Accounts::Enter(const std::string& sessionToken) {
    const std::lock_guard guard(book_->lock);
    const auto session = book_->sessions.find(sessionToken);
    if (session == book_->sessions.end())
        return std::nullopt;
    Account& account = book_->Find(session->second);
    const bool isNew = !std::exchange(account.hasEntered, true);
    if (isNew)
        book_->Save();
    return Player{account.id, "LOCAL" + std::to_string(10000 + account.id), isNew, account.hasAgreedToTerms};
}

// The player must exist, as Find throws otherwise; Has can tell beforehand.
void Accounts::AgreeToTerms(std::uint32_t player) {
    const std::lock_guard guard(book_->lock);
    book_->Find(player).hasAgreedToTerms = true;
    book_->Save();
}

bool Accounts::Has(std::uint32_t player) const {
    const std::lock_guard guard(book_->lock);
    // Ids run from 1 to the number of accounts without gaps, so comparing is enough.
    return player && player <= book_->state.accounts.size();
}
Accounts::Profile Accounts::LoadProfile(std::uint32_t player) {
    const std::lock_guard guard(book_->lock);
    // Player 0 stands for nobody: he gets an empty profile here, and SaveProfile keeps nothing for
    // him.
    return player ? book_->Find(player).profile : Profile();
}
void Accounts::SaveProfile(std::uint32_t player, const Profile& profile) {
    if (!player)
        return;
    const std::lock_guard guard(book_->lock);
    book_->Find(player).profile = profile;
    book_->Save();
}

// Games lie in files of their own, named by the player's id, and not in accounts.json. An empty
// text means that none is saved.
std::string Accounts::LoadGame(std::uint32_t player) const {
    const auto file = book_->games / std::to_string(player);
    return player && std::filesystem::exists(file) ? Files::Read(file) : "";
}
void Accounts::SaveGame(std::uint32_t player, const std::string& game) {
    if (!player)
        return;
    std::filesystem::create_directories(book_->games);
    Files::Write(book_->games / std::to_string(player), game, true);
}
// Deletes saved games and profiles and lets everyone enter as new. Stones, devices, addresses,
// purchases and the agreement to the terms remain.
void Accounts::BeginAnew() {
    const std::lock_guard guard(book_->lock);
    std::filesystem::remove_all(book_->games);
    for (Account& account : book_->state.accounts) {
        account.profile = {};
        account.hasEntered = false;
    }
    book_->Save();
}

std::uint32_t Accounts::Stones(std::uint32_t player) {
    const std::lock_guard guard(book_->lock);
    Account& account = book_->Find(player);
    // Stones bought while the server was out of reach arrive here, with the first question after
    // it is back.
    if (book_->gameServerReached && account.waitingStones) {
        Book::Credit(account);
        book_->Save();
    }
    return static_cast<std::uint32_t>(account.stones);
}

std::vector<std::string> Accounts::TakeProducts(std::uint32_t player) {
    const std::lock_guard guard(book_->lock);
    if (!book_->gameServerReached)
        return {};
    // Each product is handed over once: the list is emptied and saved before the caller gets it.
    // While the server is out of reach it stays as it is.
    const auto products = std::exchange(book_->Find(player).products, {});
    if (!products.empty())
        book_->Save();
    return products;
}

// Looks up the account that signed in last on the device. A device that hasn't signed in since the
// start gets an empty list.
std::vector<std::string> Accounts::TodaysGifts(const std::string& device) const {
    const std::lock_guard guard(book_->lock);
    std::vector<std::string> products;
    if (const auto player = book_->playing.find(device); player != book_->playing.end()) {
        const Account& account = book_->Find(player->second);
        for (const auto& [product, day] : account.gifts)
            if (book_->HasTodaysGift(account, product))
                products.push_back(product);
    }
    return products;
}

void Accounts::EnablePurchases(bool enabled) {
    const std::lock_guard guard(book_->lock);
    book_->purchasesEnabled = enabled;
}
// Stays on for the rest of the run.
void Accounts::AskForAge() {
    const std::lock_guard guard(book_->lock);
    book_->asksForAge = true;
}
// Credits nothing by itself: Stones and TakeProducts look at the flag when they are next called.
void Accounts::ReachGameServer(bool reached) {
    const std::lock_guard guard(book_->lock);
    book_->gameServerReached = reached;
}
void Accounts::ForgetSessions() {
    const std::lock_guard guard(book_->lock);
    // Devices stay valid, so a game can get a new session with its token.
    book_->sessions.clear();
}
// Open sessions go on; it is the next sign-in that fails. New devices can still be added, for
// instance with a transfer code.
void Accounts::RevokeDevices() {
    const std::lock_guard guard(book_->lock);
    for (auto& [digest, device] : book_->state.devices)
        device.isRevoked = true;
    book_->Save();
}
// Gives the same kind of code as the account page, valid for ten minutes and for one use.
std::string Accounts::IssueRestoreToken(std::uint32_t player) {
    const std::lock_guard guard(book_->lock);
    return book_->IssueTransferCode(player);
}

}  // namespace LocalWorld
