#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace LocalWorld {

class Store;
struct WebAnswer;
struct WebRequest;

// The account service: players with their devices, sessions and backups, and what they have paid. It outlives the
// program, and keeps tokens and passwords only as digests.
class Accounts {
public:
    Accounts(const std::string& folder, std::string accessToken, Store& store);
    ~Accounts();

    WebAnswer Answer(const WebRequest& request);      // what the client calls
    WebAnswer AnswerPage(const WebRequest& request);  // what the player's browser opens
    void SetPages(std::string address);               // where it finds them

    // ---- For the game servers
    struct Player {
        std::uint32_t id = 0;
        std::string displayId;
        bool isNew = false;  // never asked for before
        bool hasAgreedToTerms = false;
    };
    std::optional<Player> Enter(const std::string& sessionToken);
    void AgreeToTerms(std::uint32_t player);
    struct Profile {
        std::string name;
        std::uint32_t species = 0;
        std::vector<std::uint64_t> figure;
        std::map<std::uint64_t, std::map<std::uint64_t, std::int64_t>> flags;  // by category and index
        bool operator==(const Profile&) const = default;
    };
    bool Has(std::uint32_t player) const;
    Profile LoadProfile(std::uint32_t player);  // an empty one for whoever has no account
    void SaveProfile(std::uint32_t player, const Profile& profile);
    // All else that is his, as the game servers write it; empty for whoever is new.
    std::string LoadGame(std::uint32_t player) const;
    void SaveGame(std::uint32_t player, const std::string& game);
    void BeginAnew();                            // all players: their accounts stay, what they own and are goes
    std::uint32_t Stones(std::uint32_t player);  // paid ones, after crediting whatever waits
    std::vector<std::string> TakeProducts(std::uint32_t player);  // paid for, and not given to him yet
    // Whoever plays on this device has had these products today, and can't have them again.
    std::vector<std::string> TodaysGifts(const std::string& device) const;
    bool IsMember(const std::string& token) const;  // of the portal, whose page takes what the game gives a player

    // ---- For those who watch how the client takes it
    void EnablePurchases(bool enabled);
    void AskForAge();                    // before anybody buys something
    void ReachGameServer(bool reached);  // false: receipts are taken, but stones come only later
    void ForgetSessions();
    void RevokeDevices();
    std::string IssueRestoreToken(std::uint32_t player);

private:
    WebAnswer AnswerCompanion(const WebRequest& request);
    struct Book;
    const std::unique_ptr<Book> book_;
};

}  // namespace LocalWorld
