#pragma once

#include "core/GridPosition.h"
#include "engine/scene/Component.h"

#include <QVector3D>

#include <optional>

namespace Palvo {

class BaseViewCamera;
class BaseViewer;
class IInput;
struct FrameTouch;
struct OnBaseNodeClicked;
struct OnBaseNodePointerDownSignal;
struct OnBaseNodePointerUpSignal;
struct OnClickedOutsideOfGridSignal;
struct OnHoverOverNodeSignal;

// Tells which cells of the ground the player touches. A building stands for its own cell as high as it
// reaches, so that a tap on its roof means the building and not what lies behind.
class GridPointer final : public Component {
public:
    struct Needs {
        Palvo::BaseViewer& BaseViewer;
        BaseViewCamera& Camera;
        IInput& Input;
        OnBaseNodeClicked& Clicked;
        OnHoverOverNodeSignal& HoveredOver;
        OnBaseNodePointerDownSignal& PointerDown;
        OnBaseNodePointerUpSignal& PointerUp;
        OnClickedOutsideOfGridSignal& ClickedOutside;
    };
    explicit GridPointer(const Needs& needs);

protected:
    void Update() override;

private:
    // Where a touch began: on a cell, or beside them all.
    struct Press {
        std::optional<GridPosition> Cell;
        QVector3D Shift; // from the place on the ground behind the finger to the cell that it means
    };
    void OnBegan(const FrameTouch& touch);
    void OnEnded(const FrameTouch& touch);
    void Release();
    void Hover(const QVector3D& onGround);

    Needs _needs;
    std::optional<Press> _press;
    std::optional<GridPosition> _hovered;
};

} // namespace Palvo
