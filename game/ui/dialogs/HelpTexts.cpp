/*
 * Maps a kind of help to a ready text that explains one property of a rocket part to the player.
 * The texts are English literals with mark-up for bold and size, and line breaks as part of the
 * string. Nothing is stored between calls: a single switch picks the text and returns it as a new
 * string.
 */
#include "game/ui/dialogs/HelpTexts.h"

// A new HelpType needs its own case here. Without one it falls through to the default text, and
// because there is a default, compilers don't usually warn about the gap.
std::string HelpTexts::GetHelpText(HelpType type) {
    switch (type) {
        case HelpType::Mass:
            // The pattern of the longer texts: what the term means, an empty line, then what it
            // means for the player. Neighbouring literals are joined without a separator, so a
            // sentence that runs on needs its blank inside the quotes.
            return "<b>Mass</b> is a measure of how heavy a part is.\n\n"
                   "An object with more mass will take more fuel to speed it up or slow it down.";
        case HelpType::ReactionWheelTorque:
            return "<b>Torque</b> is a force that is applied to rotate a spacecraft.\n\n"
                   "Parts with internal reaction wheels can apply torque and rotate a spacecraft without using any "
                   "fuel.";
        case HelpType::CrewCapacity:
            return "<b>Crew capacity</b> refers to the maximum number of astronauts that can fit inside a crewed "
                   "module at one time.";
        case HelpType::Thrust:
            // Thrust is given in tonnes, as the weight it can hold up under Earth gravity. By that
            // measure, 5t of thrust just balance 5t of mass.
            return "<b>Thrust</b> is a measure of how hard a rocket engine can push.\n\n"
                   "Under Earth gravity, an engine with 1t of thrust can lift 1t of mass.";
        case HelpType::Isp:
            return "<b>ISP</b>, or <b>specific impulse</b>, is a measure of how efficiently an engine converts "
                   "fuel into thrust.\n\n"
                   "Using the same amount of fuel, an engine with higher ISP will push your rocket more than an "
                   "engine with lower ISP.";
        case HelpType::FuelConsumption:
            return "<b>Fuel consumption</b> is a measure of how quickly a rocket engine uses fuel.";
        case HelpType::EngineType:
            // Two headings at 130% size, each with bullets indented by a tab. The bullet is not an
            // ASCII character, so the file's encoding must be kept.
            return "<size=130%><b>Sea-level engines</size></b>\n\t• Can be fired inside the lower atmosphere\n\t• "
                   "Are optimized for high thrust, at the cost of lower efficiency\n\n"
                   "<size=130%><b>Vacuum engines</size></b>\n\t• Can only be fired in the vacuum of space or the "
                   "upper atmosphere\n\t• The large nozzle makes it highly efficient";
        case HelpType::DetachForce:
            return "<b>Detach force</b> is a measure of how hard the two halves of a rocket will be pushed away "
                   "from each other when they are separated.";
        case HelpType::FairingSplitForce:
            return "<b>Split force</b> is a measure of how hard the sections of a fairing will be pushed away from "
                   "each other when they separate.";
        case HelpType::ParachuteMaxDeployHeight:
            return "<b>Max deployment height</b> is the highest altitude that a parachute can be deployed at.";
        case HelpType::ParachuteMaxDeploySpeed:
            return "<b>Max deployment speed</b> is the fastest speed that a parachute can be deployed at.";
        case HelpType::WheelPower:
            return "<b>Wheel power</b> is a measure of how much force the wheel motor can spin with. \n\n"
                   "Wheels with more power will accelerate a rover more quickly.";
        case HelpType::WheelMaxDrivingSpeed:
            return "<b>Max driving speed</b> is the fastest speed that wheels can drive at.";
        // Also catches numbers cast to HelpType that match no case, so the function returns a text
        // on every path.
        default: return "This text should never appear in-game.";
    }
}
