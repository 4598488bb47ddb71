#pragma once

#include "engine/views/ViewModel.h"
#include "ui/toolkit/NotifyPromise.h"

#include <vector>

namespace Palvo {

class PricedViewModel final : public ViewModel {
    Q_OBJECT
    NOTIFY_PROMISE(int, Price)
public:
    PricedViewModel() : _promisePrice(100, [this] { return Answers.emplace_back(); }) {}
    std::vector<Promise<int>> Answers;
};

} // namespace Palvo
