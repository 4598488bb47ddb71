#include "api/pipeline/RequestInfoServiceBridge.h"

#include "api/pipeline/JsonSerializer.h"
#include "api/records/ApiRoute.h"
#include "core/Uri.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {
namespace {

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

void ApplyConfiguredAddresses(ApiRoute& manifest) {
    const std::string authentication = Configuration::CurBaseAuthAPIUrl();
    const std::string universe = Configuration::CurBaseUniverseAPIUrl();
    if (!authentication.empty()) manifest.AuthenticationRoute = authentication;
    if (!universe.empty()) manifest.UniverseRoute = universe;
}

} // namespace

RequestInfoServiceBridge::RequestInfoServiceBridge(IResponseHandler& responseHandler,
                                                   IJwtProvider& jwtProvider, IApplication& application,
                                                   IHttpTransport& transport, LoginSignal& loginSignal,
                                                   LogoutSignal& logoutSignal)
    : _responseHandler(responseHandler), _jwtProvider(jwtProvider), _application(application),
      _transport(transport), _loginSignal(loginSignal), _logoutSignal(logoutSignal) {
    _loginSignal.Subscribe(this, &RequestInfoServiceBridge::OnLoginSignalReceived);
}

Promise<Ref<ApiRoute>> RequestInfoServiceBridge::GetBaseApiUri() {
    if (_baseApiRoute) return Promise<Ref<ApiRoute>>::Resolved(_baseApiRoute);
    return Retreive()
        .Then(this,
              [this](const Ref<ApiRoute>& manifest) {
                  ApplyConfiguredAddresses(*manifest);
                  return _baseApiRoute = manifest;
              })
        .Catch(this, [this](const std::exception&) {
            // Answers this call alone: the next one asks again.
            auto fallback = std::make_shared<ApiRoute>();
            fallback->UpgradeRequired = true;
            AddStorePages(*fallback, _application.Identifier());
            ApplyConfiguredAddresses(*fallback);
            return fallback;
        });
}

Promise<Ref<ApiRoute>> RequestInfoServiceBridge::Retreive() {
    if (_download) return *_download;
    const std::string folder = AbsoluteUri(Configuration::CurApiManifestUrl());
    if (folder.empty()) throw Error("The address of the API manifest is not valid");

    const Promise<Ref<ApiRoute>> manifest;
    _download = manifest;
    Download(ResolveUri(folder, EscapeUri(_application.Version()) + ".json"), manifest);
    return manifest.Finally(this, [this] { _download.reset(); });
}

void RequestInfoServiceBridge::Download(const std::string& address, const Promise<Ref<ApiRoute>>& manifest) {
    _transport.Send({.Url = address}).Then(this, [this, address, manifest](const HttpResponse& response) {
        try {
            if (!response.IsSuccess())
                throw HTTPErrorException(response.Status,
                                         HTTPRequestErrorHandler(response.End, response.Status).Message);
            const auto route =
                std::make_shared<ApiRoute>(JsonSerializer::Deserialize<ApiRoute>(response.Body));
            AddStorePages(*route, _application.Identifier());
            manifest.Resolve(route);
        } catch (const std::exception&) {
            if (_retriesLeft-- > 0)
                Download(address, manifest);
            else
                manifest.Reject(std::current_exception());
        }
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
