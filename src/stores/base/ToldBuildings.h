#pragma once

#include "api/records/base/ParcelBuilding.h"

#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace Palvo {

// What the server has told last of the player's buildings, though its answers come in any order, and what is
// to be seen of them: a change shows at once, and the next move may follow before the first is answered.
class ToldBuildings final {
public:
    struct Place {
        uint32_t Lot = 0;
        int32_t Rotation = 0;

        static Place Of(const ParcelBuilding& building) { return {building.LotId, building.Rotation}; }
        void Give(ParcelBuilding& building) const;
        bool operator==(const Place&) const = default;
    };
    // Of the construction.
    struct Progress {
        uint32_t Level = 0;
        DateTime StartAt, AvailableAt;

        static Progress Of(const ParcelBuilding& building);
        void Give(ParcelBuilding& building) const;
        bool IsBefore(const Progress& other) const;
        bool operator==(const Progress&) const = default;
    };

    // By which a building is known here: one that is still being created has no identifier of the server.
    static std::string NameOf(const ParcelBuilding& building);
    void Rename(const std::string& building, const std::string& newName);

    // Mends what an older answer tells. It takes back no level, nor time that was taken off its construction;
    // where the building stands, many an answer does not tell at all. All else stays as it is known, if that
    // is from the answer to a later request.
    void Take(ParcelBuilding& told, bool tellsPlace, const ParcelBuilding* known = nullptr);
    bool Knows(const std::string& building) const { return _buildings.contains(building); }
    Place AtServer(const std::string& building) const { return Find(building).Stands; }
    Place OnShow(const std::string& building) const;

    int Begin(const std::vector<Ref<ParcelBuilding>>& moved); // the number of the move
    bool IsMoving(const std::string& building) const { return !Find(building).Moves.empty(); }
    bool Confirm(int move, const std::string& building); // false when a later one has been confirmed before
    void Refuse(int move, const std::string& building) { _buildings[building].Moves.erase(move); }

    // What the player has paid for last is to be seen until its answer comes, or the server tells of it by
    // another way.
    void Expect(const std::string& building, const Progress& progress) {
        _buildings[building].Expected = progress;
    }
    void EndExpectation(const std::string& building, const Progress& progress);
    std::optional<Progress> Expected(const std::string& building) const;
    void ShowProgress(ParcelBuilding& building) const;

private:
    struct Building {
        Progress Told;
        Place Stands;
        std::map<int, Place> Moves; // under way
        std::optional<Progress> Expected;
    };
    const Building& Find(const std::string& name) const; // or a blank one

    std::unordered_map<std::string, Building> _buildings;
    int _lastMove = 0;
};

} // namespace Palvo
