#include "modules/map/entities/InstallMapEntities.h"

#include "modules/map/entities/BaseBuilding.h"
#include "modules/map/entities/BuildRefusals.h"
#include "modules/map/entities/LootCrate.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/entities/MapCollectible.h"
#include "modules/map/entities/MapConstruction.h"
#include "modules/map/entities/MapItemCollector.h"
#include "modules/map/entities/MapObjectKind.h"
#include "modules/map/entities/MapTraders.h"
#include "modules/map/entities/OutpostMapBuilding.h"
#include "modules/map/entities/TowerProviderBridge.h"
#include "modules/map/tutorial/TutorialBaseBuilding.h"
#include "modules/map/view/AntiCheatPopupViewModel.h"
#include "modules/map/view/Footprints.h"
#include "modules/map/village/VillageMapBuilding.h"

namespace Palvo {

void InstallMapEntities(Container& container) {
    using Type = TileEntityTypeEnum;
    container.BindEach<Footprints, MapBuildingServices, BuildRefusals, MapConstruction>();
    container.Bind<ITileEntityProvider>().To<TowerProviderBridge>();

    container.BindEach<BuildingWasRenderedSignal, MapItemCollector, AntiCheatPopupViewModel, LootCrateBridge,
                       TutorialLootCrateBridge>();
    container.BindSelf<MapCrates>().Eager(); // lets the map rest while crates are opened

    BindMapObject<BaseBuilding>(container, {Type::Base});
    BindMapObject<TutorialBaseBuilding>(container, {Type::Base}, true);
    BindMapObject<OutpostMapBuilding>(container, {Type::Outpost});
    BindMapObject<VillageMapBuilding>(container, {Type::MapVillage});
    BindMapObject<MapCardDealer>(container, {Type::CardDealer});
    BindMapObject<MapOutlawTradeBuilding>(container, {Type::Outlaw});
    BindMapObject<MapPOIItem>(container, {Type::MerchantPOI});
    BindMapObject<MapCollectible>(container, {Type::CrystalHammer, Type::MysticShroom, Type::FrostPowder,
                                              Type::LionMane, Type::Magma, Type::DragonClaw, Type::FireWood,
                                              Type::HealSpellPotion, Type::FreezeSpellPotion,
                                              Type::FireballSpell, Type::AvatarToken, Type::MagicalClock});
    BindMapObject<LootCrate>(
        container, {Type::CommonLootCrate, Type::RareLootCrate, Type::EpicLootCrate, Type::LegendaryLootCrate,
                    Type::RuneLootCrate, Type::SeasonalCommonCrate, Type::SeasonalThanksgivingCrate,
                    Type::SeasonalChristmasCrate, Type::RareShopCrate, Type::EpicShopCrate});
}

} // namespace Palvo
