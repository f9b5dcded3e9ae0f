// What a part is to the building bay, which orders stages and joins parts by it.
#pragma once

#include "engine/math/Double3.h"

class Magnet;
class Part;

class PartKinds {
public:
    static bool IsParachute(const Part& part);
    static bool IsSeparator(const Part& part);  // whatever parts the rocket when it is used
    static bool IsCover(const Part& part);      // one that opens for what is within: fairings, port covers
    static bool IsSideSeparator(const Part& part);
    static bool IsLeg(const Part& part);
    static bool IsEngine(const Part& part);                       // also a booster
    static bool IsNozzle(const Part& part, const Magnet* point);  // where flames come out; several engines may share it
    static bool SuitsSurface(const Part& held, const Part& target, const Double3& normal);  // to hang there
    static bool IsStaged(const Part& part);  // has something to do when it is used
};
