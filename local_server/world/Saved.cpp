#include "Saved.h"

#include "protocol/Describe.h"

namespace LocalServer {

MESSAGES(SavedMessages, (9001, SavedSession)(9002, SavedPlayer)(9003, SavedWorld)(9004, SavedShop))

} // namespace LocalServer
