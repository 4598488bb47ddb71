#pragma once

#include "Router.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace LocalServer {

// What becomes of the commands, for whoever counts them. GET /control/commands tells it, a line each:
//     held PUT api/player/quests/3 1840     waits for GET /control/release, as if it were still on its way
//     done PUT api/player/quests/3 1840     was carried out since this was asked the last time
// The number stands for what the request holds beside its path.
class Commands {
public:
    void Hold(const Request& command, std::function<void()> carryOut);
    void Release();
    void NoteDone(const Request& command);
    std::string Tell();

private:
    std::vector<std::pair<std::string, std::function<void()>>> _held;
    std::string _done;
};

} // namespace LocalServer
