/*
 * Registers the component and its model field, while calls to set a suit or colours leave it as it
 * is.
 */
#include "game/astronauts/AstronautSuitModel.h"
#include "engine/scene/SceneObject.h"
#include "game/astronauts/AstronautRegisterEntry.h"
// Empty, but complete types within this file.
class SkinnedRenderer : public Component {};
class LODGroup : public Component {};
DEFINE_FIELDS(AstronautSuitModel, model)
void AstronautSuitModel::SetSuitAndColor(const SuitsData::Suit&, const ColorExtended&, const ColorExtended&) {}
void AstronautSuitModel::SetSuitAndColor(const AstronautRegisterEntry&) {}
void AstronautSuitModel::OnStart() {}
COMPONENT(AstronautSuitModel)
