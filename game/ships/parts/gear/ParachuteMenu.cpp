/*
 * Draws a parachute's menu: a warning where the planet has no air, three sliders for the heights
 * at which it opens, and in the world also the arming box and the cut button. The sliders write
 * this module's own shares, while arming and cutting go to all Partners. What is still possible
 * depends on deploymentState, which is read at each call, so the rows follow the parachute while
 * the menu is open.
 */
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/Planet.h"

void ParachuteModule::Draw(const std::vector<ParachuteModule*>& modules, PartMenu& menu) {
    const Rocket* rocket = object().GetAbove<Rocket>(true);
    // In a menu without a rocket above the part, or with no location yet, there is no planet to
    // ask and no warning.
    if (rocket && rocket->location && !rocket->location->planet->hasAtmosphere)
        menu.DrawInfo([] { return Loc::Parachute_Cannot_Deploy_Vacuum().ToString(); }, false, InfoType::Warning);
    menu.DrawSpace(10);
    // The functions inside refer to the module's field, not to the parameter, so they outlive this
    // call. Shares are shown as heights: 0.4 of a highest 5000 m reads as 2000 m.
    const auto drawHeight = [&](const std::string& label, float& share, float highest) {
        menu.DrawSlider({modules.begin(), modules.end()},
                        {.label = label,
                         .step = 0.05f,
                         .get = [&share] { return share; },
                         .set = [&share](float wanted) { share = wanted; },
                         .text = [highest](float part) { return Units::ToDistanceString(part * highest); },
                         .round = true});
    };
    drawHeight(Loc::Parachute_Drogue_Deploy_Height(), drogueDeployHeight_Percent, DrogueMaxDeployHeight);
    drawHeight(Loc::Parachute_Main_Deploy_Height(), mainDeployHeight_Percent, MainMaxDeployHeight);
    drawHeight(Loc::Parachute_Fully_Deploy_Height(), fullyDeployHeight_Percent, FullyMaxDeployHeight);
    // Arming and cutting make sense only in flight; the other menus end with the sliders.
    if (menu.type != PartMenu::World) return;

    // Counts on the enum's order: all states before CutFalling still have their canopy. The cut
    // button needs more than this, since a packed parachute has nothing to cut.
    const auto isWhole = [this] { return deploymentState < DeploymentState::CutFalling; };
    menu.DrawSpace(10);
    menu.DrawCheckbox({}, {.label = Loc::Armed(),
                           .get = [this, isWhole] { return armed && isWhole(); },
                           .set =
                               [this](bool on) {
                                   // Each partner is judged by its own state, so one already cut
                                   // isn't armed with the rest. Switching off reaches them all.
                                   for (ParachuteModule* one : Partners())
                                       one->armed = on && one->deploymentState < DeploymentState::CutFalling;
                               }});
    menu.DrawSpace(10);
    // Only for the button's text. A click looks the partners up again, so it acts on the group as
    // it is by then.
    const std::size_t count = Partners().size();
    menu.DrawButton({},
                    {.text =
                         [count] {
                             const std::string cut = Loc::Cut();
                             return count > 1 ? cut + " (" + std::to_string(count) + "x)" : cut;
                         },
                     .onClick =
                         [this] {
                             for (ParachuteModule* one : Partners()) one->Cut();
                         },
                     .enabled = [this, isWhole] { return isWhole() && deploymentState != DeploymentState::Packed; }});
}

// What hangs at a ship's sides opens and goes together: one alone would turn it over.
std::vector<ParachuteModule*> ParachuteModule::Partners() {
    const Rocket* rocket = object().GetAbove<Rocket>(true);
    const auto group = rocket ? rocket->GetSymmetryGroup<ParachuteModule>(*part) : std::vector<ParachuteModule*>();
    // Never empty: without a rocket or a group the parachute stands for itself, so loops over the
    // partners still reach it.
    return group.empty() ? std::vector{this} : group;
}
