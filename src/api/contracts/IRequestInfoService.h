#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo::inline Api::inline Poco {
struct ApiRoute;
}

namespace Palvo {

class IResponseHandler;

// What every request needs to know: where the servers are, and who takes the news that answers bring.
class IRequestInfoService {
public:
    virtual ~IRequestInfoService() = default;
    virtual IResponseHandler& GetResponseHandler() = 0;
    // The manifest of this version, as soon as it can be had: it never rejects.
    virtual Promise<Ref<ApiRoute>> GetBaseApiUri() = 0;
};

} // namespace Palvo
