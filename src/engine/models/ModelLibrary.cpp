#include "engine/models/ModelLibrary.h"

#include <nlohmann/json.hpp>

namespace Palvo {
namespace {

using Json = nlohmann::ordered_json;

struct NamedShape {
    const char* Name;
    ModelPart::Shape Shape;
};
constexpr NamedShape shapes[] = {
    {"box", ModelPart::Shape::Box},   {"cylinder", ModelPart::Shape::Cylinder},
    {"cone", ModelPart::Shape::Cone}, {"dome", ModelPart::Shape::Dome},
    {"ball", ModelPart::Shape::Ball}, {"gable", ModelPart::Shape::Gable},
    {"ring", ModelPart::Shape::Ring},
};

void ReadNumbers(const Json& json, float (&numbers)[3]) {
    if (!json.is_array() || json.size() != 3)
        throw ModelError("three numbers are wanted, not " + json.dump());
    for (size_t i = 0; i < 3; ++i) numbers[i] = json[i].get<float>();
}

ModelPart ReadPart(const Json& json) {
    ModelPart part;
    bool hasShape = false;
    for (const auto& [key, value] : json.items()) {
        const auto* shape = std::find_if(std::begin(shapes), std::end(shapes),
                                         [&key = key](const NamedShape& s) { return s.Name == key; });
        if (shape != std::end(shapes)) {
            part.Form = shape->Shape;
            ReadNumbers(value, part.Size);
            hasShape = true;
        } else if (key == "at") {
            ReadNumbers(value, part.At);
        } else if (key == "turn") {
            ReadNumbers(value, part.Turn);
        } else if (key == "tint") {
            part.Tint = value.get<std::string>();
        } else if (key == "taper") {
            part.Taper = value.get<float>();
        } else if (key == "sides") {
            part.Sides = std::clamp(value.get<int>(), 3, 64);
        } else if (key == "node") {
            part.Node = value.get<std::string>();
        } else if (key == "from") {
            part.FirstLevel = value.get<int>();
        } else if (key == "to") {
            part.LastLevel = value.get<int>();
        } else {
            throw ModelError("no part has a member \"" + key + "\"");
        }
    }
    if (!hasShape) throw ModelError("a part has no shape: " + json.dump());
    return part;
}

ModelNode ReadNode(const Json& json) {
    ModelNode node;
    for (const auto& [key, value] : json.items()) {
        if (key == "at")
            ReadNumbers(value, node.At);
        else if (key == "spin")
            ReadNumbers(value, node.Spin);
        else if (key == "swing")
            ReadNumbers(value, node.Swing);
        else if (key == "lift")
            node.Lift = value.get<float>();
        else if (key == "seconds")
            node.Seconds = std::max(value.get<float>(), 0.05f);
        else if (key == "moves")
            node.MovesWhen = value.get<std::string>();
        else if (key == "shown")
            node.ShownWhen = value.get<std::string>();
        else
            throw ModelError("no node has a member \"" + key + "\"");
    }
    return node;
}

ModelFill ReadFill(const Json& json) {
    ModelFill fill;
    fill.Of = json.at("of").get<std::string>();
    fill.Stages = json.value("stages", fill.Stages);
    fill.From = json.value("from", fill.From);
    fill.Surface = json.value("surface", "");
    if (!fill.Surface.empty()) {
        fill.EmptyTint = ParseColor(json.at("empty").get<std::string>());
        for (const Json& tint : json.at("tints")) fill.Tints.push_back(ParseColor(tint.get<std::string>()));
    }
    if (!fill.From.empty() && fill.From.size() != fill.Stages.size())
        throw ModelError("each stage of \"fill\" needs a share");
    return fill;
}

void CheckNodes(const ModelRecipe& recipe) {
    std::vector<std::string> used = recipe.Fill.Stages;
    used.push_back(recipe.Fill.Surface);
    for (const ModelPart& part : recipe.Parts) used.push_back(part.Node);
    for (const std::string& name : used)
        if (!name.empty() && !recipe.Nodes.Contains(name)) throw ModelError("there is no node " + name);
}

// What a model has in common with another one, in colours of its own.
ModelRecipe ReadKin(const Json& json, const OrderedMap<std::string, ModelRecipe>& known) {
    const auto name = json.at("like").get<std::string>();
    const ModelRecipe* kin = known.Find(name);
    if (!kin) throw ModelError("there is no model \"" + name + "\" before it");
    ModelRecipe recipe = *kin;
    const Json tints = json.value("tints", Json::object());
    for (ModelPart& part : recipe.Parts) part.Tint = tints.value(part.Tint, part.Tint);
    return recipe;
}

ModelRecipe ReadRecipe(const Json& json, const OrderedMap<std::string, ModelRecipe>& known,
                       const Palette& colors) {
    ModelRecipe recipe = json.contains("like") ? ReadKin(json, known) : ModelRecipe();
    recipe.Growth = json.value("growth", recipe.Growth);
    for (const Json& part : json.at("parts")) recipe.Parts.push_back(ReadPart(part));
    if (json.contains("nodes"))
        for (const auto& [name, node] : json["nodes"].items()) recipe.Nodes.Set(name, ReadNode(node));
    if (json.contains("parameters"))
        for (const auto& [name, value] : json["parameters"].items())
            recipe.Parameters.Add(name, value.get<float>());
    if (json.contains("fill")) recipe.Fill = ReadFill(json["fill"]);
    CheckNodes(recipe);
    recipe.Build(1, colors); // an unknown colour shows here and not in the game
    return recipe;
}

} // namespace

void ModelLibrary::Read(const std::string& json) {
    std::string place = "document";
    try {
        const Json document = Json::parse(json);
        if (document.contains("palettes"))
            for (const auto& [skin, colors] : document["palettes"].items()) {
                place = skin;
                for (const auto& [name, color] : colors.items())
                    _palettes[skin].Set(name, ParseColor(color.get<std::string>()));
            }
        const Palette colors = ColorsOf("Default");
        for (const auto& [name, model] : document.at("models").items()) {
            place = name;
            _recipes.Add(name, ReadRecipe(model, _recipes, colors));
        }
    } catch (const std::exception& error) {
        throw ModelError("Model \"" + place + "\": " + error.what());
    }
}

Palette ModelLibrary::ColorsOf(const std::string& skin) const {
    Palette colors;
    for (const std::string& name : {std::string("Default"), skin})
        if (const Palette* palette = _palettes.Find(name))
            for (const auto& [part, color] : *palette) colors.Set(part, color);
    return colors;
}

Mesh ModelLibrary::Build(const std::string& name, int level, const std::string& skin) const {
    const ModelRecipe* recipe = Find(name);
    if (!recipe) throw ModelError("There is no model \"" + name + "\"");
    return recipe->Build(level, ColorsOf(skin));
}

} // namespace Palvo
