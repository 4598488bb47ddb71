#pragma once

#include "ui/ComponentViewModel.h"

#include <QList>
#include <QPointer>

namespace Palvo {

class Views;

// The window's layers, from the world up.
enum class Canvas {
    Main = 0,
    NotificationPopup = 100,
    Authentication = 200,
    Tutorial = 300,
    Dialog = 400,
    LoadingScreen = 500,
    AboveLoadingScreen = 600, // the dialogs that ask for it
};

// The root of one canvas. Whoever changes the screen sets the view models whose views the canvas shows.
class MainViewModel : public ComponentViewModel {
    Q_OBJECT
    PROPERTY(QList<Palvo::ViewModel*>, ActiveViews) // drawn in this order
public:
    void AddView(ViewModel& view); // on top, unless it is there already
    void RemoveView(ViewModel& view);
    void RemoveAllViews() { SetActiveViews({}); }

    // What nobody hears is announced again in the first frame in which there is a listener.
    void OnPropertyChanged(const std::string& propertyName) override;

    void ShowIn(Views& canvas);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine WaitAndUpdateProperty(std::string propertyName);

    QPointer<Views> _canvas;
};

} // namespace Palvo
