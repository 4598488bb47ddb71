#pragma once

#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "ui/AlertIconViewModel.h"

#include <QPointer>

#include <vector>

namespace Palvo {

// The buttons at which tutorials point. A light stays on until somebody puts it out; none is left once the
// player has gone to another module, or has finished the tutorial.
class TutorialLights final : private Owner {
public:
    TutorialLights(GameStateSignal& modules, ITutorialService& tutorial) {
        modules.Subscribe(this, [this] { PutOutAll(); });
        tutorial.OnTutorialFinished.Subscribe(this, [this] { PutOutAll(); });
    }

    void Light(AlertIconViewModel& icon) {
        Set(icon, true);
        _lit.emplace_back(&icon);
    }
    void PutOut(AlertIconViewModel& icon) {
        Set(icon, false);
        std::erase(_lit, &icon);
    }
    void PutOutAll() {
        for (const QPointer<AlertIconViewModel>& icon : std::exchange(_lit, {}))
            if (icon) Set(*icon, false);
    }

private:
    static void Set(AlertIconViewModel& icon, bool isLit) {
        icon.SetParentOverride(isLit);
        icon.SetShowArrow(isLit);
    }

    std::vector<QPointer<AlertIconViewModel>> _lit;
};

} // namespace Palvo
