#include "map/GroundRoutes.h"
#include "town/MapGround.h"

namespace LocalServer {

void AddGroundRoutes(Router& router, Faults& faults) {
    router.On("GET", "tiles/15/{x}/{y}.mvt", [&faults](const Request& request) -> Response {
        if (const auto status = faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        const int64_t x = request.Number("x"), y = request.Number("y");
        if (x < 0 || y < 0 || x >= 1 << 15 || y >= 1 << 15) return Response::NotFound();
        std::string tile = DrawTile(int(x), int(y));
        if (faults.Unreadable) tile.resize(tile.size() / 2);
        return {200, std::move(tile), "application/octet-stream", {}};
    });
}

} // namespace LocalServer
