#include "ui/sprites/InstallSprites.h"

#include "api/EnumExtensions.h"
#include "api/records/base/Pets.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"
#include "ui/sprites/AssetSpriteProviders.h"

namespace Palvo {
namespace {

struct SpriteBinder {
    Container& Services;

    // The provider, the types of its key and level, the table, and what errors call a key.
    template <class Contract, class... Key> void Table(const char* table, const char* kind) const {
        Make<Contract, AssetSpriteProvider<Contract, Key...>>(table, kind);
    }
    template <class Contract, class Number> void Numbered(const char* table, const char* error) const {
        Make<Contract, AssetNumberedSpriteProvider<Contract, Number>>(table, error);
    }

private:
    template <class Contract, class Provider> void Make(const char* table, const char* text) const {
        Services.Bind<Contract>().template ToMethod<Provider>([table, text](const Container& from) {
            return MakeOwned<Provider>(from.Resolve<SpriteTables>().Table(table), text);
        });
    }
};

} // namespace

void InstallSprites(Container& container) {
    container.Bind<SpriteTables>().ToMethod<SpriteTables>(
        [](const Container&) { return MakeOwned<SpriteTables>(); });
    const SpriteBinder bind{container};

    bind.Table<IItemTypeSpriteProvider, ItemTypeEnum>("ItemTypeEnum", "item type");
    bind.Table<ISpellEffectTypeSpriteProvider, ItemTypeEnum>("SpellEffect", "item type");
    bind.Table<IInAppPurchaseTypeSpriteProvider, InAppPurchaseTypeEnum>("InAppPurchaseTypeEnum",
                                                                        "in app purchase type");
    bind.Table<IPurchaseIdSpriteProvider, PurchaseIdEnum>("PurchaseIdEnum", "purchase id");
    bind.Numbered<ICharmRankSpriteProvider, int32_t>("CharmRank",
                                                     "No Charm Rank sprites setup and no default!");

    bind.Table<ITroopTypeSpriteProvider, TroopTypeEnum>("TroopTypeEnum", "troop type");
    bind.Table<IDamageClassTypeSpriteProvider, DamageClassTypeEnum>("DamageClassTypeEnum",
                                                                    "damage class type");
    bind.Table<ISoldierRangeTypeEnumSpriteProvider, SoldierRangeTypeEnum>("SoldierRangeTypeEnum",
                                                                          "attack type");
    bind.Table<IResearchTypeSpriteProvider, ResearchTypeEnum>("ResearchTypeEnum", "research type");

    bind.Table<IParcelBuildingTypeSpriteProvider, ParcelBuildingTypeEnum, uint32_t>("ParcelBuildingTypeEnum",
                                                                                    "parcel building type");
    bind.Table<IMapBuildingTypeSpriteProvider, TileEntityTypeEnum, uint32_t>("TileEntityTypeEnum",
                                                                             "map building type");
    bind.Table<IPetTypeSpriteProvider, PetTypeEnum, uint32_t>("PetTypeEnum", "pet type");
    bind.Table<IParcelBuildingFunButtonSpriteProvider, ParcelBuildingTypeEnum>("ParcelBuildingFunButton",
                                                                               "parcel building type");
    bind.Table<IImperialBuildingTypeSpriteProvider, ImperialBuildingTypeEnum>("ImperialBuildingTypeEnum",
                                                                              "imperial building type");
    bind.Table<IOutpostTierLevelSpriteProvider, OutpostTierLevelEnum>("OutpostTierLevelEnum",
                                                                      "outpost tier level");
    bind.Table<IStatTypeSpriteProvider, StatTypeEnum>("StatTypeEnum", "stat type");

    bind.Table<IEventTypeSpriteProvider, EventTypeEnum>("EventTypeEnum", "event type");
    bind.Table<IEventTypeLeaderboardHeaderSpriteProvider, EventTypeEnum>("EventTypeLeaderboardHeader",
                                                                         "event type");
    bind.Table<INewFeatureTypeSpriteProvider, NewFeatureTypeEnum>("NewFeatureTypeEnum", "new feature type");
    bind.Numbered<IEmpireBannerSpriteProvider, uint32_t>("EmpireBanner",
                                                         "No empire flag sprites setup and no default!");
    bind.Table<ILoadingScreenArtTypeSpriteProvider, LoadingScreenArtType>("LoadingScreenArtType",
                                                                          "loading screen art type");
    bind.Table<ICharacterPortraitSpriteProvider, CharacterPortraitEnum>("CharacterPortraitEnum",
                                                                        "character portrait");

    container.Bind<IItemTypeCardSpriteProvider>().To<AssetItemTypeCardSpriteProvider>();
    container.Bind<IBuildingSkinSpriteProvider>().To<AssetBuildingSkinSpriteProvider>();
    container.Bind<IProfilePicSpriteProvider>().To<AssetProfilePicSpriteProvider>();
    container.Bind<IUserInterfaceSpriteSheetProvider>().To<AssetUserInterfaceSpriteSheetProvider>();
}

} // namespace Palvo
