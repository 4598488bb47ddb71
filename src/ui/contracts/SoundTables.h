#pragma once

#include "core/Ref.h"

#include <algorithm>
#include <functional>
#include <string_view>
#include <vector>

namespace Palvo {

struct AudioClip;

// The sounds of the content, each table an asset of the sounds bundle. Whoever reads a table visits its
// members by their names; a clip or list that the content lacks stays empty.
class SoundTable {
public:
    using Clip = Ref<AudioClip>;
    using Clips = std::vector<Clip>;

    void VisitClips(const std::function<void(std::string_view name, Clip&)>&) {}
    void VisitLists(const std::function<void(std::string_view name, Clips&)>&) {}

protected:
    template <class Visit, class... Members>
    static void VisitEach(std::string_view names, const Visit& visit, Members&... members) {
        const auto next = [&names] {
            const std::string_view name = names.substr(0, names.find(','));
            names = names.substr(std::min(name.size() + 2, names.size()));
            return name;
        };
        (visit(next(), members), ...);
    }
};

#define SOUND_CLIPS(...)                                                                                     \
    Clip __VA_ARGS__;                                                                                        \
    void VisitClips(const std::function<void(std::string_view, Clip&)>& visit) {                             \
        VisitEach(#__VA_ARGS__, visit, __VA_ARGS__);                                                         \
    }
#define SOUND_LISTS(Base, ...)                                                                               \
    Clips __VA_ARGS__;                                                                                       \
    void VisitLists(const std::function<void(std::string_view, Clips&)>& visit) {                            \
        Base::VisitLists(visit);                                                                             \
        VisitEach(#__VA_ARGS__, visit, __VA_ARGS__);                                                         \
    }

struct SoundsMusic : SoundTable {
    SOUND_CLIPS(MainMusic, BattleMusicIntro, BattleMusicLoop, PlayerBaseMusic, MapMusic, ScoutMusic,
                CardDealerIntroMusic, CardDealerMusicLoop, VictoryBattleMusicIntro, VictoryBattleMusicLoop,
                DefeatBattleMusic, OutpostLootingMusic)
};

struct SoundsEffects : SoundTable {
    SOUND_CLIPS(ConstructionSounds, GoldCollectSound, WoodCollectSound, StoneCollectSound, DefaultButtonSound,
                StartupChime, CitizenCollectionChime, MoveBuildingSound, StarBannerWhooshSound,
                StarFlyingSound, StarSettleSound, CardShuffleSound, CardDrawSound, CardAcquiredSound,
                EnterCardDealerShopSound, CardDealerDisappearingSound, BuildingCompleteSound,
                BuildingDestructionSound, ResearchCompleteSound, TrainingCompleteSound, ChestOpeningSound,
                OutpostLootingButtonSound, OutpostShieldActivateSound, OutpostZoomIn, OutpostZoomOut,
                BuildingPickUpSound, SentrySpawnSound, VictoryScreenOneStar, VictoryScreenTwoStar,
                VictoryScreenThreeStar, DialogTextSound, DialogCharacterSound, AlertDialogPopSound,
                GreatHallFanfareSound, SpellGlassbreakSound, FreezeSpellSound, HealSpellSound,
                FireballSpellSound, RageSpellSound, NewCharacterCard_Entrance, NewCharacterCard_BuildUp,
                NewCharacterCard_Reveal, PrizeWheelSpinSound, SpellCraftingCutsceneSound)
    SOUND_LISTS(SoundTable, PrizeWheelClickSounds, PrizeWheelHighClickSounds)
};

// Of a kind of troop.
struct SoundsUnit : SoundTable {
    SOUND_LISTS(SoundTable, PlacedSounds, HurtSounds, AttackSounds, MovementSounds)
};
struct SoundsUnitAxeman : SoundsUnit {
    SOUND_LISTS(SoundsUnit, AttackContact)
};
struct SoundsUnitDragon : SoundsUnit {
    SOUND_LISTS(SoundsUnit, BreathContactSound, IdleSounds)
};
struct SoundsUnitEaglet : SoundsUnit {
    SOUND_LISTS(SoundsUnit, TornadoLoop)
};
struct SoundsUnitGlube : SoundsUnit {
    SOUND_LISTS(SoundsUnit, IdleSound)
};
struct SoundsUnitSorceress : SoundsUnit {
    SOUND_LISTS(SoundsUnit, MagicContact, MagicBurn)
};
struct SoundsUnitRaider : SoundsUnit {
    SOUND_LISTS(SoundsUnit, SwordSwings, AttackContact)
};

// Of a building that defends the base.
struct SoundsBuilding : SoundTable {
    SOUND_LISTS(SoundTable, ProjectileLaunchSounds, ProjectileTravelSounds, ProjectileDamageSounds)
};

#undef SOUND_CLIPS
#undef SOUND_LISTS

} // namespace Palvo
