#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/Container.h"
#include "core/Routine.h"
#include "core/Signal.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <vector>

namespace Palvo {

class IArmyProvider;
class ICountLerpController;
class IPlayerInventory;
class ISoundProvider;
class ISoundService;
class ITextProvider;
class ITutorialService;
class LootCrateCutscene;
class LootCrateViewModel;
class Navigator;
class NewUnitDiscoveredViewModel;

struct LootCrateContents {
    std::vector<Resource> Resources;
    std::vector<InventoryItem> Items;
    std::vector<Resource> Before; // what the player had
    bool IsBought = false;        // then nobody hears of full stores
    ItemTypeEnum Kind{};          // if it says more than the crate's look
};

// Opens a crate on its stage and shows what it holds, each thing at a tap. Neither the map nor the shop has
// to wait for it: it lives as long as the game.
class LootCrateSequence final : private Owner {
public:
    struct Needs {
        LootCrateViewModel& Screen;
        LootCrateCutscene& Cutscene;
        NewUnitDiscoveredViewModel& NewUnit;
        IPlayerInventory& Inventory;
        IArmyProvider& Army;
        ITutorialService& Tutorial;
        ITextProvider& Texts;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
        ICountLerpController& CountLerp;
        Palvo::Navigator& Navigator;
        Palvo::Frames& Frames;
    };
    explicit LootCrateSequence(const Needs& needs) : _needs(needs) {}

    // Resolved at the end, and rejected with whatever keeps the contents from coming. An earlier one ends.
    Promise<> Play(TileEntityTypeEnum crate, const Promise<LootCrateContents>& contents);
    void Stop();

private:
    struct Loot {
        ItemTypeEnum Type;
        int Found;
        bool IsItem;
    };
    Routine Run(TileEntityTypeEnum crate, Promise<LootCrateContents> asked);
    Routine ShowResource(Loot loot, LootCrateContents contents);
    Routine ShowItem(Loot loot);
    void Fill(const Loot& loot, int after, int capacity, int before);
    Promise<> Next(Event<>& event); // the next time that it is raised
    void PlayCollectionSound(ItemTypeEnum type);

    const Needs _needs;
    Scope _run, _waiting;
    Scope _card; // that counts up
};

} // namespace Palvo
