/*
 * Combines, inverts and applies affine maps, working only from the numbers in each transform.
 */
#include "engine/base/Geometry.h"

#include <algorithm>

namespace engine {

Transform Transform::operator*(const Transform& inner) const {
    // The inner shift goes through the whole outer map, so the outer shift is added exactly once.
    const Vec2 origin = (*this)({inner.tx, inner.ty});
    return {a * inner.a + c * inner.b,
            b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,
            b * inner.c + d * inner.d,
            origin.x,
            origin.y};
}

Transform Transform::inverse() const {
    // Only an exact zero counts as flat, and it would divide by zero below.
    if (area() == 0) return {};
    const float k = 1 / area();
    return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}

Rect Transform::box(const Rect& rect) const {
    // After a turn or a flip any corner may be the outermost.
    const Vec2 corners[] = {(*this)({rect.x, rect.y}), (*this)({rect.right(), rect.y}),
                            (*this)({rect.x, rect.top()}), (*this)({rect.right(), rect.top()})};
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
    const auto [bottom, top] = std::ranges::minmax(corners, {}, &Vec2::y);
    return {left.x, bottom.y, right.x - left.x, top.y - bottom.y};
}

}  // namespace engine
