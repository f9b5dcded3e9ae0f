/*
 * Decides which bones hold a point of a shape, and how firmly. The constructor turns a recipe line
 * into a chain of joints, and At walks that chain by height alone, ending with three shares that
 * sum to 1.
 */
#include "engine/shapes/Bending.h"

#include <algorithm>

#include "engine/math/SmoothStep.h"

Bending::Bending(const ShapeBones& bones, const RecipeLine& line, const std::string& side) {
    line.name("bones");
    const std::vector<double> blends = line.numbers.empty() ? std::vector{0.05} : line.numbers[0];
    for (const std::string& name : line.names) {
        const auto found = std::ranges::find(bones.names, name + side);
        if (found == bones.names.end()) line.Fail("no bone is called '" + name + side + "'");
        const int bone = int(found - bones.names.begin());
        const double height = bones.joints[std::size_t(bone)].y;
        const double away = chain.empty() || height > chain[0].height ? 1 : -1;
        const std::size_t joint = chain.empty() ? 0 : chain.size() - 1;
        // The first blend belongs to the second bone, as the first has no joint to cross; the last
        // blend serves all further joints.
        chain.push_back({bone, height, away, blends[std::min(joint, blends.size() - 1)]});
    }
}

Skin Bending::At(const Double3& place) const {
    std::vector<std::pair<double, int>> shares;
    for (const Link& link : chain) {
        const double beyond = (place.y - link.height) * link.away;
        // With a blend of 0.05 a bone takes nothing 0.05 before its joint, half at it and
        // everything 0.05 beyond.
        const double taken = shares.empty() ? 1 : SmoothStep(0.5 + beyond / (2 * link.blend));
        for (auto& [share, bone] : shares) share *= 1 - taken;
        shares.emplace_back(taken, link.bone);
    }
    std::ranges::stable_sort(shares, std::greater(), &std::pair<double, int>::first);
    // Cuts long chains to the strongest three and fills short ones with shares of 0, hence the
    // division by the new sum.
    shares.resize(3);
    const double sum = shares[0].first + shares[1].first + shares[2].first;
    Skin skin;
    for (std::size_t i = 0; i < 3; ++i) skin.bones[i] = shares[i].second, skin.shares[i] = float(shares[i].first / sum);
    return skin;
}
