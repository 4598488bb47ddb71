/*
 * Declares a controller that counts numbers up or down over time. Both CountTo overloads feed one
 * list, which moves on when Tick is called; a promise stays pending until then.
 */
#pragma once

#include "core/Lifecycle.h"
#include "ui/contracts/ICountLerpController.h"

#include <memory>
#include <vector>

namespace Palvo {

class ITime;

class TickableCountLerpController final : public ICountLerpController, public ITickable {
public:
    explicit TickableCountLerpController(ITime& time) : _time(time) {}

    // Values in between are rounded up.
    Promise<> CountTo(Owner* owner, std::function<void(int32_t)> setValue, int32_t startingValue,
                      int32_t desiredValue, float timeToTake) override;
    Promise<> CountTo(Owner* owner, std::function<void(Decimal)> setValue, Decimal startingValue,
                      Decimal desiredValue, float timeToTake) override;
    void Tick() override;

private:
    class Counting;
    // Kept as a reference, so the ITime must outlive the controller.
    ITime& _time;
    std::vector<std::shared_ptr<Counting>> _countings;
};

} // namespace Palvo
