#pragma once
#include <memory>
#include <string>

#include "Authority.h"
#include "Site.h"

namespace LocalWorld {

// All web services of the local world, over HTTPS on one loopback port. Requests are answered on threads of their own.
class WebServer {
public:
    // A site answers everything below its prefix, such as "/gate". Sites outlive the server.
    // Port 0: a free one, `wishedPort` if that is.
    WebServer(const Authority& authority, int port, int wishedPort, std::map<std::string, Site*> sites);
    ~WebServer();
    std::string Address() const;  // "https://127.0.0.1:40443"

private:
    struct Running;
    const std::unique_ptr<Running> running_;
};

}  // namespace LocalWorld
