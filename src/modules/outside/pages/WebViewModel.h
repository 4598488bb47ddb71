#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class IApplication;
class IWebViewService;
class Navigator;

// The frame around a web page: it says whose page that is.
class WebViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Host)
    QUIET_PROPERTY(QString, Html)
    QUIET_PROPERTY(bool, IsLoading)
    QUIET_PROPERTY(bool, CanGoBack)
public:
    WebViewModel(IWebViewService& webViewService, IApplication& application, Navigator& navigator);

    void OnOpened() { Refresh(); }
    void OnClosed();
    Q_INVOKABLE void OnLinkPressed(const QString& link);
    Q_INVOKABLE void OnBackButtonPressed(); // to the page before, or the screen
    Q_INVOKABLE void OnReloadButtonPressed();
    Q_INVOKABLE void OnBrowserButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void Refresh();

    IWebViewService& _webViewService;
    IApplication& _application;
    Navigator& _navigator;
};

} // namespace Palvo
