#pragma once
#include <filesystem>
#include <string>

// What differs from one installation of the game to the next: whom it talks to and which keys both sides share. Nothing
// of it is built in. The local world writes such a file for its own clients.
struct Deployment {
    std::string gateServer;   // "https://…/gate/prd/"
    std::string storeServer;  // of the phone's store; empty: there is none
    std::string gamesServer;  // of the phone's games service, which keeps achievements; empty: there is none
    std::string authority;    // file of a further certificate authority to trust; empty: none
    std::string cryptPassword, cryptSalt;
    std::string reportLogKey, reportLogVector;  // Base64; empty: nothing is recorded
    std::string storePublicKey;                 // Base64
    std::string deepLink;                       // the link that has opened the game, if one has
    std::string twitterPage, sharePage;         // what the player shares is shown on one of these
    std::string filmsPage;                      // the game's films; empty: those that the menu knows
    std::string storePage;                      // where players review the game; empty: nowhere
    std::string analyticsServer, analyticsApp;  // who counts the players' steps, and for whom; empty: nobody
    std::string crashServer;            // hears of crashes where no table of a world names another; empty: nobody
    std::string chatServer, chatToken;  // of the developers' chat; empty: there is none
    std::string chatHook;               // an address that takes messages for one of its channels
    std::string chatChannel;            // where the game itself writes to
    std::string location;               // where this device is: "LATITUDE LONGITUDE", or the address that tells
    std::string developers;             // who sees what isn't for players yet: display ids, or * for all
    bool IsDeveloper(const std::string& displayId) const;
    bool HasPlayers() const { return !IsDeveloper(""); }  // else everybody is a developer

    static Deployment Read(const std::filesystem::path& file);  // throws std::runtime_error with the reason
    void Write(const std::filesystem::path& file) const;        // for the owner alone

    static const Deployment& Current();
    static void Use(const Deployment& deployment);  // provisions whatever needs one of the keys
};
