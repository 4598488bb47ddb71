#include "modules/map/ground/MapVisualizerConfiguration.h"

#include "engine/models/ModelLibrary.h"
#include "modules/map/ground/FlatShadow.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

using Json = nlohmann::json;

Color ReadColor(const Json& json) { return ParseColor(json.get<std::string>()); }

MapVisualizerEnvironment ReadEnvironment(const Json& json) {
    MapVisualizerEnvironment environment;
    environment.Light = ReadColor(json.at("SceneLight"));
    const auto angles = json.at("SceneLightRotationEuler").get<std::array<float, 3>>();
    environment.LightAngles = {angles[0], angles[1], angles[2]};
    environment.Sky = ReadColor(json.at("Sky"));
    environment.Fog = ReadColor(json.at("FogColor"));
    environment.FogDensity = json.at("FogDensity");
    environment.Ambient = ReadColor(json.at("AmbientLightColor"));
    return environment;
}

// What the player sees of a model that stands on the ground by the hundred: nothing from below or under a
// roof, and no slivers at the sides of windows.
Mesh Seen(const Mesh& model) {
    Mesh mesh;
    std::vector<uint32_t> places(model.Vertices.size(), UINT32_MAX);
    const auto isSeen = [&](size_t triangle) {
        const MeshVertex* corners[3];
        for (size_t i = 0; i < 3; ++i) corners[i] = &model.Vertices[model.Indices[triangle + i]];
        const auto side = [&](size_t to) {
            return QVector3D(corners[to]->Position[0] - corners[0]->Position[0],
                             corners[to]->Position[1] - corners[0]->Position[1],
                             corners[to]->Position[2] - corners[0]->Position[2]);
        };
        const float up = corners[0]->Normal[1];
        if (up > 0.99f) {
            // The top of a wall lies under its roof.
            const float* at = corners[0]->Position;
            return std::none_of(model.Vertices.begin(), model.Vertices.end(), [&](const MeshVertex& vertex) {
                const float* above = vertex.Position;
                return above[1] > at[1] + 0.05f && std::hypot(above[0] - at[0], above[2] - at[2]) < 0.65f;
            });
        }
        return up > -0.9f && (up > 0.1f || QVector3D::crossProduct(side(1), side(2)).length() > 0.02f);
    };
    for (size_t i = 0; i < model.Indices.size(); ++i) {
        const uint32_t corner = model.Indices[i];
        if (!isSeen(i - i % 3)) continue;
        if (places[corner] == UINT32_MAX) {
            places[corner] = uint32_t(mesh.Vertices.size());
            mesh.Vertices.push_back(model.Vertices[corner]);
        }
        mesh.Indices.push_back(places[corner]);
    }
    return mesh;
}

std::shared_ptr<const Mesh> Build(const ModelLibrary& models, const std::string& name,
                                  const std::string& skin) {
    return std::make_shared<const Mesh>(Seen(models.Build(name, 1, skin)));
}

VectorSubLayer ReadSubLayer(const Json& json, const ModelLibrary& models, const Vector2& shadowAside) {
    constexpr float smallest = 4; // of what casts a shadow
    VectorSubLayer layer;
    for (const auto& [name, where] : json.at("Of").items()) {
        VectorSubLayer::Conditions& conditions = layer.Of.Add(name, {});
        for (const auto& [tag, values] : where.items())
            conditions.Add(tag, values.get<std::vector<std::string>>());
    }
    for (const Json& paint : json.value("Paints", Json::array()))
        layer.Paints.push_back({ReadColor(paint.at("Tint")), paint.at("Height"), paint.value("Width", 0.f),
                                paint.value("Softness", 0.f)});
    if (const auto wall = json.find("Walls"); wall != json.end()) {
        layer.WallTint = ReadColor(wall->at("Tint"));
        layer.WallHeight = wall->at("Height");
    }
    if (const auto plants = json.find("Plants"); plants != json.end())
        layer.Plants = {plants->at("As"), plants->at("Apart"), plants->value("Aside", 0.f)};
    layer.Size = json.value("Size", 1.f);
    const std::vector<std::string> palettes = json.value("Palettes", std::vector<std::string>{"Default"});
    for (const auto& [names, standing] : {std::pair("Models", &layer.Models), {"Rows", &layer.Rows}})
        for (const std::string& name : json.value(names, std::vector<std::string>())) {
            const std::string fromAfar = name + "FromAfar";
            for (const std::string& skin : palettes)
                standing->push_back({Build(models, name, skin),
                                     models.Find(fromAfar) ? Build(models, fromAfar, skin) : nullptr});
        }
    if (!layer.Rows.empty())
        for (const std::string& skin : palettes) {
            const Palette colors = models.ColorsOf(skin);
            layer.Tints.push_back({colors.At("wall"), colors.At("roof")});
        }
    else if (layer.Size > smallest)
        for (const StandingModel& model : layer.Models)
            layer.Shadows.push_back(
                {std::make_shared<const Mesh>(FlatShadowOf(*model.Shape, shadowAside, 0.35f / layer.Size)),
                 nullptr});
    layer.LightReach = json.value("LightReach", 0.f);
    layer.IsNotClaimable = json.value("NotClaimable", false);
    layer.RandomRange = json.value("RandomRange", 0.f);
    layer.RenderLayer = json.value("RenderLayer", "");
    return layer;
}

} // namespace

bool VectorSubLayer::Includes(const std::string& layer, const MapFeature& feature) const {
    const Conditions* conditions = Of.Find(layer);
    return conditions && std::ranges::all_of(*conditions, [&](const auto& condition) {
               const std::string* value = feature.Tags.Find(condition.first);
               return std::ranges::find(condition.second, value ? *value : "") != condition.second.end();
           });
}

WantedLayers MapVisualizerConfiguration::Wanted() const {
    WantedLayers wanted;
    for (const VectorSubLayer& subLayer : VectorData)
        for (const auto& [name, conditions] : subLayer.Of) {
            WantedLayer& layer = wanted[name];
            for (const auto& condition : conditions) layer.Tags.push_back(condition.first);
            if (subLayer.Rows.empty()) continue;
            layer.HasHouses = true;
            layer.Tags.insert(layer.Tags.end(), {"render_height", "height"});
        }
    return wanted;
}

std::shared_ptr<const MapVisualizerConfiguration>
ReadMapConfiguration(const std::string& name, const std::function<std::string(const std::string&)>& find) {
    Json json = Json::parse(find(name));
    if (const auto extended = json.find("Extends"); extended != json.end()) {
        Json whole = Json::parse(find(*extended));
        whole.merge_patch(json);
        json = std::move(whole);
    }
    auto configuration = std::make_shared<MapVisualizerConfiguration>();
    configuration->Environment = ReadEnvironment(json.at("Environment"));
    const Json& terrain = json.at("Terrain");
    for (size_t i = 0; i < 2; ++i) configuration->Terrain.Tints[i] = ReadColor(terrain.at("Tints").at(i));
    configuration->Terrain.Squares = terrain.at("Squares");
    if (const auto lamps = json.find("LampLight"); lamps != json.end())
        configuration->LampLight = ReadColor(*lamps);
    ModelLibrary models;
    const Json& vectorData = json.at("VectorData");
    models.Read(find(vectorData.at("Models")));
    models.Read(Json{{"palettes", {{"Default", vectorData.value("Tints", Json::object())}}},
                     {"models", Json::object()}}
                    .dump());
    const Vector2 shadowAside = ShadowAside(configuration->Environment.LightAngles);
    for (const Json& layer : vectorData.at("SubLayers"))
        configuration->VectorData.push_back(ReadSubLayer(layer, models, shadowAside));
    return configuration;
}

} // namespace Palvo
