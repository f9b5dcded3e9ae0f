// A part with seats. A seat names whoever sits in it; the people themselves stand in the roster. Crew weigh something,
// and where a command part has crew, it gives control.
//
// Exiting.cpp lets them out, Boarding.cpp in.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"
#include "game/ships/parts/PartModules.h"

class AstronautSuitModel;
class HatchModule;

class CrewModule final : public Component,
                         public I_HasPart,
                         public IInitializePartModule,
                         public I_PartDestroyed,
                         public I_PartVariables,
                         public I_PartMenuDrawer {
public:
    struct Seat {
        Ref<AstronautSuitModel> astronautModel;  // shows who sits there; may be missing
        bool externalSeat = false;               // in the open: the jetpack stays on
        double fuelPercent = 1;                  // share of a full jetpack, for seats in the open
        std::string Astronaut;                   // none: free
        Event<> onChange;

        bool HasAstronaut() const { return !Astronaut.empty(); }
        void SetAstronaut(const std::string& name, double fuel);
        void RemoveAstronaut();
        void Load(const std::string& name);  // only who is free to come
        void RefreshModel();
        static const FieldList& Fields();
    };

    float baseMass = 0;  // tonnes, with nobody on board
    std::vector<Seat> seats;
    Ref<HatchModule> builtInHatch;

    bool HasCrew() const { return CrewCount() > 0; }
    bool AnySeatsAvailable() const { return CrewCount() < int(seats.size()); }
    std::vector<std::string> CrewNames() const;
    static std::vector<std::string> WhoIsFree();  // to come, in the order of the roster
    static std::vector<std::string> NamesAboard(const Rocket& rocket);
    static void SendHome(const Rocket& rocket);  // all that are aboard are free again

    // Ways on and out
    std::vector<HatchModule*> AllAccessibleHatches() const;  // its own first
    bool HasAccessibleHatch() const { return !AllAccessibleHatches().empty(); }
    std::vector<CrewModule*> GetWalkableCrewModules() const;
    void OpenMoveCrewMenu();
    void OpenSeatMenu(PartMenu& menu);  // its seats alone; its hatch stands open meanwhile

    // Going outside and coming in. What doesn't work is told to the player.
    void OnExitButtonClick(Seat& seat, HatchModule* hatch);  // none: the best one, or the player chooses
    void EVA_Exit(Seat& seat, HatchModule& hatch);
    void EVA_Board(Seat& seat, HatchModule* hatch);
    void EVA_Board(HatchModule* hatch);  // into the first free seat

    // Texts
    std::string GetCapacityText() const { return std::to_string(seats.size()); }
    std::string GetCrewText() const { return std::to_string(CrewCount()) + " / " + GetCapacityText(); }
    int MenuPriority() const override { return -50; }
    void Draw(PartMenu& menu) override { Draw(menu, false); }
    void Draw(PartMenu& menu, bool showSeats);

    void Initialize() override;
    int InitializePriority() const override { return 10; }
    void PartDestroyed() override;  // in flight, nobody on board survives it

    SavedValues Saved() override;
    void ValuesMissing() override;  // from before there were crews: whoever is free takes a seat

    static const FieldList& Fields();

private:
    int CrewCount() const;
    void OnSeatChanged();
    void ChooseHatch(Seat& seat, const std::vector<HatchModule*>& hatches);
};
