#pragma once

#include "core/Color.h"
#include "engine/render/Placement.h"

#include <QtQuick3D/qquick3dinstancing.h>

#include <vector>

namespace Palvo {

// The places and colours of one mesh in one frame, as the renderer reads them.
class InstanceTable final : public QQuick3DInstancing {
    Q_OBJECT
public:
    void Add(const Placement& place, const Color& tint);
    // Hands over what was added since the last call.
    void Publish();
    // That were handed over.
    size_t Count() const { return size_t(_published.size()) / sizeof(InstanceTableEntry); }

protected:
    QByteArray getInstanceBuffer(int* instanceCount) override;

private:
    std::vector<InstanceTableEntry> _entries;
    QByteArray _published;
};

} // namespace Palvo
