/*
 * Turns a JSON document into recipes that are checked as they are read. Read takes the palettes
 * and outlines first, since models refer to them, and then the models in the order of the text,
 * which ordered_json keeps, so that a model can borrow from those before it. ReadRecipe gathers
 * the parts, nodes, clips and fill of a model, then checks its node names and builds it once. What
 * throws on the way leaves Read as a ModelError.
 */
#include "engine/models/ModelLibrary.h"

#include <nlohmann/json.hpp>

#include <array>

namespace Palvo {
namespace {

using Json = nlohmann::ordered_json;

// Some names are another shape with a taper of its own: a gable is a box whose top has no width
// along x but its full depth along z, and a cone is a cylinder that narrows to nothing.
struct NamedShape {
    const char* Name;
    ModelPart::Shape Shape;
    float Taper[2] = {1, 1};
};
constexpr NamedShape shapes[] = {
    {"box", ModelPart::Shape::Box},           {"gable", ModelPart::Shape::Box, {0, 1}},
    {"cylinder", ModelPart::Shape::Cylinder}, {"cone", ModelPart::Shape::Cylinder, {0, 0}},
    {"dome", ModelPart::Shape::Dome},         {"ball", ModelPart::Shape::Ball},
    {"ring", ModelPart::Shape::Ring},         {"turned", ModelPart::Shape::Turned},
};

// Takes exactly as many numbers as the array holds: for the three of a size, [1, 2] throws, and so
// does a single number.
template <size_t Count> void ReadNumbers(const Json& json, float (&numbers)[Count]) {
    if (!json.is_array() || json.size() != Count)
        throw ModelError(std::to_string(Count) + " numbers are wanted, not " + json.dump());
    for (size_t i = 0; i < Count; ++i) numbers[i] = json[i].get<float>();
}

// Evenly around the middle of the model.
std::vector<ModelPlace> ReadAround(const Json& json) {
    // 0 or less still gives one place, and 100 gives 64.
    std::vector<ModelPlace> places(size_t(std::clamp(json.get<int>(), 1, 64)));
    // A count of 4 gives turns of 0, 90, 180 and 270 degrees.
    for (size_t i = 0; i < places.size(); ++i) places[i].Turn = 360 * float(i) / float(places.size());
    return places;
}

ModelPart ReadPart(const Json& json, const ModelLibrary::Outlines& outlines) {
    ModelPart part;
    // The order of the table decides when a part names two shapes: box wins over gable, and the
    // loop below then rejects "gable" as an unknown member.
    const NamedShape* shape = std::find_if(std::begin(shapes), std::end(shapes),
                                           [&](const NamedShape& s) { return json.contains(s.Name); });
    if (shape == std::end(shapes)) throw ModelError("a part has no shape: " + json.dump());
    part.Form = shape->Shape;
    // Comes before the members are read, so that a "taper" in the text replaces that of the shape.
    std::copy_n(shape->Taper, 2, part.Taper);
    for (const auto& [key, value] : json.items()) {
        if (key == shape->Name) {
            ReadNumbers(value, part.Size);
        } else if (key == "at") {
            ReadNumbers(value, part.At);
        } else if (key == "turn") {
            ReadNumbers(value, part.Turn);
        } else if (key == "tint") {
            part.Tint = value.get<std::string>();
        } else if (key == "shade") {
            part.Shade = value.get<float>();
        } else if (key == "taper") {
            if (value.is_array())
                ReadNumbers(value, part.Taper);
            else
                part.Taper[0] = part.Taper[1] = value.get<float>();
        } else if (key == "outline") {
            const auto* outline = outlines.Find(value.get<std::string>());
            if (!outline) throw ModelError("there is no outline " + value.dump());
            part.Outline = *outline;
        } else if (key == "bend") {
            ReadNumbers(value, part.Bend);
        } else if (key == "bevel") {
            part.Bevel = value.get<float>();
        } else if (key == "sides") {
            part.Sides = std::clamp(value.get<int>(), 3, 64);
        } else if (key == "around") {
            part.Places = ReadAround(value);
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
    // A face spans two rings, so an outline of one ring counts as none and a turned part throws
    // with it.
    if ((part.Form == ModelPart::Shape::Turned) != (part.Outline.size() > 1))
        throw ModelError("what is turned has an outline, and nothing else has: " + json.dump());
    return part;
}

// The parts of another model: turned around y, resized, moved, and that perhaps several times.
std::vector<ModelPart> ReadModelPart(const Json& json, const OrderedMap<std::string, ModelRecipe>& recipes) {
    // Borrows the parts alone: the nodes, clips and growth of the other model stay behind. A node
    // that a borrowed part names must therefore be in this model too, or CheckNodes throws.
    const ModelRecipe* recipe = recipes.Find(json.at("model").get<std::string>());
    if (!recipe) throw ModelError("the model " + json.at("model").dump() + " does not stand before this one");
    const float size = json.value("size", 1.f);
    const ModelPlace place{json.value("turn", 0.f), json.value("at", ModelPlace().Step)};
    const std::vector<ModelPlace> around = ReadAround(json.value("around", Json(1)));
    std::vector<ModelPart> parts = recipe->Parts;
    for (ModelPart& part : parts) {
        // Lengths grow with the size, here and in the bend, the bevel and the steps; tapers and
        // outlines are shares and stay.
        for (float* lengths : {part.At, part.Size})
            for (int i = 0; i < 3; ++i) lengths[i] *= size;
        for (float* length : {&part.Bend[0], &part.Bend[1], &part.Bevel}) *length *= size;
        std::vector<ModelPlace> places;
        for (const ModelPlace& outer : around)
            for (ModelPlace inner : part.Places) {
                for (float& step : inner.Step) step *= size;
                // From the inside out: the step of the part is turned and moved by this place,
                // then turned by the outer one. Turns simply add up, as they are all around y.
                // With "at" [1, 0, 0] and "around" 4, a part without a step gets (1, 0, 0), (0, 0,
                // -1), (-1, 0, 0) and (0, 0, 1).
                places.push_back(
                    {inner.Turn + place.Turn + outer.Turn, outer.Moved(place.Moved(inner.Step))});
            }
        part.Places = places;
        part.Tint = json.value("tint", part.Tint);
        part.Node = json.value("node", part.Node);
        // Levels can only narrow: a part for 2 to 5 with "from" 1 and "to" 3 stands at 2 to 3.
        part.FirstLevel = std::max(part.FirstLevel, json.value("from", part.FirstLevel));
        part.LastLevel = std::min(part.LastLevel, json.value("to", part.LastLevel));
    }
    return parts;
}

// Members left out keep the defaults of ModelNode; an unknown one throws, so a misspelt name shows
// at once.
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
    // Only a surface needs colours, so "empty" and "tints" may be left out without one; with one,
    // at() throws if either is missing.
    if (!fill.Surface.empty()) {
        fill.EmptyTint = ParseColor(json.at("empty").get<std::string>());
        for (const Json& tint : json.at("tints")) fill.Tints.push_back(ParseColor(tint.get<std::string>()));
    }
    // Shares belong to stages by position: three stages take three shares, or none at all.
    if (!fill.From.empty() && fill.From.size() != fill.Stages.size())
        throw ModelError("each stage of \"fill\" needs a share");
    return fill;
}

// The pointer to a member chooses the track, so one function reads all three kinds. Keys are added
// in the order of the text and not sorted, yet the search in ModelClip stops at the first key that
// is not earlier than its time: the text must list them by time.
void ReadTracks(ModelClip& clip, const Json& json, const char* kind,
                ModelClip::Track ModelClip::Movement::*track) {
    if (!json.contains(kind)) return;
    for (const auto& [node, keys] : json[kind].items())
        for (const Json& key : keys) {
            // [0.5, 0, 90, 0] is a key at half of the clip with the values 0, 90 and 0. Fewer than
            // four numbers throw.
            const auto numbers = key.get<std::array<float, 4>>();
            (clip.Movements[node].*track).push_back({numbers[0], {numbers[1], numbers[2], numbers[3]}});
        }
}

ModelClip ReadClip(const Json& json) {
    ModelClip clip;
    // A length of 0 or less becomes 0.05, so that it can be divided by.
    clip.Seconds = std::max(json.value("seconds", clip.Seconds), 0.05f);
    clip.IsLooping = json.value("looping", clip.IsLooping);
    ReadTracks(clip, json, "turn", &ModelClip::Movement::Turn);
    ReadTracks(clip, json, "move", &ModelClip::Movement::Move);
    ReadTracks(clip, json, "size", &ModelClip::Movement::Size);
    return clip;
}

// Gathers the names that point to nodes, from stages, clips, surface and parts. An empty name
// means no node and passes; Whole passes in clips alone.
void CheckNodes(const ModelRecipe& recipe) {
    std::vector<std::string> used = recipe.Fill.Stages;
    for (const auto& [name, clip] : recipe.Clips)
        for (const auto& [node, movement] : clip.Movements)
            if (node != ModelClip::Whole) used.push_back(node);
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
    // Copies the whole recipe, with nodes, clips, parameters and fill, unlike ReadModelPart.
    ModelRecipe recipe = *kin;
    const Json tints = json.value("tints", Json::object());
    // Each tint is looked up once by its old name, so {"red": "blue", "blue": "red"} swaps the
    // two. A tint that is not listed stays.
    for (ModelPart& part : recipe.Parts) part.Tint = tints.value(part.Tint, part.Tint);
    return recipe;
}

ModelRecipe ReadRecipe(const Json& json, const Palette& colors, const ModelLibrary::Outlines& outlines,
                       const OrderedMap<std::string, ModelRecipe>& others) {
    // What is inherited goes in first: the parts below are added to it and keep their own tints,
    // while a "fill" replaces the inherited one as a whole.
    ModelRecipe recipe = json.contains("like") ? ReadKin(json, others) : ModelRecipe();
    recipe.Growth = json.value("growth", recipe.Growth);
    for (const Json& part : json.at("parts")) {
        if (!part.contains("model")) {
            recipe.Parts.push_back(ReadPart(part, outlines));
            continue;
        }
        const std::vector<ModelPart> parts = ReadModelPart(part, others);
        recipe.Parts.insert(recipe.Parts.end(), parts.begin(), parts.end());
    }
    if (json.contains("nodes"))
        for (const auto& [name, node] : json["nodes"].items()) recipe.Nodes.Set(name, ReadNode(node));
    if (json.contains("clips"))
        for (const auto& [name, clip] : json["clips"].items()) recipe.Clips.Set(name, ReadClip(clip));
    if (json.contains("parameters"))
        for (const auto& [name, value] : json["parameters"].items())
            recipe.Parameters.Set(name, value.get<float>());
    if (json.contains("fill")) recipe.Fill = ReadFill(json["fill"]);
    // Comes after the nodes are read, since parts, clips and fill may name those of the kin as
    // well as new ones.
    CheckNodes(recipe);
    recipe.Build(1, colors); // an unknown colour shows here and not in the game
    return recipe;
}

} // namespace

void ModelLibrary::Read(const std::string& json) {
    // Follows the reading, so that an error from the JSON, a colour or a recipe can name the entry
    // it arose in. What was added before an error stays.
    std::string place = "document";
    try {
        const Json document = Json::parse(json);
        if (document.contains("palettes"))
            for (const auto& [skin, colors] : document["palettes"].items()) {
                place = skin;
                for (const auto& [name, color] : colors.items())
                    _palettes[skin].Set(name, ParseColor(color.get<std::string>()));
            }
        if (document.contains("outlines"))
            for (const auto& [name, points] : document["outlines"].items()) {
                place = name;
                _outlines.Set(name, points.get<ModelLibrary::Outlines::mapped_type>());
            }
        // Taken once the palettes are read, as the trial build of each recipe looks up its colours
        // here.
        const Palette colors = ColorsOf("Default");
        for (const auto& [name, model] : document.at("models").items()) {
            place = name;
            // ReadRecipe is done before the recipe is added, so a model cannot borrow from itself.
            _recipes.Add(name, ReadRecipe(model, colors, _outlines, _recipes));
        }
    } catch (const std::exception& error) {
        throw ModelError("Model \"" + place + "\": " + error.what());
    }
}

Palette ModelLibrary::ColorsOf(const std::string& skin) const {
    Palette colors;
    // The skin comes second and so wins where both have a colour. An unknown skin adds nothing and
    // leaves the default colours.
    for (const std::string& name : {std::string("Default"), skin})
        if (const Palette* palette = _palettes.Find(name))
            for (const auto& [part, color] : *palette) colors.Set(part, color);
    return colors;
}

// An unknown model throws, whereas an unknown skin is built in the default colours.
Mesh ModelLibrary::Build(const std::string& name, int level, const std::string& skin) const {
    const ModelRecipe* recipe = Find(name);
    if (!recipe) throw ModelError("There is no model \"" + name + "\"");
    return recipe->Build(level, ColorsOf(skin));
}

} // namespace Palvo
