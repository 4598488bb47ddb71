#include "ui/MainViewModel.h"

#include "engine/views/Views.h"

namespace Palvo {

void MainViewModel::AddView(ViewModel& view) {
    QList<ViewModel*> views = GetActiveViews();
    if (!views.contains(&view)) views.append(&view);
    SetActiveViews(views);
}

void MainViewModel::RemoveView(ViewModel& view) {
    QList<ViewModel*> views = GetActiveViews();
    views.removeOne(&view);
    SetActiveViews(views);
}

void MainViewModel::OnPropertyChanged(const std::string& propertyName) {
    if (IsPropertyChangedNull())
        Run(WaitAndUpdateProperty(propertyName));
    else
        ComponentViewModel::OnPropertyChanged(propertyName);
}

Routine MainViewModel::WaitAndUpdateProperty(std::string propertyName) {
    do {
        co_await NextFrame{};
    } while (IsPropertyChangedNull());
    OnPropertyChanged(propertyName);
}

void MainViewModel::ShowIn(Views& canvas) {
    _canvas = &canvas;
    canvas.setVisible(IsActiveAndEnabled());
    canvas.Show(GetActiveViews());
    PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& propertyName) {
        if (_canvas && propertyName == "ActiveViews") _canvas->Show(GetActiveViews());
    });
}

void MainViewModel::OnEnable() {
    if (_canvas) _canvas->setVisible(true);
    OnPropertyChanged("ActiveViews");
}

void MainViewModel::OnDisable() {
    if (_canvas) _canvas->setVisible(false);
}

} // namespace Palvo

#include "moc_ComponentViewModel.cpp"
#include "moc_MainViewModel.cpp"
