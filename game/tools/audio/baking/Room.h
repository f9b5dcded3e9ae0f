// The echo of a room: eight delay lines that feed each other, behind four all-passes a side.
#pragma once

#include <array>
#include <vector>

class Room {
public:
    Room(double rate, double fadeTime, double mix, double damp);    // seconds until it has faded by 60 dB
    void Add(std::vector<float>& left, std::vector<float>* right);  // none: mono. Goes on where the last call ended

private:
    struct Delay {
        std::vector<double> kept;
        std::size_t next = 0;
        double& oldest() { return kept[next]; }
        void Step() {
            if (++next == kept.size()) next = 0;
        }
    };
    struct Side {
        double low = 0;
        std::array<Delay, 4> passes;
    };
    double Enter(Side& side, double x) const;

    std::array<Side, 2> sides;
    std::array<Delay, 8> lines;
    std::array<double, 8> damped{}, fade{};
    double mix, damp, lowShare;
};
