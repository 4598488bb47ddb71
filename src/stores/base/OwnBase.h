#pragma once

#include "stores/base/BuildingPlacement.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Palvo {

// What is known of the player's own base. The server tells of a building by many ways and in any order: as the
// answer to a change, from another store or with the base itself. Meanwhile the player may move it on, and
// what they build or pay for shows at once. Functions that change what shows of a building return it, or none.
class OwnBase final {
public:
    using Buildings = std::vector<Ref<ParcelBuilding>>;
    struct Place {
        uint32_t Lot = 0;
        int32_t Rotation = 0;

        static Place Of(const ParcelBuilding& building) { return {building.LotId, building.Rotation}; }
        void Give(ParcelBuilding& building) const {
            building.LotId = Lot;
            building.Rotation = Rotation;
        }
        GridPosition Cell() const { return {int32_t(Lot), 32, 32}; }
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

    const Ref<IBase>& Record() const { return _base; } // another one after each change
    Ref<ParcelBuilding> Find(const std::string& id) const { return FindBuilding(*_base, id); }

    void BeginLoad(); // what is told of a building from now on is newer than the base that comes
    void MergeLoaded(const Ref<IBase>& loaded);
    // An older answer takes back no level, nor time that was taken off its construction. Where the building
    // stands, only the answer to its last move tells. All else stays as it is known, if that is from the answer
    // to a later request.
    Ref<ParcelBuilding> MergeBuilding(const Ref<ParcelBuilding>& told, int move = 0);

    int BeginMove(const Buildings& moved); // its number: the next one may begin before it is answered
    Ref<ParcelBuilding> UndoMove(int move, const std::string& id);
    // The answer to the move of its row lacks it: it is gone, unless the player has moved it on alone.
    void RemoveIfGone(int move, const std::string& id);
    // Where the player has put a building, but for what they are moving right now.
    Place LastPlace(const ParcelBuilding& building) const;
    // Of a row, or none if it does not stand there as the player sees it.
    std::vector<uint32_t> LotsAtServer(const Buildings& row, const std::vector<Place>& shown) const;

    // What the server is still to build can be moved already. Whatever tells of it first gives it its
    // identifier: the answer, or the base itself.
    int AddPlan(const Ref<ParcelBuilding>& plan); // the number of its first move
    void FulfilPlan(const Ref<ParcelBuilding>& plan, const std::string& id);
    void DropPlan(const Ref<ParcelBuilding>& plan);

    // What the player has paid for last is to be seen until its answer comes, or the server tells of it by
    // another way.
    Ref<ParcelBuilding> BeginExpectation(const std::string& id, const Progress& progress);
    void EndExpectation(const std::string& id, const Progress& progress);
    std::optional<Progress> ExpectedProgress(const std::string& id) const;
    bool IsUpgradeUnderWay(const std::string& id) const;
    Ref<ParcelBuilding> ShowProgress(const std::string& id) const;

private:
    struct Building {
        Progress Told;
        Place Stands;               // at the server
        std::map<int, Place> Moves; // under way
        std::optional<Progress> Expected;
        Ref<ParcelBuilding> Plan; // until it is built
        bool IsNewerThanLoad = false;
    };
    // By which a building is known here: a plan has no identifier of the server.
    static std::string NameOf(const ParcelBuilding& building);
    const Building& Known(const std::string& name) const; // or a blank one
    // Where the player is just moving a building, of which the server does not know yet.
    std::optional<Place> PlaceInHand(const Ref<ParcelBuilding>& building) const;

    void Reconcile(ParcelBuilding& told, bool tellsPlace, const Ref<ParcelBuilding>& known = nullptr);
    void ReplaceInBase(const Ref<ParcelBuilding>& building, Place onShow);
    bool ConfirmMove(int move, const std::string& id); // false when a later one has been confirmed before
    Ref<ParcelBuilding> RecognizePlan(const ParcelBuilding& built);
    Ref<ParcelBuilding> NamePlan(Ref<ParcelBuilding> plan, const std::string& id);

    Ref<IBase> _base = std::make_shared<IBase>();
    std::map<std::string, Building> _buildings;
    int _lastMove = 0;
};

} // namespace Palvo
