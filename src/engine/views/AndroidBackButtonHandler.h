#pragma once

#include <QQuickItem>

namespace Palvo {

// Lets a view answer the device's back button:
//
//     AndroidBackButtonHandler { onBackButtonFire: view.vm.OnClosePressed() }
//
// While it is visible it stands on the one stack of these, and only the topmost in the layer that is farthest
// in front answers. Having answered, it leaves the stack until it becomes visible anew.
class AndroidBackButtonHandler : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool removeOnInvoke MEMBER _removeOnInvoke)
public:
    AndroidBackButtonHandler();
    ~AndroidBackButtonHandler() override;

    // The player pressed the button.
    static void Fire();

    Q_SIGNAL void backButtonFire();

protected:
    void componentComplete() override;

private:
    void Update();

    bool _removeOnInvoke = true;
};

} // namespace Palvo
