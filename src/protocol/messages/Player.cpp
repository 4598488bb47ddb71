#include "protocol/messages/Player.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

MESSAGES(PlayerMessages,
    (45, PlayerBuildingProtoResponse)
    (46, PlayerInventoryProtoResponse)
    (47, PlayerRetrieveProtoResponse)
    (51, AdBonusTypeStatsProto)
    (52, PlayerUpdateProtoResponse)
    (53, PlayerVacancyProtoResponse)
    (54, PlayerProfileProtoResponse)
    (55, CollectedDailyCrateProtoResponse)
    (56, PlayerTutorialUpdateProtoResponse)
    (57, PlayerTutorialUpdateProtoRequest)
    (58, PlayerStatsProto)
    (59, PlayerStatsRetrieveProtoResponse)
    (60, PlayerCrownsRetrieveProtoResponse)
    (61, LumoraCardProto)
    (62, LumoraUserRetrieveProtoResponse)
    (63, LumoraUserCardsRetrieveProtoResponse)
    (64, RemoveLumoraCardProtoResponse)
    (78, UpdateBannerShownProtoRequest)
    (79, UpdateBannerShownProtoResponse)
    (99, GenerateJwtFromFbProtoRequest)
    (100, GenerateJwtFromFbProtoResponse)
    (101, GenerateJwtFromGoogleProtoRequest)
    (102, GenerateJwtFromGoogleProtoResponse)
    (103, GenerateJwtFromAppleProtoRequest)
    (104, GenerateJwtFromAppleProtoResponse)
    (105, GenerateJwtFromRefreshTokenProtoRequest)
    (106, GenerateJwtFromRefreshTokenProtoResponse)
    (107, LogProtoRequest)
    (108, LogProtoResponse)
    (109, TrackAttributionsProtoRequest)
    (110, TrackAttributionsProtoResponse)
    (111, RealtimeMessageProto)
    (154, CollectTierRewardProtoResponse)
    (155, UpdateObjectivesCheckedProtoRequest)
    (156, UpdateObjectivesCheckedProtoResponse)
    (219, RetrieveAssetsVersionProtoResponse)
    (348, RewardsRetrieveProtoResponse)
    (349, CollectRewardProtoRepsonse)
    (351, QuestsRetrieveProtoResponse)
    (352, ClaimQuestRewardProtoResponse))

} // namespace Palvo::inline Communication::inline Protobuf
