#include "world/Land.h"

#include "world/LandBuilder.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <random>

namespace Palvo {
namespace {

constexpr int Border = 2; // cells around the others, where only nature stands

} // namespace

Land Land::Build(IModels& models, BuildingSkinEnum skin) {
    constexpr float half = Cells / 2.f;
    LandBuilder ground(models, skin), nature(models, skin);
    ground.Add("BaseViewPlatform", 0, 0);
    // Two shades by turns, so that the player can count cells.
    for (int x = 0; x < Cells; ++x)
        for (int z = 0; z < Cells; ++z)
            ground.Add((x + z) % 2 ? "GroundTileTwo" : "GroundTileOne", float(x) - half + 0.5f,
                       float(z) - half + 0.5f);
    // A path leads in from the middle of each side.
    for (int side = 0; side < 4; ++side) {
        const float turn = 90 * float(side), radians = turn * float(M_PI) / 180;
        ground.Add("Path", std::sin(radians) * half, std::cos(radians) * half, 1, turn);
    }

    std::minstd_rand random(7); // the same trees every time
    const auto share = [&random] { return float(random() % 1000) / 1000; };
    const char* const aroundIt[] = {"Tree", "RoundTree", "Tree", "Tree", "Bush", "Rock", "Flowers", "Grass"};
    const char* const onIt[] = {"Grass", "Grass", "Grass", "Grass", "Pebbles", "Daisies", "Daisies"};
    for (int x = -Border; x < Cells + Border; ++x)
        for (int z = -Border; z < Cells + Border; ++z) {
            const float left = float(x) - half, near = float(z) - half;
            if (std::min(x, z) < 0 || std::max(x, z) >= Cells) {
                const bool isPath = std::min(std::abs(left + 0.5f), std::abs(near + 0.5f)) < 1.5f;
                if (isPath || share() > 0.6f) continue;
                nature.Add(aroundIt[random() % std::size(aroundIt)], left + 0.25f + 0.5f * share(),
                           near + 0.25f + 0.5f * share(), 0.8f + 0.5f * share(), 360 * share());
            } else if (share() < 0.16f) {
                // Between the cells, where buildings leave room.
                ground.Add(onIt[random() % std::size(onIt)], left, near, 0.8f + 0.5f * share(),
                           360 * share());
            }
        }
    return {ground.Whole(), nature.Whole()};
}

std::shared_ptr<const Mesh> Land::Wilderness(IModels& models, BuildingSkinEnum skin,
                                             const std::vector<GridPosition>& built,
                                             const std::set<GridPosition>& taken) {
    constexpr float half = Cells / 2.f;
    LandBuilder nature(models, skin);
    if (built.empty()) return nature.Whole();
    float middleX = 0, middleZ = 0;
    for (const GridPosition cell : built) {
        middleX += (float(cell.X) + 0.5f - half) / float(built.size());
        middleZ += (float(cell.Y) + 0.5f - half) / float(built.size());
    }
    const auto distance = [&](float x, float z) { // from the middle of the nearest built cell
        float nearest = Cells;
        for (const GridPosition cell : built)
            nearest = std::min(nearest,
                               std::hypot(float(cell.X) + 0.5f - half - x, float(cell.Y) + 0.5f - half - z));
        return nearest;
    };
    const bool isCamp = skin == BuildingSkinEnum::Barbarian;
    if (isCamp) {
        constexpr float fence = 8.5f; // around the far side: troops come from the near one
        for (int degrees = -105; degrees <= 105; degrees += 7) {
            const float angle = float(degrees) * float(M_PI) / 180;
            nature.Add("Palisade", middleX + fence * std::sin(angle), middleZ + fence * std::cos(angle), 1,
                       float(degrees));
        }
        constexpr std::pair<float, float> tents[] = {
            {-5.6f, 2.4f}, {-4.4f, -2.6f}, {5.8f, 3.2f}, {5.4f, -1.6f}, {0.8f, 6.4f}};
        for (const auto& [x, z] : tents)
            if (distance(middleX + x, middleZ + z) > 1.8f)
                nature.Add("Tent", middleX + x, middleZ + z, 1, std::atan2(x, z) * 180 / float(M_PI));
        nature.Add("CampFire", middleX - 1.6f, middleZ - 4.6f);
    }
    std::minstd_rand random(11);
    const auto share = [&random] { return float(random() % 1000) / 1000; };
    const char* const growing[] = {"Tree", "Tree", "RoundTree", "Bush", "Rock", "Flowers", "Tree", "Bush"};
    for (int x = 1; x < Cells - 1; ++x)
        for (int z = 1; z < Cells - 1; ++z) {
            // The same numbers for each cell, whatever is built.
            const float chance = share(), size = 0.75f + 0.5f * share(), turn = 360 * share();
            const char* const model = growing[random() % std::size(growing)];
            const float left = float(x) + 0.5f - half, near = float(z) + 0.5f - half;
            const float free = distance(left, near) - (isCamp ? 8 : 2.2f);
            const bool isFree = free >= 0 && !taken.contains({x, z});
            if (!isFree || chance > std::min(0.05f + 0.03f * free, 0.3f)) continue;
            nature.Add(model, left, near, size, turn);
        }
    return nature.Whole();
}

} // namespace Palvo
