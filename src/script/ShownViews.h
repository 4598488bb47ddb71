#pragma once

#include <QList>

#include <optional>
#include <string>

class QPointF;
class QQuickItem;
class QQuickWindow;

namespace Palvo {

class ViewModel;

// The view model of this class whose view can be seen, the one on top if there are several, or none.
ViewModel* FindShown(const QQuickWindow& window, const std::string& name);
// The battle that the player can retreat from now, or none.
ViewModel* FindBattleToLeave(const QQuickWindow& window);
// The names of all that FindShown would find, from the back to the front.
std::string ShownNames(const QQuickWindow& window);
// Whether the loading screen covers the game.
bool IsLoading(const QQuickWindow& window);
// Whatever in the window answers to a tap now. Areas that only keep taps from the world do not count, and the
// lines that the player may write only if they are wanted.
QList<QQuickItem*> FindButtons(const QQuickWindow& window, bool withLines = false);
// The frontmost of them all with this label, icon or class, or none: one that is covered is not there.
QQuickItem* FindButton(const QQuickWindow& window, const std::string& name);
// What an arrow or a hand points at, or nothing. What stands in the world is taken to be so far below its
// arrow.
std::optional<QPointF> FindPointedAt(const QQuickWindow& window, double below);
std::string LabelOf(const QQuickItem& button); // by which it is found
// The view that gets a tap at this place, whether the player sees it or not, or nothing: then the world does.
std::string FindTaker(const QQuickWindow& window, const QPointF& place);
// The view that keeps taps from the world or from a page, though the player does not see it, or nothing.
std::string FindUnseenTaker(const QQuickWindow& window);

} // namespace Palvo
