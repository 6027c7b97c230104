#pragma once
#include "models/chat/ChatMarkup.h"
#include "models/party/FieldPartyInfo.h"

class Button;

// Where the links in chat messages lead. In a battle they lead nowhere.
class ChatLinks : public Tracked {
public:
    void OpenLocation(const Norwend::Models::ChatMarkup::Location& location);
    void OpenParty(std::uint32_t partyId);
    void OpenGuild(std::uint32_t guildId);
    static void AskJoinRoom(std::uint32_t gameCode, const std::string& roomKey);  // of the Norwend battle

    static bool IsInBattle();
    static void Tell(const char* text);
    static void ShowUsable(Button& button, bool isUsable);  // its handler looks, too

private:
    void OnParty(const Shared<Norwend::Models::FieldPartyInfo>& party);
};
