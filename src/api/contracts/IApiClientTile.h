/*
 * Describes the map routes as nested structs that narrow an address step by step: tileX and tileY
 * select a tile, parcelId a parcel on it, and id the thing that stands there. Every operation
 * starts with the two coordinates, which share a type, so their order is up to the caller. The
 * structs only carry signatures; the member path selects the kind of object, so the same four
 * values mean a base under Parcel.Base and an outpost under Parcel.Outpost.
 */
#pragma once

#include "api/contracts/Operation.h"
#include "core/Ref.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class BattleOrginTypeEnum : int32_t;
enum class CardDrawTypeEnum : int32_t;
enum class TileEntityTypeEnum : int32_t;
struct BattleValidateProtoRequest;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AvailableParcelsRetrieve;
struct BattleCreation;
struct BattleValidation;
struct CaptureMapVillageRetrieve;
struct CardDealerPurchase;
struct CardDealerRetrieve;
struct CreatedMapEntity;
struct GeneratedLootCrateItem;
struct LootcrateResourceCollection;
struct MapVillageRetrieve;
struct OutlawPurchase;
struct OutlawRetrieve;
struct OutpostTokenDonationTransaction;
struct ParcelBase;
struct ParcelHotspotsRetrieve;
struct TileBuildingRetrieve;
struct TileRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The routes of the map tiles and of what stands on their parcels.

struct IApiClientTileParcelBaseBattle {
    // The notification is optional: a caller without one passes std::nullopt, which stays distinct
    // from an empty id.
    Operation<Ref<BattleCreation>(uint32_t tileX, uint32_t tileY, uint32_t parcelId, std::string id,
                                  BattleOrginTypeEnum origin, std::optional<std::string> notificationId)>
        Post;
    // Repeats the full address of the base and adds battleId, so the caller has to keep both from
    // the start of the battle until its end.
    Operation<Ref<BattleValidation>(uint32_t tileX, uint32_t tileY, uint32_t parcelId, std::string id,
                                    std::string battleId, BattleValidateProtoRequest request)>
        Put;
};

struct IApiClientTileParcelBase {
    Operation<Ref<ParcelBase>(uint32_t tileX, uint32_t tileY, uint32_t parcelId, std::string id)> Get;
    IApiClientTileParcelBaseBattle Battle;
};

struct IApiClientTileParcelOutpostTokens {
    // The count is unsigned, so a negative number would turn into a very large one instead of
    // being refused by the type.
    Operation<Ref<OutpostTokenDonationTransaction>(uint32_t tileX, uint32_t tileY, uint32_t parcelId,
                                                   std::string id, uint32_t tokenCount)>
        Put;
};

struct IApiClientTileParcelOutpost {
    Operation<Ref<TileBuildingRetrieve>(uint32_t tileX, uint32_t tileY, uint32_t parcelId, std::string id)>
        Get;
    // Takes exactly the arguments of Get but gives a generated item instead of the building, so a
    // mistaken verb shows only in the type of the result.
    Operation<Ref<GeneratedLootCrateItem>(uint32_t tileX, uint32_t tileY, uint32_t parcelId, std::string id)>
        Put;
    IApiClientTileParcelOutpostTokens Tokens;
};

struct IApiClientTileParcelCardDealer {
    Operation<Ref<CardDealerRetrieve>(uint32_t tileX, uint32_t tileY, uint32_t parcelId, std::string id)> Get;
    // The draw type is the only addition to the address; price and cards are not arguments.
    Operation<Ref<CardDealerPurchase>(uint32_t tileX, uint32_t tileY, uint32_t parcelId, std::string id,
                                      CardDrawTypeEnum drawType)>
        Put;
};

struct IApiClientTileParcelItem {
    Operation<Ref<LootcrateResourceCollection>(uint32_t tileX, uint32_t tileY, uint32_t parcelId,
                                               std::string id)>
        Put;
};

struct IApiClientTileParcelVillage {
    // The parcel is a string for villages and outlaws, but a uint32_t in the other parcel routes.
    // A numeric parcel has to be converted first, for example 7 to "7".
    Operation<Ref<MapVillageRetrieve>(uint32_t tileX, uint32_t tileY, std::string parcelId, std::string id)>
        Get;
    Operation<Ref<CaptureMapVillageRetrieve>(uint32_t tileX, uint32_t tileY, std::string parcelId,
                                             std::string id)>
        Put;
};

struct IApiClientTileParcelOutlaw {
    Operation<Ref<OutlawRetrieve>(uint32_t tileX, uint32_t tileY, std::string parcelId, std::string id)> Get;
    // The count stands before the id of the item, and after two other strings, so it separates the
    // item from the address.
    Operation<Ref<OutlawPurchase>(uint32_t tileX, uint32_t tileY, std::string parcelId, std::string id,
                                  int32_t itemCount, std::string itemId)>
        Put;
};

struct IApiClientTileParcel {
    // Has no id argument, because the entity comes into being with this call. The enum says what
    // to build, and the result describes what was created.
    Operation<Ref<CreatedMapEntity>(uint32_t tileX, uint32_t tileY, uint32_t parcelId,
                                    TileEntityTypeEnum buildingType)>
        Post;
    IApiClientTileParcelBase Base;
    IApiClientTileParcelOutpost Outpost;
    IApiClientTileParcelCardDealer CardDealer;
    IApiClientTileParcelItem Item;
    IApiClientTileParcelVillage Village;
    IApiClientTileParcelOutlaw Outlaw;
};

struct IApiClientTileAvailableParcels {
    Operation<Ref<AvailableParcelsRetrieve>(uint32_t tileX, uint32_t tileY)> Get;
};

struct IApiClientTileHotspots {
    Operation<Ref<ParcelHotspotsRetrieve>(uint32_t tileX, uint32_t tileY)> Get;
};

struct IApiClientTile {
    Operation<Ref<TileRetrieve>(uint32_t tileX, uint32_t tileY)> Get;
    // Gives a string for the tile instead of its contents, so Get is still needed to read the tile
    // itself.
    Operation<std::string(uint32_t tileX, uint32_t tileY)> Head;
    IApiClientTileParcel Parcel;
    IApiClientTileAvailableParcels AvailableParcels;
    IApiClientTileHotspots Hotspots;
};

} // namespace Palvo
