#pragma once

#include "api/records/base/ParcelBuilding.h"

#include <map>
#include <string>
#include <unordered_map>

namespace Palvo {

// What the server has told last of the player's buildings, though its answers come in any order, and where
// they are to be seen: a move shows at once, and the next one may follow before the first is answered.
class ToldBuildings final {
public:
    struct Place {
        uint32_t Lot = 0;
        int32_t Rotation = 0;

        static Place Of(const ParcelBuilding& building) { return {building.LotId, building.Rotation}; }
        void Give(ParcelBuilding& building) const;
        bool operator==(const Place&) const = default;
    };

    // Mends what an older answer tells. It takes back no level, nor time that was taken off its construction;
    // where the building stands, many an answer does not tell at all. All else stays as it is known, if that is
    // from the answer to a later request.
    void Take(ParcelBuilding& told, bool tellsPlace, const ParcelBuilding* known = nullptr);
    Place AtServer(const std::string& buildingId) { return _buildings[buildingId].Stands; }
    Place OnShow(const std::string& buildingId);

    int Begin(const std::vector<Ref<ParcelBuilding>>& moved); // the number of the move
    bool IsMoving(const std::string& buildingId) { return !_buildings[buildingId].Moves.empty(); }
    bool Confirm(int move, const std::string& buildingId); // false when a later one has been confirmed before
    void Refuse(int move, const std::string& buildingId) { _buildings[buildingId].Moves.erase(move); }

private:
    struct Building {
        ParcelBuilding::Level Level;
        DateTime StartAt, AvailableAt; // of its construction
        Place Stands;
        std::map<int, Place> Moves; // under way
    };
    std::unordered_map<std::string, Building> _buildings;
    int _lastMove = 0;
};

} // namespace Palvo
