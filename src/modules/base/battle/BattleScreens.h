#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class BattleReplayViewModel;
class BattleStarsViewModel;
class BattleViewModel;
class ErrorNotices;
class IBannerService;
class IBattleHandler;
class IBattleReplayProvider;
class IDialogService;
class IEditingBase;
class ISoundProvider;
class ISoundService;
class ITextProvider;
class MainUIViewModel;
class VictoryViewModel;

// Fights a stored battle again as soon as its base is on show.
class BattleReplayScreen final : public IBaseScreen, private Owner {
public:
    BattleReplayScreen(MainUIViewModel& main, BattleReplayViewModel& battleReplay,
                       BattleStarsViewModel& stars, IBattleHandler& battleHandler,
                       IBattleReplayProvider& replays, Lazy<IEditingBase> editingBase,
                       IBannerService& banners, ISoundProvider& soundProvider, ISoundService& soundService,
                       IDialogService& dialogs, ITextProvider& texts, ErrorNotices& notices)
        : _main(main), _battleReplay(battleReplay), _stars(stars), _battleHandler(battleHandler),
          _replays(replays), _editingBase(std::move(editingBase)), _banners(banners),
          _soundProvider(soundProvider), _soundService(soundService), _dialogs(dialogs), _texts(texts),
          _notices(notices) {}

    BaseViewState State() const override { return BaseViewState::BattleReplay; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;
    bool MayLeave() const override { return false; }

private:
    void TellWhyNot();

    MainUIViewModel& _main;
    BattleReplayViewModel& _battleReplay;
    BattleStarsViewModel& _stars;
    IBattleHandler& _battleHandler;
    IBattleReplayProvider& _replays;
    Lazy<IEditingBase> _editingBase;
    IBannerService& _banners;
    ISoundProvider& _soundProvider;
    ISoundService& _soundService;
    IDialogService& _dialogs;
    ITextProvider& _texts;
    ErrorNotices& _notices;
};

class VictoryScreen final : public IBaseScreen {
public:
    VictoryScreen(MainUIViewModel& main, VictoryViewModel& victory, BattleViewModel& battle,
                  BattleStarsViewModel& stars)
        : _main(main), _victory(victory), _battle(battle), _stars(stars) {}

    BaseViewState State() const override { return BaseViewState::Victory; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    VictoryViewModel& _victory;
    BattleViewModel& _battle;
    BattleStarsViewModel& _stars;
};

} // namespace Palvo
