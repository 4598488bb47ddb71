#pragma once

#include "core/Container.h"
#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

class BaseViewStateSignal;
class BaseViewCamera;
class IDialogService;

// What has just happened to a building, for a moment above it. A player who does not see it there reads it in
// a line on the screen.
class BuildingNewsViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    PROPERTY(QString, Text)
public:
    static constexpr float Seconds = 1.8f;

    BuildingNewsViewModel(const QString& text, WorldOverlays& overlays, BaseViewStateSignal& stateSignal,
                          Lazy<BaseViewCamera> camera, IDialogService& dialogs);

protected:
    void Start() override;

private:
    bool IsSeen() const;

    BaseViewStateSignal& _stateSignal;
    Lazy<BaseViewCamera> _camera;
    IDialogService& _dialogs;
};

} // namespace Palvo
