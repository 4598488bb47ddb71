#pragma once

#include "ContentRoutes.h"
#include "world/GameRoutes.h"
#include "world/PlainAnswers.h"

#include "api/InstallApi.h"
#include "api/tests/ApiFakes.h"
#include "core/Container.h"
#include "core/Frames.h"
#include "foundation/Configuration.h"
#include "foundation/CultureProviderBridge.h"
#include "foundation/InstallFoundation.h"
#include "foundation/PalvoTime.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/tests/FakeTextProvider.h"
#include "stores/InstallStores.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/FakeSystemInfo.h"
#include "stores/tests/PlainEmpireCity.h"
#include "ui/tests/FakeDialogService.h"

#include <gmock/gmock.h>

#include <sstream>

namespace LocalServer {

using namespace Palvo;

// The client without its screens, signed in to this server, with a connection that tests can cut.
struct ClientOnServer : testing::Test {
    enum class Connection { Works, LosesRequests, LosesAnswers };

    Frames Loop;
    FakeTime Time;
    PalvoTime Clock{Time};
    FakePreferences Preferences;
    FakeApplication Application;
    FakeSystemInfo Device;
    FakeDowntime Downtime;
    FakeNotificationService Notifications;
    FakeConnectivity Connectivity;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeHttpTransport Transport;
    const std::string Address = "http://127.0.0.1/";

    World Game{"", [this] { return Time.Utc; }};
    Faults Wrong;
    Router Routes;
    Connection Line = Connection::Works;
    std::vector<std::string> News; // what the server writes into its log
    SavedPlayer& Player = Game.Players()[0];
    Container Services;

    // A test can add services of its own before all start.
    explicit ClientOnServer(const std::function<void(Container&)>& install = nullptr) {
        Configuration::CurConfig().ApiManifestUrl = Address + "manifest/";
        AddGameRoutes(Routes, Wrong, Game);
        AddPlainAnswers(Routes, Wrong, Game);
        AddContentRoutes(Routes, Wrong, {"", Address, "1"});
        Game.Tell = [this](const std::string& news) { News.push_back(news); };
        Transport.Respond = [this](const HttpRequest& request) { return Answer(request); };

        Services.Bind<ITime>().ToInstance(Time);
        Services.Bind<IPreferences>().ToInstance(Preferences);
        Services.Bind<IApplication>().ToInstance(Application);
        Services.Bind<ISystemInfo>().ToInstance(Device);
        Services.Bind<IServerDowntimeService>().ToInstance(Downtime);
        Services.Bind<INotificationService>().ToInstance(Notifications);
        Services.Bind<IInternetConnectivityService>().ToInstance(Connectivity);
        Services.Bind<ITextProvider>().ToInstance(Texts);
        Services.Bind<ICultureProvider>().To<CultureProviderBridge>();
        Services.Bind<IDialogService>().ToInstance(Dialogs);
        Services.Bind<IHttpTransport>().ToInstance(Transport);
        InstallGameSignals(Services);
        InstallPromiseTimers(Services);
        InstallApi(Services);
        InstallStores(Services);
        Services.Bind<IEmpireCityService>().To<PlainEmpireCity>().StandIn();
        if (install) install(Services);
        const SavedSession& session = Game.SignIn(Player);
        Services.Resolve<IJwtProvider>().SetJwt(session.Jwt, session.RefreshToken);
        Services.Start(Loop);
        Pass(1);
    }
    ~ClientOnServer() override { Configuration::CurConfig().ApiManifestUrl.reset(); }

    void Pass(float seconds) {
        constexpr float frame = 0.25f;
        for (float passed = 0; passed < seconds; passed += frame) {
            Time.Advance(frame);
            Loop.Advance(frame);
        }
    }

    // Without the client's own services.
    template <class Message>
    Message Ask(const char* method, const std::string& path, const std::string& body = "") {
        const std::string jwt = Game.SignIn(Player).Jwt;
        const Response response =
            Routes.Answer({method, path, {}, {{"authorization", "Bearer " + jwt}}, body, {}});
        return Serializer::Deserialize<Message>(response.Body);
    }

protected:
    HttpResponse Answer(const HttpRequest& request) {
        if (Line == Connection::LosesRequests) return {HttpEnd::Error};
        Request asked{ToString(request.Method), request.Url.substr(Address.size()), {}, {}, request.Body, {}};
        std::ranges::transform(asked.Method, asked.Method.begin(), ::toupper);
        if (const size_t question = asked.Path.find('?'); question != asked.Path.npos) {
            std::stringstream arguments(asked.Path.substr(question + 1));
            for (std::string argument; std::getline(arguments, argument, '&');) {
                const size_t equals = argument.find('=');
                asked.Query[argument.substr(0, equals)] = argument.substr(equals + 1);
            }
            asked.Path.resize(question);
        }
        for (const auto& [name, value] : request.Headers)
            if (name == "Authorization") asked.Headers["authorization"] = value;
        const Response answer = Routes.Answer(asked);
        if (Line == Connection::LosesAnswers) return {HttpEnd::TimedOut};
        HttpResponse response{.Status = answer.Status, .Body = answer.Body};
        for (const auto& [name, value] : answer.Headers) response.Headers.emplace_back(name, value);
        return response;
    }
};

} // namespace LocalServer
