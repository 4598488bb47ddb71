#include "modules/outside/pages/WebViewModel.h"

#include "engine/contracts/IApplication.h"
#include "modules/outside/pages/IWebViewService.h"
#include "screens/Navigator.h"

#include <QUrl>

namespace Palvo {

WebViewModel::WebViewModel(IWebViewService& webViewService, IApplication& application, Navigator& navigator)
    : _webViewService(webViewService), _application(application), _navigator(navigator) {
    webViewService.OnPageStarted.Subscribe(this, [this] { Refresh(); });
    webViewService.OnPageFinished.Subscribe(this, [this] { Refresh(); });
    webViewService.OnPageError.Subscribe(this, [this] { Refresh(); });
}

void WebViewModel::Refresh() {
    const WebPage page = _webViewService.Page();
    SetHost(QUrl(QString::fromStdString(page.Address)).host());
    SetHtml(QString::fromStdString(page.Html));
    SetIsLoading(page.IsLoading);
    SetCanGoBack(_webViewService.CanGoBack());
}

void WebViewModel::OnClosed() {
    _webViewService.Hide();
    Refresh();
}

void WebViewModel::OnLinkPressed(const QString& link) { _webViewService.Follow(link.toStdString()); }

void WebViewModel::OnBackButtonPressed() {
    if (GetCanGoBack())
        _webViewService.GoBack();
    else
        _navigator.Back();
}

void WebViewModel::OnReloadButtonPressed() { _webViewService.Reload(); }
void WebViewModel::OnBrowserButtonPressed() { _application.OpenURL(_webViewService.Page().Address); }
void WebViewModel::OnCloseButtonPressed() { _navigator.Home(); }

} // namespace Palvo

#include "moc_WebViewModel.cpp"
