#pragma once

#include "core/clock.h"

// While no dashboard can be seen, all that only keeps one current or moving rests, so that the program
// sleeps.
namespace sarvik::Rest {

void set(bool resting);
uint64_t current();  // 0 while there is none; each rest has a number of its own
bool isAsleep();     // no call is to come but those that wait for the end of a rest

// Like sarvik::after(), but a call that falls due during a rest comes at its end. For whatever recurs.
PendingCall after(double milliseconds, Object* receiver, std::function<void()> call);

}  // namespace sarvik::Rest
