#pragma once

#include "core/Container.h"
#include "engine/scene/Component.h"

#include <QVector3D>

#include <vector>

namespace Palvo {

class BaseViewCamera;
class IBaseBuildingController;
class IBaseViewer;
class IEditingBase;

// Lets buildings fade that hide what the player has to see: the place of a new building while it is chosen,
// and troops.
class ClearView final : public Component {
public:
    ClearView(IBaseViewer& baseViewer, Lazy<BaseViewCamera> camera, Lazy<IEditingBase> editing)
        : _baseViewer(baseViewer), _camera(std::move(camera)), _editing(std::move(editing)) {}

    // A place on the ground of the base; it is asked for anew in each frame.
    void Show(const QVector3D& place) { _places.push_back(place); }

protected:
    void LateUpdate() override;

private:
    bool Hides(IBaseBuildingController& building, const QVector3D& towardsPlayer) const;

    IBaseViewer& _baseViewer;
    Lazy<BaseViewCamera> _camera;
    Lazy<IEditingBase> _editing;
    std::vector<QVector3D> _places;
    bool _isClear = true; // nothing is faded
};

} // namespace Palvo
