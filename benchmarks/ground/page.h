#pragma once

namespace sarvik {

// A page of value boxes and dials: made, laid out, painted, and changed.
void measurePage();

}  // namespace sarvik
