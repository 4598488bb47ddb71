#pragma once

#include "core/Container.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

// A row of a list of ranks. The first three places have a look of their own, each by its class.
class RankListEntryViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(int, Rank, 0)
    PROPERTY(QString, Username)
    PROPERTY(int, StarsCollected, 0)
    PROPERTY(bool, IsPlayer, false) // the one who looks
};

class GoldRankListEntryViewModel final : public RankListEntryViewModel {
    Q_OBJECT
};
class SilverRankListEntryViewModel final : public RankListEntryViewModel {
    Q_OBJECT
};
class BronzeRankListEntryViewModel final : public RankListEntryViewModel {
    Q_OBJECT
};
class DefaultRankListEntryViewModel final : public RankListEntryViewModel {
    Q_OBJECT
};

enum class RankListEntryType { Default = 0, Gold = 1, Silver = 2, Bronze = 3 };

class RankListViewModelFactory {
public:
    virtual ~RankListViewModelFactory() = default;
    virtual Owned<RankListEntryViewModel> Create(RankListEntryType entryType) = 0;
};

class RankListViewModelFactoryHandler final : public RankListViewModelFactory {
public:
    struct Needs {
        Factory<GoldRankListEntryViewModel> Gold;
        Factory<SilverRankListEntryViewModel> Silver;
        Factory<BronzeRankListEntryViewModel> Bronze;
        Factory<DefaultRankListEntryViewModel> Default;
    };
    explicit RankListViewModelFactoryHandler(const Needs& needs) : _needs(needs) {}

    Owned<RankListEntryViewModel> Create(RankListEntryType entryType) override;

private:
    const Needs _needs;
};

} // namespace Palvo
