#pragma once

#include <QQuaternion>
#include <QVector3D>

namespace Palvo {

// Where something stands, how it is turned and how large it is, for what is worked out by the thousand in
// each frame: the upper three rows of its matrix.
struct Placement {
    float Rows[3][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};

    Placement() = default;
    Placement(const QVector3D& position, const QQuaternion& rotation, const QVector3D& scale = {1, 1, 1}) {
        const float x = rotation.x(), y = rotation.y(), z = rotation.z(), w = rotation.scalar();
        const float turned[3][3] = {
            {1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)},
            {2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)},
            {2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)},
        };
        for (int row = 0; row < 3; ++row) {
            for (int column = 0; column < 3; ++column)
                Rows[row][column] = turned[row][column] * scale[column];
            Rows[row][3] = position[row];
        }
    }

    // What stands at the other place within this one.
    Placement operator*(const Placement& other) const {
        Placement product;
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 4; ++column)
                product.Rows[row][column] =
                    Rows[row][0] * other.Rows[0][column] + Rows[row][1] * other.Rows[1][column] +
                    Rows[row][2] * other.Rows[2][column] + (column == 3 ? Rows[row][3] : 0);
        return product;
    }
    QVector3D Position() const { return {Rows[0][3], Rows[1][3], Rows[2][3]}; }
};

} // namespace Palvo
