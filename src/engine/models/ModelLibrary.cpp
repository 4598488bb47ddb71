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
            ModelRecipe recipe;
            recipe.Growth = model.value("growth", 0.f);
            for (const Json& part : model.at("parts")) recipe.Parts.push_back(ReadPart(part));
            recipe.Build(1, colors); // an unknown colour shows here and not in the game
            _recipes.Add(name, std::move(recipe));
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
