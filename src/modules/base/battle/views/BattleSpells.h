#pragma once

#include "engine/scene/SceneRef.h"
#include "protocol/enumerations/Army.h"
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
    void Add(SpellTypeEnum spellType, const QVector3D& place, float atTime);
    void Show(float battleTime);
    void Clear();

private:
    struct BattleSpell {
        const SpellLooks* Looks;
        QVector3D Place;
        float AtTime;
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
