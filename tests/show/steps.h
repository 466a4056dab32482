#pragma once

#include "rig/rig.h"

namespace sarvik {

constexpr const char* stepsHelp =
    "wait=MS tap=ID tap=X,Y drag=X,Y,X,Y type=TEXT set=ID.member=TEXT print=ID.member picture=FILE.png "
    "save=FILE download=FILE";

// Throws an Error when the step is none or names nothing.
void runStep(Rig& rig, const QString& step);

}  // namespace sarvik
