#pragma once

namespace Palvo {

class Container;

// Binds the client's side of the servers. It asks for IHttpTransport, and for the stores that answers bring
// up to date.
void InstallApi(Container& container);

} // namespace Palvo
