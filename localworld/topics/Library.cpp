#include "localworld/SampleInventory.h"
#include "localworld/Topic.h"

namespace LocalWorld {

// The collection.
class Library : public Topic {
public:
    explicit Library(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_dictionaries, &Library::OnEntries);
    }

private:
    void OnEntries(Player& player, std::uint32_t) { player.sender.A2C_response_dictionaries(SampleLibrary()); }
};
TOPIC(Library);

}  // namespace LocalWorld
