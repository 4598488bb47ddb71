#pragma once

#include "core/Promise.h"
#include "engine/contracts/Sprite.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IProfilePicSpriteProvider.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class BuildingSkinEnum : int32_t;
enum class DamageClassTypeEnum : int32_t;
enum class EventTypeEnum : int32_t;
enum class ImperialBuildingTypeEnum : int32_t;
enum class InAppPurchaseTypeEnum : int32_t;
enum class ItemTypeEnum : int32_t;
enum class NewFeatureTypeEnum : int32_t;
enum class OutpostTierLevelEnum : int32_t;
enum class ParcelBuildingTypeEnum : int32_t;
enum class PurchaseIdEnum : int32_t;
enum class ResearchTypeEnum : int32_t;
enum class TileEntityTypeEnum : int32_t;
enum class TroopTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Mobile::inline Pets {
enum class PetTypeEnum : int32_t;
}

// Who knows the picture of what. A provider rejects only if the content has neither the picture nor a
// default.
namespace Palvo {

enum class StatTypeEnum : int32_t;
ENUMERATION(LoadingScreenArtType, Default = 0, BaseView = 1, CardDealer = 2, MapView = 3, EnemyBase = 4,
            Battle = 5, EmpireCity = 6)
ENUMERATION(SoldierRangeTypeEnum, Melee = 0, Ranged = 1)

template <class... Key> class SpriteProvider {
public:
    virtual ~SpriteProvider() = default;
    virtual Promise<Sprite> GetSprite(Key... key) = 0;
};

class IItemTypeSpriteProvider : public SpriteProvider<ItemTypeEnum> {};
class IItemTypeCardSpriteProvider : public IItemTypeSpriteProvider {}; // the art of its card
class ISpellEffectTypeSpriteProvider : public SpriteProvider<ItemTypeEnum> {};
class IInAppPurchaseTypeSpriteProvider : public SpriteProvider<InAppPurchaseTypeEnum> {};
class IPurchaseIdSpriteProvider : public SpriteProvider<PurchaseIdEnum> {};
class ICharmRankSpriteProvider : public SpriteProvider<int32_t> {};

class ITroopTypeSpriteProvider : public SpriteProvider<TroopTypeEnum> {}; // its portrait
class IDamageClassTypeSpriteProvider : public SpriteProvider<DamageClassTypeEnum> {};
class ISoldierRangeTypeEnumSpriteProvider : public SpriteProvider<SoldierRangeTypeEnum> {};
class IResearchTypeSpriteProvider : public SpriteProvider<ResearchTypeEnum> {};

// Levels count from 1; above the last picture they show the last.
class IParcelBuildingTypeSpriteProvider : public SpriteProvider<ParcelBuildingTypeEnum, uint32_t> {};
class IMapBuildingTypeSpriteProvider : public SpriteProvider<TileEntityTypeEnum, uint32_t> {};
class IPetTypeSpriteProvider : public SpriteProvider<PetTypeEnum, uint32_t> {};
class IBuildingSkinSpriteProvider : public SpriteProvider<BuildingSkinEnum> {}; // at the great hall's level
class IParcelBuildingFunButtonSpriteProvider : public SpriteProvider<ParcelBuildingTypeEnum> {};
class IImperialBuildingTypeSpriteProvider : public SpriteProvider<ImperialBuildingTypeEnum> {};
class IOutpostTierLevelSpriteProvider : public SpriteProvider<OutpostTierLevelEnum> {};
class IStatTypeSpriteProvider : public SpriteProvider<StatTypeEnum> {};

class IEventTypeSpriteProvider : public SpriteProvider<EventTypeEnum> {};
class IEventTypeLeaderboardHeaderSpriteProvider : public SpriteProvider<EventTypeEnum> {};
class INewFeatureTypeSpriteProvider : public SpriteProvider<NewFeatureTypeEnum> {};
class IEmpireBannerSpriteProvider : public SpriteProvider<uint32_t> {};
class ILoadingScreenArtTypeSpriteProvider : public SpriteProvider<LoadingScreenArtType> {};

// The pictures that texts and the story name by an address, "[SpriteSheetName].[SpriteName]". A sheet is
// found by how its name begins, a picture by how its name ends.
class IUserInterfaceSpriteSheetProvider {
public:
    virtual ~IUserInterfaceSpriteSheetProvider() = default;
    virtual Promise<std::vector<SpriteSheet>> GetAllSpriteSheets() = 0;
    virtual Promise<SpriteSheet> GetSpriteSheet(const std::string& spriteSheetName) = 0;
    virtual Promise<Sprite> GetSprite(const std::string& spriteName) = 0;
};

} // namespace Palvo
