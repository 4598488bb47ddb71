#include "api/pipeline/RequestInfoServiceBridge.h"

#include "api/pipeline/JsonSerializer.h"
#include "api/records/ApiRoute.h"
#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "core/Uri.h"
#include "engine/contracts/IApplication.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {
namespace {

constexpr float SecondsBetweenTries = 5;

// "{0}" in the address of a store stands for the application's identifier.
std::string StorePage(const std::optional<std::string>& form, const std::string& identifier) {
    std::string page = form.value_or("");
    const size_t place = page.find("{0}");
    if (place != page.npos) page.replace(place, 3, identifier);
    return page;
}

// The manifest comes from outside: it may lead to a store, and nowhere else.
bool IsStorePage(const std::string& address) {
    return IsPrivateUri(address) || address.starts_with("market://");
}

void AddStorePages(ApiRoute& manifest, const std::string& identifier) {
    const Configuration& config = Configuration::CurConfig();
    if (!IsStorePage(manifest.GooglePlayStoreUri))
        manifest.GooglePlayStoreUri = StorePage(config.GooglePlayStoreUri, identifier);
    if (!IsStorePage(manifest.AppleAppStoreUri))
        manifest.AppleAppStoreUri = StorePage(config.AppleAppStoreUri, identifier);
}

// It is named after the version, so one that is not there tells that this version is no longer served. Any
// other failure tells nothing.
ApiRoute ReadManifest(const HttpResponse& response) {
    if (response.Status == 404) return {.UpgradeRequired = true};
    if (!response.IsSuccess()) throw Error("There is no manifest now");
    return JsonSerializer::Deserialize<ApiRoute>(response.Body);
}

void ApplyConfiguredAddresses(ApiRoute& manifest) {
    const std::string authentication = Configuration::CurBaseAuthAPIUrl();
    const std::string universe = Configuration::CurBaseUniverseAPIUrl();
    if (!authentication.empty()) manifest.AuthenticationRoute = authentication;
    if (!universe.empty()) manifest.UniverseRoute = universe;
}

} // namespace

RequestInfoServiceBridge::RequestInfoServiceBridge(IResponseHandler& responseHandler,
                                                   IJwtProvider& jwtProvider, IApplication& application,
                                                   IHttpTransport& transport, PromiseTimerRunner& timers,
                                                   LoginSignal& loginSignal, LogoutSignal& logoutSignal)
    : _responseHandler(responseHandler), _jwtProvider(jwtProvider), _application(application),
      _transport(transport), _timers(timers), _loginSignal(loginSignal), _logoutSignal(logoutSignal) {
    _loginSignal.Subscribe(this, &RequestInfoServiceBridge::OnLoginSignalReceived);
}

Promise<Ref<ApiRoute>> RequestInfoServiceBridge::GetBaseApiUri() {
    if (_baseApiRoute) return Promise<Ref<ApiRoute>>::Resolved(_baseApiRoute);
    if (_download) return *_download;
    const std::string folder = AbsoluteUri(Configuration::CurApiManifestUrl());
    if (folder.empty()) throw Error("The address of the API manifest is not valid");
    const Promise<Ref<ApiRoute>> download = _download.emplace(); // which may be over at once
    Download({.Url = ResolveUri(folder, EscapeUri(_application.Version()) + ".json")});
    return download;
}

void RequestInfoServiceBridge::Download(const HttpRequest& request) {
    _transport.Send(request).Then(this, [this, request](const HttpResponse& response) {
        try {
            _baseApiRoute = std::make_shared<ApiRoute>(ReadManifest(response));
        } catch (const std::exception&) {
            const Promise<> wait =
                _quickRetriesLeft > 0 ? Promise<>::Resolved() : _timers.Wait(this, SecondsBetweenTries);
            if (_quickRetriesLeft > 0) --_quickRetriesLeft;
            wait.Then(this, [this, next = request.After(response)] { Download(next); });
            return;
        }
        AddStorePages(*_baseApiRoute, _application.Identifier());
        ApplyConfiguredAddresses(*_baseApiRoute);
        std::exchange(_download, {})->Resolve(_baseApiRoute);
    });
}

void RequestInfoServiceBridge::OnLoginSignalReceived() {
    bool hasChanged = false;
    const auto follow = [&](BaseUrl kind, std::optional<std::string>& configured) {
        std::string address;
        if (!_jwtProvider.HasRouteOverride(kind, address) || configured == address) return;
        configured = address;
        hasChanged = true;
    };
    follow(BaseUrl::Auth, Configuration::CurConfig().BaseAuthAPIUrl);
    follow(BaseUrl::Universe, Configuration::CurConfig().BaseUniverseAPIUrl);
    if (!hasChanged) return;

    // The player signs in again at the new addresses.
    _baseApiRoute = nullptr;
    _loginSignal.Unsubscribe(this, &RequestInfoServiceBridge::OnLoginSignalReceived);
    _logoutSignal.Fire();
}

} // namespace Palvo
