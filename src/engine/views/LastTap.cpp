#include "engine/views/LastTap.h"

#include "engine/views/TapTaker.h"

#include <QLineF>
#include <QPointer>
#include <QQuickItem>
#include <QQuickWindow>

#include <chrono>
#include <limits>

namespace Palvo {
namespace {

constexpr double fingertip = 44; // points

double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

constexpr double never = std::numeric_limits<double>::infinity();

struct Tap {
    QPointF Place;
    double When = -never; // in seconds
    QPointer<const QQuickItem> Taker;
    bool IsOnView = false;
    double SinceOther = never; // in seconds, since a tap there meant something else
    bool IsDrag = false;
};
Tap last;

// Who taps beside a view that still stands has seen what lies there.
bool HasChangedSince(const Tap& tap, const QQuickWindow& window) {
    const QQuickItem* taker = FindTapTaker(window, tap.Place);
    return tap.IsOnView ? !taker || taker != tap.Taker : taker != nullptr;
}

// A page answers as a whole; what is added to it later is part of it.
bool PageIs(const char* known, const QQuickItem* item) {
    bool isKnown = true;
    for (; item; item = item->parentItem())
        if (const QVariant told = item->property(known); told.isValid()) isKnown = told.toBool();
    return isKnown;
}

} // namespace

const QQuickItem* LastTap::Begin(const QQuickWindow& window, const QPointF& place) {
    const QQuickItem* taker = FindTapTaker(window, place);
    Tap tap{place, Now(), taker, taker != nullptr};
    if (!last.IsDrag && QLineF(last.Place, place).length() < fingertip)
        tap.SinceOther = tap.When - last.When + (HasChangedSince(last, window) ? 0 : last.SinceOther);
    last = tap;
    return taker;
}

void LastTap::BecomeDrag() { last.IsDrag = true; }

bool LastTap::IsMeant(double patience) { return last.SinceOther >= patience; }

QPointF LastTap::Place() { return last.Place; }

double LastTap::secondsSince() const { return Now() - last.When; }

bool LastTap::means(const QQuickItem* item, bool isWary) const {
    // On a slow phone the page that the first tap has opened may come as late as the second one.
    const bool mayBeSecond = last.SinceOther < never;
    return IsMeant(isWary ? 1 : Quick) && PageIs(isWary && mayBeSecond ? "isFamiliar" : "hasArrived", item);
}

} // namespace Palvo
