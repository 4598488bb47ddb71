#pragma once

#include "battle/BattleInput.h"
#include "engine/scene/SceneRef.h"
#include "world/HeldEffect.h"

#include <QVector3D>

#include <memory>
#include <vector>

namespace Palvo {

struct BattleStage;
struct SpellLooks;

// The spells on the ground of a battle: each is on its way until it takes effect, and lasts as long as it
// does.
class BattleSpells final {
public:
    explicit BattleSpells(BattleStage& stage) : _stage(stage) {}
    ~BattleSpells() { Clear(); }

    // A type that is no spell is an error.
    void Add(const Battle::BattleSpellEntry& spell, const SpellLevelStat& figures, const QVector3D& place);
    void Show(float battleTime);
    void Clear();

private:
    struct BattleSpell {
        const SpellLooks* Looks;
        QVector3D Place;
        float AtTime;
        float Radius;  // in cells of the base
        float Seconds; // that it lasts
        SceneRef<SceneObject> Object;
        std::unique_ptr<HeldEffect> Effect;
        bool HasBegun = false;
    };
    void Fall(BattleSpell& spell, float secondsLeft);
    void Begin(BattleSpell& spell);

    BattleStage& _stage;
    std::vector<BattleSpell> _spells;
};

} // namespace Palvo
