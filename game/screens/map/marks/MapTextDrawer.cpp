#include "game/screens/map/marks/MapTextDrawer.h"

#include <span>

#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "game/screens/map/FreeArea.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/tools/core/numbers/MathUtility.h"
#include "game/tools/ui/Make.h"

COMPONENT(MapTextDrawer)

namespace {
constexpr float fadeDistance = 27;  // between two texts
constexpr float lineHeight = 32, gap = 15;
constexpr float closest = 4, aroundRing = 38, aroundTarget = 78;  // beside the marks of burns and target
constexpr float margin = 200;     // around the screen: what stands there may reach into it
constexpr float wellSeen = 0.3f;  // planets' names are dim, and still meant; those of places are fainter

constexpr int highest = 9;  // of all priorities
constexpr int needed = 5;   // from here on, texts don't fade below the handles of a burn, but stand beyond them

Rect Around(Vector2 middle, float size) { return {middle.x - size / 2, middle.y - size / 2, size, size}; }

// Which way a text lies from its point, as the camera sees it
Vector2 OnScreen(const Double3& direction) {
    const Double3 seen = MapFocusManager::GetMapCamera().transform().DirectionToLocal(direction);
    return seen.IsLongerThan(1e-5) ? Vector2((seen / seen.magnitude()).ToVector3()) : Vector2(0);
}

struct Spot {
    Rect rect;
    float pivot = 0;  // across: the end of the text that is next to the point
};

// `way`: from the point to the text; zero puts it on the point. `around`: how wide something is that stands there
Spot SpotBeside(Vector2 place, Vector2 size, Vector2 way, float around) {
    const bool stands = std::abs(2 * way.x) <= std::abs(way.y);  // above or below, else on one side
    const float pivot = stands ? 0.5f : way.x > 0 ? 0.0f : 1.0f;
    if (std::abs(way.x) > std::abs(way.y)) place.x += (way.x > 0 ? 1 : -1) * std::max(gap, around / 2);
    else if (way.y != 0) place.y += (way.y > 0 ? 1 : -1) * (size.y + std::max(lineHeight, around)) / 2;
    return {{place.x - pivot * size.x, place.y - size.y / 2, size.x, size.y}, pivot};
}

// On its side of the point, on the other one, or at a corner, each of them further and further out: the first that is
// well away from everything, else the one with most room. `widths`: of what may stand around the point
template <class F>
Spot FindSpot(Vector2 place, Vector2 size, Vector2 way, std::initializer_list<float> widths, F roomFor) {
    constexpr Vector2 left(-0.7f, 1), right(0.7f, 1);
    const Vector2 sides[] = {way, -way, left, -left, right, -right};
    Spot best;
    float most = -1;
    for (const Vector2 side : std::span(sides, way == Vector2(0) ? 1 : std::size(sides)))
        for (const float width : widths) {
            const Spot spot = SpotBeside(place, size, side, width);
            const float room = roomFor(spot.rect);
            if (room > most) best = spot, most = room;
            if (most >= 1) return best;
        }
    return best;
}

// An element of the pool, made when there are too few
template <class T, class F> T& Next(std::vector<Ref<T>>& pool, std::size_t& used, F make) {
    if (used == pool.size()) pool.push_back(make());
    return *pool[used++];
}

template <class T> void HideRest(const std::vector<Ref<T>>& pool, std::size_t used) {
    for (std::size_t i = 0; i < pool.size(); ++i) pool[i]->object().SetActive(i < used);
}
}

void MapTextDrawer::DrawPoint(float size, const Colour& colour, const Double3& position, Rank rank,
                              const Planet* except) {
    DrawPointWithText(size, "", rank, colour, position, {}, except);
}

void MapTextDrawer::DrawText(const std::string& text, Rank rank, const Colour& colour, const Double3& position,
                             const Double3& direction) {
    DrawPointWithText(0, text, rank, colour, position, direction);
}

void MapTextDrawer::KeepClear(const Double3& position, float size, bool fades) {
    const auto place = main ? main->PlaceOnCanvas(position) : std::nullopt;
    if (!place) return;
    main->RegisterElement({nullptr, {}, {highest, fades}, false, Around(*place, size)});
    if (fades) main->handles.push_back(Around(*place, size));
}

void MapTextDrawer::DrawPointWithText(float pointSize, const std::string& text, Rank rank, const Colour& colour,
                                      const Double3& position, const Double3& direction, const Planet* except,
                                      float around) {
    if (!main || colour.a <= 0) return;
    const auto place = main->PlaceOnCanvas(position);
    if (!place || main->IsWritten(text, *place) || !MapEnvironment::CheckNotBlockedByPlanet(position, except)) return;
    if (pointSize > 0) main->PlacePoint(pointSize, colour, *place, rank);
    if (!text.empty()) main->PlaceText(text, colour, *place, rank, direction, around);
}

Vector2 MapTextDrawer::PointUnder(Vector2 pixel) {
    if (!main) return pixel;
    const float scale = main->object().GetAbove<Canvas>(true)->scale();
    const auto text = std::ranges::find_if(main->elements, [&](const Element& element) {
        return element.IsText() && element.Shown() > wellSeen && element.rect.Contains(pixel / scale);
    });
    return text == main->elements.end() ? pixel : text->point * scale;
}

std::optional<Vector2> MapTextDrawer::PlaceOnCanvas(const Double3& position) const {
    const auto pixel = MapSpace::ToScreen(position);
    if (!pixel) return {};
    const Vector2 place = *pixel / object().GetAbove<Canvas>(true)->scale(),
                  size = object().Get<RectTransform>()->size();
    const bool isSeen =
        glm::all(glm::greaterThan(place, Vector2(-margin))) && glm::all(glm::lessThan(place, size + Vector2(margin)));
    return isSeen ? std::optional(place) : std::nullopt;
}

void MapTextDrawer::Reset() {
    elements.clear();
    handles.clear();
    usedPoints = usedTexts = 0;
    const float scale = object().GetAbove<Canvas>(true)->scale();
    for (const auto& [x, y, width, height] : FreeArea::Panels(FreeArea::All))
        elements.push_back({nullptr, {}, {highest}, false, {x / scale, y / scale, width / scale, height / scale}});
}

void MapTextDrawer::PlacePoint(float size, const Colour& colour, Vector2 place, Rank rank) {
    ImageElement& point = Next(points, usedPoints, [&]() -> Ref<ImageElement> {
        ImageElement& made = Make::Image(*object().Get<RectTransform>(), Sprite::Disc(), colour);
        made.rect().SetAnchors({0, 0}, {0, 0});
        return made;
    });
    point.rect().SetSizeDelta(Vector2(size));
    point.rect().SetAnchoredPosition(place);
    RegisterElement({&point, colour, rank, false, Around(place, size)});
}

void MapTextDrawer::PlaceText(const std::string& text, const Colour& colour, Vector2 place, Rank rank,
                              const Double3& direction, float around) {
    TextElement& label = Next(texts, usedTexts, [&]() -> Ref<TextElement> {
        TextElement& made = Make::Text(*object().Get<RectTransform>(), "", textSize);
        made.rect().SetAnchors({0, 0}, {0, 0});
        made.wrap = false;
        return made;
    });
    label.text = text;
    const Vector2 size(label.PreferredWidth(), label.PreferredHeight(1e6f)), way = OnScreen(direction);
    const float beyond = rank.priority >= needed ? WidthAround(place) : 0;
    const Vector2 whole = object().Get<RectTransform>()->size();
    const Rect screen{0, 0, whole.x, whole.y};
    const Spot best = FindSpot(
        place, size, way,
        {around, std::max(around, aroundRing), std::max(around, aroundTarget), std::max(around, beyond)},
        [&](const Rect& spot) { return screen.Contains(place) && !screen.Encloses(spot) ? 0 : RoomFor(spot); });
    label.align = best.pivot == 0.5f ? TextElement::Align::Centre
                  : best.pivot == 0  ? TextElement::Align::Left
                                     : TextElement::Align::Right;
    label.rect().SetPivot({best.pivot, 0.5f});
    label.rect().SetSizeDelta(size);
    label.rect().SetAnchoredPosition({best.rect.x + best.pivot * size.x, best.rect.y + size.y / 2});
    RegisterElement({&label, colour, rank, true, best.rect, 1, place});
}

// A burn that nobody has drawn out yet leads where the way before it leads: its marks say the same.
bool MapTextDrawer::IsWritten(const std::string& text, Vector2 point) const {
    return std::ranges::any_of(elements, [&](const Element& element) {
        return element.IsText() && glm::distance(element.point, point) < 1 &&
               static_cast<const TextElement*>(element.graphic)->text == text;
    });
}

float MapTextDrawer::WidthAround(Vector2 point) const {
    const auto around = std::ranges::find_if(handles, [&](const Rect& one) { return one.Contains(point); });
    return around == handles.end() ? 0 : around->width + 2 * fadeDistance;
}

float MapTextDrawer::Element::Margin() const { return !graphic && rank.clearBelow ? fadeDistance : closest; }

float MapTextDrawer::RoomFor(const Rect& text) const {
    float room = 1;
    for (const Element& element : elements)
        if (!element.graphic || element.IsText())
            room = std::min(room, MathUtility::RectDistance(text, element.rect) / element.Margin());
    return room;
}

void MapTextDrawer::RegisterElement(Element added) {
    const auto fade = [](Element& one, float share) { one.alpha = std::min(one.alpha, share); };
    for (Element& other : elements) {
        const bool isBelow = added.rank.priority < other.rank.priority;
        Element &winner = isBelow ? other : added, &loser = isBelow ? added : other;
        if (winner.ClearsBelow() && loser.canBeCleared)
            fade(loser, MathUtility::RectDistance(added.rect, other.rect) / fadeDistance);
    }
    elements.push_back(added);
}

void MapTextDrawer::CompleteDrawn() {
    for (const Element& element : elements)
        if (element.graphic) element.graphic->colour = element.colour.WithAlpha(element.Shown());
    HideRest(points, usedPoints);
    HideRest(texts, usedTexts);
}
