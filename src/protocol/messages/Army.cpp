/*
 * Lists every message declared in Army.h with its number, grouped under the name ArmyMessages.
 */
#include "protocol/messages/Army.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// These numbers identify whole messages and are unrelated to the field numbers inside them:
// FeedPetProtoRequest is 122 here, while its only field is 1. They ascend but leave gaps, such as
// 127 to 129 and 196, so a number can't be worked out from a position in the list. A message added
// to Army.h needs its own line here.
MESSAGES(ArmyMessages,
    (116, StartLabResearchProtoResponse)
    (117, UnlockPetProtoResponse)
    (118, StartFetchProtoResponse)
    (119, GetFetchRewardsProtoResponse)
    (120, ClaimFetchRewardsProtoResponse)
    (121, RechargePetProtoResponse)
    (122, FeedPetProtoRequest)
    (123, FeedPetProtoResponse)
    (124, UpgradePetProtoResponse)
    (125, BattleScoutProtoResponse)
    (126, BattleCreateProtoResponse)
    (130, BattleValidateProtoRequest)
    (131, BattleValidateProtoResponse)
    (136, DeployedBattleUnit)
    (140, BattleRetrieveProtoResponse)
    (145, MatchmakingOpponentResponse)
    (146, AddTroopsProtoRequest)
    (147, TrainingTroopRemoveProtoRequest)
    (148, TroopBuffProto)
    (149, UpdateTroopInBarracksProtoResponse)
    (151, ArmyFormationItemProto)
    (152, ArmyFormationsRetrieveProtoResponse)
    (195, TroopSummonRequestProto)
    (197, InitiateTroopSummonRequestProtoResponse)
    (198, SummoningTreeRetrieveProtoResponse)
    (199, SummoningTreeDonationProtoRequest)
    (200, SummoningTreeDonationProtoResponse)
    (201, SetTroopSummoningStatusProtoRequest)
    (202, SetTroopSummoningStatusProtoResponse)
    (203, EmpireSummoningLedgerRetrieveProtoResponse))

} // namespace Palvo::inline Communication::inline Protobuf
