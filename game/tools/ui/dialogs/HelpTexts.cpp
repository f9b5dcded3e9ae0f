/*
 * Maps a topic to its localised text, which is asked from Loc at each call and not kept.
 */
#include "game/tools/ui/dialogs/HelpTexts.h"

#include "game/tools/localisation/Loc.h"

std::string HelpTexts::GetHelpText(HelpType type) {
    switch (type) {
        case HelpType::Mass: return Loc::Help_Mass();
        case HelpType::ReactionWheelTorque: return Loc::Help_Torque();
        case HelpType::CrewCapacity: return Loc::Help_Crew_Capacity();
        case HelpType::Thrust: return Loc::Help_Thrust();
        case HelpType::Isp: return Loc::Help_Isp();
        case HelpType::FuelConsumption: return Loc::Help_Fuel_Consumption();
        case HelpType::EngineType: return Loc::Help_Engine_Type();
        case HelpType::DetachForce: return Loc::Help_Detach_Force();
        case HelpType::FairingSplitForce: return Loc::Help_Split_Force();
        case HelpType::ParachuteMaxDeployHeight: return Loc::Help_Max_Deploy_Height();
        case HelpType::ParachuteMaxDeploySpeed: return Loc::Help_Max_Deploy_Speed();
        case HelpType::WheelPower: return Loc::Help_Wheel_Power();
        case HelpType::WheelMaxDrivingSpeed: return Loc::Help_Max_Driving_Speed();
        // HelpType::None ends here, but InfoMenu::DrawStat makes no help button for it and so
        // doesn't ask. A topic added to the enum without a case above would show this text to the
        // player.
        default: return "This text should never appear in-game.";
    }
}
