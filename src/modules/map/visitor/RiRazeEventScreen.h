#pragma once

#include "modules/map/IMapScreen.h"
#include "modules/map/visitor/RiRazeEventDetailsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

class RiRazeEventScreen final : public IMapScreen {
public:
    RiRazeEventScreen(MainUIViewModel& main, RiRazeEventDetailsViewModel& details)
        : _main(main), _details(details) {}

    MappingState State() const override { return MappingState::RiRazeEventDetails; }
    void Enter(MappingState previous) override {
        _details.ExitIntent = previous;
        _details.Setup();
        _main.SetActiveViews({&_details});
    }

private:
    MainUIViewModel& _main;
    RiRazeEventDetailsViewModel& _details;
};

} // namespace Palvo
