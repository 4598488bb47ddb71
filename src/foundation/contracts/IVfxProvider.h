#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <string>

namespace Palvo {

struct Asset;

// The visual effects, as templates of scene objects.
class IVfxProvider {
public:
    using Vfx = Promise<Ref<const Asset>>;

    virtual ~IVfxProvider() = default;

    Vfx ChestOpeningGlow(TileEntityTypeEnum lootCrateType) {
        return ModelFetch(lootCrateType == TileEntityTypeEnum::RareLootCrate        ? "vfx_ChestOpenOrange_v1"
                          : lootCrateType == TileEntityTypeEnum::LegendaryLootCrate ? "vfx_ChestOpenViolet_v1"
                          : lootCrateType == TileEntityTypeEnum::EpicLootCrate      ? "vfx_ChestOpenBlue_v1"
                                                                               : "vfx_ChestOpenWhite_v1");
    }
    Vfx ResourcePop(ItemTypeEnum itemType) {
        return ModelFetch(itemType == ItemTypeEnum::Wood    ? "vfx_WoodPop"
                          : itemType == ItemTypeEnum::Stone ? "vfx_StonePop"
                                                            : "vfx_GoldPop");
    }
    Vfx ResourceUICollection(ItemTypeEnum itemType) {
        return ModelFetch(itemType == ItemTypeEnum::Wood    ? "WoodMover"
                          : itemType == ItemTypeEnum::Stone ? "StoneMover"
                                                            : "GoldMover");
    }
    Vfx LootingEffect(ItemTypeEnum itemType) {
        return ModelFetch(itemType == ItemTypeEnum::Stone ? "vfx_Looting_stone" : "vfx_Looting_wood");
    }

    Vfx BuildingUpgradeComplete() { return ModelFetch("vfx_BuildingUpgrade_v1"); }
    Vfx PetEvolves() { return ModelFetch("vfx_PetEvolve_v1"); }
    Vfx ImperialRepairComplete() { return ModelFetch("vfx_BuildingUpgrade_Island"); }
    Vfx ImperialBoatRepairComplete() { return ModelFetch("vfx_BuildingUpgrade_Island_Boat"); }
    Vfx AvatarPlatformDust() { return ModelFetch("vfx_DustAvatar_v1"); }
    Vfx MortarExplosion() { return ModelFetch("vfx_MortarBombExplosion"); }
    Vfx BarrelRocketExplosion() { return ModelFetch("vfx_RocketExplosions_v1"); }
    Vfx CatakillerImpact() { return ModelFetch("CatakillerProjectileExplosion"); }
    Vfx CannoonImpact() { return ModelFetch("CannoonProjectileExplosion"); }
    Vfx TurretImpact() { return ModelFetch("ArrowTurretImpactFlash"); }
    Vfx OutpostShield() { return ModelFetch("vfx_ShieldWarmpUp_v1"); }
    Vfx TroopDeath(TroopTypeEnum) { return ModelFetch("vfx_TroopDie"); }
    Vfx DragonFireBreath() { return ModelFetch("vfx_DragonFire"); }
    Vfx SorceressProjectile() { return ModelFetch("TempestProjectile"); }
    Vfx SorceressImpact() { return ModelFetch("ArrowTurretImpactFlash"); }
    Vfx WartlockProjectile() { return ModelFetch("WartlockAttack"); }
    Vfx EagletProjectile() { return ModelFetch("EagleAttack"); }
    Vfx Spell(SpellTypeEnum spellType) { return ModelFetch(ToString(spellType) + "Projectile"); }
    Vfx BuildingFire() { return ModelFetch("vfx_Burning"); }
    Vfx BuildingSmoke() { return ModelFetch("BuildingSmoke"); }
    Vfx BuildingFlames() { return ModelFetch("BuildingFlames"); }
    Vfx BuildingUpgradingEffect() { return ModelFetch("vfx_BuildingUpgradingGreen_v3"); }
    Vfx BuildingBoostedEffect() { return ModelFetch("BuildingBoostedVfx"); }
    Vfx BuildingResearchingEffect() { return ModelFetch("vfx_UniversityResearchBlueOrange_v1"); }
    Vfx BuildingRecruitingEffect() { return ModelFetch("vfx_ToopsRecruitingRedOrange_v1"); }
    Vfx BuildingDestructionLarge() { return ModelFetch("BuildingDestructionLarge"); }
    Vfx BuildingDestructionMedium() { return ModelFetch("BuildingDestructionMedium"); }
    Vfx BuildingDestructionSmall() { return ModelFetch("BuildingDestructionSmall"); }
    Vfx BuilderHutSleepEffect() { return ModelFetch("vfx_zZZZz_v1"); }
    Vfx CardDealerSummonEffect() { return ModelFetch("vfx_CardDealerAppear_v1"); }
    Vfx CardDealerDisapear() { return ModelFetch("vfx_CardDealerOrange_v1"); }
    Vfx TimerEffect() { return ModelFetch("vfx_Timer_v1"); }
    Vfx PlayerOwnedMapBuildingEffect() { return ModelFetch("vfx_PositiveRep_v1"); }
    Vfx ArcherArrowImpact() { return ModelFetch("ArrowImpactFlash"); }
    Vfx ReachUpgradeEffect() { return ModelFetch("ReachUpgradeVfx"); }
    Vfx BuildingUpgradableEffect() { return ModelFetch("UpgradeVFX"); }

protected:
    virtual Vfx ModelFetch(const std::string& name) = 0;
};

} // namespace Palvo
