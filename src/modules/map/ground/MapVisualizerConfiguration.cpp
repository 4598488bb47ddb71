/*
 * Reads the look of the map from JSON and answers which features it applies to.
 * ReadMapConfiguration merges a look with the one it extends, then reads the environment, the
 * models and palettes, and at last the layers, which need all of these. Its LookReader builds each
 * shape once and shares it, along with shadows of about the same size. Includes tests a feature
 * against the conditions that were read, and Wanted gathers the layers and tags that those
 * conditions mention.
 */
#include "modules/map/ground/MapVisualizerConfiguration.h"

#include "engine/models/MeshPool.h"
#include "engine/models/ModelLibrary.h"
#include "modules/map/ground/FlatShadow.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

namespace Palvo {
namespace {

using Json = nlohmann::json;

Color ReadColor(const Json& json) { return ParseColor(json.get<std::string>()); }

// Here, as in the rest of the file, what is read with at() must be there, or the library throws.
// What is read with value() has a default.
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

// What the player sees of a part of a model that stands on the ground by the hundred: nothing from below or
// under a roof, and no slivers at the sides of windows.
Mesh Seen(const Mesh& part, const Mesh& whole) {
    Mesh mesh;
    // Where each vertex went in the new mesh, so that triangles which shared one still do. The
    // highest number means that it has not been taken over yet.
    std::vector<uint32_t> places(part.Vertices.size(), UINT32_MAX);
    const auto isSeen = [&](size_t triangle) {
        const MeshVertex* corners[3];
        for (size_t i = 0; i < 3; ++i) corners[i] = &part.Vertices[part.Indices[triangle + i]];
        const auto side = [&](size_t to) {
            return QVector3D(corners[to]->Position[0] - corners[0]->Position[0],
                             corners[to]->Position[1] - corners[0]->Position[1],
                             corners[to]->Position[2] - corners[0]->Position[2]);
        };
        // The normal of the first corner stands for the whole triangle.
        const float up = corners[0]->Normal[1];
        if (up > 0.99f) {
            // The top of a wall lies under its roof.
            const float* at = corners[0]->Position;
            // A top is hidden if the whole model has a vertex more than 0.05 above it and less
            // than 0.65 aside. With an empty model nothing is above, so all tops stay.
            return std::none_of(whole.Vertices.begin(), whole.Vertices.end(), [&](const MeshVertex& vertex) {
                const float* above = vertex.Position;
                return above[1] > at[1] + 0.05f && std::hypot(above[0] - at[0], above[2] - at[2]) < 0.65f;
            });
        }
        // Faces that look down go. Upright ones stay only if their cross product, twice their
        // area, is above 0.02: a triangle with short sides of 0.1 each has 0.01 and goes.
        return up > -0.9f && (up > 0.1f || QVector3D::crossProduct(side(1), side(2)).length() > 0.02f);
    };
    for (size_t i = 0; i < part.Indices.size(); ++i) {
        const uint32_t corner = part.Indices[i];
        // The answer is the same for all three corners of a triangle, so it is kept or dropped as
        // a whole.
        if (!isSeen(i - i % 3)) continue;
        if (places[corner] == UINT32_MAX) {
            places[corner] = uint32_t(mesh.Vertices.size());
            mesh.Vertices.push_back(part.Vertices[corner]);
        }
        mesh.Indices.push_back(places[corner]);
    }
    return mesh;
}

// Reads what the look says of features, in the colours of its palette.
class LookReader {
public:
    // The palette is copied here, so it has to be in the library before the reader is made. The
    // library itself is only referred to and must outlive the reader.
    LookReader(const ModelLibrary& models, const Vector2& shadowAside)
        : _models(models), _colors(models.ColorsOf("Default")), _shadowAside(shadowAside) {}

    VectorSubLayer ReadSubLayer(const Json& json) {
        constexpr float smallest = 4; // of what casts a shadow
        VectorSubLayer layer;
        layer.Of = ReadKinds(json.at("Of"));
        // A tint may be the name of a palette colour or a colour written out.
        for (const Json& paint : json.value("Paints", Json::array()))
            layer.Paints.push_back({ColorNamed(paint.at("Tint")), paint.at("Height"),
                                    paint.value("Width", 0.f), paint.value("Softness", 0.f)});
        if (const auto wall = json.find("Walls"); wall != json.end()) {
            layer.WallTint = ColorNamed(wall->at("Tint"));
            layer.WallHeight = wall->at("Height");
        }
        for (const Json& plants : json.value("Plants", Json::array()))
            layer.Plants.push_back({plants.at("As"), plants.at("Apart"), plants.value("Aside", 0.f),
                                    plants.value("OnBorder", false)});
        layer.HasDoors = json.value("Doors", false);
        layer.HasDashes = json.value("Dashes", false);
        layer.Size = json.value("Size", 1.f);
        layer.Alike = json.value("Alike", 0.f);
        const bool isOnlyNear = json.value("OnlyNear", false);
        const Names palettes = json.value("Palettes", Names{"Default"});
        // Each name is built in each palette: two models in three palettes give six. Only fields
        // count as open, so nothing in them is dropped for lying under something else.
        for (const auto& [names, standing] : {std::pair("Models", &layer.Models), {"Fields", &layer.Fields}})
            for (const std::string& name : json.value(names, Names()))
                for (const std::string& skin : palettes) {
                    standing->push_back(Standing(name, "", skin, standing == &layer.Fields));
                    standing->back().IsOnlyNear = isOnlyNear;
                }
        // Small things cast no flat shadow. For the others there is one entry for each model, in
        // the same order, though several entries may share a mesh.
        if (layer.Size > smallest)
            for (const StandingModel& model : layer.Models)
                layer.Shadows.push_back({ShadowOf(model.Shape), nullptr, true});
        if (const auto houses = json.find("Houses"); houses != json.end()) layer.Houses = ReadHouses(*houses);
        layer.LightReach = json.value("LightReach", 0.f);
        layer.IsNotClaimable = json.value("NotClaimable", false);
        layer.RandomRange = json.value("RandomRange", 0.f);
        layer.RenderLayer = json.value("RenderLayer", "");
        return layer;
    }

    // This needs neither models nor palettes, so it works without a reader. The values are listed
    // by position, so their order has to match the fields of the rules.
    static BuildingRules ReadBuildings(const Json& json) {
        BuildingRules rules{ReadKinds(json.at("Of")), {}, json.at("YardDepth")};
        for (const Json& kind : json.at("Kinds"))
            rules.Kinds.push_back({kind.at("As"), ReadKinds(kind.value("Of", Json::object())),
                                   ReadKinds(kind.value("On", Json::object())), kind.value("From", 0.f),
                                   kind.value("KeepsOutline", false), kind.value("Stays", false)});
        return rules;
    }

private:
    using Names = std::vector<std::string>;

    static FeatureKinds ReadKinds(const Json& json) {
        FeatureKinds kinds;
        // The outer names are layers, the inner ones tags, each with a list of the values that
        // will do. A layer with nothing inside gets no conditions and so takes in all its
        // features.
        for (const auto& [name, where] : json.items()) {
            FeatureConditions& conditions = kinds.Add(name, {});
            for (const auto& [tag, values] : where.items()) conditions.Add(tag, values.get<Names>());
        }
        return kinds;
    }

    // One of the palette, so that the night changes it everywhere at once, or as it is written.
    Color ColorNamed(const std::string& name) const {
        const Color* color = _colors.Find(name);
        return color ? *color : ParseColor(name);
    }

    // Built once, since all copies of a shape are drawn in one go.
    std::shared_ptr<const Mesh> Build(const std::string& name, const std::string& node,
                                      const std::string& skin, bool isOpen) {
        const ModelRecipe* recipe = _models.Find(name);
        // This is no error here, since the shape from afar is optional. Standing checks the one
        // from nearby.
        if (!recipe) return nullptr;
        // A reference into the map, so that the assignment below also fills the entry for the next
        // time.
        std::shared_ptr<const Mesh>& mesh = _built[{name, node, skin}];
        if (mesh) return mesh;
        const Palette colors = _models.ColorsOf(skin);
        // A part is held against the whole model, so that the walls lose what the roof covers even
        // when the roof is a part of its own.
        return mesh = _pool.Share(
                   Seen(recipe->BuildNode(node, 1, colors), isOpen ? Mesh() : recipe->Build(1, colors)));
    }
    // Trees of any kind share theirs, so that all are drawn in one go.
    std::shared_ptr<const Mesh> ShadowOf(const std::shared_ptr<const Mesh>& shape) {
        const MeshBounds size = shape->Bounds();
        const auto isAlike = [&size](const auto& known) {
            // Two shapes are alike if each of their bounds differs by less than 0.35. The first
            // one found gives its shadow to the others, so they need not fit it exactly.
            const auto isNear = [](float a, float b) { return std::abs(a - b) < 0.35f; };
            return std::ranges::equal(known.first.High, size.High, isNear) &&
                   std::ranges::equal(known.first.Low, size.Low, isNear);
        };
        if (const auto known = std::ranges::find_if(_shadows, isAlike); known != _shadows.end())
            return known->second;
        const auto shadow = std::make_shared<const Mesh>(FlatShadowOf(*shape, _shadowAside, 0.06f));
        return _shadows.emplace_back(size, shadow).second;
    }
    // What is open has no roof over it.
    StandingModel Standing(const std::string& name, const std::string& node,
                           const std::string& skin = "Default", bool isOpen = false) {
        // A misspelt name is reported while the look is read and does not just leave a gap on the
        // map.
        if (!_models.Find(name)) throw ModelError("There is no model \"" + name + "\"");
        return {Build(name, node, skin, isOpen), Build(name + "FromAfar", node, skin, isOpen)};
    }

    HouseLook ReadHouses(const Json& json) {
        HouseLook look;
        for (const std::string& roof : json.at("Roofs").get<Names>()) look.Roofs.push_back(ColorNamed(roof));
        // The roof of each house becomes a shape of its own beside the rest.
        for (const auto& [names, houses] : {std::pair("Narrow", &look.Narrow), {"Wide", &look.Wide}})
            for (const std::string& name : json.value(names, Names()))
                houses->push_back({Standing(name, ""), Standing(name, "Roof")});
        // Towers and tops are read as open, so none of their upper faces are dropped, and only
        // their shape from nearby is kept.
        for (const auto& [names, parts] : {std::pair("Towers", &look.Towers), {"Tops", &look.Tops}})
            for (const std::string& name : json.value(names, Names()))
                parts->push_back(Standing(name, "", "Default", true).Shape);
        // In the order wall, roof, window, door. The roof stays blank here, as its colours are in
        // the list of roofs.
        look.Tints = {ColorNamed("wall"), {}, ColorNamed("lamp"), ColorNamed("wood")};
        look.Height = json.value("Height", 0.f);
        return look;
    }

    const ModelLibrary& _models;
    const Palette _colors;
    const Vector2 _shadowAside;
    MeshPool _pool;
    std::map<std::tuple<std::string, std::string, std::string>, std::shared_ptr<const Mesh>> _built;
    std::vector<std::pair<MeshBounds, std::shared_ptr<const Mesh>>>
        _shadows; // and the sizes of what casts them
};

} // namespace

bool Includes(const FeatureKinds& kinds, const std::string& layer, const MapFeature& feature) {
    const FeatureConditions* conditions = kinds.Find(layer);
    // All conditions have to hold, and for each of them one fitting value is enough. A tag that
    // the feature lacks counts as empty text, so a list can allow for that. Without conditions any
    // feature of the layer will do, while a layer that is not listed never does.
    return conditions && std::ranges::all_of(*conditions, [&](const auto& condition) {
               const std::string* value = feature.Tags.Find(condition.first);
               return std::ranges::find(condition.second, value ? *value : "") != condition.second.end();
           });
}

WantedLayers MapVisualizerConfiguration::Wanted() const {
    WantedLayers wanted;
    const auto want = [&wanted](const FeatureKinds& kinds) {
        for (const auto& [name, conditions] : kinds)
            for (const auto& condition : conditions) wanted[name].Tags.push_back(condition.first);
    };
    for (const VectorSubLayer& subLayer : VectorData) {
        // This makes an entry even for a layer without conditions, which the loop in want would
        // pass over.
        for (const auto& layer : subLayer.Of) wanted[layer.first];
        want(subLayer.Of);
    }
    for (const auto& layer : Buildings.Of) {
        wanted[layer.first].HasHouses = true;
        wanted[layer.first].Tags = {"render_height", "height"};
    }
    want(Buildings.Of);
    // The kinds of buildings may look at other layers than the houses, both for what a building is
    // and for what it stands on, so these are wanted as well.
    for (const BuildingRules::Kind& kind : Buildings.Kinds) {
        want(kind.Of);
        for (const auto& layer : kind.On) wanted[layer.first];
        want(kind.On);
    }
    return wanted;
}

std::shared_ptr<const MapVisualizerConfiguration>
ReadMapConfiguration(const std::string& name, const std::function<std::string(const std::string&)>& find) {
    Json json = Json::parse(find(name));
    // The look is laid over the one it extends: objects are merged name by name, lists are
    // replaced as a whole, and null takes an entry out. So a night can change the fog alone and
    // keep the rest. Only one step is taken, and what the other look extends is not read.
    if (const auto extended = json.find("Extends"); extended != json.end()) {
        Json whole = Json::parse(find(*extended));
        whole.merge_patch(json);
        json = std::move(whole);
    }
    auto configuration = std::make_shared<MapVisualizerConfiguration>();
    // This comes before the layers, because the angle of the light decides where their shadows
    // fall.
    configuration->Environment = ReadEnvironment(json.at("Environment"));
    const Json& terrain = json.at("Terrain");
    for (size_t i = 0; i < 2; ++i) configuration->Terrain.Tints[i] = ReadColor(terrain.at("Tints").at(i));
    configuration->Terrain.Squares = terrain.at("Squares");
    if (const auto lamps = json.find("LampLight"); lamps != json.end())
        configuration->LampLight = ReadColor(*lamps);
    ModelLibrary models;
    const Json& vectorData = json.at("VectorData");
    models.Read(find(vectorData.at("Models")));
    // The tints go in as the default palette, wrapped in the form of a file of models, since the
    // library reads text. This has to happen before the reader takes its copy of that palette.
    models.Read(Json{{"palettes", {{"Default", vectorData.value("Tints", Json::object())}}},
                     {"models", Json::object()}}
                    .dump());
    // One reader serves all layers, so that they share shapes and shadows. It and the library end
    // with this function, while the configuration keeps the meshes through its shared pointers.
    LookReader reader(models, ShadowAside(configuration->Environment.LightAngles));
    for (const Json& layer : vectorData.at("SubLayers"))
        configuration->VectorData.push_back(reader.ReadSubLayer(layer));
    configuration->Buildings = LookReader::ReadBuildings(vectorData.at("Buildings"));
    return configuration;
}

} // namespace Palvo
