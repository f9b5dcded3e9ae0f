/*
 * Picks which of several renderers a camera sees. Enabling the group points each level at it, and
 * Renderer::IsShownTo then asks Shows.
 */
#include "engine/graphics/LODGroup.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(LODGroup, levels, heights, size)
COMPONENT(LODGroup)

void LODGroup::OnEnabled() {
    for (const Ref<Renderer>& level : levels) level->group = this;
}

void LODGroup::OnDisabled() {
    for (const Ref<Renderer>& level : levels)
        if (level) level->group = nullptr;
}

bool LODGroup::Shows(const Renderer& renderer, const Camera& camera) const {
    const Double3 place = renderer.bounds().centre() - camera.transform().position();
    const double seen = camera.HeightSeenAt(place.magnitude());
    // Takes the first level whose least share is reached. With size 2, heights {0.5, 0.1} and 10
    // metres in view, 2 < 5 but 2 >= 1, so level 1 is shown. If none fits, the level is
    // heights.size(): one extra renderer is shown from there on, otherwise nothing.
    const auto fits = std::ranges::find_if(heights, [&](float least) { return size >= least * seen; });
    const std::size_t level = std::size_t(fits - heights.begin());
    return level < levels.size() && levels[level] == &renderer;
}
