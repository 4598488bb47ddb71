#include "engine/render/InstanceTable.h"

#include <cmath>

namespace Palvo {
namespace {

float LinearOf(float value) { return value == 1 ? 1 : std::pow(value, 2.2f); }

} // namespace

void InstanceTable::Add(const Placement& place, const Color& tint) {
    // The scene is left-handed, the renderer right-handed.
    const auto& rows = place.Rows;
    _entries.push_back({{rows[0][0], rows[0][1], -rows[0][2], rows[0][3]},
                        {rows[1][0], rows[1][1], -rows[1][2], rows[1][3]},
                        {-rows[2][0], -rows[2][1], rows[2][2], -rows[2][3]},
                        {LinearOf(tint.R), LinearOf(tint.G), LinearOf(tint.B), tint.A},
                        {}});
}

void InstanceTable::Publish() {
    const QByteArrayView entries(reinterpret_cast<const char*>(_entries.data()),
                                 qsizetype(_entries.size() * sizeof(InstanceTableEntry)));
    if (entries != _published) { // what stands still is not sent to the renderer again
        _published = entries.toByteArray();
        markDirty();
    }
    _entries.clear();
}

QByteArray InstanceTable::getInstanceBuffer(int* instanceCount) {
    *instanceCount = int(Count());
    return _published;
}

} // namespace Palvo

#include "moc_InstanceTable.cpp"
